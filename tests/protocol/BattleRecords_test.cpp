/*
 * Feeds hand-written bytes to the readers of battle messages and checks that each value lands in
 * its own field. Numbers are little-endian, strings begin with a length of two bytes and lists
 * with a count of one. The values in the bytes rise by one from field to field, and countUp
 * expects the named fields to continue that row from its first argument, so swapped, skipped or
 * wrongly sized fields show up. The last tests cover counts that promise too much and amounts that
 * don't fit into one number.
 */
#include "Protocol/AiRecords.h"
#include "Protocol/BattleReports.h"
#include "Protocol/BattleResultRecords.h"
#include "Protocol/BuffRecords.h"
#include "Protocol/FighterRecords.h"
#include "support/RecordBytes.h"

#include <gmock/gmock.h>

// The bytes are written by hand, and each field has a value of its own.
namespace {

using test::countUp;
using test::read;
using testing::ElementsAre;

// Four bytes for dwClientVer, one for ucEudPvpWave and seven fields of four bytes make 33. A field
// added at the end of the message has to be added here too.
constexpr int kFighterTail = 33;  // the bytes after its aids

TEST(BattleRecords, Fighter) {
    const auto r = read<__stPlayFighterInfo__>(
        "01000000 02000000 03000000 04000000 0100 41 0500 0600 07 08000000 09000000"
        "0a000000 0b000000 0c000000 0d000000 0e000000 0f000000 10000000 11000000 12000000 01 13000000"
        "14 15 16 17000000 18 19000000 1a000000 1b000000 1c000000 1d000000 1e 1f 2000"
        "21000000 22000000 23000000 24000000 25000000 26000000 27000000 28000000 29000000 2a000000 2b000000"
        "01 2c 2d000000 2e000000 2f000000 01 30000000 01 31000000 32000000"
        "33000000 34 35000000 36000000 37000000 38000000 39000000 3a000000 3b000000",
        kFighterTail);
    const auto& aid = r.vecMAidFightInfo.at(0);
    EXPECT_EQ(r.szName, "A");
    // The row runs from 1 to 0x20 in the order of the bytes. The name has no number in it and is
    // checked on its own, and the 01 before 0x13 is the count of the magics.
    EXPECT_TRUE(countUp(1, r.idRole, r.idOwner, r.idTemplate, r.nLookface, r.usPosX, r.usPosY, r.ucDir,
                        r.nMaxLife, r.nMaxMana, r.nAtk, r.nDef, r.nSkillAtk, r.nSkillDef, r.nDamage,
                        r.nDefDamage, r.nBaojiRate, r.nDefBaojiRate, r.nBaojiDmg, r.vecMagics.at(0), r.ucCamp,
                        r.ucBossType, r.ucCutIndex, r.nCurrLife, r.ucControlAi, r.idUpMagic, r.idDeadMagic,
                        r.nIdentity, r.dwMonsterAI, r.nSpeed, r.ucMulti, r.ucUpMagicStopTime, r.ucLevel));
    // Goes on at 0x21, through the single aid and its two inner lists, to 0x3b. Each of those
    // lists has a count of 01 in front that isn't part of the row.
    EXPECT_TRUE(countUp(0x21, r.nSabotage, r.nCritResistance, r.nAttackStrength, r.nSkillStrength,
                        r.nWithStand, r.nAccurate, r.nBlock, r.nEliteWeaponsHurt, r.nEliteWeaponsDef,
                        r.nEliteWeaponsCd, r.nEliteWeaponsAmend, aid.ucMAidFlag, aid.idMAid, aid.nMAidValue1,
                        aid.nMAidValue2, aid.vecMAidIds.at(0), aid.vecMAidPairs.at(0).code,
                        aid.vecMAidPairs.at(0).value, r.dwClientVer, r.ucEudPvpWave, r.idBeautyTemplate,
                        r.idBeautyMagicType, r.idBeautyTalent, r.nQingchenIncDmg, r.nQingchenDecDmg,
                        r.nBeautyAtk, r.nBeautyBless));
    // These have no bytes of their own in the message: they repeat the look, 4, and the magic,
    // 0x13, that were read above.
    EXPECT_EQ(r.baseForm.nOrgLookface, 4);
    EXPECT_THAT(r.baseForm.vecOrgMagics, ElementsAre(0x13));
}

TEST(BattleRecords, AFighterMayEndAnywhereAfterItsAids) {
    __stPlayFighterInfo__ sent;
    // All four bytes of -1 are set, so a field read from only some of its bytes would give neither
    // 0 nor -1 and be noticed.
    sent.dwClientVer = -1;
    sent.ucEudPvpWave = 7;
    const VLEngine::VLDataTransStream message = makeMessage(_MSG_PLAY_FIGHTER, sent);
    const auto fields = message.fields();
    // The fighter sent has no aids, so this is the length up to and including their empty list.
    // Anything shorter is refused, and from here on the rest may be missing.
    const std::size_t shortest = fields.size() - kFighterTail;
    for (std::size_t size = 0; size <= fields.size(); ++size) {
        VLEngine::VLDataTransStream cut(_MSG_PLAY_FIGHTER, {fields.begin(), fields.begin() + size});
        const auto record = readRecord<__stPlayFighterInfo__>(cut);
        ASSERT_EQ(record.has_value(), size >= shortest) << size;
        if (!record) continue;
        // A field counts only when it is there in full: with three of its four bytes dwClientVer
        // is still 0. The wave needs one byte more, hence 5.
        EXPECT_EQ(record->dwClientVer, size < shortest + 4 ? 0 : -1) << size;
        EXPECT_EQ(record->ucEudPvpWave, size < shortest + 5 ? 0 : 7) << size;
    }
}

TEST(BattleRecords, Monsters) {
    const auto t = read<__ST_MONSTERTYPEINFO__>(
        "01000000 02000000 03 0100 41 04000000 05000000 06000000 07000000 08000000 09000000 0a000000 0b000000"
        "0c000000 0d000000 0e000000 01 0f000000 10000000 11000000 12000000 13000000 14000000 15 16000000"
        "17000000 18000000 19000000 1a000000 1b000000 1c000000 1d000000 1e000000 1f000000 20000000");
    // The name stands between the boss type, 3, and the maximum life, 4, and is left out of the
    // row. One magic, 0x0f, follows its count.
    EXPECT_TRUE(countUp(1, t.idType, t.nLookface, t.ucBossType, t.nMaxLife, t.nMaxMana, t.nAtk, t.nDef,
                        t.nSkillAtk, t.nSkillDef, t.nDamage, t.nDefDamage, t.nBaojiRate, t.nDefBaojiRate,
                        t.nBaojiDmg, t.vecMagics.at(0), t.idUpMagic, t.idDeadMagic, t.nIdentity,
                        t.dwMonsterAI, t.nSpeed, t.ucUpMagicStopTime, t.dwMonsterEvent, t.nCritResistance,
                        t.nAttackStrength, t.nSkillStrength, t.nWithStand, t.nAccurate, t.nBlock, t.nSabotage,
                        t.nQingchenIncDmg, t.nQingchenDecDmg, t.nBeautyBless));

    // Here the positions take two bytes and the directions and flags one, so a wrong width shifts
    // what comes after it.
    const auto m =
        read<__ST_MONSTERINFO__>("01000000 02000000 0300 0400 05 06 07000000 08000000 09 0a000000");
    EXPECT_TRUE(countUp(1, m.idRole, m.idType, m.usPosX, m.usPosY, m.ucDir, m.ucCutIndex, m.nCurrLife,
                        m.idSync, m.ucReliefTroop, m.dwAddDamagePre));
}

TEST(BattleRecords, AnAttackListsEachGroupOfFieldsForAllTargets) {
    // The targets don't follow one another as whole blocks. First come id and low amount for both,
    // then the attacker's own fields, then direction and position for both, then the other low
    // amounts with the hit flags, and at the end the high parts, one byte each. A reader therefore
    // has to go through the targets four times.
    const auto r = read<__stAttackInfo__>(
        "01000000 02000000 0300 0400 05000000 02 06000000 07000000 08000000 09000000 0a 0b000000 0c"
        "0d 0e00 0f00 10 1100 1200 13000000 14000000 15000000 16000000 17000000 18000000 19 1a 1b 1c 1d 1e");
    const AttackTarget& a = r.vecTargets.at(0);
    const AttackTarget& b = r.vecTargets.at(1);
    EXPECT_TRUE(countUp(1, r.idMap, r.idAttacker, r.usPosX, r.usPosY, r.idMagic, a.idRole, a.value.low,
                        b.idRole, b.value.low, r.ucAttackerDir, r.idAttackerOwner, r.ucHurtFlag, a.ucDir,
                        a.usPosX, a.usPosY, b.ucDir, b.usPosX, b.usPosY, a.showValue.low, a.secondValue.low,
                        a.hitFlags, b.showValue.low, b.secondValue.low, b.hitFlags, a.value.high,
                        a.showValue.high, a.secondValue.high, b.value.high, b.showValue.high,
                        b.secondValue.high));
}

TEST(BattleRecords, OtherReports) {
    const auto kill = read<__stKillInfo__>("01000000 02000000 01 03000000 04000000");
    EXPECT_TRUE(countUp(1, kill.idMap, kill.idKiller, kill.vecVictims.at(0), kill.idKillerOwner));

    const auto cast = read<__struSkillInfo__>("01000000 02000000 03000000 0400 0500 06");
    EXPECT_TRUE(countUp(1, cast.idMap, cast.idRole, cast.idMagic, cast.usPosX, cast.usPosY, cast.ucDir));

    const auto turn = read<__struSkillmove__>("01000000 02000000 03");
    EXPECT_TRUE(countUp(1, turn.idMap, turn.idRole, turn.ucDir));

    const auto s = read<StatusChanges>("01000000 02000000 03000000 01 04000000 05000000 06000000");
    EXPECT_TRUE(countUp(1, s.idMap, s.idSource, s.idTarget, s.changes.at(0).idStatus, s.changes[0].nParam1,
                        s.changes[0].nParam2));

    // The message carries a list with one status in it, but the record keeps just that status. Its
    // two parameters are zero and aren't checked.
    const auto end = read<StatusEnd>("01000000 02000000 03000000 01 04000000 00000000 00000000");
    EXPECT_TRUE(countUp(1, end.idMap, end.idSource, end.idTarget, end.status.idStatus));

    // The time comes after the list of walks, so it is right only if the walk was read at its full
    // length.
    const auto walks = read<FightWalks>("01 01000000 02 0300 0400 0500 0600 07000000");
    const __FightWalk__& w = walks.walks.at(0);
    EXPECT_TRUE(countUp(1, w.idRole, w.ucDir, w.usStartX, w.usStartY, w.usEndX, w.usEndY, walks.battleTime));

    const auto guard = read<CityGuardLife>("01000000 02000000 03000000 04000000");
    EXPECT_TRUE(countUp(1, guard.idSync, guard.unused[0], guard.unused[1], guard.life));

    const auto buff = read<stBuffTime>("01000000 02000000 03000000 04000000 05000000");
    EXPECT_TRUE(countUp(1, buff.roleId, buff.effectKey, buff.triggerId, buff.buffType, buff.leftTime));

    // Name and team are strings of one character, with the codes 3 and 4, which lets them take
    // their place in the row.
    const auto out = read<FighterOut>("01000000 02000000 0100 03 0100 04 05");
    EXPECT_TRUE(countUp(1, out.idRole, out.serverCode, out.name, out.team, out.kind));
}

TEST(BattleRecords, AnAiCarriesNoMoreRulesThanItHolds) {
    const std::string rule = "00 00 00000000 00 00000000 00000000 00 00000000";
    // The count says 5, but only three rules follow, as many as the record holds. The first two
    // are zeros and the third carries 6 to 0x0d. The next byte, 0x0e, must be read as the walk
    // type and not as the start of a fourth rule; the count itself is kept as sent.
    const auto m = read<__U_MONSTER_AI__>("04000000 05" + rule + rule +
                                          "06 07 08000000 09 0a000000 0b000000 0c 0d000000 0e");
    EXPECT_TRUE(countUp(4, m.id, m.ucAiNum, m.ucAi_AttackRange[2], m.ucAi_flag[2], m.nAttack_speed[2],
                        m.ucAi_param[2], m.nAi_odds[2], m.nAi_timesp[2], m.ucContidiontype[2],
                        m.nContidion[2], m.ucWalkType));

    const std::string skill = "00000000 00000000 00";
    // The same with skills: the count says 6 and five follow, four of them zeros. The fifth has
    // the values, so index 4 shows that the last place is filled.
    const auto a =
        read<__U_ARENA_AI__>("03 04 05000000 06" + skill + skill + skill + skill + "07000000 08000000 09");
    EXPECT_TRUE(countUp(3, a.ucRangeX, a.ucRangeY, a.id, a.ucSkillNum, a.dwSkill[4], a.nCoolDown[4],
                        a.ucPriority[4]));
}

TEST(BattleRecords, AwardAndRanking) {
    const auto a = read<BattleAward>(
        "01 02 0100 03 04000000 05000000 06000000 07000000 08000000 09000000 0a000000 0b000000 0c000000"
        "0d000000 01 0e 0f000000 10000000 11000000");
    EXPECT_TRUE(countUp(1, a.result, a.unused, a.text));
    // The ten amounts go on from the text, 3, up to 0x0d, which is 13. The row then continues at
    // 14 with the one extra and the item.
    EXPECT_THAT(a.amounts, ElementsAre(4, 5, 6, 7, 8, 9, 10, 11, 12, 13));
    EXPECT_TRUE(countUp(14, a.extras.at(0).kind, a.extras[0].amount, a.itemType, a.itemCount));

    // The entry is copied out, so it doesn't depend on the record it came from. The row starts at
    // 2 because the 01 in front is the count.
    const _struOtherRank_ entry = read<_ranking_Info_>("01 0200 0100 03 04000000").vecRank.at(0);
    EXPECT_TRUE(countUp(2, entry.usRank, entry.strName, entry.dwDamage));
}

TEST(BattleRecords, Results) {
    const auto m = read<MatchResult>("01 02000000 03000000 04000000 05000000 06000000 07000000");
    EXPECT_TRUE(countUp(1, m.result, m.oldRank, m.rank, m.score, m.scoreChange, m.unused, m.gain));

    const auto list = read<st_AwardList>("02000000 01 0100 41 03000000");
    // The name stands between the count and the icon. It is compared as text, so the icon simply
    // follows with 3.
    EXPECT_TRUE(countUp(2, list.nValue, list.stAward.at(0).idIcon));
    EXPECT_STREQ(list.stAward[0].strName.c_str(), "A");
}

TEST(BattleRecords, ASummonedBossRankingEndsAfterElevenEntries) {
    // Hexadecimal 14 is 20, but just eleven entries of seven bytes follow. A reader that trusted
    // the count would run out of bytes.
    std::string bytes = "14";  // the count says 20
    for (int i = 0; i < 11; ++i) bytes += "0100 41 02000000";
    auto message = test::messageFromHex(_MSG_CALL_BOSS, bytes);
    // If the reading fails, an empty ranking takes its place, so the size check below reports it
    // and nothing is taken from a missing record.
    const auto ranking = readRecord<CallBossRanking>(message).value_or(CallBossRanking{});
    ASSERT_EQ(ranking.entries.size(), 11U);
    EXPECT_STREQ(ranking.entries.back().name.c_str(), "A");
    EXPECT_EQ(ranking.entries.back().damage, 2U);
}

TEST(BattleRecords, LargeAmountsAreSplit) {
    // Exactly 2,000,000,000 still fits into the low part. Of 2,500,000,000 the low part keeps
    // 500,000,000 and the high part stands for the other 2,000,000,000; joined puts them together
    // again, and small negative amounts also come back unchanged.
    EXPECT_EQ(SplitAmount::of(2'000'000'000).high, 0);
    EXPECT_EQ(SplitAmount::of(2'500'000'000).low, 500'000'000);
    EXPECT_EQ(SplitAmount::of(2'500'000'000).joined(), 2'500'000'000);
    EXPECT_EQ(SplitAmount::of(-300).joined(), -300);
    // The high part travels as a single byte in the attack message, so a huge amount stops at 255
    // instead of wrapping round to a small one.
    EXPECT_EQ(SplitAmount::of(INT64_MAX).high, 255);
}

}  // namespace
