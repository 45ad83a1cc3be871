// Taps on the map and on NPCs, the exits, and the walks of other players.

#include "Core/FormatText.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Dialogue/Api.h"
#include "MapObjects/Hero.h"
#include "MapObjects/LookList.h"
#include "MapObjects/Npc.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MainInterface.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"

#include <ranges>

using namespace VLEngine;
using engine::Point;

namespace {

// Tested by onTouchAtMap only: a tap that is handled as a click on an NPC leaves auto fight as it
// is.
constexpr MapSet kMapsWhereTapsEndAutoFight =
    kinds(MAPTYPE_BOSS_MAP | MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_SINGLE_TREE_MAP | MAPTYPE_CALLBOSS_MAP |
          MAPTYPE_MINI_BOSS_MAP) |
    kCityGuardMaps;

constexpr unsigned kExitAnimation = 1005;
// Counted along each axis on its own, so the reach is a square of 5 by 5 cells. For a hero in cell
// (10, 10) an exit at (12, 8) is in reach, and one at (13, 10) is not.
constexpr int kExitReachCells = 2;
constexpr float kTalkReachCells = 4;
constexpr int kNpcTypesOfTheServer[] = {1, 2, 3, 9, 10, 38, 200, 201, 300};

// A scripted NPC is judged by its script flag alone, and every other one by whether its type is in
// the list above.
bool hasSomethingToSay(const __SRV_NPC_INFO__& npc) {
    if (npc.usType == kScriptedNpcType) return npc.dwScriptFlag != 0;
    return std::ranges::count(kNpcTypesOfTheServer, npc.usType) > 0;
}

// The dialogue gets the NPC's id, face and name before the test, so they are set even for an NPC
// with nothing to say. After that a listed type asks the server, while a scripted NPC runs a
// function named after its id: 1203 calls NormalNpc_1203.
void talkTo(const __SRV_NPC_INFO__& npc) {
    SysDiologBaseInfo(npc.nID, static_cast<int>(npc.dwFace), npc.szName.c_str());
    if (!hasSomethingToSay(npc)) return;
    if (npc.usType != kScriptedNpcType) {
        request(makeMessage(_MSG_CASTTIME, NpcTalk{.npc = npc.nID, .column = npc.usPosX, .row = npc.usPosY}));
        callScript("Task_clearAutoFindRoadIndex");
    } else {
        callScript(formatText("NormalNpc_%u", npc.nID).c_str());
    }
}

}  // namespace

void MapLayer::onTouchAtMap(const Point& mapPoint) {
    if (MainInterface* screen = getMainInterface()) screen->showCoordinates(mapPoint);
    if (isOn(kMapsWhereTapsEndAutoFight)) callScript("closeAutoFighter");

    Hero& hero = *Hero::getSingleton();
    // An earlier route has to go before the new walk starts, or the end of this walk would use it
    // up and act on a target that the player has given up.
    hero.cancelAutoFindRoad();
    hero.moveToPoint(mapPoint);
    if (tapMarker_) tapMarker_->setPosition(mapPoint);
    // Read after moveToPoint, so the marker shows only when the tap really led to a walk.
    setGuideAniShow(hero.getIsWalk());
}

void MapLayer::setGuideAniShow(bool shown) {
    if (tapMarker_) tapMarker_->setIsVisibled(shown);
}

void MapLayer::upDate(float seconds) {
    // The order matters: while the layer is not in use, sendWalkMsg is not even called, and the
    // hero gets none of the elapsed time.
    if (inUse_ && Hero::getSingleton()->sendWalkMsg(seconds)) switchMap();
}

void MapLayer::switchMap() {
    Hero& hero = *Hero::getSingleton();
    const Point cell = hero.cellOfPos(hero.getPosition());
    // The detour through int cuts off the fraction and keeps a negative cell defined, as
    // converting a negative float straight to an unsigned type is not.
    const auto column = static_cast<std::uint16_t>(static_cast<int>(cell.x));
    const auto row = static_cast<std::uint16_t>(static_cast<int>(cell.y));

    // Copy entrances count only on maps without portals. Of two exits in reach, the later one is taken.
    const auto exits = (portals_.empty() ? copyEntrances_ : portals_) | std::views::reverse;
    const auto exit = std::ranges::find_if(exits, [&](const _MAPPORTAL_& each) {
        return std::abs(each.ux - column) <= kExitReachCells && std::abs(each.uy - row) <= kExitReachCells;
    });
    if (exit == exits.end()) return;

    if (!portals_.empty()) {
        // This only asks the server for the change, naming the exit by its chgIndex and giving the
        // cell worked out above.
        request(
            makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = static_cast<std::uint32_t>(hero.getID()),
                                                         .usPosX = column,
                                                         .usPosY = row,
                                                         .usDir = hero.getDirect(),
                                                         .dwData = exit->chgIndex,
                                                         .usAction = acitonChgMap}));
        hero.stopMove();
    } else if (!hero.getAutoWork()) {
        callScript("GameCopyConstroller_showWnd");
        Hero::getSingleton()->stopMove();
    }
}

// A list replaces the earlier one of its own kind and leaves the other kind alone. It is stored
// before the animations are made, so switchMap knows all the exits even if the loop ends early
// because an animation is missing.
void MapLayer::processMapPortalCmd(VLDataTransStream& message) {
    const auto list = readRecord<MapExits>(message);
    if (!list || (list->kind != MapExits::Kind::Portals && list->kind != MapExits::Kind::CopyEntrances))
        return;
    (list->kind == MapExits::Kind::Portals ? portals_ : copyEntrances_) = list->exits;

    for (const _MAPPORTAL_& exit : list->exits) {
        VLAnimation* animation = makeAnimation(kExitAnimation, kExitAnimation, EnumFrameAnchorCenter);
        if (!animation) return;
        addElement(animation);
        animation->setPosition(pointOfCell(exit.ux, exit.uy));
    }
}

void MapLayer::processWalkCmd(VLDataTransStream& message) {
    const auto walk = readRecord<WalkReport>(message);
    // Reports about the hero are dropped here, as are unreadable ones and those about players that
    // this map does not have.
    Player* player = walk && walk->id != Hero::getSingleton()->getID() ? getPlayer(walk->id) : nullptr;
    if (!player) return;
    const Point target = getRealPos({static_cast<float>(walk->x), static_cast<float>(walk->y)});
    player->turnTowards(target);
    player->moveToPosition(target);
}

bool MapLayer::isHeroBeside(const Npc& npc) const {
    return cellsAround(npc.getPosition(), kTalkReachCells).contains(Hero::getSingleton()->getPosition());
}

// Talks at once when the hero is near enough, and otherwise walks there and leaves a route with
// the NPC's id for the end of the walk. Null and elements that are no NPC are ignored, which
// callOnNpc and onNpcTapped rely on.
void MapLayer::clickNpc(VLSceneElement* element) {
    const engine::Ref<Npc> npc = dynamic_cast<Npc*>(element);
    const __SRV_NPC_INFO__* info = npc ? npc->getNpcInfo() : nullptr;
    if (!info) return;

    Hero& hero = *Hero::getSingleton();
    if (isHeroBeside(*npc)) return talkTo(*info);
    hero.moveToPoint(npc->getPosition());
    // The end of the walk uses up the route, so without a walk there must be none.
    if (hero.getIsWalk())
        hero.setAutoFindRoad(GameCommonMsgRecive::getSingleton()->getMapID(), info->usPosX, info->usPosY, 0,
                             info->nID, 0);
}

void MapLayer::onNpcTapped(VLSceneElement* element) {
    const engine::Ref<Npc> npc = dynamic_cast<Npc*>(element);  // Scripts hear of the end of a walk.
    const __SRV_NPC_INFO__* info = npc ? npc->getNpcInfo() : nullptr;
    // The hero walks on past a figure that has nothing to say.
    if (info && (hasSomethingToSay(*info) || !isHeroBeside(*npc))) {
        Hero& hero = *Hero::getSingleton();
        // The old route is dropped even when the hero stands still. This has to precede clickNpc,
        // which may set a new one.
        hero.cancelAutoFindRoad();
        if (hero.getIsWalk()) hero.stopMove();  // One who stands would start to breathe anew.
    }
    clickNpc(npc);
}

// True means that the NPC is on the map, not that a talk has begun, since the hero may first have
// to walk. Unlike a tap, this does not cancel the current route beforehand.
bool MapLayer::callOnNpc(unsigned id) {
    Npc* npc = getNpc(static_cast<int>(id));
    clickNpc(npc);
    return npc != nullptr;
}
