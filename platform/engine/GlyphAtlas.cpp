/*
 * Draws characters with FreeType into shared texture pages and remembers where each one lies. A
 * caller first gets a SizedFont from font() and then asks glyph() for its characters; one not seen
 * before goes through render(), which finds room on a page, copies the pixels there and works out
 * the quad and texture coordinates. Glyphs point to their pages without retaining them, so a
 * page's retain count tells whether anyone but the atlas still uses it. All sizes share one face,
 * whose current size is set anew before each use.
 */
#include "engine/GlyphAtlas.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/View.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr const char* kFontFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
constexpr int kLargestFont = 256;
// Only from this many pages on are unused ones given up: what was just shown is often shown again.
constexpr std::size_t kKeptPages = 4;

// The display's pixels for each pixel of a text: most displays are finer than the design that is stretched
// over them.
float displayScale() {
    // A frame 1080 pixels high over a design of 720 gives 1.5. The atlas reads this once, when it
    // is made, so glyphs fit the view of that moment.
    const View* view = director()->view();
    return view ? view->frameSize().height / director()->displaySizeInPixels().height : 1;
}

}  // namespace

bool GlyphPage::init() {
    texture_ = make<Texture>(&Texture::initWithImage, Image::blank(kSide, kSide));
    return texture_;
}

std::optional<Point> GlyphPage::findPlace(int width, int height) {
    constexpr int kGap = 1;  // smooth sampling must not reach the neighbour
    width += kGap;
    height += kGap;
    // A row may be only a little taller than the glyph, or short glyphs would waste tall rows. A
    // glyph 20 high needs 21 with the gap and fits rows of 21 to 27.
    auto row = std::ranges::find_if(rows_, [&](const Row& candidate) {
        return candidate.used + width <= kSide && height <= candidate.height &&
               candidate.height <= height + height / 4 + 1;
    });
    if (row == rows_.end()) {
        const int top = rows_.empty() ? 0 : rows_.back().top + rows_.back().height;
        if (top + height > kSide) return {};
        // The first glyph fixes the row's height for good, since the next row starts right below
        // it.
        row = rows_.insert(rows_.end(), {top, height, 0});
    }
    const Point place{static_cast<float>(row->used), static_cast<float>(row->top)};
    row->used += width;
    return place;
}

GlyphAtlas::GlyphAtlas() : displayScale_(displayScale()) {
    FT_Init_FreeType(&library_);
    if (FT_New_Face(library_, kFontFile, 0, &face_) != 0) log("cannot read the font %s", kFontFile);
}

GlyphAtlas::~GlyphAtlas() {
    // This also frees the face, which belongs to the library.
    FT_Done_FreeType(library_);
}

SizedFont* GlyphAtlas::font(float sizeInPixels) {
    if (!face_) return nullptr;
    const int pixels = std::clamp(static_cast<int>(std::lround(sizeInPixels)), 1, kLargestFont);
    SizedFont& font = fonts_[pixels];
    // 0 marks an entry that the map has just made. Entries are never removed from the map, so the
    // returned pointer stays valid as long as the atlas.
    if (font.pixels == 0) {
        FT_Set_Pixel_Sizes(face_, 0, pixels);
        const FT_Size_Metrics& metrics = face_->size->metrics;
        font.pixels = pixels;
        font.ascent = static_cast<float>(metrics.ascender >> 6);
        // FreeType counts in 1/64 pixel, and the descender is negative below the baseline: (1216 +
        // 320) >> 6 = 24.
        font.lineHeight = static_cast<float>((metrics.ascender - metrics.descender) >> 6);
    }
    return &font;
}

// The reference lasts until a later call drops the glyph's page, so a caller must retain the page
// before asking for another character. A character that fails to render is stored as well, and not
// tried again.
const AtlasGlyph& GlyphAtlas::glyph(SizedFont& font, char32_t character) {
    const auto known = font.glyphs.find(character);
    if (known != font.glyphs.end()) return known->second;
    const AtlasGlyph rendered = render(font, character);  // may drop other glyphs
    return font.glyphs.emplace(character, rendered).first->second;
}

Point GlyphAtlas::toDisplayPixel(Point inText) const {
    // At a scale of 1.5, x = 5 is display pixel 7.5, which rounds to 8 and gives 5.33 in the text.
    return {std::round(inText.x * displayScale_) / displayScale_,
            std::round(inText.y * displayScale_) / displayScale_};
}

AtlasGlyph GlyphAtlas::render(const SizedFont& font, char32_t character) {
    // Without the font's own bitmaps, whose pixels may be single bits.
    constexpr FT_Int32 kHow = FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP;
    // The advance is the text's own, so that lines break at the same places on every display.
    FT_Set_Pixel_Sizes(face_, 0, font.pixels);
    if (FT_Load_Char(face_, character, kHow) != 0) return {};
    const FT_GlyphSlot slot = face_->glyph;
    AtlasGlyph glyph;
    glyph.advance = static_cast<float>(slot->advance.x >> 6);

    // The second load overwrites the slot, so the advance had to be read before. Sizes are in 1/64
    // point, and without a resolution a point is a pixel: 20 pixels at a scale of 1.5 give 1920,
    // or 30 display pixels.
    FT_Set_Char_Size(face_, 0, std::lround(64 * displayScale_ * static_cast<float>(font.pixels)), 0, 0);
    if (FT_Load_Char(face_, character, FT_LOAD_RENDER | kHow) != 0) return glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    const int width = static_cast<int>(bitmap.width);
    const int height = static_cast<int>(bitmap.rows);
    // Some characters are whole sentences, too wide for any page.
    if (width == 0 || height == 0 || std::max(width, height) >= GlyphPage::kSide) return glyph;
    Point place;
    glyph.page = pageWithPlace(width, height, place);

    Image white = Image::blank(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            std::uint8_t* pixel = white.pixel(x, y);
            std::fill_n(pixel, 3, 255);
            // The coverage becomes the alpha of a white pixel. Rows in the bitmap are pitch bytes
            // apart, which may be more than its width.
            pixel[3] = bitmap.buffer[y * bitmap.pitch + x];
        }
    }
    glyph.page->texture()->writePixels(static_cast<int>(place.x), static_cast<int>(place.y), white);

    const Size size{static_cast<float>(width), static_cast<float>(height)};
    const float scale = 1 / displayScale_;
    // bitmap_top counts up from the baseline, while the quad counts down from the cell's top: with
    // an ascent of 19, a top of 21 display pixels at a scale of 1.5 lies at 19 - 14 = 5.
    glyph.quad = {{static_cast<float>(slot->bitmap_left) * scale,
                   font.ascent - static_cast<float>(slot->bitmap_top) * scale},
                  size * scale};
    glyph.uv = {place * (1.0F / GlyphPage::kSide), size * (1.0F / GlyphPage::kSide)};
    return glyph;
}

GlyphPage* GlyphAtlas::pageWithPlace(int width, int height, Point& place) {
    for (GlyphPage* page : pages_) {
        if (const auto found = page->findPlace(width, height)) {
            place = *found;
            return page;
        }
    }
    if (pages_.size() >= kKeptPages) dropUnusedPages();
    pages_.emplace_back(make<GlyphPage>());
    // A new page has room for whatever render() asks for: both sides are below kSide, and the gap
    // adds only 1.
    place = pages_.back()->findPlace(width, height).value_or(Point{});
    return pages_.back();
}

void GlyphAtlas::dropUnusedPages() {
    const auto isUnused = [](const GlyphPage* page) { return page && page->retainCount() == 1; };
    // Glyphs go before their pages, because the test reads the page's retain count, and a glyph
    // left behind would point to a destroyed page. Blanks have no page and stay.
    for (auto& [pixels, font] : fonts_)
        std::erase_if(font.glyphs, [&](const auto& entry) { return isUnused(entry.second.page); });
    std::erase_if(pages_, isUnused);
}

}  // namespace engine
