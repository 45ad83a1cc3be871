#pragma once

#include "Protocol/MessageIds.h"

// The sub-commands of the messages about other players. Scripts read the replies.

enum class PlayerQuery : std::uint16_t { Details = 11, Partner = 15 };
enum class FriendCommand : std::uint16_t { Add = 10, AddToBlackList = 29 };
enum class FlowerCommand : std::uint16_t { Send = 4 };
enum class AchievementCommand : std::uint16_t { Query = 7 };

constexpr MessageId messageOf(PlayerQuery) {
    return _MSG_PLAYER_QUERY;
}

constexpr MessageId messageOf(FriendCommand) {
    return _MSG_FRIEND;
}

constexpr MessageId messageOf(FlowerCommand) {
    return _MSG_FLOWER;
}

constexpr MessageId messageOf(AchievementCommand) {
    return _MSG_ACHIEVEMENT;
}
