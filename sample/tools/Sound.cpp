#include "FileKinds.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <sstream>
#include <vector>

namespace {

constexpr int kSamplesPerSecond = 22050;

struct Note {
    float start = 0;   // seconds
    float length = 0;  // seconds until it has died away
    float pitch = 0;   // Hertz
    float volume = 0;  // 0 to 1
};

std::size_t samplesIn(float seconds) {
    return static_cast<std::size_t>(std::lround(seconds * kSamplesPerSecond));
}

// A plucked string: noise runs round a loop as long as one wave, and each round takes its edges off.
void pluck(const Note& note, std::vector<float>& sound) {
    std::vector<float> string(samplesIn(1 / note.pitch));
    std::uint32_t noise = 1;
    for (float& sample : string) {
        noise = noise * 1664525 + 1013904223;
        sample = static_cast<float>(noise >> 16) / 32768 - 1;
    }
    const std::size_t first = samplesIn(note.start);
    const std::size_t count = samplesIn(note.length);
    sound.resize(std::max(sound.size(), first + count));
    for (std::size_t i = 0; i < count; ++i) {
        float& sample = string[i % string.size()];
        const float fade = 1 - static_cast<float>(i) / static_cast<float>(count);
        sound[first + i] += sample * note.volume * fade;
        sample = (sample + string[(i + 1) % string.size()]) / 2;
    }
}

std::string littleEndian(std::size_t number, int bytes) {
    std::string text;
    for (; bytes > 0; --bytes, number >>= 8) text += static_cast<char>(number & 0xFF);
    return text;
}

std::string waveFile(const std::vector<float>& sound) {
    constexpr std::size_t kBytes = 2;
    const std::string format = littleEndian(1, 2) + littleEndian(1, 2) + littleEndian(kSamplesPerSecond, 4) +
                               littleEndian(kSamplesPerSecond * kBytes, 4) + littleEndian(kBytes, 2) +
                               littleEndian(8 * kBytes, 2);
    std::string samples;
    for (const float sample : sound)
        samples += littleEndian(
            static_cast<std::uint16_t>(std::lround(std::clamp(sample, -1.F, 1.F) * 32767)), kBytes);
    const std::string body = "WAVEfmt " + littleEndian(format.size(), 4) + format + "data" +
                             littleEndian(samples.size(), 4) + samples;
    return "RIFF" + littleEndian(body.size(), 4) + body;
}

}  // namespace

// A note a line: start and length in seconds, pitch in Hertz, volume from 0 to 1. The client tells a sound's
// format by its content, so the files have the names that it asks for.
Built buildSound(std::string_view source, const TextMap&) {
    std::vector<float> sound;
    std::istringstream lines{std::string(source)};
    for (std::string line; std::getline(lines, line);) {
        if (line.empty() || line.starts_with('#')) continue;
        Note note;
        std::istringstream(line) >> note.start >> note.length >> note.pitch >> note.volume;
        if (note.pitch <= 0 || note.length <= 0 || note.start < 0)
            return {"", fmt::format("no note: {}", line)};
        pluck(note, sound);
    }
    return {waveFile(sound), ""};
}
