#include "Battle/Damage/Common.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/SpecialMagic.h"
#include "Core/Upcalls.h"

namespace {

using Changes = std::vector<__stChgEudStatus__>;

constexpr std::uint32_t kJianqiSkill = 500'001'001;

bool hasJianqi(const NBRole& role) {
    return role.getMaxJianqiCount() > 0;
}

bool canUseJianqi(const NBRole* role) {
    return role && hasJianqi(*role) && role->getJianqiCount() <= role->getMaxJianqiCount();
}

bool rollJianqi(const NBRole& role) {
    return canUseJianqi(&role) && rollThousandths(role.getJianqiOdds());
}

void inheritJianqi(NBRole& heir, const NBRole& from) {
    heir.setMaxJianqiCount(from.getMaxJianqiCount());
    heir.setJianqiOdds(from.getJianqiOdds());
    heir.setJianqiDamageRate(from.getJianqiDamageRate());
}

// Sword qi is a player's upanishad, which passes on to his pets and from them to their tools.
bool rollJianqiOfPet(NBRole& pet) {
    const NBRole* player = fighterById(pet.getInfo().idOwner);
    if (!hasJianqi(pet) && canUseJianqi(player)) inheritJianqi(pet, *player);
    return rollJianqi(pet);
}

bool rollJianqiOfPetsTool(NBRole& tool, NBRole& pet) {
    const NBRole* player = fighterById(pet.getInfo().idOwner);
    const bool petInherits = !hasJianqi(pet) && player && hasJianqi(*player);
    if (petInherits) inheritJianqi(pet, *player);
    if (petInherits || (hasJianqi(pet) && tool.getMaxJianqiCount() == 0)) inheritJianqi(tool, pet);
    return rollJianqi(pet);
}

// Sword qi only shows its number here. The other clients take its report off the defender's life, so the
// lives on the clients of a shared battle differ from then on; every client counts on that.
void sendAndPlayQijing(const Hit& hit, std::uint32_t sourceId) {
    const int damage = scaleValue(hit.attacker.getInfo().nSkillAtk, hit.attacker.getJianqiDamageRate());
    hit.defender.runTextEffect(kStatusJianqi, damage);
    battle().sendChgEudStatusMessage({statusChange(kJianqiSkill, damage)}, sourceId,
                                     hit.defender.getInfo().idRole);

    __stAttackInfo__ report = NewBatteHelper::reportOf(hit.attacker, kJianqiSkill);
    report.idAttacker = report.idAttackerOwner = sourceId;
    report.vecTargets = {NewBatteHelper::entryOf(hit.defender, damage, 0)};
    battle().sendAttackMessage(report);
}

// Freezing: param2 is the time in milliseconds, and param3 raises the number that the text shows.
void runPlayerUpanishadMagic(const Hit& hit) {
    const __stPlayFighterInfo__& attacker = hit.attacker.getInfo();
    if (isCharmed(attacker.idOrOwner())) return;

    Changes fired;
    for (const stuEudMagicInfo& row : magicRowsOf(attacker.vecUpanishadMagics)) {
        if (!kFreezeUpanishads.contains(row.id) || !rollThousandths(row.param1)) continue;
        const int shown = scaleValue(hit.result.damage, fromThousandths(row.param3) + 1);
        hit.defender.runTimerEffect(kStatusFreeze, row.id, fromThousandths(row.param2), shown);
        fired.push_back(statusChange(row.id));
    }
    battle().sendChgEudStatusMessage(fired, attacker.idRole, hit.defender.getInfo().idRole);
}

// The seal: param2 and param3 tell the victim's client for how long and how many skills, and param4 is the
// max number of seals in a battle.
void runPlayerSpecialMagic(const Hit& hit) {
    const __stPlayFighterInfo__& attacker = hit.attacker.getInfo();
    const __stPlayFighterInfo__& defender = hit.defender.getInfo();
    DamageState& state = battle().state().damage;

    for (const stuEudMagicInfo& row : magicRowsOf(attacker.vecEffectMagics)) {
        if (!kSealEffects.contains(row.id) || !state.m_bFengYinReady || state.m_nFengYinCount >= row.param4)
            continue;
        if (!rollThousandths(row.param1) || !attacker.isPlayer() || !defender.isPlayer() ||
            !battle().IsSpecialMagicMapUse())
            continue;
        battle().startFengYinCoolDown();
        ++state.m_nFengYinCount;
        hit.defender.runTextEffect(kStatusSeal, 0);
        battle().sendChgEudStatusMessage({statusChange(row.id, row.param2, row.param3)}, attacker.idRole,
                                         defender.idRole);
    }
}

}  // namespace

void runPlayerUpanishadMagicAll(const Hit& hit) {
    const __stPlayFighterInfo__& attacker = hit.attacker.getInfo();
    if (kPetIds.contains(attacker.idOwner) && !attacker.isPet()) {
        NBRole* pet = fighterById(attacker.idOwner);
        if (pet && rollJianqiOfPetsTool(hit.attacker, *pet)) sendAndPlayQijing(hit, attacker.idOwner);
        return;
    }
    if (!kPlayerIds.contains(attacker.idOwner)) return;

    if (attacker.isPet()) {
        if (rollJianqiOfPet(hit.attacker)) sendAndPlayQijing(hit, attacker.idRole);
        return;
    }
    if (attacker.isPlayer()) {
        if (rollJianqi(hit.attacker)) sendAndPlayQijing(hit, attacker.idRole);
    } else if (canUseJianqi(fighterById(attacker.idOwner))) {
        // A player's tool needs no roll.
        sendAndPlayQijing(hit, attacker.idOwner);
    }
    runPlayerUpanishadMagic(hit);
    runPlayerSpecialMagic(hit);
}

void runEudTalentMagic(const Hit& hit) {
    const __stPlayFighterInfo__& attacker = hit.attacker.getInfo();
    const std::uint32_t targetId = hit.defender.getInfo().idRole;
    TalentTables& talents = battle().talents();
    const __stTalentInfo__* talent = findIn(talents.burningTalents, attacker.idOrOwner());
    if (!talent || !battle().isPvpMilitaryAid() || !rollThousandths(talent->chance) ||
        talents.burning.contains(targetId))
        return;

    __stTalentInfo__& burning = talents.burning[targetId] = *talent;
    burning.sourceId = attacker.idRole;
    burning.targetId = targetId;
    burning.holderOwner = attacker.idOwner;

    // Wildfire keeps the target in flames for longer, but adds no ticks of damage.
    if (talents.wildfires.contains(attacker.idOrOwner()))
        hit.defender.setBuffBurningSendId(attacker.idOrOwner());
    const std::uint32_t status = firstIdOf(kBurningTalents);
    hit.defender.runTimerEffect(kStatusBurning, status, talents.burningSecondsOf(attacker.idOrOwner()), 0);
    battle().sendChgEudStatusMessage({statusChange(status)}, attacker.idOrOwner(), targetId);
}
