/*
 * Adds a close button, enter and leave callbacks and closing by an outside tap to a modal panel.
 * Size changes go through setContentSize(), which puts the button back in its corner and centres
 * the window. The ways of closing here only remove the window, and onExit() does the reporting.
 */
#include "UI/FrameWindow.h"

#include "DesignUnits.h"
#include "UI/Build.h"
#include "VLButton.h"

using VLEngine::VLButton;

namespace {

// Sizes and places are in design units.
constexpr engine::Size kFirstSize{130, 140};

}  // namespace

FrameWindow::FrameWindow() = default;
FrameWindow::~FrameWindow() = default;

bool FrameWindow::init() {
    if (!ModalPanel::init()) return false;
    const char* normal = uiImagePath("img/new00063.png");
    const char* pressed = uiImagePath("img/new00064.png");
    // Without both pictures the window has no close button, so closeButton_ can stay null.
    if (normal && pressed) {
        closeButton_ = VLButton::button();
        closeButton_->setSelectedImage(pressed);
        closeButton_->setBackgroundImage(normal);
        closeButton_->setAnchorPoint(kUpperRight);
        closeButton_->setSelectorOnButtonClicked({this, &FrameWindow::onClickClose});
        closeButton_->setIsVisible(false);
        addChild(closeButton_, kButtonZOrder);
    }
    setNodeContentSize(this, kFirstSize);
    return true;
}

void FrameWindow::setContentSize(engine::Size size) {
    ModalPanel::setContentSize(size);
    if (closeButton_)
        closeButton_->setPosition(engine::Point{size.width, size.height} -
                                  setPoint({closeButtonInset_, closeButtonInset_}));
    moveToCenter();
}

void FrameWindow::setCloseButtonInset(float inset) {
    closeButtonInset_ = inset;
    // Setting the same size again moves the button to its new place.
    setContentSize(storedContentSize());
}

void FrameWindow::setCloseBtnVisible(bool visible) {
    setShown(closeButton_, visible);
}

void FrameWindow::onClickClose(VLNode* button) {
    if (getIsTouchEnabled()) removeSelfFromParentAndCleanup();
}

void FrameWindow::onTapped(bool inside) {
    if (inside)
        scriptTouched_(getTag());
    else if (closesOnOutsideTap_)
        removeSelfFromParentAndCleanup();
}

void FrameWindow::onEnter() {
    // The callback is taken out before it runs, so it runs once, and one that it sets itself is
    // kept for the next entry.
    std::exchange(entered_, {})(this);
    ModalPanel::onEnter();
}

void FrameWindow::onExit() {
    // The tag changes only for a native callback, and before it runs.
    if (left_.native()) setTag(kNothingChosen);
    left_(this);
    // The native callback is dropped after one use; the script function stays.
    left_.setNative({});
    ModalPanel::onExit();
}
