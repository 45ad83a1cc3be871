/*
 * Checks the game's own widgets from C++, on a stage whose time, clock and touches the tests
 * control. The fixture puts a base scene on the stage, and show() adds a widget to that scene's UI
 * node and lets a moment pass. Widgets report to one shared Listener, whose notes takeHeard()
 * returns and clears, so a check sees just what happened since the one before. The last tests open
 * windows, directly or through a factory that knows them by tag.
 */
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/ActionNode.h"
#include "UI/BtnMainInterface.h"
#include "UI/CountDownNode.h"
#include "UI/DragButton.h"
#include "UI/InternalWindow.h"
#include "UI/MoneyNode.h"
#include "UI/ProgressBarEx.h"
#include "UI/VLDigitNode.h"
#include "UI/triggerEffect.h"
#include "VLAnimationHelp.h"
#include "VLBaseScene.h"
#include "VLLabel.h"
#include "VLNavigationController.h"
#include "VLProgressBar.h"
#include "VLWindow.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

#include <functional>
#include <string>

namespace {

using engine::Point;
using testing::ElementsAre;
using testing::IsEmpty;
using VLEngine::VLAnimationHelp;
using VLEngine::VLBaseScene;
using VLEngine::VLDragNode;
using VLEngine::VLNode;

// Receives selectors and drag events alike and writes them into one list, so a test can tell a tap
// from a drop and see their order.
class Listener : public engine::Object, public VLEngine::VLDragNodeDelegate {
public:
    void onFirst() { heard.emplace_back("first"); }
    void onSecond() { heard.emplace_back("second"); }
    void onNodeEndDrag(VLDragNode* node, const Point&) override {
        heard.push_back("dropped " + std::to_string(node->getTag()));
    }

    std::vector<std::string> heard;
};

class GameWidgets : public testing::Test {
protected:
    GameWidgets() {
        reloadAniConfig();
        // ui() looks up the running scene, so a scene has to be on the stage before a test body
        // adds widgets.
        stage.show(VLBaseScene::scene());
    }

    static VLNode& ui() { return *VLBaseScene::getRunningScene()->getUINode(); }
    template <class Widget>
    Widget* show(Widget* widget, Point place = {100, 100}) {
        // The place is set before the widget is added, so whatever starts on entering the stage
        // starts from there.
        widget->setPosition(place);
        ui().addChild(widget);
        stage.wait(0.02F);
        return widget;
    }
    // Empties the list while returning it. Without this, a later check would find the earlier
    // events again.
    std::vector<std::string> takeHeard() { return std::exchange(listener->heard, {}); }

    test::Stage stage;
    // Members are destroyed in reverse order, so this reference is given up before the stage goes.
    engine::Ref<Listener> listener = engine::make<Listener>();
};

// Tags in the order of the children. A node without a list of children gives an empty result. The
// cast requires that the children are VLNodes.
std::vector<int> tagsIn(VLNode& node) {
    std::vector<int> tags;
    if (node.getChildren())
        for (const auto& child : *node.getChildren())
            tags.push_back(static_cast<VLNode*>(child.get())->getTag());
    return tags;
}

TEST_F(GameWidgets, ASlotIsTappedAndItsItemCarriedAway) {
    DragButton* slot = DragButton::newDragButton();
    slot->hsetBackgroundImage(VLAnimationHelp::getRealUIResourcePath("img/item_frame.png"));
    slot->setTag(7);
    slot->setClickedSelector({listener.get(), &Listener::onFirst});
    slot->setDragNodeDelegate(listener);
    show(slot);
    EXPECT_EQ(slot->getContentSize(), engine::Size(84, 84));

    stage.tap(*slot);
    EXPECT_THAT(takeHeard(), ElementsAre("first"));
    // The slot lies at (100, 100) and is 84 wide and high, so this is its middle. After 0.6
    // seconds the press carries the item, and letting go reports a drop instead of a tap. The item
    // goes by the slot's tag 7, as it was given none of its own.
    stage.press({142, 142});
    stage.wait(0.6F);
    stage.moveTo({500, 400});
    stage.release();
    EXPECT_THAT(takeHeard(), ElementsAre("dropped 7"));

    slot->setDragNodeIsVisible(false);
    stage.press({142, 142});
    stage.wait(0.6F);
    stage.release();
    EXPECT_THAT(takeHeard(), ElementsAre("first")) << "a slow tap, since there is nothing to carry";
}

TEST_F(GameWidgets, AnItemKeepsItsOwnTagWhenItsSlotIsAdded) {
    DragButton* slot = DragButton::newDragButton();
    // The item's tag is set before the slot is shown, because adding the slot must not overwrite
    // it with 7.
    slot->setTag(7);
    slot->setChildDragNodeTag(8);
    EXPECT_EQ(show(slot)->getChildDragNodeTag(), 8);
}

TEST_F(GameWidgets, ANewImagePutsTheButtonOfASlotBackInItsCorner) {
    DragButton* slot = DragButton::newDragButton();
    VLNode* button = slot->getChildByTag(slot->getChildBtnTag());
    // Moved away first, so that finding the button at the origin proves that the new image put it
    // back.
    button->setPosition(5, 7);
    slot->hsetBackgroundImage(VLAnimationHelp::getRealUIResourcePath("img/goodsSword.png"));
    EXPECT_EQ(button->getPosition(), Point{});
    EXPECT_EQ(slot->getContentSize(), button->getContentSize());
}

TEST_F(GameWidgets, ASlotShowsCountAndLevelOnItsIcon) {
    constexpr int kLevel = 1000;
    constexpr int kCount = 1001;
    DragButton* slot = DragButton::newDragButton();
    slot->setContentSize({84, 84});
    // Count and level are given before there is a picture to write them on. The first case below
    // shows that no label is left over from them.
    slot->setCount(3);
    slot->setIconLev(3);
    slot->setDragImg(VLAnimationHelp::getRealUIResourcePath("img/goodsSword.png"));
    // The item is the last child of the slot, and its picture is the child tagged -3. Labels for
    // count and level are children of that picture.
    VLNode* icon = static_cast<VLNode*>(slot->getChildren()->last())->getChildByTag(-3);
    ASSERT_TRUE(icon);

    struct Case {
        const char* what;
        std::function<void()> act;
        std::vector<int> shown;
    };
    // The cases build on each other and must stay in this order. Level 5 removes the count of 3,
    // and a count of 2 then stands beside it. Level 11 needs two digits, hence two children with
    // the same tag. Level 12 replaces those instead of adding to them, level 13 changes nothing,
    // and level 0 clears the count as well.
    const Case cases[] = {
        {"one of a thing", [&] { slot->setCount(1); }, {}},
        {"many", [&] { slot->setCount(3); }, {kCount}},
        {"a level takes the count away", [&] { slot->setIconLev(5); }, {kLevel}},
        {"a count joins the level", [&] { slot->setCount(2); }, {kCount, kLevel}},
        {"two digits", [&] { slot->setIconLev(11); }, {kCount, kLevel, kLevel}},
        {"others", [&] { slot->setIconLev(12); }, {kCount, kLevel, kLevel}},
        {"no such level", [&] { slot->setIconLev(13); }, {kCount, kLevel, kLevel}},
        {"none", [&] { slot->setIconLev(0); }, {}},
    };
    for (const auto& [what, act, shown] : cases) {
        act();
        EXPECT_EQ(tagsIn(*icon), shown) << what;
    }
    slot->setQualityNode(1);
    slot->setQualityNode(2);
    slot->setText("满");
    slot->setDragNode(VLNode::node());
    slot->setDragNode(VLNode::node());
    // Four and not six: the second quality and the second node take the place of the first ones.
    EXPECT_EQ(icon->getParent()->getChildren()->count(), 4);
    slot->removeDragNodeChild();
    EXPECT_FALSE(slot->getDragImgIsVisible());
    // A picture set after the removal brings the item back, so an emptied slot can be filled
    // again.
    slot->setDragImg(VLAnimationHelp::getRealUIResourcePath("img/goodsPill.png"));
    EXPECT_TRUE(slot->getDragImgIsVisible());
}

TEST_F(GameWidgets, CountDownsWriteTheTime) {
    struct Case {
        int form;
        unsigned seconds;
        const char* text;
    };
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds. The form with minutes drops the hour,
    // while the form with hours counts on past a day, so 360000 gives 100 hours. The form with
    // days writes hours, minutes and seconds until a full day is left. An unknown form, such as 4,
    // gives a blank.
    const Case cases[] = {
        {DisplayTimeType_Second, 3725, "3725"},
        {DisplayTimeType_Minute_Second, 3725, "02:05"},
        {DisplayTimeType_Hour_Minute_Second, 360000, "100:00:00"},
        {DisplayTimeType_Day_Hour, 86399, "23:59:59"},
        {DisplayTimeType_Day_Hour, 86400, "1天0小时"},
        {4, 5, " "},
    };
    for (const auto& [form, seconds, text] : cases) {
        auto* node = CountDownNode::newCountDownNode(form, 12);
        node->setTime(seconds, 1);
        const auto* label = static_cast<VLEngine::VLLabel*>(node->getChildByTag(1));
        EXPECT_STREQ(label->getText(), text);
        EXPECT_EQ(node->getContentSize(), label->getContentSize());
    }
}

TEST_F(GameWidgets, CountDownsFollowTheClock) {
    constexpr std::int64_t kEndOf32Bits = 0xFFFFFFFF;
    auto* node = CountDownNode::newCountDownNode(DisplayTimeType_Second, 12);
    node->setTimeoutSelector({listener.get(), &Listener::onFirst});
    show(node);
    // Starting 3 seconds before the largest signed and the largest unsigned 32-bit number makes
    // the clock pass that limit during the countdown. The second round also shows that a finished
    // countdown can be set again.
    for (const std::int64_t start : {std::int64_t{0x7FFFFFFF} - 3, kEndOf32Bits - 3}) {
        stage.setClock(start);
        node->setTime(100, 1);
        stage.wait(1.1F);
        EXPECT_EQ(node->getCurTime(), 99);
        stage.setClock(start + 95);  // the game was away
        stage.wait(1);
        // The rest is taken from the clock, 100 - 95 = 5. Counting the seconds waited here would
        // give 98.
        EXPECT_EQ(node->getCurTime(), 5);
        EXPECT_THAT(takeHeard(), IsEmpty());
        stage.wait(10);
        EXPECT_EQ(node->getCurTime(), 0);
        // The time that was set stays readable after the rest has reached 0.
        EXPECT_EQ(node->getTime(), 100);
        EXPECT_THAT(takeHeard(), ElementsAre("first"));
    }
}

TEST_F(GameWidgets, AnEntryOpensWhenItsTimeHasCome) {
    constexpr const char* kPicture = "MainInterfaceImg/5001.png";
    BtnMainInterface* entry = show(BtnMainInterface::getMainInterfaceButton(kPicture, "宝箱", 2), {400, 300});
    EXPECT_EQ(entry->getTimeCount(), 2);
    EXPECT_FALSE(entry->getApertureVisible());
    // A spot inside the picture, whose colour tells the waiting picture from the open one.
    const Point lid{400 + 48, 300 + 62};
    const engine::Color waiting = stage.colorAt(lid);
    stage.wait(2.5F);
    EXPECT_EQ(entry->getTimeCount(), 0);
    EXPECT_TRUE(entry->getApertureVisible());
    EXPECT_NE(stage.colorAt(lid), waiting) << "another picture";
    // The ring is already there since the time ran out. Asking for it again must not add a second
    // one.
    entry->setApertureVisible(true);
    EXPECT_EQ(entry->getChildren()->count(), 2) << "the caption and one ring";

    EXPECT_TRUE(BtnMainInterface::getMainInterfaceButton("missing.png"));
    // A picture that cannot be found still gives an entry, but no picture at all gives none here,
    // even with a caption.
    EXPECT_FALSE(BtnMainInterface::getMainInterfaceButton(nullptr, "宝箱"));
    // A real picture is stored under the bare ending, so an entry that joined its empty name with
    // ".png" would find it and get a size.
    stage.folder().write(".png", test::contentOf(VLAnimationHelp::getRealUIResourcePath(kPicture)));
    BtnMainInterface* bare = show(BtnMainInterface::getMainInterfaceButton(nullptr, "", 1));
    bare->setText("宝箱");
    stage.wait(2);
    EXPECT_TRUE(bare->getApertureVisible());
    EXPECT_EQ(bare->getContentSize(), engine::Size()) << "no picture is made of an empty name";
}

TEST_F(GameWidgets, APanelReportsTheEndOfItsWay) {
    ActionNode* node = show(ActionNode::newActionNode());
    node->setMoveEndSelector({listener.get(), &Listener::onFirst});
    // The last argument decides whether the end is reported: with false the panel arrives in
    // silence.
    node->moveTo({300, 200}, 0.5F, false);
    stage.wait(0.6F);
    EXPECT_EQ(node->getPosition(), Point(300, 200));
    EXPECT_THAT(takeHeard(), IsEmpty());
    node->moveAndSpawnTo({100, 100}, 0.5F, true);
    // Set while the panel is already moving, and still obeyed when it arrives. The node is not
    // used after that, since it has left its parent.
    node->setAutoRemove(true);
    stage.wait(0.6F);
    EXPECT_THAT(takeHeard(), ElementsAre("first"));
    EXPECT_THAT(tagsIn(ui()), IsEmpty());
}

TEST_F(GameWidgets, APanelFliesInACurveOrToAndFro) {
    ActionNode* thrown = show(ActionNode::newActionNode());
    // The points are relative to the start, so the flight ends at (100, 100) + (200, 0) = (300,
    // 100).
    thrown->moveAndBezierTo({.end = {200, 0}, .control1 = {0, 80}, .control2 = {200, 80}}, 1);
    ActionNode* marker = show(ActionNode::newActionNode());
    marker->moveToRetuen({0, 100}, {100, 100}, 0.5F, true);
    stage.wait(0.5F);
    // Halfway along the curve both control points weigh 3/8, so the height is 100 + 2 * 3/8 * 80 =
    // 160.
    EXPECT_NEAR(thrown->getPosition().y, 160, 1);
    stage.wait(2);
    EXPECT_EQ(thrown->getPosition(), Point(300, 100));
    EXPECT_EQ(thrown->getRotation(), -30);
    // A leg takes 0.5 seconds, so the marker is at x = 0 after 0.5, 1.5 and 2.5 seconds. It covers
    // 200 units a second, so the tolerance of 10 allows for 0.05 seconds.
    EXPECT_NEAR(marker->getPosition().x, 0, 10);
}

TEST_F(GameWidgets, APanelAppearsAndFadesAway) {
    // However long it is to take, it ends.
    for (const auto& [seconds, rises] : {std::pair{0.0F, 0.3F}, {1.0F, 1.3F}, {60.0F, 26.0F}}) {
        SCOPED_TRACE(seconds);
        // The panel leaves the stage when it has faded, and this reference keeps it alive so that
        // isRunning() can still be asked.
        engine::Ref<ActionNode> node = ActionNode::newActionNode();
        node->setContentSize({10, 10});
        // fadein() runs through both halves: the selector set here is called once the panel has
        // appeared, and the one below when it has gone again. Asked for 60 seconds, it still needs
        // no more than 26 to appear.
        node->setFadeOutEndSelector({listener.get(), &Listener::onFirst});
        node->setFadeInEndSelector({listener.get(), &Listener::onSecond});
        show(node.get());
        node->fadein(seconds);
        stage.wait(rises);
        EXPECT_THAT(takeHeard(), ElementsAre("first"));
        EXPECT_TRUE(node->isRunning());
        stage.wait(rises + 0.2F);
        EXPECT_THAT(takeHeard(), ElementsAre("second"));
        EXPECT_FALSE(node->isRunning());
    }
}

TEST_F(GameWidgets, ABarIsAsLongAsAsked) {
    struct Case {
        unsigned width;
        unsigned maximum;
        unsigned value;
        float length;
    };
    constexpr float kCaps = 16;
    // In pixels of the picture a full bar is twice its width plus the caps: 50 of 100 at width 150
    // fills 150 of 300. A value above the maximum stops at full. A value of 0 draws nothing, not
    // even caps. With a maximum of 0, any value above 0 counts as full, and a width of 0 still
    // gives a middle of 1.
    const Case cases[] = {
        {150, 100, 50, 150 + kCaps},
        {150, 100, 250, 300 + kCaps},
        {300, 100, 100, 600 + kCaps},
        {150, 100, 0, 0},
        {150, 0, 0, 0},
        {150, 0, 1, 300 + kCaps},
        {0, 100, 100, 1 + kCaps},
    };
    for (const auto& [width, maximum, value, length] : cases) {
        SCOPED_TRACE(testing::Message() << width << ", " << value << " of " << maximum);
        auto* bar = ProgressBarEx::newProgressBarEx(VLEngine::EnumProgressBarTypeRed, width);
        bar->setMaxValue(maximum);
        bar->setValue(value);
        show(bar, {0, 0});
        const engine::Image picture = stage.picture();
        int red = 0;
        // Measures the bar by counting the red pixels in one row that crosses it.
        for (int x = 0; x < picture.width; ++x) red += picture.at(x, picture.height - 10).r > 100 ? 1 : 0;
        EXPECT_NEAR(static_cast<float>(red), length, 4);
        // The next bar is drawn at the same place, so this one has to go or its pixels would be
        // counted too.
        bar->removeSelfFromParentAndCleanup();
    }
    EXPECT_FALSE(ProgressBarEx::newProgressBarEx(50));
    EXPECT_TRUE(ProgressBarEx::newProgressBarEx(50, 100));
}

TEST_F(GameWidgets, ANumberFliesToItsPlace) {
    // One child for each character, the minus and the x included, in cells 36 wide and 52 high.
    VLDigitNode* number = VLDigitNode::newVLDigitNode("-12x", 0);
    EXPECT_EQ(number->getChildren()->count(), 4);
    EXPECT_EQ(number->getContentSize(), engine::Size(4 * 36, 52));
    number->setToPos({400, 300});
    number->setMoveTime(1);
    number->isMoveToPosRemove(false);
    number->setSelectorOnMoveToPosCompleted({listener.get(), &Listener::onFirst});
    // The flight starts when the number comes onto the stage, so target, time and selector are set
    // before this.
    show(number);
    stage.wait(1.1F);
    EXPECT_THAT(takeHeard(), ElementsAre("first"));
    EXPECT_EQ(number->getPosition(), Point(400, 300));

    // Each time it comes onto the stage.
    const engine::Ref<VLDigitNode> alive = number;
    number->isMoveToPosRemove(true);
    // Taken off without cleanup and shown again from (100, 100), the number flies a second time
    // with the settings it has. This time it leaves its parent on arrival.
    number->removeFromParentAndCleanup(false);
    show(number);
    stage.wait(1.1F);
    EXPECT_THAT(takeHeard(), ElementsAre("first"));
    EXPECT_FALSE(number->getParent());
    EXPECT_FALSE(VLDigitNode::newVLDigitNode("1", 5));
}

TEST_F(GameWidgets, EffectsLieOverTheScreen) {
    constexpr unsigned kShort = 30012;  // 8 frames at 12 a second
    constexpr unsigned kLasting = 1018;
    // An effect leaves the stage at its end. The references keep both short ones alive so that
    // they can be asked whether they still run.
    const engine::Ref<triggerEffect> first = triggerEffect::createShowedEffect(kShort, kShort);
    first->setReturnSelector({listener.get(), &Listener::onFirst});
    triggerEffect::createShowedEffect(kLasting, kLasting, 5);
    stage.wait(0.4F);
    // An effect lasts 8 / 12 = 0.67 seconds. The first ends at 0.67 and the second, begun at 0.4,
    // at 1.07, so at 0.8 just the first has reported. At 1.2 the lasting effect with tag 5 is
    // left.
    const engine::Ref<triggerEffect> second = triggerEffect::createShowedEffect(kShort, kShort, {100, 100});
    stage.wait(0.4F);
    EXPECT_THAT(takeHeard(), ElementsAre("first"));
    EXPECT_FALSE(first->isRunning());
    EXPECT_TRUE(second->isRunning()) << "its own end is still to come";
    stage.wait(0.4F);
    EXPECT_THAT(tagsIn(ui()), ElementsAre(5));
    // There is no effect with tag 6, so this changes nothing and the one with tag 5 stays until
    // the next line.
    triggerEffect::stopShowedEffect(6);
    triggerEffect::stopShowedEffect(5);
    EXPECT_THAT(tagsIn(ui()), IsEmpty());
    EXPECT_FALSE(triggerEffect::createShowedEffect(1, 1));
}

TEST_F(GameWidgets, MoneyIsWrittenInLargeUnits) {
    // Amounts below 100,000 are written out. Above that, 万 stands for 10,000 and 亿 for
    // 100,000,000, and the rest is cut off, not rounded: 123,456,789 loses its 6,789. The 50,000
    // left over from 100,050,000 are below 100,000 and are dropped as well.
    const std::pair<std::uint32_t, const char*> cases[] = {
        {99'999, "99999"},    {100'000, "10万"},          {99'999'999, "9999万"},
        {100'050'000, "1亿"}, {123'456'789, "1亿2345万"}, {4'294'967'295, "42亿9496万"},
    };
    for (const auto& [amount, text] : cases) EXPECT_EQ(MoneyNode::amountText(amount), text);
    // At least 16 wide and high.
    const engine::Size size = MoneyNode::newMoneyNode(5, 10, 10)->getContentSize();
    EXPECT_EQ(size, engine::Size(21, 16) * uiScale().x);
}

// Overrides the two button handlers to note which one the window calls, and in what order.
class Offer : public InternalWindow {
public:
    void onClickFirstBtn(VLNode*) override { pressed += "first "; }
    void onClickSecondBtn(VLNode*) override { pressed += "second "; }

    std::string pressed;
};

TEST_F(GameWidgets, AnInnerWindowHasOneButtonOrTwo) {
    const engine::Ref<Offer> window = engine::make<Offer>();
    window->showWindow();
    // At a third, a half and two thirds of its width.
    const auto tapAlongTheBottom = [&] {
        // The points are worked out from the window's present size, so the same taps fit after it
        // has been resized. A single button is met at the half, two buttons at the thirds.
        stage.wait(0.02F);
        for (const float share : {1 / 3.0F, 0.5F, 2 / 3.0F})
            stage.tap(window->toWorld({window->getContentSize().width * share, 40}));
        return std::exchange(window->pressed, {});
    };
    EXPECT_EQ(tapAlongTheBottom(), "");
    window->resetContentSize({300, 150});
    EXPECT_EQ(tapAlongTheBottom(), "second ");
    window->setWindowType(1);
    window->setButtonIsVisible(false);
    EXPECT_EQ(tapAlongTheBottom(), "first second ");

    // Taken once and used for both taps, so the visibility of the button is what makes the
    // difference: hidden, the tap leaves the window open; shown again, it closes it.
    const Point closeButton = window->toWorld({560, 260});
    window->setCloseButtonIsVisible(false);
    stage.tap(closeButton);
    EXPECT_TRUE(window->isRunning());
    window->setCloseButtonIsVisible(true);
    window->setTitleIsVisible(false);
    stage.wait(0.02F);
    stage.tap(closeButton);
    EXPECT_FALSE(window->isRunning());
}

// A feature's own source.
VLEngine::VLWindowController* newTeaHouse() {
    // The window carries the tag under which it is registered below. The factory's check for a
    // window that is already open goes by this number.
    VLEngine::VLWindow* window = VLEngine::VLWindow::window();
    window->setTag(31);
    return VLEngine::VLWindowController::controllerWithWindow(window);
}
// Constructing this object ties tag 31 to its maker. A feature can thus add its window without a
// change to the factory.
const ControllerFactory::Window kTeaHouse(31, &newTeaHouse);

TEST_F(GameWidgets, WindowsOpenOnceByTheirTag) {
    auto* windows = VLBaseScene::getRunningScene()->getNavigationController();
    // Nothing is registered under 32, so the factory has no controller to give.
    EXPECT_FALSE(ControllerFactory::generateControllerByTag(32));
    windows->pushWindowController(ControllerFactory::generateControllerByTag(31));
    stage.wait(1);
    EXPECT_TRUE(ControllerFactory::isControllerExists(31));
    // Window 31 is open now, so neither its tag nor another window with that tag gets a second
    // controller.
    EXPECT_FALSE(ControllerFactory::generateControllerByTag(31));

    VLEngine::VLWindow* window = VLEngine::VLWindow::window();
    window->setTag(31);
    EXPECT_FALSE(ControllerFactory::generateControllerWithWindow(window));
    // With a tag that is not in use the same window is accepted. A ready window needs no
    // registered maker, as 32 has none.
    window->setTag(32);
    EXPECT_TRUE(ControllerFactory::generateControllerWithWindow(window));
}

}  // namespace
