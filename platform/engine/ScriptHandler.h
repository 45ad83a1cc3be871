#pragma once

#include "engine/LuaEngine.h"

#include <utility>

namespace engine {

// Owns a script function by its handle and releases it when replaced or destroyed, also from inside its own
// call.
class ScriptHandler {
public:
    ScriptHandler() = default;
    explicit ScriptHandler(int handle) : handle_(handle) {}
    ScriptHandler(ScriptHandler&& other) noexcept : handle_(std::exchange(other.handle_, 0)) {}
    ScriptHandler& operator=(ScriptHandler&& other) noexcept {
        set(std::exchange(other.handle_, 0));
        return *this;
    }
    ~ScriptHandler() { set(0); }

    void set(int handle) {
        const int old = std::exchange(handle_, handle);
        if (old != 0 && old != handle && scripts()) scripts()->releaseHandler(old);
    }
    int get() const { return handle_; }
    explicit operator bool() const { return handle_ != 0; }

    // 0 without a function.
    template <class... Args>
    int operator()(Args... args) const {
        return handle_ != 0 && scripts() ? scripts()->callHandler(handle_, args...) : 0;
    }

private:
    int handle_ = 0;
};

}  // namespace engine
