#pragma once

#include "engine/Action.h"

#include <cstdint>

namespace VLEngine {

// Fades of widgets that have an opacity; others stay as they are.

// Starts from the opacity that the widget answers, which is 0 for all of them.
class VLFadeTo : public engine::IntervalAction {
public:
    static VLFadeTo* create(float seconds, std::uint8_t opacity) {
        return engine::make<VLFadeTo>(&VLFadeTo::initWithDuration, seconds, opacity);
    }
    bool initWithDuration(float seconds, std::uint8_t opacity);

    void startWithTarget(engine::Node* target) override;
    void update(float progress) override;
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;

private:
    std::uint8_t opacity_ = 0;
    std::uint8_t startOpacity_ = 0;
};

class VLFadeIn : public engine::IntervalAction {
public:
    static VLFadeIn* create(float seconds) {
        return engine::make<VLFadeIn>(&VLFadeIn::initWithDuration, seconds);
    }

    void update(float progress) override;
    // A fade out of the same duration.
    engine::Action* reverse() override;
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;
};

class VLFadeOut : public engine::IntervalAction {
public:
    static VLFadeOut* create(float seconds) {
        return engine::make<VLFadeOut>(&VLFadeOut::initWithDuration, seconds);
    }

    void update(float progress) override;
    engine::Action* reverse() override;
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;
};

}  // namespace VLEngine
