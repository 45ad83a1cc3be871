#pragma once

#include "engine/Action.h"
#include "engine/ScriptHandler.h"

#include <memory>
#include <utility>

namespace VLEngine {

// A script's own step in a sequence of actions.
class VLCallFuncLua : public engine::InstantAction {
public:
    static VLCallFuncLua* createWithLuaHandle(int handler) {
        return engine::make<VLCallFuncLua>(&VLCallFuncLua::initWithHandle, handler);
    }
    bool initWithHandle(int handler) {
        return initWithShared(std::make_shared<engine::ScriptHandler>(handler));
    }

    void execute() { (*handler_)(); }
    void update(float progress) override { execute(); }
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override {
        return engine::makeIn<VLCallFuncLua>(zone, &VLCallFuncLua::initWithShared, handler_);
    }

private:
    bool initWithShared(std::shared_ptr<engine::ScriptHandler> handler) {
        handler_ = std::move(handler);
        return true;
    }

    // The function is released with the last copy of the step.
    std::shared_ptr<engine::ScriptHandler> handler_;
};

}  // namespace VLEngine
