/*
 * Holds an image's pixels, its path or both, and hands them out for upload. With a path the pixels
 * can be dropped and read again later; without one they stay in memory.
 */
#include "engine/Texture.h"

#include "engine/Director.h"

#include <cstring>

namespace engine {

bool Texture::initWithImage(Image image) {
    if (image.rgba.empty()) return false;
    pixelSize_ = {static_cast<float>(image.width), static_cast<float>(image.height)};
    image_ = std::move(image);
    // The old place on the card shows the old pixels, so it is given up.
    device_.reset();
    return true;
}

bool Texture::initWithFile(const char* path) {
    std::optional<Image> image = Image::load(path);
    return image && initWithFileImage(path, std::move(*image));
}

bool Texture::initWithUndecodedFile(const char* path) {
    const std::optional<Size> size = Image::sizeOfPng(path);
    // Without a size from the PNG header, the file is decoded at once.
    if (!size) return initWithFile(path);
    path_ = path;
    pixelSize_ = *size;
    return true;
}

bool Texture::initWithFileImage(const char* path, Image image) {
    path_ = path;
    return initWithImage(std::move(image));
}

Size Texture::contentSize() const {
    return pixelSize_ * (1 / director()->contentScaleFactor());
}

void Texture::decodeAhead() {
    if (!device_) source();
}

void Texture::writePixels(int x, int y, const Image& part) {
    for (int row = 0; row < part.height; ++row)
        std::memcpy(image_.pixel(x, y + row), part.pixel(0, row), part.pitch());
    const Rect area(x, y, part.width, part.height);
    // Areas written between two uploads grow into one rectangle around them all.
    changed_ = changed_.united(area);
}

const Image& Texture::source() {
    if (image_.rgba.empty()) image_ = readImage_(path_.c_str()).value_or(Image{});
    return image_;
}

void Texture::releaseSource() {
    // Pixels without a path couldn't be read again.
    if (!path_.empty()) image_ = {};
}

}  // namespace engine
