#include "engine/Director.h"
#include "engine/Random.h"
#include "gallery/GalleryScene.h"
#include "gallery/Pages.h"
#include "support/Stage.h"

#include <cstdlib>

namespace {

class Gallery : public testing::Test {
protected:
    Gallery() {
        engine::director()->replaceScene(scene);
        stage.wait(0.1F);
    }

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

}  // namespace
