// How a fighter casts skills, and throws tools and shields, which are short-lived roles of their own.
#include "Battle/Actions/ActionTrees.h"
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/Fighters/SkillHelper.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "MapObjects/RoleType.h"
#include "Protocol/SkillIds.h"

#include <algorithm>

using namespace act;

namespace {

constexpr int kInvincibleSkillType = 170022;
constexpr float kInvincibleCastSeconds = 2;
// Keeps the action of a change of form running a little after the invincibility is reset.
constexpr float kShapeshiftSeconds = 0.5F;
constexpr IdRange kSkillsWithGroundLock{169'596'000, 169'596'999};

// The types of a skill's expansion row.
constexpr int kSteadfastExpansion = 1;
// In such a row the first parameter holds the odds and the second the milliseconds of the lock on
// skills and moves.
constexpr int kStunExpansion = 3;

constexpr float kGlideSeconds = 1.0F / 30;

// Calls back once for each tool of the skill, at that tool's time.
Step throwsOf(const stuMagictype& skill, const engine::Callback<>& throwNext) {
    // The steps run side by side, each with its own wait from the start: delays of 100 and 300
    // milliseconds throw at 0.1 and 0.3 seconds. The callback isn't told which tool is due;
    // throwNextTool counts along the list, so the delays need to rise in the same order.
    std::vector<Step> throws;
    for (const ToolInfo& tool : skill.vecToolInfo)
        throws.push_back(sequence({delay(toSeconds(tool.toolDelayTime)), call(throwNext)}));
    return spawn(throws);
}

// Starts the cool-down of the fighter's BaMenJinSuo strike. Returns false while the last one is running.
bool startGroundLockCoolDown(std::uint32_t roleId, const stuMagictype& strike) {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    const __stMagicState__ used{.idRole = roleId, .kind = static_cast<unsigned>(strike.id)};
    auto& states = battle->state().damage.m_vecSpecialMagicCool;
    const auto state = std::ranges::find_if(states, [&](const __stMagicState__& other) {
        return other.idRole == roleId && other.kind == used.kind;
    });
    // The first use adds an entry. After that a use goes through only if the entry is marked
    // ready, and the exchange takes the mark away in the same step, so one readiness can't serve
    // two strikes.
    if (state == states.end())
        states.push_back(used);
    else if (!std::exchange(state->ready, false))
        return false;
    // Milliseconds become whole seconds, rounded down: 12500 gives 12. A negative time counts as
    // 0.
    battle->ControlCoolTime(used, static_cast<unsigned>(std::max(0, strike.cool_down / 1000)));
    return true;
}

}  // namespace

void NBRole::runSkill(unsigned skillId, bool fromServer) {
    const stuMagictype skill = skillRow(skillId);
    // An id without a row does nothing.
    if (skill.id != 0) runSkill(skill, fromServer);
}

// Puts the fighter into the state the skill needs, queues its actions, and then reports the cast
// unless it came from the server. The tools are thrown later, from queued steps, and read the
// skill and the flags set here.
void NBRole::runSkill(const stuMagictype& skill, bool fromServer) {
    const bool isShapeshift = skill.attackStyle == AttackShapeshift;
    // Held fighters can't cast, but a change of form gets through, so a lock can't keep a player
    // in the wrong form.
    const bool isHeld =
        conditions_.IsLockSkillAndMove || BuffManager::getSingleton()->isSkillLocked(Info.idRole);
    if (isHeld && !isShapeshift) return;

    TalentManager::getSingleton()->resetDataWhenRunSkill(Info.idRole);
    interruptWalk();
    // Only a change of form is reported without the caster's place.
    if (!isShapeshift) place_.NextDestination.reset();
    // Must come before the cast is queued, since getTool looks up the tools in the skill stored
    // here.
    setSkill(skill);
    if (isShapeshift || skill.type == kInvincibleSkillType)
        setProperty(PropertyInvincible, kInvincibleCastSeconds);
    else
        setCanBeAttack();
    playFightMusicEffect(skill.fightSound);
    if (skill.invincible == 1) setProperty(PropertySteadfast);
    queueCast(skill);
    // Set after queueCast, because a change of form runs initWithFighterInfo in there, which sets
    // the status to standing.
    Status = StatusAttack;

    const stuMagicDynExpand expansion = expansionRow(skill.id, skill.type);
    const bool stuns = expansion.type == kStunExpansion;
    // Whole seconds only: 2500 milliseconds lock for 2.
    const int wholeSeconds = expansion.param2 / 1000;
    // Any other skill sets the odds back to 0, so its tools don't inherit the lock of the one
    // before. The old time may stay, as the odds decide.
    cast_.LockSkillAndMoveProb = stuns ? expansion.param1 : 0;
    if (stuns) cast_.LockSkillAndMoveTotalTime = static_cast<float>(wholeSeconds);

    cast_.IsRemoteSkill = fromServer;
    // Casts from the server aren't sent back, and neither are those of a fighter without life,
    // such as a skill cast on death.
    if (fromServer || isShapeshift || !IsAlive()) return;
    const auto skillId = static_cast<std::uint32_t>(skill.id);
    // A companion's skill goes out under the id of its owner; if there is none, nothing is sent.
    const std::uint32_t casterId =
        kCompanionSkills.contains(skillId) ? static_cast<std::uint32_t>(traits_.BeautyOwnerId) : Info.idRole;
    // Other clients have clones of their own, which cast the same.
    if (casterId != 0) reportCast(casterId, skillId);
    if (kSkillsWithGroundLock.contains(skillId)) CheckCanbeUseBaMenJinSuo();
}

// Coordinates are sent as 16-bit whole numbers, so a negative one goes out as 0 and one that is
// too big as 65535.
void NBRole::reportCast(std::uint32_t casterId, std::uint32_t skillId) const {
    NewBattleMessage::getSingleton()->sendSkillInfo({.idRole = casterId,
                                                     .idMagic = skillId,
                                                     .usPosX = saturate<std::uint16_t>(getPosition().x),
                                                     .usPosY = saturate<std::uint16_t>(getPosition().y),
                                                     .ucDir = place_.Direction});
}

// An unknown style queues nothing, though runSkill has stored the skill and still sets the attack
// status.
void NBRole::queueCast(const stuMagictype& skill) {
    switch (skill.attackStyle) {
        case AttackNormal:
            return doNormalAttack(skill);
        case AttackSkill:
            return doSkillAttack(skill);
        case AttackTool:
            return doToolAttack(skill);
        case AttackWithStatus:
            return doSkillAttackWithStatus(skill);
        case AttackShapeshift:
            return doShiftAttack(skill);
        case AttackShield:
            return doShieldAttack(skill);
        default:
            return;
    }
}

NBActionInterval* NBRole::castAction(const stuMagictype& skill, bool isTool) const {
    return SkillHelper::getSkillAction(skill, getMainScene(), Info.idRole, Info.nLookface, place_.Direction,
                                       isTool);
}

void NBRole::doNormalAttack(const stuMagictype& skill) {
    addAction(castAction(skill, false), TagNormalAttack);
}

void NBRole::doSkillAttack(const stuMagictype& skill) {
    // The reset runs once the cast is over and ends the protection that runSkill may have given.
    // Without a cast action nothing is queued.
    if (const Step cast = castAction(skill, false))
        addAction(sequence({cast, call({this, &NBRole::resetInvincible})}), TagSkillAttack);
}

void NBRole::doToolAttack(const stuMagictype& skill) {
    queueThrow(skill, {this, &NBRole::runToolAction});
}

void NBRole::doShieldAttack(const stuMagictype& skill) {
    queueThrow(skill, {this, &NBRole::runShieldAction});
}

void NBRole::queueThrow(const stuMagictype& skill, const engine::Callback<>& throwNext) {
    const Step cast = castAction(skill, false);
    if (!cast) return;
    // Back to the first tool before any throw is due, or the count left by the last skill would
    // skip tools.
    cast_.ToolActionState = 0;
    // The spawn ends with the longest of its parts, so the protection lasts until both the cast
    // and the last throw are done.
    addAction(sequence({spawn({cast, throwsOf(skill, throwNext)}), call({this, &NBRole::resetInvincible})}),
              TagSkillAttack);
}

void NBRole::doSkillAttackWithStatus(const stuMagictype& skill) {
    addAction(castAction(skill, false), TagSkillAttack);
    const stuMagicDynExpand expansion = expansionRow(skill.type, skill.id);
    if (expansion.type != kSteadfastExpansion) return;
    setProperty(PropertySteadfast, toSeconds(expansion.param1));
    if (!conditions_.IsPropertyTimed) return;
    conditions_.KeepPropertyOnReset = true;
    restartTimer({this, &NBRole::doPropertyBlink}, kBlinkSeconds);
}

void NBRole::doShiftAttack(const stuMagictype& skill) {
    // doInitFighterInfo searches by this value, so it must be set first. A value that matches no
    // aid in the record brings the base form back.
    traits_.MilitaryAidTypeId = static_cast<std::uint32_t>(skill.extraValue);
    doInitFighterInfo();
    cast_.ToolActionState = 0;
    addAction(sequence({throwsOf(skill, {this, &NBRole::runShieldAction}),
                        call({this, &NBRole::resetInvincible}), delay(kShapeshiftSeconds)}),
              TagShapeshift);
}

stuMagictype NBRole::getTool(std::size_t index) const {
    const std::vector<ToolInfo>& tools = cast_.Skill.vecToolInfo;
    if (index >= tools.size()) return skillRow(0);
    // The last three digits of the tool's id give way to the level of the skill being cast:
    // 169501001 at level 7 becomes 169501007. The 64-bit sum can't overflow.
    return skillRow(std::int64_t{tools[index].toolId} / 1000 * 1000 + cast_.Skill.level);
}

// Null when there is no further tool.
NBRole* NBRole::throwNextTool(bool isShield) {
    if (!getMainScene()) return nullptr;
    // Past the end this yields the empty row, and the check below then stops before the list is
    // read. The count moves on only when a tool is really thrown.
    const stuMagictype skill = getTool(cast_.ToolActionState);
    const Step action = castAction(skill, true);
    if (!action || cast_.ToolActionState >= cast_.Skill.vecToolInfo.size()) return nullptr;
    const ToolInfo& info = cast_.Skill.vecToolInfo[cast_.ToolActionState++];
    // The tool's offset is given for a fighter facing right; facing left, 40 to the front becomes
    // 40 to the left.
    const float side = place_.Direction == kFacingLeft ? -1 : 1;
    const engine::Point start =
        getPosition() + engine::Point{side * toPoints(info.toolOffsetX), toPoints(info.toolOffsetY)};

    // Can't be null here, since the map was checked above. Shields get neither the upanishads nor
    // the mark that the god weapon's time is out.
    NBRole* tool = allocRoleByCommonAttr(!isShield, !isShield);
    tool->setFlag(RoleTypeFighter);
    tool->setStatus(StatusAttack);
    tool->setDirection(place_.Direction);
    // A tool with its own ground lies at the depth where it starts, any other at that of its
    // thrower.
    tool->setPosZ(skill.toolOwnGround != 0 ? start.y : place_.PosZ);
    tool->setPosition(start);
    tool->setSkill(skill);
    // A companion's role is never visible itself.
    tool->setIsVisibled(getFlag() == RoleTypeCompanion || getIsVisibled());
    tool->traits_.BeautyOwnerId = traits_.BeautyOwnerId;
    tool->bonuses_.HylbJianBaoJiRate = bonuses_.HylbJianBaoJiRate;
    tool->cast_.ToolKind = skill.toolVanishOnHit;
    // Exactly one of the two ends the tool's life: it is removed at once, or it casts its last
    // skill first and castAndLeave removes it later.
    const Step end =
        call({tool, skill.toolDeathSkill != 0 ? &NBRole::runToolDeathSkill : &NBRole::removeSelf});
    tool->addAction(sequence({action, end}), TagToolAction);
    return tool;
}

void NBRole::runToolAction() {
    NBRole* tool = throwNextTool(false);
    if (!tool) return;
    // These go to tools alone. They are copied at the moment of the throw, so later changes to the
    // thrower don't reach a tool in flight.
    tool->Info.nSpeed = Info.nSpeed;
    tool->Info.vecEffectMagics = Info.vecEffectMagics;
    tool->cast_.LockSkillAndMoveProb = cast_.LockSkillAndMoveProb;
    tool->cast_.LockSkillAndMoveTotalTime = cast_.LockSkillAndMoveTotalTime;
}

void NBRole::runShieldAction() {
    if (NBRole* shield = throwNextTool(true)) shield->setIsCanAttackFriend(true);
}

// The removal is queued even if runSkill refuses the skill, so the role leaves the map in any
// case. After a cast that went through, the stored skill is the new one, and its delay is the time
// the role has left.
void NBRole::castAndLeave(unsigned skillId, bool fromServer) {
    runSkill(skillId, fromServer);
    addAction(sequence({delay(toSeconds(cast_.Skill.delayTime)), call({this, &NBRole::removeSelf})}));
}

void NBRole::runDeathSkill() {
    // An id of 0 means the fighter has no such skill; nothing is cast and the role isn't removed
    // from here.
    if (Info.idDeadMagic != 0) castAndLeave(Info.idDeadMagic, hurt_.IsRemoteHurt);
}

// The id is passed by value before runSkill replaces the stored skill it is read from.
void NBRole::runToolDeathSkill() {
    castAndLeave(static_cast<unsigned>(cast_.Skill.toolDeathSkill), cast_.IsRemoteSkill);
}

// Some skills may be followed by a strike that a clone casts on the spot.
void NBRole::CheckCanbeUseBaMenJinSuo() {
    for (const std::uint32_t id : Info.vecMagics) {
        if (!kGroundLockSkills.contains(id)) continue;
        // The roll gives 0 to 999, so a strike with 200 and a talent with 100 succeeds on 0 to
        // 299, that is in 30 of 100 casts.
        const stuMagictype strike = skillRow(id);
        if (strike.id == 0 || randomBelow(1000) >= std::int64_t{strike.extraValue} + bonuses_.BaMenJinSuoProb)
            continue;
        // Comes after the roll, so a failed roll costs no cool-down. Each ground lock skill in the
        // list is tried on its own, so one cast may bring more than one strike.
        if (!startGroundLockCoolDown(Info.idRole, strike)) continue;
        reportCast(Info.idRole, id);
        NBRole* clone = allocRoleByCommonAttr(true, true);
        if (!clone) continue;
        clone->setFlag(RoleTypePet);
        clone->setPosZ(place_.PosZ);
        clone->setLastPos(place_.LastPos);
        clone->setPosition(getPosition());
        clone->runSkill(strike, false);
    }
}

void NBRole::clearSkillCD() {
    if (kPlayerOrPetIds.contains(Info.idRole)) ai_.SkillReadyTimes.clear();
    if (NBManager* manager = battleManager(); manager && isHero()) manager->clearCoolTime();
}

void NBRole::startSkillPosTimer() {
    // A state other than 0 means a glide is still running; it is left to finish instead of being
    // started anew.
    if (cast_.SkillPosTimerState != 0 || NewBattleMessage::getSingleton()->getIsSingle()) return;
    keepTimerRunning({this, &NBRole::updataSkillPos}, kGlideSeconds);
    cast_.IsSkillPosTimerOn = true;
}

void NBRole::updataSkillPos() {
    cast_.HasGlided = true;
    // The first kGlideSteps calls each move the role by the same amount. The call after them moves
    // nothing, stops the timer and sets the count back to 0, which lets startSkillPosTimer begin
    // again.
    if (++cast_.SkillPosTimerState <= kGlideSteps) return setPosition(getPosition() + cast_.SkillMovePos);
    stopTimer({this, &NBRole::updataSkillPos});
    cast_.SkillPosTimerState = 0;
    cast_.IsSkillPosTimerOn = false;
}

// Of the effects, the two kinds of freezing act here, and just for the hero, who is stopped in the
// middle of a walk or a moving skill. The target gets the frozen look unless it already shows such
// an animation.
void NBRole::runAoyiSkillEffect(int kind, NBRole* target) {
    if ((kind != kStatusFreeze && kind != kStatusSecondFreeze) || !isHero()) return;
    conditions_.IsFrozen = true;
    stopMove();
    endMoveSkill();
    if (target && !target->getSuperWeaponAnimation()) showFrozen(*target);
}

// Stops its own timer too, so a direct call leaves no later thaw waiting that could end the next
// freeze early.
void NBRole::thaw() {
    stopTimer({this, &NBRole::thaw});
    conditions_.IsFrozen = false;
    setSuperWeaponAnimation(nullptr);
}

void NBRole::thawLater(float seconds) {
    // Restarting means a new call replaces the time still left instead of adding to it.
    restartTimer({this, &NBRole::thaw}, seconds);
}
