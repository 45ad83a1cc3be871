// Loading a map, and setting it up as a town or a battle.

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/FloatingEffects.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Bridge/StartSteps.h"
#include "Chat/Api.h"
#include "Core/FormatText.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Core/Sound.h"
#include "Core/Upcalls.h"
#include "MapObjects/Hero.h"
#include "MapObjects/LookList.h"
#include "Protocol/WindowTags.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/GameScene.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/MainInterface.h"
#include "Scenes/MapLayer.h"
#include "Scenes/SceneEffectManager.h"
#include "Scenes/VLJoystick.h"
#include "UI/Messages.h"
#include "VLActivityIndicator.h"
#include "VLButton.h"
#include "engine/Director.h"
#include "engine/TextInput.h"
#include "vlengine/VLDataTransThread.h"
#include "vlengine/VLMessageCenter.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace {

constexpr float kWalkReportSeconds = 1;
constexpr int kNoBarrier = 1024;  // cells, beyond every map
constexpr unsigned kTapMarker = 1034;
constexpr int kSoulJadeWindow = 4201;

// Windows from which a battle starts. A load closes them, and in the next town a script opens them again.
constexpr struct {
    // The key under which windowsToReopen_ remembers a closed window until setUpTown looks it up.
    int tag;
    const char* script;
} kReopenedWindows[] = {{4435, "DuelTemple_sendHeroData"},
                        {1012, "ArenaController_openWnd"},
                        {6030, "Through_sendOpenWndInfoEx"}};

// While a map loads, the player can touch nothing, and the chat holds its messages back.
void setLoading(bool loading) {
    // Whatever calls this with true must be followed by a call with false, or touches stay off.
    // launchMap turns loading on; didFinishLaunching, didLaunchingError and close() turn it off.
    engine::director()->touches().setTouchesOn(!loading);
    ChatProcessor::getSingleton()->setLoadingMapIng(loading);
    VLActivityIndicator::getSingleton()->setShowAble(!loading);
    endWaiting();
}

}  // namespace

// The file is looked up before anything is cleared, so a missing map leaves the elements in place
// and returns false. For the fileId "1012" the path is "common/map/1012.tmx".
bool MapLayer::launchMap(const char* fileId) {
    const VLString name = formatText("common/map/%s.tmx", fileId);
    const VLString* file = VLPath::getResourceFile(nullptr, name.c_str());
    if (!file) {
        setLoading(false);
        VLDataTransThread::getSingleton()->stop();
        returnMainMenu(name + " is missing");
        return false;
    }

    if (isInGame()) callScript("loadMapBegin");
    reportOnce(StartStep::MapLoadBegan);
    // This takes the hero off the layer too; didFinishLaunching adds him again once the new map is
    // there.
    clearData();

    Hero& hero = *Hero::getSingleton();
    if (isOn(kTownMaps)) {
        hero.clearHorsesAndWingsCount();
        hero.setCanMove(true);  // The server places him while the town still loads.
        NewBattleMessage::getSingleton()->clearPlotDialogue();
    } else {
        hero.clearAllAnimation();
        if (MainInterface* screen = isInGame() ? getMainInterface() : nullptr)
            screen->removeAllChildrenWithCleanup(true);
    }
    hero.setCanNotPassPX(kNoBarrier);
    hero.setAutoWork(false);

    // Has to come before the base class starts the load, because didFinishLaunching and
    // didLaunchingError switch it off again.
    setLoading(true);
    closeWindowsForLoad();
    NewBattleMessage::getSingleton()->setMapLoadFinish(false);
    setHaveDynMask(true);
    return VLMainScene::launchMap(file->c_str());
}

// Only windows that are open now are remembered. A tag stays in the set through further loads
// until a town takes it out, so a window closed for one battle still reopens if a second battle
// follows directly.
void MapLayer::closeWindowsForLoad() {
    for (const auto& window : kReopenedWindows) {
        if (!isWindControllerExistence(window.tag)) continue;
        removeWindowCtrlByTag(window.tag);
        windowsToReopen_.insert(window.tag);
    }
    // Closed without being remembered, so setUpTown doesn't bring it back.
    removeWindowCtrlByTag(kSoulJadeWindow);
}

void MapLayer::didLaunchingError(const char* text) {
    // A load that was under way when close() ran can still report here; the player has left by
    // then and gets no message.
    if (isClosed_) return;
    setLoading(false);
    reportMissingFile(text);
    showMessage(text, kNullImgTyp);
}

// Shared by launchMap and close(). The battle is taken down before the elements go. Both weak
// pointers are reset by hand, so they read as null at once, even if something else still holds the
// node.
void MapLayer::clearData() {
    if (NBManager* manager = getNewBattleManager()) {
        if (VLJoystick* joystick = manager->joystick()) joystick->resetData();
        manager->clearData();
        manager->removeFromParentAndCleanup(true);
    }
    battleManager_ = nullptr;

    clearBattle();

    removeAllElements();
    removeFloatingEffects(*this);
    tapMarker_ = nullptr;
    // Remains false during the whole load, until didFinishLaunching sets it for a town.
    inUse_ = false;
}

void MapLayer::close() {
    // Set first, so that a load finishing or failing from here on returns at once from its
    // callback.
    isClosed_ = true;
    VLMessageCenter::getSingleton()->unregistCommandForTarget(this);
    unscheduleAll();
    clearData();
    Hero::getSingleton()->cancelAutoFindRoad();
    // A dropped load never reaches the call in didFinishLaunching, so touches would stay off
    // without this one.
    setLoading(false);
    // setUpBattle turns the button sounds off and setUpTown turns them on again; a player who
    // leaves from a battle doesn't pass through setUpTown.
    if (getEffectMusicEnable()) VLButton::setMusicEnable(true);
}

void MapLayer::didFinishLaunching() {
    if (isClosed_) return;
    GameCommonMsgRecive& receiver = *GameCommonMsgRecive::getSingleton();
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    const bool isTown = isOn(kTownMaps);

    setAnchorPoint(Hero::getSingleton()->getPosition());
    schedule({this, &MapLayer::upDate}, kWalkReportSeconds);
    addElement(Hero::getSingleton());
    inUse_ = isTown;
    if (!isTown) SceneEffectManager::getSingleton()->createMapCut(0);
    placeElementsAgain();

    setLoading(false);
    receiver.playMapBackgroundMusic();
    receiver.runGameScene();
    if (isTown)
        setUpTown();
    else
        setUpBattle();

    if (LoginLogic::getSingleton()->isBackFromGame()) callScript("FirstLoginVeiw_isFirstLogon");
    ChatProcessor::getSingleton()->clearGMScrollMSG();
    // After the first load the login scene still runs, so messages wait until the game scene enters.
    if (isInGame())
        ChatProcessor::getSingleton()->starShowMessage();
    else
        ChatProcessor::getSingleton()->setLoadingMapIng(true);
    // Counterpart of the false in launchMap. It follows the set-up, so the battle messages see a
    // finished map only when the town or battle is ready, and it precedes the loadMapEnd script.
    battle.setMapLoadFinish(true);
    callScript("loadMapEnd");
    if (battle.getCheckMD5()) showChangeFileConfirmationWin();
    reportOnce(StartStep::MapLoaded);
}

// The hero has just joined the map, so placing him again also moves the view to him.
void MapLayer::placeElementsAgain() {
    const bool isPeakDuel = isOn(templates(MAPNEWTYPEID_PEAK_DUEL));
    // Loops over a copy, which stays valid should placing an element change the layer's own list.
    for (const auto& element : std::vector(arrayOfElement()->getVector())) {
        element->setPosition(element->getPosition());
        // In this duel a fighter's depth follows his y: one standing at y = 300 gets a z position
        // of 300.
        if (isPeakDuel && element->getFlag() == RoleTypeFighter)
            static_cast<NBRole&>(*element).setPosZ(element->getPosition().y);
    }
}

void MapLayer::setUpTown() {
    const engine::Ref<Hero> hero = Hero::getSingleton();
    // Null until the hero's record has come, in which case his rank and saber looks are left
    // alone.
    if (const __SRV_USER_INFO__* info = hero->getHeroInfo()) {
        hero->setAniByCapacityRank(info->nFightCapacityRank);
        hero->showDragonSaber(info->nAdvanceLev);
    }
    if (isInGame()) callScript("showUnlockMainBtn");
    callScript("MainInterface_hideBtnOnCutMap");
    // getBatter() still tells whether the hero comes from a battle, so it must be read before
    // setBatter(false) below. A team member who merely changes towns doesn't get the team window.
    if ((hero->iSATeamLeader() || hero->isATeamMember()) && hero->getBatter())
        callScript("BattleTeam_openBattleTeamWnd");
    hero->setBatter(false);
    if (getEffectMusicEnable()) VLButton::setMusicEnable(true);

    hero->setIsVisibled(true);
    hero->setCanMove(true);
    hero->upDataStatus();
    hero->continueRouteInTown();
    setAcceptTouches(true);
    if (VLNode* routeEffect = isInGame() ? runningUINode()->getChildByTag(hero->getID()) : nullptr)
        routeEffect->setIsVisible(false);

    // erase returns how many tags it removed, so each script runs once per closed window. If 1012
    // was closed for the load, erase gives 1 and ArenaController_openWnd runs; in the next town it
    // gives 0.
    for (const auto& window : kReopenedWindows)
        if (windowsToReopen_.erase(window.tag) > 0) callScript(window.script);
    GameCommonMsgRecive::getSingleton()->showMainScreenMailer();
    NewBattleMessage::getSingleton()->setCurDaZhaoCool(0);
    CArenaUserAi::getSingleton()->setIsStartAutoAi(false);

    tapMarker_ = makeAnimation(kTapMarker, kTapMarker, EnumFrameAnchorFoot);
    addElement(tapMarker_.get());
    setGuideAniShow(false);
}

// Much of this is undone elsewhere: setUpTown shows the hero, lets him move and accepts touches
// again, and clearData removes the manager.
void MapLayer::setUpBattle() {
    Hero& hero = *Hero::getSingleton();
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    hero.setBatter(true);
    if (getEffectMusicEnable()) VLButton::setMusicEnable(false);
    battle.sendActionBeginMessage();
    battle.sendAutoAiInfo();

    hero.setIsVisibled(false);
    hero.setCanMove(false);
    setAcceptTouches(false);
    if (!gameScene()) return;
    gameScene()->getUINode()->setIsVisible(false);
    // The keyboard's field is hidden now, and its window may have moved the scene up.
    engine::director()->textInput().end();

    NBManager* manager = NBManager::node();
    // The pointer is weak; the game scene owns the manager as its child, not this layer. That is
    // why clearData has to detach it explicitly instead of relying on removeAllElements.
    battleManager_ = manager;
    gameScene()->addChild(manager, 0, kBattleTag);
    battle.setUpController(*manager);
}
