/*
 * Opens four windows built from layout files and fills in what the files can't hold, such as
 * goods, prices and handlers. Each row of kWindows ties a layout number to its texts and to a fill
 * method. A click on a page button leads to open, which loads the window, stores it in window_,
 * runs the fill method and then pushes the window. Later clicks inside the shop or the bag come
 * back to buy and showItem, which find their widgets through window_.
 */
#include "ScriptSupport/UIEditorParser.h"
#include "VLAnimationHelp.h"
#include "VLBaseScene.h"
#include "VLImage.h"
#include "VLListBox.h"
#include "VLNavigationController.h"
#include "VLTable.h"
#include "VLTableBox.h"
#include "VLTextBox.h"
#include "VLWindow.h"
#include "gallery/Pages.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>

using namespace VLEngine;

namespace gallery {

namespace {

// The shop and the bag both use an entry's index as its identity, so the order here is also the
// order in which they show the goods.
constexpr struct Goods {
    const char* picture;
    const char* name;
    const char* description;
    int price;
} kGoods[] = {
    {"img/goodsLantern.png", "纸灯笼", "照亮三里山路。", 60},
    {"img/goodsCake.png", "热米糕", "赶路人的干粮，_趁热吃最香。", 12},
    {"img/goodsPill.png", "回春丹", "一葫芦十二粒，_受伤时服下一粒。", 150},
    {"img/goodsScroll.png", "山水图", "画上的小径_地图里没有。", 320},
    {"img/goodsSword.png", "飞羽剑", "轻如羽毛，快如风。", 880},
    {"img/goodsJade.png", "青玉佩", "带着它，_迷雾会自己散开。", 1500},
};

// Windows whose widgets come from layout files. What changes while the game runs is filled in here.
class LayoutsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("布局文件", "这些窗口写在 sample/resources/common/ui 里，一个控件一行。");
        float y = 350;
        for (const Entry& entry : kWindows) {
            // The layout number serves as the button's tag, and open finds the entry by it.
            addButton(entry.title, {40, y, 150, 52}, {this, &LayoutsPage::open})->setTag(entry.layout);
            addText(entry.description, {220, y + 14});
            y -= 76;
        }
        return true;
    }

private:
    struct Entry {
        int layout;
        const char* title;
        const char* description;
        void (LayoutsPage::*fill)();
    };
    // The bound must match the number of rows in the definition below the class.
    static const Entry kWindows[4];

    static VLNode* layout(int folder, int file) {
        return UIEditorParser::getSingleton()->getUIWithFile(folder, file);
    }
    // The widget with this path in the open window.
    template <class Widget>
    Widget& widget(const char* path) const {
        // The path is looked up inside window_, so that must be set first. The widget must exist
        // and be of the type asked for; a different type throws std::bad_cast.
        return dynamic_cast<Widget&>(*UIEditorParser::getSingleton()->getNodeByID(path, window_.get()));
    }

    void open(VLButton* button) {
        // The result is used without a check for the end, which holds because the tags of these
        // buttons all come from kWindows.
        const Entry& entry = *std::ranges::find(kWindows, button->getTag(), &Entry::layout);
        auto* window = dynamic_cast<VLWindow*>(layout(entry.layout, entry.layout));
        // A layout that gives no window ends the click here, and window_ keeps its former value.
        if (!window) return;
        // Must come before the fill method, which reaches its widgets through window_.
        window_ = window;
        (this->*entry.fill)();
        VLBaseScene::getRunningScene()->getNavigationController()->pushWindowController(
            VLWindowController::controllerWithWindow(window));
    }

    void fillCatalogue() { frameField(widget<VLEdit>("1-11-2")); }
    void fillSettings() { frameField(widget<VLEdit>("5")); }

    void fillShop() {
        // Each opening of the shop starts with the full purse again.
        money_ = 1280;
        for (const Goods& goods : kGoods) {
            // Every good gets its own row from the same layout, in which the tags 1 to 4 are the
            // picture, the name, the price and the buy button.
            VLNode* row = layout(8002, 101);
            if (!row) return;
            static_cast<VLImage*>(row->getChildByTag(1))
                ->setImage(VLAnimationHelp::getRealUIResourcePath(goods.picture));
            static_cast<VLLabel*>(row->getChildByTag(2))->setText(goods.name);
            static_cast<VLLabel*>(row->getChildByTag(3))->setText(fmt::format("{} 文", goods.price).c_str());
            static_cast<VLButton*>(row->getChildByTag(4))
                ->setSelectorOnButtonClicked({this, &LayoutsPage::buy});
            widget<VLListBox>("1").addItem(row);
        }
    }
    void buy(VLButton* button) {
        // The row's tag is read as the index into kGoods, so the button must stay a direct child
        // of its row, and the rows must keep the array's order.
        const Goods& goods = kGoods[button->getParent()->getTag()];
        // A price equal to the money left can still be paid. From 1280 the sword for 880 leaves
        // 400; the jade for 1500 is refused from the start.
        const bool canPay = goods.price <= money_;
        if (canPay) money_ -= goods.price;
        widget<VLLabel>("3").setText(fmt::format("{}", money_).c_str());
        widget<VLTextBox>("2-11").setText(canPay ? "*9掌柜*0_好眼力！归您了。"
                                                 : "*9掌柜*0_这件可不便宜，客官再攒攒？");
    }

    void fillBag() {
        VLTable* page = widget<VLTableBox>("1").getTableByIndex(0);
        for (int i = 0; i < static_cast<int>(std::size(kGoods)); ++i) {
            // Only the first table is filled. Its cells are found by the tags 0 to 5, so it needs
            // at least as many cells as there are goods.
            auto* item = static_cast<VLButton*>(page->getChildByTag(i)->getChildByTag(101));
            item->setTitle(VLAnimationHelp::getRealUIResourcePath(kGoods[i].picture));
            // Replaces the tag 101 by which the button was just found; showItem reads the new one
            // as an index into kGoods.
            item->setTag(i);
            item->setSelectorOnButtonClicked({this, &LayoutsPage::showItem});
        }
    }
    void showItem(VLButton* item) {
        const Goods& goods = kGoods[item->getTag()];
        widget<VLImage>("2-11").setImage(VLAnimationHelp::getRealUIResourcePath(goods.picture));
        widget<VLLabel>("2-12").setText(goods.name);
        widget<VLTextBox>("2-13").setText(goods.description);
    }

    // Weak, so the page doesn't keep a window alive after it has been closed.
    engine::Weak<VLWindow> window_;
    int money_ = 0;
};

const LayoutsPage::Entry LayoutsPage::kWindows[] = {
    {8001, "控件大全", "十六种控件，分在三页上", &LayoutsPage::fillCatalogue},
    {8002, "渡口杂货", "列表的每一行都来自同一个布局", &LayoutsPage::fillShop},
    {8003, "行囊", "两页表格，点一件物品看说明", &LayoutsPage::fillBag},
    {8004, "设置", "勾选、单选和输入", &LayoutsPage::fillSettings},
};

}  // namespace

Page* layoutsPage() {
    return engine::make<LayoutsPage>();
}

}  // namespace gallery
