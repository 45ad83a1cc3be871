#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace engine {

// A decoded picture: plain data that workers may hold. Rows from the top, four bytes (red, green, blue,
// alpha) a pixel, not premultiplied.
struct Image {
    static constexpr int kLargestSide = 8192;

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;

    // The format is told by the content, whatever the name says. Nothing for what is no picture.
    static std::optional<Image> load(const char* path);
    static std::optional<Image> decode(std::span<const std::byte> bytes);
};

}  // namespace engine
