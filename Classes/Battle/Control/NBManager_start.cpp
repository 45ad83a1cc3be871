/*
 * Brings a battle from its start window to the release of the fighters. creatCountDownNode chooses
 * between a countdown, a waiting prompt and an immediate release. The countdown ends in
 * onCountDownTimerOut; the prompt waits for beginFight, whose pulsing image ends in
 * updataBeginFight. Each way passes through releaseFighters. The window under kStartWindowTag
 * tells the methods which stage is on, and startPhase_ counts first the prompt's dots and then the
 * pulses.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Battle.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleCountdown.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/FormatText.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "UI/Palette.h"
#include "VLLabel.h"
#include "VLWindow.h"

using namespace VLEngine;

namespace {

// In the start window.
constexpr int kPromptTag = 1;  // of the panel, and of its label
constexpr int kFightImageTag = 2;

constexpr int kMaxDots = 3;
// Phases 0 to 4 make five ticks, with the image at 1, 1.5, 2, 2.5 and 3 times its size.
constexpr int kLastPulse = 4;
constexpr unsigned kBoutSeconds = 90;
constexpr unsigned kCityGuardSeconds = 60;
constexpr int kGoEffect = 1003;

// The hero fights by himself from the start.
constexpr MapSet kAutoAiMaps = kEscortOrTreasureMaps | kinds(MAPTYPE_INNER_DEMON_MAP | MAPTYPE_SCRIPTED_DUEL);

VLString waitingText(int dots) {
    const auto dot = [&](int index) { return index < dots ? languageText("str9296") : " "; };
    // The text gets three arguments at any count: waitingText(1) passes one dot and two spaces.
    return formatText(languageText("str9378"), dot(0), dot(1), dot(2));
}

void startAutoAi() {
    if (isOn(kAutoAiMaps)) CArenaUserAi::getSingleton()->setIsStartAutoAi(true);
}

}  // namespace

void NBManager::creatCountDownNode() {
    if (isOn(kinds(MAPTYPE_NEWBIE_COPY))) return;
    showPowerDownMarks();
    // Waiting needs both a hand duel map and the script's answer of 1; otherwise the plain
    // countdown runs.
    if (!isOn(kHandDuelMaps) || callScript("ArenaUserAi_PvpFight") != 1) return showCountDown();
    // The permission may be there already, because beginFight stores it when it finds no start
    // window.
    if (!NewBattleMessage::getSingleton()->getPvpCanFight()) return showWaitingPrompt();
    // Stops a pulse that may be running, which would otherwise release the fighters a second time.
    unschedule({this, &NBManager::updataBeginFight});
    releaseFighters();
}

// A weakening pet marks the side that its owner fights against.
void NBManager::showPowerDownMarks() {
    // Starts from a clean state, so that marks of an earlier call don't stay on.
    hidePowerDownMarks();
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    if (!battle.isPvpMilitaryAid()) return;
    for (const auto& [owner, weakening] : battle.talents().weakenings) {
        if (owner == heroId())
            setPlayerPowerDown(true);
        else
            setHeroPowerDown(true);
    }
}

void NBManager::hidePowerDownMarks() {
    setHeroPowerDown(false);
    setPlayerPowerDown(false);
}

void NBManager::showCountDown() {
    // A window that is already up keeps its countdown; a second one would end the start twice.
    if (getChildByTag(kStartWindowTag)) return;
    addCountDown(addCoverWindow(this, kStartWindowTag));
    // The HUD's buttons stay within reach.
    if (BattleHeroFace* face = hud()) reorderChild(face, 0);
}

void NBManager::addCountDown(VLNode* window) {
    // Without a window there is nothing to wait for, so the battle starts at once instead of
    // never.
    if (!window) return onCountDownTimerOut();
    BattleCountdown* countdown = BattleCountdown::newBattleCountdown();
    countdown->setTimerOut({this, &NBManager::onCountDownTimerOut});
    addWidget(window, countdown, {.position = middleOf(window)});
    countdown->starCountdown();
}

void NBManager::releaseFighters() {
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    battle.setBeginTime();
    // The checks for this tag let a new start window open only after the old one is gone.
    removeChildByTag(kStartWindowTag, true);
    battle.startDelayTime();
}

void NBManager::onCountDownTimerOut() {
    releaseFighters();
    removeChildByTag(kStartBannerTag, true);
    if (BattleHeroFace* face = hud()) face->removeCopyName();
    hidePowerDownMarks();
    startAutoAi();
    if (isOn(kinds(MAPTYPE_SWORN_COPY))) callScript("Sworn_friends_pve1_CountDown");
    // Bouts start their own clock here, which is why setAllTime leaves these maps out.
    if (isOn(k3v3Maps)) beginBout();
    if (isOn(kCityGuardMaps)) {
        creatBossCountDownNode(kCityGuardSeconds, BattleHeroFace::kTimeLimit);
        NewBattleMessage::getSingleton()->startReliefTroops();
    }
}

void NBManager::beginBout() {
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    battle.setLockSkill(false);
    // The last bout may have ended while a buff locked the skills.
    if (!battle.getLockSkill()) clearLockSkillAll();
    creatBossCountDownNode(kBoutSeconds, BattleHeroFace::kTimeLimit);
    // The leader's client also casts companions' skills for others, see isCastHere in
    // BeautySkillManager.
    if (battle.GetSelfCamp() == kCamp1 && battle.GetSameCampPlayerID() == heroId())
        NBRole::setIsTeamLeader(true);

    // Nothing calls beginBattle() here, which starts these ticks on other maps.
    if (GameCommonMsgRecive::getSingleton()->getIsSworn_friends_pvpTribeWarMap()) startBuffAndTalentTimers();
}

void NBManager::showWaitingPrompt() {
    // Checking the frame first means that no empty window is left behind, and beginFight then only
    // stores the permission.
    if (getChildByTag(kStartWindowTag) || !hasPromptFrame()) return;
    VLWindow* window = addCoverWindow(this, kStartWindowTag);
    if (!window) return;
    VLNode* panel = addPromptPanel(window, kPromptTag);
    addLabel(panel, waitingText(0).c_str(), 15, {.position = middleOf(panel), .tag = kPromptTag},
             Palette::yellow());
    // The label starts without dots, so the first tick shows one.
    startPhase_ = 0;
    schedule({this, &NBManager::pvpBeforeBeginFight}, 0.5F);
}

void NBManager::pvpBeforeBeginFight() {
    auto* label = childOf<VLLabel>(childOf(getChildByTag(kStartWindowTag), kPromptTag), kPromptTag);
    if (!label) return;
    // Runs through 0, 1, 2, 3 and back: after three dots, (3 + 1) % 4 clears them.
    startPhase_ = (startPhase_ + 1) % (kMaxDots + 1);
    label->setText(waitingText(startPhase_).c_str());
}

void NBManager::beginFight() {
    VLNode* window = getChildByTag(kStartWindowTag);
    // The prompt isn't up, so the permission is kept for creatCountDownNode to read.
    if (!window) return NewBattleMessage::getSingleton()->setPvpCanFight(true);
    // Takes out the prompt but keeps the window, which still covers the screen and marks the start
    // as unfinished.
    window->removeAllChildrenWithCleanup(true);
    addImage(window, BattleCountdown::kFightImage, {.position = middleOf(window), .tag = kFightImageTag});
    // The counter may hold up to 3 from the dots; left so, the image would begin at 2.5 times its
    // size and skip most pulses.
    startPhase_ = 0;
    unschedule({this, &NBManager::pvpBeforeBeginFight});
    schedule({this, &NBManager::updataBeginFight}, 0.1F);
    hidePowerDownMarks();
}

void NBManager::updataBeginFight() {
    VLNode* window = getChildByTag(kStartWindowTag);
    if (VLNode* image = childOf(window, kFightImageTag))
        image->setScale(1 + 0.5F * static_cast<float>(startPhase_));
    // The phase is compared before it is raised, so the fighters go on the fifth tick, about half
    // a second after beginFight. If the window has vanished, they go at once.
    if (window && startPhase_++ < kLastPulse) return;
    unschedule({this, &NBManager::updataBeginFight});
    releaseFighters();
    startAutoAi();
}

void NBManager::setAllTime(int beginMode) {
    if (isOn(k3v3Maps)) return;
    const NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // While the boss is still to leave, only the waiting clock runs and beginBattle isn't called.
    if (battle.getBossLeaveTime() > 0) {
        creatBossCountDownNode(battle.getBossLeaveTime(), BattleHeroFace::kWaitingTime);
    } else {
        if (battle.getLimitTime() > 0)
            creatBossCountDownNode(battle.getLimitTime(), BattleHeroFace::kTimeLimit);
        beginBattle(beginMode);
    }
    // Independent of the choice above: the revive clock can run beside either of the others.
    if (battle.getReviveTime() > 0) createBattleReviveCountDownNode(battle.getReviveTime());
}

void NBManager::showGoAnimation() {
    setGoStatus(true);
    playEffectOnce(this, kGoEffect, kGoAnimationTag, 10, {this, &NBManager::goAniOnComplete});
}
