#pragma once

#include "engine/Callback.h"
#include "engine/ScriptHandler.h"

namespace VLEngine {

// Something that a widget reports, first to native code, then to a script. A widget declares it in one line,
//     VLEvent<VLButton> clicked_;
// and fires it in one line, `clicked_(this)`. The script function gets the widget's tag unless other numbers
// are given: `moved_(this, getTag(), x, y)`.
//
// The native function may take the widget's class, a base of it, or nothing. Both may remove the widget: it
// lives on until the end of the frame, so the code after the call can still use it.
template <class Sender>
class VLEvent {
public:
    using Native = engine::Callback<Sender*>;

    void setNative(const Native& callback) { native_ = callback; }
    const Native& native() const { return native_; }
    void setScript(int handler) { script_.set(handler); }
    void clear() {
        native_ = {};
        script_.set(0);
    }

    void operator()(Sender* sender) const { (*this)(sender, sender->getTag()); }
    template <class... Numbers>
        requires(sizeof...(Numbers) > 0)
    void operator()(Sender* sender, Numbers... forScript) const {
        engine::keepForThisFrame(sender);
        native_(sender);
        script_(forScript...);
    }

private:
    Native native_;
    engine::ScriptHandler script_;
};

}  // namespace VLEngine
