/*
 * Hosts a particle system that is not added as a child. The node therefore passes visibility,
 * entering, leaving and drawing on to particles_ itself. setParticle() swaps the system and
 * derives the node's size from it.
 */
#include "VLParticleNode.h"

#include "vlengine/VLPath.h"

namespace VLEngine {

VLRuntimeClass VLParticleNode::classVLParticleNode("VLParticleNode", sizeof(VLParticleNode),
                                                   &VLNode::classVLNode);

VLParticleNode* VLParticleNode::nodeWithFileName(const char* file, engine::Point scale) {
    VLParticleNode* result = node();
    const VLString* path = result && file ? VLPath::getResourceFile(nullptr, file) : nullptr;
    if (path) result->setParticle(engine::ParticleSystem::particleWithFile(path->c_str()), scale);
    return result;
}

VLParticleNode::~VLParticleNode() {
    if (particles_) particles_->onExit();
}

void VLParticleNode::setParticle(engine::ParticleSystem* particles, engine::Point scale) {
    // The old system must leave while the reference still holds it, as the assignment below may
    // destroy it.
    if (particles_) particles_->onExit();
    particles_ = particles;
    if (!particles) {
        setContentSize({1, 1});
        return;
    }
    const engine::Size size = particles->getContentSize();
    setContentSize({size.width * scale.x, size.height * scale.y});
    particles->setScale(scale.x, scale.y);
    particles->setAnchorPoint({0.5F, 0.5F});
    particles->setPosition(getContentSize().middle());
    particles->setIsVisible(getIsVisible());
    // A node that already runs gets no onEnter() for a system set later, so the system is entered
    // here.
    if (isRunning()) particles->onEnter();
}

void VLParticleNode::setIsVisible(bool visible) {
    if (particles_) particles_->setIsVisible(visible);
    VLNode::setIsVisible(visible);
}

void VLParticleNode::onEnter() {
    VLNode::onEnter();
    if (particles_) particles_->onEnter();
}

void VLParticleNode::onExit() {
    // The system leaves before the node does, the reverse of the order in onEnter().
    if (particles_) particles_->onExit();
    VLNode::onExit();
}

void VLParticleNode::draw() {
    VLNode::draw();
    if (particles_) particles_->visit();
}

}  // namespace VLEngine
