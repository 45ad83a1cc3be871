/*
 * Makes message boxes, questions and tips and hangs them on the node that is on show. Most
 * functions first look up that parent, the UI node or the battle's, and give up when there is
 * none. newMessage() sets up a box in the order that MessageWindow needs. Open questions and tips
 * are known by their tags alone, so these calls keep no list of them.
 */
#include "UI/Messages.h"

#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Protocol/MapSet.h"
#include "Protocol/WindowTags.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "UI/TextParser.h"
#include "VLBaseScene.h"
#include "VLLabel.h"
#include "VLScrollTip.h"
#include "engine/Director.h"
#include "engine/TextInput.h"

using VLEngine::VLBaseScene;
using VLEngine::VLNode;
using VLEngine::VLScrollTip;

namespace {

// presentTip() adds each tip under this tag, so that the next call can remove it and openTip() can
// find it.
constexpr int kTipTag = 888888;

MessageWindow* newMessage(const char* text, int windowType, int imageType,
                          const MessageWindow::Callback& answered, int seconds = 0) {
    auto* box = engine::make<MessageWindow>();
    // The order matters. setWindowType() starts the count-down of WIN_AUTO_CLOSE from these
    // seconds, and setContent() builds the text and icon once, from the type and image set before
    // it.
    box->setAutoCloseTimeSimple(seconds);
    box->setWindowType(windowType);
    box->setImgType(imageType);
    box->setContent(text);
    box->setReturnSelector(answered);
    return box;
}

void addOnTop(VLNode* parent, VLNode* window) {
    parent->addChild(window, VLNode::kTopZOrder);
}

// Returns the battle's controller, or null when no battle is shown.
VLNode* battleOnScene() {
    VLBaseScene* scene = VLBaseScene::getRunningScene();
    return childOf<VLNode>(scene, kBattleTag);
}

bool isBattleMap() {
    // Whatever isn't a town map counts as a battle map, whether or not a battle is on show, so
    // callers still test the battle's node for null.
    return !isOn(kTownMaps);
}

MessageWindow* showInBattle(const char* text, int windowType, const MessageWindow::Callback& answered,
                            int seconds = 0) {
    VLNode* battle = battleOnScene();
    // Without a battle no box is made and the callback never runs. The null returned is the only
    // sign of it.
    if (!battle) return nullptr;
    MessageWindow* box = newMessage(text, windowType, kNullImgTyp, answered, seconds);
    addOnTop(battle, box);
    return box;
}

}  // namespace

void showMessage(const char* text, int imageType) {
    showMessage(text, WIN_AUTO_CLOSE, imageType);
}

void showMessage(const char* text, int windowType, int imageType) {
    if (VLNode* ui = runningUINode()) addOnTop(ui, newMessage(text, windowType, imageType, {}));
}

MessageWindow* showMessageSetTime(const char* text, int seconds) {
    VLNode* ui = runningUINode();
    if (!ui) return nullptr;
    MessageWindow* box = newMessage(text, WIN_AUTO_CLOSE, kNullImgTyp, {}, seconds);
    addOnTop(ui, box);
    return box;
}

void showMessage(const char* text, const MessageWindow::Callback& answered) {
    // The result is dropped, so this caller can't tell whether the message was shown or its
    // callback will run.
    showInBattle(text, WIN_YES, answered);
}

MessageWindow* showMessageSetTime(const char* text, const MessageWindow::Callback& answered) {
    constexpr int kSeconds = 10;
    return showInBattle(text, WIN_AUTO_CLOSE, answered, kSeconds);
}

MessageWindow* luaShowMessage(const char* text, int windowType) {
    return showInBattle(text, windowType, {});
}

MessageWindow* showConfirmationWindow(const char* text, int windowType,
                                      const MessageWindow::Callback& answered) {
    VLNode* ui = runningUINode();
    // A question in a hidden UI doesn't count here. One left open in town therefore doesn't block
    // a question in battle, for which the test of the parent below looks only at the battle's own
    // children.
    if (!ui || (ui->getIsVisible() && ui->getChildByTag(kQuestionTag))) return nullptr;
    VLNode* parent = isInGame() && isBattleMap() ? battleNode() : ui;
    if (!parent || parent->getChildByTag(kQuestionTag)) return nullptr;

    // Unlike newMessage(), this also hides the close button, so a WIN_YES_NO question is answered
    // through its two buttons.
    MessageWindow* question = MessageWindow::windowWithContentType(text, windowType);
    question->setReturnSelector(answered);
    // This replaces the kNoAnswer that init() set. endWindow() puts the answer in its place before
    // it runs the callback, so a callback can already ask the next question under the same parent.
    question->setTag(kQuestionTag);
    addOnTop(parent, question);
    engine::director()->textInput().end();  // The keyboard would hide it, or has moved the scene up.
    return question;
}

TipWindow* openTip() {
    VLNode* ui = runningUINode();
    return childOf<TipWindow>(ui, kTipTag);
}

TipWindow* presentTip(TipWindow* tip, const TipWindow::Callback& chosen) {
    VLNode* ui = runningUINode();
    if (!ui) return nullptr;
    tip->setReturnSelector(chosen);
    tip->holdReturnTarget();
    // The old tip has to go before the new one is added, because both carry the same tag.
    ui->removeChildByTag(kTipTag, true);
    ui->addChild(tip, VLNode::kTopZOrder, kTipTag);
    return tip;
}

TipWindow* showTip(const char* text, std::span<const char* const> buttons,
                   const TipWindow::Callback& chosen) {
    constexpr int kCharacters = 15;
    TipWindow* tip = TipWindow::newWindow();
    tip->setContent(text, kCharacters);
    tip->setBtnList(buttons);
    return presentTip(tip, chosen);
}

TipWindow* showTipLua(const char* text) {
    return showTip(text, {}, {});
}

VLScrollTip* showScrollTip(const char* text, float seconds, unsigned char passes, engine::Point position,
                           bool addsNothing, float fontSize) {
    constexpr const char* kFont = "Arial";
    constexpr float kHeight = 20;  // design units
    VLNode* ui = runningUINode();
    const float size = getFontSize(fontSize);
    // This label only measures the line, so that the tip's box can be made as wide. Without a UI
    // node nothing is measured, and one test for null covers both cases.
    const auto* measured = ui ? VLEngine::VLLabel::labelWithStringFont(text, kFont, size) : nullptr;
    if (!measured) return nullptr;
    auto* tip =
        VLScrollTip::boxWithWidthHeightFont(static_cast<unsigned>(measured->getContentSize().width),
                                            static_cast<unsigned>(setPoint({0, kHeight}).y), kFont, size);
    tip->setParserDelegate(TextParser::getSingleton());
    tip->setText(text);
    tip->setCost(seconds);
    tip->setRepeatTimes(passes);
    tip->setPosition(position);
    tip->setBackgroundColor(Palette::windowBlack());
    // Even a caller that adds the tip itself gets one only while there is a UI node, because of
    // the test above.
    if (!addsNothing) addOnTop(ui, tip);
    return tip;
}

bool showMessageOnAllScene(VLNode* inTown, int townZOrder, VLNode* inBattle, int battleZOrder,
                           bool usesZOrder) {
    const bool isBattle = isBattleMap();
    VLNode* parent = isBattle ? battleNode() : runningUINode();
    VLNode* node = isBattle ? inBattle : inTown;
    // This comes before the test of the node: false means that there is no place to show anything,
    // while a null node with a parent counts as done.
    if (!parent) return false;
    if (!node) return true;
    if (usesZOrder)
        parent->addChild(node, isBattle ? battleZOrder : townZOrder);
    else
        parent->addChild(node);
    return true;
}

bool unshowMessageOnAllScene(int inTown, int inBattle) {
    VLNode* ui = runningUINode();
    if (!ui) return false;
    // The town's node is removed before the battle is looked up, so it is gone even when the
    // result is false.
    if (inTown > 0) ui->removeChildByTag(inTown, true);
    VLNode* battle = battleNode();
    if (!battle) return false;
    if (inBattle > 0) battle->removeChildByTag(inBattle, true);
    return true;
}
