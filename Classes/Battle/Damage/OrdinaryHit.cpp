/*
 * Works out the damage and flags of one ordinary hit. compute() runs the stages over shared state:
 * they fill result_ and collect ratios and reductions in hit_, which sumUp() folds into the total.
 * Two figures run side by side: result_.damage stays whole until sumUp(), while hit_.workingDamage
 * is an early estimate after block and parry, by which the guard magics judge whether the defender
 * is about to fall. Most attributes first pass the buffs of their own side, then the weakening
 * factor of the other. Several stages draw random rolls, so moving a stage also moves its rolls.
 */
#include "Battle/Damage/OrdinaryHit.h"

#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/CombatValues.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Data/NewTableParser.h"
#include "Scenes/GameCommonMsgRecive.h"

namespace {

// Ratios up to this count as none.
constexpr float kMinRatio = 0.01F;
// Only fighters with such an owner are defended by its pets' support and timed skill.
constexpr IdRange kDefendedOwners{1'000'000, 4'000'999'999};

// A fighter whose template has no row counts as grade 0, so the grade factor can still be
// computed.
unsigned gradeOf(const __stPlayFighterInfo__& fighter) {
    const _stuEudTemplate_* row = NewTableParser::getSingleton()->getEudTemplate(fighter.idTemplate);
    return row ? row->grade : 0;
}

// A null role is ignored, so callers may pass owner_ unchecked.
void triggerBuffs(NBRole* role, EBuffTriggerCondiType event) {
    if (role && role->getInfo().idBeautyTemplate != 0)
        BuffTriggerManager::getSingleton()->tryTriggerBuffs(role, nullptr, event, 0);
}

// The owner's entry in a table of talents, while it is active.
auto* activeIn(auto& talents, std::optional<std::uint32_t> owner) {
    // No owner, no entry and an inactive entry all come out as null, so callers need a single
    // check.
    auto* talent = owner ? findIn(talents, *owner) : nullptr;
    return talent && talent->active ? talent : nullptr;
}

}  // namespace

// hit_ must be initialised first, because result_ refers into it; for the same reason a copy of
// this object would go on writing to the first one's result. The factors cross over: the
// defender's record yields what weakens the attack, the attacker's what weakens the defence.
OrdinaryHit::OrdinaryHit(NBRole& attacker, NBRole& defender)
    : hit_{attacker, defender},
      attacker_(attacker.getInfo()),
      defender_(defender.getInfo()),
      result_(hit_.result),
      owner_(fighterById(attacker_.idOwner)),
      attackFactor_(weakenedAttackFactor(defender_)),
      defenceFactor_(weakenedDefenceFactor(attacker_)) {}

HitDamage OrdinaryHit::compute() {
    // Returns before any roll is drawn or any buff event goes out.
    if (hit_.defender.getProperty() == PropertyArmored) return {.flags = HitShielded};

    computeBaseDamage();
    rollCriticalHit();
    // Block and parry change this figure at once, but reach result_.damage only through their
    // flags in sumUp().
    hit_.workingDamage = result_.damage;
    // An attacker with HuiXin skips the block and parry rolls unless this hit is critical.
    if (result_.isCritical || !hit_.attacker.getHaveHuiXin()) rollBlockAndParry();
    if (hit_.attacker.getGodWeaponTimeOut()) strikeWithGodWeapon();

    const Damage afterBlock = hit_.workingDamage;
    // Reads the flag and not isCritical, because a block clears isCritical but leaves the flag. A
    // blocked critical hit thus still counts for the special magic. With a damage of 1, a block
    // leaves 1 / 2 = 0, and neither magic gets its permission.
    const bool wasCritical = (result_.flags & HitCritical) != 0;
    runEudUpanishadMagic(hit_, !wasCritical && afterBlock > 0);
    runSpecialMagic(hit_, wasCritical && afterBlock > 0, isBlocked_);

    addStates();
    addJiaShang();
    hit_.ratioSum += campBonusOf(attacker_);
    addPetTalents();
    // A stage that adds a ratio or a reduction has to run before this, since the sum is taken here
    // once.
    sumUp();

    runPlayerUpanishadMagicAll(hit_);
    runEudTalentMagic(hit_);
    if (strikesAsAid(attacker_)) {
        // The aid's share applies to the finished total: 5000 at a ratio of 0.2 becomes 1000, and
        // at least 1 is left.
        const float ratio = Reinforcements::getSingleton()->GetDamageRatio(attacker_.ucCamp, attacker_.idRole,
                                                                           attacker_.idOwner);
        result_.damage = std::max<Damage>(scaleDamage(result_.damage, ratio), 1);
    }
    return result_;
}

// Looks the buffs up under idOrOwner(), as a tool has role id 0. The defender's are looked up
// under its own id.
int OrdinaryHit::attackerValue(EBuffType attribute, int base) const {
    return BuffManager::getSingleton()->getAttrWithBuff(attacker_.idOrOwner(), attribute, base);
}

int OrdinaryHit::defenderValue(EBuffType attribute, int base) const {
    return BuffManager::getSingleton()->getAttrWithBuff(defender_.idRole, attribute, base);
}

// A tool's events are its owner's.
void OrdinaryHit::triggerAttackersBuffs(EBuffTriggerCondiType event) {
    triggerBuffs(attacker_.idRole != 0 ? &hit_.attacker : owner_, event);
}

AttackValues OrdinaryHit::attackValues() const {
    const TalentHuangZhong& huangZhong = TalentManager::getSingleton()->huangZhong();
    const std::uint32_t id = attacker_.idOrOwner();

    // A monster's tool takes the status bonuses of its owner. The test of owner_ is part of the
    // condition, so the dereference below never meets null.
    const bool isMonstersTool = attacker_.idRole == 0 && kMonsterIds.contains(id) && owner_;
    auto bonuses = AttackValues::statusBonusesOf(isMonstersTool ? *owner_ : hit_.attacker);
    // Has to come before AttackValues::of(), which takes these bonuses in. The talent's minus and
    // the weakening follow, so they act on values that already hold the bonuses.
    if (kPetIds.contains(id)) huangZhong.tryGetTalentAttr(attacker_, bonuses.attack, bonuses.skillAttack);

    auto values = AttackValues::of(attacker_, defender_.idRole, bonuses);
    values.attack = huangZhong.getAttrAfterMinus(id, values.attack);
    values.skillAttack = huangZhong.getAttrAfterMinus(id, values.skillAttack);
    if (attackFactor_) values.scale(*attackFactor_);
    return values;
}

void OrdinaryHit::computeBaseDamage() {
    const __stuMagictype__& skill = hit_.attacker.getSkill();
    auto defence = DefenceValues::of(hit_.defender);
    if (defenceFactor_) defence.scale(*defenceFactor_);
    const int power =
        TalentManager::getSingleton()->huangZhong().getPower(attacker_.idOrOwner(), skill.power);
    const auto base = BaseDamage::of(attackValues(), defence, skill, power, attacker_.nEliteWeaponsAmend);

    const float protection = companionProtection(attacker_.nBeautyBless, defender_.nBeautyBless);
    const float advantage = fromThousandths(GameCommonMsgRecive::getSingleton()->getPetTemplateAdvantage());
    const int strength = isBasicAttack(skill.id)
                             ? attackerValue(BuffAttackStrength, attacker_.nAttackStrength)
                             : attackerValue(BuffSkillStrength, attacker_.nSkillStrength);
    // At least 1 gets through defence, and the flat part is added after the companions'
    // protection, which doesn't cut it: 800 through defence at a protection of 0.25 with 50 flat
    // gives 600 + 50 = 650. The grade and strength factors then scale the whole sum.
    Damage damage = scaleDamage(std::max<Damage>(base.throughDefence, 1), 1 - protection) + base.flat;
    damage = scaleDamage(damage, gradeFactor(gradeOf(attacker_), gradeOf(defender_), advantage));
    damage = scaleDamage(damage, strengthFactor(weakenedAttack(strength)));

    // Taken from the damage before the critical roll and kept apart, so neither the critical
    // multiplier nor later ratios enlarge it. A damage of 2000, a ratio of 0.1 and a rate of 0.5
    // give a share of 100.
    if (const float ratio = qingchenRatio(attacker_.nQingchenIncDmg, defender_.nQingchenDecDmg); ratio > 0) {
        const float rate = NewTableParser::getSingleton()->getBeautyDamageRate(currentMapId());
        companionShare_ = saturate<int>(rate * (static_cast<float>(damage) * ratio));
    }
    // Tested before the damage is raised to 1, so that raised values are flagged as well.
    if (damage <= 1) result_.flags |= HitMinimal;
    result_.damage = std::max<Damage>(damage, 1);
}

void OrdinaryHit::rollCriticalHit() {
    constexpr float kResistanceDivisor = 1.2F;
    const int rate =
        sumOf(attackerValue(BuffBaojiRate, attacker_.nBaojiRate), statusBonus(hit_.attacker, BuffBaojiRate));
    const int resistance = sumOf(defenderValue(BuffDefBaojiRate, defender_.nDefBaojiRate),
                                 statusBonus(hit_.defender, BuffDefBaojiRate));
    // Resistance counts for less than rate: with no weakening, a rate of 3000 against a resistance
    // of 1200 gives 3000 - 1000 = 2000 ten-thousandths, or 20 percent.
    const int chance = saturate<int>(static_cast<float>(weakenedAttack(rate)) -
                                     static_cast<float>(weakenedDefence(resistance)) / kResistanceDivisor);

    // The roll is drawn also when a buff forces the critical hit.
    const bool rolled = rollTenThousandths(chance);
    BuffManager& buffs = *BuffManager::getSingleton();
    // The buff is spent here, even if the second roll below cancels the critical hit.
    if (buffs.mustCrit(attacker_.idOrOwner()))
        buffs.delBuff(attacker_.idOrOwner(), BuffMustCrit);
    else if (!rolled)
        return;

    const float cut = hit_.attacker.getHylbJianBaoJiRate();
    // A cut of 0.3 leaves 0.7 of fight_per_mille as the chance that the critical hit stands.
    // Without a cut this roll isn't drawn.
    if (cut > kMinRatio && !rollThousandths(saturate<int>(fight_per_mille - cut * fight_per_mille))) return;

    const int bonus =
        sumOf(attackerValue(BuffBaojiDmg, attacker_.nBaojiDmg), statusBonus(hit_.attacker, BuffBaojiDmg));
    result_.damage =
        scaleDamage(result_.damage,
                    criticalMultiplier(weakenedAttack(bonus), weakenedDefence(defender_.nCritResistance)));
    result_.flags |= HitCritical;
    result_.isCritical = true;
}

void OrdinaryHit::rollBlockAndParry() {
    const int* petBonus = findIn(battle().talents().blockBonuses, defender_.idOwner);
    const int block = sumOf(defenderValue(BuffBlock, defender_.nBlock), petBonus ? *petBonus : 0);
    // Computed in 64 bits, since the difference of two large ints of opposite sign would overflow.
    const std::int64_t blockChance = std::int64_t{weakenedDefence(block)} -
                                     weakenedAttack(attackerValue(BuffSabotage, attacker_.nSabotage));
    const std::int64_t parryChance =
        std::int64_t{weakenedDefence(defenderValue(BuffWithStand, defender_.nWithStand))} -
        weakenedAttack(attackerValue(BuffAccurate, attacker_.nAccurate));

    // The roll stands before the buff test, so it is drawn even for a defender who is unable to
    // block.
    isBlocked_ =
        rollTenThousandths(blockChance) && !BuffManager::getSingleton()->isUnableToBlock(defender_.idRole);
    const bool isParried = rollTenThousandths(parryChance);
    if (!isBlocked_ && !isParried) return;

    result_.isCritical = false;
    // Both rolls can succeed. Parry then decides the flag, the effect and the damage, yet
    // isBlocked_ stays true, so the block events below and the block guard in runSpecialMagic()
    // still get their turn. A working damage of 900 becomes 450 by a block and 1 by a parry.
    result_.flags |= isParried ? HitParried : HitBlocked;
    hit_.workingDamage = isParried ? 1 : hit_.workingDamage / 2;
    hit_.defender.doSpecialEffect(isParried ? NBRole::ParryEffect : NBRole::BlockEffect);
    if (!isBlocked_) return;
    triggerBuffs(&hit_.defender, CondiGeDanSuccess);
    triggerAttackersBuffs(CondiBeGeDanSuccess);
}

// The god weapon reads the attributes as they are in the records, without buffs or bonuses.
void OrdinaryHit::strikeWithGodWeapon() {
    triggerAttackersBuffs(CondiHurtByGodWeapon);

    int amend = attacker_.nEliteWeaponsAmend;
    const BuffManager& buffs = *BuffManager::getSingleton();
    // The buff lowers the attacker's amend by a part of the defender's. With a value of a quarter
    // of fight_per_mille, 600 against 400 becomes 600 - 100 = 500. The result never goes below 0.
    if (buffs.getIsHaveBuff(attacker_.idOrOwner(), BuffMinusGodWeaponDamage)) {
        const auto value =
            static_cast<float>(buffs.getBuffValue(attacker_.idOrOwner(), BuffMinusGodWeaponDamage));
        const float cut = static_cast<float>(defender_.nEliteWeaponsAmend) * value / fight_per_mille;
        amend = std::max(saturate<int>(static_cast<float>(amend) - cut), 0);
    }

    const float attack = static_cast<float>(attacker_.nAtk) * attackFactor_.value_or(1);
    const float through =
        shareThroughDefence(static_cast<float>(defender_.nDef) * defenceFactor_.value_or(1), amend);
    // May be negative when the defender's value is higher; only the final result is held at 0 or
    // above.
    const auto flat = static_cast<float>(Damage{attacker_.nEliteWeaponsHurt} - defender_.nEliteWeaponsDef);
    const float damage = attack * through * fromThousandths(attacker_.nEliteWeaponsCd) + flat;
    // Kept in its own field and left out of sumUp(), so ratios, reductions and blocks don't touch
    // it. A life guard that fires later sets it to 0.
    result_.godWeapon =
        std::max<Damage>(toDamage(damage * strengthFactor(weakenedAttack(attacker_.nAttackStrength))), 0);
}

void OrdinaryHit::addStates() {
    if (const float ratio = hit_.attacker.getKuangBaoValue(); ratio > kMinRatio) hit_.ratioSum += ratio;
    if (const float ratio = hit_.defender.getMianshangValue(); ratio > kMinRatio) hit_.addReduction(ratio);

    // What pets give their owner protects his whole side, but only against players.
    const NBRole* defendersOwner = fighterById(defender_.idOwner);
    const float ratio = defendersOwner ? defendersOwner->getJianShangBi() : 0;
    // A ratio of 1 or more would wipe out the hit and is ignored, as are the hits of pets.
    if (ratio > 0 && ratio < 1 && kPlayerIds.contains(attacker_.idOwner) && !attacker_.isPet())
        hit_.addReduction(ratio);
}

void OrdinaryHit::addJiaShang() {
    if (!hit_.attacker.getTalentJiaShang()) return;
    // The flag is used up by this hit, even when no talent is found below.
    hit_.attacker.setTalentJiaShang(false);

    NBRole* holder = &hit_.attacker;
    // For a tool the talent and its running time belong to the owner, who must carry the flag too.
    if (attacker_.idRole == 0) holder = owner_ && owner_->getTalentJiaShang() ? owner_ : nullptr;
    const auto* talent = holder ? findIn(battle().talents().jiaShang, holder->getInfo().idOwner) : nullptr;
    if (!talent) return;

    const auto* weakening = weakeningBy(defender_.idOwner);
    // The defender's weakening takes its cut from the rate: 0.3 with a cut of 0.1 adds 0.2.
    hit_.ratioSum += talent->rate - (weakening ? weakening->jiaShangCut : 0);
    holder->beginTalentJiaShangTime(talent->seconds);
}

void OrdinaryHit::addPetTalents() {
    const TalentTables& talents = battle().talents();
    const auto attacking = playerBehind(attacker_);
    std::optional<std::uint32_t> defending;
    if (kDefendedOwners.contains(defender_.idOwner)) defending = defender_.idOwner;

    if (const auto* support = activeIn(talents.supports, attacking)) hit_.ratioSum += support->damage.value;
    if (const auto* support = activeIn(talents.supports, defending))
        hit_.addReduction(support->reduction.value);
    // This one works against its own side: while the attacker's timed skill runs, he deals less.
    if (const auto* skill = activeIn(talents.timedSkills, attacking))
        hit_.addReduction(skill->dealtReduction);
    if (const auto* skill = activeIn(talents.timedSkills, defending))
        hit_.addReduction(skill->takenReduction);

    const auto* guard = findIn(talents.petGuards, defender_.idRole);
    // The roll comes last, so it is drawn only for a guard that could apply.
    if (guard && talents.weakenings.contains(defender_.idOwner) && guard->chance > 0 &&
        rollThousandths(guard->chance))
        hit_.addReduction(guard->reduction);
}

void OrdinaryHit::sumUp() {
    // Ratios are summed first, while reductions multiply one after another: 1000 with a ratio sum
    // of 0.5 becomes 1500, and reductions of 0.2 and 0.1 make it 1200, then 1080. The companions'
    // share is added after both.
    Damage damage = scaleDamage(result_.damage, 1 + hit_.ratioSum);
    for (const float reduction : hit_.reductions) damage = scaleDamage(damage, 1 - reduction);
    damage += companionShare_;
    // With a monster as owner the share is still part of the damage, but is reported as 0.
    Damage share = kMonsterIds.contains(attacker_.idOwner) ? 0 : companionShare_;

    if ((result_.flags & HitLifeGuarded) != 0) {
        damage = std::min(damage, Damage{hit_.defender.getCurLife()} - 1);
        share = 0;
    }
    if ((result_.flags & HitBlocked) != 0) {
        damage /= 2;
        share /= 2;
    }
    // Comes after the guard and the block, so a parry overrides both.
    if ((result_.flags & HitParried) != 0) {
        damage = 1;
        share = 0;
    }
    result_.damage = std::max<Damage>(damage, 1);
    result_.companionShare = share;
}
