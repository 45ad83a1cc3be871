// Where a fighter may stand, and how it walks along a path or with the joystick.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/GameKinds.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace VLEngine;

namespace {

// nSpeed is the length of one such step, so changing this interval also changes how fast the hero
// walks.
constexpr float kJoystickSeconds = 1.0F / 30;
constexpr std::uint8_t kOpacityBehindObjects = 100;

// The searches for walkable ground.
constexpr int kMaxGroundTests = 100;
// With 100 tests, setToValidPos looks up to 800 points away.
constexpr float kGroundSearchStep = 8;
constexpr float kFallbackRow = 16;

// In a block that is narrower than both margins, the right one wins.
float insideBlock(float x, float margin) {
    // For a block from 0 to 1000 and a margin of 60, x 20 becomes 60 and x 990 becomes 940. For
    // one from 0 to 100, any x ends at 40.
    const __stMapBlockInfo__& block = fightBlock();
    return std::min(std::max(x, static_cast<float>(block.usLeft) + margin),
                    static_cast<float>(block.usRight) - margin);
}

// Halving the difference, instead of the sum, keeps large edges from overflowing. Whole numbers
// round the result: 0 and 101 give 50.
float middleOf(int left, int right) {
    const int middle = left + (right - left) / 2;
    return static_cast<float>(middle);
}

bool isFighter(RoleKind kind) {
    return kind == RoleKind::Player || kind == RoleKind::Monster || kind == RoleKind::Pet;
}

bool isFollowedByCamera(const NBRole& role) {
    return role.isHero() ||
           (isOn(kPetPvpMaps) && role.getID() == NewBattleMessage::getSingleton()->GetSameCampPlayerID());
}

// The angle counts upward, and the speed is in design units.
engine::Point stepAlong(float radians, int speed) {
    // y is negated because it grows downward on the map: at a quarter turn and speed 6 the step is
    // 0 across and 6 scaled units up.
    return engine::Point{uiScale().x * std::cos(radians), -uiScale().y * std::sin(radians)} *
           static_cast<float>(speed);
}

void reportHeroWalk(NBRole& role, bool filter) {
    NBManager* manager = battleManager();
    if (manager && role.isHero())
        manager->sendNewPosWalk(&role, role.getPosition(), role.getDestination(), filter);
}

}  // namespace

// All moves of a fighter come through here, step by step, except those that setToValidPos makes
// through VLRole. The block's edges come first, then walls, then colour, and last the ground and
// depth that other methods read from place_.
void NBRole::setPosition(engine::Point position) {
    VLMainScene* map = getMainScene();
    if (!map) return;
    if (isFighter(traits_.Kind)) {
        const __stMapBlockInfo__& block = fightBlock();
        const float wantedX = position.x;
        if (block.nState == __stMapBlockInfo__::Open) {
            // A block whose edges are reversed leaves no room to stand, so the move is dropped.
            if (block.usRight < block.usLeft) return;
            position.x = insideBlock(position.x, map->getCellSize().width);
            // Half a window is kept to each edge, so the view doesn't show what lies outside the
            // block. The height comes from PosZ and not from y, so a fighter that is thrown up
            // doesn't pull the camera along.
            if (isFollowedByCamera(*this))
                map->setMapCenter(
                    {insideBlock(position.x, engine::director()->windowSize().width / 2), place_.PosZ});
        }
        // Compared before keptOnGround may change x as well, so only the block's edge ends the
        // walk, not a wall.
        const bool metEdge = position.x != wantedX;
        // Only pushes from skills and hits are tested for walls here. The joystick tests its steps
        // itself before it calls this.
        if (Status == StatusAttack || Status == StatusHurt) position = keptOnGround(position);
        if (metEdge) stopMove();
    }
    // A burning fighter keeps its colour, which this would otherwise reset on each step.
    if (!conditions_.IsBuffBurning) {
        engine::Color color = engine::kWhite;
        if (map->isObjectMaskPos(position)) color.a = kOpacityBehindObjects;
        setColor(color);
    }
    // A straight flight advances by one step with each call, whatever position was asked for.
    if (cast_.Skill.moveStyle == MoveStraightFlight && Status == StatusAttack) {
        // For this move style movePosY holds an angle in degrees and not a height: 90 flies
        // straight up.
        const float radians = static_cast<float>(cast_.Skill.movePosY) * std::numbers::pi_v<float> / 180;
        position = getPosition() + stepAlong(radians, Info.nSpeed);
        place_.PosZ = position.y;
    }

    VLRole::setPosition(position);
    if (ActionAnimation) ActionAnimation->setPosition(position);
    // A skill or a hit may come before the queue's next step, and needs to know the ground.
    if (ActionQueue.isEmpty()) place_.GroundPos = position;
    // In a jump or throw PosZ keeps its old value, so the sort key below still places the fighter
    // by where it stood and not by how high it is.
    if (Status == StatusMove || (isFighter(traits_.Kind) && cast_.IsSkillPosTimerOn))
        place_.PosZ = position.y;
    setSortKey(Info.ucBossType == kUncountedFighter ? 0 : saturate<int>(place_.PosZ));
}

// Only x is tested, on the ground below the role, so that a wall doesn't keep it from being lifted.
engine::Point NBRole::keptOnGround(engine::Point position) {
    const float cell = getMainScene()->getCellSize().width;
    const float x = getPosition().x;
    const float ground = place_.GroundPos.y;
    const bool movesRight = position.x > x;
    // A move of over two cells could pass a thin wall and land on free ground behind it, so the
    // neighbouring cell is tested too. With cells of 60, a push from 100 to 250 tests 250 and 160.
    const bool mayLeapWall = std::abs(position.x - x) > 2 * cell;
    const bool isFree = isValidOfPos({position.x, ground}) &&
                        (!mayLeapWall || isValidOfPos({movesRight ? x + cell : x - cell, ground}));
    // The y that was asked for survives in either case; only x is corrected.
    return isFree ? position : getAlignValidSpace(position.y, movesRight);
}

engine::Point NBRole::getAlignValidSpace(float y, bool fromRight) {
    const VLMainScene* map = getMainScene();
    if (!map) return place_.GroundPos;
    // Goes back against the push in half cells, starting with the present place: pushed right from
    // 100 with cells of 60, it tries 100, 70, 40.
    const float step = map->getCellSize().width / (fromRight ? -2.0F : 2.0F);
    for (int i = 0; i < kMaxGroundTests; ++i) {
        const float x = getPosition().x + static_cast<float>(i) * step;
        if (isValidOfPos({x, place_.GroundPos.y})) return {x, y};
    }
    // No free place within the tests, so the middle of the block is taken untested.
    return {middleOf(fightBlock().usLeft, fightBlock().usRight), y};
}

// Searches towards the middle of the screen, and both up and down: the ground may begin anywhere on it.
void NBRole::setToValidPos(engine::Point position) {
    const VLMainScene* map = getMainScene();
    if (!map) return;
    const __stMapBlockInfo__& block = fightBlock();
    const float cell = map->getCellSize().width;
    if (block.usCutIndex != 0) position.x = insideBlock(position.x, cell);

    const bool isOnTheRight =
        map->mapPointToScreenPoint(position).x > engine::director()->windowSize().middle().x;
    // Each test moves as far sideways as up or down. From (500, 300) on the right half it tries
    // (492, 308), (492, 292), then (484, 316).
    for (int i = 1; i <= kMaxGroundTests; ++i) {
        const float distance = static_cast<float>(i) * kGroundSearchStep;
        const float x = position.x + (isOnTheRight ? -distance : distance);
        // Goes straight to VLRole, past the clamping, the camera and the place_ updates of this
        // class's own setPosition.
        for (const float y : {position.y + distance, position.y - distance})
            if (isValidOfPos({x, y})) return VLRole::setPosition({x, y});
    }
    // The block may reach beyond the map, and the middle must lie on the map.
    const int right = std::min<int>(block.usRight, static_cast<int>(map->getMapSize().width));
    VLRole::setPosition({middleOf(block.usLeft, right), kFallbackRow * cell});
}

// A new order drops the waiting destination even when the walk itself is refused by a running
// action, a speed of 0 or a lock.
void NBRole::moveToPosition(engine::Point target) {
    place_.NextDestination.reset();
    if (ActionQueue.isEmpty() && Info.nSpeed != 0 && !BuffManager::getSingleton()->isMoveLocked(Info.idRole))
        VLRole::moveToPosition(target);
}

// The order matters: moveToPosition clears NextDestination, so the target is stored after it. It
// waits only for running actions; with an empty queue, a walk refused by a lock is forgotten.
void NBRole::walkWhenFree(engine::Point target) {
    moveToPosition(target);
    if (!ActionQueue.isEmpty()) place_.NextDestination = target;
}

// Only notes the target and doesn't start walking. FollowsReports stays set and makes
// interruptWalk keep the destination from then on.
void NBRole::followReport(engine::Point target) {
    place_.FollowsReports = true;
    place_.NextDestination = target;
}

// Another player is where his client has reported him, whatever stops him here. Only a stun stops him on his
// own client, too, which then reports nothing.
void NBRole::interruptWalk() {
    // Must run before forgetPath, while getDestination still tells where the walk was going.
    if (place_.FollowsReports && Status == StatusMove && !conditions_.IsLockSkillAndMove)
        place_.NextDestination = getDestination();
    forgetPath();
}

// Without stopping the timer, the next joystick tick would set the hero walking again.
void NBRole::stopMove() {
    stopTimer({this, &NBRole::updataPosForJoystick});
    VLRole::stopMove();
}

void NBRole::beginMove() {
    reportHeroWalk(*this, false);
}

void NBRole::willSetPosition(engine::Point position) {
    // Cutting the fraction keeps a nearly vertical step from turning the body: 0.8 gives 0 and
    // leaves the facing, -1.2 gives -1 and turns it left.
    const float forward = std::trunc(position.x - getPosition().x);
    if (forward != 0) setDirection(forward > 0 ? kFacingRight : kFacingLeft);
    showBodyAnimation(dirAction_Move, place_.WalkAnimationId);
    if (Status == StatusStand) Status = StatusMove;
}

void NBRole::endMove() {
    // While the keyboard steers the hero, the end of one step isn't the end of the walk, so
    // nothing is reported and the walking body stays.
    if (isHero() && Hero::getSingleton()->getIsKeyboard()) return;
    reportHeroWalk(*this, true);
    showBodyAnimation(dirAction_Stand, place_.StandAnimationId);
    // A hit or an attack may have changed the status meanwhile, and standing must not overwrite
    // it.
    if (Status != StatusMove) return;
    Status = StatusStand;
    place_.PosZ = getPosition().y;
}

// An animation that is showing already plays on. A look that lacks the action keeps the body that it has.
void NBRole::showBodyAnimation(int action, int& shownId) {
    const VLAnimation* body = getAnimation();
    // shownId is the caller's memory of the last animation for this action, 0 before the first.
    // Comparing it with the body's id avoids restarting the animation on each step of a walk.
    if (shownId == 0 || (body && body->getIdInGroup() != shownId)) {
        if (VLAnimation* animation = lookAnimation(*this, action)) {
            shownId = animation->getIdInGroup();
            setAnimation(animation);
        }
    }
    // Done even when the animation stays, since the facing may have changed since the last call.
    mirrorBody();
}

void NBRole::mirrorBody() {
    if (VLAnimation* body = getAnimation()) body->setTransMirror(!facesRight());
}

// Only stores the angle; the steps come from the timer. So the walking speed doesn't depend on how
// often the stick reports.
void NBRole::moveToPosHero(float angle) {
    place_.JoystickAngle = angle;
    keepTimerRunning({this, &NBRole::updataPosForJoystick}, kJoystickSeconds);
}

void NBRole::updataPosForJoystick() {
    const VLMainScene* map = getMainScene();
    // Relies on the order of the statuses: whatever comes after StatusMove, such as an attack or a
    // hit, blocks the joystick.
    if (!map || Status > StatusMove) return;
    const int speed = BuffManager::getSingleton()->getAttrWithBuff(Info.idRole, BuffSpeedCut, Info.nSpeed);
    const float angle = place_.JoystickAngle;
    const engine::Point here = getPosition();
    engine::Point next = here + stepAlong(angle, speed);

    // The hero slides along the block's edges and along walls above or below him.
    if (fightBlock().nState != __stMapBlockInfo__::Scrolling) {
        const float fullStep = static_cast<float>(speed) * uiScale().x;
        const float cell = map->getCellSize().width;
        if (next.x < static_cast<float>(fightBlock().usLeft) + cell ||
            next.x > static_cast<float>(fightBlock().usRight) - cell) {
            // At the edge the whole step goes up or down, not just its vertical share, so the hero
            // keeps his full speed.
            next = here + engine::Point{0, std::sin(angle) <= 0 ? fullStep : -fullStep};
        } else if (!isValidOfPos(next)) {
            const bool canSlide = isValidOfPos({next.x, here.y});
            // When the ground beside him is blocked too, he stays where he is, but still turns and
            // walks on the spot.
            next = canSlide ? here + engine::Point{std::cos(angle) > 0 ? fullStep : -fullStep, 0} : here;
        }
    }
    if (!isValidOfPos(next)) return;
    // Before setPosition, which updates PosZ only in StatusMove. The other way round, the first
    // step would leave the hero's depth behind.
    starMove();
    setDestination(next);
    setPosition(next);
}

void NBRole::starMove() {
    setDirection(std::cos(place_.JoystickAngle) > 0 ? kFacingRight : kFacingLeft);
    if (Status != StatusStand) return;
    showBodyAnimation(dirAction_Move, place_.WalkAnimationId);
    Status = StatusMove;
}

// Without a scene both arguments stay untouched, so callers should set them first, as GetDistance
// does. The cells are rounded, not cut: 4.6 gives 5.
void NBRole::GetCellPos(int& column, int& row) const {
    if (!getMainScene()) return;
    const engine::Point cell = cellOfPos(getPosition());
    column = static_cast<int>(std::lround(cell.x));
    row = static_cast<int>(std::lround(cell.y));
}

int NBRole::GetDistance(int column, int row) const {
    int ownColumn = 0;
    int ownRow = 0;
    GetCellPos(ownColumn, ownRow);
    // Counts columns only. The subtraction is done in 64 bits, where two far-apart ints can't
    // overflow, and the result is then limited to int.
    return saturate<int>(std::abs(std::int64_t{column} - ownColumn));
}

// Lists the cells after the start, up to and including the end, one per step of the longer axis.
// From (0, 0) to (4, 2) that is (1, 1), (2, 1), (3, 2), (4, 2); a maxCount of 2 stops after the
// second, and one below 1 counts as 1. Equal ends give an empty list, so the division by length is
// never reached with 0.
void NBRole::DDALineEx(int x0, int y0, int x1, int y1, std::vector<engine::Point>& out, int maxCount) {
    out.clear();
    const int length = std::max(std::abs(x1 - x0), std::abs(y1 - y0));
    for (int i = 1; i <= std::min(length, std::max(maxCount, 1)); ++i) {
        const auto along = [&](int from, int to) {
            return static_cast<float>(from + std::lround(static_cast<double>(to - from) * i / length));
        };
        out.push_back({along(x0, x1), along(y0, y1)});
    }
}
