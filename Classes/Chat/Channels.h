#pragma once

#include "Protocol/ChatRecords.h"

// The chat's channels, as indices of the cache's message lists and of the window's message boxes.
enum ChatType : unsigned char {
    kAllChannels,
    kWorldChannel,
    kPrivateChannel,
    kSystemChannel,
    kTribeChannel,
    kNearbyChannel,
    kGmChannel,  // its lines are stored in the private channel
    kTeamChannel,
    kSwornChannel,
};
constexpr int kChannelCount = kSwornChannel + 1;

// The tabs of the chat window, from left to right.
enum ChatTab { kWorldTab, kPrivateTab, kTribeTab, kTeamTab, kSwornTab };

constexpr bool isHornType(int type) {
    return type == TALK_HORN || type == TALK_CROSS_SERVER_HORN;
}
constexpr bool isAnyHornType(int type) {
    return isHornType(type) || type == TALK_BIG_HORN;
}

// Returns the name in a sender field, which may go on with "|" and a VIP level.
inline VLEngine::VLString senderName(const VLEngine::VLString& sender) {
    return sender.substr(0, sender.find("|"));
}

// Returns the name of the player's hero; empty before the server has sent it.
VLEngine::VLString ownName();
