#pragma once

#include "VLNode.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"

#include <vector>

namespace VLEngine {

enum class VLProgressTimerType {
    RadialCounterClockwise,
    RadialClockwise,
    BarLeftToRight,
    BarRightToLeft,
    BarBottomToTop,
    BarTopToBottom
};

// Shows a part of a picture as progress: a pie that opens from 12 o'clock around the anchor point, or a
// bar that grows from one edge.
class VLProgressTimer : public VLNode {
public:
    static VLRuntimeClass classVLProgressTimer;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLProgressTimer; }

    // Null when there is no picture. The path is a full one.
    static VLProgressTimer* progressWithFile(const char* file) {
        return engine::make<VLProgressTimer>(&VLProgressTimer::initWithFile, file);
    }
    static VLProgressTimer* progressWithTexture(engine::Texture* texture) {
        return engine::make<VLProgressTimer>(&VLProgressTimer::initWithTexture, texture);
    }
    bool initWithFile(const char* file);
    bool initWithTexture(engine::Texture* texture);

    // Nothing shows after a new type or sprite until the percentage changes.
    void setType(VLProgressTimerType type);
    VLProgressTimerType getType() const { return type_; }
    // The sprite says what to draw and how; it is never drawn itself.
    void setSprite(engine::Sprite* sprite);

    // 0 to 100.
    void setPercentage(float percentage);
    float getPercentage() const { return percentage_; }

    void draw() override;

private:
    void updateProgress();

    engine::Ref<engine::Sprite> sprite_;
    std::vector<engine::Vertex> outline_;  // of the shown part
    VLProgressTimerType type_ = VLProgressTimerType::RadialCounterClockwise;
    float percentage_ = 0;
};

}  // namespace VLEngine
