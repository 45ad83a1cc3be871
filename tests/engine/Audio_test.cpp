#include "engine/Audio.h"

#include "support/BuildPaths.h"
#include "support/Files.h"

#include <gtest/gtest.h>

#include <string>

namespace {

class AudioTest : public testing::Test {
protected:
    engine::Audio& audio = engine::Audio::audio();
    test::TemporaryFolder folder;
    const std::string file = std::string(test::sampleResources) + "/common/Audio/btn.mp3";
};

TEST_F(AudioTest, EachEffectHasItsOwnNumber) {
    const unsigned first = audio.playEffect(file.c_str());
    const unsigned second = audio.playEffect(file.c_str());
    EXPECT_NE(first, 0U);
    EXPECT_NE(second, first);
    EXPECT_EQ(audio.playEffect((folder / "missing.mp3").c_str()), 0U);
    EXPECT_EQ(audio.playEffect(folder.write("text.mp3", "this is a text and no sound").c_str()), 0U);
    EXPECT_EQ(audio.lastEffect(), file);
}

TEST_F(AudioTest, BackgroundMusicPausesStartsAnewAndStops) {
    audio.playBackgroundMusic(file.c_str(), true);
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    audio.pauseBackgroundMusic();
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    audio.playBackgroundMusic(file.c_str(), true);
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    audio.stopBackgroundMusic(true);
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
}

}  // namespace
