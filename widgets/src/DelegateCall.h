#pragma once

#include "engine/Ref.h"

namespace VLEngine {

// Calls a function of a delegate, which may end during the call:
//     tell(delegate_, &VLEditDelegate::onEditBeginInput, this);
// Without a delegate the answer is an empty one.
template <class Delegate, class Result, class... Params, class... Args>
Result tell(const engine::Weak<Delegate>& delegate, Result (Delegate::*what)(Params...), Args... args) {
    const engine::Ref<engine::Object> alive = delegate.object();
    return alive ? (delegate.get()->*what)(args...) : Result();
}

}  // namespace VLEngine
