/*
 * Lays out a text once, in initWithText(), and then draws it whole, in part or glyph by glyph.
 * Each character becomes a glyph with its box on the line, the quad of its shape and its place on
 * an atlas page; pages_ holds the pages that glyphs refer to by number. Layout counts pixels down
 * from the top left while the renderer's y goes up, so both ways of drawing subtract y.
 */
#include "engine/Text.h"

#include "engine/GlyphAtlas.h"
#include "engine/Renderer.h"

#include <algorithm>

namespace engine {

namespace {

constexpr char32_t kReplacement = 0xFFFD;

// Takes the first character off the text. Bytes that are no UTF-8 become replacement characters.
char32_t takeCharacter(std::string_view& text) {
    const auto first = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (first < 0x80) return first;

    const int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    if (following == 0 || first >= 0xF8) return kReplacement;
    // The first byte gives 5, 4 or 3 bits, each following one 6. For C3 A9 that is 3, then 3 << 6
    // | 0x29 = 0xE9.
    char32_t character = first & (0x3F >> following);
    for (int i = 0; i < following; ++i) {
        // The byte that doesn't fit stays in the text and is read next: C3 41 gives a replacement
        // character and then A.
        if (text.empty() || (text.front() & 0xC0) != 0x80) return kReplacement;
        character = character << 6 | (text.front() & 0x3F);
        text.remove_prefix(1);
    }
    return character;
}

void (*drawListener)(const Text&, const Rect&) = nullptr;

void reportDrawn(const Text& text, const Renderer& renderer, Point topLeft, Size size) {
    if (drawListener)
        drawListener(text, renderer.transform().apply(Rect{{topLeft.x, topLeft.y - size.height}, size}));
}

}  // namespace

void setTextDrawListener(void (*listener)(const Text&, const Rect&)) {
    drawListener = listener;
}

Text::Text() = default;
Text::~Text() = default;

bool Text::initWithText(std::string_view utf8, std::string_view /*fontName*/, float sizeInPixels) {
    GlyphAtlas& atlas = *GlyphAtlas::getSingleton();
    SizedFont* font = utf8.empty() ? nullptr : atlas.font(sizeInPixels);
    if (!font) return false;

    utf8_ = utf8;
    glyphs_.reserve(utf8.size() / 2);
    Point pen;
    while (!utf8.empty()) {
        const char32_t character = takeCharacter(utf8);
        const bool isNewline = character == '\n';
        const bool isControl = character < ' ';
        const AtlasGlyph shape = isControl ? AtlasGlyph{} : atlas.glyph(*font, character);
        glyphs_.push_back({.box = {pen, {shape.advance, font->lineHeight}},
                           .isNewline = isNewline,
                           .quad = {atlas.toDisplayPixel(pen) + shape.quad.origin, shape.quad.size},
                           .uv = shape.uv,
                           .page = shape.page ? pageNumber(shape.page) : 0});
        pen.x += shape.advance;
        pixelSize_.width = std::max(pixelSize_.width, pen.x);
        if (isNewline) pen = {0, pen.y + font->lineHeight};
    }
    // A newline at the end opens one more line: with a line height of 20, an "a" and a newline are
    // 40 high.
    pixelSize_.height = pen.y + font->lineHeight;
    return true;
}

int Text::pageNumber(GlyphPage* page) {
    const auto found = std::ranges::find(pages_, page, &Ref<GlyphPage>::get);
    // Worked out before the page is added, as that may move the vector and make found invalid. For
    // a new page it equals the old size, which becomes its index.
    const auto number = found - pages_.begin();
    if (found == pages_.end()) pages_.emplace_back(page);
    return static_cast<int>(number);
}

void Text::draw(Renderer& renderer, Point topLeft, const Rect& source, Color color, float scale) const {
    reportDrawn(*this, renderer, topLeft, source.size * scale);
    const bool isWhole = source == Rect{{}, pixelSize_};
    // Page by page, so that a text costs at most one call for each.
    for (int page = 0; page < static_cast<int>(pages_.size()); ++page) {
        for (const Glyph& glyph : glyphs_) {
            if (glyph.page != page || glyph.quad.isEmpty()) continue;
            // Strokes may lean out of the text's own rectangle; only a smaller part cuts them.
            const Rect part = isWhole ? glyph.quad : glyph.quad.intersection(source);
            if (part.isEmpty()) continue;
            const Size uvPerPixel{glyph.uv.size.width / glyph.quad.size.width,
                                  glyph.uv.size.height / glyph.quad.size.height};
            const Rect uv{glyph.uv.left() + (part.left() - glyph.quad.left()) * uvPerPixel.width,
                          glyph.uv.bottom() + (part.bottom() - glyph.quad.bottom()) * uvPerPixel.height,
                          part.size.width * uvPerPixel.width, part.size.height * uvPerPixel.height};
            // The lower left corner. With topLeft.y 100, scale 0.5 and the whole text as source, a
            // part from 4 to 20 pixels down starts at 100 - 10 = 90 and is 8 high.
            const Point place{topLeft.x + (part.left() - source.left()) * scale,
                              topLeft.y - (part.top() - source.bottom()) * scale};
            renderer.drawQuad(pages_[page]->texture(), {place, part.size * scale}, uv, color);
        }
    }
}

void Text::drawGlyph(Renderer& renderer, const Glyph& glyph, Point topLeft, Color color, float scale) const {
    // Has to come before pages_ is used: a glyph without a page carries number 0 even when there
    // are no pages.
    if (glyph.quad.isEmpty()) return;
    reportDrawn(*this, renderer, topLeft, glyph.box.size * scale);
    const GlyphAtlas& atlas = *GlyphAtlas::getSingleton();
    const Point cell = atlas.toDisplayPixel(glyph.box.origin);
    // toDisplayPixel() works in text pixels, so the scale is taken out and put back; it must not
    // be 0. Subtracting cell, found the same way as in initWithText(), leaves the shape's own
    // offset.
    const Point start = atlas.toDisplayPixel(topLeft * (1 / scale)) * scale;
    const Point place{start.x + (glyph.quad.left() - cell.x) * scale,
                      start.y - (glyph.quad.top() - cell.y) * scale};
    renderer.drawQuad(pages_[glyph.page]->texture(), {place, glyph.quad.size * scale}, glyph.uv, color);
}

}  // namespace engine
