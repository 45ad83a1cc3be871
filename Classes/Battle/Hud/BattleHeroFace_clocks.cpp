/*
 * Draws and runs the countdown clocks of the battle: the waiting time and the time limit, the
 * revive time, military aid and relief troops. A clock's create method shows the first reading and
 * calls startClock, which schedules a tick once a second. The tick asks its CountDownClock for the
 * seconds left and redraws the line, or at zero removes it, unschedules itself and lets the battle
 * go on. The waiting time and the time limit share one clock, tag and tick, told apart by
 * clocks_.isWaiting.
 */
#include "Battle/Hud/BattleHeroFace.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "UI/FrameWindow.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"

using namespace VLEngine;

namespace {

constexpr int kReviveZOrder = 100;
constexpr int kWaitingWindowZOrder = 103;
// Above the waiting window, so the reading stays visible over the window and its strip.
constexpr int kClockZOrder = 104;
// In the waiting window.
constexpr int kStripTag = 2998;
constexpr int kLeaveButtonTag = 2999;

constexpr float kClockFontSize = 20;
// One cell of the digit strip and one position of the clock: the digit 7 is cut at x = 7 * 15.9 =
// 111.3, and five positions are 79.5 wide.
constexpr engine::Size kDigitSize{15.9F, 20};
constexpr int kColonPosition = 2;
constexpr int kPositionCount = 5;

// The banner of a bout takes the clock's usual place.
constexpr MapSet kLowClockMaps = k3v3Maps | kPetBoutMaps;
constexpr MapSet kLeaveWhileWaitingMaps = kinds(MAPTYPE_CALLBOSS_MAP | MAPTYPE_TRIBE_BOSS_MAP);

// Minutes and seconds, as "02:05"; whole hours are dropped. Each digit's tag is its position. Null without
// the image of the digits.
VLNode* getCountDownImage(unsigned seconds) {
    constexpr const char* kDigits = "img/img7099.png";
    // Checked before anything is built, so a missing image gives the caller null and not an empty
    // clock.
    if (!uiImagePath(kDigits)) return nullptr;
    VLNode* clock = VLNode::node();
    setNodeContentSize(clock, {kPositionCount * kDigitSize.width, kDigitSize.height});
    const auto addDigit = [&](int position, unsigned digit) {
        addImagePart(clock, kDigits, {{static_cast<float>(digit) * kDigitSize.width, 0}, kDigitSize},
                     {.position = {static_cast<float>(position) * kDigitSize.width, 0},
                      .anchor = kLowerLeft,
                      .tag = position});
    };
    // 3725 seconds are 62 minutes, and 62 % 60 leaves 2. The remaining 5 seconds make it "02:05".
    const unsigned minutes = seconds / 60 % 60;
    addDigit(0, minutes / 10);
    addDigit(1, minutes % 10);
    addDigit(3, seconds % 60 / 10);
    // No % 60 is needed first, since 60 is a multiple of 10 and the last digit is the same either
    // way.
    addDigit(4, seconds % 10);
    addImage(clock, "img/new00595.png",
             {.position = {kColonPosition * kDigitSize.width + 5, 3}, .anchor = kLowerLeft});
    return clock;
}

// The language keys of the texts on both sides of a clock, each of which may be null.
struct Caption {
    const char* before = nullptr;
    const char* after = nullptr;
    engine::Color color = Palette::white();
};

// Shows the clock in a line with its caption, in place of the child that has the placement's tag.
void showClock(VLNode* hud, unsigned seconds, const Caption& caption, const Placement& placement) {
    // The old line goes before the digits are built, so without their image no clock is left under
    // this tag, and code that looks for the tag finds none.
    hud->removeChildByTag(placement.tag, true);
    VLNode* digits = getCountDownImage(seconds);
    if (!digits) return;
    VLNode* line = VLNode::node();
    Placement next{.anchor = kLowerLeft};
    // Moves next to the right by the width of the text just added. A null key adds nothing and
    // takes no room.
    const auto addText = [&](const char* key) {
        if (key)
            next.position.x +=
                getNodeContentSize(addLabel(line, languageText(key), kClockFontSize, next, caption.color))
                    .width;
    };
    addText(caption.before);
    addWidget(line, digits, next);
    next.position.x += getNodeContentSize(digits).width;
    addText(caption.after);
    // The total width is known only now. Texts 40 and 30 wide around the digits make 40 + 79.5 +
    // 30 = 149.5, which lets the placement's anchor centre the line as a whole.
    setNodeContentSize(line, {next.position.x, kDigitSize.height});
    addWidget(hud, line, placement);
}

// Heights count from the bottom of the screen, so the distance is subtracted: 60 below the top of
// a screen 480 high is y = 420.
engine::Point belowTop(float distance, float rightOfMiddle = 0) {
    const auto [width, height] = screenSize();
    return {width / 2 + rightOfMiddle, height - distance};
}

// A missing hero counts as down, so after a false result the caller may use heroFighter() without
// a null check of its own.
bool isHeroDown() {
    const NBRole* hero = heroFighter();
    return !hero || hero->getStatus() == StatusDead;
}

}  // namespace

void BattleHeroFace::startClock(CountDownClock& clock, unsigned seconds, void (BattleHeroFace::*tick)()) {
    clock.start(seconds);
    // Starting a clock that already runs must not leave two ticks, so the former one is dropped
    // first.
    unschedule({this, tick});
    schedule({this, tick}, 1);
}

// The waiting time and the revive clock share this window, which keeps the player from the controls. Null
// when it is open already.
VLNode* BattleHeroFace::addCountDownWindow(int zOrder) {
    // The tag serves as the sign that the window is open. Callers put their content only into a
    // new window, so a second call adds nothing twice.
    FrameWindow* window = getChildByTag(kCountDownWindowTag) ? nullptr : FrameWindow::frameWnd();
    if (!window) return nullptr;
    window->setFrameVisibled(false);
    window->setOutSpaceClickClose(false);
    window->setContentSize(getContentSize());
    addChild(window, zOrder, kCountDownWindowTag);
    return window;
}

void BattleHeroFace::addWaitingWindow() {
    VLNode* window = addCountDownWindow(kWaitingWindowZOrder);
    // On maps outside this set the window stays bare: it only covers the HUD, with no strip and no
    // way to leave.
    if (!window || !isOn(kLeaveWhileWaitingMaps)) return;
    addPlainNode(window, {330, 40}, {.position = middleOf(window), .tag = kStripTag}, {0, 0, 0, 230});

    // Looked up before the button is made, so there is no button without its pressed look.
    const char* pressed = uiImagePath("kernal/close-selected.png");
    if (!pressed) return;
    VLButton* leave =
        addButton(window, "kernal/close-normal.png", {this, &BattleHeroFace::onIsNewReturnBtnClick},
                  {.position = {2, screenSize().height - 30}, .anchor = kUpperLeft, .tag = kLeaveButtonTag});
    if (!leave) return;
    leave->setSelectedImage(pressed);
    setNodeContentSize(leave, {80, 40});
}

// The mode is used twice: any value but kTimeLimit opens the waiting window, and a value above
// zero selects the waiting caption. isWaiting must be set before showTime, which reads it for the
// caption and the place.
void BattleHeroFace::creatCountDownNode(unsigned seconds, int mode) {
    if (mode != kTimeLimit) addWaitingWindow();
    clocks_.isWaiting = mode > 0;
    showTime(seconds);
    startClock(clocks_.battle, seconds, &BattleHeroFace::onCountDown);
}

void BattleHeroFace::showTime(unsigned seconds) {
    Placement placement{.position = middleOf(this), .zOrder = kClockZOrder, .tag = kCountDownTag};
    if (clocks_.isWaiting) return showClock(this, seconds, {"str6252", "str6253"}, placement);
    // 2.3 * 20 = 46 below the top on the maps with a banner, and 1.2 * 20 = 24 elsewhere.
    placement.position = belowTop((isOn(kLowClockMaps) ? 2.3F : 1.2F) * kDigitSize.height, 5);
    placement.anchor = kLowerMiddle;
    showClock(this, seconds, {}, placement);
    showThroughNotice();
}

// Says what the time limit of a chain's map is for.
void BattleHeroFace::showThroughNotice() {
    const int type = NewBattleMessage::getSingleton()->getThroughType();
    // Runs with each redraw of the time limit, so a notice that is already there is kept.
    if ((type != kThroughKill && type != kThroughSurvive) || getChildByTag(kThroughNoticeTag)) return;
    VLLabel* notice = addLabel(this, languageText(type == kThroughKill ? "str9230" : "str9231"),
                               kClockFontSize, {.anchor = kLowerMiddle, .tag = kThroughNoticeTag});
    // The place depends on the notice's own height, known only once it exists: a text 24 high ends
    // up 1.2 * (20 + 24) = 52.8 below the top.
    setNodePostion(notice, belowTop(1.2F * (kDigitSize.height + getNodeContentSize(notice).height), 5));
}

void BattleHeroFace::setImageByIndex(int position, int digit) {
    constexpr const char* kDigits = "img/new00074.png";
    constexpr engine::Size kSize{20, 24};
    VLNode* clock = getChildByTag(kCountDownTag);
    const bool isDigitPosition = position >= 0 && position < kPositionCount && position != kColonPosition;
    // All checks come before the removal below, so a refused call leaves the clock as it was.
    if (!clock || !isDigitPosition || digit < 0 || digit > 9 || !uiImagePath(kDigits)) return;
    clock->removeChildByTag(position, true);
    addImagePart(clock, kDigits, {{static_cast<float>(digit) * kSize.width, 0}, kSize},
                 {.position = {static_cast<float>(position) * kSize.width, kSize.height},
                  .anchor = kLowerLeft,
                  .tag = position});
}

// Stops only the tick. The last reading stays on the screen until someone removes it.
void BattleHeroFace::storCountDownNode() {
    unschedule({this, &BattleHeroFace::onCountDown});
}

// Gives a visible clock a new time. The next tick draws it; a tick that was stopped is not
// scheduled again here.
void BattleHeroFace::resetCountDownNode(unsigned seconds) {
    if (getChildByTag(kCountDownTag)) clocks_.battle.start(seconds);
}

// Ends the waiting by hand and begins the battle at once. Unlike endCountDown, it leaves the
// stored leave and limit times alone and starts no time limit itself.
void BattleHeroFace::clearCountDownNode() {
    removeChildByTag(kCountDownTag, true);
    removeChildByTag(kCountDownWindowTag, true);
    storCountDownNode();
    beginBattle(1);
}

void BattleHeroFace::onCountDown() {
    // While the hero is down on this map, the reading stands still and the end of the time is not
    // handled.
    if (isOn(kinds(MAPTYPE_THROUGH_MAP)) && isHeroDown()) return;
    const unsigned seconds = clocks_.battle.secondsLeft();
    // The flag of the boss cuts the waiting short even with seconds left.
    if (seconds > 0 && !NewBattleMessage::getSingleton()->getBossBeginBattle())
        showTime(seconds);
    else
        endCountDown();
}

// The end of a waiting time begins the battle, and then starts its time limit.
void BattleHeroFace::endCountDown() {
    constexpr const char* kCityGuardOverKey = "stryf000373";
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    for (const int tag : {kCountDownTag, kCountDownWindowTag, kThroughNoticeTag}) removeChildByTag(tag, true);
    // A leave time above zero means that a waiting time has ended. It is set to zero so that the
    // next end takes the other branch: with a limit of 300, the first end starts a clock of 300
    // seconds, and the second sets the limit to 0 and starts none.
    if (battle.getBossLeaveTime() > 0) {
        battle.setBossLeaveTime(0);
        beginBattle(isOn(kCallBossMaps) ? 1 : 0);
    } else {
        if (isOn(kinds(MAPTYPE_FATTY_MAP)))
            battle.showWinInfo();
        else if (isOn(kCityGuardMaps))
            battle.setShowWinInfo(languageText(kCityGuardOverKey));
        battle.setLimitTime(0);
    }
    // Must come before creatCountDownNode, which schedules the same tick; the other way round, the
    // new clock would be stopped at once.
    storCountDownNode();
    if (battle.getLimitTime() > 0) creatCountDownNode(battle.getLimitTime(), kTimeLimit);
    // If the flag stayed set, the first tick of the new time limit would end it.
    battle.setBossBeginBattle(false);
}

void BattleHeroFace::createBattleReviveCountDownNode(unsigned seconds) {
    // The window lies at order 0, below the red text at 100. If the waiting window is open
    // already, no second one is added and its background is left alone.
    if (VLNode* window = addCountDownWindow(0)) window->setBackgroundColor({0, 0, 0, 220});
    showReviveTime(seconds);
    startClock(clocks_.revive, seconds, &BattleHeroFace::onReviveCountDown);
}

void BattleHeroFace::showReviveTime(unsigned seconds) {
    showClock(this, seconds, {"str6206", "str6207", Palette::red()},
              {.position = middleOf(this), .zOrder = kReviveZOrder, .tag = kReviveCountDownTag});
}

void BattleHeroFace::onReviveCountDown() {
    if (const unsigned seconds = clocks_.revive.secondsLeft())
        showReviveTime(seconds);
    else
        claerReviveCountDown();
}

// Serves the tick at zero and can also be called to end the revive time early. The shared window
// tag is removed whichever clock opened the window.
void BattleHeroFace::claerReviveCountDown() {
    removeChildByTag(kReviveCountDownTag, true);
    removeChildByTag(kCountDownWindowTag, true);
    NewBattleMessage::getSingleton()->setReviveTime(0);
    unschedule({this, &BattleHeroFace::onReviveCountDown});
    beginBattle(1);
}

// Opens no window, so the clock only sits at the top of the screen while the fight goes on.
void BattleHeroFace::createMilitaryAidCountDownNode(unsigned seconds) {
    showMilitaryAidTime(seconds);
    startClock(clocks_.militaryAid, seconds, &BattleHeroFace::onMilitaryAidCountDown);
}

void BattleHeroFace::showMilitaryAidTime(unsigned seconds) {
    showClock(this, seconds, {"stryf000217"},
              {.position = belowTop(isOn(kCityGuardMaps) ? 95 : 60),
               .zOrder = kClockZOrder,
               .tag = kAidCountDownTag});
}

void BattleHeroFace::onMilitaryAidCountDown() {
    const unsigned seconds = clocks_.militaryAid.secondsLeft();
    // The aid ends with its time or with the hero, whichever comes first. isHeroDown goes before
    // IsAlive because it rules out a missing hero.
    if (seconds > 0 && !isHeroDown() && heroFighter()->IsAlive()) return showMilitaryAidTime(seconds);
    clearMilitaryAidCountDown();
    // The aid is reverted only when the tick ends it; clearMilitaryAidCountDown alone just takes
    // the clock away.
    if (NBManager* manager = battleManager()) manager->militaryAidRevert();
}

void BattleHeroFace::clearMilitaryAidCountDown() {
    removeChildByTag(kAidCountDownTag, true);
    unschedule({this, &BattleHeroFace::onMilitaryAidCountDown});
}

void BattleHeroFace::createReliefTroopsCountDownNode(unsigned seconds) {
    showReliefTroopsTime(seconds);
    startClock(clocks_.reliefTroops, seconds, &BattleHeroFace::onReliefTroopsCountDown);
}

void BattleHeroFace::showReliefTroopsTime(unsigned seconds) {
    showClock(this, seconds, {"stryf000355", "stryf000360"},
              {.position = belowTop(120), .zOrder = kClockZOrder, .tag = kReliefCountDownTag});
}

void BattleHeroFace::onReliefTroopsCountDown() {
    if (const unsigned seconds = clocks_.reliefTroops.secondsLeft()) return showReliefTroopsTime(seconds);
    removeChildByTag(kReliefCountDownTag, true);
    unschedule({this, &BattleHeroFace::onReliefTroopsCountDown});
    // Only a clock that runs out calls in the troops; clearReliefTroopsCountDown drops the clock
    // and begins the battle without this call.
    NewBattleMessage::getSingleton()->startReliefTroops();
}

void BattleHeroFace::clearReliefTroopsCountDown() {
    removeChildByTag(kReliefCountDownTag, true);
    unschedule({this, &BattleHeroFace::onReliefTroopsCountDown});
    beginBattle(1);
}
