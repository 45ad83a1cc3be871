#pragma once

#include "vlengine/VLString.h"

#include <cstdint>

// The body of _MSG_ACTION, in both directions. Some actions use position and direction for values of their
// own.
struct __SRV_ACTION_INFO__ {
    std::uint32_t dwReserved = 0;
    std::uint32_t idUser = 0;
    std::uint16_t usPosX = 0;  // cells
    std::uint16_t usPosY = 0;
    std::uint16_t usDir = 0;
    std::uint32_t dwData = 0;
    std::uint16_t usAction = 0;  // an ActionCode

    static void fields(auto& r, const auto& field) {
        field(r.dwReserved, r.idUser, r.usPosX, r.usPosY, r.usDir, r.dwData, r.usAction);
    }
};

// The body of _MSG_MAPINFO: the map that the hero enters.
struct MapInfo {
    std::uint32_t mapId = 0;
    std::uint32_t fileId = 0;  // common/map/<fileId>.tmx
    std::uint32_t kind = 0;    // bits of MapKind
    VLEngine::VLString name{};
    std::uint32_t unused1 = 0;
    std::uint32_t music = 0;
    std::uint32_t templateId = 0;
    std::int32_t beautyDamageRate = 0;  // per mille, as the two below
    std::uint32_t unused2 = 0;
    std::int32_t beautyDamageScale = 0;
    std::int32_t petAdvantage = 0;

    static void fields(auto& r, const auto& field) {
        field(r.mapId, r.fileId, r.kind, r.name, r.unused1, r.music, r.templateId, r.beautyDamageRate,
              r.unused2, r.beautyDamageScale, r.petAdvantage);
    }
};

// The body of _MSG_NPCINFO.
struct __SRV_NPC_INFO__ {
    std::uint32_t nID = 0;
    std::uint16_t usPosX = 0;  // cells
    std::uint16_t usPosY = 0;
    std::uint32_t dwLookFace = 0;
    std::uint16_t usType = 0;  // decides what a tap does
    VLEngine::VLString szName{};
    std::int32_t nInfo1 = 0;
    std::uint32_t dwScriptFlag = 0;  // not 0: a script builds the dialogue
    std::uint8_t ucInfo2 = 0;
    std::uint16_t usInfo3 = 0;
    VLEngine::VLString szInfo4{};
    std::int32_t nInfo5 = 0;
    std::uint32_t dwFace = 0;  // the portrait in the dialogue
    std::int32_t nInfo6 = 0;

    static void fields(auto& r, const auto& field) {
        field(r.nID, r.usPosX, r.usPosY, r.dwLookFace, r.usType, r.szName, r.nInfo1, r.dwScriptFlag,
              r.ucInfo2, r.usInfo3, r.szInfo4, r.nInfo5, r.dwFace, r.nInfo6);
    }
};
