/*
 * Reads item and role records from hex bytes and checks which field a value lands in. The bytes
 * are numbered in the order they are sent, and countUp gets the first number and then the fields
 * in that order, so a swapped field or a wrong width shows. The number of entries before a list is
 * left out of the count. Flags that can only be 0 or 1 are compared at its start, wherever they
 * were sent.
 */
#include "Protocol/ItemRecords.h"
#include "Protocol/RoleRecords.h"
#include "support/RecordBytes.h"

#include <fmt/format.h>

namespace {

using test::countUp;
using test::read;

// So many numbers of four bytes, counting up from the first.
std::string words(int first, int count) {
    std::string bytes;
    // The format gives two digits only up to 255, so first + count may not pass 256; a larger
    // number would shift the bytes behind it.
    for (int i = 0; i < count; ++i) bytes += fmt::format("{:02x}000000", first + i);
    return bytes;
}

TEST(ItemRecords, Item) {
    // The lone 01 before 09 is the number of gems, and the one before 0f000000 is the number of
    // attributes. ucStarLevel stands behind both lists and is 17 only if they were read to their
    // ends.
    const auto r = read<ItemInfo>(
        "01000000 02000000 03000000 0400 05 0600 07000000 0800 01 09 0a000000"
        "0b000000 0c000000 0d000000 0e000000 01 0f000000 10000000 11");
    EXPECT_TRUE(countUp(1, r.id, r.idType, r.idOwner, r.usAmount, r.ucPosition, r.usPlace, r.nBinding,
                        r.usUpLev, r.vecGem.at(0).ucPos, r.vecGem.at(0).idType, r.dwMarkGroup, r.dwMarkExp,
                        r.dwData1, r.dwData2, r.vecAttr.at(0).nAttrType, r.vecAttr.at(0).nAttrData,
                        r.ucStarLevel));
}

TEST(ItemRecords, Requests) {
    const auto equip = read<EquitItemData>("0600 07000000 08 0900 0a000000");
    EXPECT_TRUE(countUp(6, equip.action, equip.item, equip.position, equip.target, equip.role));
    const auto move = read<Item_Move>("01000000 02000000 03 0400 0500");
    EXPECT_TRUE(countUp(1, move.item, move.targetItem, move.position, move.place, move.targetPlace));
}

TEST(ItemRecords, CutWillPackagesAndSpots) {
    const auto will = read<stCutWill>("01000000 010002 03000000 04000000 05000000");
    EXPECT_TRUE(countUp(1, will.idItemType, will.szName, will.nAddExp, will.nAddMoney, will.nTimes));
    const auto flags = read<stPackageOpenFlag>(words(1, 4));
    EXPECT_TRUE(countUp(1, flags.dwPackage1, flags.dwPackage2, flags.dwPackage3, flags.dwPackage4));
    // The flags 01 and 00 are sent as isActive and then hasCallOut, the reverse of the order in
    // which they are compared.
    const auto spot = read<st_hunter>("02000000 03000000 01 00 010004");
    EXPECT_TRUE(countUp(0, spot.hasCallOut, spot.isActive, spot.id, spot.image, spot.text));
}

TEST(ItemRecords, Strengthening) {
    const auto role =
        read<__EquipStrengthen_Info__>("01000000 01 02000000 03000000 010004 0500 010006 010007 010008 09");
    const __ItemStrengthen__& piece = role.pieces.at(0);
    EXPECT_TRUE(countUp(1, role.role, piece.item, piece.icon, piece.name, piece.level, piece.current,
                        piece.next, piece.cost, piece.state));
    const auto states = read<StrengthenStates>("01000000 01 02000000 03");
    EXPECT_TRUE(countUp(1, states.role, states.pieces.at(0).item, states.pieces.at(0).state));
}

TEST(ItemRecords, LevelUpHasItsSecondValueBeforeTheFirst) {
    const auto r = read<__EquipLevUp_Info__>(
        "010001 010002 03000000 04000000 05000000 06000000"
        "01 07000000 010008 09000000 01000a 0b00 0c00 0d000000 0e000000 0f 10");
    const __ConsumeEquipLevUp__& m = r.materials.at(0);
    EXPECT_TRUE(countUp(1, r.description, r.text, r.icon, r.second, r.first, r.third, m.key, m.name,
                        m.material, m.text, m.needed, m.owned, m.icon, m.extra, r.payment, r.last));
}

TEST(RoleRecords, LifeData) {
    const auto text = read<LifeText>("01000000 010002 03000000");
    EXPECT_TRUE(countUp(1, text.role, text.text, text.face));
    // A role and a face come before the 25 values, so the first of these is 3.
    const auto life = read<LifeValues>(words(1, 2 + 25));
    EXPECT_TRUE(countUp(1, life.role, life.face, life.values.front()));
    // The numbers run from 2 to 12 and the text is 13. Reading too many or too few values would
    // move both the last value and the text.
    const auto wealth = read<HeroWealth>("01" + words(2, 11) + "01000d");
    EXPECT_TRUE(countUp(12, wealth.values.back(), wealth.unusedText));
}

TEST(RoleRecords, Training) {
    const auto offer = read<TrainingOffer>(words(1, 5) + "01 06 07 08000000 09");
    const TrainingMode& mode = offer.modes.at(0);
    // Checked apart, since the count below starts only at the last bonus, 5.
    EXPECT_EQ(offer.role, 1U);
    EXPECT_TRUE(countUp(5, offer.bonuses.back(), mode.costKind, mode.index, mode.cost, offer.state));
    const auto result = read<TrainingResult>(words(1, 5) + "06");
    EXPECT_TRUE(countUp(1, result.role, result.values[0], result.values[1], result.values[2],
                        result.values[3], result.state));
    const auto online = read<OnlineTrainingProgress>("01000000 02000000 03");
    EXPECT_TRUE(countUp(1, online.secondsLeft, online.experience));
}

TEST(RoleRecords, Medicines) {
    const auto r =
        read<MedicineList>("01000000 010002 03 010004 0500 01 06 07000000 08 09 0a 01000b 0c000000");
    const _stMedicineInfo_& m = r.medicines.at(0);
    EXPECT_TRUE(countUp(1, r.role, r.unusedText1, r.page, r.unusedText2, r.unusedValue, m.id, m.reserved,
                        m.used, m.maximum, m.usable, m.tip, m.icon));
}

TEST(RoleRecords, Recruits) {
    // The hex values 21 to 25 fill the fields of the list itself, which are not compared, and the
    // 01 behind them is the number of recruits.
    const auto list =
        read<RecruitList>("2100 22 23 24 2500 01 01000000 010002 010003 04 05 010006 010007 08000000 09 0a");
    const __PartnerInfo__& r = list.recruits.at(0);
    EXPECT_TRUE(countUp(1, r.id, r.name, r.profession, r.number, r.state, r.text1, r.text2, r.face, r.mark,
                        r.reserved));
}

TEST(RoleRecords, Skills) {
    const auto list = read<SkillList>("02000000 01 03000000 04000000 010005 06 07 01 010008");
    const _stSkill_& skill = list.skills.at(0);
    EXPECT_TRUE(countUp(1, skill.isUpgradable, list.owner, skill.icon, skill.id, skill.name, skill.level,
                        skill.reserved, skill.tip));
    // A flag takes two bytes here, 0100 for the skill and 0000 for the other one, while SkillList
    // has it in one byte. The other skill is sent with just its id and flag.
    const auto r = read<SkillUpdate>("010002 03000000 04000000 05 0100 06000000 010007 01 08000000 0000");
    EXPECT_TRUE(countUp(0, r.others.at(0).isUpgradable, r.skill.isUpgradable, r.skill.name, r.oldId,
                        r.skill.id, r.skill.level, r.skill.icon, r.skill.tip, r.others.at(0).id));
}

}  // namespace
