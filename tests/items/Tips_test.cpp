/*
 * Opens item tips in a game with a scripted server, taps their buttons, and checks the texts on
 * the screen, the script functions called and the bytes sent. Most tests follow one path: an item
 * arrives as a message, its type is replaced by one made for the case, the bag cell or a tip
 * function opens the tip, and a button is tapped. The type has to be set after the item arrives,
 * because it is set on the stored item. Sent messages pile up, so they are forgotten before the
 * step under test.
 */
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Data/LanguageTextParser.h"
#include "Items/BagNode.h"
#include "Items/ItemTips.h"
#include "MapObjects/Hero.h"
#include "UI/Messages.h"
#include "support/ItemJourney.h"

namespace {

using namespace sample;
using test::hex;

class Tips : public test::ItemJourney {
protected:
    // Types that the sample's table lacks have no icon.
    Tips() { tolerate("item/0.jpg"); }

    // Reports a missing tip before looking at the screen. A frame runs first so that a new tip can
    // appear. The tip itself isn't passed to seesAll, so the texts aren't tied to this one tip.
    testing::AssertionResult shows(const TipWindow* tip, std::initializer_list<const char*> texts) {
        if (!tip) return testing::AssertionFailure() << "no tip";
        runFrame();
        return seesAll(texts);
    }
};

TEST_F(Tips, TheButtonsOfABagItemDoWhatItsUsageAsks) {
    // The fields are bytes in hex with the low byte first: 63000000 is the item's id, 99, and
    // c141e3ce is the type id 3,471,000,001. Some types appear twice because two of their buttons
    // are tried.
    const struct {
        unsigned type;
        const char* button;  // null when there is no tip
        MessageId message;   // _MSG_INTERNAL for none
        const char* fields;
        const char* calls;
    } cases[] = {
        {1'800'000'005, "使用", _MSG_MAGICINFO, "2700 41420f00 63000000", ""},
        {1'800'000'005, "丢弃", _MSG_ITEM, "0300 63000000", ""},
        {3'101'000'002, "使用", _MSG_INTERNAL, "", "open_EquiptMakeScreen GuidePoint_AddFlag "},
        {3'903'002'100, "丢弃", _MSG_ITEM, "0300 63000000", "GuidePoint_AddFlag "},
        {3'462'000'001, "打开", _MSG_CASTTIME, "00 63000000 41420f00", "GuidePoint_AddFlag "},
        {3'462'000'001, "丢弃", _MSG_ITEM, "0300 63000000", ""},
        {3'461'000'001, "打开", _MSG_CASTTIME, "00 63000000 41420f00", "GuidePoint_AddFlag "},
        {3'900'000'001, "镶嵌", _MSG_INTERNAL, "",
         "Equipmentstrengthen_Value1 Equipmentstrengthen_showEquipmentstrengthenWnd1 "},
        {3'801'300'000, "刻印", _MSG_INTERNAL, "",
         "Equipmentstrengthen_Value3 Equipmentstrengthen_showEquipmentstrengthenWnd2 "},
        {3'901'000'001, "丢弃", _MSG_ITEM, "0300 63000000", "GuidePoint_AddFlag "},
        {3'903'000'001, "丢弃", _MSG_ITEM, "0300 63000000", "GuidePoint_AddFlag "},
        {3'600'050'001, "丢弃", _MSG_ITEM, "0300 63000000", "GuidePoint_AddFlag "},
        {4'000'000'000, "使用", _MSG_USERINFO, "7a00 00 00000000 00286bee", "GuidePoint_AddFlag "},
        {3'461'000'099, "全开", _MSG_CASTTIME, "09 a3ab4ace 63000000", "GuidePoint_AddFlag "},
        {3'471'000'001, "合成", _MSG_MATERIALMADE, "0300 c141e3ce 00", ""},
        {2'510'000'212, "使用", _MSG_CASTTIME, "00 63000000 41420f00", "GuidePoint_AddFlag "},
        {3'600'010'001, "丢弃", _MSG_ITEM, "0300 63000000", ""},
        {3'481'000'001, nullptr, _MSG_INTERNAL, "", "LookItemInfo_luaLookItemByType1 "},
        {3'410'000'002, "改名", _MSG_INTERNAL, "", "Army_charge_name_for_c "},
        {3'400'000'001, "使用", _MSG_INTERNAL, "", "Talentmagic_used_card "},
        {3'600'090'001, "使用", _MSG_INTERNAL, "", "allshop_showWndByC "},
        {4'000'000'002, "使用", _MSG_INTERNAL, "", "Horn_GLOBAL GuidePoint_AddFlag "},
        {3'900'210'000, "融合", _MSG_INTERNAL, "", "EquipmentGemMix_openGemMixWndForC "},
        {1'999'009'011, "幻化", _MSG_WINGS_FASHION, "0500 63000000", ""},
    };
    // Replaces each script function named in the table with one that notes its name and a space,
    // which is why the expected texts end with a space. All of them are in place before the first
    // case, so a call that belongs to another case is noted too and fails the comparison.
    for (const auto& each : cases)
        player.script(std::string("for name in ('") + each.calls +
                      "'):gmatch('%S+') do _G[name] = function() calls = calls .. name .. ' ' end end");
    // The server knows none of these items, and its refusals would cover the bag.
    const auto ignore = [](Session&, Message&) {};
    for (const auto& each : cases) server.on(each.message, ignore);
    server.on(ITEMACT_DROP, ignore);
    server.onByte(_MSG_CASTTIME, 0, ignore);
    openRoleWindow();
    for (const auto& [type, button, message, fields, calls] : cases) {
        SCOPED_TRACE(type);
        // The id and the place are the same in each case, so the new item takes over from the last
        // one and the same cell can be tapped.
        receiveItem({.id = 99,
                     .idType = type,
                     .idOwner = kHero,
                     .usAmount = 1,
                     .usPlace = kFreePlace,
                     .dwData1 = UINT32_MAX,
                     .dwData2 = 3});
        // This bare type asks for no level or profession, so no button is refused for that reason.
        items().getItem(99)->setItemtypeInfo({.id = type, .name = "物", .description = ""});
        player.script("calls = ''");
        // Receiving and opening may have sent something already. After this, takeSent sees only
        // what the taps cause.
        forgetSent();
        tapAndWait(bagCell(kFreePlace));
        // Where there is no tip, the tap on the cell alone must call the script function.
        if (button) tapAndWait(button);
        EXPECT_EQ(openTip(), nullptr);
        EXPECT_EQ(player.script("return calls"), calls);
        if (message == _MSG_INTERNAL) {
            // Cases without a message are checked only for the two kinds that using or dropping an
            // item would send.
            EXPECT_TRUE(sent(_MSG_ITEM).empty() && sent(_MSG_CASTTIME).empty());
        } else {
            EXPECT_EQ(takeSent(message), hex(fields));
        }
        // The server stays silent in these cases, so the waiting for its answer is ended by hand
        // before the next one.
        endWaiting();
    }
}

TEST_F(Tips, WhatTheHeroCannotUseSendsNothing) {
    openRoleWindow();
    // Taps a button that must be refused. The refusal may leave the tip open, and an open one
    // would be in the way of the next item, so it is closed only if it is there.
    const auto tryItem = [&](const stuItemtype& type, const char* button) {
        receiveItem({.id = 99, .idType = type.id, .usPlace = kFreePlace});
        items().getItem(99)->setItemtypeInfo(type);
        forgetSent();
        tapAndWait(bagCell(kFreePlace));
        tapAndWait(button);
        EXPECT_TRUE(sent(_MSG_ITEM).empty() && sent(_MSG_CASTTIME).empty()) << type.id;
        if (openTip()) closeTip();
    };
    // The three refusals are a level of 99, a profession the hero doesn't have, and a voucher that
    // has run out. The voucher comes without a dwData1, where its time would be, and so counts as
    // expired.
    tryItem({.id = kPurse, .name = "", .description = "", .need_level = 99}, "使用");
    tryItem({.id = kBronzeSword, .name = "", .description = "", .need_profession = 20}, "装备");
    tryItem({.id = 3'600'090'001, .name = "", .description = ""}, "使用");
    EXPECT_TRUE(player.sees("此券已经过期"));
}

TEST_F(Tips, EachKindOfBagOffersItsOwnButtons) {
    constexpr unsigned kBox = 3'462'000'001;
    constexpr unsigned kFashion = 1'999'009'011;
    constexpr int kPrecious = 0x40;
    // The expected text is the captions of all visible buttons joined together, so "装备丢弃" stands
    // for two buttons and an empty text for none. In the shop, kPrecious takes the sell button
    // away whatever the type. A price of 0 takes it from iron but not from the sword or the box.
    const struct {
        int kind;
        unsigned type;
        int price;
        int monopoly;
        const char* buttons;
    } cases[] = {{kTypeShop, kBronzeSword, 0, 0, "出售"},
                 {kTypeShop, kBronzeSword, 400, kPrecious, ""},
                 {kTypeShop, kCraneWings, 400, 0, "出售"},
                 {kTypeShop, kFashion, 400, kPrecious, ""},
                 {kTypeShop, kBox, 0, 0, "出售"},
                 {kTypeShop, kBox, 400, kPrecious, ""},
                 {kTypeShop, kIron, 400, 0, "出售"},
                 {kTypeShop, kIron, 0, 0, ""},
                 {kTypeShop, kIron, 400, kPrecious, ""},
                 {kTypeChatShow, kBronzeSword, 0, 0, "展示"},
                 {kTypeChatShow, kFashion, 0, 0, "展示"},
                 {kTypeChatShow, kIron, 0, 0, "展示取消"},
                 {kTypeTarot, 1'800'010'005, 0, 0, "装备丢弃"},
                 {kTypeNormalBag, 1'899'000'005, 0, 0, ""},
                 {kTypeFuWen, kRune, 0, 0, ""},
                 {kTypeWenZShop, kBronzeSword, 400, 0, ""}};
    for (const auto& [kind, type, price, monopoly, buttons] : cases) {
        SCOPED_TRACE(testing::Message() << kind << " " << type << " " << price << " " << monopoly);
        receiveItem({.id = 99, .idType = type, .usPlace = kFreePlace});
        items().getItem(99)->setItemtypeInfo(
            {.id = type, .name = "物", .description = "", .monopoly = monopoly, .price = price});
        // A kind that is set after the grid was built changes only the tips.
        const engine::Ref<BagNode> bag = items().showTempBag(0, kTypeNormalBag)->setUsedPlace(kind);
        // Tapping in the chat's picker takes the window off the stage. The reference keeps it
        // alive, so that its parent can still be asked for below.
        const engine::Ref<engine::Node> window = bag->getParent();
        // The path in the next step starts with this tag, so it leads into this window and no
        // other.
        window->setTag(77);
        tapAndWait(player.placeOfWidget("77-2022-2022-1-0-" + std::to_string(kFreePlace)));
        ASSERT_NE(openTip(), nullptr);
        // Captions are added in the order of this list, not in their order on the screen, and the
        // table's texts must follow it.
        std::string seen;
        for (const char* caption : {"出售", "展示", "取消", "装备", "使用", "丢弃"})
            if (player.sees(caption)) seen += caption;
        EXPECT_EQ(seen, buttons);
        // Removes the tip without pressing a button, so nothing is sold, dropped or shown.
        openTip()->removeSelfFromParentAndCleanup();
        EXPECT_EQ(window->getParent() == nullptr, kind == kTypeChatShow) << "only the chat's picker closes";
        window->removeFromParentAndCleanup(true);
    }
}

TEST_F(Tips, EachFormSaysWhatItsThingIs) {
    EXPECT_TRUE(shows(showTip(kDragonSword), {"龙泉剑", "攻击 +60", "技攻 +12", "需要10级", "剑身如水"}));
    EXPECT_TRUE(shows(showTip(1'902'000'000U), {"灵气"}));
    EXPECT_TRUE(shows(showTipforbs(1101), {"赤玉", "攻击 +15", "镶嵌"}));
    EXPECT_TRUE(shows(showTipforMixGem(1101), {"赤玉", "攻击 +15"}));
    // An id without a gem gives no tip at all, not an empty one.
    EXPECT_EQ(showTipforbs(7), nullptr);
    // The first text is split at the underscores, so each part must be found by itself.
    EXPECT_TRUE(shows(showTipEx("甲_乙_丙", "内容", "名字", 1501), {"甲", "乙", "丙", "内容", "名字"}));
    EXPECT_TRUE(shows(showTip("标题", "item/1501.jpg", "属性"), {"标题", "属性"}));

    // This tip is opened by a message from the server and not by a call, so it is fetched with
    // openTip.
    player.receive(makeMessage(_MSG_MAGICINFO, std::uint16_t{48}, VLEngine::VLString("连胜十场"),
                               VLEngine::VLString("常胜")));
    EXPECT_TRUE(shows(openTip(), {"连胜十场", "常胜"}));

    Item mount({.idType = 2'510'000'212, .vecAttr = {{4210, 33}}});
    EXPECT_TRUE(shows(showTipformount(mount.getIdType(), &mount), {"+33"}));
    // The mark's experience shows as hundredths of a per cent: 2500 becomes 25%.
    Item treasure({.idType = 1'903'000'001, .dwMarkExp = 2500, .vecAttr = {{4110, 8}, {4210, 9}}});
    EXPECT_TRUE(shows(showTipExe(&treasure, "好"), {"攻击  +8", "防御  +9", "(+25%)", "稀世"}));
    Item card({.idType = 1'800'010'005, .usPlace = 400, .dwData1 = 30, .dwData2 = 1});
    EXPECT_TRUE(shows(showTipExe(&card, "好"), {"勇武Lv1", "30/120"}));
    // dwData1 is a time in seconds since 1970, and the tip shows the month it falls in.
    Item voucher({.idType = 3'600'090'001, .dwData1 = 1'750'000'000});
    EXPECT_TRUE(shows(showTipForVouchersByLua(&voucher), {"2025年6月", "使用"}));
    Item fashion;
    // data1 counts thousandths, so 150 reads as 15%.
    fashion.setItemtypeInfo(
        {.id = 1'999'009'011, .name = "霓裳", .description = "", .need_level = 30, .data1 = 150});
    EXPECT_TRUE(shows(showTipForWingsFashionNoBtn(&fashion), {"霓裳", "15%", "需要30级"}));

    // The tip of the wings takes its fantasy line from the hero, so these are set before it opens.
    // The addition is in thousandths too: 100 reads as 10%.
    Hero::getSingleton()->getHeroInfo()->idWingsFantasy = kCraneWings;
    Hero::getSingleton()->getHeroInfo()->dwFantasyAddition = 100;
    // Attributes are shown divided by ten: 50,000,000 reads as 5000000 and -200 as -20.
    Item wings({.idType = kCraneWings,
                .idOwner = kHero,
                .ucPosition = 100,
                .usUpLev = 4,
                .vecGem = {{6, kRuby}},
                .vecAttr = {{4110, 50'000'000}, {4210, -200}}});
    EXPECT_TRUE(
        shows(showTipForWingsNoBtn(&wings), {"4级", "(+5000000)", "(+-20)", "幻化：", "10%", "羽灵(1)"}));

    // The steps start again at 1 with each new grade: 20 is the last of one grade and 21 the first
    // of the next. From 151 on, the text counts in two parts, so 151 is the first level of the
    // first stage.
    for (const auto& [level, text] :
         {std::pair{20U, "凡品20重"}, {21U, "良品1重"}, {150U, "神品50重"}, {151U, "圣品1阶1级"}}) {
        Item marked({.idType = kBronzeSword, .dwMarkGroup = level});
        EXPECT_TRUE(shows(showTip(&marked, "", {}), {text}));
    }
}

TEST_F(Tips, TheButtonOfTheHighestTipIsOnTheScreen) {
    Item sword({.idType = kDragonSword,
                .vecGem = {{1, kRuby}, {2, kRuby}, {3, kRuby}, {6, kRuby}, {7, kRuby}},
                .dwMarkGroup = 2});
    // Twelve sentences, each ending in the underscore that parts lines, together with five gems
    // make the tip as high as it gets here.
    std::string history;
    for (int i = 0; i < 12; ++i) history += "此剑出自名家之手，历经百战。_";
    sword.setItemtypeInfo(
        {.id = kDragonSword, .name = "龙泉剑", .icon = 1501, .description = history.c_str()});
    showTip(&sword, languageText("str0116"), {});
    // Heights count from the bottom of a screen 640 high. The button must stay above the lower
    // edge and the name below the upper one.
    EXPECT_GT(player.placeOfText(languageText("str0116")).y, 0);
    EXPECT_LT(player.placeOfText("龙泉剑").y, 640);
}

TEST_F(Tips, RewardsAndScrollsDependOnWhatTheHeroHasDone) {
    Hero::getSingleton()->getHeroInfo()->ucVipLevel = 40;
    // The flags decide which reward is offered: with three bits set the text says 150万, with all
    // of them 1650万.
    for (const auto& [awards, text] : {std::pair{0b1011U, "可得150万"}, {UINT32_MAX, "可得1650万"}}) {
        Hero::getSingleton()->setdwAwardFlag(awards);
        EXPECT_TRUE(shows(luaShowTipCpp(1), {text}));
    }
    // The second argument goes into the text as the amount.
    EXPECT_TRUE(shows(luaShowTipCpp(5, 7), {"可得7声望"}));
    EXPECT_TRUE(shows(luaShowTipCpp(138), {"军令", "军需"}));

    // The fourth scroll of stage 2. The answer's last digit is the stage, and the rest are bits.
    for (const auto& [answer, isMade] : {std::pair{3, true}, {82, true}, {42, false}, {81, false}}) {
        // The scroll belongs to stage 2 and its bit is the fourth, worth 8. Answer 82 is stage 2
        // with 8, so it is made. 42 has only the third bit. 81 has the right bit but in stage 1. 3
        // is already stage 3, so the scrolls of stage 2 count as made without any bit.
        player.script("function treasure_treasureIsMake() LuaReCall:getSingleton():setnID(" +
                      std::to_string(answer) + ") end");
        EXPECT_TRUE(shows(showTip(3'903'002'004U), {"已有0张"}));
        EXPECT_EQ(player.sees("已制成"), isMade) << answer;
    }
}

TEST_F(Tips, ScriptsBuildABagOfTheirOwnAndHearOfHuntedCards) {
    // The callback is set before init, which runs it for each slot. getCurInitBtn gives a button
    // only during that time and nil before and after, so slots counts the 144 buttons. The
    // recorders add the id that LuaReCall holds when they are called.
    EXPECT_EQ(player.script(R"(
        local bag, slots = BagNode:bagNode(kTypeTarot), 0
        bag:luaSelectorOnBtnInit(function() if BagNode:getCurInitBtn() then slots = slots + 1 end end)
        assert(bag:getPointItemPlaceLua(Point(0, 0)) == 0 and bag:init() and BagNode:getCurInitBtn() == nil)
        assert(showTip("内容", "名字") and showTip(100001005) and showTipExe(ItemProcessor:getSingleton():getItemInfo(0)) == nil)
        calls = ""
        for _, name in ipairs {"Hunter2_addHunter", "Hunter2_deleteItem", "GuidePoint_SubFlag"} do
            _G[name] = function() calls = calls .. name .. LuaReCall:getSingleton():getuID() .. " " end
        end
        local window = VLWindow:window()
        window:setTag(6006)
        getCurentSceneNavigationController():pushWindowController(VLWindowController:controllerWithWindow(window))
        return slots)"),
              "144");
    receiveItem({.id = 98, .idType = 1'800'000'005, .usPlace = 500});
    receiveItem({.id = 99, .idType = 300'000'105, .usPlace = kFreePlace});
    // The tidy-up moves item 98 from place 500 to 400, which tells the hunter's window of an added
    // and a deleted card. LuaReCall holds 98 in all three calls.
    player.receive(makeMessage(ITEMACT_TIDYUP, 98, std::uint16_t{400}));
    player.receive(makeMessage(ITEMACT_DROP, 99));
    EXPECT_EQ(player.script("return calls"),
              "Hunter2_addHunter98 Hunter2_deleteItem98 GuidePoint_SubFlag98 ");
}

TEST_F(Tips, ABagShowsWhatLiesThereWhateverHappensMeanwhile) {
    // A script takes the bag off the stage for a while.
    const engine::Ref<VLEngine::VLNode> bag = items().showTempBag(0, kTypeNormalBag);
    // The reference above keeps the bag alive while it has no parent. Back on the stage, it must
    // again show items that arrive.
    bag->removeSelfFromParentAndCleanup();
    runningUINode()->addChild(bag);
    receiveItem({.id = 98, .idType = kIron, .usAmount = 87, .usPlace = kFreePlace});
    EXPECT_TRUE(player.sees("87"));

    // The next item arrives before the one at its place is deleted.
    receiveItem({.id = 99, .idType = kIron, .usAmount = 89, .usPlace = kFreePlace});
    // The cell shows item 99 by now, so deleting item 98 must not empty it.
    player.receive(makeMessage(ITEMACT_DROP, 98));
    EXPECT_TRUE(player.sees("89"));
}

TEST_F(Tips, SixItemsOfOtherPlayersAreRemembered) {
    // Seven items arrive and six are remembered, so the seventh pushes out the first.
    for (std::uint32_t id = 1; id <= 7; ++id)
        player.receive(
            makeMessage(ItemList::OtherPlayer, std::uint8_t{1}, ItemInfo{.id = id, .idType = kArmour}));
    closeTip();
    forgetSent();
    // Item 2 is still remembered and its tip opens without a request. Item 1 is gone, so the
    // server is asked for it: command 1, then id 1, low byte first.
    items().sendLookOtherItem(2);
    EXPECT_TRUE(shows(openTip(), {"锁子甲"}));
    items().sendLookOtherItem(1);
    wait(0.1F);
    EXPECT_EQ(takeSent(_MSG_ITEMTYPEINFO), hex("0100 01000000"));
}

}  // namespace
