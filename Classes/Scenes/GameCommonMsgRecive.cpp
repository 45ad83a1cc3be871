/*
 * Keeps the state of the current map and handles the messages about it. The constructor registers
 * the handlers; processMapInfo() then makes the scene if there is none, stores the record,
 * prepares a battle where one is due and launches the map in the layer. isOn() and the lobby flags
 * answer from what setMapInfo() stored last. setReleaseMap() drops scene and layer and clears the
 * map, the flags and the open questions.
 */
#include "Scenes/GameCommonMsgRecive.h"

#include "Battle/State/NewBattleMessage.h"
#include "Core/Clocks.h"
#include "Core/FormatText.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Core/Sound.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/UserInfoCommands.h"
#include "Scenes/Confirmations.h"
#include "Scenes/GameScene.h"
#include "Scenes/MapLayer.h"
#include "UI/Build.h"
#include "engine/Director.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLMessageCenter.h"

using namespace VLEngine;

namespace {

constexpr const char* kDefaultMusic = "40000.mp3";

// Story battles load all their monsters and portraits before they begin.
void prepareBattle() {
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    const bool isCopy = isOn(kinds(MAPTYPE_COPYMAP));
    const bool isStory = isCopy && COPYID_STORY.contains(battle.getCurMapID());
    const bool isOpening = !isCopy && isOn(kinds(MAPTYPE_NEWBIE_COPY));
    // Both flags are written on each call, whether true or false, so a value from an earlier
    // battle can't linger.
    battle.setIsAutoFightGuide(isCopy && battle.getCurMapID() == COPYID_AUTO_FIGHT_GUIDE);
    battle.setPreloadAllMonster(isStory || isOpening);
    if (isStory) battle.preloadPlotDialogue();
    if (isOpening) battle.preloadPlotDialogueLvBu();
}

}  // namespace

bool isOn(const MapSet& maps) {
    return GameCommonMsgRecive::getSingleton()->isOn(maps);
}

int mapBeautyDamageRate() {
    return GameCommonMsgRecive::getSingleton()->getBeautyDamageRate();
}

int mapBeautyDamageScale() {
    return GameCommonMsgRecive::getSingleton()->getBeautyDamageScale();
}

GameCommonMsgRecive::GameCommonMsgRecive() : confirmations_(engine::make<Confirmations>()) {
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    center.registCommand(_MSG_INTERFACE, {this, &GameCommonMsgRecive::ignoreMessage});
    center.registCommand(_MSG_ACTION, {this, &GameCommonMsgRecive::processAction});
    center.registCommand(_MSG_MAPINFO, {this, &GameCommonMsgRecive::processMapInfo});
    center.registCommand(_MSG_TWICEAFFIRM, {confirmations_.get(), &Confirmations::processConfirmMsg});
    center.registCommand(_MSG_CHGMAPLINE, {this, &GameCommonMsgRecive::ignoreMessage});
    center.registCommand(_MSG_TICK, {this, &GameCommonMsgRecive::processTickInfo});
}

// Defined here because the header only declares the classes that the references hold, while here
// they are complete.
GameCommonMsgRecive::~GameCommonMsgRecive() = default;

MapLayer* GameCommonMsgRecive::getMapLayer() const {
    return mapLayer_;
}

GameScene* GameCommonMsgRecive::getGameScene() const {
    return scene_;
}

void GameCommonMsgRecive::createGameScene() {
    // Scene and layer are made and dropped together, so the layer stands for both. Later map
    // messages therefore keep the scene they find.
    if (mapLayer_) return;
    mapLayer_ = engine::make<MapLayer>();
    scene_ = engine::make<GameScene>();
    scene_->addChild(mapLayer_, 0, MapLayer::kTag);
}

void GameCommonMsgRecive::runGameScene() {
    if (scene_ && engine::director()->runningScene() != scene_) engine::director()->replaceScene(scene_);
}

void GameCommonMsgRecive::setReleaseMap() {
    if (mapLayer_) mapLayer_->close();
    mapLayer_ = nullptr;
    scene_ = nullptr;
    map_ = {};
    lobby_ = {};
    confirmations_->clear();
}

bool GameCommonMsgRecive::isKindOfMap(unsigned low, unsigned high, bool byTemplate) const {
    // By template, low and high are the ends of a range. By kind, low is a bit mask and high is
    // ignored: 6 matches a map of kind 2 or of kind 4.
    return byTemplate ? IdRange{low, high}.contains(map_.templateId) : (map_.kind & low) != 0;
}

void GameCommonMsgRecive::setMapInfo(const MapInfo& map) {
    map_ = map;
    const bool isTown = isOn(kTownMaps);
    lobby_.isPvp = isTown && MAPID_PVP_LOBBY.contains(map.mapId);
    lobby_.isPeakPvp = isTown && map.mapId == MAPID_PEAK_LOBBY;
    // Returning here leaves the three flags below as the last town map set them, so a battle can
    // still tell which lobby it began in. The next town map sets them anew.
    if (!isTown) return;
    lobby_.isCrossServerDrill = map.mapId == MAPID_CROSS_SERVER_DRILL;
    lobby_.isSworn3v3 = MAPID_3V3_LOBBY.contains(map.mapId);
    lobby_.isTribeWar = std::ranges::any_of(MAPID_TRIBE_WAR_LOBBIES,
                                            [&](const IdRange& lobby) { return lobby.contains(map.mapId); });
}

void GameCommonMsgRecive::processMapInfo(VLDataTransStream& message) {
    const auto map = readRecord<MapInfo>(message);
    if (!map) return;
    createGameScene();
    // What was prepared for the last battle must not reach the next. There is no town before the first map,
    // so nothing outlasts a login either.
    if (!isOn(kTownMaps)) NewBattleMessage::getSingleton()->forgetPreparations();
    // Up to here isOn() speaks of the map being left, and from here on of the new one. The cleanup
    // above and the preparation below depend on that order.
    setMapInfo(*map);
    setShown(runningUINode(), true);
    VLAnimationFactory::getSingleton()->setDecodesAhead(!isOn(kTownMaps));
    if (!isOn(kTownMaps)) prepareBattle();

    // This reference of its own keeps the layer alive until launchMap() returns, even if the
    // member is cleared meanwhile.
    const engine::Ref<MapLayer> layer = mapLayer_;
    layer->launchMap(VLString(map->fileId).c_str());
    if (isOn(kChainMaps)) NewBattleMessage::getSingleton()->setLimitTime(0);
}

void GameCommonMsgRecive::playMapBackgroundMusic() const {
    stopBackgroundMusic(true);
    const VLString music = formatText("%u.mp3", map_.music);
    // Music 123 asks for 123.mp3; if there is no such file, the default track plays instead.
    playBackgroundMusic(isMusicExist(music.c_str()) ? music.c_str() : kDefaultMusic, true);
}

void GameCommonMsgRecive::setBattleTime() {
    battleStart_ = getCurTimeInMS();
}

unsigned GameCommonMsgRecive::getBattleUseTime() const {
    // The subtraction is done before the value is narrowed, so only the time passed has to fit,
    // not the clock itself.
    return static_cast<unsigned>(getCurTimeInMS() - battleStart_);
}

void GameCommonMsgRecive::processTickInfo(VLDataTransStream& message) {
    const auto clock = static_cast<std::uint32_t>(getCurTimeInMS());
    // The clock's low 32 bits travel mixed with the key. Key 12 and clock 10 give 6, and 6 mixed
    // with 12 gives 10 again.
    if (const auto tick = readRecord<Tick>(message))
        send(makeMessage(_MSG_TICK, Tick{tick->key, tick->key ^ clock, tick->echo}));
}

VLNode* GameCommonMsgRecive::getMainBtnNode() const {
    return Confirmations::getMainBtnNode();
}

void GameCommonMsgRecive::showMainScreenMailer() {
    confirmations_->showMainScreenMailer();
}

void GameCommonMsgRecive::sentBuyPower() const {
    send(makeMessage(USERINFO_BUY_TIREDNESS, std::uint8_t{0}));
}
