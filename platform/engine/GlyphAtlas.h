#pragma once

#include "engine/Singleton.h"
#include "engine/Texture.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <map>
#include <optional>
#include <unordered_map>
#include <vector>

namespace engine {

// One picture that many glyphs share.
class GlyphPage : public Object {
public:
    static constexpr int kSide = 1024;

    bool init();
    Texture* texture() const { return texture_; }
    // The top left of free pixels for a glyph of this size, or nothing when the page is full.
    std::optional<Point> findPlace(int width, int height);

private:
    // Glyphs of about the same height stand side by side.
    struct Row {
        int top;
        int height;
        int used;
    };
    Ref<Texture> texture_;
    std::vector<Row> rows_;
};

struct AtlasGlyph {
    GlyphPage* page = nullptr;  // none for blanks
    Rect quad;                  // pixels from the top left of the character's cell, y down
    Rect uv;
    float advance = 0;
};

struct SizedFont {
    int pixels = 0;
    float ascent = 0;
    float lineHeight = 0;
    std::unordered_map<char32_t, AtlasGlyph> glyphs;
};

// Renders each character once and keeps it as long as a text uses its page. For Text only.
class GlyphAtlas : public Object, public Singleton<GlyphAtlas, SingletonGroup::Library> {
public:
    GlyphAtlas();
    ~GlyphAtlas() override;

    // Null when the font file can't be read.
    SizedFont* font(float sizeInPixels);
    const AtlasGlyph& glyph(SizedFont& font, char32_t character);
    // The nearest place that is whole pixels of the display away from the text's start. Characters that stand
    // at such places move as one with their text.
    Point toDisplayPixel(Point inText) const;

private:
    AtlasGlyph render(const SizedFont& font, char32_t character);
    GlyphPage* pageWithPlace(int width, int height, Point& place);
    void dropUnusedPages();

    float displayScale_;
    FT_Library library_ = nullptr;
    FT_Face face_ = nullptr;
    std::map<int, SizedFont> fonts_;  // by their height in pixels
    std::vector<Ref<GlyphPage>> pages_;
};

}  // namespace engine
