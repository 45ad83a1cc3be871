#pragma once

#include "engine/Singleton.h"
#include "engine/Texture.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <map>
#include <optional>
#include <string>
#include <string_view>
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
    FT_Face face = nullptr;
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

    // Null when not even the default font can be read.
    SizedFont* font(std::string_view name, float sizeInPixels);
    const AtlasGlyph& glyph(SizedFont& font, char32_t character);
    // The nearest place that is whole pixels of the display away from the text's start. Characters that stand
    // at such places move as one with their text.
    Point toDisplayPixel(Point inText) const;

private:
    FT_Face face(std::string_view name);
    AtlasGlyph render(const SizedFont& font, char32_t character);
    GlyphPage* pageWithPlace(int width, int height, Point& place);
    void dropUnusedPages();

    float displayScale_;
    FT_Library library_ = nullptr;
    std::map<std::string, FT_Face, std::less<>> faces_;  // by file
    std::map<std::pair<FT_Face, int>, SizedFont> fonts_;
    std::vector<Ref<GlyphPage>> pages_;
};

}  // namespace engine
