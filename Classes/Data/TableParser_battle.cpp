/*
 * Reads the battle tables that are turned into records at load time instead of being kept as text.
 * The damage settings are a single record, the animation shifts are copied out of a map with text
 * keys, and the arena entries are handed out by pointer so that a fight can change them. Those
 * entries live outside content_ and survive a reload, with a flag that tells whether the latest
 * file still has them.
 */
#include "Data/TableFile.h"
#include "Data/TableParser.h"

#include <fmt/format.h>

namespace {

// Divides after reading a float, so a fraction in the text counts: "1500.5" gives about 1.5005.
// thousandths() reads a whole number first.
float realThousandths(std::string_view text) {
    return fromColumn<float>(text) / 1000;
}

constexpr Column<stuHurtForFight> kHurtForFightColumns[] = {
    {0, into<&stuHurtForFight::hurtIndex>},
    {1, into<&stuHurtForFight::invincible_after_down, realThousandths>},
    {2, into<&stuHurtForFight::hurt_tangdi, thousandths>},
    {3, into<&stuHurtForFight::hurt1_param1, thousandths>},
    {4, into<&stuHurtForFight::hurt2_param1, thousandths>},
    {5, into<&stuHurtForFight::hurt2_param2>},
    {6, into<&stuHurtForFight::hurt2_param3>},
    {7, into<&stuHurtForFight::hurt3_param1, thousandths>},
    {8, into<&stuHurtForFight::hurt3_param2>},
    {9, into<&stuHurtForFight::hurt4_param1, thousandths>},
    {10, into<&stuHurtForFight::hurt4_param2>},
    {11, into<&stuHurtForFight::hurt4_param3>},
    {12, into<&stuHurtForFight::hurt5_param1, thousandths>},
    {13, into<&stuHurtForFight::hurt5_param2>},
    {14, into<&stuHurtForFight::hurt5_param3>},
    {15, into<&stuHurtForFight::hurt6_param1, thousandths>},
    {16, into<&stuHurtForFight::hurt6_param2>},
    {17, into<&stuHurtForFight::hurt6_param3>},
    {18, into<&stuHurtForFight::hurt7_param1, thousandths>},
    {19, into<&stuHurtForFight::hurt7_param2>},
    {20, into<&stuHurtForFight::hurt7_param3, thousandths>},
    {21, into<&stuHurtForFight::hurt7_param4>},
    {22, into<&stuHurtForFight::hurt8_param1, thousandths>},
    {23, into<&stuHurtForFight::hurt8_param2>},
    {24, into<&stuHurtForFight::hurt8_param3>},
};

constexpr Column<__stuAniAreaShift__> kAniAreaShiftColumns[] = {
    {0, into<&__stuAniAreaShift__::keyId>},    {1, into<&__stuAniAreaShift__::groupId>},
    {2, into<&__stuAniAreaShift__::aniId>},    {3, into<&__stuAniAreaShift__::areaId>},
    {4, into<&__stuAniAreaShift__::subKeyId>},
};

// Column 1 is not read. The columns from 4 on belong to the rules, which parseForArenaAi() reads
// in a loop.
constexpr Column<__U_ARENA_AI__> kArenaAiColumns[] = {
    {0, into<&__U_ARENA_AI__::id>},
    {2, into<&__U_ARENA_AI__::ucRangeX>},
    {3, into<&__U_ARENA_AI__::ucRangeY>},
};

// The dash keeps pairs apart that would otherwise run together, such as 1 and 23 against 12 and 3.
// It also keeps pairs apart from plain animation numbers, which share the map.
std::string pairKey(unsigned first, unsigned second) {
    return fmt::format("{}-{}", first, second);
}

}  // namespace

__stuAniAreaShift__ TableParser::getAniAreaShiftByKey(unsigned a, unsigned b, unsigned c) const {
    // With c = 0 and a = 5 the key is "5", and b is ignored. With c = 3 and b = 7 it is "3-7", and
    // a is ignored.
    const auto shift = content_.aniAreaShifts.find(c == 0 ? std::to_string(a) : pairKey(c, b));
    return shift == content_.aniAreaShifts.end() ? __stuAniAreaShift__() : shift->second;
}

// An entry that the latest file lacks counts as missing here, though pointers to it from before
// still work.
__U_ARENA_AI__* TableParser::getArenaAiByKey(unsigned id) {
    const auto ai = arenaAis_.find(id);
    return ai == arenaAis_.end() || !ai->second.inTable ? nullptr : &ai->second.entry;
}

void TableParser::parseForHurt(const char* path) {
    // The text needs a name of its own, since firstLine and the row are views into it. Only the
    // first line counts; without a line break, that is the whole text.
    const std::string text = readTableFile(path);
    const auto firstLine = std::string_view(text).substr(0, text.find('\n'));
    content_.hurtForFight = readRecord(TableRow(firstLine), kHurtForFightColumns);
}

void TableParser::parseForAniAreaShift(const char* path) {
    forEachRow(readTableFile(path), [this](const TableRow& row) {
        if (row.size() < 5) return;
        const auto shift = readRecord(row, kAniAreaShiftColumns);
        // Each row is stored twice, for the two kinds of lookup. The second key is the text of
        // column 2 as written, so it has to match what std::to_string() makes of the number: "05"
        // would not be found for 5.
        content_.aniAreaShifts[pairKey(shift.keyId, shift.subKeyId)] = shift;
        content_.aniAreaShifts[std::string(row[2])] = shift;
    });
}

void TableParser::parseForArenaAi(const char* path) {
    // The entry has four columns of its own, and then three for each rule.
    constexpr std::size_t kFirstRule = 4;
    constexpr std::size_t kColumns = kFirstRule + 3 * __U_ARENA_AI__::kMaxRules;
    forEachRow(readTableFile(path), [this](const TableRow& row) {
        // A row must have the columns of all the rules, even unused ones, or it is dropped whole.
        if (row.size() < kColumns) return;
        auto entry = readRecord(row, kArenaAiColumns);
        entry.ucSkillNum = __U_ARENA_AI__::kMaxRules;
        entry.ucSorted = 1;
        for (std::size_t rule = 0; rule < __U_ARENA_AI__::kMaxRules; ++rule) {
            // Rule 0 takes columns 4 to 6, rule 1 takes 7 to 9, and so on.
            const std::size_t column = kFirstRule + 3 * rule;
            entry.dwSkill[rule] = row.number(column);
            entry.nCoolDown[rule] = row.number(column + 1);
            // The priority keeps only its low 8 bits, so 300 would become 44.
            entry.ucPriority[rule] = fromColumn<std::uint8_t>(row[column + 2]);
        }
        // An entry with a known id is overwritten where it is. Pointers to it stay valid, but
        // changes that a fight made in it are lost.
        arenaAis_[entry.id] = {entry, true};
    });
}
