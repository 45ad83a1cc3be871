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

TEST_F(AudioTest, ASoundWithoutChannelsOrWithASenselessRateIsRefused) {
    constexpr std::size_t kChannels = 22;
    constexpr std::size_t kRate = 24;
    const auto changed = [&](std::size_t offset, char low) {
        return folder.write(std::to_string(offset), test::contentOf(file).replace(offset, 2, {low, '\0'}));
    };
    for (const std::string& broken : {changed(kChannels, 0), changed(kRate, 1)}) {
        EXPECT_EQ(audio.playEffect(broken.c_str()), 0U);
        audio.playBackgroundMusic(broken.c_str(), true);
        EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    }
}

}  // namespace
