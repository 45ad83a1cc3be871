/*
 * Shows two ways to turn pages: a box that is swiped sideways at the left, and a set of titled
 * tabs at the right. Both are filled with framed sheets from the same helper, each with one large
 * word in its middle. The swiped box also gets a hint below it that is bound to it.
 */
#include "VLMultiPage.h"
#include "VLPageHint.h"
#include "VLPageScrollBox.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

constexpr unsigned kHeight = 330;
constexpr unsigned kSwipedWidth = 290;
constexpr unsigned kTabbedWidth = 362;

class PagingPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("翻页", "左边用手指翻页，右边点标签换页。");
        addSwipedPages({32, 70});
        addTabbedPages({348, 40});
        return true;
    }

private:
    void addSwipedPages(engine::Point place) {
        constexpr const char* kSeasons[] = {"春山", "夏雨", "秋水", "冬雪"};
        VLPageScrollBox* box = placed(VLPageScrollBox::boxWithWidthHeight(kSwipedWidth, kHeight), place);
        box->setScrollVertical(false);
        float x = 0;
        for (const char* season : kSeasons) {
            box->addChild(placed(sheet(season, {kSwipedWidth, kHeight}), {x, 0}));
            // The sheets stand side by side at 0, 290, 580 and 870. x ends at 1160, which then
            // serves as the width of the whole content.
            x += kSwipedWidth;
        }
        box->setContentSize({x, kHeight});
        addChild(box);

        VLPageHint* hint = VLPageHint::hintWithType(EnumPgaeHintTypeHorizontal);
        hint->setBoundPageScrollBox(box);
        hint->setAnchorPoint({0.5F, 0.5F});
        // Centred under the box by its anchor: 32 + 145 = 177 across, and 24 below the box's lower
        // edge.
        addChild(placed(hint, {place.x + kSwipedWidth / 2.0F, place.y - 24}));
    }

    void addTabbedPages(engine::Point place) {
        constexpr const char* kBags[] = {"行囊", "兵器", "书信"};
        VLMultiPage* pages = placed(VLMultiPage::pageWithType(EnumMultiPageTypeSmall), place);
        pages->setContentSize({kTabbedWidth, kHeight + 30});
        unsigned index = 0;
        for (const char* bag : kBags) {
            pages->addPage(sheet(bag, {kTabbedWidth, kHeight - 30}));
            // The title belongs to the page added just before, so index has to advance once for
            // each page.
            pages->setTitleAtPage(bag, "", 20, index++);
        }
        addChild(pages);
    }

    static VLNode* sheet(const char* text, engine::Size size) {
        VLDragNode* sheet = framed(EnumFrameTypeListGold, size);
        VLLabel* label = VLLabel::labelWithStringFont(text, "", 44);
        label->setColor(kGold);
        label->setAnchorPoint({0.5F, 0.5F});
        sheet->addChild(placed(label, size.middle()));
        return sheet;
    }
};

}  // namespace

Page* pagingPage() {
    return engine::make<PagingPage>();
}

}  // namespace gallery
