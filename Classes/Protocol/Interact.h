#pragma once

#include "Protocol/MessageIds.h"

// The sub-commands of _MSG_INTERACT. Their records are in BattleReports.h.
enum class Interact : std::uint16_t {
    Attack = 1,
    Kill = 3,
    LeaderOff = 11,  // in: the fighter's client no longer runs the shared AI
    LeaderOn = 12,
    Skill = 13,
    SkillMove = 16,
    ResCheck = 20,
    ChangeAi = 21,
    ChangeStatus = 22,
    BeginBattle = 23,
    EnterBackground = 24,
    DamageFactor = 25,
    RemoveStatus = 26,
    AddLife = 27,
    AddMana = 28,
    UserMagic = 32,
    MilitaryAid = 35,
    CityGuardLife = 36,
    BuffTime = 38,
    BuffActive = 39,
};

constexpr MessageId messageOf(Interact) {
    return _MSG_INTERACT;
}
