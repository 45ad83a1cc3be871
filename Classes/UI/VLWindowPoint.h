#pragma once

#include "VLNode.h"
#include "engine/ScriptHandler.h"

// Tells a script where fingers leave the screen, also beside the node. It takes no touches from others.
class VLWindowPoint : public VLEngine::VLNode {
public:
    static VLWindowPoint* newVLWindowPoint() { return engine::make<VLWindowPoint>(); }
    bool init() override;

    // The function gets the node's tag, and the place in the node.
    void luaSetSelectorOnTouched(int handler) { touched_.set(handler); }

    void touchesEnded(engine::TouchSet& touches) override;

private:
    engine::ScriptHandler touched_;
};
