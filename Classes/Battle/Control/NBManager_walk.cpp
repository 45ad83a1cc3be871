/*
 * Turns stick and step input into moves of the hero and reports them. A hero busy with an action
 * only turns; otherwise the move starts, and its start and destination go to sendNewPosWalk. That
 * method also serves other roles: it runs the door's script on maps that have one, then drops
 * moves too short to report.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Battle.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/VLJoystick.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kStepLength = 40;
constexpr float kDoorCells = 4;
// Differences up to this count as zero, which absorbs rounding in the coordinates.
constexpr float kNoDistance = 0.000001F;

// Nobody is told of a move here when the hero fights alone.
constexpr MapSet kSoloMaps = kinds(MAPTYPE_COPYMAP | MAPTYPE_NEWBIE_COPY | MAPTYPE_SWORN_COPY);

// The longer of the two distances along the axes.
float axisDistance(engine::Point a, engine::Point b) {
    // From (0, 0) to (30, 40) this gives 40, not the 50 of a straight line.
    return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y));
}

float shortestReportedMove(const __stPlayFighterInfo__& fighter) {
    return fighter.isMonster() || fighter.isPet() ? 70 : 28;
}

}  // namespace

void NBManager::onJoystickBegan(VLNode* stick, float radians) {
    if (NewBattleMessage::getSingleton()->getLockSkill() ||
        BuffManager::getSingleton()->isMoveLocked(heroId()))
        return;
    const engine::Ref<NBRole> hero = heroFighter();
    if (!hero) return;
    // The cosine is positive when the stick points to the right half, so up and down are turned
    // into a side as well.
    if (hero->getActionCount() > 0)
        return std::cos(radians) > 0 ? hero->doActionTurnRight() : hero->doActionTurnLeft();
    // Taken before the move starts, because the report needs the place where it began.
    const engine::Point from = hero->getPosition();
    hero->endMoveSkill();
    hero->moveToPosHero(radians);
    sendNewPosWalk(hero, from, hero->getDestination(), true);
}

void NBManager::onJoystickEnded() {
    Hero::getSingleton()->setIsKeyboard(false);
    const engine::Ref<NBRole> hero = heroFighter();
    if (!hero) return;
    // Without this the old destination would remain set after the hero has stopped.
    hero->setDestination(hero->getPosition());
    hero->stopMove();
    hero->endMoveSkill();
}

void NBManager::resetJoystickData() {
    VLJoystick* stick = joystick();
    if (stick && !isOn(kinds(MAPTYPE_NEWBIE_COPY))) stick->resetData();
}

// A busy hero only turns.
void NBManager::takeStep(engine::Point offset, void (*turn)(NBRole&)) {
    const engine::Ref<NBRole> hero = getSelf();
    if (!hero) return;
    if (hero->getActionCount() > 0) return turn(*hero);
    const engine::Point from = hero->getPosition();
    hero->moveToPosition(from + offset);
    sendNewPosWalk(hero, from, hero->getDestination(), true);
}

void NBManager::upEvent() {
    // The y axis points down, so a step up is negative.
    takeStep({0, -kStepLength}, [](NBRole& hero) { hero.doActionTurnUp(); });
}

void NBManager::downEvent() {
    takeStep({0, kStepLength}, [](NBRole& hero) { hero.doActionTurnDown(); });
}

void NBManager::leftEvent() {
    takeStep({-kStepLength, 0}, [](NBRole& hero) { hero.doActionTurnLeft(); });
}

void NBManager::rightEvent() {
    takeStep({kStepLength, 0}, [](NBRole& hero) { hero.doActionTurnRight(); });
}

// Runs the script when the move ends near the door. Returns false while the map has no door yet.
bool NBManager::passDoor(engine::Point to, const char* script) const {
    // A zero on either axis counts as no door, not just a zero on both.
    if (std::abs(doorPosition_.x) <= kNoDistance || std::abs(doorPosition_.y) <= kNoDistance) return false;
    const engine::Size reach = getCellSize() * kDoorCells;
    const engine::Point way = to - doorPosition_;
    // The reach is a box, and fractions are cut off: with cells 20 wide the reach is 80, and a
    // distance of 80.9 still counts.
    if (std::trunc(std::abs(way.x)) <= reach.width && std::trunc(std::abs(way.y)) <= reach.height)
        callScript(script);
    // True even when the move ends far from the door, so that the walk is still reported.
    return true;
}

void NBManager::sendNewPosWalk(NBRole* role, engine::Point from, engine::Point to, bool filter) {
    if (!role || role->getIsLockSkillAndMove()) return;
    const engine::Ref<NBRole> walker = role;  // the door's script may remove it
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    if (isOn(kSoloMaps) && battle.getIsSingle()) return;
    if (isOn(kinds(MAPTYPE_THROUGH_MAP))) {
        // Until the door is known, nothing is reported on this map.
        if (!passDoor(to, "Through_sendChangeMap")) return;
    } else if (isOn(kCityGuardMaps)) {
        if (!passDoor(to, "CitadelGuardBattle_sendCityGuardEnterJump")) return;
    }

    // Measured from the last reported place, not from the start of this move, so short steps add
    // up. A player who makes steps of 10 is reported on the third, at 30, since 20 is still below
    // 28. Without the filter, any real change is sent.
    const float distance = axisDistance(to, walker->getLastSendPos());
    if (distance <= kNoDistance || (filter && distance < shortestReportedMove(walker->getInfo()))) return;
    battle.sendWalkMessage({{walker->getID(), walker->getDirection(), scaledForWire(from.x),
                             scaledForWire(from.y), scaledForWire(to.x), scaledForWire(to.y)}});
    // Set only after sending; if dropped moves changed it too, small steps would never add up to a
    // report.
    walker->setLastSendPos(to);
}
