#pragma once

#include "VLButton.h"

namespace VLEngine {

// Clicks as soon as a finger that came down on it moves, without waiting for its release.
class VLCloseButton : public VLButton {
public:
    void touchesMoved(engine::TouchSet& touches) override { touchesEnded(touches); }
};

}  // namespace VLEngine
