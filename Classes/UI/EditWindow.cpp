/*
 * Builds a modal dialog with a framed text field, a title and an OK button, and hands over the
 * text on closing. The buttons merely remove the window; onExit() then stores the text and runs
 * the callbacks. The stored text is static and shared by the dialogs, so a caller should read it
 * before another one closes.
 */
#include "UI/EditWindow.h"

#include "Core/SceneFunctions.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "UI/Panels.h"
#include "VLButton.h"
#include "VLEdit.h"
#include "VLLabel.h"
#include "engine/Director.h"

#include <algorithm>

using engine::Size;
using VLEngine::VLDragNode;
using VLEngine::VLEdit;

namespace {

// Sizes and places are in design units.
constexpr engine::Point kFieldFramePlace{10, 80};
constexpr engine::Point kFieldPlace{14, 82};
// In a window 200 wide the field is 170 wide and its frame 180, which keeps the field inside.
constexpr float kFieldMargins = 30;  // on both sides together
constexpr float kFieldFrameHeight = 30;
constexpr float kFieldHeight = 28;
constexpr Size kOkButtonSize{60, 26};
constexpr float kOkButtonMiddle = 25;  // above the lower edge
constexpr float kTitleDrop = 20;
constexpr float kMinHeight = 155;  // the title stands above the field
constexpr float kFontSize = 15;

constexpr unsigned kLongestText = 1024;

}  // namespace

VLEngine::VLString EditWindow::m_strContent;

EditWindow::EditWindow() = default;
EditWindow::~EditWindow() = default;

bool EditWindow::init() {
    if (!FrameWindow::init()) return false;
    const Size half = engine::director()->windowSize() * 0.5F;
    // Takes half the screen each way but never less than the minimum height, which is converted
    // first because the screen size is in pixels.
    setContentSize({half.width, std::max(half.height, setPoint({0, kMinHeight}).y)});
    // Otherwise a tap beside the dialog would end the typing, as frame windows close that way by
    // default.
    setOutSpaceClickClose(false);
    // Read after the size is set, since the widgets below are placed by it.
    const Size size = getNodeContentSize(this);

    VLDragNode* frame = VLDragNode::node();
    frame->setFrameType(VLEngine::EnumFrameTypeRound);
    frame->setFrameVisibled(true);
    setNodePostion(frame, kFieldFramePlace);
    setNodeContentSize(frame, {size.width - 2 * kFieldFramePlace.x, kFieldFrameHeight});
    addChild(frame);

    edit_ = VLEdit::edit();
    setNodePostion(edit_, kFieldPlace);
    setNodeContentSize(edit_, {size.width - kFieldMargins, kFieldHeight});
    edit_->setPlaceHolder(languageText("str0289"));
    edit_->setMaxCharCount(kLongestText);
    edit_->setBottomColor(Palette::transparent());
    edit_->setFontColor(engine::kWhite);
    addChild(edit_);

    addWidget(
        this,
        makeTextButton(languageText("str0287"), kFontSize, kOkButtonSize, {this, &EditWindow::onClickOk}),
        {.position = {size.width / 2, kOkButtonMiddle}});

    addLabel(this, languageText("str0251"), kFontSize,
             {.position = {size.width / 2, size.height - kTitleDrop}, .anchor = kUpperMiddle});
    return true;
}

void EditWindow::addToCurWnd() {
    // Without a running screen the dialog is not shown.
    if (VLEngine::VLNode* screen = runningUINode()) screen->addChild(this);
}

void EditWindow::onExit() {
    // The text has to be stored before the callbacks run, because they read it through
    // getContentText().
    m_strContent = edit_->getContentText();
    ended_(this);
    FrameWindow::onExit();
}
