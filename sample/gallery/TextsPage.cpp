/*
 * Shows plain, outlined and shadowed labels, a text that mixes words, a link and a picture, and a
 * notice that keeps scrolling. init() lays all of it out once. Afterwards only the notice goes on:
 * whenever one has scrolled through, its callback has showNotice() put the next into the same box.
 */
#include "VLScrollTip.h"
#include "VLText.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

constexpr unsigned kNoticeWidth = 660;
constexpr unsigned kNoticeHeight = 36;

class TextsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("文字", "标签、会换行的文字，和滚动的告示。");
        float y = 416;
        // y is the upper edge of each line: 416 - 16 puts the first at 400, and the next edge is
        // 416 - 30 = 386, so the second goes to 364.
        for (const float size : {16.F, 22.F, 30.F}) {
            addText("山高水长，Far hills 2026", {40, y - size}, size);
            y -= size + 14;
        }
        VLLabel* outlined = addText("描边的文字", {420, 362}, 40, {255, 236, 190, 255});
        outlined->setDoubleRenderWithColor({0, 0, 0, 0});
        outlined->setStrokeWithColor({150, 40, 24, 255}, 2);
        VLLabel* shadowed = addText("远一点的阴影", {420, 302}, 40, {214, 236, 226, 255});
        shadowed->setDoubleRenderWithColor({0, 0, 0, 160}, 4);

        addFlowingText({40, 260});
        notices_ = placed(VLScrollBox::boxWithWidthHeight(kNoticeWidth, kNoticeHeight), {40, 30});
        notices_->setBackgroundColor({0, 0, 0, 110});
        notices_->setIsTouchEnabled(false);
        addChild(notices_.get());
        // Needs notices_, so the box must exist by now.
        showNotice();
        return true;
    }

private:
    // Slides through the box, again and again.
    void showNotice() {
        VLScrollTip* notice = VLScrollTip::boxWithWidthHeightFont(kNoticeWidth, kNoticeHeight, "", 20);
        notice->setText("渡口告示：今夜有雨，最后一班船提前到酉时。", kGold);
        notice->setCost(9);
        notice->setTargetPosX(kNoticeWidth);
        notice->setSelectorOnScrollEnd({this, &TextsPage::showNotice});
        // Starts at x = 660, the full width of the box, and so just outside it.
        notices_->addChild(placed(notice, {kNoticeWidth, kNoticeHeight - 6}));
    }

    void addFlowingText(engine::Point place) {
        VLText* text = VLText::textWithWidthFont(640, "", 22);
        text->addNormalText("文字自己换行，中间可以有", kCream);
        text->addTextButton("能点的链接", {255, 220, 120, 255}, {});
        text->addNormalText("，有图片", kCream);
        text->addNormalImage("img/channelSetOpen.png", 0.6F);
        text->addNormalText("，也可以换", kCream);
        text->addNormalText("别的颜色", {150, 210, 190, 255});
        text->addNormalText("。写到一行的尽头，就从下一行接着写，标点也不例外。", kCream);
        addChild(placed(text, place));
    }

    // Kept beyond init(), because each later showNotice() adds to it.
    engine::Ref<VLScrollBox> notices_;
};

}  // namespace

Page* textsPage() {
    return engine::make<TextsPage>();
}

}  // namespace gallery
