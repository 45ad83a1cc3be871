// The action queue, the motions of skills, and where a fighter may walk.
#include "Battle/Actions/ActionTrees.h"
#include "Battle/Actions/NBMotionActions.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/Fighters/SkillHelper.h"
#include "FighterTest.h"
#include "Protocol/GameKinds.h"
#include "vlengine/VLMainScene.h"

#include <numbers>

using namespace VLEngine;
using engine::Point;
using testing::ElementsAre;

namespace {

using Actions = FighterTest;
using Walking = FighterTest;

class Skills : public FighterTest {
protected:
    // The place is a cell in the casters' row.
    static void receiveCast(const NBRole& caster, unsigned skill, int column) {
        // Reports from others give places in hundredths of a cell, so column 12 arrives as 1200.
        constexpr int kPartsOfCell = 100;
        receive(makeMessage(Interact::Skill,
                            __struSkillInfo__{.idRole = caster.getID(),
                                              .idMagic = skill,
                                              .usPosX = static_cast<std::uint16_t>(column * kPartsOfCell),
                                              .usPosY = kRow * kPartsOfCell,
                                              .ucDir = kFacingRight}));
    }
};

constexpr unsigned kToolType = 900001;
// The last three digits of a tool's skill are the level of the skill that throws it, here 3.
constexpr unsigned kToolSkill = kToolType * 1000 + 3;

// Half a second long, 120 pixels ahead and 80 high.
stuMagictype timedSkill(int moveStyle) {
    stuMagictype skill = FighterTest::skill(FighterTest::kSwing);
    // Makes costTime count. With 0 the cast would last as long as its animation.
    skill.delayTime = 1;
    skill.costTime = 500;
    skill.moveStyle = moveStyle;
    skill.movePosX = 120;
    skill.movePosY = 80;
    return skill;
}

// The level is 3 so that the tools find kToolSkill, whatever the last three digits of the ids they
// are given.
stuMagictype throwOf(std::vector<ToolInfo> tools, int attackStyle = 3) {
    stuMagictype skill = timedSkill(0);
    skill.attackStyle = attackStyle;
    skill.level = 3;
    skill.vecToolInfo = std::move(tools);
    return skill;
}

}  // namespace

// Motions add their steps to the fighter's place instead of setting it, so two that run together
// add up: 30 and 20 make 50. A jump up and one down at the same time partly cancel, and just 20 of
// the 40 remains.
TEST_F(Actions, CurvesEndWhereTheySayAndAddUp) {
    using engine::make;
    // The end, then the two control points; negative is up. The curve is highest after two thirds
    // of its time, at 3 * 4/9 * 1/3 * 90 = 40.
    const _vlBezierConfig curve{{60, 0}, {}, {30, -90}};
    const Point start = placeOf(10);
    const struct {
        std::function<act::Step()> build;
        Point moved;
        float top;
    } cases[] = {
        {[] {
             return act::sequence({act::jumpUp(0.2F, 40), act::jumpDown(0.2F, 40)});
         },
         {},
         40},
        {[] {
             return act::spawn({act::jumpUp(0.2F, 40), act::jumpDown(0.2F, 40)});
         },
         {},
         20},
        {[] {
             return act::spawn({act::moveBy(0.1F, {30, 0}), act::moveBy(0.3F, {20, -10})});
         },
         {50, -10},
         10},
        {[] {
             return make<NBActionJumpBy>(&NBActionJumpBy::initWithDuration, 0.4F, Point{50, 0}, 30.0F, 2U);
         },
         {50, 0},
         30},
        {[&] { return make<NBActionBezierByAndRotate>(&NBActionBezierBy::initWithDuration, 0.5F, curve); },
         {60, 0},
         40},
        {[&] {
             // The same curve, but given in places on the map instead of distances from the start.
             const _vlBezierConfig onMap{start + curve.endPosition, start, start + curve.controlPoint2};
             return make<NBActionBezierTo>(&NBActionBezierBy::initWithDuration, 0.5F, onMap);
         },
         {60, 0},
         40},
    };
    NBRole& role = add(monster(10));
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        role.setPosition(start);
        role.addAction(c.build());
        const Way way = watch(role);
        EXPECT_NEAR(way.moved.x, c.moved.x, 0.1);
        EXPECT_NEAR(way.moved.y, c.moved.y, 0.1);
        EXPECT_NEAR(way.top, c.top, 1);
    }
    // The curve that also rotates leaves the fighter turned, and the motion after it doesn't turn
    // it back.
    EXPECT_EQ(role.getRotation(), 90);
}

// The call clears the queue while the sequence that contains it is running. Neither the rest of
// that sequence, 50 pixels, nor the action behind it, 70 pixels, may still move the fighter.
TEST_F(Actions, ACallbackMayEmptyTheQueueThatRunsIt) {
    NBRole& role = add(monster(10));
    role.addAction(
        act::sequence({act::play(lookAnimation(role, dirAction_BeiJi), act::Once),
                       act::call({&role, &NBRole::removeAllActions}), act::moveBy(0.1F, {50, 0})}));
    role.addAction(act::moveBy(0.1F, {70, 0}));
    EXPECT_EQ(watch(role).moved, Point());
    EXPECT_EQ(role.getActionAnimation(), nullptr);
}

TEST_F(Actions, AHitPauseHoldsTheQueueForOneFrame) {
    NBRole& role = add(monster(10));
    role.addAction(act::moveBy(1, {60, 0}));
    role.doActionTemporarilyPaused();
    wait(10 * kFrame);
    // At 60 pixels a second a frame is worth one pixel. Ten frames with one of them held make
    // nine.
    EXPECT_NEAR(role.getPosition().x, placeOf(10).x + 9, 0.1);
}

// Runs every case to both sides, as the way ahead has to be mirrored for a caster who faces left
// while height and time stay the same.
TEST_F(Skills, EachMoveStyleMovesItsCaster) {
    const struct {
        int moveStyle, flyStatus, x, jumpStyle;
        float moved, top, seconds;
    } cases[] = {
        {0, 0, 120, 0, 0, 0, 0.5F},    {1, 0, 120, 0, 120, 80, 0.5F}, {1, 1, 120, 0, 120, 80, 0.7F},
        {2, 0, 120, 0, 120, 80, 0.7F}, {3, 0, 120, 0, 120, 36, 0.5F}, {3, 0, 0, 0, 0, 40, 0.5F},
        {4, 0, 120, 0, 0, 0, 0.5F},    {1, 0, 120, 1, 0, 120, 0.9F},
    };
    NBRole& role = add(monster(15));
    for (const auto& c : cases) {
        for (const std::uint8_t direction : {kFacingRight, kFacingLeft}) {
            SCOPED_TRACE(testing::Message() << "case " << &c - cases << ", direction " << +direction);
            stuMagictype cast = timedSkill(c.moveStyle);
            cast.flyStatus = c.flyStatus;
            cast.movePosX = c.x;
            cast.jumpStyle = c.jumpStyle;
            // Used by the last case alone: a jump of 3 cells is 120 pixels high, and 0.2 seconds
            // up and down around the cast of 0.5 make 0.9.
            cast.jumpPosY = 3;
            cast.jumpTime = 200;
            role.setDirection(direction);
            role.runSkill(cast, false);
            const Way way = watch(role);
            EXPECT_NEAR(way.moved.x, direction == kFacingRight ? c.moved : -c.moved, 0.1);
            EXPECT_NEAR(way.moved.y, 0, 0.1);
            EXPECT_NEAR(way.top, c.top, 1);
            // A cast may take up to 0.16 seconds more than its time, but not less.
            EXPECT_NEAR(way.seconds, c.seconds + 0.08, 0.08);
            EXPECT_FALSE(role.getDisplayUseAnimationGroup());
            EXPECT_EQ(role.getStatus(), StatusStand);
        }
    }
}

// The numbers mean other paths for a tool than for a caster: style 1 lifts a caster by 80 and
// keeps a tool on the ground, and style 3 takes a tool up to 80 but a caster to 36.
TEST_F(Skills, EachMoveStyleMovesItsTool) {
    const struct {
        int moveStyle;
        float moved, top;
    } cases[] = {{1, 120, 0}, {2, 120, 36}, {3, 120, 80}, {4, 120, 36}, {6, 0, 0}};
    NBRole& role = add(monster(10));
    role.setDirection(kFacingRight);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.moveStyle);
        NBRole& tool = *role.allocRoleByCommonAttr(false, false);
        tool.setPosition(role.getPosition());
        // The last argument asks for the tool's path. The action is run without a cast, so nothing
        // but the path moves the tool.
        tool.addAction(
            SkillHelper::getSkillAction(timedSkill(c.moveStyle), nullptr, 0, 0, kFacingRight, true));
        const Way way = watch(tool);
        EXPECT_NEAR(way.moved.x, c.moved, 0.1);
        EXPECT_NEAR(way.moved.y, 0, 0.1);
        EXPECT_NEAR(way.top, c.top, 1);
    }
}

TEST_F(Skills, AFrameSyncedSlideEndsWithItsAnimationAndNeverGoesBack) {
    NBRole& role = add(monster(10));
    role.setDirection(kFacingRight);
    stuMagictype slide = timedSkill(1);
    // The animation now sets the length of the slide, and costTime no longer counts.
    slide.delayTime = 0;
    slide.movePosY = 0;
    role.runSkill(slide, false);
    // The cast's animation has to be showing before its frames can be counted. They run at 30 a
    // second, so 15 of them would last half a second.
    wait(kFrame);
    const float seconds = static_cast<float>(role.getRoleFramesCount()) / 30;
    const Way way = watch(role);
    EXPECT_NEAR(role.getPosition().x, placeOf(10).x + 120, 0.1);
    EXPECT_FALSE(way.wentLeft);
    EXPECT_NEAR(way.seconds, seconds, 3 * kFrame);
}

TEST_F(Skills, MissingArtEndsACastAtOnce) {
    NBRole& role = add(monster(10));
    stuMagictype slide = timedSkill(1);
    slide.delayTime = 0;
    // There is no such animation. A slide that waits for the end of its animation must not wait
    // for one that doesn't exist.
    slide.anis = {{2, 424242, 1}};
    wait(2);
    role.runSkill(slide, false);
    EXPECT_LT(watch(role).seconds, 0.2);
    EXPECT_EQ(role.getStatus(), StatusStand);
}

// In this style movePosY is the angle, and 90 is straight up. The fighter flies at twice its
// walking speed, 16 pixels a frame, which makes 48 after three frames.
TEST_F(Skills, AStraightFlightFollowsItsAngleAndEndsWithTheCast) {
    NBRole& role = add(monster(10, {.row = 21}));
    stuMagictype flight = timedSkill(5);
    flight.costTime = 100;
    flight.movePosY = 90;
    role.runSkill(flight, false);
    wait(3 * kFrame);
    EXPECT_NEAR(role.getPosition().y, placeOf(10, 21).y - 3 * 2 * kSpeed, 0.1);
    // The ground goes along with this flight, unlike in a jump, where it stays in the fighter's
    // row.
    EXPECT_EQ(role.getPosZ(), role.getPosition().y);
    watch(role);

    // A walk that still ends exactly at its goal shows that nothing of the flight is left over.
    role.moveToPosition(placeOf(14));
    wait(2);
    EXPECT_EQ(role.getPosition(), placeOf(14));
}

TEST_F(Skills, ToolsLeaveAtTheirTimesAndGoWhenTheyAreDone) {
    addSkill(kToolSkill, {.fight = "2|1|400|0|1"});
    NBRole& role = add(monster(15));
    // A tool is given by its skill, the distance ahead, the height and the delay in milliseconds.
    // The first leaves at once and the second after 300.
    role.runSkill(throwOf({{kToolType * 1000 + 999, 60, -20, 0}, {kToolType * 1000, 100, 0, 300}}), true);
    wait(kFrame);
    ASSERT_EQ(clones().size(), 1U);
    const NBRole& first = *clones()[0];
    // The caster faces left, so 60 ahead is -60. The height of 20 lifts the tool alone; its ground
    // remains that of the caster's row.
    EXPECT_EQ(first.getPosition(), placeOf(15) + Point(-60, -20));
    EXPECT_EQ(first.getPosZ(), kGround);
    EXPECT_EQ(first.getIDOwner(), role.getID());
    EXPECT_EQ(first.getRoleKind(), RoleKind::MonsterClone);
    EXPECT_EQ(first.getSkill().id, kToolSkill);
    // The first tool lasts 0.4 seconds and is still there when the second has joined it. That one
    // is gone at about 0.7, well before the last check.
    wait(0.35F);
    EXPECT_EQ(clones().size(), 2U);
    wait(0.6F);
    EXPECT_TRUE(clones().empty());
}

// The tool's own skill lasts 0.1 seconds. After 0.3 it is therefore busy with its death skill, and
// it stays on the map until that is over.
TEST_F(Skills, AToolCastsItsDeathSkillBeforeItGoes) {
    addSkill(kToolSkill, {.fight = "2|1|100|0|1", .toolDeathSkill = kSwing});
    add(monster(15)).runSkill(throwOf({{kToolType * 1000, 0, 0, 0}}, 6), false);
    wait(0.3F);
    ASSERT_EQ(clones().size(), 1U);
    EXPECT_EQ(clones()[0]->getSkill().id, kSwing);
    EXPECT_TRUE(clones()[0]->getIsCanAttackFriend());
    wait(0.5F);
    EXPECT_TRUE(clones().empty());
}

TEST_F(Skills, OwnCastsAndTurnsAreReportedOnce) {
    enter(MAPTYPE_REHEARSE_MAP);
    stuMagictype steered = timedSkill(0);
    // A caster who is steered moves this many pixels a frame, so ten frames to the left make 30.
    steered.supportDistance = 3;
    steered.turnFlip = 1;
    hero().runSkill(steered, false);
    hero().doActionTurnLeft(0);
    // He already faces left, so the second order changes nothing and isn't reported.
    hero().doActionTurnLeft(0);
    wait(10 * kFrame);
    EXPECT_EQ(hero().getPosition().x, placeOf(kHeroColumn).x - 30);
    EXPECT_FALSE(hero().facesRight());
    hero().doActionTurnRight(0);
    watch(hero());
    // A cast that is started with true counts as somebody else's: neither it nor the turn in it
    // may add to the reports below.
    hero().runSkill(steered, true);
    hero().doActionTurnLeft(0);
    watch(hero());

    // Own casts are reported in pixels, 5 * 40 and 16 * 40, while those that come in count in
    // hundredths of a cell.
    EXPECT_THAT(sent<__struSkillInfo__>(Interact::Skill),
                ElementsAre(testing::FieldsAre(testing::_, hero().getID(), kSwing, 200, 640, kFacingRight)));
    EXPECT_THAT(sent<__struSkillmove__>(Interact::SkillMove),
                ElementsAre(testing::Field(&__struSkillmove__::ucDir, 0),
                            testing::Field(&__struSkillmove__::ucDir, 1)));
}

TEST_F(Skills, ARemoteCasterGlidesToItsPlaceInTenSteps) {
    enter(MAPTYPE_REHEARSE_MAP);
    NBRole& other = add(player(10));
    // This is the way for one step. The timer takes ten of them, so the caster ends 50 to the
    // right and 20 lower, and his ground goes with him.
    other.setSkillMovePos({5, 2});
    other.startSkillPosTimer();
    wait(1);
    EXPECT_EQ(other.getPosition(), placeOf(10) + Point(50, 20));
    EXPECT_EQ(other.getPosZ(), kGround + 20);
}

// A leap may end by itself, by a throw or by another cast. Whichever it is, a plain swing has to
// find him a target afterwards.
TEST_F(Skills, ARemoteCasterCanBeHitAgainHoweverHisLeapEnds) {
    constexpr unsigned kHeavyBlow = 101'004'001;
    const struct {
        const char* what;
        std::function<void(NBRole&)> follows;  // while he is in the air
    } kCases[] = {{"nothing", [](NBRole&) {}},
                  {"a throw", [](NBRole& role) { role.hurtBySkill(kHeavyBlow, true, true); }},
                  {"a cast that is not reported", [](NBRole& role) { role.runSkill(kSwing, false); }}};
    enter(MAPTYPE_REHEARSE_MAP);
    NBRole& other = add(player(kHeroColumn + 2, {.camp = 2}));
    for (const auto& each : kCases) {
        SCOPED_TRACE(each.what);
        stuMagictype leap = timedSkill(3);
        leap.movePosY = 300;
        other.startSkillPosTimer();
        other.runSkill(leap, true);
        // The leap lasts half a second, so he is still in the air here.
        wait(0.36F);
        each.follows(other);
        wait(4);
        // Undoes what the leap and the throw did to his place and his life, so the swing below
        // tests nothing but whether he can be hit.
        other.setPosition(placeOf(kHeroColumn + 2));
        other.setCurLife(kLife);
        hero().runSkill(kSwing);
        wait(2);
        EXPECT_LT(other.getCurLife(), kLife);
    }
}

// The ground is set 90 below the fighter's feet. A cast has to keep that value and not derive the
// ground anew from where the fighter stands.
TEST_F(Skills, WhatAScriptSaysOfTheGroundOutlastsACast) {
    NBRole& role = add(monster(15));
    role.setPosZ(kGround + 90);
    role.runSkill(kSwing, true);
    wait(1);
    EXPECT_EQ(role.getPosZ(), kGround + 90);
}

TEST_F(Skills, AReportedTurnIsFollowedAndNotReportedAgain) {
    enter(MAPTYPE_REHEARSE_MAP);
    stuMagictype steered = timedSkill(0);
    steered.supportDistance = 3;
    NBRole& other = add(player(10));
    // All clients show the change to an aid's form as a cast of their own.
    other.runSkill(steered, false);
    receive(makeMessage(Interact::SkillMove, __struSkillmove__{kMapId, other.getID(), kFacingLeft}));
    watch(other);
    // The turn is followed by a steered move to the left, although the cast began facing right.
    EXPECT_LT(other.getPosition().x, placeOf(10).x);
    EXPECT_TRUE(sent<__struSkillmove__>(Interact::SkillMove).empty());
}

TEST_F(Skills, ARemoteCasterArrivesAtTheReportedPlace) {
    // One place is 80 pixels away and the other 400. The time to get there is the same, so the
    // speed has to fit the distance.
    for (const int column : {12, 20}) {
        enter(MAPTYPE_REHEARSE_MAP);
        const NBRole& other = add(player(10));
        receiveCast(other, kWhirl, column);
        wait(1);
        EXPECT_NEAR(other.getPosition().x, placeOf(column).x, 1);
    }
}

// Nothing moves while the director is paused, so the reports would pile up. Each new one replaces
// what is queued and puts the caster straight at its place.
TEST_F(Skills, AfterAPauseOnlyTheLastReportIsShown) {
    enter(MAPTYPE_REHEARSE_MAP);
    const NBRole& other = add(player(10));
    engine::director()->pause();
    for (const int column : {12, 15, 13}) receiveCast(other, kWhirl, column);
    EXPECT_EQ(other.getActionCount(), 1);
    EXPECT_NEAR(other.getPosition().x, placeOf(13).x, 1);

    // From column 15 to column 17. During the pause he is put near the start and the cast is
    // dropped; the walk itself follows after the pause.
    const __FightWalk__ walk{other.getID(), kFacingRight, 1500, kRow * 100, 1700, kRow * 100};
    receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{walk}}));
    EXPECT_EQ(other.getActionCount(), 0);
    EXPECT_NEAR(other.getPosition().x, placeOf(15).x, 20);
    engine::director()->resume();
    wait(1);
    EXPECT_NEAR(other.getPosition().x, placeOf(17).x, 1);

    // The joystick's reports start where they end, so he doesn't walk there.
    engine::director()->pause();
    const __FightWalk__ step{other.getID(), kFacingRight, 1700, 1900, 1700, 1900};
    receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{step}}));
    engine::director()->resume();
    wait(1);
    EXPECT_NEAR(other.getPosZ(), placeOf(17, 19).y, 1);
}

// Start and end are the same place, twelve columns and three rows away. He has to be set there
// with his ground, not left in his old row.
TEST_F(Skills, WhoeverJumpsToAFarReportedPlaceStandsThere) {
    enter(MAPTYPE_REHEARSE_MAP);
    const NBRole& other = add(player(10));
    const __FightWalk__ step{other.getID(), kFacingRight, 2200, 1900, 2200, 1900};
    receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{step}}));
    wait(1);
    EXPECT_NEAR(other.getPosition().x, placeOf(22).x, 1);
    EXPECT_NEAR(other.getPosZ(), placeOf(22, 19).y, 1);
}

TEST_F(Skills, AReceivedGroundStrikeIsCastByARoleThatLeavesAgain) {
    constexpr unsigned kStrike = 221'000'001;
    constexpr unsigned kUnknown = 221'000'002;
    addSkill(kStrike, {.fight = "2|1|200|0|1"});
    const NBRole& other = add(player(10));
    for (const unsigned skill : {kStrike, kUnknown}) {
        // The strike is cast by a role of its own, so the caster has nothing to do. A skill that
        // is missing from the tables brings no such role.
        receiveCast(other, skill, 10);
        EXPECT_EQ(clones().size(), skill == kStrike ? 1 : 0);
        EXPECT_EQ(other.getActionCount(), 0);
        wait(1.2F);
        EXPECT_TRUE(clones().empty());
    }
}

// The strike isn't cast directly but comes along with the lead, as the fighter has both skills.
TEST_F(Skills, AGroundLockStrikeFollowsItsSkillAndThenCoolsDown) {
    constexpr unsigned kLead = 169'596'001;
    constexpr unsigned kStrike = 221'000'001;
    addSkill(kLead, {.fight = "2|1|100|0|1"});
    addSkill(kStrike, {.fight = "2|1|200|0|1", .coolDown = 2000, .extraValue = 1000});
    NBRole& role = add(pet(10, {.skills = {kLead, kStrike}}));
    // The casts start at about 0, 1.2 and 2.4 seconds. With a cool down of 2 seconds, the second
    // comes too early for another strike and the third doesn't.
    for (const std::size_t strikes : {1, 0, 1}) {
        role.runSkill(kLead);
        EXPECT_EQ(clones().size(), strikes);
        wait(1.2F);
        EXPECT_TRUE(clones().empty());
    }
}

TEST_F(Skills, AGroundLockStrikeAlsoHurtsInAWarOfCamps) {
    constexpr unsigned kLead = 169'596'001;
    constexpr unsigned kStrike = 221'000'001;
    enter(MAPTYPE_CAMP_WAR);
    addSkill(kLead, {.fight = "2|1|100|0|1"});
    addSkill(kStrike, {.fight = "2|1|600|5|1|0|0|0|0|50|0|0|0|0|0|0|0|0|0|30|0|0|0|2|25010|25010|0|0|0|1",
                       .extraValue = 1000});
    const NBRole& target = add(monster(11));
    NBRole& caster = add(pet(10, {.skills = {kLead, kStrike}}));
    caster.runSkill(kLead);
    wait(1);
    EXPECT_LT(target.getCurLife(), kLife);
    // The strike has a role of its own, but a report that names it would mean nothing to the
    // others. Whatever is sent has to name the pet.
    for (const auto& cast : sent<__struSkillInfo__>(Interact::Skill)) EXPECT_EQ(cast.idRole, caster.getID());
}

TEST_F(Walking, TheJoystickSlidesAlongEdgesAndWalls) {
    constexpr float kUpRight = std::numbers::pi_v<float> / 4;
    // Two frames at a speed of 8 make 16 pixels, if nothing is in the way.
    const auto step = [&](Point from, float angle) {
        hero().setPosition(from);
        hero().moveToPosHero(angle);
        wait(2 * kFrame);
        hero().stopMove();
        return hero().getPosition() - from;
    };
    // The farthest a fighter can stand: it keeps 40 pixels from the edge of the block.
    const float right = blockRight() - 40;
    EXPECT_EQ(step(placeOf(10), 0), Point(16, 0));
    // The wall above takes away the upward part, and the rest goes sideways at full speed: 16, not
    // the 11 of a diagonal.
    EXPECT_EQ(step(placeOf(10, kFirstFreeRow), kUpRight), Point(16, 0));
    EXPECT_EQ(step({right, kGround}, kUpRight), Point(0, -16));
    // Straight against the edge there is no part left to slide with, and he moves down instead.
    EXPECT_EQ(step({right, kGround}, 0), Point(0, 16));
    EXPECT_EQ(hero().getPosZ(), kGround + 16);
    EXPECT_EQ(hero().getStatus(), StatusStand);
}

TEST_F(Walking, AWalkTurnsShowsItsAnimationAndEndsAtTheBlocksEdge) {
    NBRole& role = add(monster(5, {.direction = kFacingRight}));
    const int standing = role.getAnimation()->getIdInGroup();
    // The goal lies beyond the block. Status, direction and animation change with the order
    // itself, before a frame has passed.
    role.moveToPosition({0, kGround});
    EXPECT_EQ(role.getStatus(), StatusMove);
    EXPECT_FALSE(role.facesRight());
    EXPECT_NE(role.getAnimation()->getIdInGroup(), standing);
    wait(1);
    EXPECT_EQ(role.getPosition().x, battle().getCurBlockInfo()->usLeft + 40);
    EXPECT_EQ(role.getStatus(), StatusStand);
    EXPECT_EQ(role.getAnimation()->getIdInGroup(), standing);
    // Standing again, it still faces left, so its animation remains mirrored.
    EXPECT_TRUE(role.getAnimation()->getTransMirror());
}

TEST_F(Walking, AFighterOnAWallIsPutOnTheGround) {
    NBRole& role = add(monster(10, {.row = 2}));
    // Row 2 lies far above the first free row, 13, and a single frame has to be enough to bring
    // the fighter down.
    wait(kFrame);
    EXPECT_TRUE(role.isValidOfPos(role.getPosition()));

    // The ground then begins above or below the middle of the screen.
    const Point justOff = placeOf(10, kFirstFreeRow) - Point{0, 1};
    for (const float center : {kGround, 0.0F}) {
        role.getMainScene()->setMapCenter(Point{justOff.x, center});
        role.setPosition(justOff);
        wait(kFrame);
        EXPECT_TRUE(role.isValidOfPos(role.getPosition()));
        EXPECT_LT(engine::distance(role.getPosition(), justOff), 20);
    }
}

// The longer side sets the number of steps: from 0, 0 to 5, 2 the second value runs 0.4, 0.8, 1.2,
// 1.6, 2 and is rounded to 0, 1, 1, 2, 2.
TEST(Lines, LeaveOutTheirStartAndRoundHalvesAway) {
    std::vector<Point> cells;
    NBRole::DDALineEx(0, 0, 5, 2, cells, 10);
    EXPECT_THAT(cells, ElementsAre(Point(1, 0), Point(2, 1), Point(3, 1), Point(4, 2), Point(5, 2)));
    // The last argument limits the cells, here to the first two of four. The distance from the
    // start is what gets rounded: -0.25 gives 0 and -0.5 gives -1, hence 3 and then 2.
    NBRole::DDALineEx(3, 3, 2, -1, cells, 2);
    EXPECT_THAT(cells, ElementsAre(Point(3, 2), Point(2, 1)));
    // A line without length has no cells, and those of the call before are cleared away.
    NBRole::DDALineEx(3, 3, 3, 3, cells, 2);
    EXPECT_TRUE(cells.empty());
}
