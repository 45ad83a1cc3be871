#pragma once

#include "Items/RoleView.h"

// A role with six slots for runes.
class FuWenRoleNode : public RoleView {
public:
    static FuWenRoleNode* newFuWenRoleNode(int role, const DragDelegate& delegate) {
        return engine::make<FuWenRoleNode>(role, delegate);
    }
    using RoleView::init;
    bool init(int role, const DragDelegate& delegate);

private:
    void show(const _Parter_Data& role) override;
};
