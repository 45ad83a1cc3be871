#pragma once

#include "VLNode.h"
#include "vlengine/VLAnimation.h"

namespace VLEngine {

// Shows an animation, and takes its size. Others can lie behind it: back, horse and foot. They stand in the
// middle of the lower edge that the node has when they are set.
class VLAnimationNode : public VLNode {
public:
    static VLRuntimeClass classVLAnimationNode;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLAnimationNode; }

    static VLAnimationNode* node() { return engine::make<VLAnimationNode>(); }
    static VLAnimationNode* nodeWithAnimation(VLAnimation* animation);
    VLAnimationNode();
    ~VLAnimationNode() override;

    // Null takes the animation away.
    virtual void setAnimation(VLAnimation* animation);
    virtual VLAnimation* getAnimation() const { return animation_; }
    virtual void setFootAnimation(VLAnimation* animation) { setLayer(foot_, animation); }
    virtual VLAnimation* getFootAnimation() const { return foot_; }
    virtual void setBackAnimation(VLAnimation* animation) { setLayer(back_, animation); }
    virtual VLAnimation* getBackAnimation() const { return back_; }
    virtual void setHorseAnimation(VLAnimation* animation) { setLayer(horse_, animation); }
    virtual VLAnimation* getHorseAnimation() const { return horse_; }

    // Points from the node's top left, y down.
    void resetBackAnimationPosition(engine::Point position);
    void resetHorseAnimationPosition(engine::Point position);

    // The animation alone gives the size.
    void setContentSize(engine::Size size) override {}
    void draw() override;

private:
    void setLayer(engine::Ref<VLAnimation>& layer, VLAnimation* animation);

    engine::Ref<VLAnimation> animation_;
    engine::Ref<VLAnimation> foot_;
    engine::Ref<VLAnimation> back_;
    engine::Ref<VLAnimation> horse_;
};

}  // namespace VLEngine
