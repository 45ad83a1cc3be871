#pragma once

#include "VLNode.h"
#include "vlengine/VLTile.h"

#include <array>

namespace VLEngine {

enum SliderType { SliderTypePlain = 0, SliderTypeThumb = 1, SliderTypeTrack = 3 };

// One part of an upright scroll indicator: the track, or the thumb on it. Two caps, and between them a middle
// as long as it takes.
class VLSlider : public VLNode {
public:
    static VLRuntimeClass classVLSlider;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLSlider; }

    // Null when a picture is missing.
    static VLSlider* sliderWithType(SliderType type) {
        return engine::make<VLSlider>(&VLSlider::initWithType, type);
    }
    bool initWithType(SliderType type);

    // Points. Not shorter than the caps allow, nor longer than the window is high.
    void setSize(float length);
    // Gets there over a time.
    void setSize(float length, float seconds);
    float possibleLength(float length) const;

    void setContentSize(engine::Size size) override;
    void update(float seconds) override;
    void draw() override;

private:
    SliderType type_ = SliderTypeThumb;
    std::array<VLTile, 3> tiles_;  // top cap, middle, bottom cap
    float trackWidth_ = 0;         // pixels
    float targetLength_ = 0;
    float secondsLeft_ = 0;
};

}  // namespace VLEngine
