/*
 * Shows the game's windows on a test stage, taps them and checks what the feature that opened them
 * hears and whether they are gone. Windows report through selectors, and the answer travels as the
 * window's tag. Places come in two units: stage points for stage.tap(), and design units from the
 * window's lower left corner for tapOn(). On the 960 by 640 stage a design unit is two points: the
 * yes button at 116 is 59 units left of the box's middle, 175, and is therefore also tapped at 480
 * - 118.
 */
#include "Core/SceneFunctions.h"
#include "DesignUnits.h"
#include "Protocol/WindowTags.h"
#include "UI/EditWindow.h"
#include "UI/InternalWindow.h"
#include "UI/Messages.h"
#include "UI/SmallWindow.h"
#include "UI/menuList.h"
#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLEdit.h"
#include "VLScrollTip.h"
#include "engine/Director.h"
#include "support/BuildPaths.h"
#include "support/Stage.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <functional>
#include <string>

namespace {

using engine::Point;
using testing::ElementsAre;
using testing::IsEmpty;
using VLEngine::VLBaseScene;
using VLEngine::VLButton;
using VLEngine::VLNode;

// The feature that opened a window.
class Feature : public engine::Object, public StringListDelegate {
public:
    // The tag is read during the call, because it holds the answer at that moment; a menu, for
    // one, has its own tag again afterwards.
    void onEnd(VLNode* window) { heard.push_back(fmt::format("{}", window->getTag())); }
    void onEnter() { heard.emplace_back("entered"); }
    void onStringListSelected(menuList*, int index, const char* text) override {
        heard.push_back(fmt::format("{}: {}", index, text));
    }

    std::vector<std::string> heard;
};

class Windows : public testing::Test {
protected:
    // The scene has to be running before a test adds windows, since they go into runningUINode().
    explicit Windows(engine::Size size = {960, 640}) : stage(size) { stage.show(VLBaseScene::scene()); }

    // Adds the window and lets a moment pass on the stage before anything touches it. The returned
    // pointer owns nothing, so a test that looks at the window after it may have closed needs a
    // Ref or a Weak.
    template <class Window>
    Window* show(Window* window) {
        runningUINode()->addChild(window);
        stage.wait(0.02F);
        return window;
    }
    // A place in the window, in design units from its lower left corner.
    void tapOn(const VLNode* window, Point place) { stage.tap(window->toWorld(setPoint(place))); }
    // A window counts as closed when it has been destroyed, and also when something still holds it
    // but it is off the stage.
    static bool isOpen(const engine::Weak<VLNode>& window) { return window && window->isRunning(); }
    // Empties the list while reading it, so each check sees just what was heard since the one
    // before.
    std::vector<std::string> takeHeard() { return std::exchange(feature->heard, {}); }

    test::Stage stage;
    engine::Ref<Feature> feature = engine::make<Feature>();
    const Point beside{20, 20};
};

TEST_F(Windows, MessagesTellTheAnswer) {
    // Design units in a box whose middle is (175, 65). Two buttons lie left and right of the
    // middle; a single one lies in the middle and five units higher.
    constexpr Point kYes{116, 20};
    constexpr Point kNo{233, 20};
    constexpr Point kOnlyYes{175, 25};
    constexpr Point kCloseButton{330, 110};
    struct Case {
        const char* what;
        int type;
        std::function<void(MessageWindow*)> act;
        std::vector<std::string> answers;
    };
    const Case cases[] = {
        {"yes", WIN_YES_NO, [&](auto* box) { tapOn(box, kYes); }, {"1"}},
        {"no", WIN_YES_NO, [&](auto* box) { tapOn(box, kNo); }, {"0"}},
        {"closed",
         WIN_YES_NO,
         [&](MessageWindow* box) {
             box->setCloseBtnVisible(true);
             stage.wait(0.02F);
             tapOn(box, kCloseButton);
         },
         {"0"}},
        {"only closed, once its button is shown",
         WIN_ONLY_CLOSE,
         [&](const engine::Ref<MessageWindow>& box) {
             // This first tap must do nothing, as the close button is not up yet. Setting the same
             // type again on the open box brings it up. The parameter is a Ref, so the box stays
             // alive until the end of the function, even after it has closed.
             tapOn(box, kCloseButton);
             EXPECT_THAT(takeHeard(), IsEmpty());
             box->setWindowType(WIN_ONLY_CLOSE);
             stage.wait(0.02F);
             tapOn(box, kCloseButton);
         },
         {"0"}},
        {"a wide button",
         WIN_YES,
         [&](MessageWindow* box) {
             box->setOneButtonName("立即前往城镇", 6);
             // 45 units right of the middle must still hit, so the button has to be wide enough
             // for its six characters.
             tapOn(box, kOnlyYes + Point{45, 0});
         },
         {"1"}},
        {"tapped away", WIN_AUTO_CLOSE, [&](auto*) { stage.tap(beside); }, {"0"}},
        {"read for three seconds", WIN_AUTO_CLOSE, [&](auto*) { stage.wait(3.1F); }, {"1"}},
        {"yes after some time",
         WIN_AUTO_CLOSE_YES,
         [&](MessageWindow* box) {
             box->setAutoClose(1.5F);
             stage.wait(2.1F);
         },
         {"1"}},
        {"taken away", WIN_YES_NO, [](auto* box) { box->removeSelfFromParentAndCleanup(); }, {"5"}},
    };
    for (const auto& [what, type, act, answers] : cases) {
        SCOPED_TRACE(what);
        MessageWindow* message = MessageWindow::windowWithContentType("去吗？", type);
        message->setReturnSelector({feature.get(), &Feature::onEnd});
        // Weak, since the box may be destroyed as soon as it is answered.
        const engine::Weak<VLNode> box = show(message);
        act(message);
        // The whole list is compared: a box answered by a button must not also report the 5 of a
        // box that is taken away unanswered.
        EXPECT_EQ(takeHeard(), answers);
        EXPECT_FALSE(isOpen(box));
    }
}

TEST_F(Windows, AMessageStaysUntilItIsAnswered) {
    auto* box = show(MessageWindow::windowWithContentType("去吗？", WIN_YES_NO));
    box->setReturnSelector({feature.get(), &Feature::onEnd});
    // The box reports its answers but stays, so two taps on yes give two answers.
    box->setIsRemoveWindow(false);
    // The taps below use the usual places, so the buttons must still be found there after this
    // call.
    box->setContentSize({10, 10});
    // Zero must close the box neither at once nor during the ten seconds below.
    box->setAutoCloseTime(0);
    stage.tap(beside);
    tapOn(box, {175, 65});
    stage.wait(10);
    EXPECT_THAT(takeHeard(), IsEmpty());
    tapOn(box, {116, 20});
    tapOn(box, {116, 20});
    EXPECT_THAT(takeHeard(), ElementsAre("1", "1"));
    EXPECT_TRUE(isOpen(box));
    tapOn(box, {233, 20});
    EXPECT_THAT(takeHeard(), ElementsAre("0"));
}

// A box that nobody can close would end the game.
TEST_F(Windows, MessagesCanBeAnsweredWithoutPictures) {
    // No resource folder holds a picture here, and yet the buttons must be there and take taps at
    // their usual places.
    const test::TemporaryFolder empty;
    VLEngine::VLPath::setFolders(empty.path().string(), empty / "files/", empty.path().string());
    showConfirmationWindow("去吗？", WIN_YES_NO, {feature.get(), &Feature::onEnd});
    stage.wait(0.02F);
    stage.tap(Point{480 - 118, 320 - 90});
    // The first question must be answered before this one, because a second is not shown while one
    // is open. The buttons of this type lie 35 points higher, at 55 below the middle instead of
    // 90.
    showConfirmationWindow("去吗？", WIN_AUTO_CLOSE_YES_NO, {feature.get(), &Feature::onEnd});
    stage.wait(0.02F);
    stage.tap(Point{480 + 118, 320 - 55});
    EXPECT_THAT(takeHeard(), ElementsAre("1", "0"));
}

TEST_F(Windows, MessagesStayAsLongAsTheyAreAskedTo) {
    const engine::Weak<VLNode> box = showMessageSetTime("稍等", 5);
    // Half a second short of the five asked for; the next wait goes a tenth past them.
    stage.wait(4.5F);
    EXPECT_TRUE(isOpen(box));
    stage.wait(0.6F);
    EXPECT_FALSE(isOpen(box));
}

TEST_F(Windows, NoticesSlideAwayOnOneLine) {
    constexpr const char* kNotice = "恭喜李明获得 Blade of 青龙！";
    // With true the notice is made but not put on the stage.
    EXPECT_EQ(showScrollTip(kNotice, 1, 1, {900, 600}, true, 12)->getParent(), nullptr);

    const engine::Weak<VLEngine::VLScrollTip> notice = showScrollTip(kNotice, 1, 1, {900, 600}, false, 12);
    // A text broken into two lines would be higher than the notice.
    EXPECT_LE(notice->getTextControl()->getTextHeight(), notice->getHeight());
    stage.wait(0.5F);
    // Half of 900 after half a second is 450, with some room for the steps of the animation. After
    // 1.1 seconds the notice must be gone.
    EXPECT_NEAR(notice->getPosition().x, 450, 20);
    stage.wait(0.6F);
    EXPECT_EQ(runningUINode()->getChildren()->count(), 0);
}

TEST_F(Windows, OneQuestionAndOneTipAtATime) {
    showConfirmationWindow("第一个？", WIN_YES_NO, {feature.get(), &Feature::onEnd});
    showConfirmationWindow("第二个？", WIN_YES_NO, {feature.get(), &Feature::onEnd});
    EXPECT_EQ(runningUINode()->getChildren()->count(), 1);
    stage.wait(0.02F);
    stage.tap(Point{480 - 118, 320 - 90});
    EXPECT_EQ(runningUINode()->getChildren()->count(), 0);
    // A single answer, and no 5, tells that the first question was not taken away to make room for
    // the second.
    EXPECT_THAT(takeHeard(), ElementsAre("1"));

    showTip("第一个", {}, {feature.get(), &Feature::onEnd});
    // Tips work the other way round: the new one replaces the open one, which reports 1024 as if
    // it had been tapped away.
    showTipLua("第二个");
    EXPECT_EQ(runningUINode()->getChildren()->count(), 1);
    EXPECT_THAT(takeHeard(), ElementsAre("1024"));
}

TEST_F(Windows, BattlesShowTheirOwnMessages) {
    showMessage("回城？", {feature.get(), &Feature::onEnd});
    EXPECT_EQ(luaShowMessage("回城？", WIN_YES), nullptr);
    // Null rather than an empty array, since nothing has been added to this node so far.
    EXPECT_EQ(runningUINode()->getChildren(), nullptr);

    // A child of the running scene with this tag is what lets showMessage() open its box.
    engine::director()->runningScene()->addChild(VLNode::node(), 0, kBattleTag);
    showMessage("回城？", {feature.get(), &Feature::onEnd});
    stage.wait(0.02F);
    stage.tap(Point{480, 320 - 80});
    EXPECT_THAT(takeHeard(), ElementsAre("1"));
}

TEST_F(Windows, TipsTellWhichButtonWasPressed) {
    const char* captions[] = {"使用", "出售", "分享"};
    std::string story;
    // A hundred times ten characters, far more than fits on the stage at once.
    for (int i = 0; i < 100; ++i) story += "分久必合，合久必分。";
    struct Case {
        const char* what;
        std::string text;
        std::span<const char* const> captions;
        Point place;  // design units from the tip's lower middle
        const char* answer;
    };
    // With several captions the buttons stand two to a row and count from the upper left, so index
    // 2 begins the second row. A single button stands in the middle. 1024 reports a tap beside the
    // tip.
    const Case cases[] = {{"the only one", "剑", {captions, 1}, {0, 23}, "0"},
                          {"upper left", "剑", captions, {-40, 50}, "0"},
                          {"upper right", "剑", captions, {40, 50}, "1"},
                          {"lower left", "剑", captions, {-40, 20}, "2"},
                          {"below a text that is longer than the screen", story, captions, {-40, 20}, "2"},
                          {"beside the tip", "剑", captions, {-200, 20}, "1024"}};
    for (const auto& [what, text, buttons, place, answer] : cases) {
        SCOPED_TRACE(what);
        const engine::Weak<VLNode> tip = showTip(text.c_str(), buttons, {feature.get(), &Feature::onEnd});
        stage.wait(0.02F);
        // The buttons are at the lower edge of the tip, so even the long story must not push it
        // beyond the 640 points of the stage.
        EXPECT_LE(tip->getContentSize().height, 640);
        // Half the width turns a place counted from the lower middle into one counted from the
        // left corner, as tapOn() expects.
        tapOn(tip.get(), Point{getNodeContentSize(tip.get()).width / 2, 0} + place);
        EXPECT_THAT(takeHeard(), ElementsAre(answer));
        EXPECT_FALSE(isOpen(tip));
    }
}

TEST_F(Windows, TipsAreAsWideAsTheirLines) {
    // Measures a tip with 30 characters of text; the argument sets how many go on a line.
    const auto sizeFor = [](int characters) {
        TipWindow* tip = TipWindow::newWindow();
        tip->setContent("分久必合，合久必分。分久必合，合久必分。分久必合，合久必分。", characters);
        return getNodeContentSize(tip);
    };
    const engine::Size usual = sizeFor(TipWindow::kKeepsWidth);
    EXPECT_EQ(usual.width, 156);
    // Lines of 15 characters make the tip wider and, with fewer lines, lower. Zero and negative
    // numbers fall back to the usual width.
    EXPECT_EQ(sizeFor(15).width, 194);
    EXPECT_LT(sizeFor(15).height, usual.height);
    EXPECT_EQ(sizeFor(0), usual);
    EXPECT_EQ(sizeFor(-1), usual);
}

// Scripts place things of their own by these numbers, and real art is made for them.
TEST_F(Windows, TheirPartsKeepTheirAnchorsAndPlaces) {
    TipWindow* tip = TipWindow::newWindow();
    tip->setTitle("剑", false);
    EXPECT_EQ(tip->getContentSize().height, 34);
    tip->setBtnList("装备_出售_丢弃", 3);
    // Buttons carry their index as tag, so this is the third one. With the anchor (0, 1) its
    // position is its upper left corner.
    EXPECT_EQ(tip->getChildByTag(2)->getAnchorPoint(), (Point{0, 1}));
    EXPECT_EQ(tip->getChildByTag(2)->getPosition(), (Point{24, 72}));

    menuList* menu = menuList::newStringList();
    menu->createMenu(nullptr, 2, "一_二_三_四_五", VLEngine::EnumBtnTypeForm);
    EXPECT_EQ(getNodeContentSize(menu), (engine::Size{220, 165}));
    // Two columns stand 110 apart and rows 34 apart, filled from the top. Index 4 is in the first
    // column of the third row, so x is 15 and y is 88 - 2 * 34 = 20.
    for (const auto& [index, place] : {std::pair(0, Point{15, 88}), {1, {125, 88}}, {4, {15, 20}}}) {
        // The entries are not children of the menu itself but of its child with tag 1.
        VLNode* entry = menu->getChildByTag(1)->getChildByTag(index);
        EXPECT_EQ(entry->getAnchorPoint(), Point{});
        EXPECT_EQ(getNodePostion(entry), place) << index;
    }

    std::vector<Point> fields;
    // The dialog has children of other kinds too; exactly one of them may be a text field.
    for (const auto& child : *EditWindow::editWnd()->getChildren())
        if (auto* field = dynamic_cast<VLEngine::VLEdit*>(child.get()))
            fields.push_back(getNodePostion(field));
    EXPECT_THAT(fields, ElementsAre(Point{14, 82}));
}

TEST_F(Windows, EveryTitleOfATipIsARowOnTop) {
    constexpr float kRow = 34;
    constexpr float kDrop = 50;
    TipWindow* tip = TipWindow::newWindow();
    tip->setContent("锋利");
    const float height = tip->getContentSize().height;
    // A second title is added above the first and does not replace it. If the content made the tip
    // 100 high, it grows to 134 and then 168, with the titles at 84 and 118: each 50 below the top
    // edge as it was when the title was added.
    tip->setTitle("剑");
    tip->setTitle("礼物");
    EXPECT_EQ(tip->getContentSize().height, height + 2 * kRow);
    // Children keep the order in which they were added, so the titles are parts 1 and 2.
    const engine::Array& parts = *tip->getChildren();
    const auto middleOf = [&](int part) {
        return static_cast<VLNode*>(parts.objectAt(part))->getPosition().y;
    };
    EXPECT_EQ(middleOf(1), height + kRow - kDrop);
    EXPECT_EQ(middleOf(2), height + 2 * kRow - kDrop);

    TipWindow* equipment = TipWindow::newEquipWindow();
    // A size set by hand grows in the same way: 166 + 34 = 200, while the width stays 420.
    equipment->setContentSize({420, 166});
    equipment->setTitle("剑");
    EXPECT_EQ(equipment->getContentSize(), (engine::Size{420, 166 + kRow}));
}

TEST_F(Windows, MenusTellTheChoice) {
    menuList* menu = menuList::newStringList();
    menu->setDelegate(feature);
    menu->setReturnSelector({feature.get(), &Feature::onEnd});
    // createMenu() puts the menu on the stage itself, so show() is not needed.
    menu->createMenu("李明", 2, "私聊_查看资料_加为好友", VLEngine::EnumBtnTypeForm);
    const engine::Weak<VLNode> open = menu;
    stage.wait(0.02F);
    // The right one of the upper row.
    stage.tap(Point{480 + 110, 320 + 10});
    // The delegate must hear the index and caption before the selector gets the index as the
    // window's tag.
    EXPECT_THAT(takeHeard(), ElementsAre("1: 查看资料", "1"));
    EXPECT_FALSE(isOpen(open));
}

// Scripts find the menu and its entries by their tags.
TEST_F(Windows, MenusAndTheirEntriesKeepTheirTags) {
    constexpr int kMenuTag = 5920;
    // Held by a Ref, because the tap closes the menu and its tag is read afterwards.
    const engine::Ref<menuList> menu = menuList::newStringList();
    menu->createMenu("李明", 1, "私聊_查看资料", VLEngine::EnumBtnTypeForm);
    stage.wait(0.02F);
    const auto* second = dynamic_cast<VLButton*>(menu->getChildByTag(1)->getChildByTag(1));
    ASSERT_NE(second, nullptr);
    stage.tap(*second);
    EXPECT_FALSE(menu->isRunning());
    // Entry 1 was chosen, but the menu must not keep that index as its tag.
    EXPECT_EQ(menu->getTag(), kMenuTag);
}

TEST_F(Windows, SmallOnesNeedRoomAndAllTheirPictures) {
    // Both limits are exclusive: 160 wide or 34 high is too small, while 161 by 35 is accepted
    // below.
    EXPECT_EQ(SmallWindow::newSmallWindow(160, 100), nullptr);
    EXPECT_EQ(SmallWindow::newSmallWindow(300, 34), nullptr);

    namespace fs = std::filesystem;
    // Each round takes one picture out of a fresh copy, so the window must be refused for that one
    // alone. No file is called "none": remove() then does nothing, and the complete set must give
    // a window.
    for (const std::string missing : {"img1019", "img1020", "img1026", "img0048", "none"}) {
        const test::TemporaryFolder resources;
        const fs::path pictures = resources.path() / "common/UIResource_HD/img";
        fs::create_directories(pictures);
        fs::copy(fs::path(test::sampleResources) / "common/UIResource_HD/img", pictures);
        fs::remove(pictures / (missing + ".png"));
        VLEngine::VLPath::setFolders(resources.path().string(), resources / "files/",
                                     resources.path().string());
        EXPECT_EQ(SmallWindow::newSmallWindow(161, 35) != nullptr, missing == "none") << missing;
    }
}

TEST_F(Windows, AFeatureMakesItsOwnSmallOne) {
    class SowingWindow : public SmallWindow {
    public:
        bool init() override { return initWithWidthHeight(400, 300); }
    };
    const engine::Weak<VLNode> window = show(engine::make<SowingWindow>());
    // The window's 400 by 300 points are 200 by 150 design units, so this place is 18 units in
    // from the right and upper edges.
    constexpr Point kExitButton{182, 132};
    tapOn(window.get(), kExitButton);
    EXPECT_FALSE(isOpen(window));
}

TEST_F(Windows, FramedWindowsCloseWithATapBesideThem) {
    const engine::Ref<FrameWindow> window = FrameWindow::frameWnd();
    window->setEnterSelector({feature.get(), &Feature::onEnter});
    window->setReturnSelector({feature.get(), &Feature::onEnd});
    setNodeContentSize(window, {200, 100});
    show(window.get());
    window->setOutSpaceClickClose(false);
    stage.tap(beside);
    window->setOutSpaceClickClose(true);
    tapOn(window, {100, 50});
    // Entering is all that was heard: the tap beside the window came while closing was switched
    // off, and the later one fell inside it.
    EXPECT_THAT(takeHeard(), ElementsAre("entered"));
    stage.tap(beside);
    EXPECT_THAT(takeHeard(), ElementsAre("1024"));
    EXPECT_FALSE(window->isRunning());

    // The same window must close again after a second showing, so nothing from the first may block
    // it.
    show(window.get());
    stage.tap(beside);
    EXPECT_FALSE(window->isRunning());

    show(window.get());
    // The press comes while the first window is open, and the release when only the next one is
    // there. The next one must treat the two as one tap beside it and close.
    stage.press(beside);
    window->removeSelfFromParentAndCleanup();
    const engine::Ref<FrameWindow> next = show(FrameWindow::frameWnd());
    stage.release();
    EXPECT_FALSE(next->isRunning()) << "it has taken the other's place during the tap";
}

TEST_F(Windows, StayWhenAThumbLiftsThatCameDownBeforeThem) {
    // Functions instead of windows, so each round makes its window after the thumb has come down.
    const std::function<VLNode*()> makers[] = {
        [] { return MessageWindow::windowWithContentType("去吧！", WIN_AUTO_CLOSE); },
        [] { return FrameWindow::frameWnd(); },
        [] { return TipWindow::newWindow(); },
    };
    constexpr int kThumb = 1;
    for (const auto& make : makers) {
        // The press is older than the window, so its release must not count as a tap beside it.
        stage.press(beside, kThumb);
        const engine::Ref<VLNode> window = show(make());
        stage.release(kThumb);
        EXPECT_TRUE(window->isRunning());

        // Now the thumb comes down while the window is open, and another finger's tap must close
        // it although the thumb stays down. When the thumb lifts, the window is being shown a
        // second time, and the press from the first showing must not close it.
        stage.press(beside, kThumb);
        stage.tap(beside);
        EXPECT_FALSE(window->isRunning()) << "the thumb rests on the glass";
        show(window.get());
        stage.release(kThumb);
        EXPECT_TRUE(window->isRunning()) << "shown again";
        window->removeSelfFromParentAndCleanup();
    }
}

TEST_F(Windows, AskForALineOfText) {
    EditWindow* dialog = EditWindow::editWnd();
    dialog->addToCurWnd();
    stage.wait(0.02F);
    tapOn(dialog, {100, 95});
    stage.type("李明");
    // A tap beside this dialog must not close it, or the typed text would be lost to a slip of the
    // finger.
    stage.tap(beside);
    EXPECT_TRUE(isOpen(dialog));
    tapOn(dialog, {120 + 28, 25});  // the right end of the button
    EXPECT_STREQ(EditWindow::getContentText(), "李明");
    EXPECT_EQ(runningUINode()->getChildren()->count(), 0);

    dialog = show(EditWindow::editWnd());
    tapOn(dialog, {100, 95});
    stage.type("王五");
    // The typed text is handed over when the dialog leaves the stage, and the earlier result stays
    // until then. Replacing the scene removes the dialog without its button and must hand over the
    // text as well.
    EXPECT_STREQ(EditWindow::getContentText(), "李明");
    stage.show(VLBaseScene::scene());
    EXPECT_STREQ(EditWindow::getContentText(), "王五");
}

TEST_F(Windows, OutliveTheFeatureThatOpenedThem) {
    const std::function<void()> openers[] = {
        [&] {
            showConfirmationWindow("去吗？", WIN_YES_NO, {feature.get(), &Feature::onEnd});
        },
        [&] {
            showTip("剑", {}, {feature.get(), &Feature::onEnd});
        },
        [&] {
            menuList* menu = menuList::newStringList();
            menu->setDelegate(feature);
            menu->setReturnSelector({feature.get(), &Feature::onEnd});
            menu->createMenu(nullptr, 1, "私聊", VLEngine::EnumBtnTypeForm);
        },
        [&] {
            auto* window = show(FrameWindow::frameWnd());
            window->setReturnSelector({feature.get(), &Feature::onEnd});
        },
    };
    for (const auto& open : openers) {
        // A new feature for each round, since the round before has let go of its own.
        feature = engine::make<Feature>();
        open();
        stage.wait(0.02F);
        // Gives up the test's reference while the window is still open. The taps below must close
        // the window even so, without calling a feature that no longer exists.
        feature = nullptr;
        stage.wait(0.02F);
        // The middle of the menu's entry; a button of the question.
        stage.tap(Point{480, 320});
        stage.tap(Point{480 - 118, 320 - 90});
        // Closes the tip and the framed window, which the two taps before leave open or miss.
        stage.tap(beside);
        EXPECT_EQ(runningUINode()->getChildren()->count(), 0);
    }
}

class WindowPictures : public Windows {
protected:
    WindowPictures() : Windows({1440, 960}) { runningUINode()->setBackgroundColor({74, 92, 82, 255}); }
    void place(VLNode* window, Point place) {
        window->setPosition(place);
        // showTip() and createMenu() have already added their windows; a node must not be given a
        // second parent.
        if (!window->getParent()) runningUINode()->addChild(window);
    }
};

TEST_F(WindowPictures, LookRight) {
    // The literals are joined before use, so the "*" that ends the third and the "0" that starts
    // the fourth form one mark.
    MessageWindow* question = MessageWindow::windowWithContentType(
        "*0是否花费*2 50 "
        "元宝*0购买*3青龙偃月刀*"
        "0？它会直接放进背包，以后也可以在铁匠铺里强化。买下之后不能退还，也不能再卖给别人。",
        WIN_AUTO_CLOSE_YES_NO);
    // Ten seconds keep the question from closing itself before the picture is taken.
    question->setAutoCloseTime(10);
    place(question, {370, 810});

    auto* warning = engine::make<MessageWindow>();
    warning->setWindowType(WIN_YES);
    warning->setImgType(kWarmImgType);
    warning->setContent("背包已经满了，请先整理背包，再来领取奖励。过期的奖励会寄到信箱。");
    warning->setOneButtonName("整理背包", 4);
    place(warning, {1080, 810});

    const char* captions[] = {"使用", "出售", "强化装备"};
    TipWindow* tip = showTip("*0攻击 +120_命中 +15_*4需要等级 30", captions, {});
    tip->setTitle("*7青龙偃月刀");
    place(tip, {220, 500});

    menuList* menu = menuList::newStringList();
    menu->createMenu("李明", 3, "私聊_查看资料_加为好友_加入这个服务器的黑名单", VLEngine::EnumBtnTypeForm);
    place(menu, {900, 500});

    SmallWindow* window = SmallWindow::newSmallWindow(440, 300);
    window->setTitle("种植");
    window->setIsScriptVisible(true);
    window->setBackgroundImgIsVisible(true);
    place(window, {260, 165});

    auto* inner = InternalWindow::window();
    inner->resetContentSize({180, 150});
    inner->setWindowType(1);
    inner->setTitle("奖励");
    place(inner, {760, 165});

    stage.wait(0.1F);
    EXPECT_TRUE(test::looksLike(stage.picture(), "windows"));
}

}  // namespace
