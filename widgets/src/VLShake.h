#pragma once

#include "engine/Action.h"
#include "engine/Geometry.h"

// Lets a node tremble around its place, more and more, and puts it back when it ends or is stopped.
class VLShake : public engine::IntervalAction {
public:
    // The strength is how far the node may go either way.
    static VLShake* create(float seconds, float strength) {
        return createWithStrength(seconds, strength, strength);
    }
    static VLShake* createWithStrength(float seconds, float strengthX, float strengthY) {
        return engine::make<VLShake>(&VLShake::initWithDuration, seconds, strengthX, strengthY);
    }
    bool initWithDuration(float seconds, float strengthX, float strengthY);

    void startWithTarget(engine::Node* target) override;
    void update(float progress) override { shake(progress); }
    void stop() override;

protected:
    // Somewhere within this part of the strength.
    void shake(float part);

private:
    engine::Point home_;
    engine::Point strength_;
};

// Trembles less and less.
class VLFallOffShake : public VLShake {
public:
    static VLFallOffShake* create(float seconds, float strength) {
        return createWithStrength(seconds, strength, strength);
    }
    static VLFallOffShake* createWithStrength(float seconds, float strengthX, float strengthY) {
        return engine::make<VLFallOffShake>(&VLShake::initWithDuration, seconds, strengthX, strengthY);
    }

    void update(float progress) override { shake(1 - progress); }
};
