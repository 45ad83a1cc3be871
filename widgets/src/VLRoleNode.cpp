/*
 * Holds one role, runs its startup and cleanup, and takes its size from the role's body, again
 * whenever the role reports a new animation.
 */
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
    // Worked out before role_ is replaced, since it compares the new role with the old one.
    const bool hasPlaceInNode = next && next != role_ && !next->getMainScene();
    if (role_) role_->cleanup();
    role_ = next;
    if (!next) return;
    next->startup();
    // Has to follow the cleanup above, which drops the callback when the same role is set again.
    next->setSelectorOnAnimationChange({this, &VLRoleNode::onAnimationChange});
    const VLAnimation* body = next->getAnimation();
    if (!body) return;
    const engine::Rect rect = body->getPanelRect();
    // For a body 100 high, a newcomer whose y is 20 gets 120, any other role 100.
    fitTo(next, rect, rect.size.height + (hasPlaceInNode ? next->getPosition().y : 0));
}

void VLRoleNode::onAnimationChange(VLRole* role) {
    const VLAnimation* body = role->getAnimation();
    if (!body) return;
    const engine::Rect rect = body->getPanelRect();
    fitTo(role, rect, role->getPosition().y - rect.origin.y);
}

void VLRoleNode::fitTo(VLRole* role, const engine::Rect& body, float y) {
    role->setPosition(engine::Point{body.size.width / 2, y});
    // The qualified call is needed, as this class's own setContentSize() ignores every size.
    VLNode::setContentSize(body.size);
}

void VLRoleNode::draw() {
    VLNode::draw();
    // drawEx(), because VLRole::draw() shows nothing without a map.
    if (role_ && role_->getIsVisibled())
        role_->drawEx(getContentSize() * engine::director()->contentScaleFactor());
}

}  // namespace VLEngine
