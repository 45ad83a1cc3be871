#pragma once

#include "Protocol/ActionCodes.h"
#include "Protocol/Fields.h"

#include <array>
#include <cstdint>
#include <vector>

// The messages about the map and what stands on it.

// _MSG_MAPINFO: the map to enter.
struct MapInfo {
    std::uint32_t mapId = 0;
    std::uint32_t fileId = 0;
    std::uint32_t kind = 0;  // bits of MapKind
    VLEngine::VLString name{};
    std::uint32_t unused1 = 0;
    std::uint32_t music = 0;
    std::uint32_t templateId = 0;
    std::int32_t beautyDamageRate = 0;  // thousandths
    std::uint32_t unused2 = 0;
    std::int32_t beautyDamageScale = 0;  // thousandths
    std::int32_t petAdvantage = 0;       // thousandths

    static void fields(auto& r, const auto& field) {
        field(r.mapId, r.fileId, r.kind, r.name, r.unused1, r.music, r.templateId, r.beautyDamageRate,
              r.unused2, r.beautyDamageScale, r.petAdvantage);
    }
};

// _MSG_ACTION, both ways. Some actions use the cell and the direction for values of their own.
struct __SRV_ACTION_INFO__ {
    std::uint32_t dwReserved = 0;
    std::uint32_t idUser = 0;
    std::uint16_t usPosX = 0;  // cell
    std::uint16_t usPosY = 0;
    std::uint16_t usDir = 0;
    std::uint32_t dwData = 0;
    std::uint16_t usAction = 0;  // an ActionCode

    static void fields(auto& r, const auto& field) {
        field(r.dwReserved, r.idUser, r.usPosX, r.usPosY, r.usDir, r.dwData, r.usAction);
    }
};

// _MSG_TICK, both ways. The client answers with its clock, XOR the key, in the middle.
struct Tick {
    std::uint32_t key = 0;
    std::uint32_t clock = 0;
    std::uint32_t echo = 0;

    static void fields(auto& r, const auto& field) { field(r.key, r.clock, r.echo); }
};

// _MSG_WALK. The client sends its position in pixels, 40 a cell, and receives hundredths of cells.
struct WalkReport {
    std::int32_t id = 0;
    std::uint8_t direction = 0;
    std::int16_t x = 0;
    std::int16_t y = 0;

    static void fields(auto& r, const auto& field) { field(r.id, r.direction, r.x, r.y); }
};

// An exit to another map, or the entrance of a copy.
struct _MAPPORTAL_ {
    std::uint8_t chgIndex = 0;  // tells the server which exit the hero takes
    std::uint8_t ux = 0;        // cell
    std::uint8_t uy = 0;
    VLEngine::VLString chgMapName;

    static void fields(auto& r, const auto& field) { field(r.chgIndex, r.ux, r.uy, r.chgMapName); }
};

// _MSG_MAPPORTAL: replaces one of the map's two lists of exits.
struct MapExits {
    enum class Kind : std::uint8_t { Portals = 0, CopyEntrances = 2 };

    Kind kind = Kind::Portals;
    std::vector<_MAPPORTAL_> exits;

    static void fields(auto& r, const auto& field) { field(r.kind, counted<std::uint8_t>(r.exits)); }
};

// _MSG_NPCINFO: an NPC appears. The client doesn't use the numbered fields.
struct __SRV_NPC_INFO__ {
    std::uint32_t nID = 0;
    std::uint16_t usPosX = 0;  // cell
    std::uint16_t usPosY = 0;
    std::uint32_t dwLookFace = 0;
    std::uint16_t usType = 0;
    VLEngine::VLString szName{};
    std::int32_t nInfo1 = 0;
    std::uint32_t dwScriptFlag = 0;  // not 0 when a script has a dialogue for the NPC
    std::uint8_t ucInfo2 = 0;
    std::uint16_t usInfo3 = 0;
    VLEngine::VLString szInfo4{};
    std::int32_t nInfo5 = 0;
    std::uint32_t dwFace = 0;  // the portrait in dialogues
    std::int32_t nInfo6 = 0;

    static void fields(auto& r, const auto& field) {
        field(r.nID, r.usPosX, r.usPosY, r.dwLookFace, r.usType, r.szName, r.nInfo1, r.dwScriptFlag,
              r.ucInfo2, r.usInfo3, r.szInfo4, r.nInfo5, r.dwFace, r.nInfo6);
    }
};

// The type of NPCs whose dialogue comes from a script and not from the server.
constexpr std::uint16_t kScriptedNpcType = 4;

// _MSG_NPC_MARKS holds a list of these behind a count byte. Kinds 1, 3 and 4 show a mark over the NPC.
struct NpcMark {
    std::uint32_t npc = 0;
    std::uint8_t kind = 0;

    static void fields(auto& r, const auto& field) { field(r.npc, r.kind); }
};

// _MSG_CASTTIME when the hero talks to an NPC.
struct NpcTalk {
    static constexpr std::uint8_t kCommand = 1;

    std::uint8_t command = kCommand;
    std::uint32_t npc = 0;
    std::int32_t unused1 = 0;
    std::uint16_t column = 0;
    std::uint16_t row = 0;
    std::uint16_t unused2 = 0;
    std::uint16_t unused3 = 0;

    static void fields(auto& r, const auto& field) {
        field(r.command, r.npc, r.unused1, r.column, r.row, r.unused2, r.unused3);
    }
};

// _MSG_TWICEAFFIRM: a question to the player. The answer goes out as message sMsgID with sSubCmd, an answer
// byte and the parameters.
struct __stTwiceAffirm_Type {
    std::int32_t nID = 0;  // not sent: the tag of the button of a parked question
    VLEngine::VLString strText{};
    std::int16_t sMsgID = 0;
    std::int16_t sSubCmd = 0;
    std::uint8_t cAnswer = 0;  // the last digit is the answer for yes, the tens are that for no
    std::vector<std::int32_t> vecParam{};
    std::uint8_t ucExtra1 = 0;
    VLEngine::VLString strText2{};
    std::uint8_t ucExtra2 = 0;
    std::uint8_t ucParkAsButton = 0;  // 1 waits behind a button of the main screen

    static void fields(auto& r, const auto& field) {
        field(r.strText, r.sMsgID, r.sSubCmd, r.cAnswer, counted<std::uint8_t>(r.vecParam), r.ucExtra1,
              r.strText2, r.ucExtra2, r.ucParkAsButton);
    }
};

enum class RouteCommand : std::uint16_t {
    Route = 2,     // in: a Route
    Transfer = 3,  // out: the id of the map to be taken to
};
constexpr MessageId messageOf(RouteCommand) {
    return _MSG_AUTOFINDROAD;
}

struct RouteLeg {
    enum class Kind : std::uint8_t { Walk, TransferPoint, CopyEntrance };

    std::uint32_t mapId = 0;
    std::uint8_t column = 0;
    std::uint8_t row = 0;
    Kind kind = Kind::Walk;

    static void fields(auto& r, const auto& field) { field(r.mapId, r.column, r.row, r.kind); }
};

struct Route {
    std::vector<RouteLeg> legs;
    std::uint32_t target = 0;  // an NPC when above 1
    std::uint32_t extra = 0;   // the copy that the route leads to

    static void fields(auto& r, const auto& field) {
        field(counted<std::uint8_t>(r.legs), r.target, r.extra);
    }
};

// A feature that the player has reached, or a button of the main screen. USERINFO_UNLOCK holds a list of
// these behind a count byte.
struct Unlock_Msg {
    std::uint16_t usType = 0;  // the feature's number
    std::uint16_t usData = 0;
    std::int32_t nPhoto = 0;
    std::uint8_t ucUpdateFlag = 0;
    VLEngine::VLString szName{};
    std::uint32_t dwTimeCountDown = 0;  // seconds
    VLEngine::VLString szTip{};
    std::uint8_t byFlag = 0;       // comes with UnlockState
    std::uint32_t idItemType = 0;  // comes with UnlockState
    std::int32_t nTotal = 0;
    std::int32_t nNum = 0;

    static void fields(auto& r, const auto& field) {
        field(r.usType, r.usData, r.nPhoto, r.ucUpdateFlag, r.szName, r.dwTimeCountDown, r.szTip, r.nTotal,
              r.nNum);
    }
};

// USERINFO_FINISH_ICON: the new state of an unlocked feature.
struct UnlockState {
    std::uint16_t usType = 0;
    std::int32_t unused = 0;
    std::uint8_t byFlag = 0;
    std::uint32_t dwTimeCountDown = 0;
    std::uint32_t idItemType = 0;
    std::int32_t nTotal = 0;
    std::int32_t nNum = 0;

    static void fields(auto& r, const auto& field) {
        field(r.usType, r.unused, r.byFlag, r.dwTimeCountDown, r.idItemType, r.nTotal, r.nNum);
    }
};

struct FormationPosInfo {
    std::int32_t idRole = 0;

    static void fields(auto& r, const auto& field) { field(r.idRole); }
};

// USERINFO_FORMATION: who fights for the player.
struct FormationInfo {
    std::array<FormationPosInfo, 5> posInfo{};

    static void fields(auto& r, const auto& field) { field(r.posInfo); }
};
