#pragma once

#include "engine/Geometry.h"
#include "engine/Ref.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class GlyphPage;
class Renderer;

// A laid-out text: quads of one glyph atlas, white with alpha, coloured when drawn. Sizes are in pixels.
// The atlas keeps each glyph that a living text uses.
class Text : public Object {
public:
    struct Glyph {
        Rect box;  // the character's cell, pixels from the text's top left, y down
        bool isNewline = false;
        Rect quad;  // what is drawn, in the same space; empty for blanks
        Rect uv;
        int page = 0;
    };

    Text();
    ~Text() override;

    // Null for an empty text. Every font name gives the same font, which has Chinese characters. A newline
    // breaks the line.
    static Text* text(std::string_view utf8, std::string_view fontName, float sizeInPixels) {
        return make<Text>(&Text::initWithText, utf8, fontName, sizeInPixels);
    }

    bool initWithText(std::string_view utf8, std::string_view fontName, float sizeInPixels);

    const std::string& utf8() const { return utf8_; }
    Size pixelSize() const { return pixelSize_; }
    // One for each character, in text order.
    const std::vector<Glyph>& glyphs() const { return glyphs_; }

    // Draws with the text's top-left corner at topLeft (y up); scale is points of the current space for a
    // pixel.
    void draw(Renderer& renderer, Point topLeft, Color color, float scale = 1) const {
        draw(renderer, topLeft, {{}, pixelSize_}, color, scale);
    }
    // Only the part of the text's pixels that lies in source; its top-left corner stands at topLeft.
    void draw(Renderer& renderer, Point topLeft, const Rect& source, Color color, float scale = 1) const;
    // One character alone, for lines that are broken anew: its cell's top-left corner stands at topLeft.
    void drawGlyph(Renderer& renderer, const Glyph& glyph, Point topLeft, Color color, float scale = 1) const;

private:
    int pageNumber(GlyphPage* page);

    std::string utf8_;
    Size pixelSize_;
    std::vector<Glyph> glyphs_;
    std::vector<Ref<GlyphPage>> pages_;
};

// The listener hears of each text, or character of one, that is drawn, with its place in the world. That is
// how tests read the screen. Null removes it.
void setTextDrawListener(void (*listener)(const Text& text, const Rect& world));

}  // namespace engine
