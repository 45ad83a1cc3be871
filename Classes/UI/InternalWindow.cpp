/*
 * Builds a small pop-up from a title picture and two bottom buttons on a framed window, and lays
 * them out again when its size or type changes. init() makes the widgets and places the title, but
 * the buttons stay hidden until showButtons() runs. The layout and caption methods use the widgets
 * without a check, so init() must have succeeded first.
 */
#include "UI/InternalWindow.h"

#include "Core/SceneFunctions.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "VLButton.h"

using engine::Size;
using VLEngine::VLButton;

namespace {

// Sizes and places are in design units.
constexpr float kButtonBottom = 10;
constexpr float kTitleDrop = 5;
constexpr float kCloseButtonInset = 5;
constexpr float kTitleSize = 12;

}  // namespace

InternalWindow::InternalWindow() = default;
InternalWindow::~InternalWindow() = default;

bool InternalWindow::init() {
    if (!FrameWindow::init()) return false;
    first_ = addButton("str0282", {this, &InternalWindow::onClickFirstBtn});
    second_ = addButton("str0283", {this, &InternalWindow::onClickSecondBtn}, VLEngine::EnumBtnTypeNormalImg);

    const char* picture = uiImagePath("img/img1029.png");
    if (!picture) return false;
    title_ = VLButton::button();
    title_->setBackgroundImage(picture);
    // The same picture serves both states, so a press doesn't change the title's look.
    title_->setSelectedImage(picture);
    title_->setAnchorPoint(kUpperMiddle);
    addChild(title_, kButtonZOrder - 1);

    setCloseButtonInset(kCloseButtonInset);
    setCloseBtnVisible(true);
    placeTitle();
    return true;
}

void InternalWindow::showWindow() {
    if (VLEngine::VLNode* screen = runningUINode()) screen->addChild(this);
}

void InternalWindow::resetContentSize(Size size) {
    // The size comes first, because both calls below read it back from the node.
    setNodeContentSize(this, size);
    placeTitle();
    showButtons();
}

void InternalWindow::setWindowType(int type) {
    windowType_ = type;
    showButtons();
}

void InternalWindow::placeTitle() {
    const Size size = getNodeContentSize(this);
    setNodePostion(title_, {size.width / 2, size.height - kTitleDrop});
}

void InternalWindow::showButtons() {
    first_->setIsVisible(windowType_ != 0);
    second_->setIsVisible(true);
    const float width = getNodeContentSize(this).width;
    const auto place = [](VLButton* button, float center) {
        // The place is that of the button's left edge: one 48 wide with its centre at 100 starts
        // at 76.
        setNodePostion(button, {center - getNodeContentSize(button).width / 2, kButtonBottom});
    };
    place(first_, width / 3);
    // In a window 300 wide, a lone second button is centred at 150; a pair is centred at 100 and
    // 200.
    place(second_, windowType_ == 0 ? width / 2 : 2 * width / 3);
}

void InternalWindow::setTitleIsVisible(bool visible) {
    title_->setIsVisible(visible);
}

void InternalWindow::setButtonTitle(const char* first, const char* second) {
    setCaption(first_, first);
    // Without a skin, the second button takes the size of its caption, which must fit the usual one.
    setNodeContentSize(second_, kButtonSize);
    setCaption(second_, second);
}

void InternalWindow::setTitle(const char* text) {
    title_->setTitle(text, getDefaultFontName(), getFontSize(kTitleSize));
}
