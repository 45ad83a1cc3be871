/*
 * Keeps the pictures, caption and state of a two-state widget, and offers the drawing steps to its
 * subclasses. Each setter of a picture or caption ends in setContentSizeEx(), because the tap area
 * and the caption's place both follow from the content size.
 */
#include "ToggleWidget.h"

#include "VLAnimationHelp.h"

namespace VLEngine {

namespace {

constexpr float kContainerSlack = 15;

std::optional<VLTile> sharpPicture(const char* file) {
    auto tile = pictureTile(file);
    // pictureTile() has just turned smoothing on. The setting belongs to the texture, so it has to
    // be undone after loading.
    if (tile) tile->getTexture()->setSmooth(false);
    return tile;
}

}  // namespace

ToggleWidget::ToggleWidget() : TapWidget(kContainerSlack) {}

bool ToggleWidget::init() {
    if (!VLNode::init()) return false;
    setIsTouchEnabled(true);
    setBackgroundImage(VLAnimationHelp::getRealUIResourcePath("img/channelSetClose.png"));
    setSelectedImage(VLAnimationHelp::getRealUIResourcePath("img/channelSetOpen.png"));
    return true;
}

void ToggleWidget::setBackgroundImage(const char* file) {
    offPicture_ = sharpPicture(file);
    setContentSizeEx();
}

void ToggleWidget::setSelectedImage(const char* file) {
    onPicture_ = sharpPicture(file);
    setContentSizeEx();
}

void ToggleWidget::setDescribe(const char* text, const char* font, float size, engine::Color color) {
    caption_ = text;
    captionColor_ = color;
    captionPicture_ = textTile(text, font, size, color);
    setContentSizeEx();
}

void ToggleWidget::setContentSizeEx() {
    const engine::Size picture = tileSize(offPicture_);
    // The picture for on has no influence: an off picture of 30 by 30 points and a caption 50 wide
    // give 80 by 30, however tall the caption is.
    TapWidget::setContentSize({picture.width + tileSize(captionPicture_).width, picture.height});
}

void ToggleWidget::drawSelectedImage(engine::Color color) {
    if (selected_) drawTileAt(onPicture_, {}, color);
}

void ToggleWidget::drawCaption() {
    const float free = storedContentSize().height - tileSize(captionPicture_).height;
    const engine::Point beside{tileSize(offPicture_).width, free / 2};
    // A caption 20 high in a widget 30 high starts at 5; one that is taller than the widget sticks
    // out equally above and below. Without an off picture setContentSizeEx() gives a height of 0,
    // and centring would sink half of the caption below the widget, so it starts at the origin.
    drawTileAt(captionPicture_, offPicture_ ? beside : engine::Point{}, captionColor_);
}

}  // namespace VLEngine
