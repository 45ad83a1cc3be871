#include "engine/Audio.h"
#include "support/Files.h"

#include <gtest/gtest.h>

namespace {

// A tenth of a second of silence, with the header of a sound file.
std::string sound() {
    const std::string samples(8820, '\0');
    const auto number = [](unsigned value, int bytes) {
        std::string text;
        for (; bytes > 0; --bytes, value >>= 8) text += static_cast<char>(value & 0xFF);
        return text;
    };
    const std::string format =
        number(1, 2) + number(1, 2) + number(44100, 4) + number(88200, 4) + number(2, 2) + number(16, 2);
    const std::string body = "WAVEfmt " + number(16, 4) + format + "data" + number(8820, 4) + samples;
    return "RIFF" + number(static_cast<unsigned>(body.size()), 4) + body;
}

class AudioTest : public testing::Test {
protected:
    ~AudioTest() override { engine::Audio::audio().end(); }

    engine::Audio& audio = engine::Audio::audio();
    test::TemporaryFolder folder;
    // The names of the game's sounds say little about their format.
    const std::string file = folder.write("btn.mp3", sound());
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

TEST_F(AudioTest, BackgroundMusicPausesAndStops) {
    audio.playBackgroundMusic(file.c_str(), true);
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    audio.pauseBackgroundMusic();
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    audio.resumeBackgroundMusic();
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    audio.stopBackgroundMusic(true);
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
}

}  // namespace
