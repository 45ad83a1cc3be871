/*
 * Tests the two sound switches: music asked for while it is off starts once it is switched on, and
 * effects return 0 while they are off or when the file cannot be played.
 */
#include "Core/Sound.h"

#include "engine/Audio.h"
#include "support/Stage.h"

namespace {

class SoundTest : public testing::Test {
protected:
    test::Stage stage;
    engine::Audio& audio = engine::Audio::audio();
};

TEST_F(SoundTest, MusicComesBackWhenItIsSwitchedOn) {
    setBackGroundMusicEnable(true);
    EXPECT_FALSE(audio.isBackgroundMusicPlaying()) << "none was asked for yet";
    setBackGroundMusicEnable(false);
    // The request made while music is off is kept, and the empty name that follows does not clear
    // it.
    playBackgroundMusic("openWindow.mp3", false);
    playBackgroundMusic("", false);
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    setBackGroundMusicEnable(true);
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    setBackGroundMusicEnable(false);
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    setBackGroundMusicEnable(true);
}

TEST_F(SoundTest, EffectsPlayWhenTheyMay) {
    EXPECT_NE(playEffectMusic("btn.mp3"), 0U);
    EXPECT_EQ(playEffectMusic("missing.mp3"), 0U);
    EXPECT_EQ(playEffectMusic(nullptr), 0U);
    EXPECT_TRUE(isMusicExist("btn.mp3"));
    EXPECT_FALSE(isMusicExist("")) << "a folder is no sound";
    setEffectMusicEnable(false);
    EXPECT_EQ(playEffectMusic("btn.mp3"), 0U);
    // Ends with effects allowed, as the test began.
    setEffectMusicEnable(true);
}

}  // namespace
