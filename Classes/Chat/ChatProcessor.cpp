#include "Chat/ChatProcessor.h"

#include "Core/Upcalls.h"

int chatCopyMark(const char* line) {
    return ChatProcessor::getSingleton()->getChatCopyMark(line);
}

void followLink(VLEngine::VLButton* link) {
    NOT_BUILT("what a click on a link in a text does");
}
