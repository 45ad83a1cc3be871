/*
 * Checks how an animation advances through its frames, finishes, covers its place and draws, and
 * how the factory reads animations from plist files and keeps or frees them. The first tests paint
 * animations in memory and move time on with a Stage. The FrameFiles tests write pictures and a
 * plist into the stage's folder, point the shared factory there, and count file reads or look up
 * textures to see what was cached. Positions count y downwards from the top, whereas colorAt takes
 * screen points with y upwards from the bottom. An engine::Ref decides what counts as shown, so
 * where one is dropped matters.
 */
#include "vlengine/VLAnimation.h"

#include "engine/Director.h"
#include "engine/TextureCache.h"
#include "support/DrawnMap.h"
#include "support/FileReads.h"
#include "vlengine/MemoryCache.h"
#include "vlengine/VLAnimationFactory.h"
#include "vlengine/VLPath.h"
#include "vlengine/VLTexture2D.h"

#include <gtest/gtest.h>

namespace {

using engine::Color;
using engine::Rect;
using test::DrawnMap;
using test::paintedAnimation;
using test::Stage;
using namespace VLEngine;

constexpr Color kRed{200, 0, 0};
constexpr Color kGreen{0, 200, 0};
constexpr Color kBlue{0, 0, 200};

class Listener : public engine::Object {
public:
    void onComplete(VLAnimation* animation) {
        ++calls;
        // Taken during the call, so it shows that the flag is already set when the listener hears
        // of the end; asking the animation afterwards couldn't tell.
        wasCompleted = animation->getIsCompleted();
    }
    int calls = 0;
    bool wasCompleted = false;
};

TEST(VLAnimation, RepeatsOrPlaysOnePass) {
    Stage stage;
    Listener listener;
    const engine::Ref<VLAnimation> animation = paintedAnimation({10, 10}, {kRed, kGreen, kBlue});
    // At 10 frames a second a picture lasts 0.1 s. The test looks after 0.15 s, midway between two
    // changes, so small rounding errors in the steps can't tip the result: index 1 is up.
    animation->setFPS(10);
    animation->setSelectorOnComplete({&listener, &Listener::onComplete});
    stage.wait(1);
    EXPECT_EQ(animation->getCurrentFrameIndex(), 0) << "not started";

    animation->startup();
    stage.wait(0.15F);
    EXPECT_EQ(animation->getCurrentFrameIndex(), 1);
    // The hold costs one picture length. At 0.25 s index 2 would be due, but index 1 stays; by
    // 0.45 s the animation has shown index 2 and wrapped round to 0, which sets the completed flag
    // without a call to the listener.
    animation->setCurrentFramePauseOneTime();
    stage.wait(0.1F);
    EXPECT_EQ(animation->getCurrentFrameIndex(), 1) << "held for one more";
    stage.wait(0.2F);
    EXPECT_EQ(animation->getCurrentFrameIndex(), 0);
    EXPECT_TRUE(animation->getIsCompleted());
    EXPECT_EQ(listener.calls, 0) << "it goes on";

    // Ending and starting again clears the completed flag left by the first pass. The 2 s that
    // follow are far longer than the 0.3 s of three pictures, so a second pass would show up as a
    // second call or as an index other than 2.
    animation->cleanup();
    animation->setAutoremoveOnComplete(true);
    animation->startup();
    EXPECT_FALSE(animation->getIsCompleted());
    stage.wait(2);
    EXPECT_EQ(listener.calls, 1);
    EXPECT_TRUE(listener.wasCompleted);
    EXPECT_EQ(animation->getCurrentFrameIndex(), 2);
}

TEST(VLAnimation, LeavesItsMapWhenComplete) {
    Stage stage({400, 200});
    DrawnMap* map =
        DrawnMap::on(stage, {"..........", "..........", "..........", "..........", ".........."});
    VLAnimation* animation = paintedAnimation({20, 20}, {kRed});
    animation->setAutoremoveOnComplete(true);
    map->addElement(animation);
    // The picture is 20 high and stands on y 100 of a map 200 high, so it fills map y 80 to 100,
    // which is screen height 100 to 120. That is why 110 is red and 90 is bare ground.
    animation->setPosition(100, 100);
    stage.wait(0.05F);
    EXPECT_EQ(stage.colorAt({100, 110}), kRed) << "stands on its foot";
    EXPECT_EQ(stage.colorAt({100, 90}), DrawnMap::kGround);
    stage.wait(0.2F);
    EXPECT_EQ(map->arrayOfElement()->count(), 0);
    EXPECT_EQ(stage.colorAt({100, 110}), DrawnMap::kGround);
}

// A frame box of 100 by 80 with its foot 30 from the left, of which 40 by 50 in the upper left are covered.
VLAnimation* lopsided(EnumFrameAnchor anchor) {
    VLAnimationFrames frames;
    frames.box = {100, 80};
    frames.foot = {30, 80};
    frames.cover = {0, 0, 40, 50};
    // One frame without content will do, since the rectangles follow from box, foot and cover, and
    // the test that uses this draws nothing.
    frames.frames.emplace_back();
    return engine::make<VLAnimation>(&VLAnimation::initWithFrames,
                                     std::make_shared<const VLAnimationFrames>(frames), 1, 1, anchor);
}

TEST(VLAnimation, CoversItsPlaceOnTheMap) {
    Stage stage;
    // With the foot as anchor the box starts at 200 - 30 = 170 and 200 - 80 = 120. Mirrored, the
    // foot is 100 - 30 = 70 from the left, so the box starts at 130 and the cover at 130 + 100 -
    // 40 = 190. Scale 2 doubles the distances from the anchor: 200 - 60 = 140 and 200 - 160 = 40.
    // Centred, the box starts at 200 - 50 and 200 - 40, mirrored or not, and only the cover
    // changes sides.
    const struct {
        EnumFrameAnchor anchor;
        bool mirrored;
        engine::Point scale;
        Rect box;
        Rect cover;
    } cases[] = {
        {EnumFrameAnchorFoot, false, {1, 1}, {170, 120, 100, 80}, {170, 120, 40, 50}},
        {EnumFrameAnchorFoot, true, {1, 1}, {130, 120, 100, 80}, {190, 120, 40, 50}},
        {EnumFrameAnchorFoot, false, {2, 2}, {140, 40, 200, 160}, {140, 40, 80, 100}},
        {EnumFrameAnchorCenter, false, {1, 1}, {150, 160, 100, 80}, {150, 160, 40, 50}},
        {EnumFrameAnchorCenter, true, {1, 1}, {150, 160, 100, 80}, {210, 160, 40, 50}},
    };
    for (const auto& [anchor, mirrored, scale, box, cover] : cases) {
        VLAnimation* animation = lopsided(anchor);
        animation->setPosition(200, 200);
        animation->setTransMirror(mirrored);
        animation->setScale(scale);
        EXPECT_EQ(animation->getSourceFrameRect(), box);
        EXPECT_EQ(animation->getFrameRect(), cover);
    }
}

// Draws an animation at the upper left of the screen.
class Canvas : public engine::Node {
public:
    // The places are handed over anew at each draw, so a test can change an entry and see the
    // result after the next frame.
    void draw() override { animation->drawEx({100, 100}, &places); }
    engine::Ref<VLAnimation> animation;
    VLPlaceTextures places;
};

TEST(VLAnimation, WearsOtherPictures) {
    Stage stage({100, 100});
    auto* canvas = engine::make<Canvas>();
    canvas->animation = paintedAnimation({20, 20}, {kRed});
    canvas->animation->setPosition(10, 20);
    stage.show(canvas);
    // The picture is 20 high with its foot 20 below the upper edge, so it fills screen heights 80
    // to 100 and this point lies on it.
    EXPECT_EQ(stage.colorAt({5, 95}), kRed);

    engine::Image green = engine::Image::blank(20, 20);
    // Of the four bytes of a pixel, the second and fourth are green and alpha. With alpha at 200
    // the picture is translucent and blends with what is behind it, so the test below asks for
    // clearly green, not for an exact colour.
    for (std::size_t i = 0; i < green.rgba.size(); ++i) green.rgba[i] = i % 4 == 1 || i % 4 == 3 ? 200 : 0;
    canvas->places[0] = engine::make<engine::Texture>(&engine::Texture::initWithImage, green);
    stage.wait(0.02F);
    EXPECT_GT(stage.colorAt({5, 95}).g, 100);
    // An empty texture hides the picture instead of bringing back the animation's own red one. The
    // opposite corner, which nothing covers, supplies the background colour to compare with.
    canvas->places[0] = VLTexture2D::emptyTexture();
    stage.wait(0.02F);
    EXPECT_EQ(stage.colorAt({5, 95}), stage.colorAt({95, 5}));
}

TEST(VLAnimation, HoldsItsLastFrameWhenItIsShorterThanAskedFor) {
    Stage stage({100, 100});
    auto* canvas = engine::make<Canvas>();
    canvas->animation = paintedAnimation({20, 20}, {kRed, kGreen});
    canvas->animation->setPosition(10, 20);
    // Two frames end at index 1. Drawing falls back to that last one, but the index that was asked
    // for is kept as it is.
    canvas->animation->setCurrentFrameIndex(5);
    stage.show(canvas);
    EXPECT_EQ(stage.colorAt({5, 95}), kGreen);
    EXPECT_EQ(canvas->animation->getCurrentFrameIndex(), 5);
}

// Each test gets its own folder with one good picture, one damaged picture and group 5, whose
// seven entries are partly broken on purpose. The tests rely on these ids, so a new entry shifts
// the index lookups.
class FrameFiles : public testing::Test {
protected:
    FrameFiles() {
        engine::Image::blank(8, 8).savePng(stage.folder().write("ani/img/dot.png", "").c_str());
        stage.folder().write("ani/plist/5.plist", R"(<plist><dict>
            <key>12</key><dict><key>FPS</key><string>20</string><key>box</key><string>30 40</string>
              <key>foot</key><string>15 40</string>
              <key>frames</key><dict><key>0</key><string>dot.png 0 0 8 8 2 3 7; dot.png 0 0 4 4 20 30</string>
                                     <key>1</key><string>dot.png 0 0 8 8 2 3</string></dict></dict>
            <key>9</key><dict><key>frames</key><dict><key>0</key><string>dot.png 0 0 8 8 0 0</string></dict></dict>
            <key>1</key><dict><key>frames</key><dict><key>0</key><string>gone.png 0 0 8 8 0 0</string></dict></dict>
            <key>2</key><dict><key>frames</key><dict><key>0</key><string>dot.png 0 0 8 8 0 0 30</string></dict></dict>
            <key>3</key><dict><key>frames</key><dict><key>0</key><string>dot.png 0 0 8</string></dict></dict>
            <key>6</key><dict><key>frames</key><dict><key>0</key><string>cut.png 0 0 8 8 0 0</string></dict></dict>
            <key>4</key><dict/></dict></plist>)");
        const std::string dot = test::contentOf(stage.folder() / "ani/img/dot.png");
        // A PNG ends with an IEND chunk of 12 bytes, so taking away 16 also damages the chunk
        // before it, while the start of the file stays intact.
        stage.folder().write("ani/img/cut.png", dot.substr(0, dot.size() - 16));
        factory->setConfigFile(stage.folder().write("config.ini", "ani\n").c_str());
    }

    Stage stage;
    VLAnimationFactory* factory = VLAnimationFactory::getSingleton();
};

TEST_F(FrameFiles, BecomeAnimations) {
    const VLAnimation* animation = factory->generateAnimationFormPlist(5, 12, EnumFrameAnchorFoot);
    ASSERT_TRUE(animation);
    EXPECT_EQ(animation->getGroupId(), 5);
    EXPECT_EQ(animation->getIdInGroup(), 12);
    EXPECT_EQ(animation->getFrameCount(), 2);
    EXPECT_EQ(animation->getFPS(), 20);
    // The first frame's parts cover x 2 to 10 and 20 to 24, and y 3 to 11 and 30 to 34. Together
    // that is 22 by 31 starting at (2, 3); less the foot at (15, 40) it starts at (-13, -37).
    EXPECT_EQ(animation->getFrameRect(), (Rect{-13, -37, 22, 31}));

    // Indexes follow the ids as numbers, broken entries included: 1, 2, 3, 4, 6, 9, 12. Index 6 is
    // therefore id 12, which comes first in the file, and index 7 is past the end.
    EXPECT_EQ(factory->generateAnimationByIndex(5, 6)->getIdInGroup(), 12);
    EXPECT_EQ(factory->generateAnimationByIndex(5, 7), nullptr);
    // In turn: an image that doesn't exist, a seventh number of 30 where entry 12 has 7, too few
    // numbers, no frames, a damaged image, and an id that isn't in the file.
    for (const unsigned broken : {1U, 2U, 3U, 4U, 6U, 77U})
        EXPECT_EQ(factory->generateAnimationById(5, broken), nullptr) << broken;
    EXPECT_EQ(factory->generateAnimationById(6, 1), nullptr);
}

TEST_F(FrameFiles, AreReadAnewAfterAnUpdate) {
    // Held across the reload to show that an animation on display keeps its two old frames while
    // new ones come from the new file.
    const engine::Ref<VLAnimation> shown = factory->generateAnimationById(5, 12);
    stage.folder().write("ani/plist/5.plist", R"(<plist><dict><key>12</key><dict>
        <key>frames</key><dict><key>0</key><string>dot.png 0 0 8 8 0 0</string></dict></dict></dict></plist>)");
    const std::string picture = VLPath::getResourceFile(nullptr, "ani/img/dot.png")->c_str();
    engine::Image::blank(16, 16).savePng(picture.c_str());
    factory->reloadConfig();
    EXPECT_EQ(factory->generateAnimationById(5, 12)->getFrameCount(), 1);
    EXPECT_EQ(engine::director()->textures().addImage(picture.c_str())->pixelSize(), (engine::Size{16, 16}));
    EXPECT_EQ(shown->getFrameCount(), 2);
}

// Only the cache still has the image when its file is gone, so a look at the disk would fail.
TEST_F(FrameFiles, AskTheDiskForThePathOfAnImageOnlyOnce) {
    ASSERT_TRUE(factory->generateAnimationById(5, 12));
    ASSERT_TRUE(std::filesystem::remove(stage.folder() / "ani/img/dot.png"));
    EXPECT_TRUE(factory->generateAnimationById(5, 9));
    // The reload forgets the image paths too, so the same request now has to look for the missing
    // file and fails.
    factory->reloadConfig();
    EXPECT_FALSE(factory->generateAnimationById(5, 9));
}

TEST_F(FrameFiles, HavePicturesThatAreDecodedOnceWhenDrawnOrAheadOfIt) {
    const std::string picture = VLPath::getResourceFile(nullptr, "ani/img/dot.png")->c_str();
    for (const bool ahead : {false, true}) {
        // Starts both rounds without a decoded picture; otherwise the second would find the one
        // from the first and count no read.
        factory->reloadConfig();
        const test::FileReads reads;
        const auto readsSoFar = [&] { return reads.counts()[picture]; };
        auto* canvas = engine::make<Canvas>();
        canvas->animation = factory->generateAnimationById(5, 12);
        EXPECT_EQ(readsSoFar(), 0);
        factory->setDecodesAhead(ahead);
        factory->generateAnimationById(5, 12);
        EXPECT_EQ(readsSoFar(), ahead ? 1 : 0);
        canvas->animation->setPosition(20, 40);
        stage.show(canvas);
        EXPECT_EQ(readsSoFar(), 1);
        factory->generateAnimationById(5, 12);
        stage.nextFrame();
        EXPECT_EQ(readsSoFar(), 1) << "the graphics card has it";
        // The factory is a singleton, so the setting would otherwise carry over into later tests.
        factory->setDecodesAhead(false);
    }
}

TEST_F(FrameFiles, OfManyOnlyThoseWithLoadedAnimationsAreKept) {
    const std::string file = test::contentOf(stage.folder() / "ani/plist/5.plist");
    const auto path = [&](int id) { return stage.folder() / ("ani/plist/" + std::to_string(id) + ".plist"); };
    const test::FileReads reads;
    const auto show = [&](int id) {
        stage.folder().write("ani/plist/" + std::to_string(id) + ".plist", file);
        engine::Ref<VLAnimation> animation = factory->generateAnimationById(id, 12);
        // The autorelease pool may still hold the animation, which would make it look used. After
        // this the returned Ref decides whether it stays loaded, and a caller that drops it gives
        // the group up.
        engine::drainAutoreleasePool();
        factory->forceRemoveUnusedAnimation();
        return animation;
    };
    std::vector<engine::Ref<VLAnimation>> crowd{show(5)};
    for (int id = 100; id < 300; ++id) ASSERT_TRUE(show(id));
    EXPECT_TRUE(factory->generateAnimationById(5, 9));
    EXPECT_TRUE(factory->generateAnimationById(100, 9));
    // Group 5 is still held by the crowd, so its other animation needs no second read. Group 100
    // was dropped and pushed out by the 199 groups after it, so it is read again.
    EXPECT_EQ(reads.counts()[path(5)], 1);
    EXPECT_EQ(reads.counts()[path(100)], 2);

    for (int id = 300; id < 450; ++id) crowd.push_back(show(id));
    // Ids 500, 501 and 502 take turns, four times each, and none is held. With 151 groups in the
    // crowd they must still find room, so at most two of the four requests for 500 may read its
    // file.
    for (int i = 0; i < 12; ++i) show(500 + i % 3);
    EXPECT_LE(reads.counts()[path(500)], 2) << "in a large crowd, effects aren't parsed each time";
}

TEST_F(FrameFiles, AreFreedWhenNobodyShowsThem) {
    const std::string picture = VLPath::getResourceFile(nullptr, "ani/img/dot.png")->c_str();
    engine::Ref<VLAnimation> shown = factory->generateAnimationById(5, 12);
    factory->generateAnimationById(5, 9);
    stage.wait(0.02F);
    factory->forceRemoveUnusedAnimation();
    EXPECT_TRUE(engine::director()->textures().find(picture.c_str()));
    shown = nullptr;
    factory->updateToClearMemory(100);
    EXPECT_TRUE(engine::director()->textures().find(picture.c_str())) << "the cache has room for it";
    // The texture was still there with nobody holding the animations, so it is the smaller limit
    // that pushes it out: 8 by 8 pixels of 4 bytes are 256, more than 200.
    MemoryCache::initCacheSize(200);  // the image takes 256 bytes
    factory->updateToClearMemory(100);
    EXPECT_FALSE(engine::director()->textures().find(picture.c_str()));
}

TEST_F(FrameFiles, AnImageThatAnimationsShareCountsOnceAgainstTheCache) {
    // Counted once, 256 bytes fit into 400. Counted for both animations they would be 512, and the
    // cleanup would drop frames that have room.
    MemoryCache::initCacheSize(400);  // the image takes 256 bytes
    factory->generateAnimationById(5, 12);
    factory->generateAnimationById(5, 9);
    stage.wait(0.02F);
    const engine::Texture* image =
        engine::director()->textures().find(VLPath::getResourceFile(nullptr, "ani/img/dot.png")->c_str());
    // Frames that are dropped would let go of the texture, so an unchanged count shows that none
    // were, even if the texture itself survived.
    const unsigned holders = image->retainCount();
    factory->updateToClearMemory(0);
    EXPECT_EQ(image->retainCount(), holders) << "the frames stay";
}

}  // namespace
