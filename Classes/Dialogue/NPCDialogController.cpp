/*
 * Turns the dialogue held by NPCDialogProcess into a window and sends the tapped row back to it.
 * init prepares the layout and then calls setDialogInfo, which createNpcDlg also calls when the
 * window is already open, so every refresh rebuilds all rows from the stored data. A row carries
 * nothing but a tag, and the process turns that tag back into an option. While rows are being
 * built, a script is asked whether the row deserves a guide arrow.
 */
#include "Dialogue/NPCDialogController.h"

#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Dialogue/NPCDialogProcess.h"
#include "Protocol/HeroRecords.h"
#include "Protocol/WindowTags.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/ActionNode.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "UI/ParsedNode.h"
#include "VLImage.h"

using namespace VLEngine;

namespace {

const ControllerFactory::Window kWindow(kNpcDialogWindow, &NPCDialogController::newNPCDialogController);

constexpr const char* kPanel = "200";
constexpr const char* kPortrait = "200-3";
constexpr const char* kTitle = "200-4";
constexpr const char* kText = "200-5";
constexpr const char* kOptions = "200-6";
constexpr int kMaxGuidedLevel = 27;

// Without a hero record the player counts as a beginner. Level 27 still does, level 28 doesn't.
bool isBeginner() {
    return !heroInfo() || heroInfo()->ucLevel <= kMaxGuidedLevel;
}

// The script answers through the shared nID slot of LuaReCall. The slot is cleared again after
// reading, so that the 11 can't pass for the answer to a later question.
bool scriptWantsArrow() {
    constexpr int kWantsArrow = 11;
    LuaReCall::getSingleton()->setnID(0);  // the answer when no script gives one
    callScript("isDelGuide");
    const int answer = LuaReCall::getSingleton()->getnID();
    LuaReCall::getSingleton()->setnID(0);
    return answer == kWantsArrow;
}

// The quest tracker of the main screen has an arrow of its own, which would compete with the dialogue's.
void removeTrackerArrow() {
    VLNode* tracker = findWidget(runningUINode(), "5918-5932-1007");
    VLNode* arrow = findWidget(tracker, "1000");
    VLNode* glow = findWidget(tracker, "2000");
    // Removes both parts or neither.
    if (!arrow || !glow) return;
    arrow->removeSelfFromParentAndCleanup();
    glow->removeSelfFromParentAndCleanup();
}

// The arrow's right edge rests on the left edge of the text, halfway up: for words 30 high, at (0,
// 15). The image hangs in an ActionNode, so the swing moves picture and label together.
void addGuideArrow(VLNode& words) {
    VLImage* arrow = VLImage::imageWithFile(uiImagePath("img/new00447.png"));
    if (!arrow) return;
    arrow->setScale(1, 0.9F);
    addLabel(arrow, languageText("str0436"), 13, {.position = middleOf(arrow) - engine::Point{10, 0}},
             Palette::red());
    const engine::Point rest{0, words.getContentSize().height / 2};
    ActionNode* swing = ActionNode::newActionNode();
    swing->setContentSize(arrow->getContentSize());
    swing->setAnchorPoint(kMiddleRight);
    swing->setPosition(rest);
    swing->moveToRetuen(rest, rest - setPoint({4, 0}), 0.2F, true);
    swing->addChild(arrow);
    words.addChild(swing, 100);
}

void addRow(VLListBox& list, const NpcDialogElement& option, int tag) {
    constexpr engine::Size kSize{405, 50};
    VLDragNode* row = makeFramedPanel(kSize, EnumFrameTypeTip3);
    row->setFrameVisibled(false);
    VLDragNode* plate = makeFramedPanel({300, kSize.height}, EnumFrameTypeTip3);
    addWidget(row, plate, {.position = {kSize.width, 0}, .anchor = kLowerRight});
    VLNode* words = getItemTextNode(option.text.c_str());
    addWidget(plate, words, {.position = {6, kSize.height / 2}, .anchor = kMiddleLeft});
    list.addItem(row);
    row->setTag(tag);

    // The script may look at the row.
    if (!scriptWantsArrow() || !isBeginner() || option.second == 0) return;
    removeTrackerArrow();
    addGuideArrow(*words);
    addCentered(plate, VLImage::imageWithFile(uiImagePath("img/new00700.png")));
}

// Takes the height in layout units and keeps x, which is already scaled: with a vertical scale of
// 2, a height of 184 becomes 368.
void moveToHeight(VLNode* widget, float y) {
    if (widget) widget->setPosition(widget->getPosition().x, y * uiScale().y);
}

}  // namespace

bool NPCDialogController::init() {
    if (!initWithLayout(kNpcDialogWindow)) return false;
    VLWindow* window = getWindow();
    window->setBackgroundColor(Palette::windowRed());
    window->setFrameVisibled(false);
    // The window grows before the panel is placed, because the panel is centred on the new width.
    // At scale 1 a layout 480 wide becomes 550, and the panel's middle goes to 275.
    const engine::Size size{window->getContentSize().width + 70 * uiScale().x,
                            window->getContentSize().height};
    window->setContentSize(size);
    if (VLNode* panel = find(kPanel)) {
        setPanelFrame(panel, EnumFrameTypeLine);
        panel->setAnchorPoint(kLowerMiddle);
        panel->setPosition(size.width / 2, panel->getPosition().y);
    }
    setImage("200-2", "2.0/main/new00949.png");
    setPanelFrame(find("200-1"), EnumFrameTypeTip3);
    setPanelFrame(find("200-7"), EnumFrameTypeTip3);
    setDialogInfo();
    return true;
}

void NPCDialogController::setDialogInfo() {
    const engine::Ref<NPCDialogController> alive(this);  // each row asks a script
    const NPCDialogProcess* dialog = NPCDialogProcess::getSingleton();
    setImage(kPortrait, (VLString("PlotPhoto/") + dialog->getLookFace() + ".png").c_str());
    setVisible(kPortrait, true);
    setText(kTitle, dialog->getNpcDlgTitle());
    moveToHeight(find(kTitle), 184);
    // This is a copy, so a script that changes the dialogue while rows are being added can't upset
    // the loop below.
    const std::vector<NpcDialogElement> options = dialog->getNpcDlgElement();
    setText(kText, dialog->getNpcDlgText());

    const engine::Ref<VLListBox> list = find<VLListBox>(kOptions);
    if (!list) return;
    list->removeAllItems();
    list->setDelegate(this);
    // The tag advances for shown options only. Shown, hidden, shown gives the tags 5 and 6, and
    // getNpcDlgElementInfo skips hidden options in the same way, so 6 leads to the third option.
    for (int tag = NPCDialogProcess::kFirstRowTag; const NpcDialogElement& option : options)
        if (option.kind == NpcDialogElement::kShown) addRow(*list, option, tag++);
    if (!options.empty()) list->setIsTouchEnabled(true);
    list->setAnchorPoint(kUpperLeft);
    moveToHeight(list, 115);
}

void NPCDialogController::onPushEnded() {
    if (VLNode* list = find(kOptions)) list->setIsTouchEnabled(true);
}

void NPCDialogController::onPopBegan() {
    if (isBeginner()) callScript("GuidePoint_topGuide");
}

// The lock comes before the handler, which may refresh this window in the same call. setDialogInfo
// then unlocks the list for the new rows; locking afterwards would leave them dead.
void NPCDialogController::onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned index) {
    if (!isWindControllerExistence(kNpcDialogWindow) || !list->getIsTouchEnabled()) return;
    list->setIsTouchEnabled(false);
    NPCDialogProcess::getSingleton()->onTaskLinkClicked(item);
}
