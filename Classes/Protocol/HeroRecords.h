/*
 * Carries the hero, other players, partners and later changes to their attributes as plain
 * records, and fixes the order in which their members travel. A record that is sent has a static
 * fields(), which hands its members to the callable field in message order; since the type of r is
 * deduced, one list can serve both a record being filled and a const one. The full records give a
 * whole state, while UserAttributes and PartnerAttributes bring single values by attribute number.
 * Members left out of fields() keep whatever they held before.
 */
#pragma once

#include "Protocol/Fields.h"

#include <cstdint>
#include <vector>

// What the game server tells about the player's own character.
struct __SRV_USER_INFO__ {
    std::uint16_t usHair = 0;
    std::int32_t nID = 0;
    std::uint32_t dwLookFace = 0;  // look
    VLEngine::VLString strName{};
    std::uint8_t ucLevel = 0;
    std::uint8_t ucProfession = 0;
    std::uint16_t usGridLevel = 0;
    // Signed here, while FighterTraits::nMaxLife is unsigned. Comparing the two directly converts
    // this one, so that -1 would count as 4,294,967,295.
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
    VLEngine::VLString strTitle{};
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
    VLEngine::VLString strMagicTypeName{};
    std::int32_t nTirednessAdd = 0;
    std::uint16_t usHuntGrid = 0;
    VLEngine::VLString strClanName{};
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
    VLEngine::VLString szTribeName{};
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
    VLEngine::VLString szSwornTitle{};     // sworn-brotherhood title
    VLEngine::VLString szSwornFontSize{};  // font size of the sworn title, as text
    std::int32_t nAdvanceLev = 0;
    std::uint32_t dwCurBillionExp = 0;
    std::uint32_t dwMaxBillionExp = 0;
    std::uint32_t dwCurrency16 = 0;
    std::uint16_t usSoulGrid = 0;
    std::uint16_t usMagicCardGrid = 0;
    // Signed, unlike dwCurrency6 and dwCurrency16, so amounts above 2,147,483,647 don't fit.
    std::int32_t dwCurrency17 = 0;

    // The VIP level comes before the premium money; dwMoneySaved and nMagicCardChips are not sent.
    static void fields(auto& r, const auto& field) {
        // The order here is the order in the message, whatever the order above. Many neighbours
        // share a type, so swapping two of them, such as dwExp and dwMaxExp, still compiles but
        // puts both values in the wrong member. A new member that isn't added here keeps its
        // default.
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

// _MSG_PLAYER: another player on the map. The client doesn't use the numbered fields.
struct __SRV_PLAYER_INFO__ {
    // Unsigned, while UserAttributes::id is signed. Both agree up to 2,147,483,647; beyond that
    // the same 32 bits read as a negative number there.
    std::uint32_t nID = 0;
    std::uint32_t dwLookFace = 0;
    // Though unused, the numbered members hold their places in the message: without one of them,
    // the members after it would be read from the wrong bytes.
    std::uint32_t dwInfo1 = 0;
    std::uint32_t dwInfo2 = 0;
    std::uint16_t usLevel = 0;
    // 1,250 is cell 12.5, and the type ends at 65,535, which is cell 655.35.
    std::uint16_t usPosX = 0;  // hundredths of cells
    std::uint16_t usPosY = 0;
    std::uint16_t usHair = 0;
    std::uint8_t ucInfo3 = 0;
    std::uint16_t usInfo4 = 0;
    VLEngine::VLString strName{};
    std::uint32_t dwInfo5 = 0;
    std::uint8_t ucProfession = 0;
    std::uint8_t ucInfo6 = 0;
    std::uint8_t ucTribeRank = 0;
    std::uint32_t dwInfo7 = 0;
    VLEngine::VLString strInfo8{};
    std::uint32_t dwInfo9 = 0;
    std::uint8_t ucStrengthLevel = 0;
    std::uint8_t ucInfo10 = 0;
    VLEngine::VLString strTitle{};
    std::uint8_t ucInfo11 = 0;
    std::int32_t nInfo12 = 0;
    std::int32_t nMaxLife = 0;
    std::int32_t nInfo13 = 0;
    std::int32_t nInfo14 = 0;
    std::int32_t nInfo15 = 0;
    std::uint32_t nIDTribe = 0;
    std::uint16_t usElever = 0;  // wizard level
    std::uint32_t nTitlePhoto = 0;
    std::uint32_t wingsAniId = 0;
    // 32 bits here, but only 8 in the hero's ucVipLevel. The levels differ too, with 16 bits in
    // usLevel and 8 in the hero's ucLevel, so copying from this record to that one cuts off values
    // above 255.
    std::uint32_t dwVipLevel = 0;
    std::uint32_t dwHonorPhoto = 0;
    VLEngine::VLString szTribeName{};  // the text of "str5001" for none
    std::int32_t nFightCapacityRank = 0;
    std::uint8_t ucSynWarRank = 0;
    // Has to stay signed for that test: as an unsigned number, -1 would be 4,294,967,295 and count
    // as mounted.
    std::int32_t idHorsePhoto = 0;  // 0 or less on foot
    std::int32_t idGameServer = 0;
    std::uint8_t ucCrossServerRank = 0;
    std::int32_t nEliteWeaponsLookFace = 0;
    std::uint8_t ucTribeWarRank = 0;
    VLEngine::VLString szSwornTitle{};
    VLEngine::VLString szSwornFontSize{};
    std::int32_t nAdvanceLev = 0;

    static void fields(auto& r, const auto& field) {
        // Unlike the list of __SRV_USER_INFO__, this one matches the declarations one for one.
        field(r.nID, r.dwLookFace, r.dwInfo1, r.dwInfo2, r.usLevel, r.usPosX, r.usPosY, r.usHair, r.ucInfo3,
              r.usInfo4, r.strName, r.dwInfo5, r.ucProfession, r.ucInfo6, r.ucTribeRank, r.dwInfo7,
              r.strInfo8, r.dwInfo9, r.ucStrengthLevel, r.ucInfo10, r.strTitle, r.ucInfo11, r.nInfo12,
              r.nMaxLife, r.nInfo13, r.nInfo14, r.nInfo15, r.nIDTribe, r.usElever, r.nTitlePhoto,
              r.wingsAniId, r.dwVipLevel, r.dwHonorPhoto, r.szTribeName, r.nFightCapacityRank, r.ucSynWarRank,
              r.idHorsePhoto, r.idGameServer, r.ucCrossServerRank, r.nEliteWeaponsLookFace, r.ucTribeWarRank,
              r.szSwornTitle, r.szSwornFontSize, r.nAdvanceLev);
    }
};

// A partner of the hero, as _MSG_EUDEMONINFO adds it.
struct _Parter_Data {
    std::int32_t nID = 0;
    std::uint32_t dwLookFace = 0;
    std::int32_t idOwner = 0;
    VLEngine::VLString strName{};
    std::uint16_t usLevel = 0;
    VLEngine::VLString strClanName{};
    std::uint32_t dwExp = 0;
    std::uint32_t dwMaxExp = 0;
    std::uint16_t usStrengthPoint = 0;
    std::uint16_t usSpirtPoint = 0;
    std::uint16_t usPhysicalStrength = 0;
    std::int32_t nHp = 0;
    std::int32_t dwHpGrowUp = 0;
    VLEngine::VLString strSkillTypeName{};
    std::int32_t nRoleVersion = 0;
    std::int32_t nFacePhoto = 0;
    std::uint16_t usInheritance = 0;
    std::int32_t idInherit = 0;
    std::int32_t idHeritance = 0;
    std::uint32_t idType = 0;  // the hero has at most one partner of a type
    std::int32_t nAtk = 0;
    std::int32_t nDef = 0;
    std::int32_t nSkillAtk = 0;
    std::int32_t nSkillDef = 0;
    std::uint32_t idWingsFantasy = 0;
    std::uint32_t dwCurBillionExp = 0;
    std::uint32_t dwMaxBillionExp = 0;
    std::int32_t nSortPos = 0;  // not sent: scripts set it

    // Reading a message into an existing record leaves this position alone, because fields()
    // doesn't name nSortPos; a freshly made record starts at 0 again.
    void setSortPos(int position) { nSortPos = position; }

    static void fields(auto& r, const auto& field) {
        field(r.nID, r.dwLookFace, r.idOwner, r.strName, r.usLevel, r.strClanName, r.dwExp, r.dwMaxExp,
              r.usStrengthPoint, r.usSpirtPoint, r.usPhysicalStrength, r.nHp, r.dwHpGrowUp,
              r.strSkillTypeName, r.nRoleVersion, r.nFacePhoto, r.usInheritance, r.idInherit, r.idHeritance,
              r.idType, r.nAtk, r.nDef, r.nSkillAtk, r.nSkillDef, r.idWingsFantasy, r.dwCurBillionExp,
              r.dwMaxBillionExp);
    }
};

// A pet on the town map. No message carries this record yet.
struct __SRV_EUDEMON_INFO__ {
    // This record has no fields(), so code that handles records through fields() can't take it
    // until one is added.
    std::uint32_t nID = 0;
    std::uint32_t dwLookFace = 0;
    std::uint32_t idOwner = 0;
    VLEngine::VLString strName{};
    std::uint16_t usLevel = 0;
    std::uint32_t dwFightFlag = 0;
    std::uint16_t usPetInfo1 = 0;
    std::uint8_t ucPetInfo2 = 0;
    std::uint32_t dwPetInfo3 = 0;
    std::uint32_t dwPetInfo4 = 0;
    std::uint16_t usEudemonType = 0;
    std::uint32_t dwPetInfo5 = 0;
    std::uint8_t ucPetInfo6 = 0;
    std::uint32_t dwPetInfo7 = 0;
    std::uint32_t dwPetInfo8 = 0;
};

// A new value for an attribute; UserAttribute.h has their numbers.
template <class Value>
struct AttributeChange {
    std::uint32_t attribute = 0;
    // Numbers travel unsigned even where the matching member is signed: converting 4,294,967,295
    // to an int32 gives -1 back.
    Value value{};

    static void fields(auto& r, const auto& field) { field(r.attribute, r.value); }
};

// _MSG_USERATTRIB: numbers or texts of the hero or of another player change.
struct UserAttributes {
    // The position gives the value that is sent: Numbers is 0 and Texts is 1, in one byte. A new
    // kind goes at the end, so that these two keep their numbers.
    enum class Kind : std::uint8_t { Numbers, Texts };

    Kind kind = Kind::Numbers;
    std::int32_t id = 0;
    // Only the list that kind names is passed on; the other keeps what it held, which is nothing
    // in a fresh record.
    std::vector<AttributeChange<std::uint32_t>> numbers{};
    std::vector<AttributeChange<VLEngine::VLString>> texts{};

    static void fields(auto& r, const auto& field) {
        // kind goes first and in a call of its own, since the tests below need its value while a
        // record is being read.
        field(r.kind, r.id);
        // Kind 1 with two changes gives the kind, the id, a 32-bit count of 2 and two pairs of
        // attribute and text. A kind that is neither 0 nor 1 ends after the id, with both lists
        // untouched.
        if (r.kind == Kind::Numbers) field(counted<std::uint32_t>(r.numbers));
        if (r.kind == Kind::Texts) field(counted<std::uint32_t>(r.texts));
    }
};

// _MSG_EUDEMONATTRIB: numbers of a partner change.
struct PartnerAttributes {
    std::int32_t id = 0;
    std::vector<AttributeChange<std::uint32_t>> numbers{};

    // There is no kind here and so no list of texts: a new strName can't come this way. The count
    // has 32 bits, while the lists in the fighter records have 8-bit counts.
    static void fields(auto& r, const auto& field) { field(r.id, counted<std::uint32_t>(r.numbers)); }
};
