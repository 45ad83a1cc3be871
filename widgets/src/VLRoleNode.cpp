#include "VLRoleNode.h"

#include "engine/Director.h"

namespace VLEngine {

VLRuntimeClass VLRoleNode::classVLRoleNode("VLRoleNode", sizeof(VLRoleNode), &VLNode::classVLNode);

VLRoleNode* VLRoleNode::nodeWithRole(VLRole* role) {
    VLRoleNode* result = node();
    if (result) result->setRole(role);
    return result;
}

VLRoleNode::VLRoleNode() {
    VLNode::setContentSize({});
}

VLRoleNode::~VLRoleNode() {
    if (role_) role_->cleanup();
}

void VLRoleNode::setRole(VLRole* role) {
    const engine::Ref<VLRole> next = role;
    if (role_) role_->cleanup();
    role_ = next;
    if (!next) return;
    next->startup();
    next->setSelectorOnAnimationChange({this, &VLRoleNode::onAnimationChange});
    onAnimationChange(next);
}

void VLRoleNode::onAnimationChange(VLRole* role) {
    const VLAnimation* body = role->getAnimation();
    if (!body) return;
    const engine::Rect rect = body->getPanelRect();
    role->setPosition(engine::Point{rect.size.width / 2, role->getPosition().y - rect.origin.y});
    VLNode::setContentSize(rect.size);
}

void VLRoleNode::draw() {
    VLNode::draw();
    if (role_ && role_->getIsVisibled())
        role_->drawEx(getContentSize() * engine::director()->contentScaleFactor());
}

}  // namespace VLEngine
