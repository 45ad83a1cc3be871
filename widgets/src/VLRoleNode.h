#pragma once

#include "VLNode.h"
#include "VLRole.h"

namespace VLEngine {

// Shows a role outside any map, for portraits. Takes the size of the role's body animation.
class VLRoleNode : public VLNode {
public:
    static VLRuntimeClass classVLRoleNode;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLRoleNode; }

    static VLRoleNode* node() { return engine::make<VLRoleNode>(); }
    static VLRoleNode* nodeWithRole(VLRole* role);
    VLRoleNode();
    ~VLRoleNode() override;

    // The node starts the role, and cleans it up when it lets go of it. The role stands on the node's lower
    // edge, or as far below it as its position says; that of a role on a map or in this node says nothing.
    virtual void setRole(VLRole* role);
    virtual VLRole* getRole() const { return role_; }

    // The role alone gives the size.
    void setContentSize(engine::Size size) override {}
    void draw() override;

private:
    void onAnimationChange(VLRole* role);
    // Makes the node as large as the role's body, and places the role in it.
    void fitTo(VLRole* role, const engine::Rect& body, float y);

    engine::Ref<VLRole> role_;
};

}  // namespace VLEngine
