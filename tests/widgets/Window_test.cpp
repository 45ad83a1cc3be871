/*
 * Tests windows and the navigation controller that stacks them: sliding in and out when pushed and
 * popped, growing and shrinking when added and removed, and which touches a window takes. A
 * recording controller writes every hook, the close of its window and its own end into one shared
 * list, so the tests can check order as well as content. Windows are at rest 0.3 s after opening
 * and still moving after 0.1 s, and the waits choose between the two. The second fixture shows a
 * window without a controller, to follow single taps.
 */
#include "VLWindow.h"

#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLNavigationController.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace {

using engine::Point;
using engine::Ref;
using testing::ElementsAre;
using VLEngine::VLBaseScene;
using VLEngine::VLButton;
using VLEngine::VLNavigationController;
using VLEngine::VLNode;
using VLEngine::VLWindow;
using VLEngine::VLWindowController;

// The tests find a window's close button among its children by this tag.
constexpr int kCloseButtonTag = 5918742;

using Events = std::vector<std::string>;

// Writes down what it hears, as "<name> pushed".
class Controller : public VLWindowController {
public:
    // make() passes its arguments on to this. The list has to be set before a hook or the
    // destructor runs, because note() uses it unchecked.
    bool init(std::string name, int tag, Events* events) {
        name_ = std::move(name);
        events_ = events;
        VLWindow* window = VLWindow::window();
        window->setTag(tag);
        window->setContentSize({600, 400});
        // "closed" comes from the window and not from a hook, so it also shows up when a window is
        // taken away behind the controller's back.
        window->setSelectorOnClose({this, &Controller::onClosed});
        return VLWindowController::init(window);
    }
    // Shows when the last hold on a controller is gone, which the tests use to check ownership.
    ~Controller() override { note("ended"); }

    void onPushEnded() override { note("pushed"); }
    void onPopBegan() override { note("pops"); }
    void onAddEnded() override { note("added"); }
    void onRemovBegan() override { note("removes"); }
    void onBackToSelf() override { note("is back"); }
    void onClosed() { note("closed"); }

private:
    void note(const char* what) { events_->push_back(name_ + " " + what); }

    std::string name_;
    Events* events_ = nullptr;
};

class WindowTest : public testing::Test {
protected:
    WindowTest() { stage.show(scene); }

    // Opened and at rest; nobody but the stack holds it.
    Controller* push(const char* name, int tag) {
        // The pointer returned stays valid only while the stack keeps the controller. When the tag
        // is already taken the new controller is refused and has ended by the time this returns.
        auto* controller = engine::make<Controller>(name, tag, &events);
        windows->pushWindowController(controller);
        stage.wait(0.3F);
        return controller;
    }
    static VLNode* closeButtonOf(const VLWindowController* controller) {
        return controller->getWindow()->getChildByTag(kCloseButtonTag);
    }
    // Leaves an empty list behind, so the next check sees only what happened since.
    Events takeEvents() { return std::exchange(events, {}); }

    Events events;  // outlives the controllers
    test::Stage stage;
    Ref<VLBaseScene> scene = VLBaseScene::scene();
    // Belongs to the scene, so it must not be used once the scene is gone.
    VLNavigationController* windows = scene->getNavigationController();
};

// The screen is 960 by 640, so a window rests at (480, 320) and starts one screen width further
// right, at x = 1440. The hook for the entry comes only once the window is at rest.
TEST_F(WindowTest, SlidesInAndOut) {
    auto* first = push("first", 1);
    EXPECT_THAT(takeEvents(), ElementsAre("first pushed"));
    EXPECT_TRUE(engine::Audio::audio().lastEffect().ends_with("openWindow.mp3"));

    auto* second = engine::make<Controller>("second", 2, &events);
    windows->pushWindowController(second);
    EXPECT_EQ(second->getWindow()->getPosition(), Point(960 + 480, 320));
    stage.wait(0.1F);
    EXPECT_GT(second->getWindow()->getPosition().x, 480);
    stage.wait(0.2F);
    EXPECT_EQ(second->getWindow()->getPosition(), Point(480, 320));
    takeEvents();

    stage.tap(*closeButtonOf(second));
    EXPECT_TRUE(engine::Audio::audio().lastEffect().ends_with("closeWindow.mp3"));
    // The stack changes at once, while the window itself is still sliding out.
    EXPECT_EQ(windows->topWindowController(), first);
    stage.wait(0.1F);
    EXPECT_GT(second->getWindow()->getPosition().x, 480);
    // The order is part of the contract: the hook before the slide, and after it the window's
    // close, the controller's end and only then the news to the one below.
    EXPECT_THAT(takeEvents(), ElementsAre("second pops"));
    stage.wait(0.2F);
    EXPECT_THAT(takeEvents(), ElementsAre("second closed", "second ended", "first is back"));
}

TEST_F(WindowTest, ADoubleTapClosesOneWindow) {
    push("first", 1);
    auto* second = push("second", 2);
    // In place, so that the finger finds the close button again.
    windows->popWindowController(-1);
    // The second controller has already left the stack. A button that simply popped the top one
    // would now take the first window too.
    stage.tap(*closeButtonOf(second));
    stage.wait(0.5F);
    ASSERT_EQ(windows->getWindowControllers()->count(), 1);

    // An added window's close button removes the top one, also without its own controller there.
    auto* third = engine::make<Controller>("third", 3, &events);
    windows->addWindowController(third);
    stage.wait(0.3F);
    stage.tap(*closeButtonOf(third));
    // The first tap has removed the third controller, so this one must find nothing to do and
    // leave the window with tag 1 alone.
    stage.tap(*closeButtonOf(third));
    stage.wait(0.5F);
    EXPECT_EQ(windows->getWindowControllers()->count(), 1);
    EXPECT_EQ(windows->topWindowController()->getTag(), 1);
}

// An added window grows in place from a tenth of its size instead of sliding.
TEST_F(WindowTest, AnAddedWindowGrowsAndShrinks) {
    auto* controller = engine::make<Controller>("box", 1, &events);
    windows->addWindowController(controller);
    EXPECT_FLOAT_EQ(controller->getWindow()->getScaleX(), 0.1F);
    stage.wait(0.3F);
    EXPECT_FLOAT_EQ(controller->getWindow()->getScaleX(), 1);
    EXPECT_THAT(takeEvents(), ElementsAre("box added"));

    // Held here because the loop still reads the window after the controller has let it go.
    const Ref<VLWindow> window = controller->getWindow();
    windows->removeTopWindowController();
    // Runs until the window leaves the stage. The scale may only fall from step to step; a jump
    // back to full size just before the end would be seen as a flash.
    for (float scale = 1; window->isRunning(); stage.wait(0.02F)) {
        EXPECT_LE(window->getScaleX(), scale) << "flashes up at its end";
        scale = window->getScaleX();
    }
    EXPECT_THAT(takeEvents(), ElementsAre("box removes", "box closed", "box ended"));
}

// A root window is neither moved to the middle nor animated, and its controller hears nothing. A
// second root is refused, and as nobody holds it, its end is the only event.
TEST_F(WindowTest, ARootWindowIsJustThere) {
    auto* root = engine::make<Controller>("root", 1, &events);
    EXPECT_TRUE(windows->setRootWindowController(root));
    EXPECT_FALSE(windows->setRootWindowController(engine::make<Controller>("other", 2, &events)));
    stage.wait(0.3F);
    EXPECT_TRUE(root->getWindow()->isRunning());
    EXPECT_EQ(root->getWindow()->getPosition(), Point());
    EXPECT_THAT(takeEvents(), ElementsAre("other ended"));
}

// Three entries overlap, and the third is cut off after 0.1 s. It must not report "added", and the
// other two must still get their own news, not that of the window that closes.
TEST_F(WindowTest, EachHearsOfItsOwnEntryAlsoWhenAnotherOpensOrCloses) {
    windows->pushWindowController(engine::make<Controller>("pushed", 1, &events));
    windows->addWindowController(engine::make<Controller>("added", 2, &events));
    windows->addWindowController(engine::make<Controller>("closed", 3, &events));
    stage.wait(0.1F);
    windows->removeTopWindowController();
    stage.wait(0.5F);
    EXPECT_THAT(takeEvents(), ElementsAre("closed removes", "pushed pushed", "added added", "closed closed",
                                          "closed ended", "added is back"));
}

// A controller whose window was removed by hand stays on the stack until the next closing. Popping
// drops it without a "pops" and goes on to the next one that still has a window.
TEST_F(WindowTest, ClosingSkipsAWindowThatIsGone) {
    push("first", 1);
    push("second", 2);
    push("third", 3)->getWindow()->removeSelfFromParentAndCleanup();
    takeEvents();
    windows->popWindowController();
    EXPECT_THAT(takeEvents(), ElementsAre("third ended", "second pops"));

    stage.wait(0.3F);
    auto* box = engine::make<Controller>("box", 4, &events);
    windows->addWindowController(box);
    stage.wait(0.3F);
    push("fifth", 5)->getWindow()->removeSelfFromParentAndCleanup();
    takeEvents();
    // The button of an added window removes instead of popping. The dead controller above it does
    // hear "removes" this time, and then the box itself goes.
    stage.tap(*closeButtonOf(box));
    EXPECT_THAT(takeEvents(), ElementsAre("fifth removes", "fifth ended", "box removes"));
}

// While the dead top controller is cleared away, its hook removes the window whose button was
// tapped. The closing has then reached its goal and must stop, or it would go on to the first
// window.
TEST_F(WindowTest, ACloseButtonClosesNoOtherWindowWhenItsOwnGoesMeanwhile) {
    struct ClosesTheOneBelow : Controller {
        void onRemovBegan() override { below->removeFromParentAndCleanup(true); }
        VLWindow* below = nullptr;
    };
    push("first", 1);
    auto* box = engine::make<Controller>("box", 2, &events);
    windows->addWindowController(box);
    auto* gone = engine::make<ClosesTheOneBelow>("gone", 3, &events);
    // Set before the push, since the hook uses the pointer unchecked.
    gone->below = box->getWindow();
    windows->pushWindowController(gone);
    stage.wait(0.3F);
    gone->getWindow()->removeSelfFromParentAndCleanup();
    stage.tap(*closeButtonOf(box));
    stage.wait(0.3F);
    ASSERT_TRUE(windows->getWindowControllerByTag(1));
}

// Unlike popping, removing the top one ends with the dead controller: the first gets no "removes".
TEST_F(WindowTest, RemovingTheTopOneTakesNoOtherWithIt) {
    push("first", 1);
    push("second", 2)->getWindow()->removeSelfFromParentAndCleanup();
    takeEvents();
    windows->removeTopWindowController();
    EXPECT_THAT(takeEvents(), ElementsAre("second removes", "second ended"));
}

// While a window with the tag is open, another controller with that tag is turned away and ends at
// once, without a hook.
TEST_F(WindowTest, OneWindowForATag) {
    auto* first = push("first", 1);
    push("again", 1);
    EXPECT_EQ(windows->topWindowController(), first);
    EXPECT_THAT(takeEvents(), ElementsAre("first pushed", "again ended"));

    // Its window is gone, so it no longer stands in the way.
    first->getWindow()->removeSelfFromParentAndCleanup();
    // The old controller is cleared out of the stack first, with "removes" and its end, before the
    // new one opens.
    push("new", 1);
    EXPECT_THAT(takeEvents(), ElementsAre("first closed", "first removes", "first ended", "new pushed"));
}

// The extra hold lets the controller outlive its time on the stack. It is opened again 0.1 s into
// its exit, by slide and by shrinking, and the old exit must neither move, shrink nor remove it
// afterwards.
TEST_F(WindowTest, AControllerCanBeOpenedAgain) {
    const Ref<VLWindowController> kept = push("kept", 1);
    const std::function<void()> leave[] = {[this] { windows->popWindowController(); },
                                           [this] { windows->removeTopWindowController(); }};
    for (const auto& begin : leave) {
        begin();
        stage.wait(0.1F);  // still on its way out
        windows->pushWindowController(kept);
        stage.wait(0.3F);
        EXPECT_EQ(kept->getWindow()->getPosition(), Point(480, 320));
        EXPECT_EQ(kept->getWindow()->getScaleX(), 1);
    }
    // Also while it is open.
    windows->addWindowController(kept);
    stage.wait(0.3F);
    EXPECT_EQ(windows->getWindowControllers()->count(), 1);
    windows->removeAllWindowControllers(true);
    stage.wait(0.3F);
    EXPECT_EQ(windows->topWindowController(), nullptr);
    EXPECT_FALSE(kept->getWindow()->isRunning());
}

// Cuts animations short in several ways and checks that the next one still ends properly. Position
// and scale are both checked, since a slide leaves the first half way and a growth the second.
TEST_F(WindowTest, NoneStopsHalfWay) {
    const Ref<Controller> controller = engine::make<Controller>("window", 1, &events);
    const auto expectInPlace = [&](const char* when) {
        stage.wait(0.3F);
        EXPECT_EQ(controller->getWindow()->getPosition(), Point(480, 320)) << when;
        EXPECT_EQ(controller->getWindow()->getScaleX(), 1) << when;
    };
    windows->pushWindowController(controller);
    windows->pushWindowController(engine::make<Controller>("other", 2, &events));
    windows->bringWindowControllerToTop(controller);
    expectInPlace("brought to the top while it slides in");

    windows->popWindowController();
    stage.wait(0.1F);
    windows->addWindowController(controller);
    stage.wait(0.1F);
    // Takes "other" away as well, so from here on the controller is alone on the stack.
    windows->removeAllWindowControllers();
    windows->pushWindowController(controller);
    expectInPlace("taken away while it grows");

    windows->popWindowController();
    stage.wait(0.1F);
    windows->addWindowController(controller);
    expectInPlace("opened again while it slides out");
}

// The scene goes 0.05 s into the slide. Both controllers must end although the slide never
// finishes, so there is no "is back". The order in which they end is left open.
TEST_F(WindowTest, NothingIsLeftOfASceneThatEndsDuringAnAnimation) {
    push("first", 1);
    push("second", 2);
    windows->popWindowController();
    stage.wait(0.05F);
    takeEvents();
    engine::director()->replaceScene(VLBaseScene::scene());
    // Drops the fixture's own hold; otherwise the old scene would live on after being replaced.
    scene = nullptr;
    stage.wait(0.05F);
    EXPECT_THAT(takeEvents(), testing::UnorderedElementsAre("first closed", "first ended", "second closed",
                                                            "second ended"));
}

// With false there is no animation and no "removes". Both windows close first, and only then do
// the controllers end, all within a wait too short for an animation.
TEST_F(WindowTest, RemovingAllAtOnceTellsNobody) {
    push("first", 1);
    push("second", 2);
    takeEvents();
    windows->removeAllWindowControllers(false);
    stage.wait(0.05F);
    EXPECT_THAT(takeEvents(), ElementsAre("first closed", "second closed", "first ended", "second ended"));
}

class Listener : public engine::Object {
public:
    // A target for selectors that only counts, held by a Ref so the count can be read after the
    // window is gone.
    void onEvent() { ++count; }
    int count = 0;
};

// A window of 400 by 300 in the lower left corner, over a button that fills the screen.
class OpenWindowTest : public testing::Test {
protected:
    // The button is shown first so that the window lies above it. Any touch the window lets
    // through raises the count of "below".
    OpenWindowTest() {
        auto* behind = VLButton::button();
        behind->setContentSize({960, 640});
        behind->setSelectorOnButtonClicked({below.get(), &Listener::onEvent});
        stage.show(behind);
        window->setContentSize({400, 300});
        window->setSelectorOnTouched({touched.get(), &Listener::onEvent});
        window->setSelectorOnClose({closed.get(), &Listener::onEvent});
        stage.show(window);
    }

    test::Stage stage;
    Ref<Listener> below = engine::make<Listener>();
    Ref<Listener> touched = engine::make<Listener>();
    Ref<Listener> closed = engine::make<Listener>();
    Ref<VLWindow> window = VLWindow::window();
};

// A tap inside counts as touched. One outside the 400 by 300 closes the window but is still kept
// from the button, and only the next tap at the same place reaches it. Shown again, the window
// takes touches as before.
TEST_F(OpenWindowTest, TakesEveryTouch) {
    stage.tap(Point{200, 150});
    EXPECT_EQ(touched->count, 1);
    EXPECT_EQ(below->count, 0);

    stage.tap(Point{800, 600});
    EXPECT_EQ(closed->count, 1);
    EXPECT_EQ(below->count, 0);
    stage.tap(Point{800, 600});
    EXPECT_EQ(below->count, 1);

    stage.show(window);
    stage.tap(Point{200, 150});
    EXPECT_EQ(touched->count, 2);
    EXPECT_EQ(below->count, 1);
}

// A hidden window stays on the stage but lets touches through.
TEST_F(OpenWindowTest, TakesNoneWhenHidden) {
    window->setIsVisible(false);
    stage.tap(Point{200, 150});
    EXPECT_EQ(below->count, 1);
    EXPECT_EQ(touched->count, 0);
}

TEST_F(OpenWindowTest, ClosesAsSoonAsTheFingerMovesOnItsCloseButton) {
    const Point close = test::Stage::centerOf(*window->getChildByTag(kCloseButtonTag));
    // With the fixture's hold gone, the window is destroyed while its own button is still handling
    // the touch, which the handling has to survive.
    window = nullptr;  // it ends with the click
    stage.press(close);
    EXPECT_EQ(closed->count, 0);
    // A move of 3 points is enough; the finger need not be lifted.
    stage.moveTo(close + Point{3, 0});
    EXPECT_EQ(closed->count, 1);
    EXPECT_TRUE(engine::Audio::audio().lastEffect().ends_with("closeWindow.mp3"));
}

// Children added from outside go, whatever their z order, while the window's own two parts stay.
TEST_F(OpenWindowTest, KeepsFrameAndCloseButton) {
    window->addChild(VLNode::node());
    window->addChild(VLNode::node(), -200);
    window->removeAllChildrenWithCleanup(true);
    EXPECT_EQ(window->getChildren()->count(), 2);
    EXPECT_TRUE(window->getChildByTag(kCloseButtonTag));
}

}  // namespace
