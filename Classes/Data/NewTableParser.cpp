/*
 * Turns rows of the battle tables into records and answers lookups in them. A list per table binds
 * column numbers to fields, parse() files each record under its key, and most getters return a
 * pointer into these maps, or null. Init() builds the effect tables anew on every call, while the
 * skill tables come in through parse() from outside. There the order matters: the rows for fights,
 * hurts and pauses must be read before the skill rows, because readSkill() copies them into each
 * skill. Some getters fall back to a usual entry or a constant instead of null.
 */
#include "Data/NewTableParser.h"

#include "Core/Upcalls.h"
#include "Data/TableColumn.h"
#include "Data/TableFile.h"
#include "Protocol/IdRange.h"
#include "engine/Clock.h"
#include "vlengine/VLPath.h"

#include <cstdlib>
#include <utility>

using namespace VLEngine;

namespace {

// Divides as a float, so that the fraction stays: 1500 gives 1.5.
float unsignedThousandths(std::string_view text) {
    return static_cast<float>(fromColumn<unsigned>(text)) / 1000;
}

// Holds just what the skill's own row gives. The fields that come from the fight, hurt and pause
// tables, such as costTime or hurtEx1, are filled in by readSkill().
constexpr Column<stuMagictype> kMagictypeColumns[] = {
    {0, into<&stuMagictype::id>},
    {1, into<&stuMagictype::name>},
    {2, into<&stuMagictype::type>},
    {3, into<&stuMagictype::level>},
    {4, into<&stuMagictype::damage>},
    {5, into<&stuMagictype::power>},
    {6, into<&stuMagictype::faction_photo>},
    {7, into<&stuMagictype::description>},
    {8, into<&stuMagictype::use_mp>},
    {9, into<&stuMagictype::cool_down>},
    {10, into<&stuMagictype::position>},
    {11, into<&stuMagictype::finalHurtStyle>},
    {12, into<&stuMagictype::extraValue>},
    {13, into<&stuMagictype::toolDeathSkill>},
};

// The fixed part of a fight row. Column 29, toolCount, announces how many groups of tool columns
// follow it, which readMagicForFight() reads.
constexpr Column<stuMagicForFight> kMagicForFightColumns[] = {
    {0, into<&stuMagicForFight::type>},
    {1, into<&stuMagicForFight::attackStyle>},
    {2, into<&stuMagicForFight::hurtStyle>},
    {3, into<&stuMagicForFight::costTime>},
    {4, into<&stuMagicForFight::detectTimes>},
    {5, into<&stuMagicForFight::delayTime>},
    {6, into<&stuMagicForFight::detectX>},
    {7, into<&stuMagicForFight::detectY>},
    {8, into<&stuMagicForFight::detectW>},
    {9, into<&stuMagicForFight::detectH>},
    {10, into<&stuMagicForFight::detectZ>},
    {11, into<&stuMagicForFight::moveStyle>},
    {12, into<&stuMagicForFight::movePosX>},
    {13, into<&stuMagicForFight::movePosY>},
    {14, into<&stuMagicForFight::flyStatus>},
    {15, into<&stuMagicForFight::invincible>},
    {16, into<&stuMagicForFight::supportDistance>},
    {17, into<&stuMagicForFight::jumpStyle>},
    {18, into<&stuMagicForFight::jumpPosY>},
    {19, into<&stuMagicForFight::jumpTime>},
    {20, into<&stuMagicForFight::fps>},
    {21, into<&stuMagicForFight::layerId1>},
    {22, into<&stuMagicForFight::groupId1>},
    {23, into<&stuMagicForFight::aniId1>},
    {24, into<&stuMagicForFight::layerId2>},
    {25, into<&stuMagicForFight::groupId2>},
    {26, into<&stuMagicForFight::aniId2>},
    {27, into<&stuMagicForFight::fightSound>},
    {28, into<&stuMagicForFight::turnFlip>},
    {29, into<&stuMagicForFight::toolCount>},
    {30, into<&stuMagicForFight::toolVanishOnHit>},
};
// Must stay one past the last column of kMagicForFightColumns: a fixed column added there moves
// the tools along.
constexpr std::size_t kFirstToolColumn = 31;

constexpr Column<__stuMagicForFightExPause__> kMagicForFightExPauseColumns[] = {
    {0, into<&__stuMagicForFightExPause__::id>},
    {1, into<&__stuMagicForFightExPause__::pauseStyle>},
    {2, into<&__stuMagicForFightExPause__::downHitStyle>},
    {3, into<&__stuMagicForFightExPause__::pauseDetectTimes>},
};

// hurtEx1, hurtEx5 and hurtEx9 are stored as thousandths and become seconds here; the other
// columns are taken as they stand.
constexpr Column<__stuHurtForFightEx__> kHurtForFightExColumns[] = {
    {0, into<&__stuHurtForFightEx__::id>},
    {1, into<&__stuHurtForFightEx__::hurtEx1, thousandths>},
    {2, into<&__stuHurtForFightEx__::hurtEx2>},
    {3, into<&__stuHurtForFightEx__::hurtEx3>},
    {4, into<&__stuHurtForFightEx__::hurtEx4>},
    {5, into<&__stuHurtForFightEx__::hurtEx5, thousandths>},
    {6, into<&__stuHurtForFightEx__::hurtEx6>},
    {7, into<&__stuHurtForFightEx__::hurtEx7>},
    {8, into<&__stuHurtForFightEx__::hurtEx8>},
    {9, into<&__stuHurtForFightEx__::hurtEx9, thousandths>},
    {10, into<&__stuHurtForFightEx__::toolOwnGround>},
};

constexpr Column<_stuBuffTrigger_> kBuffTriggerColumns[] = {
    {0, into<&_stuBuffTrigger_::id>},           {1, into<&_stuBuffTrigger_::chance>},
    {2, into<&_stuBuffTrigger_::effectListId>}, {3, into<&_stuBuffTrigger_::effectListId2>},
    {4, into<&_stuBuffTrigger_::effectId>},     {5, into<&_stuBuffTrigger_::targetType>},
    {6, into<&_stuBuffTrigger_::range>},        {7, into<&_stuBuffTrigger_::duration>},
    {8, into<&_stuBuffTrigger_::coolTime>},     {9, into<&_stuBuffTrigger_::condiType>},
    {10, into<&_stuBuffTrigger_::condiValue>},  {11, into<&_stuBuffTrigger_::maxTargets>},
};

constexpr Column<_stuBuffEffect_> kBuffEffectColumns[] = {
    {0, into<&_stuBuffEffect_::listId>},    {1, into<&_stuBuffEffect_::buffType>},
    {2, into<&_stuBuffEffect_::valueType>}, {3, into<&_stuBuffEffect_::value>},
    {4, into<&_stuBuffEffect_::param>},     {5, into<&_stuBuffEffect_::effectKey>},
};

// Begins at column 2, since parse() takes the look and the kind of arrangement from columns 0 and
// 1 itself.
constexpr Column<_stuEffectPos_> kEffectPosColumns[] = {
    {2, into<&_stuEffectPos_::scale, unsignedThousandths>},
    {3, into<&_stuEffectPos_::spacing, thousandths>},
    {4, into<&_stuEffectPos_::firstRow, thousandths>},
    {5, into<&_stuEffectPos_::secondRow, thousandths>},
};

constexpr Column<_stuSceneDynEffect_> kSceneDynEffectColumns[] = {
    {0, into<&_stuSceneDynEffect_::templateId>},  {1, into<&_stuSceneDynEffect_::cut>},
    {2, into<&_stuSceneDynEffect_::animationId>}, {3, into<&_stuSceneDynEffect_::sound>},
    {4, into<&_stuSceneDynEffect_::soundDelay>},  {5, into<&_stuSceneDynEffect_::soundInterval>},
    {6, into<&_stuSceneDynEffect_::column>},      {7, into<&_stuSceneDynEffect_::row>},
};

constexpr Column<_stuSceneDynMask_> kSceneDynMaskColumns[] = {
    {0, into<&_stuSceneDynMask_::id>},
    {1, into<&_stuSceneDynMask_::reachX>},
    {2, into<&_stuSceneDynMask_::reachY>},
};

constexpr Column<_stuEudTemplate_> kEudTemplateColumns[] = {
    {0, into<&_stuEudTemplate_::id>},
    {1, into<&_stuEudTemplate_::grade>},
};

// Looks up without inserting, so a miss leaves the table as it was and gives null. The pointer
// stays valid while further rows are added, since an unordered_map doesn't move its entries when
// it grows.
template <class Table>
auto* find(const Table& table, unsigned key) {
    const auto entry = table.find(key);
    return entry == table.end() ? nullptr : &entry->second;
}

// For tables within tables: null when either key is missing.
template <class Table>
auto* find(const Table& table, unsigned key, unsigned innerKey) {
    const auto* inner = find(table, key);
    return inner ? find(*inner, innerKey) : nullptr;
}

// Reads the fixed columns first, because toolCount among them limits the loop over the tools.
stuMagicForFight readMagicForFight(const TableRow& row) {
    constexpr std::size_t kToolColumns = 4;
    stuMagicForFight fight = readRecord(row, kMagicForFightColumns);
    std::size_t column = kFirstToolColumn;
    // Stops at toolCount or at the last complete group of four, whichever comes first. With
    // toolCount 3 and 39 columns, the groups at 31 and 35 fit but one at 39 would need 43, so two
    // tools result. vecToolInfo can therefore be shorter than toolCount says.
    for (int i = 0; i < fight.toolCount && column + kToolColumns <= row.size(); ++i, column += kToolColumns)
        fight.vecToolInfo.push_back(
            {row.number(column), row.number(column + 1), row.number(column + 2), row.number(column + 3)});
    return fight;
}

}  // namespace

NewTableParser::NewTableParser() {
    // Seeds the generator that randomCoolTime() draws from. Being in the constructor, this comes
    // before any skill row is read.
    std::srand(static_cast<unsigned>(engine::currentSeconds()));
}

void NewTableParser::Init() {
    static constexpr std::pair<const char*, ENewTableType> kFiles[] = {
        {"common/table/u_buff_trigger.ini", ENewTableType::BuffTrigger},
        {"common/table/u_buff_effect.ini", ENewTableType::BuffEffect},
        {"common/table/u_scene_dyn_effect.ini", ENewTableType::SceneDynEffect},
        {"common/table/u_scene_dyn_mask.ini", ENewTableType::SceneDynMask},
        {"common/table/hurt_tangdi.ini", ENewTableType::HurtTangdi},
        {"common/table/num_scale.ini", ENewTableType::NumScale},
        {"common/table/u_buff_effect_pos.ini", ENewTableType::BuffEffectPos},
        {"common/table/u_eudemon_template.ini", ENewTableType::EudTemplate},
    };
    // Reading must start from empty tables: try_emplace would keep the old rows in place of
    // changed ones, and the lists would get every row a second time.
    Effects before = std::exchange(effects_, {});
    // A file that isn't found leaves its table empty; the rows of an earlier reading are not
    // carried over.
    for (const auto& [name, type] : kFiles)
        if (const VLString* path = VLPath::getResourceFile(nullptr, name)) parse(type, path->c_str());

    // A running fight may point to the old records, so they are never destroyed: they stay in use when
    // nothing has changed, and are kept aside otherwise.
    if (effects_ == before)
        effects_ = std::move(before);
    else
        replacedEffects_.push_back(std::move(before));
}

void NewTableParser::parse(ENewTableType type, const char* path) {
    forEachRow(readTableFile(path), [&](const TableRow& row) {
        // The key comes from column 0, so a row without columns has nothing to be filed under.
        if (row.size() > 0) parse(type, row);
    });
}

// Of rows with one key the first wins, except for lists.
void NewTableParser::parse(ENewTableType type, const TableRow& row) {
    const auto key = fromColumn<unsigned>(row[0]);
    // Read for every row, but used just by the tables with two keys. In a skill row this column is
    // the name, and the result is ignored.
    const auto key2 = fromColumn<unsigned>(row[1]);
    switch (type) {
        case ENewTableType::BuffTrigger:
            effects_.buffTriggers.try_emplace(key, readRecord(row, kBuffTriggerColumns));
            break;
        case ENewTableType::BuffEffect:
            effects_.buffEffects[key].push_back(readRecord(row, kBuffEffectColumns));
            break;
        case ENewTableType::MagicType:
            // The record is complete from here on: fight, hurt or pause rows that arrive later
            // don't change a skill already stored.
            magictypes_.try_emplace(key, readSkill(row));
            break;
        case ENewTableType::MagicForFightExPause:
            magicForFightExPauses_.try_emplace(key, readRecord(row, kMagicForFightExPauseColumns));
            break;
        case ENewTableType::MagicForFight:
            magicForFights_.try_emplace(key, readMagicForFight(row));
            break;
        case ENewTableType::HurtForFightEx:
            hurtForFightExs_.try_emplace(key, readRecord(row, kHurtForFightExColumns));
            break;
        case ENewTableType::SceneDynEffect:
            // Filed by map template, then by cut. Rows that share both are kept in file order.
            effects_.sceneDynEffects[key][key2].push_back(readRecord(row, kSceneDynEffectColumns));
            break;
        case ENewTableType::SceneDynMask:
            effects_.sceneDynMasks.try_emplace(key, readRecord(row, kSceneDynMaskColumns));
            break;
        case ENewTableType::HurtTangdi:
            // Group, id, then the time in milliseconds: 3, 12, 1500 keeps a monster with id 12
            // down for 1.5 seconds.
            effects_.hurtTangdis[key].try_emplace(key2, unsignedThousandths(row[2]));
            break;
        case ENewTableType::NumScale:
            // The outer key is the size setting in column 2, the inner one the kind of number in
            // column 0. A row of 1, 1500, 2 scales critical damage by 1.5 at setting 2.
            effects_.numScales[fromColumn<unsigned>(row[2])].try_emplace(key, unsignedThousandths(row[1]));
            break;
        case ENewTableType::BuffEffectPos:
            // The keys are look and kind of arrangement, the latter from 0 to 2 as
            // getCfgBuffEffectPos() asks for it.
            effects_.buffEffectPositions[key].try_emplace(
                key2, _stuBuffEffectPos_{key, key2, readRecord(row, kEffectPosColumns)});
            break;
        case ENewTableType::EudTemplate:
            effects_.eudTemplates.try_emplace(key, readRecord(row, kEudTemplateColumns));
            break;
    }
}

// Joins the skill's own row with the rows that its type has in three other tables. Where one of
// them is missing, that part keeps the defaults of its struct.
stuMagictype NewTableParser::readSkill(const TableRow& row) const {
    constexpr int kUsualPauseDetectTimes = 4;
    stuMagictype skill = readRecord(row, kMagictypeColumns);
    // Added in 64 bits, so that a cool_down near the limit of int can't overflow in the sum.
    skill.cool_down = static_cast<int>(std::int64_t{skill.cool_down} + randomCoolTime(skill.id));

    const auto type = static_cast<unsigned>(skill.type);
    // Assigns just the SkillHurt part, which leaves the skill's own id alone. The fight and pause
    // parts below are copied in the same way.
    if (const auto* hurt = getHurtForFightEx(type)) static_cast<SkillHurt&>(skill) = *hurt;
    if (const auto* fight = getMagicForFight(type)) {
        static_cast<SkillFight&>(skill) = *fight;
        // An animation without a group is left out, so positions in anis can shift: with groupId1
        // 0 and groupId2 7, the second animation stands at index 0.
        if (fight->groupId1 > 0) skill.anis.push_back({fight->layerId1, fight->groupId1, fight->aniId1});
        if (fight->groupId2 > 0) skill.anis.push_back({fight->layerId2, fight->groupId2, fight->aniId2});
    }
    if (const auto* pause = getMagicForFightExPause(type)) {
        static_cast<SkillPause&>(skill) = *pause;
        // A 0 in the pause row stands for the usual number. A skill without such a row keeps its
        // 0.
        if (skill.pauseDetectTimes == 0) skill.pauseDetectTimes = kUsualPauseDetectTimes;
    }
    return skill;
}

// Takes the full skill id, unlike the three getters below, which take the type that skills share.
const stuMagictype* NewTableParser::getMagictype(unsigned skill) const {
    return find(magictypes_, skill);
}

const __stuMagicForFight__* NewTableParser::getMagicForFight(unsigned type) const {
    return find(magicForFights_, type);
}

const __stuMagicForFightExPause__* NewTableParser::getMagicForFightExPause(unsigned type) const {
    return find(magicForFightExPauses_, type);
}

const __stuHurtForFightEx__* NewTableParser::getHurtForFightEx(unsigned type) const {
    return find(hurtForFightExs_, type);
}

const _stuBuffTrigger_* NewTableParser::getBuffTrigger(unsigned id) const {
    return find(effects_.buffTriggers, id);
}

// A list exists only once a row was added to it, so the result is null or has at least one effect.
const std::vector<_stuBuffEffect_>* NewTableParser::getBuffEffectList(unsigned listId) const {
    return find(effects_.buffEffects, listId);
}

const std::vector<_stuSceneDynEffect_>* NewTableParser::getSceneDynEffect(unsigned mapTemplate,
                                                                          unsigned cut) const {
    return find(effects_.sceneDynEffects, mapTemplate, cut);
}

const _stuSceneDynMask_* NewTableParser::getSceneDynMask(unsigned fighterType) const {
    return find(effects_.sceneDynMasks, fighterType);
}

const _stuEudTemplate_* NewTableParser::getEudTemplate(unsigned id) const {
    return find(effects_.eudTemplates, id);
}

// The fallback to look 0 is chosen by look alone. A look that has entries, but none for this kind,
// gives null.
const _stuBuffEffectPos_* NewTableParser::getCfgBuffEffectPos(unsigned lookface, unsigned buffCount) const {
    // There is one arrangement for fewer buffs than a full row, one for exactly that, and one for more.
    constexpr unsigned kFullRow = 4;
    // 3 buffs give kind 0, 4 give 1, and 7 give 2.
    const unsigned kind = buffCount < kFullRow ? 0 : buffCount == kFullRow ? 1 : 2;
    const auto& positions = effects_.buffEffectPositions;
    return find(positions, positions.contains(lookface) ? lookface : 0, kind);
}

// Tries the entry for group and id, then the one for group 0 and id 0, then 0.8 seconds. A stored
// time of 0 counts as found.
float NewTableParser::getHurtTandiTime(EHurtTangdiGroupType group, unsigned id) const {
    constexpr float kUsualTime = 0.8F;
    if (const float* time = find(effects_.hurtTangdis, static_cast<unsigned>(group), id)) return *time;
    // Below zero means not looked up yet. The first miss settles the value for good, so Init() has
    // to run before it for the table's usual time to count.
    if (usualHurtTime_ < 0) {
        const float* usual = find(effects_.hurtTangdis, 0, 0);
        usualHurtTime_ = usual && *usual >= 0 ? *usual : kUsualTime;
    }
    return usualHurtTime_;
}

float NewTableParser::getNumScale(EShowDamageType kind) const {
    const int setting = damageNumberSize();
    // A setting outside 1 to 3 is treated as 1. Without an entry for the kind, numbers keep their
    // size.
    const float* scale = find(effects_.numScales, setting >= 1 && setting <= 3 ? setting : 1, kind);
    return scale ? *scale : 1;
}

// The battle's value is in thousandths: 1250 gives a rate of 1.25.
float NewTableParser::getBeautyDamageRate(unsigned mapId) const {
    return static_cast<float>(mapBeautyDamageRate()) / 1000;
}

float NewTableParser::getBeautyDmgScale(unsigned mapId) const {
    return static_cast<float>(mapBeautyDamageScale()) / 1000;
}

// Returns the milliseconds to add to a cool-down, from -9 to 9, or 0 for skills that aren't slot
// skills of a hero class.
int NewTableParser::randomCoolTime(int skill) {
    constexpr int kSkillsOfAClass = 1'000'000;
    constexpr IdRange kFirstHeroClasses{101, 105};
    constexpr int kSixthHeroClass = 110;
    constexpr IdRange kSlotSkills{5001, 9999};
    constexpr int kMaxMilliseconds = 9;
    // The millions of a skill id are the class and the rest is the skill within it: 103005500
    // splits into 103 and 5500, which gets a random part.
    const int heroClass = skill / kSkillsOfAClass;
    const bool isOfHero = kFirstHeroClasses.contains(heroClass) || heroClass == kSixthHeroClass;
    if (!isOfHero || !kSlotSkills.contains(skill % kSkillsOfAClass)) return 0;
    // The remainder by 19 runs from 0 to 18, and taking 9 away centres it on zero.
    return std::rand() % (2 * kMaxMilliseconds + 1) - kMaxMilliseconds;
}
