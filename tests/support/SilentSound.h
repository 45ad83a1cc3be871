/*
 * Puts together a playable WAV file in memory: a 44-byte header for uncompressed 16-bit samples,
 * followed by as many zero bytes as the length asks for.
 */
#pragma once

#include <cstdint>
#include <string>

namespace test {

// A WAV file of this length, with one channel as most effects have.
inline std::string silentSound(float seconds) {
    // Written out byte for byte, so the members must stay in this order. Each one falls on its
    // natural alignment, which leaves no padding between them.
    struct Header {
        char riff[4] = {'R', 'I', 'F', 'F'};
        std::uint32_t sizeOfRest;
        char format[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
        std::uint32_t sizeOfFormat = 16;
        std::uint16_t encoding = 1;
        std::uint16_t channels = 1;
        std::uint32_t samplesPerSecond = 22050;
        std::uint32_t bytesPerSecond = 2 * 22050;
        std::uint16_t bytesPerSample = 2;
        std::uint16_t bitsPerSample = 16;
        char data[4] = {'d', 'a', 't', 'a'};
        std::uint32_t sizeOfData;
    };
    Header header;
    // The fraction of a sample is cut off before doubling, which keeps the size even: 0.5 s gives
    // 11025 samples and 22050 bytes.
    header.sizeOfData = 2 * static_cast<std::uint32_t>(seconds * static_cast<float>(header.samplesPerSecond));
    // RIFF does not count its first 8 bytes here, so this is 36 plus the samples.
    header.sizeOfRest = static_cast<std::uint32_t>(sizeof header - 8) + header.sizeOfData;
    return std::string(reinterpret_cast<const char*>(&header), sizeof header) +
           std::string(header.sizeOfData, '\0');
}

}  // namespace test
