#include "VLScrollBox.h"
#include "gallery/Pages.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace gallery {

namespace {

class ScrollingPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("滚动", "用手指拖动：内容会滑行，拉过头会弹回。");

        constexpr int kRows = 30;
        constexpr float kRowHeight = 52;
        constexpr unsigned kWidth = 420;
        constexpr unsigned kHeight = 380;
        VLScrollBox* box = placed(VLScrollBox::boxWithWidthHeight(kWidth, kHeight), {40, 40});
        box->setScrollHorizontal(false);
        box->setVisibleVerticalSlider(true);
        box->setContentSize({kWidth, kRows * kRowHeight});
        for (int i = 0; i < kRows; ++i) {
            VLNode* row = placed(VLNode::node(), {0, kHeight - kRowHeight * static_cast<float>(i + 1)});
            row->setContentSize({kWidth, kRowHeight - 4});
            row->setBackgroundColor(i % 2 == 0 ? engine::Color{60, 46, 36, 200}
                                               : engine::Color{44, 34, 28, 200});
            VLLabel* text = VLLabel::labelWithStringFont(fmt::format("第 {} 行", i + 1).c_str(), "", 20);
            text->setColor(kCream);
            row->addChild(placed(text, {16, 10}));
            box->addChild(row);
        }
        addChild(box);
        return true;
    }
};

}  // namespace

Page* scrollingPage() {
    return engine::make<ScrollingPage>();
}

}  // namespace gallery
