// The action message: the steps into the game, and roles that leave or are put somewhere.

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Bridge/StartSteps.h"
#include "Core/Requests.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/RoleIds.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"

using namespace VLEngine;

namespace {

constexpr MapSet kMapsWhereFightersLeaveAtOnce =
    kinds(MAPTYPE_THROUGH_MAP | MAPTYPE_CALLBOSS_MAP | MAPTYPE_BOSS_MAP | MAPTYPE_CAMP_WAR);

void sendHeroAction(ActionCode action) {
    sendActionPacket(static_cast<short>(action), Hero::getSingleton()->getID(), 0, 0, 0, 0);
}

void placeHero(engine::Point position) {
    Hero& hero = *Hero::getSingleton();
    hero.setPosition(position);
    // The position is read back from the hero, so both values agree whatever setPosition() made of
    // it.
    hero.setCurPos(hero.getPosition());
}

void kickBack(const __SRV_ACTION_INFO__& action) {
    Hero& hero = *Hero::getSingleton();
    MapLayer* map = getMapLayer();
    // Nobody is moved unless the hero himself is in this layer, because the cell belongs to the
    // map he stands on.
    if (!map || hero.getMainScene() != map) return;
    const engine::Point position = pointOfCell(action.usPosX, action.usPosY);

    if (Player* player = map->getPlayer(static_cast<int>(action.idUser))) {
        player->setDirect(static_cast<unsigned char>(action.usDir));
        player->stopMove();
        player->setPosition(position);
    }
    // Other players are done once they are turned, stopped and placed. The hero also has to lose
    // his automatic walk, and the map's anchor moves along with him.
    if (action.idUser != heroId()) return;
    hero.cancelAutoFindRoad();
    hero.forgetPath();  // The old path would lead him straight back.
    placeHero(position);
    map->setAnchorPoint(position);
}

// The dead stay on the ground on most maps.
void removeFighter(MapLayer& map, NBRole& fighter, unsigned id, bool isAlive) {
    fighter.withdrawTalents();
    // There are three outcomes: on these maps the fighter goes at once, dead or alive; elsewhere a
    // living one is told to remove himself, and a dead one is left lying.
    if (isOn(kMapsWhereFightersLeaveAtOnce)) {
        fighter.removeSelfScheduler();
        // Without a controller, while the map loads, the fighter is still there.
        map.removeElement(&fighter);
    } else if (isAlive) {
        fighter.removeSelf();
    }

    NBManager* manager = battleManager();
    if (!manager) return;
    if (BattleHeroFace* hud = isAlive ? battleHud() : nullptr) hud->setOtherPlay(static_cast<int>(id), 0);
    // The two checks are separate because the hero may also be the current player, and then both
    // records have to go.
    if (id == heroId()) manager->forgetSelf();
    if (id == manager->getCurPlayerID()) manager->setCurPlayerID(0);
}

void removeRole(unsigned id) {
    MapLayer* map = getMapLayer();
    if (!map) return;
    // In town a role is an element tagged with its ID, and none of the battle bookkeeping below
    // applies.
    if (isOn(kTownMaps)) {
        map->removeElementWithTag(static_cast<int>(id));
        return map->showPlayers();
    }

    // The strong reference keeps the fighter usable after he has left the map, as IsAlive() is
    // still asked below. His status is read before the removal, which needs to know it.
    const engine::Ref<NBRole> fighter = fighterById(id);
    const bool isAlive = fighter && fighter->getStatus() != StatusDead;
    if (fighter) removeFighter(*map, *fighter, id, isAlive);

    // A living fighter leaves only with the next tick, so he is still counted.
    const unsigned leaving = fighter && fighter->IsAlive() ? 1 : 0;
    NBManager* manager = battleManager();
    // The battle is lost when nobody but the leaving player is alive. If he is the last one, 1 <=
    // 1 holds; if a dead player leaves while another still lives, 1 <= 0 fails.
    if (manager && isOn(kCopyMaps) && kPlayerIds.contains(id) &&
        NewBattleMessage::getSingleton()->getAlivePlayerCount() <= leaving)
        manager->showBattleLost();
}

}  // namespace

void GameCommonMsgRecive::processAction(VLDataTransStream& message) {
    const auto action = readRecord<__SRV_ACTION_INFO__>(message);
    if (!action) return;
    // The login is an exchange of steps: each of its three cases answers with the hero's matching
    // action and then reports the step. The last one also reports the login as completed.
    switch (action->usAction) {
        case actionEnterMap:
            return enterMap(*action);
        case actionGetItemSet:
            sendHeroAction(action297Login2);
            return reportOnce(StartStep::SecondLoginStep);
        case actionLogin3:
            sendHeroAction(action297Login3);
            return reportOnce(StartStep::ThirdLoginStep);
        case actionLogin4:
            sendHeroAction(action297Login4);
            reportOnce(StartStep::FourthLoginStep);
            return reportOnce(StartStep::LoginCompleted);
        case actionLeaveMap:
            return removeRole(action->idUser);
        case actionKickBack:
            return kickBack(*action);
        case actionMapBlock:
            return NewBattleMessage::getSingleton()->processMessageMapBlock(*action);
        default:
            return;
    }
}

void GameCommonMsgRecive::enterMap(const __SRV_ACTION_INFO__& action) {
    reportOnce(StartStep::HeroPlaced);
    LoginLogic::replaceOtherDataThread();
    // The hero has to stand on his cell before the next line confirms the entry to the server.
    placeHero(pointOfCell(action.usPosX, action.usPosY));
    sendHeroAction(actionEnterMapOK);
    // The clock restarts on each entry, in town as well, so the time of a battle counts from here.
    setBattleTime();
    callScript("armyGroupFightlCrossServer_clearPromptInfo");
}
