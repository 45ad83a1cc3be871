#pragma once

#include "engine/Action.h"
#include "engine/ScriptHandler.h"

namespace VLEngine {

// A script's own step in a sequence of actions.
class VLCallFuncLua : public engine::InstantAction {
public:
    static VLCallFuncLua* createWithLuaHandle(int handler) {
        return engine::make<VLCallFuncLua>(&VLCallFuncLua::initWithHandle, handler);
    }
    bool initWithHandle(int handler) {
        handler_.set(handler);
        return true;
    }

    void execute() { handler_(); }
    void update(float progress) override { execute(); }

private:
    engine::ScriptHandler handler_;
};

}  // namespace VLEngine
