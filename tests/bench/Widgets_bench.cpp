/*
 * Times a whole frame of 500 widgets against the bare renderer calls that paint the same things,
 * so that the difference is what the widget tree costs. The benchmark saves a small picture,
 * builds one scene from it and hands two callbacks to bench::compare: one steps the director, the
 * other issues the quads and texts itself. Both sides take a widget's kind and place from the same
 * two functions, which keeps the two frames comparable.
 */
#include "Compare.h"

#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/View.h"

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace {

using namespace engine;
using namespace VLEngine;

constexpr int kWidgets = 500;
constexpr int kKinds = 4;
constexpr Size kScreen{960, 640};
constexpr const char* kText = "三国";
constexpr float kFontSize = 20;
constexpr Color kPanelColor{60, 30, 20, 255};
constexpr Size kPanelSize{24, 24};

// Pictures, labels, buttons and panels, and for each the quads that it comes down to.
class Window {
public:
    // The picture has to be on disk before a Window is made, because its tile is looked up and
    // dereferenced here.
    explicit Window(const std::string& picture) : picture_(*pictureTile(picture.c_str())) {
        for (int i = 0; i < kWidgets; ++i) {
            VLNode* widget = makeWidget(kindOf(i), picture.c_str());
            widget->setPosition(placeOf(i));
            node->addChild(widget);
        }
    }

    void drawBare() {
        Renderer& renderer = director()->renderer();
        renderer.beginFrame({});
        for (int i = 0; i < kWidgets; ++i) drawBare(kindOf(i), placeOf(i));
        renderer.endFrame();
    }

    VLNode* node = VLNode::node();

private:
    // A fixed scatter, the same in each run: widget 100 lands at 3700 % 900 = 100 and 9100 % 600 =
    // 100.
    static Point placeOf(int widget) {
        return {static_cast<float>(widget * 37 % 900), static_cast<float>(widget * 91 % 600)};
    }

    // Those of a kind follow each other, so that few calls of the library draw them: its time would hide that
    // of the widgets.
    static int kindOf(int widget) { return widget * kKinds / kWidgets; }

    static VLNode* makeWidget(int kind, const char* picture) {
        if (kind == 0) return VLImage::imageWithFile(picture);
        if (kind == 1) return VLLabel::labelWithStringFont(kText, "", kFontSize);
        if (kind == 2) {
            auto* button = VLButton::button();
            button->setBackgroundImage(picture);
            button->setTitle(kText, "", kFontSize);
            return button;
        }
        auto* panel = VLNode::node();
        panel->setContentSize(kPanelSize);
        panel->setBackgroundColor(kPanelColor);
        return panel;
    }

    // The kinds must match makeWidget: 0 is a picture, 1 a label, 2 a button with both, 3 a
    // coloured panel. A change to a widget there needs the same change here, or the comparison is
    // no longer fair.
    void drawBare(int kind, Point place) {
        Renderer& renderer = director()->renderer();
        const float top = text_->pixelSize().height;
        if (kind == 0 || kind == 2)
            renderer.drawQuad(picture_.getTexture(), {place, kPanelSize}, {0, 0, 1, 1}, kWhite);
        // A label costs two texts, a black one shifted by (1, -1) and the white one over it; a
        // button's title has no such shadow.
        if (kind == 1) text_->draw(renderer, place + Point{1, top - 1}, {0, 0, 0, 255});
        if (kind == 1 || kind == 2) text_->draw(renderer, place + Point{0, top}, kWhite);
        if (kind == 3) renderer.drawQuad(nullptr, {place, kPanelSize}, {}, kPanelColor);
    }

    VLTile picture_;
    Ref<Text> text_ = Text::text(kText, "", kFontSize);
};

void windowOfWidgets(benchmark::State& state) {
    // A small surface, since filling pixels says nothing about widgets.
    director()->setView(View::open(ViewKind::Offscreen, 48, 32));
    director()->view()->create(kScreen.width, kScreen.height);
    const std::string picture = std::filesystem::temp_directory_path() / "widgets_bench.png";
    Image image = Image::blank(24, 24);
    std::ranges::fill(image.rgba, 200);
    image.savePng(picture.c_str());
    {
        // The inner block ends the Window, with the tile and text it holds, before the director is
        // purged.
        Window window(picture);
        Scene* scene = Scene::scene();
        scene->addChild(window.node);
        director()->startScene(scene);
        // The scene has been given the widgets and the director the scene by now, so the pool can
        // let go of its share.
        drainAutoreleasePool();
        bench::compare(
            state, [] { director()->step(1.0F / 60); }, [&] { window.drawBare(); }, 2);
    }
    purgeDirector();
    std::filesystem::remove(picture);
}
BENCHMARK(windowOfWidgets)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
