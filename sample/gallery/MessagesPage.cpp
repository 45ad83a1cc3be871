/*
 * Offers seven buttons that open messages, questions, tips, a menu and an input window. init makes
 * the buttons from a table that pairs each title with a method. Where an answer is wanted, the
 * method passes onEnd or onTyped along, and these write the outcome into result_. The news, the
 * warning and the announcement pass no handler, so they leave result_ as it was.
 */
#include "UI/EditWindow.h"
#include "UI/Messages.h"
#include "UI/menuList.h"
#include "VLScrollTip.h"
#include "gallery/Pages.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace gallery {

namespace {

class MessagesPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("消息", "消息、提示和菜单总在最上面；它们的结果写在下方。");
        constexpr std::pair<const char*, void (MessagesPage::*)()> kButtons[] = {
            {"通知", &MessagesPage::showNews},     {"询问", &MessagesPage::ask},
            {"警告", &MessagesPage::warn},         {"公告", &MessagesPage::announce},
            {"物品提示", &MessagesPage::showItem}, {"菜单", &MessagesPage::showMenu},
            {"输入", &MessagesPage::askForName},
        };
        engine::Point place{40, 340};
        for (const auto& [title, open] : kButtons) {
            addButton(title, {place, {150, 52}}, {this, open});
            place.x += 165;
            // x runs through 40, 205, 370 and 535; the next value, 700, is past the limit, so the
            // fifth button starts the second row at y = 260.
            if (place.x > 600) place = {40, 260};
        }
        result_ = addText("还没有结果", {40, 180}, 22);
        return true;
    }

private:
    void showNews() { showMessage("*0获得*3青龙偃月刀*0，已放入背包。", kRightImgType); }
    void ask() {
        showConfirmationWindow("*0是否花费*2 50 元宝*0购买*3青龙偃月刀*0？", WIN_YES_NO,
                               {this, &MessagesPage::onEnd});
    }
    void warn() { showMessage("背包已经满了，请先整理背包，再来领取奖励。", WIN_YES, kWarmImgType); }
    void announce() { showScrollTip("*0恭喜*3李明*0获得*7青龙偃月刀*0！", 4, 2, {600, 620}, false, 12); }
    void showItem() {
        constexpr const char* kActions[] = {"使用", "出售", "分享"};
        showTip("*0攻击 +120_命中 +15_*4需要等级 30", kActions, {this, &MessagesPage::onEnd})
            ->setTitle("*7青龙偃月刀");
    }
    void showMenu() {
        menuList* menu = menuList::newStringList();
        menu->setReturnSelector({this, &MessagesPage::onEnd});
        menu->createMenu("李明", 2, "私聊_查看资料_加为好友_加入黑名单_复制名字", EnumBtnTypeForm);
    }
    void askForName() {
        EditWindow* dialog = EditWindow::editWnd();
        dialog->setEdiEndSelector({this, &MessagesPage::onTyped});
        dialog->addToCurWnd();
    }

    // The answer arrives as the tag of the node that is passed in, so one handler serves the
    // question, the tip and the menu alike.
    void onEnd(VLNode* window) { result_->setText(fmt::format("选择：{}", window->getTag()).c_str()); }
    // Gets no window to ask, so it reads the text through the static method of EditWindow.
    void onTyped() { result_->setText(fmt::format("名字：{}", EditWindow::getContentText()).c_str()); }

    engine::Ref<VLLabel> result_;
};

}  // namespace

Page* messagesPage() {
    return engine::make<MessagesPage>();
}

}  // namespace gallery
