/*
 * Turns letter pictures into images and textures and back through one table of letters, so a test
 * can state its input and its expected pixels in the same form.
 */
#include "Canvas.h"

#include <algorithm>
#include <array>
#include <utility>

namespace test {

namespace {

using engine::Color;

constexpr std::array<std::pair<char, Color>, 5> kLetters{
    {{'R', {255, 0, 0}}, {'G', {0, 255, 0}}, {'B', {0, 0, 255}}, {'K', {0, 0, 0}}, {'.', {255, 255, 255}}}};

}  // namespace

engine::Image image(const Drawing& rows) {
    engine::Image image;
    // The first newline gives the width, so all rows need the same length; the height counts
    // newlines, so the last row needs one too.
    image.width = static_cast<int>(rows.find('\n'));
    for (const char letter : rows) {
        if (letter == '\n') {
            ++image.height;
            continue;
        }
        // Only the five letters of the table may occur here.
        const Color color = std::ranges::find(kLetters, letter, &std::pair<char, Color>::first)->second;
        image.rgba.insert(image.rgba.end(), {color.r, color.g, color.b, color.a});
    }
    return image;
}

engine::Ref<engine::Texture> texture(const Drawing& rows) {
    return engine::make<engine::Texture>(&engine::Texture::initWithImage, image(rows));
}

Drawing read(const engine::Image& image) {
    Drawing rows;
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            const auto* letter = std::ranges::find(kLetters, image.at(x, y), &std::pair<char, Color>::second);
            rows += letter == kLetters.end() ? '?' : letter->first;
        }
        rows += '\n';
    }
    return rows;
}

}  // namespace test
