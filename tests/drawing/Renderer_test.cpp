/*
 * Checks the renderer through what ends up on a small surface: how quads are gathered into draw
 * calls, how lost textures return, and how sprites and particles are placed. Each test paints one
 * or more frames and compares pixels or counts calls. Points have their origin at the bottom left,
 * while rows of the image are counted from the top, so y 0 shows in the last row.
 */
#include "Canvas.h"
#include "support/Files.h"

#include "engine/ParticleSystem.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/TextureCache.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace {

using namespace engine;

using RendererTest = test::Canvas;

TEST_F(RendererTest, OneCallForEachRun) {
    const auto picture = test::texture("R\n");
    const auto other = test::texture("B\n");
    other->setSmooth(false);  // and so on a page of its own
    const auto dot = [&](Texture* texture, int x) {
        renderer().drawQuad(texture, {static_cast<float>(x), 0, 1, 1}, {0, 0, 1, 1}, kWhite);
    };
    const Image image = paint([&] {
        for (int x = 0; x < 4; ++x) dot(picture, x);
        // A clip that no quad uses must not end the run, so the five quads of the first picture
        // stay in one call.
        renderer().pushClip({0, 0, 2, 2});  // nothing is drawn with it
        renderer().popClip();
        dot(picture, 4);
        dot(other, 5);
        dot(picture, 6);
    });
    // A row takes 9 characters with its newline, so this cuts out the sixth and last row. The runs
    // are picture, other, picture: three calls.
    EXPECT_EQ(test::read(image).substr(5 * 9), "RRRRRBR.\n");
    EXPECT_EQ(renderer().drawCalls(), 3);
}

TEST_F(RendererTest, TextsShareTheirRun) {
    std::vector<Ref<Text>> texts;
    for (const char* text : {"背包", "技能", "任务 3/5"}) texts.emplace_back(Text::text(text, "", 20));
    paint([&] {
        // The texts lie on top of each other, which does not matter, as only the calls are
        // counted.
        for (const auto& text : texts) text->draw(renderer(), {0, 6}, kWhite);
    });
    EXPECT_EQ(renderer().drawCalls(), 1);
}

TEST_F(RendererTest, AVertexOutsideTheTextureSpoilsNothing) {
    const auto picture = test::texture("RRRRBBBB\n");
    // Across the width u runs from -0.5 to 1.5. At the middle of pixel 7 it is -0.5 + 2 * 7.5 / 8
    // = 1.375, beyond the right edge, where the blue of the edge must go on.
    const Vertex corners[] = {
        {{0, 6}, kWhite, {-0.5F, 0}}, {{8, 6}, kWhite, {1.5F, 0}}, {{8, 0}, kWhite, {1.5F, 1}}};
    const Image image = paint([&] {
        // One texel, 0.125 of 8, in the bottom left corner, which the triangle leaves free. It
        // must keep its red although both are drawn from the same texture.
        renderer().drawQuad(picture, {0, 0, 1, 1}, {0, 0, 0.125F, 1}, kWhite);
        renderer().drawTriangles(picture, corners, std::array{0, 1, 2});
    });
    EXPECT_EQ(image.at(0, 5), (Color{255, 0, 0}));
    EXPECT_EQ(image.at(7, 1), (Color{0, 0, 255}));
}

TEST_F(RendererTest, LostTexturesAreMadeAnew) {
    const test::TemporaryFolder folder;
    const std::string path = folder / "picture.pn";  // told by its content
    ASSERT_TRUE(test::image("RG\n").savePng(path.c_str()));
    const Ref<Texture> fromFile = director()->textures().addImage(path.c_str());
    const Ref<Texture> fromMemory = test::texture("BK\n");
    const auto draw = [&] {
        renderer().drawQuad(fromFile, {0, 0, 2, 1}, {0, 0, 1, 1}, kWhite);
        renderer().drawQuad(fromMemory, {2, 0, 2, 1}, {0, 0, 1, 1}, kWhite);
    };
    // The first four letters of the last row: two from the file, two from memory.
    const auto bottomRow = [&] { return test::read(paint(draw)).substr(5 * 9, 4); };
    EXPECT_EQ(bottomRow(), "RGBK");

    // The files changed meanwhile, which shows what was read again.
    ASSERT_TRUE(test::image("GR\n").savePng(path.c_str()));
    EXPECT_EQ(bottomRow(), "RGBK");
    SDL_Event reset{.type = SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&reset);
    // The event is only queued until the view delivers its input. After that the file is read
    // again and shows GR, while BK has no file and must come back from memory.
    director()->view()->deliverInput();
    EXPECT_EQ(bottomRow(), "GRBK");

    ASSERT_TRUE(test::image("RG\n").savePng(path.c_str()));
    director()->textures().reloadAll();
    EXPECT_EQ(bottomRow(), "RGBK");

    setSize(8, 6);  // another surface
    EXPECT_EQ(bottomRow(), "RGBK");

    std::filesystem::remove(path);
    director()->textures().reloadAll();
    // With its file gone the picture draws nothing, and the white background shows.
    EXPECT_EQ(bottomRow(), "..BK");
}

TEST_F(RendererTest, SpritesFlipAndBlend) {
    const auto picture = test::texture(
        "RG\n"
        "BK\n");
    const Ref<Sprite> sprite = Sprite::spriteWithTexture(picture);
    // The position is the centre: two pixels at scale 2 make four, which cover x 2 to 6 and y 1 to
    // 5.
    sprite->setPosition({4, 3});
    sprite->setFlipX(true);
    sprite->setScale(2);
    const auto visit = [&] { sprite->visit(); };
    // Without smoothing the enlarged pixels keep hard edges that can be read as letters.
    picture->setSmooth(false);
    EXPECT_EQ(test::read(paint(visit)),
              "........\n"
              "..GGRR..\n"
              "..GGRR..\n"
              "..KKBB..\n"
              "..KKBB..\n"
              "........\n");
    sprite->setBlendMode(BlendMode::Add);
    // This pixel was black before. Added to the white background, black leaves it white.
    EXPECT_EQ(paint(visit).at(3, 3), kWhite);
    EXPECT_FALSE(Sprite::spriteWithFile("no such picture.png"));
}

TEST_F(RendererTest, PicturesOfAnySizeAndPlace) {
    setSize(300, 200);
    Image pixels = Image::blank(1000, 1000);
    std::ranges::fill(pixels.rgba, 255);
    const Ref<Sprite> sprite = Sprite::spriteWithTexture(make<Texture>(&Texture::initWithImage, pixels));
    sprite->setColor({0, 0, 0});
    // Black at 128 over white gives 255 - 128 = 127. A gap would stay at 255 and a pixel drawn
    // twice would fall to about 63, so one comparison finds both.
    sprite->setOpacity(128);
    const auto visit = [&] { sprite->visit(); };
    for (const float rotation : {0.0F, 30.0F}) {
        sprite->setRotation(rotation);
        for (const float scale : {1.0F, 1e3F, 1e20F}) {
            SCOPED_TRACE(testing::Message() << "turned by " << rotation << ", times " << scale);
            sprite->setScale(scale);
            // Must be set anew for each scale, as the inner loop leaves the sprite at NAN.
            sprite->setPosition({150, 100});
            const Image shown = paint(visit);
            int even = 0;
            for (int i = 0; i < 300 * 200; ++i) even += shown.at(i % 300, i / 300) == Color{127, 127, 127};
            EXPECT_EQ(even, 300 * 200) << "gaps, or pixels drawn twice";

            // Even at scale 1e20 the picture reaches only about 5e22 from its centre, far short of
            // 1e30, so none of these places may colour the middle.
            for (const float place : {1e30F, HUGE_VALF, NAN}) {
                sprite->setPosition({place, 100});
                EXPECT_EQ(paint(visit).at(150, 100), kWhite);
            }
        }
    }
}

TEST_F(RendererTest, ParticlesAreBornFlyAndEnd) {
    const test::TemporaryFolder folder;
    ASSERT_TRUE(test::image("R\n").savePng((folder / "dot.png").c_str()));
    const std::string path = folder.write("rain.plist", R"(<?xml version="1.0"?><plist><dict>
        <key>texture</key><string>dot.png</string>
        <key>duration</key><string>2</string>
        <key>maximum</key><string>100</string>
        <key>perSecond</key><string>1</string>
        <key>life</key><string>3.5</string>
        <key>source</key><string>0.5 0.5</string>
        <key>angle</key><string>0</string>
        <key>speed</key><string>2</string>
        <key>gravity</key><string>0 1</string>
        <key>startSize</key><string>1</string>
        <key>endSize</key><string>1</string>
        <key>startColor</key><string>1 1 1 1</string>
        <key>endColor</key><string>1 1 1 1</string>
        </dict></plist>)");
    const Ref<ParticleSystem> rain = ParticleSystem::particleWithFile(path.c_str());
    ASSERT_TRUE(rain);
    rain->onEnter();
    rain->update(1);
    rain->update(1);
    // A particle is born in each update and moves from the next one on. The first has gone from
    // 0.5, 0.5 to 2.5, 1.5: two points by its speed, one by gravity, which acts before the move.
    // The second is still at the source.
    EXPECT_EQ(test::read(paint([&] { rain->visit(); })),
              "........\n"
              "........\n"
              "........\n"
              "........\n"
              "..R.....\n"
              "R.......\n");
    EXPECT_FALSE(rain->isActive());
    // The ages are now 4 and 3 against a life of 3.5, so one is left; the next second ends that
    // one too.
    rain->update(3);
    EXPECT_EQ(rain->particleCount(), 1);
    rain->update(1);
    EXPECT_EQ(rain->particleCount(), 0);
}

}  // namespace
