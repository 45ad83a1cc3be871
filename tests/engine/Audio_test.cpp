/*
 * Plays sounds through the one shared Audio object and checks its answers and how often it reads
 * files. An effect that plays has a number other than 0, and 0 means that it could not be played.
 * Decoded effects are kept for the next time, and those that are not playing make room when new
 * ones come in.
 */
#include "engine/Audio.h"

#include "support/BuildPaths.h"
#include "support/FileReads.h"
#include "support/Files.h"
#include "support/SilentSound.h"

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
    // The two failures leave the last effect as it was.
    EXPECT_EQ(audio.lastEffect(), file);
}

TEST_F(AudioTest, OnlySilentSoundsAreForgotten) {
    constexpr float kSeconds = 60;  // 10 MB once it is decoded
    const test::FileReads reads;
    const auto write = [&](const char* name) { return folder.write(name, test::silentSound(kSeconds)); };
    const std::string looped = write("looped");
    const std::string stopped = write("stopped");
    const unsigned loop = audio.playEffect(looped.c_str(), true);
    // Played three times but read once, because the decoded sound is kept after it stops.
    for (int frame = 0; frame < 3; ++frame) audio.stopEffect(audio.playEffect(stopped.c_str()));
    EXPECT_EQ(reads.counts()[stopped], 1);
    // A third large sound needs room. The stopped one has to give way and is read again below,
    // while the looped one has to stay.
    audio.preloadEffect(write("third").c_str());

    EXPECT_NE(audio.playEffect(looped.c_str()), 0U);
    EXPECT_EQ(reads.counts()[looped], 1) << "it was still playing";
    EXPECT_NE(audio.playEffect(stopped.c_str()), 0U);
    EXPECT_EQ(reads.counts()[stopped], 2);
    // The Audio object outlives the test, so nothing may be left playing.
    audio.stopEffect(loop);
    audio.stopAllEffects();
}

TEST_F(AudioTest, BackgroundMusicPausesStartsAnewAndStops) {
    audio.playBackgroundMusic(file.c_str(), true);
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    audio.pauseBackgroundMusic();
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    // The music is paused here, so this has to start it anew instead of leaving it paused.
    audio.playBackgroundMusic(file.c_str(), true);
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    audio.stopBackgroundMusic(true);
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
}

TEST_F(AudioTest, ASoundWithoutChannelsOrWithASenselessRateIsRefused) {
    constexpr std::size_t kChannels = 22;
    constexpr std::size_t kRate = 24;
    const auto changed = [&](std::size_t offset, char low) {
        // Overwrites two bytes with a small number, low byte first: 0 for the channels, 1 for the
        // rate. The length stays the same, so everything behind them keeps its place. The offset
        // also serves as the file's name, which keeps the two files apart.
        return folder.write(std::to_string(offset), test::contentOf(file).replace(offset, 2, {low, '\0'}));
    };
    for (const std::string& broken : {changed(kChannels, 0), changed(kRate, 1)}) {
        EXPECT_EQ(audio.playEffect(broken.c_str()), 0U);
        audio.playBackgroundMusic(broken.c_str(), true);
        EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    }
}

}  // namespace
