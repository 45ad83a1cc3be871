/*
 * Drives a button with simulated fingers and counts the clicks its listener hears. The fixture
 * shows one button on a stage; the tests vary how long and how far a finger goes, what lies above
 * or below the button, and what the listener does during the click. Listener::onClicked() counts
 * first and then runs an optional reaction, which lets a test remove or switch off the button from
 * inside its own callback. Sound, title size and a picture that changes when the click comes are
 * checked as well.
 */
#include "VLButton.h"

#include "VLAnimationHelp.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "support/Stage.h"

#include <functional>
#include <string>

namespace {

using engine::Point;
using VLEngine::VLButton;
using VLEngine::VLNode;

class Listener : public engine::Object {
public:
    void onClicked(VLNode* sender) {
        ++clicks;
        // The reaction comes last because it may remove the sender. Left empty, the listener just
        // counts.
        if (reaction) reaction(sender);
    }

    int clicks = 0;
    std::function<void(VLNode*)> reaction;
};

// A button of 100 by 50 with its lower left corner at (200, 200).
class ButtonTest : public testing::Test {
protected:
    ButtonTest() {
        button->setContentSize({100, 50});
        button->setPosition(200, 200);
        button->setSelectorOnButtonClicked({listener.get(), &Listener::onClicked});
        stage.show(button);
    }

    test::Stage stage;
    engine::Ref<Listener> listener = engine::make<Listener>();
    // Held by a Ref because a test may clear the whole scene, which would otherwise leave the
    // fixture with a dead pointer.
    engine::Ref<VLButton> button = VLButton::button();
};

TEST_F(ButtonTest, ClicksWhenTheFingerLeavesSoonAndWhereItCame) {
    struct Gesture {
        const char* what;
        Point scale;
        Point press;
        Point move;
        float secondsHeld;
        bool clicks;
    };
    // Press is relative to the button's corner and move is relative to the press. A horizontal
    // scale of 1.5 widens the 100 to 150 for touches, so a press at x = 105 counts. A slide of 6
    // cancels the click although x = 56 is still inside; a slide of 4 from 98 ends at 102,
    // outside. Holding for 0.6 s still clicks and 0.9 s does not.
    const Gesture gestures[] = {
        {"tap", {1, 1}, {50, 25}, {}, 0, true},
        {"tap beside it", {1, 1}, {105, 25}, {}, 0, false},
        {"tap beside it, in its touch rectangle", {1.5F, 1.2F}, {105, 25}, {}, 0, true},
        {"a finger is never quite still", {1.5F, 1.2F}, {105, 25}, {1, 1}, 0, true},
        {"slides off the place", {1, 1}, {50, 25}, {6, 0}, 0, false},
        {"slides over the edge", {1, 1}, {98, 25}, {4, 0}, 0, false},
        {"held for long", {1, 1}, {50, 25}, {}, 0.9F, false},
        {"held for a while", {1, 1}, {50, 25}, {}, 0.6F, true},
    };
    for (const Gesture& gesture : gestures) {
        SCOPED_TRACE(gesture.what);
        listener->clicks = 0;
        button->setTouchRectScale(gesture.scale.x, gesture.scale.y);
        const Point place = button->getPosition() + gesture.press;
        stage.press(place);
        // Without a movement no move event is sent, so the holding cases test time alone.
        if (gesture.move != Point{}) stage.moveTo(place + gesture.move);
        stage.wait(gesture.secondsHeld);
        stage.release();
        EXPECT_EQ(listener->clicks, gesture.clicks ? 1 : 0);
    }
}

TEST_F(ButtonTest, CountsEachOfManyQuickTaps) {
    constexpr int kTaps = 20;
    // Each tap lasts 0.1 s and the pauses range from hurried to slow. Whatever the rhythm, no tap
    // may be swallowed or counted twice: 20 taps give 20 clicks.
    for (const float pause : {0.1F, 0.15F, 0.25F, 0.6F}) {
        SCOPED_TRACE(pause);
        listener->clicks = 0;
        for (int i = 0; i < kTaps; ++i) {
            stage.press(test::Stage::centerOf(*button));
            stage.wait(0.1F);
            stage.release();
            stage.wait(pause);
        }
        EXPECT_EQ(listener->clicks, kTaps);
    }
}

TEST_F(ButtonTest, ThePressOfOneFingerIgnoresTheOthers) {
    constexpr int kStickFinger = 1;
    // This finger lands well away from the button, which spans 200 to 300 by 200 to 250. Its later
    // move of (10, 40) would cancel a click if it were taken for the finger on the button, and its
    // release would end the press too early.
    stage.press({700, 100}, kStickFinger);
    stage.press({250, 225});
    stage.moveTo({710, 140}, kStickFinger);
    stage.release(kStickFinger);
    EXPECT_EQ(listener->clicks, 0);
    stage.release();
    EXPECT_EQ(listener->clicks, 1);
}

TEST_F(ButtonTest, WhatLiesUnderItHearsNothingOfTheClick) {
    // The cover has the same place and size but no listener, so a tap it takes leaves no trace in
    // the count.
    auto* cover = VLButton::button();
    cover->setContentSize({100, 50});
    cover->setPosition(200, 200);
    stage.show(cover);
    stage.tap(*button);
    EXPECT_EQ(listener->clicks, 0);

    cover->setIsVisible(false);
    stage.tap(*button);
    EXPECT_EQ(listener->clicks, 1);
}

TEST_F(ButtonTest, WithForceItKeepsTheWholeTouchWhileItIsShown) {
    struct Ground : engine::Layer {
        void touchesBegan(engine::TouchSet& touches) override { heard += touches.count(); }
        void touchesEnded(engine::TouchSet& touches) override { heard += touches.count(); }
        int heard = 0;
    };
    const engine::Ref<Ground> ground = engine::make<Ground>();
    ground->setIsTouchEnabled(true);
    stage.show(ground);
    const auto heardOfATap = [&] {
        stage.tap(*button);
        // Returns the count and clears it in one step, so each tap is judged by itself.
        return std::exchange(ground->heard, 0);
    };
    EXPECT_EQ(heardOfATap(), 1) << "the press, but not the click";
    button->setTouchForce(true);
    // With force on, the button keeps the press as well as the release from the ground.
    EXPECT_EQ(heardOfATap(), 0);
    button->setIsVisible(false);
    // A hidden button takes nothing even with force on, so both the press and the release get
    // through.
    EXPECT_EQ(heardOfATap(), 2);
}

TEST_F(ButtonTest, ListensToNoTouchInAHiddenPanel) {
    auto* panel = VLNode::node();
    auto* inside = VLButton::button();
    inside->setContentSize({100, 50});
    inside->setSelectorOnButtonClicked({listener.get(), &Listener::onClicked});
    // The button stays visible itself; hiding its parent must be enough to silence it. It lies at
    // the origin, apart from the fixture's button, with which it shares the listener.
    panel->addChild(inside);
    stage.show(panel);
    stage.tap(Point{50, 25});
    EXPECT_EQ(listener->clicks, 1);

    panel->setIsVisible(false);
    stage.tap(Point{50, 25});
    EXPECT_EQ(listener->clicks, 1);
}

TEST_F(ButtonTest, SurvivesWhatItsClickDoes) {
    const std::pair<const char*, std::function<void(VLNode*)>> reactions[] = {
        {"removes it", [](VLNode* sender) { sender->removeSelfFromParentAndCleanup(); }},
        {"removes everything",
         [](VLNode*) { engine::director()->runningScene()->removeAllChildrenWithCleanup(true); }},
    };
    for (const auto& [what, reaction] : reactions) {
        SCOPED_TRACE(what);
        listener->clicks = 0;
        listener->reaction = reaction;
        auto* other = VLButton::button();
        other->setContentSize({60, 60});
        other->setSelectorOnButtonClicked({listener.get(), &Listener::onClicked});
        stage.show(other);
        // Two taps must give one click, since the first removes the button. Plain coordinates are
        // used because the pointer to the button may be dead by the second tap.
        stage.tap(Point{30, 30});
        stage.tap(Point{30, 30});
        EXPECT_EQ(listener->clicks, 1);
    }
}

TEST_F(ButtonTest, IsOnAgainAfterAClickThatSwitchedItOff) {
    // Switching touches off inside the click must not last: the second tap still counts.
    listener->reaction = [](VLNode* sender) { sender->setIsTouchEnabled(false); };
    stage.tap(*button);
    stage.tap(*button);
    EXPECT_EQ(listener->clicks, 2);
}

TEST_F(ButtonTest, ClicksOnMoveWithTheClosingPicture) {
    const std::string picture = stage.folder() / "new00123.png";
    // The picture has to be on disk before the button is given its path.
    ASSERT_TRUE(engine::Image::blank(100, 50).savePng(picture.c_str()));
    button->setBackgroundImage(picture.c_str());
    stage.press({250, 225});
    EXPECT_EQ(listener->clicks, 0);
    // A move of (30, 5) would cancel the click of the fixture's plain button. With this picture it
    // must bring the click at once, before the finger lifts.
    stage.moveTo({280, 230});
    EXPECT_EQ(listener->clicks, 1);
}

TEST_F(ButtonTest, SoundsWhenItIsClicked) {
    stage.tap(*button);
    EXPECT_TRUE(engine::Audio::audio().lastEffect().ends_with("common/Audio/btn.mp3"));
    // Clears the last effect, so that the empty name below proves that the silent tap played
    // nothing.
    engine::Audio::audio().end();

    VLButton::setMusicEnable(false);
    stage.tap(*button);
    // The switch belongs to the class, so it is restored before the check to keep later tests
    // unaffected.
    VLButton::setMusicEnable(true);
    EXPECT_EQ(engine::Audio::audio().lastEffect(), "");
}

TEST_F(ButtonTest, TitleKeepsTheSizeOfASkinElseGivesItsOwn) {
    const engine::Color gold{253, 230, 171, 255};
    // Types 1 and 3 keep the 160 by 60 they were given; type 0 takes the size of its title. The
    // width check also rules out an empty title, as two characters at size 30 take more than 50.
    for (const auto& [type, keepsSize] : {std::pair{1, true}, {3, true}, {0, false}}) {
        SCOPED_TRACE(type);
        auto* titled = VLButton::button(type);
        titled->setContentSize({160, 60});
        titled->setTitle("确定", "宋体", 30, gold);
        EXPECT_EQ(titled->getContentSize() == engine::Size(160, 60), keepsSize);
        EXPECT_GT(titled->getContentSize().width, 50);
    }
}

}  // namespace
