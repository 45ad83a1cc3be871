/*
 * Checks the rules for items: what a type id means, how effect and gem texts are worked out, how
 * item lists are stored, and what scripts get to see. Tests either build an Item by hand and ask
 * it directly, or dispatch messages to the ItemProcessor singleton and look at the result from C++
 * or Lua. The singleton keeps items by id, so a second record with the same id changes the first
 * item. Names, prices and gem values come from the sample's tables, and the expected texts depend
 * on them.
 */
#include "Items/EquipMadeProcessor.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemTips.h"
#include "Roles/SkillStudyUpgradeProcessor.h"
#include "support/WidgetScriptTest.h"
#include "vlengine/VLMessageCenter.h"

namespace {

// StageForScripts is the first base, so it is built before ScriptTest and destroyed after it.
class ItemRules : protected test::StageForScripts, public test::ScriptTest {
protected:
    static ItemProcessor& items() { return *ItemProcessor::getSingleton(); }
    static void receive(VLEngine::VLDataTransStream message) {
        // Touches the singleton before the dispatch, so that the processor exists when the message
        // goes out.
        items();
        VLEngine::VLMessageCenter::getSingleton()->dispatch(&message);
    }
    // The type is set by hand after construction, so the result depends on the given values and
    // not on a table row for the id.
    static Item made(const stuItemtype& type, const ItemInfo& info = {}) {
        Item item(info);
        item.setItemtypeInfo(type);
        return item;
    }
};

TEST_F(ItemRules, ATypeIdTellsUsageAndPosition) {
    // Many cases sit on both sides of a border. Id 99,999,999 has usage 0 and the next one usage
    // 1; 659,999,999 has position 76 and the next one falls back to 6. For 1,800,000,123 the
    // position is the id itself.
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
    // The result is a number, not a yes or no: 3 for this id.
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
    // Levels count for more the higher they are. The first adds 10, while the two from 139 to 141
    // add 4910 - 4840 = 70, or 35 each on average. The second effect shows at 141 but not yet at
    // 139.
    const std::pair<std::uint16_t, const char*> cases[] = {
        {0, "*5攻击+0_"}, {1, "*5攻击+10_"}, {139, "*5攻击+4840_"}, {141, "*5攻击+4910_*5防御+65"}};
    for (const auto& [level, text] : cases) EXPECT_EQ(made(sword, {.usUpLev = level}).getAttr().str(), text);
    // Mark level 1 adds five per cent, rounded up.
    EXPECT_EQ(made(sword, {.usUpLev = 1, .dwMarkGroup = 1}).getAttr(true).str(), "*5攻击+10*3(+1)_");
    // Position 1 is the effect in effect_type_3. A position after the sword's last effect gives 0
    // and no error.
    EXPECT_EQ(made(sword).getEffectByPos(1), 4210);
    EXPECT_EQ(made(sword).getEffectByPos(2), 0);
}

TEST_F(ItemRules, AListKeepsOnlyWholeRecordsWithAnId) {
    const ItemInfo first{.id = 5, .idType = 3'901'000'001, .usAmount = 2};
    // The count byte promises 200 records, but there follow one with id 0, a whole one, and four
    // bytes of a third. Only the whole one with an id may be kept.
    receive(makeMessage(ItemList::Own, std::uint8_t{200}, ItemInfo{}, first, std::uint32_t{6}));
    ASSERT_EQ(items().ItemSize(), 1);
    const Item* held = items().getItem(5);
    // Sends ids 5 to 99, which is 95 items with an amount of 3, so the store has to grow while
    // held still points into it. Id 5 comes a second time and must change from 2 to 3 without
    // moving.
    for (std::uint32_t id = 5; id < 100; ++id)
        receive(makeMessage(ItemList::Own, std::uint8_t{1},
                            ItemInfo{.id = id, .idType = first.idType, .usAmount = 3}));
    EXPECT_EQ(held->getAmount(), 3) << "the item is replaced where it lies";
    EXPECT_EQ(items().getItemQuantityWithTypeID(first.idType), 95 * 3);
}

TEST_F(ItemRules, GemsGetTheirBonusFromTheMarkOrFromTheWingsFashion) {
    // The sample's gem table has this gem only for the first slot, of a weapon and of wings.
    const ItemInfo marked{.vecGem = {{1, 3'900'000'001}, {2, 3'900'000'001}}, .dwMarkGroup = 1};
    const Item sword = made({.id = 100'001'005, .name = "", .description = ""}, marked);
    // This getter counts gems from 0 and getGemAttrByIndex below counts from 1, so index 0 here
    // and index 1 there are the same gem. The bonus is five per cent of 15, 0.75, rounded up to 1.
    // The second gem has no table row for its slot and gives an empty text.
    EXPECT_EQ(sword.getGemAttrByIndexforbs(0, true).str(), "攻击+15*3(+1)_");
    EXPECT_EQ(sword.getGemAttrByIndexforbs(1, true).str(), "");
    EXPECT_EQ(sword.getGemAttrByIndex(1, true).str(), "攻击+15*3(+1)_");
    EXPECT_EQ(sword.getGemAttrByIndex(2, true).str(), "");

    const ItemInfo wings{
        .id = 1, .idType = 1'999'000'010, .idOwner = 7, .ucPosition = 100, .vecGem = marked.vecGem};
    // The wings at position 100 and the fashion at position 110 have the same owner, 7, and the
    // fashion's data1 then shows in the gem text of the wings.
    receive(makeMessage(ItemList::Own, std::uint8_t{2}, wings,
                        ItemInfo{.id = 2, .idOwner = 7, .ucPosition = 110}));
    // At 110 thousandths the fashion adds 11 per cent of 40, 4.4, rounded up to 5. At 99 it adds
    // nothing. The +3 is there both times, so it doesn't come from the fashion; it agrees with the
    // 55 passed below, as 2.2 rounded up.
    for (const auto& [thousandths, text] :
         {std::pair{99U, "攻击+40*3(+3)_"}, {110U, "攻击+40*3(+5)*3(+3)_"}}) {
        items().getItem(2)->setItemtypeInfo({.name = "", .description = "", .data1 = thousandths});
        EXPECT_EQ(items().getItem(1)->getGemAttrByIndexforbs(0, true, true, 55).str(), text);
    }
}

TEST_F(ItemRules, RepliesThatOnlyScriptsReadReachTheirSlotOrFunction) {
    // Both processors must exist before their replies are dispatched, just as receive makes sure
    // of the ItemProcessor.
    EquipMadeProcessor::getSingleton();
    SkillStudyUpgradeProcessor::getSingleton();
    // Each slot's function notes its number and the byte it reads from the stream, so "102:7"
    // means that slot 102 got the 7. The named functions note only their names.
    // "42:7SkillNode1_loadSkillData" therefore means slot 42 first and the function after it, and
    // an empty text means that nobody was told.
    run(R"(
        for slot = 1, 148 do
            LuaData:getSingleton():luaSetSelectorOnRecvData(function()
                heard = heard .. slot .. ":" .. LuaData:getSingleton():getDataTransStream():readByte()
            end, slot)
        end
        for _, name in ipairs {"TreasureReshowBagWnd", "TreasureHunt3BagCleanUpCom", "TreasureHunt3ItemGetCom",
            "Mounts3_RefreshByC", "EquipmentGemMix_refreshGemMixWndForC", "closeWnd_ChangeEquiptWnd",
            "SkillNode1_loadSkillData"} do
            _G[name] = function() heard = heard .. name end
        end)");
    using Routes = std::vector<std::pair<std::uint16_t, std::string>>;
    // clang-format off
    const std::pair<MessageId, Routes> cases[] = {
        {_MSG_ITEM,
         {{59, "102:7"}, {71, "92:7"}, {78, "93:7"}, {192, "77:7"}, {204, "135:7"}, {205, "136:7"},
          {206, "141:7"}, {207, ""}, {208, "143:7"}, {209, "144:7"}, {211, "148:7"},
          {197, "TreasureReshowBagWnd"}, {198, "TreasureHunt3BagCleanUpCom"}, {199, "TreasureHunt3ItemGetCom"},
          {201, "Mounts3_RefreshByC"}, {202, "Mounts3_RefreshByC"},
          {210, "EquipmentGemMix_refreshGemMixWndForC"}}},
        {_MSG_MATERIALMADE, {{92, "61:7"}, {93, "closeWnd_ChangeEquiptWnd"}, {94, "60:7"}, {95, ""}}},
        {_MSG_MAGICINFO,
         {{0, "42:7"}, {5, "43:7"}, {6, "42:7SkillNode1_loadSkillData"}, {41, "34:7"}, {42, "35:7"},
          {43, "36:7"}, {44, "37:7"}, {45, "38:7"}, {46, "39:7"}, {47, "40:7"}, {50, "41:7"}, {65, "44:7"},
          {66, "45:7"}, {67, "46:7"}, {69, "47:7"}, {70, "48:7"}, {71, ""}, {72, "49:7"}, {73, "50:7"}}}};
    // clang-format on
    for (const auto& [id, routes] : cases) {
        for (const auto& [command, heard] : routes) {
            SCOPED_TRACE(testing::Message() << id << "/" << command);
            run("heard = ''");
            receive(makeMessage(id, command, std::uint8_t{7}));
            // What was heard is also the error text of the assert, so a failure shows where the
            // reply went instead.
            run("assert(heard == '" + heard + "', heard)");
        }
    }
}

// The sanitizer finds a gem that is read where the item once had it.
TEST_F(ItemRules, AGemOfAScriptFollowsItsItemWhileThatHasIt) {
    ItemInfo sword{.id = 5, .idType = 100'001'007, .vecGem = {{4, 3'900'000'001}}};
    receive(makeMessage(ItemList::Own, std::uint8_t{1}, sword));
    // getvecGem takes the slot and not the index: the only gem lies at index 0 but is found by its
    // ucPos, 4. The script's gem is a global, so it outlives this run, and what it writes must
    // arrive in the item itself.
    run("gem = ItemProcessor:getSingleton():getItem(5):getvecGem(4) gem.idType = 3900000002 assert(gem.ucPos "
        "== 4)");
    EXPECT_EQ(items().getItem(5)->getData().vecGem.at(0).idType, 3'900'000'002);

    // The same item comes again without gems while the script still holds one. From here on the
    // gem must keep its own value: 3,900,000,002 plus 1 is still readable after the item is
    // deleted.
    sword.vecGem = {};
    receive(makeMessage(ItemList::Own, std::uint8_t{1}, sword));
    run("gem.idType = gem.idType + 1");
    items().deleteItem(5);
    // Dropping the gem and collecting at once makes its release happen inside the test.
    run("assert(gem.idType == 3900000003) gem = nil collectgarbage()");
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
    // Before the first message with flags the getter must give nil, not an empty record.
    run("items = ItemProcessor:getSingleton() assert(items:getPackageOpenFlag() == nil)");
    items().setPackageOpenFlag(&flags);
    // Defined before setCutWillInfo, which calls it. The function reads the info through the
    // getter, so the new record must be stored before the call for uses to become 4.
    run("function MainInterface_updataStatus() uses = items:getCutWillInfo().nTimes end");
    auto cutWill = makeMessage(_MSG_USERINFO, stCutWill{.idItemType = 9, .szName = "令", .nTimes = 4});
    items().setCutWillInfo(&cutWill);
    // getItem without an argument gives an empty item with id 0, while getItem(0) gives nil.
    // getvecGem looks for a slot, so 0 finds nothing, but getGemAttrByIndexforbs and getAttrByPos
    // count from 0. The level is an unsigned 16-bit number, in which 65528 is what -8 wraps to.
    // The final collection releases the script's handles while the test still runs.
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
