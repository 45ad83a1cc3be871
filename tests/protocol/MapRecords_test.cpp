/*
 * Reads records for a map and those on it from hex bytes and checks where the values land. The
 * values count up in the order they are sent and countUp takes the fields in the same order, so
 * its arguments also show the layout of a message. Fields named as reserved, unused or info are
 * compared too, since the fields behind them depend on the bytes they take up.
 */
#include "Protocol/MapRecords.h"
#include "Protocol/HeroRecords.h"
#include "support/RecordBytes.h"

namespace {

using test::countUp;
using test::read;

TEST(MapRecords, Hero) {
    // These are 73 values, 01 to 49 in hex, with no list among them. usHair comes ahead of the id.
    // The position has two bytes for a coordinate, as 0f00 for nPosX, and szSwornFontSize is a
    // text: 010042 is the length 1 and the byte 42.
    const auto r = read<__SRV_USER_INFO__>(
        "0100 02000000 03000000 010004 05 06 0700 08000000 09000000 0a 0b000000 0c000000 0d000000 0e000000"
        "0f00 1000 11 12000000 13 010014 1500 16 17 18 19 1a000000 1b000000 1c00 1d00 1e00 1f000000"
        "20000000 21000000 010022 23000000 2400 010025 26000000 27000000 28000000 2900 2a000000 2b000000"
        "2c000000 2d000000 2e000000 2f000000 30000000 31000000 32 33 34000000 35000000 010036 37000000 38"
        "39000000 3a000000 3b 3c000000 3d000000 3e000000 3f 40000000 010041 010042 43000000 44000000"
        "45000000 46000000 4700 4800 49000000");
    EXPECT_TRUE(countUp(
        1, r.usHair, r.nID, r.dwLookFace, r.strName, r.ucLevel, r.ucProfession, r.usGridLevel, r.nMaxLife,
        r.dwMoney, r.ucVipLevel, r.dwEMoney, r.dwExp, r.dwMaxExp, r.dwEffect, r.nPosX, r.nPosY,
        r.ucStrengthLevel, r.dwReserveMoney, r.ucYk, r.strTitle, r.usStorageAmount, r.ucTribeRank,
        r.ucMaxMapLine, r.ucEudPackSize, r.ucHorsePackSize, r.nGameId, r.nIDTribe, r.usStrength_point,
        r.usintellect_point, r.usSkill_point, r.nTiredness, r.nSoul, r.nReputation, r.strMagicTypeName,
        r.nTirednessAdd, r.usHuntGrid, r.strClanName, r.dwBattleHonor, r.nHeadImg, r.dwFragment, r.usElever,
        r.nTitlePhoto, r.serverID, r.nAtk, r.nDef, r.nSkillAtk, r.nSkillDef, r.dwCurrency6, r.nPrestige,
        r.ucReherseFlag, r.ucTeamFlag, r.dwHonorPhoto, r.wingsAniId, r.szTribeName, r.nFightCapacityRank,
        r.ucSynWarRank, r.dwHufu, r.idHorsePhoto, r.ucCrossServerRank, r.idWingsFantasy, r.dwFantasyAddition,
        r.nEliteWeaponsLookFace, r.ucTribeWarRank, r.idGameServer, r.szSwornTitle, r.szSwornFontSize,
        r.nAdvanceLev, r.dwCurBillionExp, r.dwMaxBillionExp, r.dwCurrency16, r.usSoulGrid, r.usMagicCardGrid,
        r.dwCurrency17));
}

TEST(MapRecords, Player) {
    // The level has two bytes here and the VIP level four, where the hero's record has one byte
    // for both, so a field's width cannot be carried over from one record to the other.
    const auto r = read<__SRV_PLAYER_INFO__>(
        "01000000 02000000 03000000 04000000 0500 0600 0700 0800 09 0a00 01000b 0c000000 0d 0e 0f 10000000"
        "010011 12000000 13 14 010015 16 17000000 18000000 19000000 1a000000 1b000000 1c000000 1d00"
        "1e000000 1f000000 20000000 21000000 010022 23000000 24 25000000 26000000 27 28000000 29 01002a"
        "01002b 2c000000");
    EXPECT_TRUE(countUp(1, r.nID, r.dwLookFace, r.dwInfo1, r.dwInfo2, r.usLevel, r.usPosX, r.usPosY, r.usHair,
                        r.ucInfo3, r.usInfo4, r.strName, r.dwInfo5, r.ucProfession, r.ucInfo6, r.ucTribeRank,
                        r.dwInfo7, r.strInfo8, r.dwInfo9, r.ucStrengthLevel, r.ucInfo10, r.strTitle,
                        r.ucInfo11, r.nInfo12, r.nMaxLife, r.nInfo13, r.nInfo14, r.nInfo15, r.nIDTribe,
                        r.usElever, r.nTitlePhoto, r.wingsAniId, r.dwVipLevel, r.dwHonorPhoto, r.szTribeName,
                        r.nFightCapacityRank, r.ucSynWarRank, r.idHorsePhoto, r.idGameServer,
                        r.ucCrossServerRank, r.nEliteWeaponsLookFace, r.ucTribeWarRank, r.szSwornTitle,
                        r.szSwornFontSize, r.nAdvanceLev));
}

TEST(MapRecords, Partner) {
    // dwExp and dwMaxExp are the values 7 and 8, while dwCurBillionExp and dwMaxBillionExp close
    // the record as 26 and 27.
    const auto r = read<_Parter_Data>(
        "01000000 02000000 03000000 010004 0500 010006 07000000 08000000 0900 0a00 0b00 0c000000 0d000000"
        "01000e 0f000000 10000000 1100 12000000 13000000 14000000 15000000 16000000 17000000 18000000"
        "19000000 1a000000 1b000000");
    EXPECT_TRUE(countUp(1, r.nID, r.dwLookFace, r.idOwner, r.strName, r.usLevel, r.strClanName, r.dwExp,
                        r.dwMaxExp, r.usStrengthPoint, r.usSpirtPoint, r.usPhysicalStrength, r.nHp,
                        r.dwHpGrowUp, r.strSkillTypeName, r.nRoleVersion, r.nFacePhoto, r.usInheritance,
                        r.idInherit, r.idHeritance, r.idType, r.nAtk, r.nDef, r.nSkillAtk, r.nSkillDef,
                        r.idWingsFantasy, r.dwCurBillionExp, r.dwMaxBillionExp));
}

TEST(MapRecords, Npc) {
    // The position precedes dwLookFace, the other way round from a player's record.
    const auto r = read<__SRV_NPC_INFO__>(
        "01000000 0200 0300 04000000 0500 010006 07000000 08000000 09 0a00 01000b 0c000000 0d000000"
        "0e000000");
    EXPECT_TRUE(countUp(1, r.nID, r.usPosX, r.usPosY, r.dwLookFace, r.usType, r.szName, r.nInfo1,
                        r.dwScriptFlag, r.ucInfo2, r.usInfo3, r.szInfo4, r.nInfo5, r.dwFace, r.nInfo6));
}

TEST(MapRecords, Action) {
    // usAction is sent last, so dwData has been read before it is known which action it belongs
    // to.
    const auto r = read<__SRV_ACTION_INFO__>("01000000 02000000 0300 0400 0500 06000000 0700");
    EXPECT_TRUE(countUp(1, r.dwReserved, r.idUser, r.usPosX, r.usPosY, r.usDir, r.dwData, r.usAction));
}

TEST(MapRecords, Map) {
    // unused1 and unused2 hold 5 and 9; leaving one out would move the fields behind it by four
    // bytes.
    const auto r = read<MapInfo>(
        "01000000 02000000 03000000 010004 05000000 06000000 07000000 08000000 09000000 0a000000 0b000000");
    EXPECT_TRUE(countUp(1, r.mapId, r.fileId, r.kind, r.name, r.unused1, r.music, r.templateId,
                        r.beautyDamageRate, r.unused2, r.beautyDamageScale, r.petAdvantage));
}

TEST(MapRecords, Question) {
    // The 02 after cAnswer is the number of parameters and no part of the count; 5 and 6 are the
    // parameters themselves.
    const auto r = read<__stTwiceAffirm_Type>("010001 0200 0300 04  02 05000000 06000000  07 010008 09 0a");
    EXPECT_TRUE(countUp(1, r.strText, r.sMsgID, r.sSubCmd, r.cAnswer, r.vecParam.at(0), r.vecParam.at(1),
                        r.ucExtra1, r.strText2, r.ucExtra2, r.ucParkAsButton));
}

TEST(MapRecords, Unlocks) {
    const auto r = read<Unlock_Msg>("0100 0200 03000000 04 010005 06000000 010007 08000000 09000000");
    EXPECT_TRUE(countUp(1, r.usType, r.usData, r.nPhoto, r.ucUpdateFlag, r.szName, r.dwTimeCountDown, r.szTip,
                        r.nTotal, r.nNum));
    // The number after the type has four bytes here and two in Unlock_Msg, so the two layouts
    // differ from the second field on.
    const auto s = read<UnlockState>("0100 02000000 03 04000000 05000000 06000000 07000000");
    EXPECT_TRUE(countUp(1, s.usType, s.unused, s.byFlag, s.dwTimeCountDown, s.idItemType, s.nTotal, s.nNum));
}

TEST(MapRecords, Attributes) {
    // The first byte chooses the list: 00 fills numbers and 01 fills texts. In both forms a
    // four-byte id and a four-byte number of entries follow, so the entry begins with attribute 2
    // in the first message and 3 in the second.
    const auto numbers = read<UserAttributes>("00 01000000  01000000 02000000 03000000");
    EXPECT_TRUE(countUp(1, numbers.id, numbers.numbers.at(0).attribute, numbers.numbers.at(0).value));
    const auto texts = read<UserAttributes>("01 02000000  01000000 03000000 010004");
    EXPECT_TRUE(countUp(2, texts.id, texts.texts.at(0).attribute, texts.texts.at(0).value));
}

}  // namespace
