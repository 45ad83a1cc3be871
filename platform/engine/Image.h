#pragma once

#include "engine/Geometry.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace engine {

// A decoded image: plain data that workers may hold. Rows from the top, four bytes (red, green, blue,
// alpha) a pixel, not premultiplied.
struct Image {
    static constexpr int kLargestSide = 8192;

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> rgba;

    // Transparent.
    static Image blank(int width, int height);
    // PNG and JPEG are told by their content, whatever the name says. Other files, damaged ones and images
    // that are too large give nothing.
    static std::optional<Image> decode(std::span<const std::byte> file);
    static std::optional<Image> load(const char* path);
    // The size of a PNG file, read without decoding it. Nothing for other files, and for those that are cut
    // short.
    static std::optional<Size> sizeOfPng(const char* path);

    int pitch() const { return 4 * width; }
    std::uint8_t* pixel(int x, int y) { return &rgba[4 * (static_cast<std::size_t>(y) * width + x)]; }
    const std::uint8_t* pixel(int x, int y) const { return const_cast<Image*>(this)->pixel(x, y); }
    // Transparent black outside the image.
    Color at(int x, int y) const;
    bool savePng(const char* path) const;
};

}  // namespace engine
