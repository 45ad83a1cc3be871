/*
 * Checks text by the pixels it leaves and by the boxes of its glyphs. Most tests draw black text
 * on a white surface and compare areas or whole images, partly between two ways of drawing the
 * same thing. Some recreate the view with fewer points than pixels, since glyphs are made for the
 * pixels of the display.
 */
#include "Canvas.h"

#include "engine/Text.h"

#include <algorithm>

namespace {

using engine::Image;
using engine::Rect;
using engine::Ref;
using engine::Text;

constexpr engine::Color kBlack{0, 0, 0};

class TextTest : public test::Canvas {
protected:
    TextTest() { setSize(120, 60); }

    Image show(const char* text, const char* font = "", engine::Color color = kBlack) {
        // Size 40 makes a Chinese character 40 pixels wide, and y 60 puts the top of the text at
        // the top of the canvas.
        const Ref<Text> shown = Text::text(text, font, 40);
        return paint([&] { shown->draw(renderer(), {0, 60}, color); });
    }
    static int ink(const Image& image, int left, int top, int width, int height) {
        int dark = 0;
        // Counts pixels whose red is below half, which suits black text on white; the area must
        // lie inside the image.
        for (int y = top; y < top + height; ++y)
            for (int x = left; x < left + width; ++x) dark += image.at(x, y).r < 128;
        return dark;
    }
};

TEST_F(TextTest, ChineseHasInkWhereItShould) {
    for (const char* font : {"宋体", "Arial", "MarkerFelt-Wide", "", "no such font"}) {
        // One stroke across the middle, a box with an empty heart, and a Latin letter.
        const Image image = show("一口l", font);
        // The characters start at x 0, 40 and 80. The first may have ink only in a band around its
        // middle, and the second must be empty at its heart. A font name that is not known must
        // still show all three.
        EXPECT_EQ(ink(image, 0, 0, 40, 17), 0) << font;
        EXPECT_GT(ink(image, 4, 17, 32, 12), 32) << font;
        EXPECT_EQ(ink(image, 0, 29, 40, 31), 0) << font;
        EXPECT_GT(ink(image, 40, 0, 40, 48), 100) << font;
        EXPECT_EQ(ink(image, 52, 18, 16, 12), 0) << font;
        EXPECT_GT(ink(image, 80, 0, 20, 48), 50) << font;
    }
}

TEST_F(TextTest, TakesItsColourAsItIs) {
    const Image image = show("口", "", {0, 0, 255, 128});
    engine::Color darkest = engine::kWhite;
    // Looks along one row through the left stroke of the box for its fullest pixel. Half-covering
    // blue on white lowers red to 127 and leaves blue at 255.
    for (int x = 0; x < 20; ++x)
        if (image.at(x, 24).r < darkest.r) darkest = image.at(x, 24);
    EXPECT_NEAR(darkest.r, 127, 2);
    EXPECT_EQ(darkest.b, 255);
}

TEST_F(TextTest, LinesAndCharacters) {
    const Ref<Text> text = Text::text("一二\n\n三", "", 20);
    const auto& glyphs = text->glyphs();
    // Three characters and two newlines, each with a glyph of its own. The empty line counts for
    // the height, so the last character starts two lines down.
    ASSERT_EQ(glyphs.size(), 5U);
    const float line = glyphs[0].box.size.height;
    EXPECT_EQ(text->pixelSize(), (engine::Size{40, 3 * line}));
    EXPECT_EQ(glyphs[1].box, Rect(20, 0, 20, line));
    EXPECT_TRUE(glyphs[2].isNewline && glyphs[3].isNewline);
    EXPECT_EQ(glyphs[4].box, Rect(0, 2 * line, 20, line));

    EXPECT_FALSE(Text::text("", "", 20));
    // What is no UTF-8 still has a character for each fault, and reads nothing beyond the text.
    EXPECT_EQ(Ref<Text>(Text::text("\xE4\xB8", "", 20))->glyphs().size(), 1U);
    EXPECT_EQ(Ref<Text>(Text::text("\xFF\x80!", "", 20))->glyphs().size(), 3U);
}

TEST_F(TextTest, APartIsCutAtItsPixels) {
    const Ref<Text> text = Text::text("口口", "", 40);
    const Image whole = paint([&] { text->draw(renderer(), {0, 60}, kBlack); });
    // The part starts 20, 10 into the text and is drawn at x 10, so canvas pixel x, y shows what
    // the whole text has at x + 10, y + 10. It spans the border between the two characters at 40.
    const Image part = paint([&] { text->draw(renderer(), {10, 60}, {20, 10, 35, 20}, kBlack); });
    for (int y = 0; y < 60; ++y) {
        for (int x = 0; x < 120; ++x) {
            const bool inside = x >= 10 && x < 45 && y < 20;
            ASSERT_EQ(part.at(x, y), inside ? whole.at(x + 10, y + 10) : engine::kWhite) << x << ", " << y;
        }
    }
}

TEST_F(TextTest, IsAsSharpAsTheDisplay) {
    const Image large = show("一口l");
    engine::purgeDirector();
    setSize(120, 60);
    // The surface keeps its 120 by 60 pixels but now measures 60 by 30 points, so size 20 covers
    // as many pixels as size 40 did before.
    engine::director()->view()->create(60, 30);
    const Ref<Text> small = Text::text("一口l", "", 20);
    EXPECT_EQ(paint([&] { small->draw(renderer(), {0, 30}, kBlack); }).rgba, large.rgba);
}

TEST_F(TextTest, MovesAsOne) {
    setSize(120, 60);
    engine::director()->view()->create(80, 40);
    const Ref<Text> text = Text::text("口口口", "", 21);
    const auto showAt = [&](float x) { return paint([&] { text->draw(renderer(), {x, 40}, kBlack); }); };
    const Image before = showAt(2);
    // At 1.5 pixels a point the start goes from 3 to 3.75 pixels, and the characters are 31.5
    // apart. Rounded one by one, the second would go from 34.5 to 35.25 and could stay at 35 while
    // the others move. The whole text must shift by one pixel.
    const Image after = showAt(2.5F);
    for (int y = 0; y < 60; ++y)
        for (int x = 1; x < 120; ++x) ASSERT_EQ(after.at(x, y), before.at(x - 1, y)) << x << ", " << y;
}

// More characters than the atlas keeps pass by while one text stays.
TEST_F(TextTest, ALivingTextKeepsItsCharacters) {
    const Ref<Text> kept = Text::text("一口", "", 40);
    const auto draw = [&] { kept->draw(renderer(), {0, 60}, kBlack); };
    const Image before = paint(draw);
    for (char16_t character = 0x5000; character < 0x5000 + 600; ++character) {
        // Writes the character as three UTF-8 bytes, the form for 0x800 to 0xFFFF: 0x5000 becomes
        // E5 80 80.
        const char utf8[] = {static_cast<char>(0xE0 | character >> 12),
                             static_cast<char>(0x80 | (character >> 6 & 0x3F)),
                             static_cast<char>(0x80 | (character & 0x3F)), '\0'};
        ASSERT_TRUE(Text::text(utf8, "", 100));
        // Releases the text just made, so that its characters are free to be dropped while those
        // of the kept text are not.
        engine::drainAutoreleasePool();
    }
    EXPECT_EQ(paint(draw).rgba, before.rgba);
    // A new text with the same characters must look the same as well.
    EXPECT_EQ(show("一口").rgba, before.rgba);
}

}  // namespace
