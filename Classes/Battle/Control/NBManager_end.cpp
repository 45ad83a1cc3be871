/*
 * Closes a battle: it shows the win banner, the lost window or the three against three results,
 * and handles the pause window and the return to the login screen. Win and loss share the finish
 * flag in NewBattleMessage, so whichever comes first shuts out the other. The win banner waits on
 * a schedule until no message box is open, while the lost window fades in step by step on another
 * schedule and accepts touches only at the end. Sets of maps decide which of these steps a battle
 * goes through.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/Results/NBWinNode.h"
#include "Battle/Results/NB_3V3_PVP_Final_ResultNode.h"
#include "Battle/Results/NB_3V3_PVP_ResultNode.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/ScriptCalls.h"
#include "Core/Sound.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleMaps.h"
#include "UI/MessageWindow.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLDragNode.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLTextBox.h"
#include "VLWindow.h"
#include "engine/Director.h"
#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

namespace {

// In the lost window.
constexpr int kLostImageTag = 1;
constexpr int kVeilTag = 11011;
constexpr int kLeaveHintTag = 11022;

// With 0.05 seconds between steps the fade takes about 2.5 seconds. The opacities in showFadeStep
// are worked out for this number: step 50 gives 2 + 5 * 50 = 252, and step 51 would no longer fit
// in a byte.
constexpr int kFadeSteps = 50;
constexpr float kFadeInterval = 0.05F;

constexpr const char* kWinMusic = "win.mp3";
constexpr const char* kLostSound = "lost.mp3";

// The server shows the result of these duels.
constexpr MapSet kNoBannerMaps = templates(MAPNEWTYPEID_TOURNAMENT) | templates(MAPNEWTYPEID_PEAK_DUEL);
// A fallen hero comes back to life.
constexpr MapSet kNoLossMaps =
    kinds(MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_CALLBOSS_MAP | MAPTYPE_BOSS_MAP | MAPTYPE_THROUGH_MAP);
// On these maps the lost window never shows its hint about leaving.
constexpr MapSet kNoLeaveHintMaps = kinds(MAPTYPE_REHEARSE_MAP | MAPTYPE_ARENA | MAPTYPE_YANWUFIELD_MAP);
// Here the win info follows once the lost window has faded in.
constexpr MapSet kAwardAfterLossMaps = kArenaMaps | kinds(MAPTYPE_REHEARSE_MAP);
constexpr MapSet kAwardAfterBossKillMaps =
    kArenaMaps | kinds(MAPTYPE_BOSS_MAP | MAPTYPE_SINGLE_TREE_MAP | MAPTYPE_TRIBE_BOSS_MAP |
                       MAPTYPE_CALLBOSS_MAP | MAPTYPE_MINI_BOSS_MAP);

void addResult(VLNode* manager, VLNode* result, int tag) {
    addWidget(manager, result, {.position = screenSize().middle(), .tag = tag});
}

// Step 0 is almost invisible, with image opacity 2 and a clear veil; step 50 gives 252 and 150.
void showFadeStep(VLNode* window, int step) {
    if (auto* image = childOf<VLImage>(window, kLostImageTag))
        image->setOpacity(static_cast<std::uint8_t>(2 + 5 * step));
    if (VLNode* veil = childOf(window, kVeilTag))
        veil->setBackgroundColor({0, 0, 0, static_cast<std::uint8_t>(3 * step)});
}

}  // namespace

void NBManager::showBattleWin(bool withOpening) {
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // The finish flag keeps a second win, or a win after a loss, from doing anything.
    if (isOn(kCallBossMaps) || battle.getIsFinishFight()) return;
    battle.setIsFinishFight(true);
    battle.setEndTime();
    // The end time is already recorded here, so chain maps have it although they show nothing.
    if (isOn(kChainMaps)) return;
    if (isOn(kNoBannerMaps)) return setGoStatus(true);

    lockScreen();
    // The newbie copy gets the HUD's return button and a script animation in place of the banner.
    if (!isOn(kinds(MAPTYPE_NEWBIE_COPY))) return createWinNode(withOpening);
    setShown(childOf(hud(), BattleHeroFace::kReturnButtonTag), true);
    callScript("OpenAnimation_OverAni");
}

void NBManager::createWinNode(bool withOpening) {
    // Kept in a field because the scheduled method takes no arguments.
    bannerHasOpening_ = withOpening;
    schedule({this, &NBManager::showAwaitedBanner});
    // The direct call shows the banner at once when no box is open, without waiting for the first
    // tick.
    showAwaitedBanner();
}

// A message box keeps the banner away until it has closed, since many battles end only after their banner.
void NBManager::showAwaitedBanner() {
    if (childOf<MessageWindow>(this, kOpenBoxTag)) return;
    // Comes before the next check, so the waiting ends even when a banner or another node under
    // the box's tag means that none is added.
    forgetAwaitedBanner();
    if (getChildByTag(kBannerTag) || getChildByTag(kOpenBoxTag)) return;
    addResult(this, NBWinNode::newBattleWinNode(bannerHasOpening_), kBannerTag);
    playBackgroundMusic(kWinMusic, false);
}

void NBManager::showKillBoss() {
    if (isOn(kinds(MAPTYPE_THROUGH_MAP))) {
        // The go flag depends on the through type, but the win is shown for each type.
        if (NewBattleMessage::getSingleton()->getThroughType() == kThroughKill) setGoStatus(true);
        showBattleWin(true);
    } else if (isOn(kCityGuardMaps)) {
        callScript("CitadelGuardBattle_refreshStatus");
        clearCityGuardClocks();
        setGoStatus(true);
    } else if (!isOn(kHundredBattlesMaps)) {
        // Maps that match none of the cases above get both the go flag and the banner; the hundred
        // battles maps get neither.
        setGoStatus(true);
        showBattleWin(true);
    }
}

// This clears the go flag, so it must come before the flag is set.
void NBManager::clearCityGuardClocks() {
    BattleHeroFace* face = hud();
    // Makes its own map check, since showBattleLost calls it whatever the map.
    if (!face || !isOn(templates(MAPNEWTYPEID_CITY_GUARD_LAST))) return;
    face->clearCountDownNode();
    face->clearReliefTroopsCountDown();
}

void NBManager::onKillBossOnComplete() {
    removeChildByTag(kBossKillTag, true);
    // Copy maps have their own ending. The other listed maps go straight to the win info, and the
    // rest only lose the boss kill node and have the hero's colour reset.
    if (isOn(kinds(MAPTYPE_COPYMAP)))
        finishCopy();
    else if (isOn(kAwardAfterBossKillMaps))
        NewBattleMessage::getSingleton()->showWinInfo();
    if (NBRole* hero = heroFighter()) hero->setColor(Palette::white());
}

void NBManager::showBattleLost() {
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // Shares the finish flag with showBattleWin, so a loss reported after a win is ignored.
    if (battle.getIsFinishFight() || isOn(kNoLossMaps)) return;
    battle.setIsFinishFight(true);
    battle.state().isLost = true;
    clearCityGuardClocks();
    setGoStatus(true);
    if (isOn(kNoBannerMaps)) return;

    lockScreen();
    if (!getChildByTag(kLostWindowTag)) addLostWindow();
    // Starting again from 0 also makes a lost window that is already open fade in afresh.
    lostFadeStep_ = 0;
    schedule({this, &NBManager::lostWindowFadeIn}, kFadeInterval);
    stopBackgroundMusic(true);
    playEffectMusic(kLostSound);
    if (!isOn(kCityGuardMaps)) Hero::getSingleton()->setBattleFailure(1);
}

void NBManager::addLostWindow() {
    VLWindow* window = addCoverWindow(this, kLostWindowTag);
    if (!window) return;
    // Touches stay off during the fade, so the player can't leave before finishLostWindow turns
    // them on.
    window->setIsTouchEnabled(false);
    window->setSelectorOnTouched({this, &NBManager::onTouchBattleLostWindow});
    const engine::Size screen = screenSize();
    // The low z order keeps the veil behind the image and the hint.
    addPlainNode(window, screen, {.anchor = kLowerLeft, .zOrder = -500, .tag = kVeilTag});
    VLLabel* hint =
        addLabel(window, languageText("str9192"), 20,
                 {.position = {screen.width / 2, 85}, .anchor = kLowerMiddle, .tag = kLeaveHintTag},
                 Palette::yellow());
    setShown(hint, false);
    addImage(window, "img/new00365.png",
             {.position = {screen.width / 2, screen.height * 2 / 3}, .tag = kLostImageTag});
    // Sets the first step now, or the image would be fully visible until the first tick.
    showFadeStep(window, 0);
}

void NBManager::lostWindowFadeIn() {
    VLNode* window = getChildByTag(kLostWindowTag);
    // Calls 1 to 50 draw steps 1 to 50, and the 51st ends the fade. The schedule is stopped even
    // if the window has gone in the meantime.
    if (++lostFadeStep_ <= kFadeSteps) return showFadeStep(window, lostFadeStep_);
    unschedule({this, &NBManager::lostWindowFadeIn});
    if (window) finishLostWindow(window);
    if (isOn(kAwardAfterLossMaps)) NewBattleMessage::getSingleton()->showWinInfo();
}

void NBManager::finishLostWindow(VLNode* window) {
    window->setIsTouchEnabled(true);
    // Darkens the veil a last time, from the 150 of step 50 to 180.
    if (VLNode* veil = window->getChildByTag(kVeilTag)) veil->setBackgroundColor({0, 0, 0, 180});
    setShown(window->getChildByTag(kLeaveHintTag), !isOn(kNoLeaveHintMaps));
}

void NBManager::onTouchBattleLostWindow(VLNode* window) {
    // A touch closes the window and asks to leave the map; the window must have finished fading
    // before it gets one.
    window->removeSelfFromParentAndCleanup();
    NewBattleMessage::getSingleton()->sendLeaveCopyMapMessage();
}

void NBManager::show3v3BattleResult(bool won) {
    if (!isOn(k3v3Maps)) return;
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // Sets the finish flag without testing it, so later calls to showBattleWin and showBattleLost
    // do nothing.
    battle.setIsFinishFight(true);
    battle.setEndTime();
    battle.setLockSkill(true);
    NBRole::setIsTeamLeader(false);
    // Uses the win banner's tag, so a banner still waiting for a message box finds the place taken
    // and is dropped.
    addResult(this, NB_3V3_PVP_ResultNode::newBattle_3V3_PVP_ResultNode(won), kBannerTag);
    if (won)
        playBackgroundMusic(kWinMusic, false);
    else
        playEffectMusic(kLostSound);
}

void NBManager::show3V3PBattleEnd(VLDataTransStream* result) {
    auto* panel = NB_3V3_PVP_Final_ResultNode::newBattle_3V3_PVP_Final_ResultNode();
    addResult(this, panel, kFinalResultTag);
    panel->ShowResultNodeInfo(result);
}

void NBManager::createEnterBackgroundWnd() {
    // Only one pause window is opened, however often this is called.
    VLWindow* window = getChildByTag(kPauseWindowTag) ? nullptr : addCoverWindow(this, kPauseWindowTag);
    if (!window) return;
    VLDragNode* panel = VLDragNode::node();
    panel->setFrameType(EnumFrameTypeRound);
    panel->setFrameVisibled(true);
    setNodeContentSize(panel, {300, 160});
    addWidget(window, panel, {.position = middleOf(window)});

    VLTextBox* text = addFixedTextBox(panel, {260, 100}, 12, {.position = middleOf(panel)});
    // The text is only for reading, so it takes no touches.
    text->setIsTouchEnabled(false);
    text->setText(languageText("str9323"));
    addBackButton(panel, {60, 36}, {this, &NBManager::onEnterForegroundBtnClick},
                  {.position = {middleOf(panel).x, 10}, .anchor = kLowerMiddle});
}

void NBManager::onEnterForegroundBtnClick() {
    removeChildByTag(kPauseWindowTag, true);
    // Undoes a pause of the director, so this button is what sets the game going again.
    engine::director()->resume();
}

void NBManager::returnLoginScreenEx() {
    showLoginScene();
    VLDataTransThread* connection = VLDataTransThread::getSingleton();
    // The connection is closed before its thread is told to stop.
    connection->getTcpClient()->close();
    connection->stop();
}
