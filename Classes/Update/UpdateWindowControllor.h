#pragma once

#include "VLNode.h"
#include "engine/NotBuilt.h"

// Shows how the update gets on. Its entry starts the update.
class UpdateWindowControllor : public VLEngine::VLNode {
public:
    // For a package that is fetched during play; otherwise for the whole update before the login.
    static UpdateWindowControllor* createUpdateWndCtrl(bool duringPlay) {
        return engine::make<UpdateWindowControllor>();
    }

    void onEnter() override {
        VLNode::onEnter();
        NOT_BUILT("the update before the login");
    }
};
