#include "Core/LuaData.h"

#include "Core/LuaReCall.h"

void LuaData::offer(VLEngine::VLDataTransStream& message) {
    if (!handlers_.contains(LuaData_NULL)) return;
    LuaReCall::getSingleton()->setuID(static_cast<unsigned>(message.getId()));
    setDataTransStream(LuaData_NULL, &message);
}

void LuaData::setDataTransStream(EnumLuaData kind, VLEngine::VLDataTransStream* message) {
    if (!message) return;
    const auto handler = handlers_.find(kind);
    if (handler == handlers_.end()) return;

    // The script may purge the slots, or deliver a message of its own and then read on in this one.
    const engine::Ref<LuaData> alive(this);
    const auto outer = std::exchange(current_, message);
    handler->second();
    current_ = outer;
}
