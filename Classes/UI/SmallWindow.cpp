/*
 * Assembles a framed window from a background picture, four corner ornaments, a title plate with
 * its label and an exit button. initWithWidthHeight checks and stores the size first, because the
 * fill steps compute their places from it, and the first step that lacks its picture ends the init
 * with false. The parts stay in fields so that the setters can show, hide or change them later.
 */
#include "UI/SmallWindow.h"

#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/Panels.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"

using engine::Point;
using engine::Size;
using VLEngine::VLButton;
using VLEngine::VLImage;
using VLEngine::VLLabel;

namespace {

constexpr int kSmallWindowTag = 5921;
constexpr unsigned kMinWidth = 161;  // points
constexpr unsigned kMinHeight = 35;

// Sizes and places are in design units.
constexpr Point kBackgroundInset{5, 6};
// Only used for placing: the pictures are loaded without a size, so one of another size would no
// longer meet the window's upper and right edges.
constexpr Size kOrnamentSize{30, 24};
// From the window's upper edge down to the middle of the plate.
constexpr float kPlateDrop = 13;
constexpr float kTitleSize = 14;
constexpr Point kExitInset{8, 8};

// An ornament's corner is 0 or 1 on each axis, counted from the window's lower left.
struct Ornament {
    const char* picture;
    Point corner;
};
constexpr Ornament kOrnaments[] = {{"img/img1027.png", kLowerLeft},
                                   {"img/img1028.png", kUpperLeft},
                                   {"img/img1026.png", kLowerRight},
                                   {"img/img1025.png", kUpperRight}};

}  // namespace

SmallWindow::SmallWindow() = default;
SmallWindow::~SmallWindow() = default;

bool SmallWindow::initWithWidthHeight(unsigned width, unsigned height) {
    if (width < kMinWidth || height < kMinHeight) return false;
    FrameWindow::init();  // a subclass may call this from its own init(), before or after the frame's
    setTag(kSmallWindowTag);
    setContentSize({static_cast<float>(width), static_cast<float>(height)});
    // Stops at the first failure, so the parts after it are never made and their fields stay null.
    // The children are added in this order, too.
    return fillBackground() && fillFrameScript() && fillTitle() && fillExitBtn();
}

bool SmallWindow::fillBackground() {
    const Point inset = setPoint(kBackgroundInset);
    const Size window = storedContentSize();
    // The inset is taken off on both sides: with (5,6) points, a window of 161 by 35 leaves 151 by
    // 23.
    const Size size{window.width - 2 * inset.x, window.height - 2 * inset.y};
    background_ = VLImage::imageWithFile(uiImagePath("img/img1019.png"), engine::Rect{{}, size});
    if (!background_) return false;
    background_->setPosition(inset);
    background_->setIsVisible(false);
    addChild(background_);
    return true;
}

bool SmallWindow::fillFrameScript() {
    const Size window = storedContentSize();
    const Size size = sizeInPoints(kOrnamentSize);
    for (const auto& [picture, corner] : kOrnaments) {
        VLImage* ornament = VLImage::imageWithFile(uiImagePath(picture));
        if (!ornament) return false;
        // A corner's 0 or 1 picks either none or all of the free space: for an ornament 30 wide in
        // a window of 200, x is 0 or 170.
        ornament->setPosition((window.width - size.width) * corner.x,
                              (window.height - size.height) * corner.y);
        ornament->setIsVisible(false);
        addChild(ornament);
        ornaments_.emplace_back(ornament);
    }
    return true;
}

bool SmallWindow::fillTitle() {
    plate_ = VLImage::imageWithFile(uiImagePath("img/img1020.png"));
    if (!plate_) return false;
    const Size window = storedContentSize();
    plate_->setAnchorPoint(kCenterAnchor);
    plate_->setPosition(window.width / 2, window.height - setPoint({0, kPlateDrop}).y);
    addChild(plate_);

    // The label is centred on the plate as its child, so setIsTitleVisible switches only the
    // plate.
    title_ = VLLabel::labelWithStringFont(" ", getDefaultFontName(), getFontSize(kTitleSize));
    addCentered(plate_, title_);
    return true;
}

bool SmallWindow::fillExitBtn() {
    const char* picture = uiImagePath("img/img0048.png");
    if (!picture) return false;
    exit_ = VLButton::button();
    exit_->setBackgroundImage(picture);
    exit_->setSelectedImage(picture);
    exit_->setSelectorOnButtonClicked({this, &SmallWindow::onClickExitBtn});
    // The position below is that of the button's upper right corner, so the inset holds whatever
    // the size of the picture.
    exit_->setAnchorPoint(kUpperRight);
    const Size window = storedContentSize();
    exit_->setPosition(Point{window.width, window.height} - setPoint(kExitInset));
    addChild(exit_);
    return true;
}

void SmallWindow::setTitle(const char* text) {
    if (text && title_) title_->setText(text);
}

void SmallWindow::setTitleColor(engine::Color color) {
    if (title_) title_->setColor(color);
}

void SmallWindow::setIsTitleVisible(bool visible) {
    setShown(plate_, visible);
}

void SmallWindow::setIsScriptVisible(bool visible) {
    for (VLImage* ornament : ornaments_) ornament->setIsVisible(visible);
}

void SmallWindow::setIsExitBtnVisible(bool visible) {
    setShown(exit_, visible);
}

void SmallWindow::setBackgroundImgIsVisible(bool visible) {
    setShown(background_, visible);
}
