#pragma once

#include "Battle/Actions/NBAction.h"
#include "Battle/Fighters/LayerAnimation.h"
#include "VLRole.h"

// Shows animations on a fighter, for one pass or until it is stopped. With nothing to show, a single pass is
// done at once.
class NBActionAnimate : public NBActionInterval {
public:
    bool isDone() override { return !loops_ && isCompleted_; }
    bool isLooping() const override { return loops_; }

protected:
    void onPlayAnimationCompleted();

    bool loops_ = false;
    bool isCompleted_ = false;
};

// Shows one animation in place of the role's body.
class NBActionPlayAnimation : public NBActionAnimate {
public:
    bool initWithAnimation(VLEngine::VLAnimation* animation, bool loop);

    void startWithTarget(NBRole* role) override;
    void stop() override;
    Type getType() const override { return Type::PlayAnimation; }

private:
    engine::Ref<VLEngine::VLAnimation> animation_;
};

// Shows the layers of a skill on the role's group display, and puts back afterwards what was there.
class NBActionPlayLayerAnimation : public NBActionAnimate {
public:
    bool initWithAnimations(LayerAnimations layers, bool loop);

    void startWithTarget(NBRole* role) override;
    void stop() override;
    Type getType() const override { return Type::PlayLayerAnimation; }

private:
    struct Display {
        LayerAnimations layers;
        float fps = 0;
        bool usesGroup = true;
        VLEngine::RoleCallback onBegin;
        VLEngine::RoleCallback onEnd;
    };
    static Display displayOf(const NBRole& role);
    static void show(const Display& display, NBRole& role);

    LayerAnimations layers_;
    Display previous_;
};
