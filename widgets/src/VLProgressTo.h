#pragma once

#include "engine/Action.h"

namespace VLEngine {

// Moves the percentage of a VLProgressTimer.
class VLProgressFromTo : public engine::IntervalAction {
public:
    static VLProgressFromTo* actionWithDuration(float seconds, float from, float to) {
        return engine::make<VLProgressFromTo>(&VLProgressFromTo::initWithDuration, seconds, from, to);
    }
    bool initWithDuration(float seconds, float from, float to);

    void update(float progress) override;
    engine::Action* reverse() override;
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;

protected:
    float from_ = 0;
    float to_ = 0;
};

// From where the timer stands; a full one starts again from 0.
class VLProgressTo : public VLProgressFromTo {
public:
    static VLProgressTo* actionWithDuration(float seconds, float percentage) {
        return engine::make<VLProgressTo>(&VLProgressTo::initWithDuration, seconds, 0.0F, percentage);
    }

    void startWithTarget(engine::Node* target) override;
    // Where it starts is not known before it runs.
    engine::Action* reverse() override { return nullptr; }
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;
};

}  // namespace VLEngine
