#include "VLActivityIndicator.h"
#include "VLBaseScene.h"
#include "VLNavigationController.h"
#include "VLWindow.h"
#include "VLWindowController.h"
#include "engine/Director.h"
#include "gallery/Pages.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace gallery {

namespace {

constexpr engine::Size kWindowSize{460, 320};

// A window with a button that opens the next one.
class SampleWindow : public VLWindowController {
public:
    bool init(int number) {
        VLWindow* window = VLWindow::window();
        if (!window) return false;
        window->setContentSize(kWindowSize);
        window->setTitle(fmt::format("第 {} 层窗口", number).c_str());
        window->setTag(number);

        VLLabel* text = VLLabel::labelWithStringFont("下面的窗口此时收不到触摸。", "", 20);
        text->setColor(kCream);
        window->addChild(placed(text, {40, 170}));
        VLButton* next = placed(VLButton::button(EnumBtnType9Atlas), {40, 60});
        next->setContentSize({180, 50});
        next->setTitle("再开一层", "", 20);
        next->setSelectorOnButtonClicked({this, &SampleWindow::openNext});
        window->addChild(next);
        return VLWindowController::init(window);
    }

private:
    void openNext() {
        if (VLNavigationController* navigation = bindNavigationController())
            navigation->pushWindowController(engine::make<SampleWindow>(getTag() + 1));
    }
};

class WindowsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("窗口", "窗口从一边滑入，或在原处展开；用右上角的叉关闭。");
        constexpr const char* kWays[] = {"从右滑入", "从左滑入", "从下滑入", "从上滑入"};
        float x = 40;
        for (int style = 0; style < 4; ++style, x += 165)
            addButton(kWays[style], {x, 340, 150, 52}, {this, &WindowsPage::push})->setTag(style);
        addButton("原处展开", {40, 260, 150, 52}, {this, &WindowsPage::add});
        addButton("等待服务器", {205, 260, 150, 52}, {this, &WindowsPage::showWaiting});
        return true;
    }

private:
    static VLNavigationController& navigation() {
        return *VLBaseScene::getRunningScene()->getNavigationController();
    }

    void push(VLButton* button) {
        navigation().pushWindowController(engine::make<SampleWindow>(1), button->getTag());
    }

    void add() {
        auto* controller = engine::make<SampleWindow>(1);
        const engine::Size screen = engine::director()->windowSize();
        controller->getWindow()->setAnchorPoint({0.5F, 0.5F});
        controller->getWindow()->setPosition(screen.width / 2, screen.height / 2);
        navigation().addWindowController(controller);
    }

    void showWaiting() { VLActivityIndicator::getSingleton()->showWithText("请稍候……", 3); }
};

}  // namespace

Page* windowsPage() {
    return engine::make<WindowsPage>();
}

}  // namespace gallery
