#include "Core/LuaReCall.h"

void LuaReCall::setReturnSelector(const Callback& callback) {
    returnSelector_ = callback;
    returnTarget_ = callback.target();
}

void LuaReCall::reCall() {
    // Either may use the mailbox for a question of its own, and so come here again.
    const engine::Ref<LuaReCall> alive(this);
    const Callback callback = std::exchange(returnSelector_, {});
    callback(this);
    setReturnSelector(nullptr);

    const engine::ScriptHandler handler = std::exchange(scriptHandler_, {});
    handler(0);
    scriptHandler_.set(0);
}
