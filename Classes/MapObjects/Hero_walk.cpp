// The hero's walk, its report to the server, and the automatic route.

#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "UI/triggerEffect.h"
#include "engine/Director.h"

using namespace VLEngine;
using engine::Point;

namespace {

constexpr int kKeepRight = 1;
constexpr float kKickBackDistance = 100;
// A route with this target leads to a copy. Higher targets are NPCs.
constexpr unsigned kCopyTarget = 1;

// The last two digits of a map's id tell its lines apart, which are all the same place.
unsigned withoutLine(unsigned mapId) {
    return mapId / 100 * 100;
}

bool isOnCurrentMap(const RouteLeg& leg) {
    return withoutLine(leg.mapId) == withoutLine(GameCommonMsgRecive::getSingleton()->getMapID());
}

bool isNearEndOf(const RouteLeg& leg, Point position) {
    return engine::Rect::between(pointOfCell(leg.column - 1, leg.row - 1),
                                 pointOfCell(leg.column + 2, leg.row + 2))
        .contains(position);
}

std::int16_t inPixels(float points) {
    return static_cast<std::int16_t>(static_cast<int>(points * engine::director()->contentScaleFactor()));
}

}  // namespace

MapLayer* Hero::map() const {
    return dynamic_cast<MapLayer*>(getMainScene());
}

void Hero::setPosition(Point position) {
    if (!m_bCanMove) return;
    Player::setPosition(position);
    if (VLMainScene* scene = getMainScene())
        scene->setMapCenter(static_cast<int>(position.x), static_cast<int>(position.y));
}

void Hero::moveToPoint(Point target) {
    turnTowards(target);
    moveToPosition(target);
}

void Hero::beginMove() {
    if (!m_bMoving) Player::beginMove();
}

void Hero::endMove() {
    if (!m_pUserInfo) return;
    const bool hasWalked = m_bMoving;
    Player::endMove();
    if (hasWalked && route_.talksWhenWalkEnds) talkToRouteTarget();
    if (MapLayer* layer = map()) {
        layer->setGuideAniShow(false);
        layer->searchAndEraseOutScreenPlayersOrNpcs();
    }
}

// Leaving the map ends a walk without endMove(). An NPC that the hero was walking to stays behind.
void Hero::cleanup() {
    if (std::exchange(m_bMoving, false) && route_.talksWhenWalkEnds) cancelAutoFindRoad();
    Player::cleanup();
}

void Hero::talkToRouteTarget() {
    // Beside an NPC who can't be reached, the talk starts another walk, which must not end in another talk.
    route_.talksWhenWalkEnds = false;
    if (!map() || route_.m_route.empty()) return;
    map()->callOnNpc(route_.m_dwRouteTarget);
    route_.talksWhenWalkEnds = false;
    if (!route_.m_route.empty() && route_.m_route.front().kind == RouteLeg::Kind::CopyEntrance) return;
    route_.m_route.clear();
    route_.m_dwRouteTarget = 0;
}

void Hero::setCanNotPassPX(int cells, int side) {
    m_nCanNotPassCells = cells;
    m_nCanNotPassSide = side;
}

bool Hero::kickBackAtBarrier() {
    const float barrier = pointOfCell(m_nCanNotPassCells, 0).x;
    const bool keepsRight = m_nCanNotPassSide == kKeepRight;
    const Point reported = getcurPos();
    if (keepsRight ? reported.x >= barrier : reported.x <= barrier) return false;

    stopMove();
    setcurPos(reported + Point{keepsRight ? kKickBackDistance : -kKickBackDistance, 0});
    setPosition(getcurPos());
    if (!std::exchange(m_bSilentKickBack, false)) callScript("KickBackInSitu");
    return true;
}

bool Hero::sendWalkMsg(float seconds) {
    if (!m_pUserInfo) return false;
    const Point position = getPosition();
    if (getAutoWork()) AutoFindRoadLoop(position);
    if (position == getcurPos() || kickBackAtBarrier()) return false;

    setcurPos(position);
    send(
        makeMessage(_MSG_WALK, WalkReport{getID(), getDirect(), inPixels(position.x), inPixels(position.y)}));
    callScript("heroPosChange");
    return true;
}

void Hero::processOnAutoFindRoad(VLDataTransStream& message) {
    endWaiting();
    if (static_cast<RouteCommand>(message.readUShort()) != RouteCommand::Route) return;
    const auto route = readRecord<Route>(message);
    if (!route) return;
    route_.m_route.assign(route->legs.begin(), route->legs.end());
    route_.m_dwRouteTarget = route->target;
    route_.m_dwIDCopy = route->extra;
    doNextFindRoad();
}

void Hero::setAutoFindRoad(unsigned mapId, int column, int row, int kind, unsigned target, unsigned extra) {
    route_.m_route.push_back({mapId, static_cast<std::uint8_t>(column), static_cast<std::uint8_t>(row),
                              static_cast<RouteLeg::Kind>(kind)});
    route_.m_dwRouteTarget = target;
    route_.m_dwIDCopy = target == kCopyTarget ? extra : 0;
    route_.talksWhenWalkEnds = true;
}

void Hero::doNextFindRoad() {
    route_.talksWhenWalkEnds = false;
    if (route_.m_route.empty()) return setAutoWork(false);
    const RouteLeg leg = route_.m_curLeg = route_.m_route.front();

    // The scripts take the hero to the other map, where the route goes on.
    if (!isOnCurrentMap(leg)) {
        LuaReCall::getSingleton()->setuID(withoutLine(leg.mapId));
        callScript("WorldMapController_CutFigure");
        return;
    }

    route_.m_route.pop_front();
    setAutoWork(true);
    Point target = pointOfCell(leg.column, leg.row);
    // Entrances are only checked after a move.
    if (target == getPosition() && route_.m_dwIDCopy != 0) target.y -= 1;
    moveToPoint(target);
    if (leg.kind == RouteLeg::Kind::CopyEntrance) callScript("GameCopyConstroller_showWnd");
}

void Hero::continueRouteInTown() {
    const bool isElsewhere = !route_.m_route.empty() && !isOnCurrentMap(route_.m_route.front());
    if (isElsewhere && route_.m_route.front().kind != RouteLeg::Kind::CopyEntrance) cancelAutoFindRoad();
    doNextFindRoad();
}

void Hero::AutoFindRoadLoop(Point position) {
    const RouteLeg leg = route_.m_curLeg;
    if (!isNearEndOf(leg, position)) {
        if (m_bMoving) return;
        setcurPos(getcurPos() - Point{1, 0});  // So the next report is sent although he has stood still.
        return moveToPoint(pointOfCell(leg.column, leg.row));
    }

    if (leg.kind == RouteLeg::Kind::TransferPoint && !route_.m_route.empty()) {
        send(makeMessage(RouteCommand::Transfer, route_.m_route.front().mapId));
        return setAutoWork(false);
    }
    if (leg.kind != RouteLeg::Kind::Walk) return;
    if (route_.m_dwRouteTarget > kCopyTarget && !(map() && map()->callOnNpc(route_.m_dwRouteTarget))) return;
    doNextFindRoad();
    callScript("GlobalFunction_onFindRoadEnd");
}

void Hero::cancelAutoFindRoad() {
    setAutoWork(false);
    route_.m_route.clear();
    route_.talksWhenWalkEnds = false;
}

void Hero::stopAutoMove() {
    cancelAutoFindRoad();
    stopMove();
}

void Hero::setAutoWork(bool on) {
    // Scripts show an effect with the hero's id as its tag while he is on his way.
    if (route_.m_bAutoWork && !on) triggerEffect::stopShowedEffect(getID());
    route_.m_bAutoWork = on;
}
