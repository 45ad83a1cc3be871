/*
 * Checks how textures share pages and what that does to drawing. The first test works on a bare
 * TexturePage; the others draw whole frames through the Canvas fixture and look at the number of
 * draw calls or at the pixels. The last one plays the same frames on two renderers and compares
 * them.
 */
#include "Canvas.h"
#include "engine/Text.h"
#include "engine/TexturePages.h"

#include <sanitizer/lsan_interface.h>

#include <algorithm>
#include <cstdlib>
#include <vector>

using namespace engine;

namespace {

const Rect kWhole{0, 0, 1, 1};

// The shade fills the alpha byte as well, so the default gives opaque white.
Ref<Texture> plain(int width, int height, std::uint8_t shade = 255) {
    Image image = Image::blank(width, height);
    std::ranges::fill(image.rgba, shade);
    return make<Texture>(&Texture::initWithImage, std::move(image));
}

TEST(TexturePage, RoomThatIsGivenBackIsJoinedAndUsedAgain) {
    TexturePage page({}, 100, 100, true);
    std::vector<SDL_Rect> areas;
    while (const auto area = page.takeArea(30, 20)) areas.push_back(*area);
    // Three areas of 30 fit across 100 and five of 20 fit down it, which makes 15. Each may touch
    // only itself.
    ASSERT_EQ(areas.size(), 15U);
    for (const SDL_Rect& area : areas)
        EXPECT_EQ(std::ranges::count_if(
                      areas, [&](const SDL_Rect& other) { return SDL_HasIntersection(&area, &other); }),
                  1);

    // As 7 and 15 share no factor, each area is returned exactly once, in the mixed order 0, 7,
    // 14, 6 and so on. The whole page fits again only if all the pieces were joined.
    for (std::size_t i = 0; i < areas.size(); ++i) page.giveBack(areas[i * 7 % areas.size()]);
    EXPECT_TRUE(page.takeArea(100, 100));
}

using Pages = test::Canvas;

TEST_F(Pages, ACrowdWhoseOutfitsAllDifferTakesOneCallWithItsNames) {
    setSize(960, 640);
    std::vector<Ref<Texture>> parts;
    // The sizes run from 48 by 52 up to 87 by 88. The vector holds the textures, so none is
    // released before the frame ends.
    for (int i = 0; i < 200 * 5; ++i) parts.push_back(plain(48 + i % 40, 52 + i % 37));
    paint([&] {
        for (std::size_t i = 0; i < parts.size(); ++i) {
            const Point place{static_cast<float>(i * 37 % 900), static_cast<float>(i * 91 % 600)};
            renderer().drawQuad(parts[i], {place, {8, 8}}, kWhole, kWhite);
            if (i % 5 == 4) Text::text("侠客" + std::to_string(i), "", 20)->draw(renderer(), place, kWhite);
        }
    });
    EXPECT_EQ(renderer().drawCalls(), 1);
}

TEST_F(Pages, ATextureThatIsDroppedInAFrameStillShowsInIt) {
    const Image picture = paint([&] {
        // The only reference ends with this statement and the pool is drained before the next
        // quad, whose texture must not take over the room of the red one.
        renderer().drawQuad(test::texture("R\n"), {0, 0, 4, 6}, kWhole, kWhite);
        drainAutoreleasePool();
        renderer().drawQuad(test::texture("G\n"), {4, 0, 4, 6}, kWhole, kWhite);
    });
    EXPECT_TRUE(test::read(picture).starts_with("RRRRGGGG\n"));
}

// Players see OpenGL, and all other tests the software renderer.
TEST_F(Pages, OpenGlShowsWhatTheSoftwareRendererShows) {
    const Ref<Texture> red = test::texture("R\n");
    const Ref<Texture> green = test::texture("G\n");
    const Ref<Texture> sharp = test::texture("BK\nKB\n");
    sharp->setSmooth(false);
    const Ref<Texture> wide = plain(3000, 1);
    // The last two upload nothing, so SDL must still know which page is bound.
    const std::vector<std::vector<Texture*>> frames{
        {red}, {red, green}, {sharp}, {sharp, red, wide, green}, {green, nullptr, red}, {red}, {red, wide}};
    const auto play = [&] {
        std::vector<test::Drawing> shown;
        for (const auto& textures : frames) {
            shown.push_back(test::read(paint([&] {
                float x = 0;
                // The quads stand side by side at x 0, 2, 4 and 6. The null entry must also look
                // alike on both renderers.
                for (Texture* texture : textures)
                    renderer().drawQuad(texture, {(x += 2) - 2, 1, 2, 4}, kWhole, kWhite);
            })));
            // After the third frame the uploads are dropped, so the later frames must bring their
            // textures back.
            if (shown.size() == 3) renderer().forgetTextures();
        }
        // OpenGL takes mirrored quads as they come.
        shown.push_back(test::read(paint([&] {
            renderer().drawQuad(sharp, {2, 1, -2, 2}, kWhole, kWhite);
            renderer().drawQuad(sharp, {4, 3, 2, -2}, kWhole, kWhite);
        })));
        return shown;
    };
    const auto inSoftware = play();

    // The graphics driver never frees what it sets up.
    const __lsan::ScopedDisabler driverLeaks;
    // The software view goes first. SDL reads these variables when it starts video and creates a
    // renderer, so they must be set before the window is opened.
    director()->setView(nullptr);
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_RENDER_DRIVER", "opengl", 1);
    setenv("SDL_RENDER_BATCHING", "1", 1);  // as for players; naming a driver switches it off
    director()->setView(View::open(ViewKind::Window, 8, 6));
    ASSERT_TRUE(director()->view());
    EXPECT_EQ(play(), inSoftware);
}

}  // namespace
