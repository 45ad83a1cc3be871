/*
 * Shows the ways in which a window can appear, and a waiting indicator. The page's buttons either
 * push a full-size window with a style, or add a small one in the middle of the screen. Each
 * window is a SampleWindow, whose own button pushes another on top through the navigation
 * controller it is bound to.
 */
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

constexpr engine::Size kSmallWindow{460, 260};

// A window with a button that opens the next one.
class SampleWindow : public VLWindowController {
public:
    // The frame of a window is a picture as large as the screen; a small one brings its own.
    bool init(int number, bool small) {
        VLWindow* window = VLWindow::window();
        if (!window) return false;
        window->setTag(number);
        window->setTitle(fmt::format("窗口 {}", number).c_str());
        if (small) {
            window->setContentSize(kSmallWindow);
            window->setFrameVisibled(false);
            VLDragNode* sheet = framed(EnumFrameTypeListGold, kSmallWindow);
            sheet->setBackgroundColor({24, 18, 14, 255});
            // The order -1 puts the sheet behind the text and the button.
            window->addChild(sheet, -1);
        }

        // Read after the small size is set: 460 by 260 gives (230, 130), hence the text at y = 160
        // and the button at y = 80.
        const engine::Point middle = window->getContentSize().middle();
        VLLabel* text = VLLabel::labelWithStringFont("它开着的时候，下面什么都点不到。", "", 20);
        text->setColor(kCream);
        text->setAnchorPoint({0.5F, 0.5F});
        window->addChild(placed(text, middle + engine::Point{0, 30}));
        VLButton* next = placed(VLButton::button(EnumBtnType9Atlas), middle - engine::Point{0, 50});
        next->setAnchorPoint({0.5F, 0.5F});
        next->setContentSize({180, 50});
        next->setTitle("再开一层", "", 20);
        next->setSelectorOnButtonClicked({this, &SampleWindow::openNext});
        window->addChild(next);
        // The base class takes over the window once it is complete.
        return VLWindowController::init(window);
    }

private:
    void openNext() {
        if (VLNavigationController* navigation = bindNavigationController())
            navigation->pushWindowController(engine::make<SampleWindow>(getTag() + 1, false));
    }
};

class WindowsPage : public Page {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("窗口", "窗口从一边滑入，或在原处展开；用右上角的叉关闭。");
        constexpr const char* kWays[] = {"从右滑入", "从左滑入", "从下滑入", "从上滑入"};
        float x = 40;
        // x runs through 40, 205, 370 and 535. The tag carries the style to push(), so the order
        // of kWays must match the numbers that pushWindowController() takes.
        for (int style = 0; style < 4; ++style, x += 165)
            addButton(kWays[style], {x, 340, 150, 52}, {this, &WindowsPage::push})->setTag(style);
        // Below the middle of the screen, where the waiting indicator has its text.
        addButton("原处展开", {40, 160, 150, 52}, {this, &WindowsPage::add});
        addButton("等待服务器", {205, 160, 150, 52}, {this, &WindowsPage::showWaiting});
        return true;
    }

private:
    // Needs a running scene with a navigation controller, as neither pointer is checked.
    static VLNavigationController& navigation() {
        return *VLBaseScene::getRunningScene()->getNavigationController();
    }

    void push(VLButton* button) {
        navigation().pushWindowController(engine::make<SampleWindow>(1, false), button->getTag());
    }

    void add() {
        auto* controller = engine::make<SampleWindow>(1, true);
        // With the anchor in its centre, the window's position is its middle, so both lines
        // together centre it on the screen.
        controller->getWindow()->setAnchorPoint({0.5F, 0.5F});
        controller->getWindow()->setPosition(engine::director()->windowSize().middle());
        navigation().addWindowController(controller);
    }

    void showWaiting() { VLActivityIndicator::getSingleton()->showWithText("请稍候……", 3); }
};

}  // namespace

Page* windowsPage() {
    return engine::make<WindowsPage>();
}

}  // namespace gallery
