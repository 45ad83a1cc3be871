/*
 * Observes a busy indicator through its effect on a button beneath it: while the indicator shows,
 * a tap must not reach the button's listener. The fixture puts one button on a stage and fetches
 * the indicator singleton, and takesClicks() turns "is the screen blocked" into a yes or no.
 * Purging ends the singleton, so a test that purges must fetch it again and leave the fixture's
 * pointer alone.
 */
#include "VLActivityIndicator.h"

#include "Core/Upcalls.h"
#include "VLButton.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "support/Stage.h"

namespace {

using VLEngine::VLActivityIndicator;

class Listener : public engine::Object {
public:
    void onClicked() { ++clicks; }
    int clicks = 0;
};

class ActivityIndicatorTest : public testing::Test {
protected:
    ActivityIndicatorTest() {
        button->setContentSize({100, 50});
        button->setSelectorOnButtonClicked({listener.get(), &Listener::onClicked});
        stage.show(button);
    }

    // Resets the count first, so the answer depends on this one tap and the helper can be called
    // repeatedly in a test.
    bool takesClicks() {
        listener->clicks = 0;
        stage.tap(*button);
        return listener->clicks == 1;
    }

    // Declared first, so it is built before the button is made and shown, and destroyed last.
    test::Stage stage;
    engine::Ref<Listener> listener = engine::make<Listener>();
    VLEngine::VLButton* button = VLEngine::VLButton::button();
    VLActivityIndicator* indicator = VLActivityIndicator::getSingleton();
};

TEST_F(ActivityIndicatorTest, BlocksTouchesUntilItCloses) {
    indicator->show(1);
    EXPECT_FALSE(takesClicks());
    stage.wait(0.5F);
    indicator->show(1);  // changes nothing
    // By now 1.1 s have passed since the first show(1). Had the second call restarted the time,
    // 0.4 s would remain and the tap would still be blocked.
    stage.wait(0.6F);
    EXPECT_TRUE(takesClicks());

    indicator->showWithText("请稍候", 5);
    EXPECT_FALSE(takesClicks());
    indicator->close();
    EXPECT_TRUE(takesClicks());
}

TEST_F(ActivityIndicatorTest, APressThatMadeItAppearStillEndsAtItsButton) {
    // The button gets the press before the indicator exists, so the release must still go to it.
    stage.press(test::Stage::centerOf(*button));
    indicator->show(5);
    stage.release();
    EXPECT_EQ(listener->clicks, 1);
}

TEST_F(ActivityIndicatorTest, ShowsWhatItMay) {
    indicator->setShowAble(false);
    indicator->show(5);
    EXPECT_TRUE(takesClicks());
    // setShowAble(false) holds back show() but not showWithText().
    indicator->showWithText("text", 5);
    EXPECT_FALSE(takesClicks());
}

TEST_F(ActivityIndicatorTest, ShowsAgainAfterItsSceneHasEnded) {
    indicator->show(5);
    // The new scene replaces the one that holds the indicator. Closing and showing must then
    // attach it to the running scene.
    stage.show(engine::Scene::scene());
    indicator->close();
    indicator->show(5);
    EXPECT_EQ(indicator->getParent(), engine::director()->runningScene());
}

TEST_F(ActivityIndicatorTest, IsGoneWhenScriptsEndIt) {
    indicator->show(5);
    VLActivityIndicator::purgeSingleton();
    EXPECT_TRUE(takesClicks());
    VLActivityIndicator::getSingleton()->show(5);
    EXPECT_FALSE(takesClicks());
}

TEST_F(ActivityIndicatorTest, TheNextOneHasItsAnimationToo) {
    reloadAniConfig();
    EXPECT_TRUE(indicator->init());
    // A second init() on the same instance reports false; after a purge the new instance must
    // start afresh and report true.
    EXPECT_FALSE(indicator->init());
    VLActivityIndicator::purgeSingleton();
    EXPECT_TRUE(VLActivityIndicator::getSingleton()->init());
}

}  // namespace
