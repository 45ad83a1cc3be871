// A fighter's action queue, its facing, and the steering of its attacks.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

using namespace VLEngine;

namespace {

// Interval of the doMoveSkill timer. While a side is held, each firing shifts the attacker by one
// supportDistance, so this value sets the speed of the glide.
constexpr float kSteeringSeconds = 0.01F;

// The action's own animation wins over the base one. The result may be null, so callers test it
// before they ask for frames.
const VLAnimation* singleAnimation(const NBRole& role) {
    return role.getActionAnimation() ? role.getActionAnimation() : role.getAnimation();
}

// The other clients have thrown the hero from where they saw him. Near a door, a report would open it.
void reportLanding(NBRole& role) {
    NBManager* manager = battleManager();
    if (manager && role.isHero() && role.IsAlive() && !isOn(kChainMaps | kCityGuardMaps))
        manager->sendNewPosWalk(&role, role.getPosition(), role.getPosition(), false);
}

}  // namespace

// The tag goes on before the action is queued, because stepQueue reads it when the action starts
// to decide whether hit detection begins.
void NBRole::addAction(NBAction* action, int tag) {
    if (action) action->setTag(tag);
    addAction(action);
}

// Stops both attack timers, empties the queue and leaves the fighter standing, open to attack and
// without a hurt state, so that nothing of the broken action carries over into the next one.
void NBRole::breakOff() {
    detectStop();
    endMoveSkill();
    forgetPath();
    removeAllActions();
    resetInvincible();
    setCanBeAttack();
    cast_.SkillMovePos = {};
    Status = StatusStand;
    hurt_.HurtStatus = HurtNone;
}

void NBRole::actionScheduler(float seconds) {
    // An action's callback may lead back here. The call that is running then goes on with the changed queue.
    if (isSteppingQueue_) return;
    // Holds the role through the step: a callback may drop the last other reference, and the flag
    // below is still written afterwards.
    const engine::Ref<NBRole> alive = this;
    isSteppingQueue_ = true;
    stepQueue(seconds);
    isSteppingQueue_ = false;
}

// Steps at most one action per call. Finished ones are dropped on the way, and their successor
// starts with 0 seconds, so it isn't charged for time that passed before it began. With A done and
// B waiting, a call of 0.016 removes A, starts B and steps B by 0. An empty queue leads to rest.
void NBRole::stepQueue(float seconds) {
    while (const engine::Ref<NBAction> action = ActionQueue.front()) {
        // Set by doActionTemporarilyPaused after a hit. The call is spent on the detection timer,
        // and the action gets no time from it.
        if (detection_.IsDetectResetPending) {
            detectReset();
            detection_.IsDetectResetPending = false;
            return;
        }
        if (action->isDone()) {
            ActionQueue.remove(action);
            seconds = 0;
            continue;
        }
        // An action without a target hasn't started yet. Detection begins here and not when the
        // attack is queued, so its ticks run alongside the action.
        if (!action->getTarget()) {
            action->startWithTarget(this);
            if (isAttackTag(action->getTag())) detectStart();
            // What another player has reported until now is from before he was thrown.
            if (action->getTag() == TagLying && place_.FollowsReports) place_.NextDestination.reset();
        }
        action->step(seconds);
        return;
    }
    rest();
}

void NBRole::rest() {
    if (!NewBattleMessage::getSingleton()->getMapLoadFinish()) return;
    if (Status != StatusMove) Status = StatusStand;
    // Must be read before the next lines clear the hurt status and overwrite GroundPos, the last
    // place where he rested.
    const bool wasThrown = hurt_.HurtStatus != HurtNone && getPosition() != place_.GroundPos;
    hurt_.HurtStatus = HurtNone;
    // A role with masks stands on the cells that it blocks.
    if (DynMasks.empty() && !isValidOfPos(getPosition())) setToValidPos(getPosition());
    if (std::exchange(cast_.HasGlided, false)) standAt(getPosition());
    place_.GroundPos = getPosition();
    hurt_.IsAtRest = true;
    if (wasThrown) reportLanding(*this);
    // A destination that arrived during an action waits until the queue is empty. While a buff
    // locks movement it stays stored, and a later call tries again.
    if (place_.NextDestination && IsAlive() && !BuffManager::getSingleton()->isMoveLocked(Info.idRole))
        moveToPosition(*place_.NextDestination);
}

void NBRole::setStatusStand(float seconds) {
    // Stops its own timer, so the callback fires once per start.
    stopTimer({this, &NBRole::setStatusStand});
    removeAllActions();
    Status = StatusStand;
}

void NBRole::setDirection(std::uint8_t direction) {
    place_.Direction = direction;
    for (VLAnimation* animation : {getAnimation(), getWingsAnimation(), getActionAnimation()})
        if (animation) animation->setTransMirror(!facesRight());
    if (getDisplayUseAnimationGroup()) setTransMirror(!facesRight());
}

void NBRole::setActionAnimation(VLAnimation* animation) {
    ActionAnimation = animation;
    if (animation) animation->setPosition(getPosition());
}

int NBRole::getRoleFrameIndex() const {
    if (getDisplayUseAnimationGroup()) return static_cast<int>(getDisplayFrameIndex());
    const VLAnimation* animation = singleAnimation(*this);
    return animation ? animation->getCurrentFrameIndex() : 0;
}

int NBRole::getRoleFramesCount() const {
    if (getDisplayUseAnimationGroup()) return getFramesCount();
    const VLAnimation* animation = singleAnimation(*this);
    return animation ? animation->getFrameCount() : 0;
}

// A group display is finished once its time covers all frames: 0.5 seconds at 12 frames per second
// complete 6 frames. No animation at all counts as finished, so nobody waits for it.
bool NBRole::isPlayAnimationCompleted() const {
    if (getDisplayUseAnimationGroup())
        return getDisplayTime() * getDisplayFps() >= static_cast<float>(getFramesCount());
    const VLAnimation* animation = singleAnimation(*this);
    return !animation || animation->getIsCompleted();
}

void NBRole::doActionTemporarilyPaused() {
    if (ActionAnimation)
        ActionAnimation->setCurrentFramePauseOneTime();
    else
        setCurrentFramePauseOneTime();
    detection_.IsDetectResetPending = true;
}

// Notes the held side and keeps the timer alive that calls back through doMoveSkill. Once the
// attack is over, the next call ends the steering. With moves false the side is only registered
// and the shift is left to the timer.
void NBRole::steer(Steering side, bool moves) {
    if (ActionQueue.isEmpty() || Status != StatusAttack) return endMoveSkill();
    keepTimerRunning({this, &NBRole::doMoveSkill}, kSteeringSeconds);
    const bool isRight = side == Steering::Right;
    const std::uint8_t direction = isRight ? kFacingRight : kFacingLeft;
    // The exchange stores the new side and tells whether it differs, so holding a side sends one
    // message and not one per timer firing.
    const bool hasChanged = std::exchange(cast_.SkillMoveState, side) != side;
    if (hasChanged && !cast_.IsRemoteSkill)
        NewBattleMessage::getSingleton()->sendSkillMoveInfo({currentMapId(), Info.idRole, direction});
    if (!moves) return;

    // Skills with another turnFlip keep their facing and may glide backwards.
    if (cast_.Skill.turnFlip == 1 && facesRight() != isRight) {
        place_.Direction = direction;
        setTransMirror(!isRight);
    }
    const float step = toPoints(cast_.Skill.supportDistance);
    if (step > 0) setPosition(getPosition() + engine::Point{isRight ? step : -step, 0});
}

void NBRole::followTurn(std::uint8_t direction) {
    if (direction != kFacingLeft && direction != kFacingRight) return;
    // Only a change of side is reported, so the side is set before.
    cast_.SkillMoveState = direction == kFacingLeft ? Steering::Left : Steering::Right;
    steer(cast_.SkillMoveState, false);
}

void NBRole::doMoveSkill() {
    if (cast_.SkillMoveState != Steering::None) steer(cast_.SkillMoveState, true);
}

void NBRole::endMoveSkill() {
    stopTimer({this, &NBRole::doMoveSkill});
    cast_.SkillMoveState = Steering::None;
}
