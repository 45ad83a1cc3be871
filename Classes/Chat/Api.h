#pragma once

// What the world and other features want of the chat.

#include "Chat/ChatDataCache.h"
#include "Chat/ChatProcessor.h"
#include "Chat/ChatText.h"

// Opens the chat window unless it is open. Without a tab, it shows the channel it showed last.
void openChatWindow();
void openChatWindow(ChatTab tab);
// Opens a private chat with the player. Does nothing for a null or empty name.
void gTalkTo(const char* name);
void gTalkToSwornFriends();
// Lets the open chat window send the text that the platform has checked, if the verdict is 0.
void onChatTextVerified(int verdict);
