#pragma once

#include "engine/Geometry.h"
#include "engine/Image.h"
#include "engine/Ref.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace engine {

// The renderer's part of a texture. The graphics card may lose it at any time; it is then made anew.
struct DeviceTexture {
    virtual ~DeviceTexture() = default;
};

// An image to draw with. Keeps where it came from, so that it survives the loss of the graphics card's
// memory.
class Texture : public Object {
public:
    // Keeps the pixels in memory.
    bool initWithImage(Image image);
    // Reads the file again after a loss.
    bool initWithFile(const char* path);
    // The same, but a PNG file is decoded only when it is first drawn.
    bool initWithUndecodedFile(const char* path);
    // The file's pixels were already decoded on a worker.
    bool initWithFileImage(const char* path, Image image);
    // For pixels that aren't simply the file's image: makes them from the file again after a loss.
    using ReadImage = std::function<std::optional<Image>(const char* path)>;
    void setReadImage(ReadImage read) { readImage_ = std::move(read); }

    Size pixelSize() const { return pixelSize_; }
    // Points.
    Size contentSize() const;
    const std::string& path() const { return path_; }

    // Decodes the file now, so that the first draw needn't. Does nothing for what was drawn before.
    void decodeAhead();

    void setSmooth(bool smooth) { smooth_ = smooth; }
    bool isSmooth() const { return smooth_; }

    // Replaces part of the pixels of a texture made from an image. The glyph atlas writes here.
    void writePixels(int x, int y, const Image& part);

    // Only the renderer calls what follows.
    DeviceTexture* deviceTexture() const { return device_.get(); }
    void setDeviceTexture(std::unique_ptr<DeviceTexture> device) { device_ = std::move(device); }
    // The pixels to upload, read from the file when they are not at hand; empty when the file is gone.
    // What comes from a file is dropped by releaseSource().
    const Image& source();
    void releaseSource();
    // What writePixels() changed since the last call, in pixels.
    Rect takeChangedArea() { return std::exchange(changed_, {}); }

private:
    Size pixelSize_;
    std::string path_;
    Image image_;
    Rect changed_;
    bool smooth_ = true;
    std::unique_ptr<DeviceTexture> device_;
    ReadImage readImage_ = &Image::load;
};

}  // namespace engine
