#pragma once

#include "vlengine/VLString.h"

#include <cstdint>

// What the game server tells about the player's own character.
struct __SRV_USER_INFO__ {
    std::uint16_t usHair = 0;
    std::int32_t nID = 0;
    std::uint32_t dwLookFace = 0;  // look
    VLEngine::VLString strName;
    std::uint8_t ucLevel = 0;
    std::uint8_t ucProfession = 0;
    std::uint16_t usGridLevel = 0;
    std::int32_t nMaxLife = 0;
    std::uint32_t dwMoney = 0;
    std::uint32_t dwMoneySaved = 0;
    std::uint32_t dwEMoney = 0;
    std::uint8_t ucVipLevel = 0;
    std::uint32_t dwExp = 0;
    std::uint32_t dwMaxExp = 0;
    std::uint32_t dwEffect = 0;
    std::uint16_t nPosX = 0;
    std::uint16_t nPosY = 0;
    std::uint8_t ucStrengthLevel = 0;
    std::uint32_t dwReserveMoney = 0;
    std::uint8_t ucYk = 0;
    VLEngine::VLString strTitle;
    std::uint16_t usStorageAmount = 0;
    std::uint8_t ucTribeRank = 0;
    std::uint8_t ucMaxMapLine = 0;     // number of map lines
    std::uint8_t ucEudPackSize = 0;    // pet bag size
    std::uint8_t ucHorsePackSize = 0;  // mount bag size
    std::int32_t nGameId = 0;
    std::int32_t nIDTribe = 0;
    std::uint16_t usStrength_point = 0;
    std::uint16_t usintellect_point = 0;
    std::uint16_t usSkill_point = 0;
    std::int32_t nTiredness = 0;
    std::int32_t nSoul = 0;
    std::int32_t nReputation = 0;
    VLEngine::VLString strMagicTypeName;
    std::int32_t nTirednessAdd = 0;
    std::uint16_t usHuntGrid = 0;
    VLEngine::VLString strClanName;
    std::uint32_t dwBattleHonor = 0;
    std::int32_t nHeadImg = 0;
    std::uint32_t dwFragment = 0;
    std::uint16_t usElever = 0;
    std::int32_t nTitlePhoto = 0;
    std::int32_t serverID = 0;
    std::int32_t nAtk = 0;
    std::int32_t nDef = 0;
    std::int32_t nSkillAtk = 0;
    std::int32_t nSkillDef = 0;
    std::uint32_t dwCurrency6 = 0;
    std::int32_t nPrestige = 0;
    std::uint8_t ucReherseFlag = 0;
    std::uint8_t ucTeamFlag = 0;
    std::uint32_t dwHonorPhoto = 0;
    std::uint32_t wingsAniId = 0;
    VLEngine::VLString szTribeName;
    std::int32_t nFightCapacityRank = 0;
    std::uint8_t ucSynWarRank = 0;
    std::uint32_t dwHufu = 0;
    std::int32_t idHorsePhoto = 0;  // mount picture id
    std::uint8_t ucCrossServerRank = 0;
    std::uint32_t idWingsFantasy = 0;  // wings appearance id
    std::int32_t dwFantasyAddition = 0;
    std::int32_t nEliteWeaponsLookFace = 0;
    std::int32_t nMagicCardChips = 0;
    std::uint8_t ucTribeWarRank = 0;
    std::int32_t idGameServer = 0;
    VLEngine::VLString szSwornTitle;     // sworn-brotherhood title
    VLEngine::VLString szSwornFontSize;  // font size of the sworn title, as text
    std::int32_t nAdvanceLev = 0;
    std::uint32_t dwCurBillionExp = 0;
    std::uint32_t dwMaxBillionExp = 0;
    std::uint32_t dwCurrency16 = 0;
    std::uint16_t usSoulGrid = 0;
    std::uint16_t usMagicCardGrid = 0;
    std::int32_t dwCurrency17 = 0;

    // The VIP level travels before the premium money; dwMoneySaved and nMagicCardChips are not sent.
    static void fields(auto& r, const auto& field) {
        field(r.usHair, r.nID, r.dwLookFace, r.strName, r.ucLevel, r.ucProfession, r.usGridLevel, r.nMaxLife,
              r.dwMoney, r.ucVipLevel, r.dwEMoney, r.dwExp, r.dwMaxExp, r.dwEffect, r.nPosX, r.nPosY,
              r.ucStrengthLevel, r.dwReserveMoney, r.ucYk, r.strTitle, r.usStorageAmount, r.ucTribeRank,
              r.ucMaxMapLine, r.ucEudPackSize, r.ucHorsePackSize, r.nGameId, r.nIDTribe, r.usStrength_point,
              r.usintellect_point, r.usSkill_point, r.nTiredness, r.nSoul, r.nReputation, r.strMagicTypeName,
              r.nTirednessAdd, r.usHuntGrid, r.strClanName, r.dwBattleHonor, r.nHeadImg, r.dwFragment,
              r.usElever, r.nTitlePhoto, r.serverID, r.nAtk, r.nDef, r.nSkillAtk, r.nSkillDef, r.dwCurrency6,
              r.nPrestige, r.ucReherseFlag, r.ucTeamFlag, r.dwHonorPhoto, r.wingsAniId, r.szTribeName,
              r.nFightCapacityRank, r.ucSynWarRank, r.dwHufu, r.idHorsePhoto, r.ucCrossServerRank,
              r.idWingsFantasy, r.dwFantasyAddition, r.nEliteWeaponsLookFace, r.ucTribeWarRank,
              r.idGameServer, r.szSwornTitle, r.szSwornFontSize, r.nAdvanceLev, r.dwCurBillionExp,
              r.dwMaxBillionExp, r.dwCurrency16, r.usSoulGrid, r.usMagicCardGrid, r.dwCurrency17);
    }
};
