#pragma once

#include "engine/Geometry.h"
#include "engine/Image.h"
#include "engine/Ref.h"

#include <memory>
#include <string>

namespace engine {

struct DeviceTexture;  // the renderer's part; it may vanish at any time and is then made anew from the source

// A picture to draw with. Keeps where it came from, so that it survives the loss of the graphics card's
// memory.
class Texture : public Object {
public:
    Texture();
    ~Texture() override;

    // Keeps the pixels in memory.
    bool initWithImage(Image image);
    // Reads the file again after a loss.
    bool initWithFile(const char* path);
    // The file's pixels were already decoded on a worker.
    bool initWithFileImage(const char* path, const Image& image);

    Size pixelSize() const { return pixelSize_; }
    // Points.
    Size contentSize() const;
    const std::string& path() const { return path_; }

    void setSmooth(bool smooth);
    bool isSmooth() const { return smooth_; }
    bool hasPremultipliedAlpha() const { return false; }

    // Replaces part of the pixels of a texture made from an image. The glyph atlas writes here.
    void writePixels(int x, int y, const Image& part);

    // For the renderer.
    DeviceTexture* deviceTexture() const { return device_.get(); }
    void setDeviceTexture(std::unique_ptr<DeviceTexture> device);
    void forgetDeviceTexture();
    const Image& source() const { return image_; }
    // Pixels to upload: the kept ones, or the file's.
    std::optional<Image> loadSource() const;

private:
    Size pixelSize_;
    std::string path_;
    Image image_;
    bool smooth_ = true;
    std::unique_ptr<DeviceTexture> device_;
};

}  // namespace engine
