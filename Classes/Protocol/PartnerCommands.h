#pragma once

#include "Protocol/MessageIds.h"

// The sub-commands of _MSG_EUDEMONINFO that native code handles or sends.
enum class PartnerCommand : std::uint16_t {
    Add = 1,  // a _Parter_Data
    LifeData = 43,
    OtherLifeData = 46,
    Invite = 49,
    LeaveTeam = 50,
    TrainingInfo = 51,
    Train = 52,
    SaveTraining = 53,
    ReturnToTeam = 59,
    LifeDataEx = 70,
    NewLifeData = 74,
};
constexpr MessageId messageOf(PartnerCommand) {
    return _MSG_EUDEMONINFO;
}

// The sub-commands of _MSG_EUDEMON.
enum class PartnerChange : std::uint16_t {
    Remove = 1,  // the partner's id
};
constexpr MessageId messageOf(PartnerChange) {
    return _MSG_EUDEMON;
}
