#pragma once

#include <cstdint>

// tolua_begin
// The last field of _MSG_ACTION: what a role on the map does.
enum ActionCode : std::uint16_t {
    actionCallEudemon = 101,
    actionCallBackEudemon = 102,
    actionSetFightEudemon = 103,
    actionClearFightEudemon = 104,
    actionEnterMapOK = 105,
    actionEnterMapFalse = 106,
    actionNone = 123,
    acitonChgMap = 130,
    actionFlyMap = 131,
    actionEnterMap = 137,
    actionGetItemSet = 138,
    actionLogin3 = 139,
    actionLogin4 = 140,
    actionLeaveMap = 141,
    actionJump = 142,
    actionReborn = 148,
    actionDelRole = 149,
    actionSetPkMode = 152,
    actionGhost = 154,
    actionKickBack = 181,
    actionOpenDialog = 186,
    actionMarriageCheckOK = 205,
    actionOpenDialog3 = 250,
    action297Login2 = 270,
    action297Login3 = 271,
    action297Login4 = 272,
    // tolua_end

    // Scripts have no name for this one, which opens the next area of a battle map.
    actionMapBlock = 273,
};  // tolua_export
