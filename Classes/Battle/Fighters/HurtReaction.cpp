/*
 * Turns one hit into a tree of timed steps: shaking, sliding back, flying in an arc and falling to
 * the ground. findStyle gives the builder method for a style number. The builders take their
 * numbers from tickValues or valuesOr, convert pixels to points, and join the steps with sequence
 * and spawn. Position and height are read once, at construction, so an object serves one hit and
 * its motion has to start from that spot.
 */
#include "Battle/Fighters/HurtReaction.h"

#include "Battle/Actions/NBMotionActions.h"
#include "Battle/Fighters/NBCollisionDetection.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Protocol/GameKinds.h"
#include "Protocol/RoleIds.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace act;

namespace {

// Four moves in sequence make a shake of 0.16 seconds. The counts are even, so that such a shake
// ends where it began.
constexpr float kShakeSeconds = 0.04F;
constexpr float kShakeDesignUnits = 4;
constexpr int kShakeMoves = 4;
constexpr int kLongShakeMoves = 8;

// Cut to whole points: a scale of 0.6 gives 2.4 and so 2, and a scale below 0.25 gives no shake.
float shakeDistance() {
    return std::trunc(uiScale().y * kShakeDesignUnits);
}

// Shake moves that run side by side add up, and every other one leads away from the start.
float driftOfShake(float step, int moves) {
    // With a step of 4 and 8 moves, four moves lead 4 points away and four aim at the start, which
    // adds up to 16.
    return step * static_cast<float>(moves) / 2;
}

// The tables mix whole numbers and fractions.
float number(auto value) {
    return static_cast<float>(value);
}

}  // namespace

// A row's place is its style number less one, so the rows must keep their order; kMultiFlyStyle
// (7) and kNotRigidityStyle (14) count on it. Style 9 is the one row without a status. Styles 1,
// 10 and 14 share a tag, so a tag alone doesn't tell the style.
const HurtReaction::Style* HurtReaction::findStyle(int style) {
    using enum Fall;
    static constexpr Style kStyles[] = {
        {&HurtReaction::doNormalHurt, HurtFlinching, TagNormalHurt, WhenDead},
        {&HurtReaction::doBackHurt, HurtFlinching, TagBackHurt, WhenDead},
        {&HurtReaction::doDownHurt, HurtThrown, TagDownHurt, Normal},
        {&HurtReaction::doBezierDownHurt, HurtThrown, TagBezierDownHurt, AfterFlight},
        {&HurtReaction::doBezierFlyHurt, HurtThrown, TagBezierFlyHurt, AfterFlight},
        {&HurtReaction::doLargeBackHurt, HurtThrown, TagLargeBackHurt, AfterFlight},
        {&HurtReaction::doMultiFlyHurt, HurtThrown, TagMultiFlyHurt, AfterFlight},
        {&HurtReaction::doSmallBezierDownHurt, HurtThrown, TagSmallBezierDownHurt, AfterFlight},
        {&HurtReaction::doDoubleBezierDownHurt, std::nullopt, TagDoubleBezierDownHurt, AfterFlight},
        {&HurtReaction::doPolyHurt, HurtFlinching, TagNormalHurt, WhenDead},
        {&HurtReaction::doChooseFlyHurt, HurtThrown, TagBezierFlyHurt, AfterFlight},
        {&HurtReaction::doNotFlyHurt, HurtThrown, TagLargeBackHurt, AfterFlight},
        {&HurtReaction::doBackDownHurt, HurtFlinching, TagBackHurt, Normal},
        {&HurtReaction::doNotRigidityHurt, HurtFlinching, TagNormalHurt, WhenDead},
        {&HurtReaction::doGatheringHurt, HurtFlinching, TagGatheringHurt, WhenDead},
    };
    return style >= 1 && style <= std::ssize(kStyles) ? &kStyles[style - 1] : nullptr;
}

// y grows downwards, so the height is the ground's y less the role's: ground at 300 and role at
// 260 give a lift_ of 40. On the ground it is 0.
HurtReaction::HurtReaction(NBRole& role, RoleHurt& hurt, bool lastTick)
    : role_(role),
      hurt_(hurt),
      skill_(hurt.HurtSkill),
      global_(*TableParser::getSingleton()->getHurtForFight()),
      lastTick_(lastTick),
      position_(role.getPosition()),
      lift_(role.getGroundPos().y - position_.y) {}

HurtReaction::Values HurtReaction::tickValues() const {
    if (lastTick_)
        return {skill_.hurtEx5, number(skill_.hurtEx6), number(skill_.hurtEx7), number(skill_.hurtEx8)};
    return {skill_.hurtEx1, number(skill_.hurtEx2), number(skill_.hurtEx3), number(skill_.hurtEx4)};
}

// The choice is all or nothing. With three values tested, {0, 0, 120, 0} is used as it stands,
// with a time of 0, while {0, 0, 0, 50} gives way to the whole fallback and the 50 is lost.
HurtReaction::Values HurtReaction::valuesOr(int tested, const Values& fallback) const {
    const Values tick = tickValues();
    const std::array all{tick.seconds, tick.second, tick.third, tick.fourth};
    return std::all_of(all.begin(), all.begin() + tested, [](float value) { return value == 0; }) ? fallback
                                                                                                  : tick;
}

// x grows to the right, so a role that faces right moves back towards smaller x.
float HurtReaction::backward(float pixels) const {
    return role_.facesRight() ? -toPoints(pixels) : toPoints(pixels);
}

float HurtReaction::nextShakeStep(Shake kind) const {
    // All fighters share these flags.
    struct ShakeFlags : engine::Object, engine::Singleton<ShakeFlags> {
        std::array<bool, static_cast<std::size_t>(Shake::Count)> wentDown{};
    };
    bool& wentDown = ShakeFlags::getSingleton()->wentDown[static_cast<std::size_t>(kind)];
    // A positive step leads down. On the ground only the two flinching kinds alternate, starting
    // downwards; for the others the flag stays false there and the shake goes up.
    const bool mayGoDown = kind == Shake::Normal || kind == Shake::NotRigidity || lift_ > 0;
    wentDown = !wentDown && mayGoDown;
    return wentDown ? shakeDistance() : -shakeDistance();
}

// The targets are absolute. In sequence the odd moves bring the role back to the start, but side
// by side the offsets add up, and the fall that follows has to allow for driftOfShake.
std::vector<Step> HurtReaction::shakeMoves(float step, int count) const {
    std::vector<Step> moves;
    for (int i = 0; i < count; ++i)
        moves.push_back(moveTo(kShakeSeconds, position_ + engine::Point{0, i % 2 == 0 ? step : 0}));
    return moves;
}

// The result can be null, and flinch, doDownHurt and doPolyHurt then leave out the shake or jolt
// that goes with the animation.
Step HurtReaction::play(int action, Passes passes) const {
    return act::play(lookAnimation(role_, action), passes);
}

// A living monster reels for a while longer.
Step HurtReaction::flinch(Shake kind) {
    // Built before the animation is looked up, so the shared flag turns even when there is no
    // animation and the shake is dropped.
    const Step shake = sequence(shakeMoves(nextShakeStep(kind), kShakeMoves));
    std::vector<Step> steps;
    if (const Step animation = play(dirAction_BeiJi, Once))
        steps = {call({&role_, &NBRole::setHurtStatusEx}), spawn({animation, shake})};
    // Added with or without an animation, so that a role hit in the air still comes down.
    steps.push_back(fall(lift_));
    if (role_.IsAlive() && kMonsterIds.contains(role_.getID())) steps.push_back(delay(skill_.hurtEx9));
    return sequence(steps);
}

// Reads seconds, height, distance, whereas pushBack reads seconds, distance, height; a fallback
// has to be given in the matching order. The arc ends lift_ below its start, which is on the
// ground, so no fall follows.
Step HurtReaction::flight(const Values& fallback) const {
    const auto [seconds, height, distance, unused] = valuesOr(3, fallback);
    return sequence({play(dirAction_KongZhongBeiJi, Once),
                     spawn({play(dirAction_KongZhongDaFei, Looping),
                            arc(seconds, {backward(distance), lift_}, toPoints(height))})});
}

Step HurtReaction::pushBack() const {
    const auto [seconds, distance, height, unused] =
        valuesOr(3, {global_.hurt2_param1, number(global_.hurt2_param2), number(global_.hurt2_param3)});
    return arc(seconds, {backward(distance), lift_}, toPoints(height));
}

Step HurtReaction::doNormalHurt() {
    return flinch(Shake::Normal);
}

Step HurtReaction::doNotRigidityHurt() {
    return flinch(Shake::NotRigidity);
}

Step HurtReaction::doBackHurt() {
    return spawn({play(dirAction_BeiJiJingZhi, Looping), pushBack(),
                  spawn(shakeMoves(nextShakeStep(Shake::Back), kShakeMoves))});
}

Step HurtReaction::doBackDownHurt() {
    return spawn({play(dirAction_BeiJiJingZhi, Looping), pushBack()});
}

Step HurtReaction::doDownHurt() {
    const Values values = valuesOr(2, {global_.hurt3_param1, number(global_.hurt3_param2)});
    // Asked for even if there turns out to be no animation, so the shared flag turns in both
    // cases.
    const float step = nextShakeStep(Shake::Down);
    const Step frozen = play(dirAction_BeiJiJingZhi, Looping);
    const Step shake = frozen ? spawn(shakeMoves(step, kLongShakeMoves)) : nullptr;
    // The eight moves run side by side. A step of 4 leaves the role 16 points lower and shortens
    // the fall by 16; a step of -4 lengthens it by 16. Without a shake there is nothing to make up
    // for.
    const float drift = shake ? driftOfShake(step, kLongShakeMoves) : 0;
    return sequence({spawn({shake, frozen, moveBy(values.seconds, {backward(values.second), 0})}),
                     spawn({play(dirAction_KongZhongDaFei, Once), fall(lift_ - drift)})});
}

Step HurtReaction::doBezierDownHurt() {
    return flight({global_.hurt4_param1, number(global_.hurt4_param2), number(global_.hurt4_param3)});
}

Step HurtReaction::doBezierFlyHurt() {
    return flight({global_.hurt5_param1, number(global_.hurt5_param2), number(global_.hurt5_param3)});
}

Step HurtReaction::doSmallBezierDownHurt() {
    return flight({global_.hurt8_param1, number(global_.hurt8_param2), number(global_.hurt8_param3)});
}

Step HurtReaction::doLargeBackHurt() {
    const auto [seconds, distance, height, unused] =
        valuesOr(3, {global_.hurt6_param1, number(global_.hurt6_param2), number(global_.hurt6_param3)});
    // The role rises by height while it moves back, so the fall covers both: 30 above the ground
    // and raised by 50, it falls 80.
    return sequence({spawn({play(dirAction_KongZhongBeiJi, Looping), moveWithFrames({0, -toPoints(height)}),
                            moveBy(seconds, {backward(distance), 0})}),
                     spawn({play(dirAction_KongZhongDaFei, Looping), fall(lift_ + toPoints(height))})});
}

Step HurtReaction::doNotFlyHurt() {
    const auto [seconds, distance, height, unused] =
        valuesOr(3, {global_.hurt6_param1, number(global_.hurt6_param2), number(global_.hurt6_param3)});
    const float step = nextShakeStep(Shake::NotFly);
    std::vector<Step> blow = shakeMoves(step, kShakeMoves);
    blow.insert(blow.begin(), play(dirAction_KongZhongBeiJi, Looping));
    blow.insert(blow.end(),
                {moveWithFrames({0, -toPoints(height)}), moveBy(seconds, {backward(distance), 0})});

    // From the ground this shake goes up, so with a step of -4 its four moves leave the role 8
    // points higher. A height of 50 then makes a fall of 0 + 50 + 8 = 58.
    const float top = lift_ + toPoints(height) - driftOfShake(step, kShakeMoves);
    std::vector<Step> steps{spawn(blow), spawn({play(dirAction_KongZhongDaFei, Looping), fall(top)})};
    // Earlier ticks add a second hop, taken from the columns that tickValues uses for the last
    // tick. It starts on the ground after the fall, hence the 0 for y.
    if (!lastTick_)
        steps.push_back(
            spawn({play(dirAction_KongZhongDaFei, Looping),
                   arc(skill_.hurtEx5, {backward(number(skill_.hurtEx7)), 0}, toPoints(skill_.hurtEx6))}));
    return sequence(steps);
}

// The first two values are for a role that stands, the others for one that is still in the air.
Step HurtReaction::doMultiFlyHurt() {
    // Skills give the time in the air in milliseconds. The table's value counts as seconds on ordinary ticks.
    const float airMilliseconds = lastTick_ ? global_.hurt7_param3 : global_.hurt7_param3 * 1000;
    // All four are tested, so a skill that fills only one of the two pairs keeps zeros in the
    // other instead of getting the table's values.
    const Values values = valuesOr(4, {global_.hurt7_param1, number(global_.hurt7_param2), airMilliseconds,
                                       number(global_.hurt7_param4)});
    // On an ordinary tick a table value of 0.5 became 500 above and turns into 0.5 seconds again
    // here.
    const float seconds = hurt_.IsAtRest ? values.seconds : toSeconds(values.third);
    const float height = toPoints(hurt_.IsAtRest ? values.second : values.fourth);
    return sequence({spawn({jumpUp(seconds, height)}),
                     spawn({play(dirAction_KongZhongDaFei, Looping), fall(lift_ + height)})});
}

Step HurtReaction::doDoubleBezierDownHurt() {
    Values values = tickValues();
    // On the last tick the distance comes from hurtEx8 and the second curve's time from hurtEx4.
    // The test for zeros has to come afterwards, as it looks at the rearranged values.
    if (lastTick_) values = {values.seconds, values.second, values.fourth, number(skill_.hurtEx4)};
    if (values.seconds == 0 && values.second == 0 && values.third == 0 && values.fourth == 0)
        values = {global_.hurt7_param1, number(global_.hurt7_param2), global_.hurt7_param3,
                  number(global_.hurt7_param4)};

    const float height = toPoints(values.second);
    const float distance = backward(values.third);
    const engine::Point crest{distance / 4, -height};
    // The second curve goes down by what the first went up, plus lift_: up 60 and down 80 for a
    // role that was 20 above the ground.
    const engine::Point landing{distance, lift_ + height};
    return sequence({play(dirAction_KongZhongBeiJi, Once),
                     spawn({play(dirAction_KongZhongDaFei, Looping),
                            sequence({bezierBy(values.seconds, {{distance, -height}, {}, crest}),
                                      bezierBy(toSeconds(values.fourth), {landing, crest, landing})})})});
}

// Pushes the role only while the attack's area still reaches past its body.
Step HurtReaction::doPolyHurt() {
    const Values values = valuesOr(3, {global_.hurt7_param1, number(global_.hurt7_param2)});
    const float distance = toPoints(values.second);
    // The side is kept with the role's own hurt data, so successive hits on one role jolt it down
    // and up in turn, whatever happens to other fighters.
    const float jolt = hurt_.IsPolyHurtSide ? -shakeDistance() : shakeDistance();
    hurt_.IsPolyHurtSide = !hurt_.IsPolyHurtSide;

    // The front rectangle is the attack's and the back one the body's, as NBCollisionDetection
    // stores them for the last overlap it found. With no rectangles both are empty, and a distance
    // of 0 or more gives no push.
    const std::vector<engine::Rect>& rects = NBCollisionDetection::getSingleton()->getHitRects();
    const engine::Rect attack = rects.empty() ? engine::Rect() : rects.front();
    const engine::Rect body = rects.empty() ? engine::Rect() : rects.back();
    const bool facesLeft = role_.getDirection() == kFacingLeft;
    // For a role that faces left with its body's right edge at 300 and a distance of 40, an attack
    // that reaches to 350 pushes it and one that reaches to 330 doesn't.
    const bool reachesPast =
        facesLeft ? attack.right() > body.right() + distance : body.left() - distance > attack.left();
    const Step push = reachesPast ? moveBy(values.seconds, {facesLeft ? distance : -distance, 0}) : nullptr;

    const Step animation = play(dirAction_BeiJi, Once);
    if (!animation) return sequence({fall(lift_)});
    return sequence(
        {call({&role_, &NBRole::setHurtStatusEx}),
         spawn({sequence({moveTo(kShakeSeconds, position_ + engine::Point{0, jolt}), push}), animation}),
         fall(lift_)});
}

Step HurtReaction::doChooseFlyHurt() {
    // On the last tick the rise counts as a value too, so a skill that gives nothing else keeps
    // its own numbers. On other ticks it is lost with them, as the fallback's fourth value is 0.
    const auto [seconds, height, distance, pixelsUp] =
        valuesOr(lastTick_ ? 4 : 3,
                 {global_.hurt5_param1, number(global_.hurt5_param2), number(global_.hurt5_param3)});
    // The role is first raised by this much, so the arc below has to come down by lift_ + up to
    // end on the ground.
    const float up = toPoints(pixelsUp);
    return sequence({call({&role_, &NBRole::setHurtStatusEx}),
                     spawn({sequence({moveTo(kShakeSeconds, position_ - engine::Point{0, up})}),
                            play(dirAction_BeiJi, Once)}),
                     play(dirAction_KongZhongBeiJi, Once),
                     spawn({play(dirAction_KongZhongDaFei, Looping),
                            arc(seconds, {backward(distance), lift_ + up}, toPoints(height))})});
}

// Pulls the role to just in front of the attacker.
Step HurtReaction::doGatheringHurt() {
    const Values values = valuesOr(3, {global_.hurt2_param1, number(global_.hurt2_param2)});
    const float gap = std::trunc(uiScale().x * kShakeDesignUnits);
    const bool attackerFacesLeft = hurt_.AttackDir == kFacingLeft;
    // For an attacker at 100 who faces right, a gap of 4 and a role at 180, pull is 104 - 180 =
    // -76, which takes the role to 104.
    float pull = hurt_.AttackPos.x + (attackerFacesLeft ? -gap : gap) - position_.x;
    // This pushes instead of pulling, but other clients play the same motion.
    if (attackerFacesLeft && pull > 0) pull = toPoints(values.second) - pull;
    // The arc is as high as the role was above the ground, so a standing role slides along flat.
    return spawn({play(dirAction_BeiJiJingZhi, Looping), arc(values.seconds, {pull, lift_}, lift_),
                  spawn(shakeMoves(nextShakeStep(Shake::Gathering), kShakeMoves))});
}
