#pragma once

#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

// Receives the chat, and the server's notices with it.
class ChatProcessor : public engine::Object, public engine::Singleton<ChatProcessor> {
public:
    ChatProcessor() { NOT_BUILT("messages of the chat"); }

    // Where the chat window finds a line again; -1 when it isn't there.
    int getChatCopyMark(const char* line) const { return NOT_BUILT("the place of a line in the chat"); }
};
