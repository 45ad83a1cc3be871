/*
 * Adds the auto-fight and leave buttons and handles what follows a tap on them. Leaving goes
 * through a question: the map decides its text, askToLeave() opens it, and onReturnBtnClick()
 * tells the server only after a yes. Auto-fight is switched on by onAutoFightAiBtnClick() and off
 * by onCancleAutoAiBtnClick(). These two keep the AI, the button's image, the prompt and the flag
 * in NewBattleMessage in step, so a change to one of them usually needs its counterpart in the
 * other.
 */
#include "Battle/Hud/BattleHeroFace.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/AppInfo.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/VLJoystick.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLLabel.h"
#include "VLWindow.h"
#include "vlengine/VLMainScene.h"

using namespace VLEngine;

namespace {

constexpr const char* kLeaveSummonedBossKey = "strzjh00161";
constexpr const char* kLeaveGuildBossKey = "strzjh00160";

constexpr const char* kAutoFightOffImage = "blood/new00724.png";
constexpr const char* kAutoFightOnImage = "blood/new00725.png";

constexpr MapSet kNoAutoFightMaps =
    kArenaMaps | kEscortOrTreasureMaps | kPetPvpMaps | k3v3Maps |
    kinds(MAPTYPE_DUEL | MAPTYPE_NEWBIE_COPY | MAPTYPE_INNER_DEMON_MAP | MAPTYPE_SYN_CAMPAIGN_WAR |
          MAPTYPE_PVP_WAR_MAP | MAPTYPE_SCRIPTED_DUEL);
// Live duels lose the button only in the one-sided layout, and camp wars only in the two-sided
// one.
constexpr MapSet kNoAutoFightOneSidedMaps = kNoAutoFightMaps | kLiveDuelMaps;
constexpr MapSet kNoAutoFightTwoSidedMaps = kNoAutoFightMaps | kCampWarMaps;

// Maps where the leave button is hidden. The one-sided layout adds camp wars and the newbie copy.
constexpr MapSet kNoReturnMaps = kLiveDuelMaps | kPetPvpMaps | k3v3Maps | kinds(MAPTYPE_SYN_CAMPAIGN_WAR);
constexpr MapSet kNoReturnOneSidedMaps = kNoReturnMaps | kCampWarMaps | kinds(MAPTYPE_NEWBIE_COPY);

const char* chainQuestion() {
    // A script knows the current type, so the text can be chosen only when the question is asked,
    // not in the constant table.
    return callScript("Through_getCurThroughType") == kThroughKill ? "str9351" : "str9222";
}

// The question before the player leaves a battle: its language key, or the function that chooses one.
struct LeaveQuestion {
    MapSet maps;
    // A row without a key must have chooseKey, because leaveQuestion() calls it unchecked.
    const char* key = nullptr;
    const char* (*chooseKey)() = nullptr;
};

// The first row that fits is asked.
constexpr LeaveQuestion kLeaveQuestions[] = {
    {kinds(MAPTYPE_DUEL), "str3123"},
    {kinds(MAPTYPE_YANWUFIELD_MAP) | templates(MAPNEWTYPEID_SNATCH) | templates(MAPNEWTYPEID_LOOT),
     "str9258"},
    {kinds(MAPTYPE_ARENA), "str3115"},
    {kinds(MAPTYPE_SINGLE_TREE_MAP), "str3118"},
    {kWorldBossMaps, "str3119"},
    {kinds(MAPTYPE_TRIBE_BOSS_MAP), "str3120"},
    {kinds(MAPTYPE_INNER_DEMON_MAP), "str3126"},
    {kinds(MAPTYPE_FATTY_MAP), "str3127"},
    {kinds(MAPTYPE_THROUGH_MAP), nullptr, chainQuestion},
    {kinds(MAPTYPE_YIQIDQFIELD_MAP), "str9752"},
    {kinds(MAPTYPE_ESCORT_MAP), "str9232"},
    {kinds(MAPTYPE_ESCORT_MAP_1), "str9234"},
    {kinds(MAPTYPE_MIBAO_BATTLE_MAP), "str30220"},
    {kinds(MAPTYPE_PVP_WAR_MAP | MAPTYPE_SCRIPTED_DUEL), "str9291"},
    {kCallBossMaps, kLeaveSummonedBossKey},
    {kinds(MAPTYPE_MINI_BOSS_MAP), "str3510"},
    {kCampWarMaps, "str9740"},
    {kCityGuardMaps, "stryf000372"},
    {kHundredBattlesMaps, "strbzsc0012"},
};

// The table goes first, and a map that fits several rows gets the earliest one. The hero's map
// type is looked at only when no row fits: 2 gives "str3121", 3 gives "str3122" and any other
// value "str3086".
const char* leaveQuestion() {
    for (const LeaveQuestion& question : kLeaveQuestions)
        if (isOn(question.maps)) return question.key ? question.key : question.chooseKey();
    // Scripts tell the hero which kind of copy he is in.
    constexpr int kEliteCopy = 2;
    constexpr int kTeamCopy = 3;
    switch (Hero::getSingleton()->getNowMapType()) {
        case kEliteCopy:
            return "str3121";
        case kTeamCopy:
            return "str3122";
        default:
            return "str3086";
    }
}

// In this distributor's build, the button switches auto-fight on and off without a prompt.
bool autoFightButtonToggles() {
    return hasBuildTag("_WERMAT");
}

}  // namespace

bool BattleHeroFace::addButtons(bool twoSided, float portraitHeight) {
    const float top = screenSize().height;
    // Both must hold: the battle allows the button and the map isn't excluded for this layout. A
    // failure to add it doesn't stop the HUD from being built, unlike a missing leave button.
    if (NewBattleMessage::getSingleton()->IsShowAutoFightBtn() &&
        !isOn(twoSided ? kNoAutoFightTwoSidedMaps : kNoAutoFightOneSidedMaps)) {
        addButton(this, kAutoFightOffImage, {this, &BattleHeroFace::onAutoFightAiBtnClick},
                  {.position = {163, top - 44}, .anchor = kLowerLeft, .tag = kAutoFightButtonTag});
        // Starts hidden; a later setAutoAiBtnVisible(true) brings it up.
        setAutoAiBtnVisible(false);
    }

    // Hangs from the portrait's lower edge, 2 points up into it. It is created on maps without
    // leaving too, and just hidden there.
    VLButton* leave = addButton(
        this, "img/new00572.pn", {this, &BattleHeroFace::onIsReturnBtnClick},
        {.position = {-2, top - portraitHeight + 2}, .anchor = kUpperLeft, .tag = kReturnButtonTag});
    if (!leave) return false;
    leave->setTitle(languageText("str9219"), getDefaultFontName(), getFontSize(15));
    leave->setIsVisible(!isOn(twoSided ? kNoReturnMaps : kNoReturnOneSidedMaps));
    return true;
}

void BattleHeroFace::askToLeave(const char* questionKey) {
    // The window is remembered so that closeLeaveQuestion() can take it back. When none opens, the
    // old reference stays.
    if (auto* question = showConfirmationWindow(languageText(questionKey), WIN_YES_NO,
                                                {this, &BattleHeroFace::onReturnBtnClick}))
        leaveQuestion_ = question;
}

void BattleHeroFace::closeLeaveQuestion() {
    if (leaveQuestion_) leaveQuestion_->removeSelfFromParentAndCleanup();
}

void BattleHeroFace::onIsReturnBtnClick() {
    askToLeave(leaveQuestion());
}

// Asks on two kinds of map and does nothing on others. For the tribe boss its text differs from
// the one in kLeaveQuestions.
void BattleHeroFace::onIsNewReturnBtnClick() {
    if (isOn(kCallBossMaps))
        askToLeave(kLeaveSummonedBossKey);
    else if (isOn(kinds(MAPTYPE_TRIBE_BOSS_MAP)))
        askToLeave(kLeaveGuildBossKey);
}

void BattleHeroFace::onReturnBtnClick(VLNode* question) {
    // Any other answer leaves the battle as it is.
    if (question->getTag() != MessageWindow::kYes) return;
    NewBattleMessage::getSingleton()->sendLeaveCopyMapMessage();
    callScript("GuidePoint_AddChCount");
}

void BattleHeroFace::setAutoAiBtnVisible(bool visible) {
    setShown(getChildByTag(kAutoFightButtonTag), visible);
}

void BattleHeroFace::onAutoFightAiBtnClick(VLNode* button) {
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // An open prompt means auto-fight is already on; without this check a second prompt would be
    // put over the first.
    if (getChildByTag(kAutoFightPromptTag)) return;
    // This build has no prompt to tell by, so the flag decides whether the tap means off.
    if (autoFightButtonToggles() && battle.getAllAutoFight()) return onCancleAutoAiBtnClick();

    // The AI starts before the button is checked, so a caller without a button still gets it.
    CArenaUserAi::getSingleton()->setIsStartAutoAi(true);
    // The joystick is a sibling of this node, so it is looked up in the parent. Clearing it drops
    // the input it holds as the AI takes over.
    if (auto* joystick = childOf<VLJoystick>(getParent(), NBManager::kJoystickTag)) joystick->clearData();

    auto* pressed = dynamic_cast<VLButton*>(button);
    const char* image = uiImagePath(kAutoFightOnImage);
    // Everything the rest needs is checked before anything is changed, so the image, the prompt
    // and the flag aren't left half switched.
    if (!pressed || !image || !hasPromptFrame()) return;
    pressed->setBackgroundImage(image);
    if (!autoFightButtonToggles()) addAutoFightPrompt(pressed);
    battle.setAllAutoFight(true);
}

// A tap on the prompt, or where the auto-fight button is, switches auto-fight off. All else is covered.
void BattleHeroFace::addAutoFightPrompt(VLNode* button) {
    VLWindow* window = addCoverWindow(this, kAutoFightPromptTag);
    if (!window) return;
    const engine::Callback<VLButton*> cancel{this, &BattleHeroFace::onCancleAutoAiBtnClick};
    // A quarter of the screen's width and a sixth of its height: 120 by about 53 on a screen of
    // 480 by 320.
    const engine::Size area{screenSize().width / 4, screenSize().height / 6};
    VLNode* panel = addPromptPanel(window);
    VLButton* prompt = addBareButton(panel, area, cancel, {.position = middleOf(panel)});
    VLLabel* title =
        addLabel(prompt, languageText("str6205"), 15,
                 {.position = {area.width / 2, area.height * 3 / 5}, .tag = 1}, Palette::yellow());
    addLabel(title, languageText("str9202"), 12,
             {.position = {middleOf(title).x, -2}, .anchor = kUpperMiddle, .tag = 2});
    // The cover window lies over the real button, so a bare one of the same size takes its taps.
    // The anchor must match the one in addButtons(), or the two would not line up.
    addBareButton(window, getNodeContentSize(button), cancel,
                  {.position = getNodePostion(button), .anchor = kLowerLeft});
}

void BattleHeroFace::onCancleAutoAiBtnClick() {
    // Ends the movement under way, so the hero doesn't walk on after auto-fight ends. Without a
    // hero fighter the rest is still switched off.
    if (NBRole* hero = heroFighter()) {
        Hero::getSingleton()->setIsKeyboard(false);
        hero->stopMove();
    }
    CArenaUserAi::getSingleton()->setIsStartAutoAi(false);
    // Does nothing when there is no prompt, as in the build where the button toggles.
    removeChildByTag(kAutoFightPromptTag, true);
    auto* button = childOf<VLButton>(this, kAutoFightButtonTag);
    // A missing button or image just skips the picture; the flag below is cleared in any case.
    if (const char* image = button ? uiImagePath(kAutoFightOffImage) : nullptr)
        button->setBackgroundImage(image);
    NewBattleMessage::getSingleton()->setAllAutoFight(false);
}

// Takes the first player off the map. No button is wired to it.
void BattleHeroFace::onLostBattleBtnClick() {
    // Stops at the first player, even when he has no map to be taken from. Returning right after
    // the removal also means the loop doesn't go on over roles that the removal may have changed.
    for (const engine::Ref<NBRole>& role : battleRoles()) {
        if (!role->getInfo().isPlayer()) continue;
        if (VLMainScene* map = role->getMainScene()) map->removeElement(role);
        return;
    }
}
