// How a fighter takes a hit, falls, gets up and dies. HurtReaction has the motions of the hurt styles.
#include "Battle/Fighters/HurtReaction.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/GameKinds.h"
#include "engine/Clock.h"

using namespace act;

namespace {

constexpr int kMaskDeathAction = 132;
// An idUpMagic of 1 is not cast as skill 1: onGetUp then draws a random entry of vecMagics
// instead.
constexpr std::uint32_t kRandomGetUpSkill = 1;

constexpr float kDeathFadeSeconds = 0.5F;
// How long a corpse lies before it starts to fade. The fade then lasts globalLyingSeconds() more,
// so with a table value of 2 the body is gone after 4 + 2 = 6 seconds.
constexpr float kCorpseSeconds = 4;
constexpr float kSecondsBeforeDeathSkill = 0.2F;
constexpr float kGetUpSafeSeconds = 3;

// A killed fighter is thrown back in a low arc.
constexpr float kDeathThrowSeconds = 0.6F;
constexpr float kDeathThrowDistance = 100;
constexpr float kDeathThrowHeight = 150;

// After a flight the fighter bounces once.
constexpr float kBounceHeight = 30;
constexpr float kBounceUpSeconds = 0.2F;
constexpr float kBounceDownSeconds = 0.05F;

// Used for a fighter without a lying time of its own, and also as the length of a corpse's fade.
float globalLyingSeconds() {
    return TableParser::getSingleton()->getHurtForFight()->hurt_tangdi;
}

Step lieStill(const NBRole& role) {
    return play(lookAnimation(role, dirAction_DaoDiJingZhi), Looping);
}

// Only players show how they get up.
Step getUp(const NBRole& role) {
    if (!role.IsAlive() || role.getRoleKind() != RoleKind::Player) return nullptr;
    return play(lookAnimation(role, dirAction_QiShen), Once);
}

void append(std::vector<Step>& steps, const std::vector<Step>& more) {
    steps.insert(steps.end(), more.begin(), more.end());
}

// The tag covers the whole sequence, from the fall to getting up. The list may hold a null step,
// since getUp gives one for everybody but living players.
Step lying(const std::vector<Step>& steps) {
    const Step action = sequence(steps);
    action->setTag(TagLying);
    return action;
}

}  // namespace

// A row with id 0 ends the hit here, before any state of the fighter has changed.
void NBRole::hurtBySkill(unsigned skillId, bool lastTick, bool remote) {
    const stuMagictype skill = skillRow(skillId);
    if (skill.id != 0) hurtBySkill(skill, lastTick, remote);
}

// Stores the hit, stops what the fighter was doing and then plays the reaction. Life is only read
// here, so it must already be lowered when this is called: IsAlive() decides between flinching and
// dying all the way down.
void NBRole::hurtBySkill(const stuMagictype& skill, bool lastTick, bool remote) {
    // Buildings and fixed objects don't flinch. The only hit that shows on them is one that leaves
    // them dead.
    if (traits_.IsBuilding || traits_.IsFixedObject) {
        if (!IsAlive()) addAction(getDeathAction());
        return;
    }
    // Relies on the order of the enum: each property from PropertySteadfast to PropertyArmored,
    // both included, shrugs the hit off. A killing hit still goes through, or the fighter would
    // stay on its feet with no life.
    if (IsAlive() && getProperty() >= PropertySteadfast && getProperty() <= PropertyArmored) return;

    // Stored before the reaction is built: HurtReaction is handed hurt_, and onGetUp later reads
    // IsRemoteHurt to decide whether to cast.
    hurt_.HurtSkill = skill;
    hurt_.IsRemoteHurt = remote;
    // Must come before Status changes, because interruptWalk keeps the reported destination only
    // while Status is still StatusMove.
    interruptWalk();
    Status = StatusHurt;
    detectStop();
    // With hurtStyle 3 and finalHurtStyle 5, the last tick plays 5 and the earlier ones 3. A
    // finalHurtStyle of 0 means that the last tick has no style of its own.
    const int style = lastTick && skill.finalHurtStyle != 0 ? skill.finalHurtStyle : skill.hurtStyle;
    // For kNotRigidityStyle the actions are kept for now, since playReaction must first see
    // whether a flight is under way.
    if (style != HurtReaction::kNotRigidityStyle) removeAllActions();
    if (Info.ucBossType == kSceneMaskFighter)
        doDynMaskHurt();
    else
        playReaction(style, lastTick);
    actionScheduler(0);
}

// Adds the style's motion first and the fall after it. An unknown style number plays nothing.
void NBRole::playReaction(int styleNumber, bool lastTick) {
    const HurtReaction::Style* style = HurtReaction::findStyle(styleNumber);
    if (!style || !getMainScene()) return;
    // A style without a status leaves HurtStatus as the last hit set it.
    if (style->status) hurt_.HurtStatus = *style->status;
    // Map y grows downward, so a smaller y than the ground's means in the air: at y 260 over
    // ground 300 the flight goes on.
    if (styleNumber == HurtReaction::kNotRigidityStyle) {
        // This style lets a flight go on.
        if (getPosition().y < place_.GroundPos.y) return;
        removeAllActions();
    }

    HurtReaction reaction(*this, hurt_, lastTick);
    addAction((reaction.*style->build)(), style->tag);
    // A dead fighter goes down even when the style itself has no fall.
    if (style->fall == HurtReaction::Fall::AfterFlight)
        addAction(getFlyDownAction());
    else if (style->fall == HurtReaction::Fall::Normal || !IsAlive())
        addAction(getNormalDownAction());
    if (!IsAlive()) runDeathSkill();
    hurt_.IsAtRest = styleNumber != HurtReaction::kMultiFlyStyle;
}

// The death skill is only shown, as one that another client has cast: nobody counts on its hits so late.
void NBRole::fallDead() {
    addAction(getNormalDownAction());
    // For a fighter with a death skill, getNormalDownAction adds no corpse steps, so what follows
    // the throw is left to this cast.
    if (Info.idDeadMagic != 0) castAndLeave(Info.idDeadMagic, true);
}

// Only a negative HurtTangdiTime means unset. With 0 the fighter gets up at once.
float NBRole::lyingSeconds() const {
    return hurt_.HurtTangdiTime >= 0 ? hurt_.HurtTangdiTime : globalLyingSeconds();
}

// The list is empty for a look that can't lie.
std::vector<Step> NBRole::lyingSteps() {
    const Step still = lieStill(*this);
    if (!still) return {};
    // The delay beside the looping pose sets how long the fighter lies.
    return {spawn({still, delay(lyingSeconds())}), call({this, &NBRole::onGetUp})};
}

// A look that can't lie fades out at once.
std::vector<Step> NBRole::lyingDeadSteps() {
    const Step still = lieStill(*this);
    if (!still) return {getDeathAction()};
    // onGetUp serves as the last step for the dead as well: it removes a fighter that isn't alive.
    return {spawn({still, delay(kCorpseSeconds)}),
            spawn({lieStill(*this), delay(globalLyingSeconds()), fadeOut(globalLyingSeconds())}),
            call({this, &NBRole::onGetUp})};
}

// Null for a living role that never falls.
Step NBRole::getNormalDownAction() {
    // Set when the action is built, not when it plays, so enemiesOf stops offering this fighter as
    // a target right away.
    hurt_.HurtStatus = HurtLying;
    if (hasFeature(FeatureNeverFalls)) return IsAlive() ? nullptr : getDeathAction();

    std::vector<Step> steps{play(lookAnimation(*this, dirAction_DaoDi), Once)};
    if (IsAlive()) {
        append(steps, lyingSteps());
        steps.push_back(getUp(*this));
        return lying(steps);
    }
    steps.push_back(call({this, &NBRole::setStatusDeath}));
    if (const Step flying = play(lookAnimation(*this, dirAction_KongZhongDaFei), Looping)) {
        // Backward depends on the facing: a fighter that faces right lands 100 points further
        // left.
        const float distance = facesRight() ? -kDeathThrowDistance : kDeathThrowDistance;
        steps.push_back(spawn({flying, arc(kDeathThrowSeconds, {distance, 0}, kDeathThrowHeight)}));
    }
    // With a death skill the sequence ends after the throw, and the body isn't removed here.
    if (Info.idDeadMagic == 0) append(steps, lyingDeadSteps());
    return lying(steps);
}

Step NBRole::getFlyDownAction() {
    hurt_.HurtStatus = HurtLying;
    if (hasFeature(FeatureNeverFalls)) return IsAlive() ? nullptr : getDeathAction();

    std::vector<Step> steps;
    const Step still = lieStill(*this);
    if (still && IsAlive()) {
        // The fighter can be hit during the bounce but not while it lies there. onGetUp makes it
        // attackable again, so a change that drops that last step would leave it untouchable.
        steps = {call({this, &NBRole::setCanBeAttack}),
                 spawn({still, jumpUp(kBounceUpSeconds, kBounceHeight)}),
                 jumpDown(kBounceDownSeconds, kBounceHeight),
                 call({this, &NBRole::setCannotBeAttack}),
                 delay(lyingSeconds()),
                 call({this, &NBRole::onGetUp})};
    } else if (!IsAlive()) {
        steps = {call({this, &NBRole::setStatusDeath})};
        // With a death skill the body only holds its pose for 0.2 seconds, and neither fades nor
        // is removed by this action.
        append(steps, Info.idDeadMagic == 0 ? lyingDeadSteps()
                                            : std::vector{spawn({still, delay(kSecondsBeforeDeathSkill)})});
    }
    if (!isOn(kCampWarMaps)) steps.push_back(getUp(*this));
    return lying(steps);
}

Step NBRole::getDeathAction() {
    return sequence({call({this, &NBRole::setStatusDeath}), fadeOut(kDeathFadeSeconds),
                     call({this, &NBRole::removeSelf})});
}

// Unlike getNormalDownAction, this neither throws a dead fighter back nor sets HurtStatus. The
// dead still vanish at the end of the lying time, through onGetUp.
void NBRole::doNormalDownAction() {
    if (hasFeature(FeatureNeverFalls)) {
        if (IsAlive()) return;
        addAction(getDeathAction());
        if (Info.idDeadMagic != 0) runSkill(Info.idDeadMagic, hurt_.IsRemoteHurt);
        return;
    }
    std::vector<Step> steps{play(lookAnimation(*this, dirAction_DaoDi), Once)};
    append(steps, lyingSteps());
    steps.push_back(getUp(*this));
    addAction(lying(steps));
}

// The end of lying for the living and the dead alike, called as a step of the lying sequences.
void NBRole::onGetUp() {
    setCanBeAttack();
    if (!IsAlive()) return removeSelf();
    if (hasFeature(FeatureInvincibleAfterGetUp)) setProperty(PropertyInvincible, kGetUpSafeSeconds);
    // After a remote hit the skill isn't cast here.
    if (Info.idUpMagic == 0 || hurt_.IsRemoteHurt) return;

    // An attack or tool action that is still running would overlap with the skill that starts
    // below.
    removeActionByTag(TagSkillAttack);
    removeActionByTag(TagToolAction);
    std::uint32_t skillId = Info.idUpMagic;
    if (skillId == kRandomGetUpSkill) {
        if (Info.vecMagics.empty()) return;
        skillId = Info.vecMagics[static_cast<std::size_t>(randomBelow(std::ssize(Info.vecMagics)))];
    }
    runSkill(skillId, false);
    // Holds the AI back until the skill is over and its pause has passed. At second 50, with a
    // stop time of 2 and a costTime of 1000 milliseconds, that is second 53.
    ai_.AiNextTime = engine::currentSeconds() + Info.ucUpMagicStopTime + skillRow(skillId).costTime / 1000;
}

// A fighter that blocks cells never moves. When it dies, it frees them at once.
void NBRole::doDynMaskHurt() {
    if (!getMainScene()) return;
    hurt_.HurtStatus = HurtFlinching;
    if (!IsAlive())
        return addAction(sequence({call({this, &NBRole::setStatusDeath}), call({this, &NBRole::delDynMask}),
                                   play(lookAnimation(*this, kMaskDeathAction), Once),
                                   fadeOut(kDeathFadeSeconds), call({this, &NBRole::removeSelf})}));
    addAction(sequence({play(lookAnimation(*this, dirAction_BeiJi), Once)}), TagNormalHurt);
}
