/*
 * Checks how the design size follows from the surface, and that going to the background stops
 * animation and music until the game returns.
 */
#include "App/AppDelegate.h"

#include "App/Entry.h"
#include "Core/Sound.h"
#include "Scenes/Login/NetException.h"
#include "engine/Audio.h"
#include "engine/Director.h"
#include "support/Stage.h"

namespace {

TEST(DesignSize, HasTheSurfacesShapeAndOneOfAFewHeights) {
    struct Case {
        int width, height;
        engine::Size design;
    };
    // The surface is scaled to the chosen height and the width rounded up: 3840 x 2160 at height
    // 800 gives 3840 * 800 / 2160 = 1422.2, so 1423.
    const Case cases[] = {{1280, 720, {1138, 640}},  {1920, 1080, {1138, 640}}, {2560, 1440, {1280, 720}},
                          {2560, 1600, {1280, 800}}, {2048, 1536, {1024, 768}}, {3840, 2160, {1423, 800}},
                          {1600, 1280, {800, 640}},  {960, 640, {960, 640}},    {1024, 600, {922, 540}},
                          {854, 480, {854, 480}},    {480, 320, {480, 320}},    {320, 240, {320, 240}},
                          {220, 176, {300, 240}}};
    for (const Case& c : cases)
        EXPECT_EQ(designSize(c.width, c.height), c.design) << c.width << " x " << c.height;
}

TEST(AppDelegate, StandsStillInTheBackground) {
    const test::Stage stage;
    AppDelegate game;
    auto& audio = engine::Audio::audio();
    // Music has to be playing beforehand, or its silence in the background and its return
    // afterwards would show nothing.
    playBackgroundMusic("openWindow.mp3", true);

    game.applicationDidEnterBackground();
    EXPECT_FALSE(engine::director()->isAnimating());
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    EXPECT_TRUE(NetException::getSingleton()->getDidEnnterBkg());

    game.applicationWillEnterForeground();
    EXPECT_TRUE(engine::director()->isAnimating());
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
}

}  // namespace
