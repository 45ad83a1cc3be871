#pragma once

#include "VLNode.h"

namespace VLEngine {

// A widget that answers a tap: a finger comes down on it and leaves it there, and no list or panel has moved
// the widget meanwhile.
class TapWidget : public VLNode {
public:
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;

protected:
    // How far the widget may be moved under the finger, in points.
    explicit TapWidget(float slack) : slack_(slack) {}

    virtual void onTap() = 0;
    // Whether the finger is where a tap counts: on the widget.
    virtual bool isTappedBy(const engine::Touch& finger) const;

private:
    bool wasMoved() const;

    engine::Weak<engine::Touch> finger_;
    engine::Point placeAtPress_;  // in the world
    float slack_;
};

}  // namespace VLEngine
