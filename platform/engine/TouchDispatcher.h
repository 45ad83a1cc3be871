#pragma once

#include "engine/Touch.h"

#include <memory>

namespace engine {

// What receives touches. Targeted delegates get each touch alone and keep those that they claim when they
// begin; standard ones get the whole set of an event.
class TouchDelegate {
public:
    // True claims the touch.
    virtual bool touchBegan(Touch* touch) { return false; }
    virtual void touchMoved(Touch* touch) {}
    virtual void touchEnded(Touch* touch) {}
    virtual void touchCancelled(Touch* touch) {}

    virtual void touchesBegan(TouchSet& touches) {}
    virtual void touchesMoved(TouchSet& touches) {}
    virtual void touchesEnded(TouchSet& touches) {}
    virtual void touchesCancelled(TouchSet& touches) {}

protected:
    ~TouchDelegate() = default;
};

enum class TouchPhase { Began, Moved, Ended, Cancelled };

// Serves targeted delegates first, then standard ones: smaller priority first, and within a priority the
// latest registration or refresh first. Standard delegates after the one that emptied the set are still
// called, with the empty set, since a button ends its press on such a call; but when targeted ones took
// everything, none is called. A delegate may remove or add any delegate while it is served; each is served at
// most once an event.
class TouchDispatcher {
public:
    TouchDispatcher();
    ~TouchDispatcher();

    void addStandard(const Weak<TouchDelegate>& delegate, int priority);
    void addTargeted(const Weak<TouchDelegate>& delegate, int priority, bool swallows);
    void remove(const TouchDelegate* delegate);
    // Makes a registered delegate the latest of its kind and priority. One that is not registered becomes a
    // standard one with this priority.
    void refresh(const Weak<TouchDelegate>& delegate, int priority);

    // One switch for all touches.
    void setTouchesOn(bool on) { on_ = on; }
    bool areTouchesOn() const { return on_; }

    // Touches that changed in the same frame and the same way arrive together.
    void dispatch(TouchPhase phase, const TouchSet& touches);

private:
    struct State;
    std::unique_ptr<State> state_;
    bool on_ = true;
};

}  // namespace engine
