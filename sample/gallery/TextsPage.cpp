#include "VLAnimationHelp.h"
#include "VLImage.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

class TextsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("文字", "标签可以有阴影和描边，字号以像素计。");
        float y = 390;
        for (const float size : {16.F, 22.F, 30.F, 40.F}) {
            addText("山高水长，Far hills 2026", {40, y - size}, size);
            y -= size + 16;
        }
        VLLabel* outlined = addText("描边的文字", {40, 150}, 44, {255, 236, 190, 255});
        outlined->setDoubleRenderWithColor({0, 0, 0, 0});
        outlined->setStrokeWithColor({150, 40, 24, 255}, 2);
        VLLabel* shadowed = addText("远一点的阴影", {340, 150}, 44, {214, 236, 226, 255});
        shadowed->setDoubleRenderWithColor({0, 0, 0, 160}, 4);
        return true;
    }
};

}  // namespace

Page* textsPage() {
    return engine::make<TextsPage>();
}

}  // namespace gallery
