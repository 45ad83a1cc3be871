/*
 * Measures how much memory stays in use after 300 different sounds have each been started and
 * stopped at once. Together they last 450 seconds, and the growth is judged against 20 megabytes.
 */
#include "Compare.h"

#include "engine/Audio.h"
#include "support/Files.h"
#include "support/SilentSound.h"

#include <string>
#include <vector>

namespace {

// The blows and cries that a player hears in a long evening.
void manySounds(benchmark::State& state) {
    constexpr int kSounds = 300;
    constexpr float kSeconds = 1.5F;
    constexpr double kMaxMegabytes = 20;
    const test::TemporaryFolder folder;
    std::vector<std::string> sounds;
    for (int i = 0; i < kSounds; ++i)
        sounds.push_back(folder.write(std::to_string(i) + ".wav", test::silentSound(kSeconds)));

    engine::Audio& audio = engine::Audio::audio();
    audio.stopAllEffects();  // opens the sound card
    for ([[maybe_unused]] auto _ : state) {
        // Taken after the sound card is open, so that its own memory isn't counted.
        const double before = bench::megabytesInUse();
        for (const std::string& sound : sounds) audio.stopEffect(audio.playEffect(sound.c_str()));
        bench::judgeMegabytes(state, bench::megabytesInUse() - before, kMaxMegabytes);
    }
    audio.end();
}
BENCHMARK(manySounds)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
