/*
 * Runs the money tree window, which shows eight fields, the player's money, a seed counter and a
 * countdown. Sowing goes through two smaller windows: the chooser stores field, seed kind and mode
 * in members, the server is asked for details, and setSeedInfo() or setBatchInfo() then opens the
 * plant window, from which onClickPlant() sends the order. Messages from the server are read as
 * whole records before anything on screen changes. Opening and closing these windows also moves
 * the player's guide from step to step.
 */
#include "MoneyTree/MoneyTreeController.h"

#include "Activities/Api.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "MoneyTree/MoneyTreeProcessor.h"
#include "MoneyTree/PlantNode.h"
#include "MoneyTree/Seeds.h"
#include "MoneyTree/TreeNode.h"
#include "Protocol/WindowTags.h"
#include "Scenes/MapFunctions.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"
#include "UI/CountDownNode.h"
#include "UI/MoneyNode.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "VLImage.h"
#include "VLLabel.h"

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(kMoneyTreeWindow, &MoneyTreeController::newMoneyTreeController);

constexpr const char* kBackground = "1";
constexpr const char* kSowAllButton = "2";
constexpr const char* kUpgradeButton = "3";
constexpr const char* kSowAllImage = "img/img1034.png";
constexpr const char* kUpgradeImage = "img/img1035.png";
constexpr int kFieldTagBase = 2050;
constexpr int kCountDownTag = 70002;
constexpr int kPlantWindowTag = 10086;
constexpr int kCoolTimeTag = 201;
constexpr int kUpgradeFeature = 37;
constexpr int kSowAllFeature = 39;
constexpr int kGuide = 79;

// Fields count from 1.
constexpr int kFieldCount = 8;
// The order is the field number: field 3 is the third entry, at {329, 86}. The field nodes and the
// cool time markers share this table.
constexpr engine::Point kFieldPositions[kFieldCount] = {{266, 20},  {193, 35},  {329, 86},  {53, 79},
                                                        {175, 130}, {120, 148}, {257, 181}, {318, 187}};

MoneyTreeProcessor& server() {
    return *MoneyTreeProcessor::getSingleton();
}

// The flag set here is read by onPopBegan(), which decides by it whether the guide starts its step
// again.
void guideTo(int step, int dialogueStep, bool restartsOnClose = true) {
    setGuideRestartFlag(kGuide, restartsOnClose);
    showGuideStep(kGuide, step, dialogueStep);
}

CountDownNode* makeCountDown() {
    return CountDownNode::newCountDownNode(DisplayTimeType_Hour_Minute_Second, 12);
}

}  // namespace

MoneyTreeController* MoneyTreeController::open() {
    return openController<MoneyTreeController>(kMoneyTreeWindow);
}

bool MoneyTreeController::init() {
    if (!initWithLayout(kMoneyTreeWindow) || !getMapLayer()) return false;
    // The widgets and images are checked before anything is changed, so the code below can use
    // them without further tests.
    if (!find(kBackground) || !find(kSowAllButton) || !find(kUpgradeButton)) return false;
    if (!uiImagePath(kSowAllImage) || !uiImagePath(kUpgradeImage)) return false;
    VLWindow* window = getWindow();
    window->setTitle(languageText("str0159"));
    window->setFrameVisibled(false);
    // The low order puts the background behind the fields and panels that are added later.
    window->reorderChild(find(kBackground), -500);

    setVisible(kUpgradeButton, isUnLock(kUpgradeFeature));
    setTitleImage(find(kUpgradeButton), kUpgradeImage);
    onClick(kUpgradeButton, {this, &MoneyTreeController::onClickUpLevelField});
    setVisible(kSowAllButton, isUnLock(kSowAllFeature));
    setTitleImage(find(kSowAllButton), kSowAllImage);
    onClick(kSowAllButton, {this, &MoneyTreeController::onClickBatchSowSeed});

    // The tag is raised before use, so the nodes get 2051 to 2058. That matches kFieldTagBase plus
    // the field's number, by which applyFields() finds them.
    for (int tag = kFieldTagBase; const engine::Point position : kFieldPositions)
        addWidget(window, TreeNode::newTreeNode(),
                  {.position = position, .anchor = kLowerLeft, .tag = ++tag});
    money_ = MoneyNode::newMoneyNode(5, 200, 16);
    addWidget(window, money_.get(), {.position = {90, 290}, .anchor = kLowerLeft});
    updateMoney();
    addSeedPanel();
    return true;
}

void MoneyTreeController::addSeedPanel() {
    const engine::Callback<VLButton*> buySeed{this, &MoneyTreeController::onClickBuyMoneySeed};
    VLDragNode* panel = makeFramedPanel({}, EnumFrameTypeListNormal);
    VLButton* plus = VLButton::button();
    setTitleImage(plus, "img/img1039.png");
    plus->setSelectorOnButtonClicked(buySeed);
    addWidget(panel, plus, {.position = {3, 1}, .anchor = kLowerLeft});
    seedLabel_ = addLabel(panel, languageText("str0160"), 12, {.position = {20, 1}, .anchor = kLowerLeft});
    // The 25 covers the margins around both parts: a label 60 wide and a plus 14 wide make a panel
    // of 99.
    setNodeContentSize(
        panel, {getNodeContentSize(seedLabel_.get()).width + getNodeContentSize(plus).width + 25, 16});

    // The panel is low, so an unseen button takes taps above and below it too.
    VLButton* cover = VLButton::button();
    cover->setContentSize(panel->getContentSize());
    cover->setTouchRectScale(1, 2);
    cover->setSelectorOnButtonClicked(buySeed);
    panel->addChild(cover);
    addWidget(getWindow(), panel, {.position = {300, 290}, .anchor = kLowerLeft});
}

void MoneyTreeController::updateMoney() {
    if (money_) money_->refreshMoney();
}

void MoneyTreeController::fillField(Stream& message) {
    applyFields(message, &TreeNode::setData);
}

// Differs from fillField() in that the nodes get an update instead of a first filling, and the
// money is shown afresh. After a failed read the money is left alone.
void MoneyTreeController::upDateField(Stream& message) {
    applyFields(message, &TreeNode::setUpdate);
    if (!message.hasFailed()) updateMoney();
}

// Both kinds of message have the same layout, so the caller passes the TreeNode method to use. The
// list is read completely first; if that fails, label, countdown and fields stay as they were.
void MoneyTreeController::applyFields(Stream& message, void (TreeNode::*apply)(const __FieldInfo__&)) {
    const auto list = readRecord<FieldList>(message);
    if (!list) return;
    if (seedLabel_) seedLabel_->setText((VLString(languageText("str0161")) + list->seedCount).c_str());
    startCountDown(list->seconds);
    // A plot whose number has no node is skipped.
    for (const __FieldInfo__& field : list->plots)
        if (auto* node = childOf<TreeNode>(getWindow(), kFieldTagBase + field.index)) (node->*apply)(field);
}

// A countdown that is still there gets the new time, so repeated messages do not pile up nodes.
// Once it has run out, onTimeCountEnd() removes it, and the next message makes a new one.
void MoneyTreeController::startCountDown(unsigned seconds) {
    auto* countDown = childOf<CountDownNode>(getWindow(), kCountDownTag);
    if (!countDown) {
        countDown = makeCountDown();
        countDown->setColor(Palette::black());
        countDown->setTimeoutSelector({this, &MoneyTreeController::onTimeCountEnd});
        addWidget(getWindow(), countDown,
                  {.position = {380, 290}, .anchor = kLowerLeft, .tag = kCountDownTag});
    }
    countDown->setTime(seconds, 1);
}

void MoneyTreeController::onTimeCountEnd() {
    getWindow()->removeChildByTag(kCountDownTag, true);
}

void MoneyTreeController::setCoolTime(unsigned char field, unsigned char seconds) {
    const char* rest = uiImagePath("img/btn4090.png");
    const char* pressed = uiImagePath("img/btn4091.png");
    // The range test guards the table access below, which uses field - 1: field 0 would read
    // before its start and field 9 past its end.
    if (field < 1 || field > kFieldCount || !rest || !pressed) return;
    VLImage* marker =
        addImage(find(kBackground), "img/img1029.png",
                 {.position = kFieldPositions[field - 1], .anchor = kLowerLeft, .tag = kCoolTimeTag});
    if (!marker) return;
    const engine::Size size = getNodeContentSize(marker);
    CountDownNode* countDown = makeCountDown();
    countDown->setTime(seconds, 1);
    // Half of the middle is a quarter of the size: on a marker of 80 by 40 the countdown sits at
    // {20, 10}.
    addWidget(marker, countDown, {.position = size.middle() * 0.5F});
    VLButton* button = VLButton::button();
    button->setBackgroundImage(rest);
    button->setSelectedImage(pressed);
    addWidget(marker, button, {.position = {size.width, 0}, .anchor = kLowerLeft});
}

void MoneyTreeController::addPlantWindow(PlantNode* window) {
    // plantWindow() finds the window by this tag, so that later data goes into it instead of
    // opening a second one.
    window->setTag(kPlantWindowTag);
    addCentered(getWindow(), window);
}

void MoneyTreeController::showChosePlant(unsigned char field, bool batch) {
    const engine::Size size = sizeInPoints({240, 160});
    SmallWindow* chooser =
        SmallWindow::newSmallWindow(static_cast<unsigned>(size.width), static_cast<unsigned>(size.height));
    if (!chooser) return;
    // Stored because onClickChose() receives nothing but the button. A batch goes to all fields,
    // so there the field number plays no part in the request.
    selectedField_ = field;
    sowsAll_ = batch;
    chooser->setEnterSelector({this, &MoneyTreeController::beanWndEnter2});
    chooser->setReturnSelector({this, &MoneyTreeController::beanWndExit2});
    chooser->setTitle(languageText("str0162"));
    chooser->setIsExitBtnVisible(false);
    const engine::Callback<VLButton*> chosen{this, &MoneyTreeController::onClickChose};
    // The button's tag is the seed kind itself; onClickChose() reads it back.
    addButton(chooser, "img/img1032.png", chosen,
              {.position = {25, 30}, .anchor = kLowerLeft, .tag = kMoneySeed});
    addButton(chooser, "img/img1033.png", chosen,
              {.position = {130, 30}, .anchor = kLowerLeft, .tag = kExperienceSeed});
    addCentered(getWindow(), chooser);
}

void MoneyTreeController::onClickChose(VLNode* button) {
    seedKind_ = static_cast<unsigned char>(button->getTag());
    if (sowsAll_)
        server().sendOpenBatchWnd(seedKind_);
    else
        server().sendRequestSeedInfo(selectedField_, seedKind_);
    // The button's parent is the chooser, so this closes it. It comes after the tag has been read,
    // because the button goes with its parent.
    button->getParent()->removeFromParentAndCleanup(true);
}

PlantNode* MoneyTreeController::plantWindow() const {
    return childOf<PlantNode>(getWindow(), kPlantWindowTag);
}

// An open plant window is filled again; otherwise one is made from the kind and field chosen last.
void MoneyTreeController::setSeedInfo(Stream& message) {
    const auto seed = readRecord<__SeedInfo__>(message);
    if (!seed) return;
    PlantNode* window =
        plantWindow() ? plantWindow() : PlantNode::newPlantNode(seedKind_, selectedField_, false);
    if (!window) return;
    window->setEnterSelector({this, &MoneyTreeController::beanWndEnter1});
    window->setReturnSelector({this, &MoneyTreeController::beanWndExit1});
    window->setSeedInfo(*seed);
    // A window without a parent has just been made. It is added after it has its data, so it does
    // not appear empty.
    if (!window->getParent()) addPlantWindow(window);
}

// Works like setSeedInfo() but makes the window in batch mode and sets no guide callbacks.
void MoneyTreeController::setBatchInfo(Stream& message) {
    const auto batch = readRecord<__BatchSeedInfo__>(message);
    if (!batch) return;
    PlantNode* window =
        plantWindow() ? plantWindow() : PlantNode::newPlantNode(seedKind_, selectedField_, true);
    if (!window) return;
    window->setBatchInfo(*batch);
    if (!window->getParent()) addPlantWindow(window);
}

// A batch order carries no field number, while a single one uses the field stored by
// showChosePlant().
void MoneyTreeController::onClickPlant(unsigned int partner, bool batch) {
    if (batch)
        server().sendBatchSowSeed(partner, seedKind_);
    else
        server().sendSowSeed(partner, selectedField_, seedKind_);
}

void MoneyTreeController::onClickHarvest(VLNode* node) {
    if (node) playEffectOnce(*node, kBurst);
    server().sendHarvest(1);
}

void MoneyTreeController::onClickUpLevelField() {
    server().sendUplevelField();
}

void MoneyTreeController::onClickBuyMoneySeed() {
    server().sendBuySeed();
}

void MoneyTreeController::onPushEnded() {
    guideTo(4, 3);
}

void MoneyTreeController::beanWndEnter2() {
    guideTo(5, 4);
}

// Leaving the chooser takes the guide back to the step that onPushEnded() showed.
void MoneyTreeController::beanWndExit2() {
    guideTo(4, 3);
}

void MoneyTreeController::beanWndEnter1() {
    guideTo(7, 5);
}

// Clears the restart flag, so closing the main window after this ends in step -1 rather than a
// repeat. Showing another step through guideTo() sets the flag again.
void MoneyTreeController::beanWndExit1() {
    guideTo(8, 6, false);
}

// The server is told first. The flag then tells whether the guide was left midway, in which case
// its step starts again.
void MoneyTreeController::onPopBegan() {
    send(makeMessage(MoneyTreeCommand::Close));
    if (getGuideRestartFlag(kGuide))
        restartGuideStep(kGuide);
    else
        showGuideStep(kGuide, -1, 0);
}
