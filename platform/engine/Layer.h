#pragma once

#include "engine/Node.h"
#include "engine/TouchDispatcher.h"

namespace engine {

// A node that can take touches: while it is on the stage and touch-enabled it is registered with the
// dispatcher. Starts with the window's size and an anchor that does not shift it.
class Layer : public Node, public TouchDelegate {
public:
    static Layer* layer() { return make<Layer>(); }

    Layer();
    ~Layer() override;

    virtual void setIsTouchEnabled(bool enabled);
    virtual bool getIsTouchEnabled() const { return touchEnabled_; }
    // How this layer registers; a standard delegate of priority 0 unless a class overrides it.
    virtual void registerWithTouchDispatcher();

    void onEnter() override;
    void onExit() override;

private:
    bool touchEnabled_ = false;
};

}  // namespace engine
