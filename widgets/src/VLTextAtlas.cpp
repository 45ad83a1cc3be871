/*
 * Keeps one text's glyphs with the pixel positions that the layout chose, and converts these to
 * points when drawing.
 */
#include "VLTextAtlas.h"

#include "engine/Director.h"

namespace VLEngine {

bool VLTextAtlas::initWithString(const char* text, const char* font, float size, engine::Color color) {
    text_ = text && font ? engine::Text::text(text, font, size) : nullptr;
    color_ = color;
    return text_;
}

void VLTextAtlas::draw() const {
    const float pointsPerPixel = 1 / engine::director()->contentScaleFactor();
    // Glyphs without a quad, such as newlines, are not drawn.
    for (const auto& [glyph, topLeft] : quads_)
        text_->drawGlyph(engine::director()->renderer(), *glyph, topLeft * pointsPerPixel, color_,
                         pointsPerPixel);
}

}  // namespace VLEngine
