/*
 * Computes what a hit is worth, with one function for each kind of strike: ordinary hits are left
 * to OrdinaryHit, while buildings, shares of max life and companion skills have short formulas
 * here. getMaxAttackValue() follows the same pattern as a full hit, from the attributes of both
 * sides through the base damage to a chain of factors, but changes neither fighter. The order of
 * the factors is part of the result, since each step rounds toward zero and some amounts are added
 * only after certain factors.
 */
#include "Battle/Damage/DamageFormula.h"

#include "Battle/Damage/CombatValues.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/OrdinaryHit.h"
#include "Battle/Damage/SpecialMagic.h"
#include "Core/LogFiles.h"
#include "Core/Upcalls.h"
#include "Data/NewTableParser.h"
#include "Scenes/GameCommonMsgRecive.h"

#include <fmt/format.h>

namespace {

// The estimate counts these upanishads in full, whatever their chance or life line.
float maxUpanishadBonus(const __stPlayFighterInfo__& attacker) {
    // Tools of monsters and charmed fighters gain nothing from upanishads.
    if (kMonsterIds.contains(attacker.idOwner) || isCharmed(attacker.idOrOwner())) return 0;
    float bonus = 0;
    // Bonuses add up instead of multiplying: param2 of 200 and 100 make 0.3.
    for (const stuEudMagicInfo& row : magicRowsOf(attacker.vecUpanishadMagics))
        if (kKuangBaoUpanishads.contains(row.id) || kBonusUpanishads.contains(row.id))
            bonus += fromThousandths(row.param2);
    return bonus;
}

// These shares are summed too, so 0.3 from upanishads and 2 from a support make the hit 3.3 times
// as large, not 1.3 * 3.
float maxRatioSum(const __stPlayFighterInfo__& attacker) {
    constexpr float kMaxSupportBonus = 2;
    const auto player = playerBehind(attacker);
    const bool hasSupport = player && battle().talents().supports.contains(*player);
    return maxUpanishadBonus(attacker) + campBonusOf(attacker) + (hasSupport ? kMaxSupportBonus : 0);
}

}  // namespace

HitDamage getDamageValue(NBRole& attacker, NBRole& defender) {
    return OrdinaryHit(attacker, defender).compute();
}

Damage getDamageValueBase(const NBRole& attacker, const NBRole& building) {
    // With a max life of 2,000,000 this is 200, and an extraValue of 50 takes 10,000. The
    // attacker's attributes play no part.
    const float tenThousandth = static_cast<float>(building.getInfo().nMaxLife) / 10'000;
    return std::max<Damage>(toDamage(tenThousandth * static_cast<float>(attacker.getSkill().extraValue)), 1);
}

HitDamage getDamageValueRatio(const NBRole& attacker, NBRole& defender) {
    // A power of 100 takes a tenth: 5,000 of a max life of 50,000.
    Damage damage = std::max<Damage>(
        scaleDamage(defender.getInfo().nMaxLife, fromThousandths(attacker.getSkill().power)), 1);
    // The guards get the damage itself, and it is held at 1 or more again after them.
    const bool guarded = runLifeGuards(defender, attacker.getInfo().idOrOwner(), damage);
    return {.damage = std::max<Damage>(damage, 1), .flags = guarded ? HitLifeGuarded : 0};
}

Damage getDamageValueBeauty(const NBRole& attacker, const NBRole& defender) {
    constexpr float kAttackWeight = 0.65F;
    constexpr float kSkillAttackWeight = 0.35F;
    const __stPlayFighterInfo__& info = attacker.getInfo();
    const __stuMagictype__& skill = attacker.getSkill();

    // 1000 nAtk and 2000 nSkillAtk weigh 650 + 700 = 1350. The attributes come straight from the
    // record, without BuffManager.
    const float attack = static_cast<float>(info.nAtk) * kAttackWeight +
                         static_cast<float>(info.nSkillAtk) * kSkillAttackWeight;
    const float through =
        shareThroughDefence(static_cast<float>(defender.getInfo().nSkillDef), info.nEliteWeaponsAmend);
    // Only the part that passes the defence is raised to 1; the fixed amounts come on top of it.
    Damage damage = std::max<Damage>(toDamage(attack * fromThousandths(skill.power) * through), 1) +
                    skill.damage + info.nBeautyAtk;

    // The defender's weakening cuts just the strength here, not the attack above.
    const int strength =
        scaleValue(info.nSkillStrength, weakenedAttackFactor(defender.getInfo()).value_or(1));
    damage = scaleDamage(damage, strengthFactor(strength));
    return std::max<Damage>(
        scaleDamage(damage, NewTableParser::getSingleton()->getBeautyDmgScale(currentMapId())), 1);
}

// Scripts compare hits with this estimate of the best one: always critical, never blocked, and without rolls.
// It leaves out many terms of the real formula, and has no lower bound.
Damage NewBattleMessage::getMaxAttackValue(NBRole* attacker, NBRole* target) {
    if (!attacker || !target) return 1;
    const Record& info = attacker->getInfo();
    const Record& defender = target->getInfo();
    const __stuMagictype__& skill = attacker->getSkill();

    const auto attack = AttackValues::of(info, defender.idRole, AttackValues::statusBonusesOf(*attacker));
    auto defence = DefenceValues::of(*target);
    const auto defenceFactor = weakenedDefenceFactor(info);
    // Has to come before the base is computed. The same factor cuts the critical resistance
    // further down.
    if (defenceFactor) defence.scale(*defenceFactor);

    const auto base = BaseDamage::of(attack, defence, skill, skill.power, info.nEliteWeaponsAmend);
    // The companion wards off only the part that went through the defence; the flat part stays
    // whole.
    Damage damage =
        scaleDamage(base.throughDefence, 1 - companionProtection(info.nBeautyBless, defender.nBeautyBless)) +
        base.flat;
    damage = scaleDamage(
        damage, strengthFactor(isBasicAttack(skill.id) ? info.nAttackStrength : info.nSkillStrength));

    // The share is taken before the critical and the bonus factors and added after them, so they
    // don't enlarge it. The map's rate loses its fraction: damage 1000, ratio 0.5 and rate 1.9
    // give 500, and a rate below 1 gives none.
    const float ratio = qingchenRatio(info.nQingchenIncDmg, defender.nQingchenDecDmg);
    const float wholeRate = std::trunc(NewTableParser::getSingleton()->getBeautyDamageRate(currentMapId()));
    const Damage share = ratio > 0 ? toDamage(static_cast<float>(damage) * ratio * wholeRate) : 0;

    damage = scaleDamage(damage,
                         criticalMultiplier(sumOf(info.nBaojiDmg, statusBonus(*attacker, BuffBaojiDmg)),
                                            scaleValue(defender.nCritResistance, defenceFactor.value_or(1))));
    // Covers players and what they own, except pets. A factor of 0 or less counts as not set.
    const bool isPlayers = info.isPlayer() || (kPlayerIds.contains(info.idOwner) && !info.isPet());
    if (isPlayers && battle_.damage.m_fDamageFactor > 0)
        damage = scaleDamage(damage, battle_.damage.m_fDamageFactor);

    constexpr float kAidShare = 0.1F;
    const Damage total = scaleDamage(damage, 1 + maxRatioSum(info)) + share;
    // The tenth applies to the companion's share as well.
    return strikesAsAid(info) ? scaleDamage(total, kAidShare) : total;
}

float NewBattleMessage::getAddDmgPercent(unsigned char camp) const {
    // Looks the camp up without creating an entry; a camp that was never set has 0.
    const float* ratio = findIn(battle_.damage.m_mapAddDmgPercent, camp);
    return ratio ? *ratio : 0;
}

void NewBattleMessage::setAddDmgPercent(unsigned char camp, float ratio) {
    // Replaces the camp's earlier ratio and doesn't add to it.
    battle_.damage.m_mapAddDmgPercent[camp] = ratio;
}

void LogAttr(const __stPlayFighterInfo__& attacker, const __stPlayFighterInfo__& defender, int amount,
             bool isCompanionSkill, const char* note) {
    const auto* map = GameCommonMsgRecive::getSingleton();
    std::string text =
        "攻击方:" + attacker.toStringWithDecode().str() + "\n防守方:" + defender.toStringWithDecode().str();
    // The coefficient printed is the one for the kind of amount: the scale for a companion's
    // skill, the rate for her share of a hit.
    text += isCompanionSkill ? fmt::format("\n美人系数:{},美人伤害:", mapBeautyDamageScale())
                             : fmt::format("\n倾城系数:{},倾城伤害:", mapBeautyDamageRate());
    text += fmt::format("{},地图ID:{},地图模板ID:{}", amount, map->getMapID(), map->getMapTempleID());
    if (note) text += fmt::format(",{}", note);
    LogSave("fight_attr", text.c_str());
}
