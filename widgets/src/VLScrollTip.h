#pragma once

#include "VLTextBox.h"

namespace VLEngine {

// A notice of one line that slides to the left once it is on the stage, then removes itself.
class VLScrollTip : public VLTextBox {
public:
    static VLRuntimeClass classVLScrollTip;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLScrollTip; }

    static VLScrollTip* boxWithWidthHeightFont(unsigned width, unsigned height, const char* font,
                                               float size) {
        return engine::make<VLScrollTip>(&VLScrollTip::initWithWidthHeightFont, width, height, font, size);
    }

    // Seconds for a pass. Only the first one moves: all end at the same place.
    void setCost(float seconds) { secondsPerPass_ = seconds; }
    void setRepeatTimes(unsigned char times) { passesLeft_ = times; }
    // A pass ends this far left of the parent's origin.
    void setTargetPosX(float distance) { targetDistance_ = distance; }
    void setSelectorOnScrollEnd(const engine::Callback<VLNode*>& callback) { scrollEnded_ = callback; }

    void onEnter() override;

private:
    void runScrollAction();
    void repeatUntilAction();

    engine::Callback<VLNode*> scrollEnded_;
    float secondsPerPass_ = 2;
    float targetDistance_ = 0;
    unsigned char passesLeft_ = 1;
};

}  // namespace VLEngine
