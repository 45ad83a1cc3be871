// While a fighter attacks, it tests at fixed ticks whom it touches. Only the client that cast the skill does
// so, and it reports the hits to the others.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Battle/Fighters/HitReports.h"
#include "Battle/Fighters/NBCollisionDetection.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/HitFlags.h"
#include "Protocol/SkillIds.h"
#include "Protocol/TalentIds.h"

#include <algorithm>

namespace {

// The ultimates, whose hits don't fill the ultimate gauge again.
constexpr int kUltimateTypes[] = {101009, 101010, 102009, 102012, 103009, 103013, 104006, 104011, 105009};

// Frames for which a hit holds both fighters.
constexpr int kHitPauseFrames = 2;
constexpr int kLongHitPauseFrames = 4;
// What detectReset adds to the remaining time for a long pause. It goes with the frame count
// above, so change the two together.
constexpr double kLongHitPauseSeconds = 0.067;

bool isClone(RoleKind kind) {
    return kind == RoleKind::PlayerClone || kind == RoleKind::MonsterClone || kind == RoleKind::PetClone;
}

// The hero himself, what he throws, his companion and his aids.
bool fightsForHero(const __stPlayFighterInfo__& info) {
    return !info.isPet() && isHeroFighterId(info.idOwner);
}

void countCombo(NBManager& manager) {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    battle->setAttackTimes(battle->getAttackTimes() + 1);
    manager.removeDoubleHit();
    manager.doDoubleHit(static_cast<unsigned>(battle->getAttackTimes()));
}

// Both halves of one hit's report. They are gathered in HitReports and sent together at the end of
// the pass.
struct Hit {
    __stAttackInfo__ attack;
    __stKillInfo__ kill;
};

Hit applyHit(NBRole& attacker, NBRole& target, EShowDamageType kind, bool lastTick) {
    Hit hit;
    NewBattleMessage::getSingleton()->sendHurtInfo(&attacker, &target, false, kind, hit.attack, hit.kill);
    // Set after sendHurtInfo has filled the attack, and before the report is collected. It marks
    // hits of the skill's last tick.
    hit.attack.ucHurtFlag = lastTick ? 1 : 0;
    return hit;
}

void tryHuangZhongStrike(NBRole& attacker, NBRole& target, bool lastTick, HitReports& reports) {
    TalentHuangZhong& talent = TalentManager::getSingleton()->huangZhong();
    // For something thrown or summoned the talent is its owner's, so the owner's id is asked.
    const std::uint32_t holder = attacker.getInfo().idOrOwner();
    if (!talent.tryTriggerDamageAttr(holder, target.getID(), &target)) return;
    Hit hit = applyHit(attacker, target, ShowTriggeredHit, lastTick);
    // Closes what tryTriggerDamageAttr opened, so the talent's attributes count for this one
    // strike. It has to run even if the strike found no target.
    talent.setTriggerDamageAttrEnd(holder);
    // An empty list has no front element to mark.
    if (!hit.attack.vecTargets.empty()) {
        hit.attack.vecTargets.front().hitFlags = HitTriggered;
        target.doHuangZhongEffect();
        NewBattleMessage* battle = NewBattleMessage::getSingleton();
        if (battle->isHandPvP())
            battle->sendChgEudStatusMessage({{firstIdOf(kHuangZhongStrikeTalents), 0, 0}}, holder,
                                            target.getID());
    }
    reports.add(hit.attack, hit.kill);
}

// The plain hit goes first and the talent's extra strike second, and the reports keep that order.
void strike(NBRole& attacker, NBRole& target, bool lastTick, HitReports& reports) {
    target.doBloodEffect(attacker.getDirection(), attacker.getInfo().nLookface);
    const Hit hit = applyHit(attacker, target, ShowDamage, lastTick);
    reports.add(hit.attack, hit.kill);
    tryHuangZhongStrike(attacker, target, lastTick, reports);
}

}  // namespace

// Settles the boss damage gathered so far. Most maps send it at once. On the call boss maps only a
// fighter that belongs to the hero settles it, and for others nothing happens.
void NBRole::bookBossDamage() const {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    if (!isOn(kCallBossMaps))
        battle->sendBossDamageAndClear();
    else if (isHeroFighterId(Info.idOwner))
        battle->setCallBossDamageAndClear();
}

// Spreads the ticks evenly inside the skill. With 1.2 seconds and 3 ticks the interval is 1.2 / 4
// = 0.3, so they fall at 0.3, 0.6 and 0.9, and the firing at 1.2 finds none left and ends the
// timer.
void NBRole::detectStart() {
    const stuMagictype& skill = cast_.Skill;
    detection_.DetectCount = 0;
    detection_.DetectElapsed = 0;
    detection_.DetectTotalTime = toSeconds(skill.costTime);
    // Despite its name it doesn't switch detection off. It is false for ultimates, and rewardHits
    // reads it to decide about the gauge.
    detection_.IsDetectDamage = std::ranges::count(kUltimateTypes, skill.type) == 0;
    // Settles what an earlier attack may have left, before the new one adds to it.
    bookBossDamage();
    restartTimer({this, &NBRole::detectLoop},
                 detection_.DetectTotalTime / (static_cast<float>(skill.detectTimes) + 1));
}

void NBRole::detectLoop(float seconds) {
    detection_.DetectElapsed += seconds;
    if (detection_.DetectCount >= cast_.Skill.detectTimes) {
        bookBossDamage();
        return stopTimer({this, &NBRole::detectLoop});
    }
    detectCurrent();
    // Counted after the test, so during a tick DetectCount is the number of finished ones. A tick
    // counts even when detectCurrent turned it down.
    ++detection_.DetectCount;
}

// With a pauseDetectTimes of 2, the fourth tick is the first whose hit holds long, because three
// are finished by then.
bool NBRole::isLongHitPause() const {
    return cast_.Skill.pauseStyle == 1 && detection_.DetectCount > cast_.Skill.pauseDetectTimes;
}

// A long hit pause makes the skill last longer, so its remaining ticks are spread anew.
void NBRole::detectReset() {
    // With 1.2 seconds in all, 0.6 elapsed and 1 of 3 ticks left, 0.667 seconds remain and the new
    // interval is 0.667 / 2, about 0.33. With no tick left the old timer runs on to its closing
    // call.
    const int ticksLeft = cast_.Skill.detectTimes - detection_.DetectCount;
    if (!isLongHitPause() || ticksLeft <= 0) return;
    const auto secondsLeft =
        static_cast<float>(detection_.DetectTotalTime - detection_.DetectElapsed + kLongHitPauseSeconds);
    restartTimer({this, &NBRole::detectLoop}, secondsLeft / static_cast<float>(ticksLeft + 1));
}

void NBRole::detectStop() {
    if (isOn(kCallBossMaps)) bookBossDamage();
    stopTimer({this, &NBRole::detectLoop});
}

// A timer may fire after the attack has been broken off, hence the checks of queue and status. A
// remote skill is tested by the client that cast it, so here it is skipped.
void NBRole::detectCurrent() {
    if (!getMainScene() || ActionQueue.isEmpty() || Status != StatusAttack || cast_.IsRemoteSkill) return;
    if (traits_.IsCanAttackFriend)
        detectBuff();
    else
        detectDamage();
}

bool NBRole::isDownNotHit() const {
    const NBAction* action = getCurrentAction();
    return action && action->getTag() == TagLying && !hasFeature(FeatureHitWhileLying);
}

// Ends the time in which canBeHitBy still lets skills through to a lying fighter.
void NBRole::setCannotBeAttack() {
    if (hurt_.HurtSkill.downHitStyle == 1) hurt_.CanBeAttack = false;
}

// A lying monster or pet is open to skills while it bounces, if the skill that felled it says so.
bool NBRole::canBeHitBy(const NBRole& attacker) const {
    if (Info.ucCamp == attacker.Info.ucCamp) return false;
    if (!isDownNotHit()) return true;
    return !isBasicAttack(attacker.getSkill().id) && !Info.isPlayer() && hurt_.HurtSkill.downHitStyle == 1 &&
           hurt_.CanBeAttack;
}

void NBRole::detectDamage() {
    // Holds the manager through the whole pass, as a hit may have far-reaching effects.
    const engine::Ref<NBManager> manager = battleManager();
    if (!manager) return;
    // DetectCount is raised after the pass, so the last of 3 ticks sees 2 here.
    const bool lastTick = detection_.DetectCount + 1 == cast_.Skill.detectTimes;
    HitReports reports;
    std::vector<engine::Ref<NBRole>> dead;
    bool hasHit = false;
    for (const engine::Ref<NBRole>& role : battleRoles()) {
        if (role == this || role->getIsNoCollision()) continue;
        if (!role->IsAlive()) {
            // Collected and handled after the loop, so that their falls don't mix with the hits of
            // this pass.
            dead.push_back(role);
            continue;
        }
        if (!role->canBeHitBy(*this) || !NBCollisionDetection::getSingleton()->isCollision(this, role))
            continue;
        if (fightsForHero(Info)) countCombo(*manager);
        // Damage comes before the reaction, since makeReact asks whether the target has survived
        // it.
        strike(*this, *role, lastTick, reports);
        makeReact(*role, lastTick);
        hasHit = true;
        if (vanishAfterHit()) break;
    }
    // One reward for the pass, however many were hit. It reads the collected reports, which are
    // sent afterwards.
    if (hasHit) rewardHits(reports.killedIds(), reports.killReportCount());
    reports.send();

    // Who died without a hit, of burning or of shared damage, is still standing.
    for (const engine::Ref<NBRole>& role : dead)
        if (IsAlive() && role->getMainScene() && role->ActionQueue.isEmpty()) role->fallDead();
}

void NBRole::makeReact(NBRole& target, bool lastTick) {
    // A steadfast fighter doesn't flinch, but the hit that kills it still brings it down.
    if (target.getProperty() == PropertySteadfast && target.IsAlive()) return;
    // Turned against the attacker's facing: an attacker who looks right makes the target look
    // left. Players hit by an ordinary fighter keep their facing.
    if (Info.ucBossType != kNoBoss || target.Info.isMonster() || target.Info.isPet())
        target.setDirection(place_.Direction == kFacingLeft ? kFacingRight : kFacingLeft);

    // Pets don't disturb players, or a fighter that is reeling from another hit.
    if ((Info.isPet() || kPetIds.contains(Info.idOwner)) && (target.isReeling() || target.Info.isPlayer()))
        return;

    target.setAttackDir(place_.Direction);
    target.setAttackPos(getPosition());
    target.hurtBySkill(cast_.Skill, lastTick, cast_.IsRemoteSkill);
    const int frames = isLongHitPause() ? kLongHitPauseFrames : kHitPauseFrames;
    // Holding both makes the hit felt on either side. It also flags a detection reset, which each
    // fighter's stepQueue carries out at its next call.
    for (NBRole* role : {&target, this}) {
        role->setFrameHoldCount(frames);
        role->doActionTemporarilyPaused();
    }
}

// Returns whether this is a tool that its first hit uses up.
bool NBRole::vanishAfterHit() {
    // The tool is gone after a true result, so callers must leave their loop over the roles.
    if (!isClone(traits_.Kind) || cast_.ToolKind != 1) return false;
    removeAllActions();
    removeSelf();
    return true;
}

// Gives mana, fills the ultimate gauge and fires the victims' triggers, once for a pass that hit.
void NBRole::rewardHits(const std::vector<std::uint32_t>& killedIds, int killReports) {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    const engine::Ref<NBManager> manager = battleManager();
    if (!manager) return;
    const bool fillsGauge = detection_.IsDetectDamage;
    if (isHero()) {
        battle->increaseAttackTimes();
        // A tool skill among the ultimates gives the hero mana per pass instead of filling the
        // gauge.
        if (cast_.Skill.attackStyle == AttackTool && !fillsGauge) manager->addMana(1);
    } else if (traits_.Kind == RoleKind::PlayerClone) {
        if (isHeroFighterId(Info.idOwner)) battle->increaseAttackTimes();
    } else if (Info.isPlayer() && traits_.IsUpdateMp && CurMp < Info.nMaxMana) {
        ++CurMp;
    }

    if (killReports > 0 && fillsGauge) manager->setDaZhaoCoolByKill(killReports);
    for (const std::uint32_t id : killedIds)
        BuffTriggerManager::getSingleton()->tryTriggerBuffs(id, CondiSelfDead);
    if (fightsForHero(Info) && fillsGauge) manager->setDaZhaoCool(1, 0, true);

    if (!bonuses_.GodWeaponCanClear) return;
    clearGodWeaponTimes();
    // A role with id 0 has no own entry to clear, so the owner's is cleared.
    if (Info.idRole == 0) battle->clearGodWeaponTimes(Info.idOwner);
}

// A shield deals no damage: it fires its companion's ward triggers on whoever it touches, of both camps.
void NBRole::detectBuff() {
    BuffTriggerManager* triggers = BuffTriggerManager::getSingleton();
    // Without ward triggers there is nothing to fire, and the pass ends before any collision test.
    const auto* wards =
        triggers->getMapConditionTypes(static_cast<std::uint32_t>(traits_.BeautyOwnerId), CondiWards);
    if (!wards || !battleManager()) return;
    for (const engine::Ref<NBRole>& role : battleRoles()) {
        if (role == this || role->getIsNoCollision() || !role->IsAlive()) continue;
        if (!NBCollisionDetection::getSingleton()->isCollision(this, role)) continue;
        triggers->tryTriggerBuffsWards(wards, role, role->Info.ucCamp == Info.ucCamp);
        if (vanishAfterHit()) return;
    }
}
