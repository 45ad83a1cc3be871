/*
 * Builds the assistant's daily page from two layouts, one with the player's figures and award, the
 * other with the task list. Both panels are made in init, and the refresh methods later fill them
 * from server replies. Each reply is read completely before a widget changes, so one that breaks
 * off leaves the page as it was. Task rows carry the task id as their tag, which links updates and
 * button clicks to their task.
 */
#include "Activities/DailyTaskNode.h"

#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "DesignUnits.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "UI/ParsedNode.h"
#include "VLListBox.h"
#include "VLTextBox.h"

using namespace VLEngine;

namespace {

constexpr int kPlayerLayout = 301;
constexpr int kTaskLayout = 302;
constexpr const char* kPanelTitle = "1";
constexpr const char* kAwardText = "16";
constexpr const char* kAwardButton = "17";
// Widget names belong to one layout: "2" is the list in the task layout, but a different widget in
// the player layout.
constexpr const char* kTaskList = "2";
constexpr int kDescriptionTag = 1;
constexpr int kButtonTag = 2;
constexpr int kVisitFriendsTask = 13;

VLNode* addPanel(VLNode& page, int layout, const Placement& placement) {
    VLNode* panel = loadLayout(kAssistantWindow, layout);
    if (!panel) return nullptr;
    setPanelFrame(panel, EnumFrameTypeRound);
    panel->setIsTouchEnabled(false);
    setLabelColor(findWidget(panel, kPanelTitle), Palette::orange());
    addWidget(&page, panel, placement);
    return panel;
}

void addDescription(VLNode& row, const st_Daily_Task_Info& task, float x) {
    addWidget(&row, getItemTextNode(task.description.c_str()),
              {.position = {x, 16}, .anchor = kLowerLeft, .tag = kDescriptionTag});
}

void updateRow(VLNode& row, const st_Daily_Task_Info& task) {
    // The old description has to go first, because the new one gets the same tag and a later
    // update must find only one.
    row.removeChildByTag(kDescriptionTag, true);
    addDescription(row, task, 0);
    VLNode* button = row.getChildByTag(kButtonTag);
    setTitleText(button, task.caption.c_str(), 15, Palette::white());
    setShown(button, task.state != st_Daily_Task_Info::kFinished);
}

}  // namespace

bool DailyTaskNode::init() {
    // The order matters: the panels are added to this node, so it is initialised first, and the
    // first failure skips the rest.
    return VLNode::init() && createPlayerInfoNode() && createTaskInfoNode();
}

bool DailyTaskNode::createPlayerInfoNode() {
    VLNode* panel = addPanel(*this, kPlayerLayout, {.position = {15, 15}, .anchor = kLowerLeft});
    if (!panel) return false;
    playerPanel_ = panel;
    stretchHorizontally(findWidget(panel, "2"), 0.85F);
    for (const char* caption : {"3", "4", "5", "6", "7", "8"})
        setLabelColor(findWidget(panel, caption), Palette::lightYellow());
    if (auto* award = findWidget<VLTextBox>(panel, kAwardText)) award->setScrollVertical(false);
    // Text and button stay hidden until refreshAwardInfo has an award to show.
    setVisible(panel, kAwardText, false);
    setVisible(panel, kAwardButton, false);
    onClick(panel, kAwardButton, {this, &DailyTaskNode::onClickGetAward});
    return true;
}

bool DailyTaskNode::createTaskInfoNode() {
    // The anchor is the lower right corner, so 465 is where the panel ends, not where it begins.
    taskPanel_ = addPanel(*this, kTaskLayout, {.position = {465, 15}, .anchor = kLowerRight});
    return taskPanel_.get() != nullptr;
}

void DailyTaskNode::refreshPlayerInfoNode(VLDataTransStream& message) {
    const auto figures = readRecord<DailyFigures>(message);
    if (!figures) return;
    VLNode* panel = playerPanel_.get();
    setText(panel, "9", figures->first);
    setText(panel, "10", figures->amounts[0]);
    setText(panel, "11", figures->amounts[1]);
    setText(panel, "12", figures->amounts[2]);
    // With 3 done of 10 the label reads "3/10".
    setText(panel, "13", VLString(figures->done) + "/" + figures->total);
    setText(panel, "14", figures->last);
}

void DailyTaskNode::refreshAwardInfo(VLDataTransStream& message) {
    const auto award = readRecord<DailyAward>(message);
    if (!award) return;
    VLNode* panel = playerPanel_.get();
    setVisible(panel, kAwardText, true);
    setText(panel, kAwardText, award->text);
    // The text appears for any state, but the button only follows states up to kTaken: it is
    // hidden for kTaken and shown for those below. A higher state leaves it as it is.
    if (award->state <= DailyAward::kTaken)
        setVisible(panel, kAwardButton, award->state != DailyAward::kTaken);
}

void DailyTaskNode::refreshTaskInfoNode(VLDataTransStream& message) {
    const engine::Ref<VLListBox> list = findWidget<VLListBox>(taskPanel_.get(), kTaskList);
    const auto header = readRecord<DailyTaskHeader>(message);
    // The count comes from the message, so it is checked against what the message can hold before
    // it sizes the vector.
    if (!list || !header || !message.canHold(header->count, 1)) return;
    std::vector<st_Daily_Task_Info> tasks(header->count);
    for (st_Daily_Task_Info& task : tasks)
        if (!readFields(message, task)) return;

    for (const st_Daily_Task_Info& task : tasks) {
        VLNode* row = list->getChildByTag(task.id);
        // A listed task changes only in kUpdate mode, and an unlisted one is added only in kAdd
        // mode. The other two combinations do nothing, so repeating an add reply creates no second
        // row.
        if (row && header->mode == DailyTaskHeader::kUpdate) updateRow(*row, task);
        if (row || header->mode != DailyTaskHeader::kAdd) continue;
        row = makeRow(task, getNodeContentSize(list).width);
        list->addItem(row);
        row->setTag(task.id);
    }
}

VLNode* DailyTaskNode::makeRow(const st_Daily_Task_Info& task, float width) {
    constexpr float kHeight = 40;
    VLNode* row = makeFramedPanel({width, kHeight}, EnumFrameTypeListNormal);
    addDescription(*row, task, 5);
    VLButton* button =
        makeTextButton(task.caption.c_str(), 15, {60, 26}, {this, &DailyTaskNode::onClickButton});
    button->setIsVisible(task.state != st_Daily_Task_Info::kFinished);
    // The button ends 5 units before the row does: in a row 440 wide its right side is at 435, at
    // half the height, 20.
    addWidget(row, button, {.position = {width - 5, kHeight / 2}, .anchor = kMiddleRight, .tag = kButtonTag});
    return row;
}

void DailyTaskNode::onClickButton(VLNode* button) {
    // The button must sit directly in its row, whose tag is the task id.
    const std::int32_t taskId = button->getParent()->getTag();
    request(makeMessage(USERINFO_USE_EVERYDAY, std::uint8_t{0}, taskId));
    // For this one task the scripts also open a window, after the request has gone out.
    if (taskId == kVisitFriendsTask) callScript("showFriendWnd");
}

void DailyTaskNode::onClickGetAward() {
    // The button is not hidden here. It changes when the reply with the same sub-command reaches
    // refreshAwardInfo.
    request(makeMessage(USERINFO_INTERIM_AWARD));
}
