#pragma once

#include "VLNode.h"
#include "engine/ParticleSystem.h"

namespace VLEngine {

// A widget around a particle system, which gives it its size.
class VLParticleNode : public VLNode {
public:
    static VLRuntimeClass classVLParticleNode;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLParticleNode; }

    static VLParticleNode* node() { return engine::make<VLParticleNode>(); }
    // The name is looked up among the resources. The node stays empty when there is no such file.
    static VLParticleNode* nodeWithFileName(const char* file, engine::Point scale);
    ~VLParticleNode() override;

    // Null takes the present one away.
    void setParticle(engine::ParticleSystem* particles, engine::Point scale);
    engine::ParticleSystem* getParticle() const { return particles_; }

    void setIsVisible(bool visible) override;
    void onEnter() override;
    void onExit() override;
    void draw() override;

private:
    engine::Ref<engine::ParticleSystem> particles_;
};

}  // namespace VLEngine
