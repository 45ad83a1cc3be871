#include "Core/LuaData.h"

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
