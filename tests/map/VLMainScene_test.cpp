/*
 * Runs the map scene on a small stage and checks loading, scrolling, drawing, passability, taps
 * and the life of its elements. A DrawnMap is written as rows of characters, one per cell of 40 by
 * 40, and counts its launches, errors and taps; Signpost elements log what happens to them.
 * Loading ends in two steps: the background work has to finish, and then a frame has to pass
 * before the map reports. Map points count y downwards and touches count it upwards, so on a stage
 * 200 high a touch at height 120 meets map y 80.
 */
#include "vlengine/VLMainScene.h"

#include "engine/Async.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "engine/TextureCache.h"
#include "support/DrawnMap.h"
#include "support/FileReads.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

namespace {

using engine::Point;
using engine::Rect;
using test::DrawnMap;
using test::Stage;
using testing::ElementsAre;
using namespace VLEngine;

// Gives open ground without walls, as rows of equal length.
std::vector<std::string> meadow(int columns, int rows) {
    return std::vector(static_cast<std::size_t>(rows), std::string(static_cast<std::size_t>(columns), '.'));
}

// Keeps what happens to it, and does what a test asks when it is tapped.
class Signpost : public VLSceneElement {
public:
    void startup() override {
        VLSceneElement::startup();
        events += "up ";
    }
    void cleanup() override {
        VLSceneElement::cleanup();
        events += "down ";
    }
    void draw() override { wasDrawn = true; }
    void onTapped(VLSceneElement* element) {
        events += "tap ";
        // The element takes itself off the map in the middle of its own tap. The test that uses
        // this holds a Ref to it, so it outlives the removal.
        if (leavesWhenTapped) getMainScene()->removeElement(this);
    }

    std::string events;
    bool wasDrawn = false;
    bool leavesWhenTapped = false;
};

// Position and cover are set separately, because drawing and tapping go by the cover. An empty
// rectangle gives an element for tests that look only at its life or set the cover later.
Signpost* signpost(const Rect& cover) {
    auto* post = engine::make<Signpost>();
    post->setPosition(cover.origin);
    post->setFrameRect(cover);
    post->setSelectorOnClicked({post, &Signpost::onTapped});
    return post;
}

TEST(VLMainScene, LoadsInTheBackgroundAndReportsOnce) {
    Stage stage;
    auto* map = engine::make<DrawnMap>();
    stage.show(map);
    const std::string first = DrawnMap::write(stage.folder(), "first.tmx", meadow(3, 3));
    const std::string second = DrawnMap::write(stage.folder(), "second.tmx", meadow(5, 4));

    EXPECT_FALSE(map->launchMap("/missing.tmx"));
    EXPECT_TRUE(map->launchMap(first.c_str()));
    EXPECT_TRUE(map->launchMap(second.c_str())) << "silences the first one";
    EXPECT_EQ(map->launches, 0) << "never inside the call";
    // The size of the second map, 5 by 4 cells of 40, is known at once, although its launch is
    // reported later.
    EXPECT_EQ(map->getMapSize(), (engine::Size{200, 160})) << "known to all that arrives during the load";
    // The order matters: the frame after the background work is what delivers the result to the
    // map.
    const auto finishLoad = [&] {
        engine::finishAsyncWork();
        stage.nextFrame();
    };
    finishLoad();
    EXPECT_EQ(map->launches, 1);

    const std::string damaged = stage.folder().write("maps/damaged.tmx", "<map/>");
    map->launchMap(damaged.c_str());
    finishLoad();
    EXPECT_THAT(map->errors, ElementsAre("damaged.tmx is no map"));
    EXPECT_EQ(map->getMap()->columns, 5) << "the old map stays";

    // Here both the picture and the map go away during a load. The pointer may be dangling after
    // the removal, so nothing is asked of the map any more; the load just has to end quietly.
    std::filesystem::remove(stage.folder() / "maps/tiles.png");
    map->launchMap(first.c_str());
    map->removeFromParentAndCleanup(true);
    finishLoad();  // nobody is left to tell
}

TEST(VLMainScene, LoadsAnImageOnceThatManyTileSetsName) {
    Stage stage;
    std::string text = test::contentOf(DrawnMap::write(stage.folder(), "one.tmx", meadow(3, 3)));
    // Adds 19 tile sets of two tiles each, with first ids 3, 5 and so on up to 39, so that their
    // ranges don't overlap. With the one already there that makes 20, all naming the same picture.
    for (int i = 1; i < 20; ++i)
        text.insert(text.find("<layer"), "<tileset firstgid='" + std::to_string(1 + 2 * i) +
                                             "' tilewidth='40' tileheight='40' columns='2' tilecount='2'>"
                                             "<image source='tiles.png'/></tileset>");
    const engine::Ref<DrawnMap> map = engine::make<DrawnMap>();
    const test::FileReads reads;
    map->launchMap(stage.folder().write("maps/many.tmx", text).c_str());
    engine::finishAsyncWork();
    stage.nextFrame();
    ASSERT_EQ(map->launches, 1);
    EXPECT_EQ(map->getMap()->tileSets.size(), 20U);
    EXPECT_EQ(reads.counts().at(stage.folder() / "maps/tiles.png"), 1);
}

TEST(VLMainScene, ReadsItsGroundAgainOnlyWhenTheGraphicsCardHasLostIt) {
    Stage stage({400, 200});
    DrawnMap::on(stage, meadow(10, 5));
    // Counting starts after the map has loaded, so the first round expects no read. Each loss
    // after that costs exactly one, and the colour shows that the ground really is back.
    const test::FileReads reads;
    for (const int losses : {0, 1, 2}) {
        if (losses > 0) engine::director()->textures().reloadAll();
        stage.wait(0.05F);
        EXPECT_EQ(stage.colorAt({200, 100}), DrawnMap::kGround);
        EXPECT_EQ(reads.counts()[stage.folder() / "maps/tiles.png"], losses);
    }
}

TEST(VLMainScene, DrawsNoElementThatIsFarOffTheScreen) {
    Stage stage({400, 200});
    DrawnMap* map = DrawnMap::on(stage, meadow(50, 5));
    map->setMapCenter({200, 100});
    const engine::Ref<Signpost> near = signpost({100, 50, 40, 40});
    const engine::Ref<Signpost> far = signpost({1500, 50, 40, 40});
    const engine::Ref<Signpost> reachingIn = signpost({1500, 50, 40, 40});
    // The position stays at 1500, but the cover now runs from 300 to 1540 and reaches 100 into the
    // view, which ends at 400. What counts for drawing is the cover, not the position.
    reachingIn->setFrameRect({300, 50, 1240, 40});
    for (Signpost* post : {near.get(), far.get(), reachingIn.get()}) map->addElement(post);
    stage.wait(0.02F);
    EXPECT_TRUE(near->wasDrawn);
    EXPECT_FALSE(far->wasDrawn);
    EXPECT_TRUE(reachingIn->wasDrawn);
}

TEST(VLMainScene, StopsScrollingAtItsEdges) {
    Stage stage({400, 200});
    DrawnMap* map = DrawnMap::on(stage, meadow(20, 3));
    // The map is 800 by 120 and the window 400 by 200. Across, the centre stays between 200 and
    // 600, half a window from either edge. The map is lower than the window, so its y is 60, the
    // middle, whatever was asked for.
    const struct {
        Point asked;
        Point center;
    } cases[] = {{{0, 0}, {200, 60}}, {{500, 60}, {500, 60}}, {{900, 10}, {600, 60}}};
    for (const auto& [asked, center] : cases) {
        map->setAnchorPoint(asked);
        EXPECT_EQ(map->getMapCenter(), center) << "the map is lower than the window";
        EXPECT_EQ(map->mapPointToScreenPoint(center), (Point{200, 100}));
    }
    // With the centre at 600 the view begins at x 400. The first rectangle reaches to 410, the
    // second ends at 390.
    EXPECT_TRUE(map->isMapRectIntersectScreen({390, 0, 20, 20}));
    EXPECT_FALSE(map->isMapRectIntersectScreen({370, 0, 20, 20}));
}

TEST(VLMainScene, DrawsItsCellsInPlace) {
    Stage stage({120, 80});
    DrawnMap::on(stage, {"#..", "..#"});
    stage.wait(0.02F);
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 2; ++row) {
            // The walls are at column 0 of row 0 and column 2 of row 1. Row 0 is the upper one, so
            // its bottom edge is at screen height 40.
            const bool isWall = column == 2 * row;
            const float left = static_cast<float>(column) * 40;
            const float bottom = static_cast<float>(1 - row) * 40;
            // Two opposite corners, one pixel inside the cell, reveal a shift in either direction
            // that the middle of the cell would hide.
            for (const Point corner : {Point{left + 1, bottom + 1}, Point{left + 39, bottom + 39}})
                EXPECT_EQ(stage.colorAt(corner), isWall ? DrawnMap::kWall : DrawnMap::kGround)
                    << column << ',' << row;
        }
}

TEST(VLMainScene, FillsTheScreenWhileItsSceneIsMovedAside) {
    Stage stage({120, 80});
    DrawnMap::on(stage, {"...", "...", "###"});
    engine::director()->runningScene()->setPosition({0, 30});
    stage.wait(0.02F);
    // With the scene moved up by 30, this point lies 20 below the scene's own lower edge. The wall
    // row has to be drawn there, though it is out of view when the scene is in place.
    EXPECT_EQ(stage.colorAt({60, 10}), DrawnMap::kWall);
}

TEST(VLMainScene, KnowsWhereOneCanPass) {
    Stage stage;
    DrawnMap* map = DrawnMap::on(stage, {".#o", ".12"});
    // True means that the cell is blocked, despite the name. Cells outside the map count as
    // blocked too, including -1, which becomes a huge number as an unsigned value.
    EXPECT_FALSE(map->isPassMaskCell(0, 0));
    EXPECT_TRUE(map->isPassMaskCell(1, 0));
    EXPECT_TRUE(map->isPassMaskCell(static_cast<unsigned>(-1), 0));
    EXPECT_TRUE(map->isPassMaskCell(3, 1));
    // The points are in pixels: x 90 is in column 2, the cell marked o, and x 70 is in column 1, a
    // plain wall.
    EXPECT_TRUE(map->isObjectMaskPos({90, 10}));
    EXPECT_FALSE(map->isObjectMaskPos({70, 10}));

    EXPECT_EQ(map->getDynamicMaskIndex(2, 1), 2);
    EXPECT_FALSE(map->isPassMaskCell(2, 1));
    // The digits in the map name dynamic masks, which are open until they are set. Switching them
    // off as a whole opens the cell again, although mask 2 is still set.
    map->setDynamicMask(2, true);
    EXPECT_TRUE(map->isPassMaskCell(2, 1));
    EXPECT_FALSE(map->isPassMaskCell(1, 1)) << "another mask";
    map->setHaveDynMask(false);
    EXPECT_FALSE(map->isPassMaskCell(2, 1));
}

TEST(VLMainScene, ATapGoesToTheFrontElementOrToTheMap) {
    Stage stage({400, 200});
    DrawnMap* map = DrawnMap::on(stage, meadow(10, 5));
    // Both covers contain map point (120, 80). The first element gets the tap although it was
    // added before the other, so the order of adding doesn't decide.
    const engine::Ref<Signpost> front = signpost({100, 60, 40, 40});
    const engine::Ref<Signpost> behind = signpost({100, 40, 40, 60});
    map->addElement(front);
    map->addElement(behind);

    stage.tap({120, 120});  // 80 below the map's top
    EXPECT_EQ(front->events, "up tap ");
    front->setIsVisibled(false);
    stage.tap({120, 120});
    behind->leavesWhenTapped = true;
    stage.tap({120, 120});
    // The first tap went to the other element, the next two came here, and the removal during the
    // last one ended it. A later tap at that place falls through to the map.
    EXPECT_EQ(behind->events, "up tap tap down ");
    EXPECT_THAT(map->taps, ElementsAre());

    stage.tap({120, 120});
    EXPECT_THAT(map->taps, ElementsAre(Point{120, 80}));
    stage.drag({120, 120}, {300, 120});
    map->setAcceptTouches(false);
    stage.tap({120, 120});
    EXPECT_EQ(map->taps.size(), 1U) << "a drag is no tap";
}

TEST(VLMainScene, ATapCountsWhereItCameDownWhileTheMapScrolls) {
    Stage stage({400, 200});
    DrawnMap* map = DrawnMap::on(stage, meadow(20, 5));
    const engine::Ref<Signpost> walker = signpost({});
    map->addElement(walker);
    const auto pressAndScroll = [&] {
        map->setMapCenter({200, 100});
        walker->setFrameRect({60, 60, 40, 40});
        stage.press({120, 120});
        // After this scroll of 60 the finger is over map x 180, while the walker has moved onto x
        // 120, where the press came down. Going by the release would report the wrong point, and
        // going by the walker's new place would tap him.
        map->setMapCenter({260, 100});
        walker->setFrameRect({100, 60, 40, 40});
        stage.nextFrame();
    };
    pressAndScroll();
    stage.release();
    EXPECT_THAT(map->taps, ElementsAre(Point{120, 80}));
    EXPECT_EQ(walker->events, "up ") << "he came there only later";

    pressAndScroll();
    map->load(stage, meadow(20, 5));
    stage.release();
    EXPECT_EQ(map->taps.size(), 1U) << "that place was on the last map";
}

// The second finger's taps must not be taken for part of the thumb's touch, and the thumb, once
// lifted, adds no tap of its own.
TEST(VLMainScene, AFingerTapsWhileAThumbRestsOnTheGlass) {
    Stage stage({400, 200});
    DrawnMap* map = DrawnMap::on(stage, meadow(10, 5));
    constexpr int kThumb = 1;
    stage.press({20, 20}, kThumb);
    stage.tap({120, 120});
    stage.tap({160, 120});
    stage.release(kThumb);
    EXPECT_THAT(map->taps, ElementsAre(Point{120, 80}, Point{160, 80}));
}

TEST(VLMainScene, ElementsLiveWithTheirMap) {
    Stage stage;
    const engine::Ref<DrawnMap> map = engine::make<DrawnMap>();
    const engine::Ref<Signpost> post = signpost({});
    map->addElement(post, 7);
    map->addElement(signpost({}), 7);
    EXPECT_EQ(post->events, "") << "the map is not on the stage yet";
    // Two elements have tag 7; the one added first is found.
    EXPECT_EQ(map->getElementByTag(7), post);
    stage.show(map);
    map->addElement(post, 8);
    EXPECT_EQ(map->arrayOfElement()->count(), 2) << "only the tag changes";

    const engine::Ref<DrawnMap> other = engine::make<DrawnMap>();
    other->addElement(post);
    EXPECT_EQ(post->getMainScene(), other);
    EXPECT_EQ(map->arrayOfElement()->count(), 1);
    map->removeElement(post);
    EXPECT_EQ(post->getMainScene(), other) << "it is not on this map";
    // It began when the map came on the stage and ended when it moved. There is no second start,
    // because the other map isn't on the stage.
    EXPECT_EQ(post->events, "up down ");
}

TEST(VLMainScene, ElementsEndBeforeTheirMap) {
    Stage stage;
    const engine::Ref<Signpost> post = signpost({});
    {
        const engine::Ref<DrawnMap> map = engine::make<DrawnMap>();
        // Without this the pool would still hold the map after the block, and the test would look
        // at an element whose map is alive.
        engine::drainAutoreleasePool();
        map->addElement(post);
    }
    EXPECT_EQ(post->getMainScene(), nullptr);
}

}  // namespace
