// The elements of the map and the questions about them.

#include "Scenes/MapLayer.h"

#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Core/DeviceFiles.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptValues.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "MapObjects/Npc.h"
#include "MapObjects/VLLookfaceParser.h"
#include "Protocol/MapSet.h"
#include "Scenes/GameScene.h"
#include "UI/Build.h"
#include "engine/Actions.h"
#include "vlengine/VLInputStream.h"

#include <ranges>

using namespace VLEngine;
using engine::Point;
using engine::Rect;

namespace {

constexpr int kDefaultShownPlayers = 5;
constexpr int kMaxShownPlayers = 30;
constexpr float kNearHeroCells = 3;
constexpr float kKeptCells = 32;  // from the centre of the view
constexpr unsigned kCommonLooks[] = {111010, 121010, 131010, 141010};
constexpr float kCloudStart = -140;  // design units

}  // namespace

// A type used with findListed() needs its list here, since lists_.at() throws for one that is
// missing. addElement() leaves elements of other types to the scene alone.
MapLayer::MapLayer() : unlocks_(engine::make<Unlocks>()) {
    for (const RoleType type :
         {RoleTypePet, RoleTypeNpc, RoleTypePlayer, RoleTypeDecoration, RoleTypeCompanion, RoleTypeFighter})
        lists_[type] = engine::Array::array();
    registerMessages();
    loadShowPlayer();
}

MapLayer::~MapLayer() {
    forgetScriptValue(getFormationInfo());
}

void MapLayer::onEnter() {
    if (isOn(kinds(MAPTYPE_NEWBIE_COPY))) setShown(runningUINode(), false);
    VLMainScene::onEnter();
}

// Reads how many other players may be shown at once, a setting that the scripts write.
void MapLayer::loadShowPlayer() {
    VLInputStream file(writablePath("otherSetting").c_str());
    const int limit = file.readInt();
    // The read comes first, because its failure decides whether the number counts.
    playerShowLimit_ = file.hasFailed() ? kDefaultShownPlayers : limit;
}

NBManager* MapLayer::getNewBattleManager() const {
    return static_cast<NBManager*>(battleManager_.get());
}

GameScene* MapLayer::gameScene() const {
    return dynamic_cast<GameScene*>(getParent());
}

MainInterface* MapLayer::getMainInterface() const {
    // Null as long as the parent is no GameScene.
    return gameScene() ? gameScene()->getMainInterface() : nullptr;
}

// The scene takes the element first, then the list for its type, which holds it once. A companion
// whose tag getCompanion() already finds stays out of the list. A player beyond the limit is
// listed but hidden, so that showPlayer() can show him later.
void MapLayer::addElement(VLSceneElement* element, int tag) {
    if (!element) return;
    VLMainScene::addElement(element, tag);
    const int type = element->getFlag();
    const auto list = lists_.find(type);
    if (list == lists_.end() || list->second->contains(element)) return;
    if (type == RoleTypeCompanion && getCompanion(tag)) return;
    if (type == RoleTypePlayer && getPlayerCount() >= playerShowLimit_) element->setIsVisibled(false);
    list->second->add(element);
}

void MapLayer::removeElement(VLSceneElement* element) {
    // Holds the element until the end, since the lists and the scene may drop the last references
    // to it while the pointer is still in use.
    const engine::Ref<VLSceneElement> alive = element;
    for (const auto& [type, list] : lists_) list->remove(element);
    VLMainScene::removeElement(element);
}

void MapLayer::removeAllElements() {
    VLMainScene::removeAllElements();
    for (const auto& [type, list] : lists_) list->removeAll();
}

// Tags are searched per type, so an NPC and a player may share one. The first match in the list
// wins.
VLSceneElement* MapLayer::findListed(RoleType type, int tag) const {
    for (const auto& object : *lists_.at(type))
        if (auto* element = static_cast<VLSceneElement*>(object.get()); element->getTag() == tag)
            return element;
    return nullptr;
}

Npc* MapLayer::getNpc(int tag) const {
    return dynamic_cast<Npc*>(findListed(RoleTypeNpc, tag));
}

Player* MapLayer::getPlayer(int tag) const {
    return dynamic_cast<Player*>(findListed(RoleTypePlayer, tag));
}

NBRole* MapLayer::getFighterById(unsigned id) const {
    // The cast is unchecked: whatever carries RoleTypeFighter as its flag has to be an NBRole.
    return static_cast<NBRole*>(findListed(RoleTypeFighter, static_cast<int>(id)));
}

std::vector<NBRole*> MapLayer::getSameCampNBRoles(unsigned char camp, float radius, Point point) const {
    std::vector<NBRole*> found;
    for (const auto& object : *getArrayOfNBRole()) {
        auto* fighter = static_cast<NBRole*>(object.get());
        // A radius of 0 or less means no limit, so fighters are found wherever they stand.
        const bool isNear = radius <= 0 || engine::distance(fighter->getPosition(), point) <= radius;
        if (fighter->getInfo().idRole != 0 && fighter->getInfo().ucCamp == camp && fighter->IsAlive() &&
            isNear)
            found.push_back(fighter);
    }
    return found;
}

const Player* MapLayer::playerAt(unsigned index) const {
    return getArrayOfPlayer()->at<Player>(static_cast<int>(index));
}

int MapLayer::getPlayId(unsigned index) const {
    return playerAt(index) ? playerAt(index)->getPlayId() : 0;
}

const char* MapLayer::getPlayName(unsigned index) const {
    return playerAt(index) ? playerAt(index)->getPlayName() : "";
}

int MapLayer::getPlayLevel(unsigned index) const {
    return playerAt(index) ? playerAt(index)->getPlayLevel() : 0;
}

void MapLayer::upDatePlayerLookFace(unsigned id, unsigned lookface) {
    if (Player* player = getPlayer(static_cast<int>(id)))
        player->updateLookfaceObject(static_cast<int>(lookface));
}

Rect MapLayer::cellsAround(Point center, float cells) const {
    // The number of cells reaches from the centre to each edge, so 3 cells give an area 6 cells
    // wide and 6 high.
    const engine::Size size = getCellSize() * (2 * cells);
    return {center - size.middle(), size};
}

// Gives out the places anew in two steps. The first loop settles the visibility of every player,
// so whoever is not near the hero starts hidden; the second fills what remains. With a limit of 5
// and 3 players near the hero, 2 places go to others, those on the screen first.
void MapLayer::showPlayer(int limit) {
    playerShowLimit_ = limit;
    // The limit is kept as asked for, but no more than 30 places are given out; 0 hides everybody.
    int places = std::min(limit, kMaxShownPlayers);
    const auto players = getArrayOfPlayer()->snapshot();
    const Rect nearHero = cellsAround(Hero::getSingleton()->getPosition(), kNearHeroCells);

    // Near the hero the newest players come first, elsewhere those who have been there longest.
    for (const auto& object : players | std::views::reverse) {
        auto& player = static_cast<Player&>(*object);
        player.setIsVisibled(places > 0 && player.getFrameRect().intersects(nearHero));
        if (player.getIsVisibled()) --places;
    }
    // Those outside the screen take what is left, or nobody would see them walk into it.
    for (const bool isOnScreen : {true, false}) {
        for (const auto& object : players) {
            auto& player = static_cast<Player&>(*object);
            if (places <= 0 || player.getIsVisibled() ||
                isMapRectIntersectScreen(player.getFrameRect()) != isOnScreen)
                continue;
            player.setIsVisibled(true);
            --places;
        }
    }
}

void MapLayer::removeFarElements(const engine::Array& list) {
    const Rect kept = cellsAround(getMapCenter(), kKeptCells);
    // removeElement() takes the element out of the very list passed in, so the loop runs over a
    // copy.
    for (const auto& object : list.snapshot()) {
        auto* element = static_cast<VLSceneElement*>(object.get());
        if (!element->getFrameRect().intersects(kept)) removeElement(element);
    }
}

void MapLayer::searchAndEraseOutScreenPlayersOrNpcs() {
    // Far players go first, so that showPlayers() deals only with those who stay.
    removeFarElements(*getArrayOfPlayer());
    showPlayers();
    removeFarElements(*getArrayOfNpc());
}

void MapLayer::preloadPlayerBaseAni() {
    // Four looks with two actions each make eight entries, and any entry means that the work is
    // done.
    if (!baseAnimations_.empty()) return;
    for (const unsigned look : kCommonLooks)
        for (const dirAction action : {dirAction_Stand, dirAction_Move})
            baseAnimations_.emplace_back(
                VLLookfaceParser::getSingleton()->getAnimationByLookfaceAndIndex(look, action));
}

void MapLayer::setMainBtnFlag(int feature, unsigned char flag) {
    if (Unlock_Msg* entry = getUnlockInfoWithType(feature)) entry->byFlag = flag;
}

bool MapLayer::isInForMation(unsigned role) const {
    return formation_ && std::ranges::count(formation_->posInfo, static_cast<std::int32_t>(role),
                                            &FormationPosInfo::idRole) > 0;
}

// Drifts the cloud to x, puts it back at the start and repeats without end. x is in design units
// like kCloudStart, and both are scaled. The first lap begins where the cloud stands, later ones
// at kCloudStart, all with the same duration; the height stays as it was at the call.
void MapLayer::Sworn_friends_pvp_Clound_Action(VLNode* cloud, float seconds, int x) {
    if (!cloud) return;
    const float y = cloud->getPosition().y;
    cloud->runAction(engine::repeatForever(
        engine::sequence({engine::moveTo(seconds, {static_cast<float>(x) * uiScale().x, y}),
                          engine::place({kCloudStart * uiScale().x, y})})));
}
