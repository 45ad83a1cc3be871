/*
 * Builds a window out of a frame picture, a close button and a title, and keeps touches from what
 * lies below while it is shown. Button and frame are children; the title is a tile that the window
 * draws itself, so each change of size must place button and title anew. The window goes either by
 * its close button or by a touch outside, and onExit then tells the listeners and lets go of the
 * bound controller.
 */
#include "VLWindow.h"

#include "DesignUnits.h"
#include "VLAnimationHelp.h"
#include "VLCloseButton.h"
#include "VLImage.h"
#include "VLWindowController.h"

namespace VLEngine {

namespace {

constexpr int kCloseButtonTag = 5918742;
constexpr int kFrameZOrder = -100;

// Design units. The title stands in the frame's ribbon, centred around this distance from the left.
constexpr float kTitleCenter = 60;
constexpr float kTitleBarHeight = 28;
constexpr float kTitleDrop = 5;
constexpr float kTitleFontSize = 18;
// Taken off the window's width and height. With the anchor set in init, it leads to the middle of
// the button's right edge.
constexpr engine::Point kCloseButtonInset{2, 18};

}  // namespace

VLRuntimeClass VLWindow::classVLWindow("VLWindow", sizeof(VLWindow), &VLNode::classVLNode);

VLWindow::VLWindow() = default;
VLWindow::~VLWindow() = default;

bool VLWindow::init() {
    if (!VLNode::init()) return false;

    const char* normal = VLAnimationHelp::getRealUIResourcePath("kernal/close-normal.png");
    const char* selected = VLAnimationHelp::getRealUIResourcePath("kernal/close-selected.png");
    closeButton_ = engine::make<VLCloseButton>();
    if (!normal || !selected || !closeButton_) return false;
    closeButton_->setAnchorPoint({1, 0.5F});
    closeButton_->setBackgroundImage(normal);
    closeButton_->setSelectedImage(selected);
    closeButton_->setSelectorOnButtonClicked({this, &VLWindow::onCloseButtonClicked});
    closeButton_->setTouchRectScale(1.5F, 1.2F);
    addChild(closeButton_, kTopZOrder, kCloseButtonTag);

    frame_ = VLImage::imageWithFile(VLAnimationHelp::getRealUIResourcePath("kernal/Window.png"));
    if (!frame_) return false;
    addChild(frame_, kFrameZOrder);

    setIsTouchEnabled(true);
    placeCloseButton();
    return true;
}

void VLWindow::setContentSize(engine::Size size) {
    VLNode::setContentSize(size);
    placeCloseButton();
    placeTitle();
}

void VLWindow::placeCloseButton() {
    // The size can be set while there is no button yet; init places the button once it is made.
    if (!closeButton_) return;
    const engine::Size size = storedContentSize();
    const engine::Point inset = setPoint(kCloseButtonInset);
    closeButton_->setPosition(size.width - inset.x, size.height - inset.y);
}

void VLWindow::setTitle(const char* text) {
    setTitle(text, kUsualFont, getRealValue(kTitleFontSize));
}

void VLWindow::setTitle(const char* text, const char* font, float size, engine::Color color) {
    title_ = textTile(text, font, size, color);
    placeTitle();
}

void VLWindow::setTitleWithImage(const char* file, const PicturePart& part) {
    std::optional<VLTile> title = pictureTile(file, part);
    // Without a part, a picture that fails to load leaves the old title in place. With a part, the
    // failure clears the title.
    if (!title && !part) return;
    title_ = std::move(title);
    placeTitle();
}

void VLWindow::placeTitle() {
    if (!title_) return;
    const engine::Size title = title_->pictureSize();
    title_->setViewportSize(sizeInPixels());
    // Centres the title on its point. If a design unit were one pixel, a title of 40 by 18 would
    // start at 60 - 20 = 40 and (28 - 18) / 2 + 5 = 10.
    title_->setPosition({getRealValue(kTitleCenter) - title.width / 2,
                         (getRealValue(kTitleBarHeight) - title.height) / 2 + getRealValue(kTitleDrop)});
}

void VLWindow::setFrameVisibled(bool visible) {
    frameVisible_ = visible;
    if (frame_) frame_->setIsVisible(visible);
}

void VLWindow::setCloseButtonVisibled(bool visible) {
    if (closeButton_) closeButton_->setIsVisible(visible);
}

void VLWindow::setCloseButtonSelector(const engine::Callback<VLButton*>& callback) {
    if (closeButton_) closeButton_->setSelectorOnButtonClicked(callback);
}

void VLWindow::setBindWndCtrl(VLWindowController* controller) {
    // Null is ignored here; only releaseBindWndCtrl lets go of a controller.
    if (controller) boundController_ = controller;
}

void VLWindow::releaseBindWndCtrl() {
    boundController_ = nullptr;
}

void VLWindow::onCloseButtonClicked() {
    // A bound controller means that the window is already leaving, so a second click does nothing.
    if (isLeaving()) return;
    if (closeButton_) closeButton_->setMusicPath("closeWindow.mp3");
    // Under navigation the window does not remove itself; it only raises the back event and leaves
    // the rest to the listener.
    if (startedByNavigation_)
        back_(this);
    else
        removeFromParentAndCleanup(true);
}

void VLWindow::removeAllChildrenWithCleanup(bool cleanup) {
    if (!storedChildren()) return;
    // Goes through a snapshot, because removeChild changes the list of children during the loop.
    for (const engine::Ref<engine::Object>& child : storedChildren()->snapshot())
        if (child != closeButton_ && child != frame_) removeChild(static_cast<VLNode*>(child.get()), cleanup);
}

void VLWindow::onExit() {
    // Without this check, a second exit would report the closing twice.
    if (!isRunning()) return;
    // Listeners hear of the closing before the base class takes the window off the stage.
    closed_(this);
    VLNode::onExit();
    // Must stay last: the controller holds a reference to this window, so letting go of it may
    // free both.
    releaseBindWndCtrl();
}

void VLWindow::draw() {
    if (frameVisible_ && title_) title_->draw();
}

void VLWindow::touchesBegan(engine::TouchSet& touches) {
    // An emptied set leaves no touch for whatever is asked next. Moved and cancelled touches go
    // the same way.
    if (isShown()) touches.clear();
}

void VLWindow::touchesMoved(engine::TouchSet& touches) {
    touchesBegan(touches);
}

void VLWindow::touchesCancelled(engine::TouchSet& touches) {
    touchesBegan(touches);
}

void VLWindow::touchesEnded(engine::TouchSet& touches) {
    if (touches.isEmpty() || !getIsTouchEnabled() || !isShown()) return;
    const engine::Rect content{{}, storedContentSize()};
    // The place has to be read before the set is cleared.
    const bool isInside = content.contains(touches.first()->locationIn(*this));
    touches.clear();
    // A window without a parent has already been removed; it swallows the touch but reports
    // nothing.
    if (!getParent()) return;
    if (isInside) {
        touched_(this);
    } else if (closesOnOutsideTouch_) {
        removeFromParentAndCleanup(true);
    }
}

}  // namespace VLEngine
