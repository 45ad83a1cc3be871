/*
 * Loads the tables at first use and looks rows up by number. load() walks a fixed list of files
 * and hands each to a raw text table, to NewTableParser, or to a method for files that need a key
 * or form of their own. Raw rows are views into file texts that content_ owns, so texts and tables
 * are replaced together, and a row becomes a record only when a getter asks for it.
 * purgeSingleton() only marks the data as stale; the next getSingleton() replaces it.
 */
#include "Data/TableParser.h"

#include "Core/Upcalls.h"
#include "Data/NewTableParser.h"
#include "Data/TableFile.h"
#include "vlengine/VLPath.h"

#include <utility>
#include <variant>

using namespace VLEngine;

namespace {

// Joins two neighbouring columns into one key. It is unsigned arithmetic, since a bad file may overflow it.
int pairKey(const TableRow& row, std::size_t first) {
    // Quality 3 and star 12 give 30012. The second number has to stay below 10,000 to keep keys
    // apart: 1 and 10000 would give 20000, the same as 2 and 0.
    return static_cast<int>(static_cast<unsigned>(row.number(first)) * 10000U +
                            static_cast<unsigned>(row.number(first + 1)));
}

// Skills are asked for in every frame of a battle, so their tables go to the one who keeps records ready.
void parsPlus(ENewTableType table, const char* path) {
    NewTableParser::getSingleton()->parse(table, path);
}

}  // namespace

// A call made while load() is still running gets the same object with just the tables read so far,
// instead of starting a second load.
TableParser* TableParser::getSingleton() {
    TableParser* parser = Singleton::getSingleton();
    // The flag is set before the load, since a report of a missing file may lead back here.
    if (!std::exchange(parser->isLoaded_, true)) parser->load();
    return parser;
}

// Only the flag is cleared, so pointers and views into the old content hold until the next
// getSingleton() reloads. The hasSingleton() check keeps a purge from creating the object.
void TableParser::purgeSingleton() {
    if (hasSingleton()) Singleton::getSingleton()->isLoaded_ = false;
}

// The view points into content_.texts, so it must not be kept across a reload. A table number past
// the end of the array counts as a missing row.
std::string_view TableParser::valueOfTable(int key, TABLE table) const {
    if (static_cast<std::size_t>(table) >= content_.tables.size()) return {};
    const auto row = rows(table).find(key);
    return row == rows(table).end() ? std::string_view() : row->second;
}

void TableParser::load() {
    // What takes the rows: a table of texts, a battle table, or a parser of its own.
    using Parser = void (TableParser::*)(const char* path);
    // The type held by the target picks the reader in the loop below, so a new raw table needs
    // just an enum value, a line here and room in the array of tables.
    struct File {
        const char* name;
        std::variant<TABLE, ENewTableType, Parser> target;
    };
    // Skills are joined with the three other battle tables as they are read, so those come first.
    static constexpr File kFiles[] = {
        {"magic_fight_dynExpand", TABLE::magic_fight_dynExpand},
        {"magic_fight", ENewTableType::MagicForFight},
        {"magic_fightEx_Pause", ENewTableType::MagicForFightExPause},
        {"hurtforfightEx", ENewTableType::HurtForFightEx},
        {"itemtype", TABLE::itemtype},
        {"magictype", ENewTableType::MagicType},
        {"magic_study", TABLE::magic_study},
        {"tally", TABLE::tally},
        {"formula_type", TABLE::formula_type},
        {"special_goods", TABLE::special_goods},
        {"u_treasure_formula", TABLE::u_treasure_formula},
        {"u_treasure_effect", TABLE::u_treasure_effect},
        {"treasure_formula_sky", TABLE::treasure_formula_sky},
        {"treasure_effect_sky", TABLE::treasure_effect_sky},
        {"mibao_formula", TABLE::mibao_formula},
        {"u_treasure_effect_holy", TABLE::u_treasure_effect_holy},
        {"u_treasure_formula_holy", TABLE::u_treasure_formula_holy},
        {"mibao_effect", TABLE::mibao_effect},
        {"u_goods_new", TABLE::u_goods_new},
        {"instance_template", TABLE::instance_template},
        {"u_eudemon_levexp", TABLE::u_eudemon_levexp},
        {"help", TABLE::help},
        {"u_equip_gem", TABLE::u_equip_gem},
        {"u_monstermagic", TABLE::u_monstermagic},
        {"magic_fightEx", TABLE::magic_fightEx},
        {"u_mountsequip", TABLE::u_mountsequip},
        {"u_itemtype_attr_range", TABLE::u_itemtype_attr_range},
        {"u_item_equip_suit", TABLE::u_item_equip_suit},
        {"magic_fightEx_PP", TABLE::magic_fightEx_PP},
        {"u_monstertype_combo", TABLE::u_monstertype_combo},
        {"u_equipment_star", TABLE::u_equipment_star},
        {"u_equip_addition", TABLE::u_equip_addition},
        {"u_smeltmaterial_type", TABLE::u_smeltmaterial_type},
        {"u_batchopentype_type", TABLE::u_batchopentype_type},
        {"u_magictypeEx", TABLE::u_magictypeEx},
        {"u_magiccard_levelup", TABLE::u_magiccard_levelup},
        {"u_magiccard_qualityup", &TableParser::parseForMagiccardQualityup},
        {"u_magiccard_elements", &TableParser::parseForMagiccardElements},
        {"hurtforfight", &TableParser::parseForHurt},
        {"u_goods", &TableParser::parseForGoods},
        {"anniversary_gala", TABLE::anniversary_gala},
        {"export_item_type", TABLE::export_item_type},
        {"faceicon", TABLE::faceicon},
        {"ani_area_shift", &TableParser::parseForAniAreaShift},
        {"u_arena_ai", &TableParser::parseForArenaAi},
        {"magic_fight_stage", TABLE::magic_fight_stage},
        {"luacfg", &TableParser::parseForLuacfg},
        {"foot_effect_offset", TABLE::foot_effect_offset},
    };

    // This drops the old texts along with the views into them. content_ itself stays in place, so
    // the pointer from getHurtForFight() remains valid and sees the new values.
    content_ = {};
    // Entries are hidden rather than erased because fights may still point at them.
    // parseForArenaAi() shows those again that the new file contains.
    for (auto& [id, ai] : arenaAis_) ai.inTable = false;

    for (const File& file : kFiles) {
        const std::string name = std::string("common/table/") + file.name + ".ini";
        // A file that isn't found is reported and the loop goes on. Its table then stays empty,
        // and lookups in it act as if the key were missing.
        const VLString* path = VLPath::getResourceFile(nullptr, name.c_str());
        if (!path)
            reportMissingFile(name.c_str());
        else if (const auto* table = std::get_if<TABLE>(&file.target))
            parse(path->c_str(), *table);
        else if (const auto* battleTable = std::get_if<ENewTableType>(&file.target))
            parsPlus(*battleTable, path->c_str());
        else
            (this->*std::get<Parser>(file.target))(path->c_str());
    }
    // The digests are appended to content_, so this has to come after the clearing above.
    parseCheckFile();
}

// A later row replaces an earlier one with the same key.
template <class KeyOf>
void TableParser::addRows(TABLE table, const char* path, KeyOf keyOf) {
    RawTable& target = rows(table);
    // The text is stored before it is split, since the table keeps views into it. A deque doesn't
    // move its elements when it grows at the end; in a vector, short strings would move and leave
    // their views dangling.
    forEachLine(content_.texts.emplace_back(readTableFile(path)),
                [&](std::string_view line) { target.insert_or_assign(keyOf(line), line); });
}

void TableParser::parse(const char* path, TABLE table) {
    // The key is the text before the first bar, so "120|5|8" is stored under 120. In a line
    // without a bar, find() gives npos and the whole line is read as the key.
    addRows(table, path,
            [](std::string_view line) { return fromColumn<int>(line.substr(0, line.find('|'))); });
}

void TableParser::parseForMagiccardQualityup(const char* path) {
    addRows(TABLE::u_magiccard_qualityup, path, [](const TableRow& row) { return pairKey(row, 0); });
}

// The key comes from columns 1 and 2, so a row that starts with 7, 2, 5 is stored under 20005.
// Column 0 takes no part in it.
void TableParser::parseForMagiccardElements(const char* path) {
    addRows(TABLE::u_magiccard_elements, path, [](const TableRow& row) { return pairKey(row, 1); });
}

// Column 1 is the name and column 2 the value. Both are copied into strings, because the file's
// text is a temporary that is gone after this statement. Shorter rows are skipped.
void TableParser::parseForLuacfg(const char* path) {
    forEachRow(readTableFile(path), [this](const TableRow& row) {
        if (row.size() >= 3) content_.luacfg.insert_or_assign(std::string(row[1]), row[2]);
    });
}

const char* TableParser::getLuacfgByKey(const char* name) const {
    // A null name is looked up as an empty one, since a std::string can't be made from null. The
    // pointer returned for a found setting lasts until the next reload.
    const auto setting = content_.luacfg.find(name ? name : "");
    return setting == content_.luacfg.end() ? "0" : setting->second.c_str();
}
