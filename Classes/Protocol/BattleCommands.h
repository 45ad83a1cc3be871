#pragma once

#include "Protocol/MessageIds.h"

// The sub-commands of the battle's messages, apart from those in Interact.h.

enum class MonsterCommand : std::uint16_t { Types = 1, Places = 3, Create = 4 };
constexpr MessageId messageOf(MonsterCommand) {
    return _MSG_MONSTER_INFO;
}

enum class CopyCommand : std::uint16_t { Leave = 13, PassReward = 16, MapLoaded = 26, Score = 39 };
constexpr MessageId messageOf(CopyCommand) {
    return _MSG_INSTANCE;
}

enum class HundredBattlesCommand : std::uint16_t { Leave = 9 };
constexpr MessageId messageOf(HundredBattlesCommand) {
    return _MSG_HUNDRED_BATTLES;
}

// Only the request has a sub-command.
enum class AutoFightCommand : std::uint16_t { AskRules = 0 };
constexpr MessageId messageOf(AutoFightCommand) {
    return _MSG_AUTO_FIGHT_AI;
}

enum class CalendarCommand : std::uint16_t {
    DamageRank = 3,
    BossLeaveTime = 6,
    MyRank = 8,
    BossDamage = 19,
    ArenaTime = 40,
    Award = 41,
    ReviveTime = 43,
    TopUpIntegral = 44,
    GuildGameTime = 45,
    BossBegin = 46,
};
constexpr MessageId messageOf(CalendarCommand) {
    return _MSG_CALENDARACTION;
}

// The others go to the scripts.
enum class CallBossCommand : std::uint16_t { Ranking = 3, Boss = 12, Begin = 14 };
constexpr MessageId messageOf(CallBossCommand) {
    return _MSG_CALL_BOSS;
}

// The client has shown the banner of a bout, or leaves the result of the match.
enum class SwornPvpCommand : std::uint16_t { BoutShown = 26, LeaveResult = 42 };

constexpr MessageId messageOf(SwornPvpCommand) {
    return _MSG_SWORN_PVP;
}

enum class TribeBossCommand : std::uint16_t { Ranking = 92 };

constexpr MessageId messageOf(TribeBossCommand) {
    return _MSG_TRIBE;
}
