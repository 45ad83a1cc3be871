/*
 * Shows a list that grows by twelve rows whenever it is scrolled to its end. The page is the
 * list's own delegate: selecting or unselecting a row changes that row's frame, and selecting also
 * writes its number into chosen_. Both the first rows and the later ones come from addRows.
 */
#include "VLDragNode.h"
#include "VLListBox.h"
#include "gallery/Pages.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace gallery {

namespace {

constexpr unsigned kWidth = 400;
constexpr unsigned kHeight = 390;
constexpr float kRowHeight = 54;
// Twelve rows of 54 are 648 high, more than the list's 390, so the first batch already leaves
// something to scroll.
constexpr int kRowsAtOnce = 12;

class ListPage : public Page, public VLListBoxDelegate {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("列表", "拖动列表，点一行选中；拉过末尾会再取来几行。");
        list_ = placed(VLListBox::boxWithWidthHeight(kWidth, kHeight), {36, 34});
        list_->setVisibleVerticalSlider(true);
        list_->setDelegate(this);
        addRows();
        addChild(list_.get());
        chosen_ = addText("还没有选中", {480, 380}, 22, kGold);
        return true;
    }

    void onListBoxItemSelected(VLListBox* list, VLNode* item, unsigned index) override {
        // The cast holds because addRows adds nothing but VLDragNode rows.
        static_cast<VLDragNode*>(item)->setFrameType(EnumFrameTypeListSelect);
        chosen_->setText(fmt::format("选中第 {} 行", index + 1).c_str());
    }
    void onListBoxItemUnSelected(VLListBox* list, VLNode* item, unsigned index) override {
        static_cast<VLDragNode*>(item)->setFrameType(EnumFrameTypeListNormal);
    }
    void onListBoxScrollToEnd(VLListBox* list) override { addRows(); }

private:
    void addRows() {
        for (int i = 0; i < kRowsAtOnce; ++i) {
            VLDragNode* row = framed(EnumFrameTypeListNormal, {kWidth, kRowHeight});
            // The count is read before the row is added, so numbers run on across batches: 1 to
            // 12, then from 13.
            VLLabel* text = VLLabel::labelWithStringFont(
                fmt::format("第 {} 封来信", list_->itemCount() + 1).c_str(), "", 20);
            text->setColor(kCream);
            row->addChild(placed(text, {20, 14}));
            list_->addItem(row);
        }
    }

    engine::Ref<VLListBox> list_;
    engine::Ref<VLLabel> chosen_;
};

}  // namespace

Page* listPage() {
    return engine::make<ListPage>();
}

}  // namespace gallery
