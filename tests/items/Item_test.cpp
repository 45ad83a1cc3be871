#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"
#include "Protocol/RoleRecords.h"
#include "support/Bytes.h"
#include "support/WidgetScriptTest.h"
#include "vlengine/VLMessageCenter.h"

namespace {

using test::hex;
using test::hexOf;

class ItemRules : protected test::StageForScripts, public test::ScriptTest {
protected:
    static ItemProcessor& items() { return *ItemProcessor::getSingleton(); }
    static void receive(VLEngine::VLDataTransStream message) {
        items();
        VLEngine::VLMessageCenter::getSingleton()->dispatch(&message);
    }
    static Item made(const stuItemtype& type, const ItemInfo& info = {}) {
        Item item(info);
        item.setItemtypeInfo(type);
        return item;
    }
};

TEST_F(ItemRules, RecordsHaveTheirFieldsInTheServersOrder) {
    const ItemInfo item{1, 2, 3, 4, 5, 6, 7, 8, {{9, 10}}, 11, 12, 13, 14, {{15, -1}}, 16};
    EXPECT_EQ(hexOf(makeMessage(_MSG_ITEMINFO, item)),
              hex("01000000 02000000 03000000 0400 05 0600 07000000 0800 01 09 0a000000"
                  "0b000000 0c000000 0d000000 0e000000 01 0f000000 ffffffff 10"));
    EXPECT_EQ(hexOf(makeMessage(_MSG_ITEM, EquitItemData{ITEMACT_UNEQUIP, 1, 2, 3, 4})),
              hex("0600 01000000 02 0300 04000000"));
    EXPECT_EQ(hexOf(makeMessage(ITEMACT_MOVE, Item_Move{1, 2, 3, 4, 5})),
              hex("1c00 01000000 02000000 03 0400 0500"));
    const __EquipLevUp_Info__ levelUp{
        "a", "b", 9, 1, 2, 3, {{4, "c", 5, "d", 6, 7, 8, 10}}, LevelUpPayment::Either, 11};
    EXPECT_EQ(hexOf(makeMessage(EquipMade::LevelUpView, levelUp)),
              hex("5300 010061 010062 09000000 02000000 01000000 03000000"
                  "01 04000000 010063 05000000 010064 0600 0700 08000000 0a000000 02 0b"));
    const SkillUpdate update{1, {2, 3, "a", 4, 0, true, "b"}, {{5, true}}};
    EXPECT_EQ(hexOf(makeMessage(_MSG_MAGICINFO, update)),
              hex("010061 01000000 03000000 04 0100 02000000 010062 01 05000000 0100"));
}

TEST_F(ItemRules, ATypeIdTellsUsageAndPosition) {
    const struct {
        unsigned type;
        int usage;
        int position;
    } cases[] = {{99'999'999, 0, 200},
                 {100'000'000, 1, 1},
                 {605'000'000, 1, 6},
                 {615'000'000, 1, 72},
                 {659'999'999, 1, 76},
                 {660'000'000, 1, 6},
                 {1'800'000'123, 2, 1'800'000'123},
                 {1'999'009'010, 12, 100},
                 {1'999'009'011, 17, 110},
                 {3'101'000'002, 5, 101},
                 {3'410'000'002, 22, 200},
                 {3'461'030'000, 8, 200},
                 {3'461'000'099, 16, 200},
                 {3'900'209'999, 9, 200},
                 {3'900'210'000, 26, 200},
                 {4'000'000'001, 15, 200},
                 {4'000'000'004, 0, 200}};
    for (const auto& [type, usage, position] : cases) {
        EXPECT_EQ(ItemProcessor::changeItemTypeToItemUsedType(type), usage) << type;
        EXPECT_EQ(positionClassOf(type), position) << type;
    }
    EXPECT_TRUE(isScrolltype(3'101'100'009));
    EXPECT_FALSE(isScrolltype(3'101'010'001));
    EXPECT_EQ(isSameTyte(3'900'030'004), 3);
}

TEST_F(ItemRules, EffectsGrowWithTheUpLevel) {
    const stuItemtype sword{.id = 100'000'011,
                            .name = "",
                            .description = "",
                            .effect_type_2 = 4110,
                            .effect_param_2 = 10,
                            .effect_type_3 = 4210,
                            .effect_param_3 = 50};
    const std::pair<std::uint16_t, const char*> cases[] = {
        {0, "*5攻击+0_"}, {1, "*5攻击+10_"}, {139, "*5攻击+4840_"}, {141, "*5攻击+4910_*5防御+65"}};
    for (const auto& [level, text] : cases) EXPECT_EQ(made(sword, {.usUpLev = level}).getAttr().str(), text);
    // Mark level 1 adds five per cent, rounded up.
    EXPECT_EQ(made(sword, {.usUpLev = 1, .dwMarkGroup = 1}).getAttr(true).str(), "*5攻击+10*3(+1)_");
    EXPECT_EQ(made(sword).getEffectByPos(1), 4210);
    EXPECT_EQ(made(sword).getEffectByPos(2), 0);
}

TEST_F(ItemRules, AListKeepsOnlyWholeRecordsWithAnId) {
    const ItemInfo first{.id = 5, .idType = 3'901'000'001, .usAmount = 2};
    receive(makeMessage(ItemList::Own, std::uint8_t{200}, ItemInfo{}, first, std::uint32_t{6}));
    ASSERT_EQ(items().ItemSize(), 1);
    const Item* held = items().getItem(5);
    for (std::uint32_t id = 5; id < 100; ++id)
        receive(makeMessage(ItemList::Own, std::uint8_t{1},
                            ItemInfo{.id = id, .idType = first.idType, .usAmount = 3}));
    EXPECT_EQ(held->getAmount(), 3) << "the item is replaced where it lies";
    EXPECT_EQ(items().getItemQuantityWithTypeID(first.idType), 95 * 3);
}

TEST_F(ItemRules, ScriptsReadItemsAndTheRecordsBesideThem) {
    receive(makeMessage(ItemList::Own, std::uint8_t{1},
                        ItemInfo{.id = 5,
                                 .idType = 100'001'007,
                                 .usPlace = 402,
                                 .usUpLev = 3,
                                 .vecGem = {{1, 3'900'000'001}},
                                 .vecAttr = {{4210, 7}}}));
    auto flags = makeMessage(_MSG_USERINFO, stPackageOpenFlag{.dwPackage2 = 1 << 2});
    run("items = ItemProcessor:getSingleton() assert(items:getPackageOpenFlag() == nil)");
    items().setPackageOpenFlag(&flags);
    run("function MainInterface_updataStatus() uses = items:getCutWillInfo().nTimes end");
    auto cutWill = makeMessage(_MSG_USERINFO, stCutWill{.idItemType = 9, .szName = "令", .nTimes = 4});
    items().setCutWillInfo(&cutWill);
    run(R"(
        local sword = items:getItem(5)
        assert(sword:getName() == "龙泉剑" and sword:getTypeData().price == 2400 and items:getHunterItemByPos(0) == 5)
        assert(sword:getvecGem(1).idType == 3900000001 and sword:getvecGem(0) == nil and sword:getGemAmount() == 1)
        assert(sword:getGemAttrByIndexforbs(0):value() == "攻击+15_" and sword:getData():getAttrByPos(0).nAttrData == 7)
        sword:setPrice(uint(10))
        sword:setIdType(100001005)
        assert(sword:getusUpLev() == 65528 and sword:getPrice() == 100)
        assert(items:getItem():getID() == 0 and items:getItem(0) == nil and items:getItemPlace(nil) == 1024)
        assert(items:getPackageOpenFlag():isUsed(3461000007) and not items:getPackageOpenFlag():isUsed(3461000021))
        assert(uses == 4 and items:getCutWillInfo():getName() == "令")
        collectgarbage()
    )");
}

}  // namespace
