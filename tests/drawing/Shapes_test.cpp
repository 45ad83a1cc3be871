/*
 * Checks the drawing helpers built on the engine: tiles, nine-slice frames, clips, lines and
 * outlines, and pictures that are loaded in the background or ahead of time. The drawing tests
 * compare painted frames with letter pictures. The loading tests write real files, then look at
 * the callbacks, the file reads and the texture cache. Autoreleased references would keep objects
 * alive there, so the pool is drained before a test relies on something being unused.
 */
#include "Canvas.h"
#include "support/FileReads.h"
#include "support/Files.h"

#include "engine/Async.h"
#include "engine/TextureCache.h"
#include "vlengine/VLAsyncLoadImage.h"
#include "vlengine/VLDraw.h"
#include "vlengine/VLPoint9Atlas.h"
#include "vlengine/VLTile.h"

#include <algorithm>

namespace {

using namespace VLEngine;
using engine::Color;
using engine::Rect;

using TileTest = test::Canvas;

// One tile and the picture it must give; the text in what only names the case when it fails.
struct TileCase {
    const char* what;
    Rect source;
    engine::Point position;
    VLTileTransform transform;
    test::Drawing expected;
};

TEST_F(TileTest, DrawsItsSourceFromTheTopLeftOfTheViewport) {
    const auto picture = test::texture(
        "RGB\n"
        "KGK\n");
    // In the case beyond the picture, source columns -1 to 4 meet a picture three wide and read R,
    // R, G, B, B, B; rows -1 to 2 likewise repeat the first and the last row.
    const TileCase cases[] = {
        {"whole", {0, 0, 3, 2}, {1, 1}, VLTileTransform::None, "......\n.RGB..\n.KGK..\n......\n"},
        {"a part", {1, 0, 2, 1}, {0, 0}, VLTileTransform::None, "GB....\n......\n......\n......\n"},
        {"vertical flip",
         {0, 0, 3, 2},
         {1, 1},
         VLTileTransform::FlipVertical,
         "......\n.KGK..\n.RGB..\n......\n"},
        {"horizontal flip",
         {0, 0, 2, 2},
         {0, 0},
         VLTileTransform::FlipHorizontal,
         "GR....\nGK....\n......\n......\n"},
        {"both", {0, 0, 3, 2}, {3, 2}, VLTileTransform::FlipBoth, "......\n......\n...KGK\n...BGR\n"},
        {"beyond the picture its edge goes on",
         {-1, -1, 6, 4},
         {0, 0},
         VLTileTransform::None,
         "RRGBBB\nRRGBBB\nKKGKKK\nKKGKKK\n"},
        {"cut to nothing", {0, 0, 0, 2}, {0, 0}, VLTileTransform::None, "......\n......\n......\n......\n"},
    };
    setSize(6, 4);
    for (const TileCase& example : cases) {
        VLTile tile(picture);
        // As high as the canvas, so that positions count down from its top edge.
        tile.setViewportSize({6, 4});
        tile.setSourceRect(example.source);
        tile.setPosition(example.position);
        tile.setTransform(example.transform);
        EXPECT_EQ(test::read(paint([&] { tile.draw(); })), example.expected) << example.what;
    }
}

TEST_F(TileTest, BothFormsOfAFadeKeepTheColour) {
    VLTile tile(test::texture("R\n"));
    tile.setViewportSize({1, 1});
    // The same half fade, with the alpha multiplied into the colour and without. Over white both
    // must give red 255 and the rest about 127. Taking the grey for a tint would darken the red to
    // about 191.
    for (const Color color : {Color{128, 128, 128, 128}, Color{255, 255, 255, 128}}) {
        tile.setColor(color);
        // With a viewport one point high, its top left is the bottom left pixel of the canvas.
        const Color pixel = paint([&] { tile.draw(); }).at(0, 5);
        EXPECT_EQ(pixel.r, 255);
        EXPECT_NEAR(pixel.g, 127, 2);
        EXPECT_NEAR(pixel.b, 127, 2);
    }
}

using NineSliceTest = test::Canvas;

TEST_F(NineSliceTest, StretchesWithoutGapsAndKeepsItsCorners) {
    const test::TemporaryFolder folder;
    ASSERT_TRUE(test::image("RKG\n"
                            "KBK\n"
                            "GKR\n")
                    .savePng((folder / "frame.png").c_str()));
    // The four numbers set aside one pixel on each side, so the corners keep their size and only
    // the K edges and the B middle are stretched.
    const std::string description = folder.write("frame.ini", "1 1 1 1\n");
    const auto frame = VLPoint9Atlas::atlas((folder / "frame.png").c_str(), description.c_str());
    ASSERT_TRUE(frame);

    // The point is the top left corner and the frame extends downwards from it, over y 5 to 1.
    frame->setRect({1, 5}, {6, 4});
    EXPECT_EQ(test::read(paint([&] { frame->draw(); })),
              "........\n"
              ".RKKKKG.\n"
              ".KBBBBK.\n"
              ".KBBBBK.\n"
              ".GKKKKR.\n"
              "........\n");

    // At any fraction of a pixel the frame stays closed.
    setSize(40, 40);
    for (const float shift : {0.3F, 0.5F, 0.8F}) {
        for (const float scale : {1.0F, 1.37F, 2.5F}) {
            // At the largest scale the frame is 28.5 wide and ends near 33.3, so it stays inside
            // the 40 pixels.
            frame->setRect({0, 11.4F}, {11.4F, 11.4F});
            const auto pixels = test::read(paint([&] {
                const engine::TransformScope place(
                    renderer(), engine::Transform{scale, 0, 0, scale, 4 + shift, 4 + shift});
                frame->draw();
            }));
            // Every row is white, then one closed stretch, then white.
            for (std::size_t row = 0; row < 40; ++row) {
                // A row takes 41 characters, 40 letters and the newline.
                const std::string line = pixels.substr(row * 41, 40);
                const auto first = line.find_first_not_of('.');
                const auto last = line.find_last_not_of('.');
                if (first == std::string::npos) continue;
                // If the frame runs from column 5 to 30, it takes 26 pixels and 14 must be white.
                // A gap inside would add to the white ones and break the equality.
                EXPECT_EQ(std::count(line.begin(), line.end(), '.'), 40 - static_cast<int>(last - first + 1))
                    << "shift " << shift << ", scale " << scale << "\n"
                    << pixels;
            }
        }
    }
}

using ClipTest = test::Canvas;

TEST_F(ClipTest, AClipIsCutWithTheOneAroundIt) {
    constexpr Color kRed{255, 0, 0};
    constexpr Color kGreen{0, 255, 0};
    constexpr Color kBlue{0, 0, 255};
    const auto fill = [](Color color) { VLDraw::drawRecttangle({0, 0, 8, 6}, color); };
    EXPECT_EQ(test::read(paint([&] {
                  VLDraw::pushScissor({1, 1, 5, 4});
                  fill(kRed);
                  // Cut with the first clip, this leaves x 3 to 6 and y 1 to 3, the green block.
                  VLDraw::pushScissor({3, 0, 5, 3});
                  fill(kGreen);
                  VLDraw::pushScissor({0, 0, 2, 6});  // shares nothing with the ones around it
                  fill(kBlue);
                  VLDraw::popScissor();
                  VLDraw::popScissor();
                  // Two clips are popped, so the first one holds again and trims this to x 1 to 3
                  // and y 3 to 5.
                  VLDraw::drawRecttangle({0, 3, 3, 3}, kBlue);
                  VLDraw::popScissor();
                  VLDraw::drawRecttangle({7, 5, 1, 1}, kBlue);
              })),
              ".......B\n"
              ".BBRRR..\n"
              ".BBRRR..\n"
              ".RRGGG..\n"
              ".RRGGG..\n"
              "........\n");
}

TEST_F(ClipTest, LinesAndOutlines) {
    EXPECT_EQ(test::read(paint([&] {
                  // The outline closes itself without the first corner being repeated. It is two
                  // pixels thick, one on each side of the ideal line, and so reaches the border of
                  // the canvas.
                  const engine::Point corners[] = {{1, 1}, {7, 1}, {7, 5}, {1, 5}};
                  VLDraw::drawPolygon(corners, {255, 0, 0});
                  // The width is spread to both sides of y 3, but the ends stop at x 3 and 5.
                  VLDraw::drawLine({3, 3}, {5, 3}, 2, {0, 0, 255});
              })),
              "RRRRRRRR\n"
              "RRRRRRRR\n"
              "RR.BB.RR\n"
              "RR.BB.RR\n"
              "RRRRRRRR\n"
              "RRRRRRRR\n");
}

struct Loader : engine::Object {
    // A load that failed arrives as a null texture and is noted as 0.
    void onLoaded(engine::Texture* texture) { loaded.push_back(texture ? texture->pixelSize().width : 0); }
    std::vector<float> loaded;
};

using AsyncLoadTest = test::Canvas;

TEST_F(AsyncLoadTest, PicturesAreDecodedOnceAndArriveLaterForTheLiving) {
    const test::TemporaryFolder folder;
    const std::string path = folder / "picture.png";
    ASSERT_TRUE(test::image("RGB\n").savePng(path.c_str()));
    const engine::Ref<Loader> loader = engine::make<Loader>();
    engine::Ref<Loader> leaving = engine::make<Loader>();
    // Leaves the local references as the only owners, so that resetting leaving really ends that
    // object.
    engine::drainAutoreleasePool();

    const test::FileReads reads;
    VLAsyncLoadImage::load(path.c_str(), {leaving.get(), &Loader::onLoaded});
    VLAsyncLoadImage::load(path.c_str(), {loader.get(), &Loader::onLoaded});
    VLAsyncLoadImage::load((folder / "missing.png").c_str(), {loader.get(), &Loader::onLoaded});
    leaving.reset();
    // No callback may run inside load itself, not even for the missing file.
    EXPECT_TRUE(loader->loaded.empty());
    engine::finishAsyncWork();
    // The order of arrival is left open. Expected are a 0 for the missing file and the width 3 for
    // the picture; the loader that is gone adds nothing.
    std::ranges::sort(loader->loaded);
    EXPECT_EQ(loader->loaded, (std::vector<float>{0, 3}));
    // Two requests for one path share a single read. Counting began after the file was saved.
    EXPECT_EQ(reads.counts().at(path), 1);
    EXPECT_TRUE(engine::director()->textures().find(path.c_str()));
}

TEST_F(AsyncLoadTest, TheUnusedImagesThatWereNeededLastStayInTheCache) {
    const test::TemporaryFolder folder;
    engine::TextureCache& cache = engine::director()->textures();
    // Asking for a again makes it newer than b and c, so b was needed longest ago and is the one
    // to go when only 24 bytes may stay.
    for (const char* name : {"a", "b", "c", "a"}) {
        ASSERT_TRUE(test::image("RGB\n").savePng((folder / name).c_str()));
        cache.addImage((folder / name).c_str());
    }
    engine::drainAutoreleasePool();
    cache.removeUnused(24);  // each takes 12 bytes
    EXPECT_TRUE(cache.find((folder / "a").c_str()));
    EXPECT_FALSE(cache.find((folder / "b").c_str()));
    EXPECT_TRUE(cache.find((folder / "c").c_str()));
}

TEST_F(AsyncLoadTest, PreloadedPicturesStayUntilTheyAreCleared) {
    const test::TemporaryFolder folder;
    const std::string path = folder / "picture.png";
    ASSERT_TRUE(test::image("RGB\n").savePng(path.c_str()));
    // Removes whatever nobody holds and then looks, so a picture is found only if the preloader
    // still has a reference to it.
    const auto isKept = [&] {
        engine::drainAutoreleasePool();
        engine::director()->textures().removeUnused();
        return engine::director()->textures().find(path.c_str()) != nullptr;
    };
    VLPreLoadImage::addImage(path.c_str());
    EXPECT_TRUE(isKept());
    VLPreLoadImage::clearImages();
    EXPECT_FALSE(isKept());
}

}  // namespace
