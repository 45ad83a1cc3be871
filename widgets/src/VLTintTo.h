/*
 * An interval action that moves a widget's colour evenly towards a goal over a number of seconds.
 */
#pragma once

#include "engine/Action.h"
#include "engine/Geometry.h"

namespace VLEngine {

// Changes a widget's colour, transparency included.
class VLTintTo : public engine::IntervalAction {
public:
    static VLTintTo* actionWithDuration(float seconds, engine::Color color) {
        return engine::make<VLTintTo>(&VLTintTo::initWithDuration, seconds, color);
    }
    bool initWithDuration(float seconds, engine::Color color);

    void startWithTarget(engine::Node* target) override;
    void update(float progress) override;

private:
    // Filled in by startWithTarget, as the widget is not known before.
    engine::Color from_;
    engine::Color to_;
};

}  // namespace VLEngine
