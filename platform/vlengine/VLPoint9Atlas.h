#pragma once

#include "engine/Geometry.h"
#include "engine/Texture.h"

namespace VLEngine {

// A picture whose corners keep their size while the rest stretches.
class VLPoint9Atlas : public engine::Object {
public:
    static VLPoint9Atlas* atlas(const char* picture, const char* description) {
        return engine::make<VLPoint9Atlas>(&VLPoint9Atlas::initWithFile, picture, description);
    }

    // Full paths. The description holds four numbers: how many pixels of the picture belong to the left,
    // right, top and bottom edge.
    bool initWithFile(const char* picture, const char* description);

    // Pixels of the drawing node's space, y up.
    void setRect(engine::Point topLeft, engine::Size size) {
        topLeft_ = topLeft;
        size_ = size;
    }
    void setColor(engine::Color color) { color_ = color; }
    void draw() const;

private:
    struct Insets {
        float left = 0;
        float right = 0;
        float top = 0;
        float bottom = 0;
    };

    engine::Ref<engine::Texture> texture_;
    Insets insets_;
    engine::Point topLeft_;
    engine::Size size_;
    engine::Color color_ = engine::kWhite;
};

}  // namespace VLEngine
