#include "engine/Director.h"
#include "engine/Random.h"
#include "gallery/GalleryScene.h"
#include "gallery/Pages.h"
#include "support/Stage.h"

#include <cstdlib>

namespace {

class Gallery : public testing::Test {
protected:
    Gallery() { stage.show(scene); }

    test::Stage stage;
    gallery::GalleryScene* scene = gallery::GalleryScene::scene();
};

// Whatever a player does in whatever order, nothing breaks.
TEST_F(Gallery, SurvivesAnImpatientPlayer) {
    std::srand(7);
    const auto somewhere = [] { return engine::Point{engine::random01() * 960, engine::random01() * 640}; };
    for (std::size_t page = 0; page < gallery::pages().size(); ++page) {
        scene->showPage(static_cast<int>(page));
        for (int i = 0; i < 20; ++i) {
            if (i % 4 == 0)
                stage.drag(somewhere(), somewhere(), 0.1F);
            else
                stage.tap(somewhere());
            if (i % 5 == 0) stage.type("渡口a1\n");
        }
    }
    EXPECT_EQ(engine::director()->runningScene(), scene);
}

// What a player does on some pages, and how they look then.
TEST_F(Gallery, LooksAsItShould) {
    enum { Buttons = 0, Dragging = 5, Form = 7, Goods = 14 };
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
    stage.wait(4.5F);
    stage.tap({590, 134});
    stage.wait(1.5F);
    EXPECT_TRUE(test::looksLike(stage.picture(), "gallery_goods"));
}

}  // namespace
