#pragma once

#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

// Receives the chat, and the server's notices with it.
class ChatProcessor : public engine::Object, public engine::Singleton<ChatProcessor> {
public:
    ChatProcessor() { NOT_BUILT("messages of the chat"); }
};
