/*
 * Shows one enlarged picture through a smaller scroll box, so that there is something to drag. The
 * picture is a child of the box and the box a child of the page; a picture that cannot be loaded
 * makes init() fail.
 */
#include "VLAnimationHelp.h"
#include "VLImage.h"
#include "VLScrollBox.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

class ScrollingPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("滚动", "拖动画面：松手后会滑行，拉过头会弹回。");
        constexpr unsigned kWidth = 660;
        constexpr unsigned kHeight = 380;
        VLImage* picture = VLImage::imageWithFile(VLAnimationHelp::getRealUIResourcePath("imgBK/img0004.jp"));
        if (!picture) return false;
        picture->setScale(kZoom);
        const engine::Size size = picture->getContentSize() * kZoom;

        VLScrollBox* box = placed(VLScrollBox::boxWithWidthHeight(kWidth, kHeight), {36, 36});
        box->setContentSize(size);
        // A scaled height of 1000 would give y = 380 - 1000 = -620.
        box->addChild(placed(picture, {0, kHeight - size.height}));
        addChild(box);
        box->setOffset({(size.width - kWidth) / 2, (size.height - kHeight) / 3});
        return true;
    }

private:
    static constexpr float kZoom = 1.6F;
};

}  // namespace

Page* scrollingPage() {
    return engine::make<ScrollingPage>();
}

}  // namespace gallery
