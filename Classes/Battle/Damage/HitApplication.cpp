/*
 * Carries one hit of a skill from the damage formula down to the target's lowered life. A hit that
 * passes the filter in sendHurtInfo() gets a short-lived HitApplication, whose steps share one
 * running figure, the life the target will have left. The main hit, the talent strikes and the god
 * weapon draw on that figure in turn through take(), and once it is 0 or a survival talent has
 * fired, no further strike follows. Only then is the outcome settled: a kill is judged, or the new
 * life is written and states are inflicted. The HUD and a survivor's revival come last, because
 * they need the life already set.
 */
#include "Battle/Damage/HitApplication.h"

#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/CombatValues.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/HitOutcome.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

#include <fmt/format.h>

namespace {

// The first strike of the owner's pets; null when they bring none.
const _TalentExtraDamage_* extraDamageOf(const __stPlayFighterInfo__& attacker) {
    // The attacker's direct owner is tried first, and the player behind the attacker only when
    // that finds nothing. A list in this table must hold at least one strike, since front() is
    // taken without a check.
    const auto& tables = battle().talents().extraDamages;
    const auto* strikes = findIn(tables, attacker.idOwner);
    if (const auto player = playerBehind(attacker); player && !strikes) strikes = findIn(tables, *player);
    return strikes ? &strikes->front() : nullptr;
}

// On a chain of maps a pet comes back only once for all of them, which the scripts remember.
bool tryUseSurvivalOfChain() {
    // A true answer also spends the return, so ask only when the survival has really fired.
    if (callScript("Through_getUseTiger") != 0) return false;
    callScript("Through_setUseTiger");
    return true;
}

}  // namespace

void NewBattleMessage::sendHurtInfo(NBRole* attacker, NBRole* target, bool remote, EShowDamageType kind,
                                    __stAttackInfo__& attack, __stKillInfo__& kill) {
    // The hits of a remote skill are applied and reported by the client that cast it.
    if (remote || !attacker || !target || !battleManager()) return;
    // On camp war maps a hit is dropped when either fighter is already dead; on other maps it
    // still goes through.
    if (isOn(kCampWarMaps) && (!attacker->IsAlive() || !target->IsAlive())) return;
    HitApplication(*attacker, *target).apply(kind, attack, kill);
}

// The skill id is copied once, so the choices made by id further on stay with this skill even if
// the attacker's current one changes meanwhile.
HitApplication::HitApplication(NBRole& attacker, NBRole& target)
    : attacker_(&attacker), target_(&target), skillId_(attacker.getSkill().id) {}

void HitApplication::apply(EShowDamageType kind, __stAttackInfo__& attack, __stKillInfo__& kill) {
    hit_ = computeDamage();
    // The bonus below multiplies this figure, so a result of 0 or less is first raised to 1.
    hit_.damage = std::max<Damage>(hit_.damage, 1);
    letScriptsCheck();
    // The life is read only now, since a buff that the hit has triggered may have changed it.
    remaining_ = target_->getCurLife();
    // The bonus is in thousandths on top of the whole: 200 makes a factor of 1.2, so 1000 damage
    // becomes 1200. Skills that deal a ratio are left out.
    if (const std::uint32_t added = attacker_->getInfo().dwAddDamagePre;
        added != 0 && !kRatioDamageSkills.contains(skillId_))
        hit_.damage = scaleDamage(hit_.damage, fromThousandths(added) + 1);
    // Kept from before the cap, because the report carries it as the second value beside the
    // capped number.
    const Damage uncapped = hit_.damage;
    hit_.damage = withinUpperLimit(hit_.damage);

    const std::uint32_t targetId = target_->getInfo().idRole;
    BuffManager& buffs = *BuffManager::getSingleton();
    // The god weapon's damage is offered for absorption only if the call for the main damage
    // returned true.
    if (buffs.getDamageAfterAbsorb(targetId, hit_.damage) && hit_.godWeapon > 0)
        buffs.getDamageAfterAbsorb(targetId, hit_.godWeapon);
    // Both calls come before the first take(), while mainDamage_ is still 0. A last stand here
    // therefore resets the remaining life to the target's whole current life.
    share(hit_.damage);
    share(hit_.godWeapon);

    // Absorbing and sharing may have used up the damage, so at least 1 is struck and shown.
    const Damage shown = std::max<Damage>(hit_.damage, 1);
    // take() has already added to totalDamage_, and this assignment replaces that sum instead of
    // doubling it. With 300 life left and 500 damage, both fields become 300; if a survivor's last
    // point is all there was, take() gives 0 and both become 1.
    totalDamage_ = mainDamage_ = std::max<Damage>(take(shown), 1);
    reportMainHit(kind, shown, uncapped, attack);

    // The order decides what can be stolen: the talent strikes are in totalDamage_ when
    // stealLife() reads it, the god weapon's is not. The HUD gets the sum of them all.
    strikeWithTalents();
    const int burntLife = stealLife(attack);
    strikeWithGodWeapon();

    // Read before the new life is written, as the boss's bar moves from this value to the new one.
    const std::uint32_t lifeBefore = target_->getCurLife();
    if (remaining_ == 0) {
        // judgeKill() counts the victim among the living, so it must run before the life is set to
        // 0. The caller's kill record is written only in this branch and stays as it was when the
        // target lives.
        judgeKill(target_->getInfo());
        kill = {currentMapId(), reportedAttackerId(), {targetId}, attacker_->getInfo().idOwner};
        target_->setCurLife(0);
        Reinforcements::getSingleton()->onFighterFell(targetId);
    } else {
        target_->setCurLife(remaining_);
        inflictStates();
    }
    // The attacker burns to death only after the outcome of his blow, so a killing blow still wins the
    // battle.
    if (NBRole* healer = lifeStealer(); healer && burntLife > 0)
        takeLife(*healer, burntLife, attack.idAttacker, attack.idAttackerOwner);
    showHitInHud(attacker_->getInfo(), *target_, lifeBefore, totalDamage_);
    if (survives_) reviveSurvivor(attack);
}

bool HitApplication::isCompanionSkill() const {
    return kCompanionSkills.contains(skillId_);
}

std::uint32_t HitApplication::reportedAttackerId() const {
    return isCompanionSkill() ? attacker_->getBeautyOwnerId() : attacker_->getInfo().idRole;
}

// The first match wins: a building takes the base formula even from a ratio or companion skill,
// and a ratio skill skips the buffs and triggers of the two hit methods below.
HitDamage HitApplication::computeDamage() {
    if (target_->getIsBuilding()) return {.damage = getDamageValueBase(*attacker_, *target_)};
    if (kRatioDamageSkills.contains(skillId_)) return getDamageValueRatio(*attacker_, *target_);
    return isCompanionSkill() ? computeCompanionHit() : computeOrdinaryHit();
}

// Buffs and triggers are looked up under the owner's id. Unlike an ordinary hit, this one gets no
// reduction by the target's buffs here and no critical handling, and only the damage field is
// filled.
HitDamage HitApplication::computeCompanionHit() {
    const std::uint32_t ownerId = attacker_->getBeautyOwnerId();
    Damage damage = getDamageValueBeauty(*attacker_, *target_);
    BuffManager::getSingleton()->getDamageAfterAddition(ownerId, attacker_->getSkill().type, damage);

    // The queue ranks the targets by her skill attack, not by the damage dealt.
    BuffTriggerManager& triggers = *BuffTriggerManager::getSingleton();
    triggers.addHitInfo(ownerId, target_->getInfo().idRole,
                        saturate<std::uint32_t>(attacker_->getInfo().nSkillAtk));
    // The kill is booked with the life that was there, not with the damage: 800 damage on 500 life
    // records 500.
    if (const std::uint32_t life = target_->getCurLife(); damage >= life) {
        triggers.addKillInfo(ownerId, life);
        triggers.tryTriggerBuffsKill(ownerId, life);
    }
    return {.damage = damage};
}

// The target's reductions work on the damage after the additions, and the critical triggers see
// the result of both.
HitDamage HitApplication::computeOrdinaryHit() {
    const BuffManager& buffs = *BuffManager::getSingleton();
    const std::uint32_t targetId = target_->getInfo().idRole;
    HitDamage hit = getDamageValue(*attacker_, *target_);
    buffs.getDamageAfterAddition(attacker_->getBeautyOwnerId(), attacker_->getSkill().type, hit.damage);
    buffs.getDamageAfterMinus(targetId, hit.damage);

    // Indexing creates the entry as 0, which stands for not yet computed. The maximum is thus
    // worked out at the first hit of this attacker, target and skill, and then reused.
    if (Damage& maxValue = battle().state().damage.m_mapMaxValue[hitKey()]; maxValue == 0)
        maxValue = battle().getMaxAttackValue(attacker_, target_);

    if (hit.isCritical)
        triggerOnCriticalHit(hit);
    else
        attacker_->setCritCount(0);
    // Runs after the triggers, so a buff triggered by this hit was given the damage from before
    // this step.
    buffs.getDamageAfterBaoji(targetId, hit.damage);
    return hit;
}

// Keeps the attacker's run of critical hits, which computeOrdinaryHit() ends at the first hit that
// isn't critical. With a count of 2, this hit asks the triggers with 3; if one fires the count
// restarts at 0, otherwise 3 is stored. Attackers whose idBeautyTemplate is 0 keep no run.
void HitApplication::triggerOnCriticalHit(const HitDamage& hit) {
    BuffTriggerManager& triggers = *BuffTriggerManager::getSingleton();
    if (attacker_->getInfo().idBeautyTemplate != 0) {
        const int inARow = attacker_->getCritCount() + 1;
        attacker_->setCritCount(
            triggers.tryTriggerBuffs(attacker_, target_, CondiCritTarget, inARow) ? 0 : inARow);
    }
    if (target_->getInfo().idBeautyTemplate != 0)
        triggers.tryTriggerBuffs(target_, nullptr, CondiBeCritHit, hit.damage);
}

// Scripts ask getMaxValue() with this text.
std::string HitApplication::hitKey() const {
    // The same text is the key of m_mapMaxValue and goes to the scripts in letScriptsCheck(), so
    // its format can't change in one place alone. An example is
    // "idAttack:7,idTarget:9,idSkill:100".
    return fmt::format("idAttack:{},idTarget:{},idSkill:{}", attacker_->getInfo().idOrOwner(),
                       target_->getInfo().idRole, skillId_);
}

void HitApplication::letScriptsCheck() {
    DamageState& state = battle().state().damage;
    // At most one hit per interval is checked; hits before the time is up pass by, and the one
    // that is checked starts the interval anew.
    if (state.checkHurtElapsed <= state.m_fCheckHurtRate) return;
    state.checkHurtElapsed = 0;

    LuaReCall* mailbox = LuaReCall::getSingleton();
    // The script is called without arguments, so the ids and the key have to be in the mailbox
    // before the call.
    mailbox->setuID2(attacker_->getInfo().idOrOwner());
    mailbox->setuID3(target_->getInfo().idRole);
    mailbox->setText2(hitKey().c_str());
    callScript("DuelTempleAi_checkHurtInfo");
}

// Lets Dian Wei's talents change the damage. After a last stand the hit goes on from the target's full life;
// the main hit still counts, since the other clients hear of it only after the heal.
void HitApplication::share(Damage& damage) {
    // If the target stands at 1000 after the heal and the main hit took 300, the strike goes on
    // from 700. The difference is signed, so a main hit larger than the life gives 0 instead of
    // wrapping.
    if (TalentManager::getSingleton()->dianWei().getDamageAfterShareDamage(attacker_, target_, skillId_,
                                                                           damage))
        remaining_ = saturate<std::uint32_t>(target_->getCurLife() - mainDamage_);
}

// Takes the damage off the remaining life, and returns how much the target has lost. Who survives a deadly
// hit keeps a last point of life, on the other clients too.
Damage HitApplication::take(Damage damage) {
    const std::uint32_t before = remaining_;
    // The clamp keeps the unsigned life from wrapping: damage beyond it takes just what is there,
    // and negative damage takes nothing.
    remaining_ -= static_cast<std::uint32_t>(std::clamp<Damage>(damage, 0, before));
    // The call may raise remaining_ again. A hit of 500 on 300 life leaves 0, the talent makes
    // that 1, and 299 is returned as taken. survives_ is overwritten at each call, so callers must
    // not strike again once it is true.
    survives_ = battle().isTriggerTalentTiger(target_->getInfo().idRole, remaining_);
    const Damage taken = before - std::min(remaining_, before);
    totalDamage_ += taken;
    return taken;
}

void HitApplication::reportMainHit(EShowDamageType kind, Damage shown, Damage uncapped,
                                   __stAttackInfo__& attack) {
    const Damage share = hit_.companionShare;
    // A companion's share is split off the main number: 1000 with a share of 300 shows 700 and
    // 300. A share as large as the whole leaves the main number alone.
    if (share > 0 && share < shown) shown -= share;

    // Replaces whatever the caller had in the report and starts it without targets; the fields set
    // below must come after this.
    attack = NewBatteHelper::reportOf(*attacker_, skillId_);
    attack.idAttacker = reportedAttackerId();
    if (attacker_->getInfo().idRole == heroId())
        attack.usComboCount = saturate<std::uint16_t>(battle().getAttackTimes());

    // Writes a report entry and shows the matching number on this screen. The damage is what the
    // life loses; the number is only for display and may be larger.
    const auto addEntry = [&](Damage damage, Damage number, Damage second, int flags,
                              EShowDamageType digits) {
        AttackTarget& entry =
            attack.vecTargets.emplace_back(NewBatteHelper::entryOf(*target_, damage, flags));
        entry.showValue = SplitAmount::of(number);
        entry.secondValue = SplitAmount::of(second);
        target_->doDamage(number, attacker_->getDirection(), digits);
    };
    // A companion skill sets its own style of number, except on buildings. A critical hit changes
    // only the plain style, so a special style asked for by the caller stays.
    if (isCompanionSkill() && !target_->getIsBuilding())
        kind = ShowCompanionSkillDamage;
    else if (kind == ShowDamage && hit_.isCritical)
        kind = ShowCriticalDamage;
    addEntry(mainDamage_, shown, uncapped, hit_.flags, kind);
    // The share's entry carries 0 damage, because mainDamage_ already contains it and the target
    // would otherwise lose it twice.
    if (share > 0) addEntry(0, share, share, HitCompanionShare, ShowCompanionShare);
}

// Huang Zhong's life strike follows only where a pet of the same owner brings extra damage.
void HitApplication::strikeWithTalents() {
    const _TalentExtraDamage_* extra = extraDamageOf(attacker_->getInfo());
    // No strike may follow a survival or a death: another take() would overwrite survives_ or
    // strike at a life of 0.
    if (!extra || survives_ || remaining_ == 0) return;

    if (!kRatioDamageSkills.contains(skillId_) && extra->chance > 0 && rollThousandths(extra->chance)) {
        // Based on the life that the main hit really took, not on the number shown: after a loss
        // of 300, a rate of 0.5 adds 150.
        const Damage uncapped = std::max<Damage>(scaleDamage(mainDamage_, extra->rate), 1);
        Damage damage = withinUpperLimit(uncapped);
        share(damage);
        NewBatteHelper::sendAttackMessage(attacker_, target_, take(damage), skillId_, damage, uncapped,
                                          HitTalentDamage);
        target_->doDamage(damage, attacker_->getDirection(), ShowTalentDamage);
        // take() has just changed both values, so they are tested again before the life strike.
        if (survives_ || remaining_ == 0) return;
    }

    // Also reached when the first strike wasn't rolled. The target's new life isn't written yet,
    // so the current life passed here doesn't reflect the main hit. This strike isn't held to the
    // upper limit.
    Damage damage = TalentManager::getSingleton()->huangZhong().getLifeExtraDamage(
        attacker_->getInfo(), target_->getInfo().nMaxLife, target_->getCurLife());
    if (damage <= 0) return;
    share(damage);
    const Damage taken = take(damage);
    NewBatteHelper::sendAttackMessage(attacker_, target_, taken, skillId_, damage, damage, HitLifeStrike);
    target_->doDamage(taken, attacker_->getDirection(), ShowLifeStrike);
}

// Looked up afresh at each use, as scripts run between the steps of a hit; callers must expect
// null.
NBRole* HitApplication::lifeStealer() const {
    return fighterById(attacker_->getInfo().idOrOwner());
}

// Between players, the victim's client does this when the report arrives.
int HitApplication::stealLife(const __stAttackInfo__& attack) {
    const __stPlayFighterInfo__& attacker = attacker_->getInfo();
    const int stolen =
        battle().getSuckBloodLife(attacker.idRole, attacker.idOwner, saturate<int>(totalDamage_));
    NBRole* healer = lifeStealer();
    if (!healer || battle().isMultipleBattle()) return 0;
    return applyStolenLife(attack, *healer, *target_, stolen, HitTalentDamage);
}

void HitApplication::strikeWithGodWeapon() {
    if (hit_.godWeapon <= 0 || remaining_ == 0 || survives_) return;
    // The strike is reported apart from the main hit, under the god weapon's own skill id, with
    // the uncapped value beside the capped one.
    const Damage damage = withinUpperLimit(hit_.godWeapon);
    NewBatteHelper::sendAttackMessage(attacker_, target_, take(damage), kGodWeaponSkill, damage,
                                      hit_.godWeapon, 0);
    target_->doDamage(damage, attacker_->getDirection(), ShowGodWeaponDamage);
    attacker_->setGodWeaponCanClear(true);
}

void HitApplication::inflictStates() {
    const __stPlayFighterInfo__& attacker = attacker_->getInfo();
    const std::uint32_t targetId = target_->getInfo().idRole;

    // The chance is in ten-thousandths, so 2500 means one hit in four. This state and the lock
    // below are independent, and one hit may inflict both.
    if (const int chance = attacker_->getLockSkillAndMoveProb(); chance > 0 && rollTenThousandths(chance)) {
        const float seconds = attacker_->getLockSkillAndMoveTotalTime();
        target_->AddXuanYunTitleEffect(seconds);
        battle().sendChgEudStatusMessage({statusChange(skillId_, saturate<int>(seconds))}, attacker.idRole,
                                         targetId);
    }

    const auto* lock = findIn(battle().talents().baMenJinSuo, attacker.idOrOwner());
    if (!lock || !kGroundLockSkills.contains(skillId_)) return;
    target_->setHunYuanLingBiTime(lock->milliseconds, lock->criticalCut);
    battle().sendChgEudStatusMessage(
        {statusChange(firstIdOf(kBaMenJinSuoTalents), lock->milliseconds, lock->criticalCut)},
        attacker.idOrOwner(), targetId);
}

// The heal follows the hit in its report, or the other clients would apply it first.
void HitApplication::reviveSurvivor(__stAttackInfo__& attack) {
    constexpr std::uint32_t kReviveSkill = 170'022'000;  // plus the pet's level
    const std::uint32_t targetId = target_->getInfo().idRole;
    // The talent is marked as used before anything can end the revival early, so it counts as
    // spent even if no heal follows.
    if (auto* survival = findIn(battle().talents().m_mapTigerTalent, targetId)) survival->used = true;
    if (isOn(kChainMaps) && !tryUseSurvivalOfChain()) return;

    // Measured before the life is refilled, since afterwards nothing would be missing. A target
    // left with 1 of 5000 is healed by 4999, and the entry below carries -4999 because negative
    // damage is a heal.
    const int heal = saturate<int>(missingLife(*target_));
    if (heal <= 0) return;
    const std::uint32_t status = firstIdOf(kSurvivalTalents);
    target_->runSkill(kReviveSkill + target_->getInfo().ucLevel, false);
    target_->runTimerEffect(kStatusSurvival, status, kSurvivalEffectSeconds, 0);
    battle().sendChgEudStatusMessage({statusChange(status)}, attacker_->getInfo().idRole, targetId);
    setLifeAndBar(*target_, target_->getInfo().nMaxLife);
    attack.vecTargets.push_back(NewBatteHelper::entryOf(*target_, -heal, HitLifeGain | HitWithoutNumber));
}
