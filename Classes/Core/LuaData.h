#pragma once

#include "Core/EnumLuaData.h"
#include "engine/ScriptHandler.h"
#include "engine/Singleton.h"
#include "vlengine/VLDataTransStream.h"

#include <map>

// Hands received messages to the scripts: each kind of data has one script function, which reads the message
// through getDataTransStream() while it runs. What no script waits for is dropped.
class LuaData : public engine::Object, public engine::Singleton<LuaData, engine::SingletonGroup::Game> {
public:
    void luaSetSelectorOnRecvData(int handler, EnumLuaData kind) { handlers_[kind].set(handler); }
    // Hands over a message that the library leaves to the scripts, with its id in the mailbox, LuaReCall.
    // When none waits for such messages, the mailbox stays as it is.
    void offer(VLEngine::VLDataTransStream& message);
    void setDataTransStream(EnumLuaData kind, VLEngine::VLDataTransStream* message);
    // Returns null outside a delivery.
    VLEngine::VLDataTransStream* getDataTransStream() const { return current_; }

private:
    std::map<EnumLuaData, engine::ScriptHandler> handlers_;
    engine::Ref<VLEngine::VLDataTransStream> current_;
};
