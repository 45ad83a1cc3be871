// The messages of the chat, the shops, quests, the money tree, the assistant and windows from a server.
#include "Chat/ChatProcessor.h"
#include "Dialogue/CActQuestMgr.h"
#include "MoneyTree/MoneyTreeProcessor.h"
#include "Protocol/ActivityRecords.h"
#include "Protocol/MoneyTreeRecords.h"
#include "Protocol/UiPackage.h"
#include "Shops/Api.h"
#include "Shops/ShopController.h"
#include "support/GameServer.h"
#include "support/RecordBytes.h"
#include "support/Stage.h"

namespace {

using test::countUp;
using test::read;

// The bytes are chosen so that the fields hold 1, 2, 3 and so on in the order they are sent, and
// countUp is given the fields in that order. Numbers have their low byte first, and a text is a
// two-byte length with its bytes, so 010005 is a text of the one byte 5. A swapped field or a
// wrong width breaks the count.
TEST(FeatureRecords, ChatLine) {
    const auto r = read<__SRV_MSG_INFO__>("01000000 0200 0300 04000000 010005 010006 010007 0800");
    EXPECT_TRUE(countUp(1, r.idSender, r.usType, r.usParam, r.dwData, r.szSender, r.szReceiver, r.szContent,
                        r.usLevel));
}

TEST(FeatureRecords, NpcShop) {
    // The 0100 after the shop's name is the two-byte number of goods and is left out of the count.
    // usMoneyType is sent behind the list, so it is 13 only if the item was read to its end.
    const auto shop = read<__Goods_Info__>(
        "01000000 010002 0100 03000000 04000000 010005 0600 0700 08000000 0900 0a000000 01000b 01000c 0d00");
    const __IdGoods__& g = shop.vecGoods.at(0);
    EXPECT_TRUE(countUp(1, shop.idShop, shop.szShopName, g.idItemType, g.dwPrice, g.szName, g.usParam1,
                        g.usParam2, g.dwParam3, g.usParam4, g.idIcon, g.szDescription, g.szPriceLabel,
                        shop.usMoneyType));

    // The number of items is a single byte here. The item is copied out because the record is a
    // temporary, gone at the end of the statement.
    const __stBuyBack__ b =
        read<__MSG_BuyBackInfo__>("01 01000000 02000000 010003 04000000 0500 06000000 07000000")
            .vecItems.at(0);
    EXPECT_TRUE(countUp(1, b.idItem, b.idItemType, b.szName, b.idIcon, b.usAmount, b.dwParam, b.dwPrice));
}

TEST(FeatureRecords, RandomShop) {
    // ff fills places that are not compared, so a field read from one of them falls out of the
    // count. The second 0100 is the number of goods.
    const auto shop = read<RandomGoodsList>(
        "01000000 0200 0100ff 0100 03000000 04000000 05 06000000 ffffffff ffff 07000000");
    const __stRandomGoods__& g = shop.goods.at(0);
    EXPECT_TRUE(countUp(1, shop.idShop, shop.usMoneyType, g.idItemType, g.dwGoodsParam, g.ucState, g.dwPrice,
                        g.dwEmoneyPrice));
    EXPECT_EQ(read<RandomCountDown>("feffffff 0100 010041 07000000 010042").seconds, -2);
}

TEST(FeatureRecords, EmblemAndExchangeShops) {
    const auto emblems = read<EmblemGoodsList>(
        "01000000 010002 01 03000000 ffffffff ffff 010004 ffff ffff ffffffff 05000000 0600 ffffffff 010007 "
        "010008");
    const st_WenZGood& w = emblems.goods.at(0);
    EXPECT_TRUE(countUp(1, emblems.idShop, emblems.name, w.idGoods, w.szName, w.idIcon, w.usPrice,
                        w.szPriceLabel, w.szTip));

    // The balance precedes the shop's id, and the texts 41 and 42 lie between that id and the
    // one-byte number of goods without being compared.
    const auto exchange = read<ExchangeGoodsList>(
        "01000000 02000000 010041 010042 01 03000000 04000000 ffff 010005 ffff ffff ffffffff 06000000 "
        "010007");
    const st_ExtraGood& e = exchange.goods.at(0);
    EXPECT_TRUE(countUp(1, exchange.balance, exchange.idShop, e.idGoods, e.dwPrice, e.szDescription,
                        e.idItemType, e.szTip));
    const auto purchase = read<ExchangePurchase>("00 01000000 02000000 03000000");
    EXPECT_TRUE(countUp(1, purchase.idShop, purchase.idGoods, purchase.amount));
}

TEST(FeatureRecords, MoneyTree) {
    // One field in each state: 1 and 4 have a text, 2 has seconds.
    const auto list = read<FieldList>(
        "0100 02000000 05  03 04 01 05 06 010007  08 00 02 00 00 09000000  0a 00 04 00 00 01000b"
        "0c 00 00 00 00  0d 00 03 00 00");
    // Plots 3 and 4 have the states 0 and 3, which add nothing to the five fixed bytes. Plot 4
    // gets its index 13 only if nothing more was read for plot 3.
    const auto& plots = list.plots;
    ASSERT_EQ(plots.size(), 5U);
    EXPECT_TRUE(countUp(1, list.seedCount, list.seconds, plots[0].index, plots[0].level, plots[0].goldFlag,
                        plots[0].quality, plots[0].text, plots[1].index, plots[1].seconds, plots[2].index,
                        plots[2].text, plots[3].index, plots[4].index));
    const auto seed = read<__SeedInfo__>("01 02 03000000");
    EXPECT_TRUE(countUp(1, seed.kind, seed.quality, seed.value));
    const auto batch = read<__BatchSeedInfo__>("01 02 03 04000000 05000000");
    EXPECT_TRUE(countUp(1, batch.kind, batch.quality, batch.count, batch.value, batch.secondValue));
}

TEST(FeatureRecords, Assistant) {
    // The header and a task are separate records, but the values run on from one to the other, so
    // a single count covers both.
    const auto header = read<DailyTaskHeader>("0100 02");
    const auto task = read<st_Daily_Task_Info>("0300 010004 010005 ffff 06 010007");
    EXPECT_TRUE(countUp(1, header.count, header.mode, task.id, task.name, task.description, task.state,
                        task.caption));
    const auto f = read<DailyFigures>("0100 02000000 03000000 04000000 0500 0600 07000000");
    EXPECT_TRUE(countUp(1, f.first, f.amounts[0], f.amounts[1], f.amounts[2], f.total, f.done, f.last));
    const auto award = read<DailyAward>("01 010002");
    const auto choice = read<WorldActivityChoice>("0300 04");
    EXPECT_TRUE(countUp(1, award.state, award.text, choice.id, choice.action));
    // isOpen and canJoin are compared with 5 and 6, so they have to keep the byte as sent; a bool
    // would turn both into 1.
    const auto c = read<CampaignList>("01 0100 010002 03000000 010004 05 06 010007").campaigns.at(0);
    EXPECT_TRUE(countUp(1, c.id, c.name, c.icon, c.description, c.isOpen, c.canJoin, c.caption));
    const auto a = read<WorldActivityList>("01 0100 010002 010003 04 010005 06000000").activities.at(0);
    EXPECT_TRUE(countUp(1, a.id, a.name, a.description, a.kind, a.caption, a.icon));
}

TEST(FeatureRecords, WindowPackage) {
    // 02000000 is the four-byte length of the archive, whose two bytes 3 and 4 follow.
    const auto package = read<UiPackage>("01000000 0200 02000000 03 04");
    EXPECT_TRUE(countUp(1, package.window, package.unused, package.archive[0], package.archive[1]));
    EXPECT_EQ(test::hexOf(makeMessage(MapDataCommand::UiPackage)), test::hex("2d"));
}

// sendTalkPacket takes the content first and the sender last, but the message has them the other
// way round: C, B, A goes out as A|0, B, C. The type is 2021 (e507) for the argument 0 and 2026
// (ea07) for 2001 with the receiver GM. SendRecQuestReq also turns its arguments round and sends
// 2001 ahead of 77.
TEST(FeatureRecords, Requests) {
    const test::Stage stage;
    const test::GameServer server;
    ChatProcessor& chat = *ChatProcessor::getSingleton();
    MoneyTreeProcessor& tree = *MoneyTreeProcessor::getSingleton();
    // The money tree's messages open with a two-byte command. A zero byte stands before four-byte
    // numbers, as in 0500 00 07000000 for sendResetField(7), while sendHarvest puts its argument
    // into that single byte and sendRequestField sends the command alone.
    const struct {
        std::function<void()> send;
        int id;
        const char* bytes;
    } cases[] = {
        {[&] { chat.sendTalkPacket(0, "C", "B", "A"); }, 1004,
         "00000000 e507 0000 00000000 0300417c30 010042 010043"},
        {[&] { chat.sendTalkPacket(2001, "C", "GM", "A"); }, 1004,
         "00000000 ea07 0000 00000000 0300417c30 0200474d 010043"},
        {[] { LuaShopBuyItem(2, 3, 4); }, 1033, "0100 0200 03000000 04000000"},
        {[] { ShopController::sendSellInfo(3, 4); }, 1033, "0200 03000000 04000000"},
        {[] { ShopProcessor::sendByWenZ({.idShop = 4, .idGoods = 5}); }, 1615, "03 04000000 05000000 0100"},
        {[] { CActQuestMgr::SendRecQuestReq(77, 2001); }, 1403, "0800 d1070000 4d000000"},
        {[] { CActQuestMgr::SendRetQuestReq(77); }, 1403, "1000 4d000000"},
        {[] { CActQuestMgr::SendAutoFindRoadReq(77); }, 1403, "2000 4d000000"},
        {[&] { tree.sendOpenField(); }, 2408, "0300 00"},
        {[&] { tree.sendUplevelField(); }, 2408, "0400 00"},
        {[&] { tree.sendResetField(7); }, 2408, "0500 00 07000000"},
        {[&] { tree.sendRefreshSeedQuality(7, 2, 1); }, 2408, "0600 00 07000000 02000000 01000000"},
        {[&] { tree.sendSowSeed(9, 7, 2); }, 2408, "0800 00 09000000 07000000 02000000"},
        {[&] { tree.sendHarvest(7); }, 2408, "0900 07"},
        {[&] { tree.sendBuySeed(); }, 2408, "0a00 00"},
        {[&] { tree.sendRequestField(); }, 2408, "0b00"},
        {[&] { tree.sendRequestSeedInfo(7, 2); }, 2408, "0d00 07 02"},
        {[&] { tree.sendOpenBatchWnd(2); }, 2408, "0e00 02"},
        {[&] { tree.sendBatchSowSeed(9, 2); }, 2408, "0f00 00 09000000 02000000"}};
    for (const auto& c : cases) {
        c.send();
        // Received right after its own send, so that a message is compared with the case that
        // caused it.
        const auto sent = server.receive();
        EXPECT_EQ(sent.getId(), c.id) << c.bytes;
        EXPECT_EQ(test::hexOf(sent), test::hex(c.bytes));
    }
}

}  // namespace
