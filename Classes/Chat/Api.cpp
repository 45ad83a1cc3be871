/*
 * Passes the wishes of other features on to ChatProcessor or to the open chat window. What needs a
 * window is dropped when none is open.
 */
#include "Chat/Api.h"

#include "Chat/ChatController.h"
#include "Core/Upcalls.h"

void openChatWindow() {
    ChatProcessor::pushChatController();
}

void openChatWindow(ChatTab tab) {
    openChatWindow();
    // Looks the window up only after the push, since opening it may have failed.
    if (ChatController* window = ChatController::open()) window->selectCharType(tab);
}

void gTalkTo(const char* name) {
    ChatProcessor::getSingleton()->talkToFriend(name);
}

void gTalkToSwornFriends() {
    ChatProcessor::getSingleton()->talkToSwornFriend();
}

void onChatTextVerified(int verdict) {
    if (ChatController* window = ChatController::open()) window->onChatVerifyRet(verdict);
}

int chatCopyMark(const char* line) {
    // Every marked-up text asks, also long before there is a chat.
    return ChatDataCache::hasSingleton() ? ChatProcessor::getSingleton()->getChatCopyMark(line) : -1;
}
