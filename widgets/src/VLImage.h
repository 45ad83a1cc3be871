#pragma once

#include "PictureTile.h"
#include "VLNode.h"

namespace VLEngine {

// An image, or a part of one. Files are full paths.
class VLImage : public VLNode {
public:
    static VLRuntimeClass classVLImage;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLImage; }

    // Null when the image can't be loaded.
    static VLImage* imageWithFile(const char* file, const PicturePart& part = {}) {
        return engine::make<VLImage>(&VLImage::initWithFile, file, part);
    }
    bool initWithFile(const char* file, const PicturePart& part = {});

    // The node takes the image's size. Colour, transparency and mirroring start afresh. False leaves the
    // image empty.
    bool setImage(const char* file, const PicturePart& part = {});

    // Each replaces the whole transform, so there is one mirror at a time; setTransform also does both.
    void setFlipX(bool flip);
    void setFlipY(bool flip);
    void setTransform(VLTileTransform transform);
    VLTileTransform getTransform() const;

    // 0 to 1; 1 is opaque.
    void setTransparency(float transparency);
    void setColor(engine::Color color) override;
    void setOpacity(std::uint8_t opacity) override;

    void draw() override;

private:
    std::optional<VLTile> tile_;
};

}  // namespace VLEngine
