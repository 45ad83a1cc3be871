/*
 * Turns the skills of a pet into entries of the battle's talent tables. initTalentSkillInfo()
 * takes each skill id, finds its kind in kTalentKinds, loads the skill row and the expansion row,
 * and lets the kind's add function write the entry. Ids of no listed kind go to TalentManager.
 * Some tables are keyed by owner and others by pet, both plain numbers, so removal and lookup must
 * use the key that the add function used.
 */
#include "Battle/Damage/Common.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Data/TableParser.h"
#include "engine/Clock.h"

#include <cstdlib>

// How each talent of a pet comes into the talent tables. The skill table has no columns of their own for
// talents, so `power` and `cool_down` mean something else for each.

namespace {

// Lives for one step of the loop in initTalentSkillInfo(). `pet` refers to the caller's record, so
// the add functions copy out what they keep.
struct Talent {
    const __stPlayFighterInfo__& pet;
    __stuMagictype__ skill;
    stuMagicDynExpand row;
};

void addJiaShang(TalentTables& tables, const Talent& talent) {
    tables.jiaShang[talent.pet.idOwner] = {.seconds = fromThousandths(talent.skill.cool_down),
                                           .rate = fromThousandths(talent.skill.power)};
}

void addSkillAttack(TalentTables& tables, const Talent& talent) {
    if (!fighterById(talent.pet.idOwner)) return;
    // The product is taken in 64 bits because attack times power can exceed an int. Power counts
    // in ten-thousandths here: an attack of 5000 with a power of 1500 gives 750.
    const int bonus = saturate<int>(std::int64_t{talent.pet.nSkillAtk} * talent.skill.power / 10'000);
    // Keyed by pet, so that skillAttackBonusOf() can add up several pets of one owner and
    // removeFighter() can take back just one.
    tables.skillAttackBonuses[talent.pet.idRole] = {talent.pet.idOwner, bonus};
}

void addBlock(TalentTables& tables, const Talent& talent) {
    tables.blockBonusPets.insert(talent.pet.idRole);
    tables.blockBonuses[talent.pet.idOwner] = talent.skill.power;
}

// Ma Chao's strike goes before those of other pets.
void addExtraDamage(TalentTables& tables, const Talent& talent) {
    auto& strikes = tables.extraDamages[talent.pet.idOwner];
    // Since only the first strike of a list is used, this order decides which pet strikes. With
    // pets 7 and 8 listed, Ma Chao's pet 9 makes the list 9, 7, 8, and 7 takes over when 9 leaves.
    strikes.insert(kMaChaoExtraDamageTalents.contains(talent.skill.id) ? strikes.begin() : strikes.end(),
                   {.petId = talent.pet.idRole,
                    .chance = talent.skill.cool_down,
                    .rate = fromThousandths(talent.skill.power)});
}

void addLifeSteal(TalentTables& tables, const Talent& talent) {
    tables.lifeStealPets.insert(talent.pet.idRole);
    tables.lifeSteals[talent.pet.idOwner] = {.chance = talent.skill.cool_down,
                                             .rate = fromThousandths(talent.skill.power)};
}

void addSupport(TalentTables& tables, const Talent& talent) {
    constexpr int kSupportRowType = 2;
    const stuMagicDynExpand& row = talent.row;
    if (row.type != kSupportRowType) return;
    // Replaces the whole entry, including one kept from the last bout, so the clocks and the grown
    // bonuses start again from 0.
    tables.supports[talent.pet.idOwner] = {
        .pet = talent.pet.idRole,
        .activeLength = fromThousandths(row.param1),
        .interval = fromThousandths(row.param2),
        .damage = {.step = fromThousandths(row.param3), .max = fromThousandths(row.param5)},
        .reduction = {.step = fromThousandths(row.param4), .max = fromThousandths(row.param6)}};
    battle().startSupport();
}

void addTimedSkill(TalentTables& tables, const Talent& talent) {
    if (talent.row.id == 0 || !battle().arePvpTalentsOn()) return;
    // The name is shared by all owners, so the talent added last names the skill for everyone.
    tables.timedSkillName = talent.skill.name;
    TalentTables::TimedSkill& timed = tables.timedSkills[talent.pet.idOwner];
    timed.pet = talent.pet.idRole;
    timed.active = true;
    timed.activeLength = fromThousandths(talent.skill.cool_down);
    timed.takenReduction = fromThousandths(talent.skill.power);
    timed.dealtReduction = fromThousandths(talent.row.param2);
    battle().setTalentSkillInfo();
}

void addBurning(TalentTables& tables, const Talent& talent) {
    // Only the holder's side is filled in; source, target and clocks stay 0, as they belong to the
    // copy that stands for a burning fighter.
    tables.burningTalents[talent.pet.idRole] = {.holderId = talent.pet.idRole,
                                                .holderOwner = talent.pet.idOwner,
                                                .chance = talent.row.param1,
                                                .damageRate = fromThousandths(talent.skill.power),
                                                .tickInterval = fromThousandths(talent.skill.cool_down),
                                                .duration = fromThousandths(talent.row.param2)};
    battle().startBurningTimer();
}

void addSurvival(TalentTables& tables, const Talent& talent) {
    tables.m_mapTigerTalent[talent.pet.idRole] = {
        .lifeLine = saturate<std::uint32_t>(lifeLine(talent.pet.nMaxLife, talent.skill.power))};
}

void addWeakening(TalentTables& tables, const Talent& talent) {
    tables.weakenings[talent.pet.idOwner] = {.attributeCut = fromThousandths(talent.row.param1),
                                             .jiaShangCut = fromThousandths(talent.row.param2)};
    tables.petGuards[talent.pet.idRole] = {.chance = talent.skill.cool_down,
                                           .reduction = fromThousandths(talent.skill.power)};
}

void addBaMenJinSuo(TalentTables& tables, const Talent& talent) {
    tables.baMenJinSuo[talent.pet.idRole] = {.milliseconds = talent.skill.cool_down,
                                             .criticalCut = talent.skill.power};
}

void addWildfire(TalentTables& tables, const Talent& talent) {
    tables.wildfires[talent.pet.idRole] = {.extraSeconds = fromThousandths(talent.skill.cool_down),
                                           .lifeStealDamageRate = fromThousandths(talent.skill.power)};
}

// Charms as many players and pets of the other camp as the skill's power says. The seed makes every client
// pick the same ones; afterwards the clock seeds rand() again, so that the rest of the battle is not
// foreseeable.
void initTalentGuoSeTianXiang(TalentTables& tables, const Talent& talent) {
    constexpr unsigned kSeeds = 10'000'000;
    std::vector<std::uint32_t> candidates;
    for (const __stPlayFighterInfo__& fighter : battle().state().roster)
        if (fighter.ucCamp != talent.pet.ucCamp && kPlayerOrPetIds.contains(fighter.idRole))
            candidates.push_back(fighter.idRole);
    // Never more attempts than candidates. A power of 0 or less, or an empty list, ends below
    // before rand() is seeded.
    const auto attempts = std::min<std::ptrdiff_t>(talent.skill.power, std::ssize(candidates));
    if (attempts < 1) return;

    std::srand((currentMapId() + talent.pet.idRole) % kSeeds);
    for (std::ptrdiff_t i = 0; i < attempts; ++i) {
        // The list can't be empty here, as there are at least as many candidates as attempts and
        // each attempt erases at most one.
        const auto picked = candidates.begin() + std::rand() % std::ssize(candidates);
        // A fighter charmed by an earlier talent stays in the list and still uses up the attempt,
        // so a power of 3 may charm fewer than 3 new ones.
        if (tables.charmed.insert(*picked).second) candidates.erase(picked);
    }
    std::srand(static_cast<unsigned>(engine::currentSeconds()));
}

struct TalentKind {
    IdRange skills;
    void (*add)(TalentTables& tables, const Talent& talent);
    // Kinds with false here are added even when the skill table has no row, and their functions
    // check the expansion row themselves.
    bool needsSkillRow = true;
};

constexpr TalentKind kTalentKinds[] = {
    {kJiaShangTalents, addJiaShang},
    {kSkillAttackTalents[0], addSkillAttack},
    {kSkillAttackTalents[1], addSkillAttack},
    {kBlockTalents, addBlock},
    {kExtraDamageTalents, addExtraDamage},
    {kMaChaoExtraDamageTalents, addExtraDamage},
    {kLifeStealTalents, addLifeSteal},
    {.skills = kSupportTalents, .add = addSupport, .needsSkillRow = false},
    {.skills = kTimedTalents, .add = addTimedSkill, .needsSkillRow = false},
    {kBurningTalents, addBurning},
    {kSurvivalTalents, addSurvival},
    {kWeakeningTalents, addWeakening},
    {kBaMenJinSuoTalents, addBaMenJinSuo},
    {kCharmTalents, initTalentGuoSeTianXiang},
    {kWildfireTalents, addWildfire},
};

}  // namespace

void NewBattleMessage::initTalentSkillInfo(const Record& record) {
    if (!record.isPet()) return;
    for (const std::uint32_t id : record.vecMagics) {
        const auto* kind = std::ranges::find_if(
            kTalentKinds, [&](const TalentKind& other) { return other.skills.contains(id); });
        if (kind == std::end(kTalentKinds)) {
            TalentManager::getSingleton()->tryAddTalentSkill(id, record);
            continue;
        }

        Talent talent{record, TableParser::getSingleton()->getMagicTypeByKey(static_cast<int>(id)),
                      expansionRow(id)};
        // The levels of a skill may share the row of their type.
        if (talent.row.id == 0 && talent.skill.id != 0) talent.row = expansionRow(talent.skill.type);
        if (talent.skill.id != 0 || !kind->needsSkillRow) kind->add(talents_, talent);
    }
}

void NewBattleMessage::tryRemoveTalent(unsigned owner, unsigned role) {
    talents_.removeFighter(owner, role);
    TalentManager::getSingleton()->tryRemoveAllTalent(role, owner);
}

void NewBattleMessage::clearTalentSkillInfo() {
    talents_.clearForNextBout();
}

bool NewBattleMessage::isTriggerTalentTiger(unsigned id, std::uint32_t& life) const {
    const auto* survival = findIn(talents_.m_mapTigerTalent, id);
    // With a line of 300, a life of 299 triggers and 300 doesn't. `used` is only read here, so the
    // answer stays true for a low life until it is set elsewhere.
    if (!survival || survival->used || life >= survival->lifeLine) return false;
    // A life of 0 becomes 1, so the caller gets back a pet that is still alive.
    life = std::max(life, 1U);
    return true;
}
