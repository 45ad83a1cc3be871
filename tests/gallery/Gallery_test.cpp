/*
 * Plays the gallery scene on a test stage with taps, drags and typed text, then checks the scene's
 * state or compares its picture with a stored one. Each test gets a new stage and scene from the
 * fixture and reaches a page through its menu button or showPage. Waits between the steps let
 * animations run. Most places are fixed stage points, so moving things on a page means changing
 * the numbers here.
 */
#include "VLListBox.h"
#include "VLNavigationController.h"
#include "engine/Async.h"
#include "engine/Director.h"
#include "engine/Random.h"
#include "gallery/GalleryScene.h"
#include "gallery/Pages.h"
#include "support/Stage.h"
#include "vlengine/VLMainScene.h"

#include <cstdlib>

namespace {

// Places in the menu.
enum { Buttons = 0, Windows = 1, List = 2, Dragging = 5, Form = 7, Walking = 10, Goods = 14 };

// Searches only the direct children, in their order, and gives null when none is a T. The pointer
// is borrowed: it doesn't keep the child alive.
template <class T>
T* firstChild(engine::Node& parent) {
    for (const auto& child : *parent.getChildren())
        if (auto* found = dynamic_cast<T*>(child.get())) return found;
    return nullptr;
}

class Gallery : public testing::Test {
protected:
    Gallery() { stage.show(scene); }

    // Declared before the scene, because members are initialized in this order and the scene is
    // created once the stage exists.
    test::Stage stage;
    gallery::GalleryScene* scene = gallery::GalleryScene::scene();
};

// Whatever a player does in whatever order, nothing breaks.
TEST_F(Gallery, SurvivesAnImpatientPlayer) {
    // A fixed seed makes a failure repeatable for whatever draws from the C generator.
    std::srand(7);
    const auto somewhere = [] { return engine::Point{engine::random01() * 960, engine::random01() * 640}; };
    for (std::size_t page = 0; page < gallery::pages().size(); ++page) {
        scene->showPage(static_cast<int>(page));
        for (int i = 0; i < 20; ++i) {
            // Steps 0, 4, 8, 12 and 16 drag and the other 15 tap. Text follows steps 0, 5, 10 and
            // 15, whether or not a field is ready for it.
            if (i % 4 == 0)
                stage.drag(somewhere(), somewhere(), 0.1F);
            else
                stage.tap(somewhere());
            if (i % 5 == 0) stage.type("渡口a1\n");
        }
    }
    EXPECT_EQ(engine::director()->runningScene(), scene);
}

TEST_F(Gallery, AWindowCoversTheMenuUntilItIsClosed) {
    const auto openWindows = [this] {
        return scene->getNavigationController()->getWindowControllers()->count();
    };
    stage.tap(*scene->menuButton(Windows));
    stage.tap({310, 416});
    stage.wait(0.3F);
    // This tap aims at the menu while the window is open, and the count must still be 1 after it.
    stage.tap(*scene->menuButton(List));
    EXPECT_EQ(openWindows(), 1);
    stage.tap({926, 604});
    stage.wait(0.3F);
    EXPECT_EQ(openWindows(), 0);
}

TEST_F(Gallery, TheListGlidesAndSpringsBack) {
    stage.tap(*scene->menuButton(List));
    auto* list = firstChild<VLEngine::VLListBox>(*scene->page());
    ASSERT_TRUE(list);

    // A drag of 60 points alone can't carry a list from offset 0 past 100, so the glide has to add
    // the rest.
    stage.drag({400, 200}, {400, 260});
    stage.wait(0.6F);
    EXPECT_GT(list->getOffset().y, 100);
    // Pulls 300 points the other way. The first item must then rest at exactly 420, so the check
    // also fails while the list is still moving.
    stage.drag({400, 400}, {400, 100});
    stage.wait(0.4F);
    EXPECT_EQ(list->getItems()->at<VLEngine::VLNode>(0)->toWorld({}).y, 420);
}

TEST_F(Gallery, TheWandererWalksAroundWhatIsInHisWay) {
    stage.tap(*scene->menuButton(Walking));
    // The street is looked up only after the pending asynchronous work is done, and among the
    // scene's children, not the page's.
    engine::finishAsyncWork();
    stage.wait(0.1F);
    auto* street = firstChild<VLEngine::VLMainScene>(*scene);
    ASSERT_TRUE(street);
    const auto wanderer = street->arrayOfElement()->getVector().front();
    // Divides a map point by the cell size and cuts off the fraction. The casts to unsigned need
    // coordinates that aren't negative.
    const auto isBlocked = [street](engine::Point place) {
        const engine::Size cell = street->getCellSize();
        return street->isPassMaskCell(static_cast<unsigned>(place.x / cell.width),
                                      static_cast<unsigned>(place.y / cell.height));
    };
    // Guards the test itself: if this point were free, a straight walk could reach the goal and
    // prove nothing.
    ASSERT_TRUE(isBlocked({1240, 620})) << "on the straight way";

    const engine::Point goal{1420, 620};
    stage.tap(street->mapPointToScreenPoint(goal));
    // Gives the walk at most 100 steps of 0.1 seconds. The place is checked after each step, so a
    // blocked cell crossed within one step would go unnoticed.
    for (int step = 0; step < 100 && wanderer->getPosition() != goal; ++step) {
        stage.wait(0.1F);
        ASSERT_FALSE(isBlocked(wanderer->getPosition()));
    }
    EXPECT_EQ(wanderer->getPosition(), goal);
}

// What a player does on some pages, and how they look then.
TEST_F(Gallery, LooksAsItShould) {
    // Without the menu, so that a new page changes no picture.
    for (std::size_t i = 0; i < gallery::pages().size(); ++i)
        scene->menuButton(static_cast<int>(i))->setIsVisible(false);
    scene->showPage(Buttons);
    stage.tap({330, 420});
    stage.tap({330, 420});
    EXPECT_TRUE(test::looksLike(stage.picture(), "gallery_buttons"));

    // The sword changes places with the bow.
    scene->showPage(Dragging);
    stage.wait(0.1F);
    stage.press({300, 380});
    stage.wait(0.6F);
    stage.moveTo({620, 380});
    stage.release();
    EXPECT_TRUE(test::looksLike(stage.picture(), "gallery_dragging"));

    scene->showPage(Form);
    stage.wait(0.1F);
    stage.tap({700, 110});
    stage.type("多谢，那就明早。");
    stage.type("\n");
    stage.wait(0.1F);
    EXPECT_TRUE(test::looksLike(stage.picture(), "gallery_form"));

    // A chest opens while a lantern rises.
    scene->showPage(Goods);
    // The waits fix the moment of the picture, so changing one of them changes how far the moving
    // things have come.
    stage.wait(4.5F);
    stage.tap({590, 134});
    stage.wait(1.5F);
    EXPECT_TRUE(test::looksLike(stage.picture(), "gallery_goods"));
}

}  // namespace
