/*
 * Builds the fighter records, monster types and AI rules that battles draw on. A hero starts as
 * playerFighter's default record, which heroFighter then overwrites with his own numbers. Pets and
 * aids both start in followerOf, which copies side, level and direction from the owner, so the
 * owner's record has to be filled in first. The AI ids tie the parts together: a monster type, pet
 * or aid carries an id, and monsterAis returns the rules under that same id.
 */
#include "server/Fighters.h"

#include "Protocol/CombatAttribute.h"

#include <map>

namespace sample {

namespace {

enum Ai : std::uint32_t { kWolfAi = 1, kBanditAi = 2, kChieftainAi = 3, kAidAi = 7, kPetAi = 11 };

// One skill's entry, which makeAi spreads over the parallel arrays of the AI record.
struct Rule {
    std::uint8_t rangeCells;
    int pauseSeconds;
    int weight;
    int coolDownSeconds;
};

// The rules follow the order of the fighter's skills.
__U_MONSTER_AI__ makeAi(Ai id, std::initializer_list<Rule> rules) {
    __U_MONSTER_AI__ ai{.id = id};
    for (const Rule& rule : rules) {
        // The rule count doubles as the write index. A caller must not pass more rules than the
        // record's arrays have entries.
        const std::uint8_t index = ai.ucAiNum++;
        ai.ucAi_AttackRange[index] = rule.rangeCells;
        ai.ucAi_flag[index] = 1;
        // The rule's own position. The chieftain's second rule gets 1 and so stands for
        // 203'002'001, the second of his skills.
        ai.ucAi_param[index] = index;
        ai.nAttack_speed[index] = rule.pauseSeconds;
        ai.nAi_odds[index] = rule.weight;
        ai.nAi_timesp[index] = rule.coolDownSeconds;
    }
    return ai;
}

// The skill type of the look's first slot; the next four types fill the other slots.
std::uint32_t firstSlotSkillOf(std::uint32_t look) {
    static const std::map<std::uint32_t, std::uint32_t> kFamilies = {
        {111010, 101}, {121010, 102}, {131010, 103}, {141010, 104}, {151010, 105}, {171010, 110}};
    const auto family = kFamilies.find(look);
    // Look 131010 is of family 103 and gives 103 * 1000 + 5 = 103005. An unknown look gets the
    // slots of family 101.
    return (family == kFamilies.end() ? 101 : family->second) * 1000 + 5;
}

MonsterType makeType(std::uint32_t id, const char* name, int look, Ai ai, std::vector<std::uint32_t> skills) {
    MonsterType type;
    type.idType = id;
    type.szName = name;
    type.nLookface = look;
    type.dwMonsterAI = ai;
    type.vecMagics = std::move(skills);
    return type;
}

// Leaves the current life alone, so whoever builds a Fighter copies nMaxLife into nCurrLife
// afterwards.
void setStrength(FighterTraits& fighter, std::uint32_t life, int attack, int speed) {
    fighter.nMaxLife = life;
    fighter.nAtk = fighter.nSkillAtk = attack;
    fighter.nSpeed = speed;
}

Fighter followerOf(const Fighter& owner, std::uint32_t id, const char* name) {
    Fighter follower;
    follower.idRole = id;
    follower.idOwner = owner.idRole;
    follower.szName = name;
    // Behind means away from the enemy: an owner of camp 1 at column 9, row 14 gets his follower
    // at column 7, row 16. In camp 1 the owner's column must be at least 2, or the cast would
    // wrap.
    follower.usPosX = static_cast<std::uint16_t>(owner.usPosX + (owner.ucCamp == kCamp1 ? -2 : 2));
    follower.usPosY = static_cast<std::uint16_t>(owner.usPosY + 2);
    follower.ucDir = owner.ucDir;
    follower.ucCamp = owner.ucCamp;
    follower.ucLevel = owner.ucLevel;
    follower.ucMulti = owner.ucMulti;
    setStrength(follower, 2500, 200, 6);
    follower.nCurrLife = follower.nMaxLife;
    return follower;
}

}  // namespace

Cell cellInParty(Cell first, std::size_t place) {
    constexpr std::size_t kFirstFreeRow = 13;
    constexpr std::size_t kFreeRows = 10;
    // Places take every second row and wrap within rows 13 to 22. From row 17 they are 17, 19, 21,
    // 13 and 15, and the sixth place falls on 17 again. The first row must not be below 13,
    // because the difference is unsigned.
    const std::size_t row = (first.row - kFirstFreeRow + 2 * place) % kFreeRows + kFirstFreeRow;
    return {first.column, static_cast<std::uint16_t>(row)};
}

Fighter playerFighter(std::uint32_t id, std::string_view name, std::uint32_t look, Cell cell,
                      std::uint8_t camp) {
    constexpr std::uint32_t kSlots = 5;
    Fighter player;
    player.idRole = player.idOwner = id;
    player.szName = name;
    player.nLookface = static_cast<int>(look);
    player.usPosX = cell.column;
    player.usPosY = cell.row;
    player.ucCamp = camp;
    player.ucDir = camp == kCamp1 ? kFacingRight : kFacingLeft;
    player.ucLevel = kHeroLevel;
    player.ucControlAi = 1;
    player.nMaxMana = kPlayerMana;
    setStrength(player, 6000, 500, 8);
    player.nCurrLife = player.nMaxLife;
    // For look 111010 these run from 101'005'001 to 101'009'001.
    for (std::uint32_t slot = 0; slot < kSlots; ++slot)
        player.vecMagics.push_back((firstSlotSkillOf(look) + slot) * 1000 + 1);
    return player;
}

Fighter heroFighter(const Character& hero, Cell cell, std::uint8_t camp) {
    Fighter fighter = playerFighter(hero.id(), hero.name(), hero.info.dwLookFace, cell, camp);
    fighter.ucLevel = hero.info.ucLevel;
    // A hero enters with full life. His mana and speed stay as playerFighter set them.
    fighter.nCurrLife = fighter.nMaxLife = static_cast<std::uint32_t>(hero.info.nMaxLife);
    fighter.nAtk = hero.info.nAtk;
    fighter.nDef = hero.info.nDef;
    fighter.nSkillAtk = hero.info.nSkillAtk;
    fighter.nSkillDef = hero.info.nSkillDef;
    return fighter;
}

Fighter petOf(const Fighter& owner, std::uint32_t id) {
    Fighter pet = followerOf(owner, id, "灵狐");
    pet.nLookface = 300004;
    pet.dwMonsterAI = kPetAi;
    pet.vecMagics = {204'001'001};
    return pet;
}

Fighter giveAid(Fighter& owner, std::uint32_t aidId) {
    constexpr std::uint32_t kAddAttack = AttributeAtk * 10 + 1;
    // The same record goes to the owner and to the aid, so that both name the same general and
    // skills.
    const __stMilitaryAidFightInfo__ general{.idMAid = kAidAi,
                                             .nMAidValue1 = 300006,
                                             .nMAidValue2 = 5,
                                             .vecMAidIds = {206'001'001, 206'002'001},
                                             .vecMAidPairs = {{kAddAttack, 200}}};
    owner.vecMAidFightInfo.push_back(general);

    // An aid's record has its type in the place of a look.
    Fighter aid = followerOf(owner, aidId, "关将军");
    aid.nLookface = kAidAi;
    aid.vecMAidFightInfo = {general};
    return aid;
}

void giveCompanion(Fighter& player) {
    player.idBeautyMagicType = player.ucCamp == kCamp1 ? 700'001'001 : 700'002'001;
}

MonsterType wolf() {
    MonsterType type = makeType(400'001'005, "野狼", 300002, kWolfAi, {201'001'001});
    setStrength(type, 1400, 90, 6);
    return type;
}

MonsterType bandit() {
    MonsterType type = makeType(400'002'008, "山贼", 300001, kBanditAi, {202'001'001});
    setStrength(type, 2600, 150, 4);
    return type;
}

MonsterType chieftain() {
    MonsterType type = makeType(400'003'012, "黑风寨主", 300003, kChieftainAi, {203'001'001, 203'002'001});
    setStrength(type, 9000, 260, 3);
    type.ucBossType = kCopyBoss;
    return type;
}

// Each id needs as many rules as its bearer has skills. The weights under one id add up to 100.
std::vector<__U_MONSTER_AI__> monsterAis() {
    return {makeAi(kWolfAi, {{2, 2, 100, 0}}), makeAi(kBanditAi, {{3, 3, 100, 0}}),
            makeAi(kChieftainAi, {{3, 3, 70, 0}, {3, 3, 30, 8}}),
            makeAi(kAidAi, {{3, 1, 70, 0}, {3, 2, 30, 5}}), makeAi(kPetAi, {{2, 1, 100, 0}})};
}

__U_ARENA_AI__ playerAi(std::uint32_t id, std::uint32_t look) {
    const std::uint32_t first = firstSlotSkillOf(look);
    // These are bare skill types, without the last three digits that vecMagics has. Look 111010
    // gives 101007, 101008 and 101006, with cool-downs of 8, 7 and 6.
    return {.ucRangeX = 3,
            .ucRangeY = 1,
            .id = id,
            .ucSkillNum = 3,
            .dwSkill = {first + 2, first + 3, first + 1},
            .nCoolDown = {8, 7, 6},
            .ucPriority = {1, 2, 3}};
}

}  // namespace sample
