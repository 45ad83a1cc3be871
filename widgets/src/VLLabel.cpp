/*
 * Renders a string once into a picture and draws that picture several times in different colours
 * for shadow, outline and text. A new text goes through render, which also resizes the node;
 * colours and opacity act at the next draw without rendering again.
 */
#include "VLLabel.h"

#include "engine/Director.h"
#include "engine/Renderer.h"

namespace VLEngine {

VLRuntimeClass VLLabel::classVLLabel("VLLabel", sizeof(VLLabel), &VLNode::classVLNode);

VLLabel* VLLabel::labelWithStringFont(const char* text, const char* font, float size) {
    auto* label = engine::make<VLLabel>(&VLLabel::initWithString, text, font, size);
    if (label) label->setDoubleRenderWithColor({0, 0, 0, 255});
    return label;
}

bool VLLabel::initWithString(const char* text, const char* font, float size) {
    if (!text || !font || !VLNode::init()) return false;
    text_ = text;
    fontName_ = font;
    fontSize_ = size;
    render();
    return true;
}

void VLLabel::setText(const char* text) {
    // Because an equal text returns here, a changed font size waits for a different text.
    if (!text || text_ == text) return;
    text_ = text;
    render();
}

void VLLabel::render() {
    picture_ = engine::Text::text(text_, fontName_, fontSize_);
    const engine::Size pixels = picture_ ? picture_->pixelSize() : engine::Size{};
    // Pixels become points: 40 pixels at a scale factor of 2 give 20. Without a picture the size
    // is zero.
    setContentSize(pixels * (1 / engine::director()->contentScaleFactor()));
}

void VLLabel::setOpacity(std::uint8_t opacity) {
    textColor_.a = opacity;
    shadow_.opacity = opacity;
    stroke_.opacity = opacity;
}

void VLLabel::takeColorFromParent(engine::Color color) {
    // Goes to the base class directly, since this class's setColor would overwrite the text's
    // colour.
    VLNode::setColor(color);
}

// Fades faster than the text that it lies under, else it would darken a text that is half gone.
engine::Color VLLabel::Effect::drawnColor() const {
    // Opacity counts twice: an alpha of 255 at opacity 128 gives 64, while the text has 128. The
    // products are computed as int and don't overflow a byte on the way.
    return {color.r, color.g, color.b, static_cast<std::uint8_t>(color.a * opacity / 255 * opacity / 255)};
}

void VLLabel::draw() {
    VLNode::draw();
    if (!picture_) return;

    engine::Renderer& renderer = engine::director()->renderer();
    const float pointsPerPixel = 1 / engine::director()->contentScaleFactor();
    const float top = picture_->pixelSize().height;
    // The offset is in pixels, y down.
    const auto drawAt = [&](float x, float y, engine::Color color) {
        if (color.a != 0)
            picture_->draw(renderer, engine::Point{x, top - y} * pointsPerPixel, color, pointsPerPixel);
    };

    // Painted from back to front: shadow, outline, then the text on top.
    drawAt(shadow_.distance, shadow_.distance, shadow_.drawnColor());
    const float width = stroke_.distance;
    // The outline is four copies of the text, shifted up, down, left and right.
    for (const auto& [x, y] : {engine::Point{0, width}, {0, -width}, {width, 0}, {-width, 0}})
        drawAt(x, y, stroke_.drawnColor());
    drawAt(0, 0, textColor_);
}

}  // namespace VLEngine
