#pragma once

#include "VLNode.h"

namespace VLEngine {
class VLImage;
}

// "3, 2, 1, fight": each image shrinks onto the screen and holds for a moment. It counts frames, not time.
class BattleCountdown : public VLEngine::VLNode {
public:
    static constexpr const char* kFightImage = "img/img7017.png";

    static BattleCountdown* newBattleCountdown() { return engine::make<BattleCountdown>(); }
    bool init() override;
    void setTimerOut(const engine::Callback<>& callback) { timedOut_ = callback; }
    void starCountdown();

private:
    static constexpr float kFirstScale = 3.5F;

    void setChangeImg(int step);
    void scaleImage(float scale);
    void updateCountdown();

    engine::Weak<VLEngine::VLImage> image_;
    engine::Callback<> timedOut_;
    float scale_ = kFirstScale;  // goes on growing while the image holds, to time the hold
    bool isHolding_ = false;
    int stepsLeft_ = 3;
};
