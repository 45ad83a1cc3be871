#pragma once

#include "VLNode.h"

// A number in pictures that flies to its place when it comes onto the stage, and is gone then.
class VLDigitNode : public VLEngine::VLNode {
public:
    using Callback = engine::Callback<VLDigitNode*>;

    // Shows digits and signs, in one of the styles 0 to 4. Returns null without the style's picture.
    static VLDigitNode* newVLDigitNode(const VLEngine::VLString& text, unsigned char style) {
        return engine::make<VLDigitNode>(text, style);
    }
    bool init(const VLEngine::VLString& text, unsigned char style);

    void setToPos(engine::Point target) { target_ = target; }
    void setMoveTime(float seconds) { seconds_ = seconds; }
    void isMoveToPosRemove(bool removes) { removesItself_ = removes; }
    void setSelectorOnMoveToPosCompleted(const Callback& callback) { arrived_ = callback; }

    void onEnter() override;

private:
    void onMoveToPosCompleted();

    engine::Point target_;
    Callback arrived_;
    float seconds_ = 3;
    bool removesItself_ = true;
};
