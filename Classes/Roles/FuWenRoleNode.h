#pragma once

#include "Items/RoleView.h"

// A role with six slots for runes.
class FuWenRoleNode : public RoleView {
public:
    static FuWenRoleNode* newFuWenRoleNode(int role, const DragDelegate& delegate) {
        return engine::make<FuWenRoleNode>(role, delegate);
    }

private:
    Design design() const override;
    void show(const _Parter_Data& role) override;
};
