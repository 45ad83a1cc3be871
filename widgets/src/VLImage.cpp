/*
 * Shows one picture tile and sizes the node to it. The tile is optional: while it is missing,
 * drawing and the tile's settings are skipped, so a failed load leaves a node that can still be
 * used.
 */
#include "VLImage.h"

namespace VLEngine {

VLRuntimeClass VLImage::classVLImage("VLImage", sizeof(VLImage), &VLNode::classVLNode);

bool VLImage::initWithFile(const char* file, const PicturePart& part) {
    return VLNode::init() && setImage(file, part);
}

bool VLImage::setImage(const char* file, const PicturePart& part) {
    tile_ = pictureTile(file, part);
    // On failure the node keeps its former size, though the tile is gone.
    if (tile_) setContentSize(tileSize(*tile_));
    return tile_.has_value();
}

void VLImage::setFlipX(bool flip) {
    setTransform(flip ? VLTileTransform::FlipHorizontal : VLTileTransform::None);
}

void VLImage::setFlipY(bool flip) {
    setTransform(flip ? VLTileTransform::FlipVertical : VLTileTransform::None);
}

void VLImage::setTransform(VLTileTransform transform) {
    if (tile_) tile_->setTransform(transform);
}

VLTileTransform VLImage::getTransform() const {
    return tile_ ? tile_->getTransform() : VLTileTransform::None;
}

void VLImage::setTransparency(float transparency) {
    // Clamped first, so that the product fits a byte: 0.5 gives 127, and 3 gives 255.
    const auto value = static_cast<std::uint8_t>(std::clamp(transparency, 0.0F, 1.0F) * 255);
    if (tile_) tile_->setColor({value, value, value, value});
}

void VLImage::setColor(engine::Color color) {
    if (tile_) tile_->setColor(color);
    VLNode::setColor(color);
}

void VLImage::setOpacity(std::uint8_t opacity) {
    // Replaces all four channels, so a tint set before is lost.
    setColor({opacity, opacity, opacity, opacity});
}

void VLImage::draw() {
    VLNode::draw();
    if (tile_) tile_->draw();
}

}  // namespace VLEngine
