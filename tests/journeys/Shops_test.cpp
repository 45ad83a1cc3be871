/*
 * Buys, sells, moves and exchanges goods in the NPC, emblem, random and exchange shops, with taps
 * and drags as a player would make them. The results are read from the client's items and money,
 * from the messages that were sent, and from pictures of the screen. Rows are found by the name
 * written in them plus a fixed column, the cells of the random shop by their widget paths. A login
 * comes first in each test, and a window has to be open before its rows can be tapped. Some tests
 * silence a handler of the server or deliver messages themselves to get answers that it would not
 * give.
 */
#include "Core/Send.h"
#include "Data/TableParser.h"
#include "Items/Item.h"
#include "Items/ItemProcessor.h"
#include "Items/ItemSlot.h"
#include "Items/RoleStrengthenLifeCaseController.h"
#include "Protocol/ShopRecords.h"
#include "Protocol/WindowTags.h"
#include "Shops/Api.h"
#include "UI/DragButton.h"
#include "VLNode.h"
#include "server/Inventory.h"
#include "server/Npcs.h"
#include "support/Bytes.h"
#include "support/Journey.h"

namespace {

// Where the icons and buttons of the rows stand on the screen.
constexpr float kRowButtonX = 390;
constexpr float kRowIconX = 72;
constexpr engine::Point kMoneyTab{350, 600};
constexpr engine::Point kPremiumTab{480, 600};

class Shops : public test::Journey {
protected:
    // Goes through the steward's menu to the named shop and returns only when its window is there,
    // so that the next tap can't land on the town.
    void visit(const std::string& shop, int window) {
        player.askSteward({"商店", shop});
        player.waitForWindow(window);
    }
    void closeWindow() {
        // The spelling of the function belongs to the name that the scripts know and must stay.
        // The wait gives the window time to leave.
        player.script("getCurentSceneNavigationController():popWindowController()");
        wait(1);
    }
    // Icon and button sit 16 points below the place of the name, as y grows upwards. The name must
    // be on the screen, so goods further down have to be scrolled to first.
    void tapInRow(const std::string& name, float x) {
        player.tap(engine::Point{x, player.placeOfText(name).y - 16});
        wait(0.2F);
    }
    // The bag has four columns, and places count from 0, row by row downwards. Place 5 is column 1
    // of row 1, which gives x = 582 + 90 = 672 and y = 490 - 96 = 394.
    static engine::Point bagSlot(int place) {
        return {582.0F + 90 * static_cast<float>(place % 4), 490.0F - 96 * static_cast<float>(place / 4)};
    }
    // Asks the scripts for the hero's money and not the server. `std::stoi` throws if the answer
    // doesn't begin with a number, which fails the test.
    int money() { return std::stoi(player.script("return Hero:getSingleton():getMoney()")); }
    static int countOf(unsigned type) {
        return ItemProcessor::getSingleton()->getItemQuantityWithTypeID(type);
    }
};

TEST_F(Shops, GoodsComeInBatchesAndWhatIsTooDearIsNotAskedFor) {
    player.logIn();
    player.tap("角色");
    player.waitForWindow(kRoleWindow);
    player.tap(engine::Point{640, 80});  // the bag's shop button
    player.waitForWindow(kNpcShopWindow);
    // Buttons still darken with the hero's money after a look at the premium goods.
    player.tap(kPremiumTab);
    player.tap(kMoneyTab);
    for (int tap = 0; tap < 3; ++tap) tapInRow("龙泉剑", kRowButtonX);
    player.waitFor("铜钱不够");
    // Three taps but two requests: the client itself has to refuse the third, as the 200 that are
    // left don't pay for another sword.
    EXPECT_EQ(sent(ShopCommand::Buy).size(), 2U);
    EXPECT_EQ(countOf(sample::kDragonSword), 3);
    EXPECT_EQ(money(), 200);
    wait(4);
    EXPECT_TRUE(player.looksLike("shop_goods"));

    EXPECT_FALSE(player.sees("行军粮"));
    // The food stands below the visible rows. Each pull moves the finger 340 points up, which
    // brings later rows into view.
    for (int pull = 0; pull < 3; ++pull) {
        player.drag({240, 120}, {240, 460});
        wait(1);
    }
    tapInRow("行军粮", kRowIconX);
    player.waitFor("售价：20");
    EXPECT_TRUE(player.looksLike("shop_tip"));
    // This buys from the tip instead of the row: the price of 20 takes the money from 200 to 180.
    player.tapWidget("888888-0");
    wait(0.2F);
    EXPECT_EQ(money(), 180);

    player.tap(kPremiumTab);
    tapInRow("白马", kRowButtonX);
    // The first check shows that the request named the premium currency, the second reads the
    // balance that the server keeps for the hero.
    EXPECT_EQ(readRecord<ShopOperation>(sent(ShopCommand::Buy).back())->usMoneyType, kPremiumMoney);
    EXPECT_EQ(player.session().hero().info.dwEMoney, 200U);
    EXPECT_TRUE(player.looksLike("shop_premium"));
}

TEST_F(Shops, WhatIsBoughtShowsInTheBag) {
    constexpr int kPlacesOnFirstPage = 16;
    player.logIn();
    for (const unsigned type : TableParser::getSingleton()->getMoneyGoods()) {
        // The money is set anew on the server for each type, so that an earlier purchase can't
        // make a later one fail.
        player.session().hero().info.dwMoney = 5000;
        send(makeMessage(ShopCommand::Buy, ShopOperation{.usMoneyType = kGameMoney, .id = type}));
        wait(0.1F);
        const Item* item = ItemProcessor::getSingleton()->getItemByTypeID(type);
        // Places count from 0, so the first page holds 0 to 15. The pointer is tested first
        // because the item is null if the purchase failed.
        EXPECT_TRUE(item && item->getPlace() < kPlacesOnFirstPage) << type;
    }
}

TEST_F(Shops, ItemsAreSoldByDragAndByTipAndBoughtBack) {
    player.logIn();
    sample::giveItem(player.session(), sample::kBronzeSword);
    visit("杂货铺", kNpcShopWindow);
    // The ID and the place are noted now, because the sale takes the sword from the hero's items
    // and both are needed afterwards.
    const unsigned secondSword = sample::itemsOf(player.session().hero()).back().id;
    const int secondPlace = sample::itemsOf(player.session().hero()).back().usPlace;
    // The first sword is sold by drag: it is held for a second, moved out of the bag onto the
    // goods and let go. The second is sold with the button of its tip.
    player.press(bagSlot(0));
    wait(1);
    player.moveTo({380, 440});
    player.release();
    wait(0.2F);
    player.tap(bagSlot(secondPlace));
    player.tap("出售");
    wait(0.2F);
    const auto sales = sent(ShopCommand::Sell);
    ASSERT_EQ(sales.size(), 2U);
    // The two ways of selling send messages of different length, the drag two bytes more than the
    // tip. The sizes hold both forms fast.
    EXPECT_EQ(sales[0].bytesLeft(), 10);
    EXPECT_EQ(sales[1].bytesLeft(), 8);
    EXPECT_EQ(money(), 5200);

    EXPECT_FALSE(player.sees("已售"));
    player.tap("回购");
    player.waitFor("回购价:100");
    EXPECT_TRUE(player.sees("已售")) << "the layout's own mark on the icon stays";
    EXPECT_TRUE(player.looksLike("shop_buy_back"));
    const float secondRow = player.placeOfText("青铜剑").y - 16;  // the name that was drawn last
    player.tap(engine::Point{kRowIconX, secondRow});
    wait(0.2F);
    // Two rows bear the same name, so the ID in the query proves that the tapped row is that of
    // the second sword.
    EXPECT_EQ(sent(MSG_ITEMINFO_QUERY).at(0).readUInt(), secondSword);
    player.tap(engine::Point{950, 20});
    player.tap(engine::Point{kRowButtonX, secondRow});
    wait(0.2F);
    // The sword is looked up by its old ID, so it must come back as the same item. The price of
    // 100 takes the money from 5200 to 5100.
    EXPECT_NE(ItemProcessor::getSingleton()->getItem(secondSword), nullptr);
    EXPECT_EQ(money(), 5100);

    closeWindow();
    // Changes to the buy-back list can still arrive when the window is closed. They must neither
    // need the window nor open it again.
    player.receive(makeMessage(ShopCommand::BuyBackRemoved, 1));
    player.receive(makeMessage(ShopCommand::BuyBackAdded, __MSG_BuyBackInfo__{{{}}}));
    EXPECT_FALSE(player.hasWindow(kNpcShopWindow));
}

TEST_F(Shops, ItemsAreMovedWithinTheShopsBag) {
    player.logIn();
    visit("杂货铺", kNpcShopWindow);
    // Gives 0 for an empty place, so a move that loses the item shows as a wrong type.
    const auto typeAt = [](int place) {
        const Item* item = ItemProcessor::getSingleton()->getItemByPlace(place);
        return item ? item->getIdType() : 0;
    };
    const unsigned swordType = typeAt(0);
    const unsigned otherType = typeAt(1);
    // The sword goes from place 0 to 1 and then from 1 to 11. The first move is an exchange, so
    // the other item ends at place 0 and stays there.
    for (const auto& [from, to] : {std::pair(0, 1), {1, 11}}) {
        player.press(bagSlot(from));
        wait(1);
        player.moveTo(bagSlot(to));
        player.release();
        wait(0.2F);
        EXPECT_EQ(typeAt(to), swordType) << "from " << from;
    }
    EXPECT_EQ(typeAt(0), otherType);
    // A drag that ends within the bag must not be taken for a sale.
    EXPECT_THAT(sent(ShopCommand::Sell), testing::IsEmpty());
    const auto* slot = findWidget<DragButton>(runningUINode(), "1007-1-3-2008-2008-1-0-0-0");
    EXPECT_EQ(slotData(slot).value().kind, 0U) << "scripts tell a shop's slots by this";
}

TEST_F(Shops, TheEmblemShopSellsAndDoublesNoRow) {
    player.logIn();
    visit("纹章铺", kEmblemShopWindow);
    tapInRow("精金", kRowButtonX);
    EXPECT_EQ(countOf(sample::kFineGold), 2);
    EXPECT_TRUE(player.looksLike("shop_emblems"));
    tapInRow("锁子甲", kRowIconX);
    player.waitFor("环环相扣");
    player.tapWidget("888888-0");
    wait(0.2F);
    EXPECT_EQ(countOf(sample::kArmour), 2);

    // The goods stay while the last emblem shop leaves the stage, and when another shop closes above them.
    player.script("getCurentSceneNavigationController():popWindowController()");
    // The pop above is not followed by a wait as in `closeWindow`, so the new window opens while
    // the old one is still leaving.
    sample::takeOption(player.session(), "纹章铺");
    player.waitForWindow(kEmblemShopWindow);
    EXPECT_TRUE(player.seesWidget("2038-23-1"));
    EXPECT_FALSE(player.seesWidget("2038-23-2"));
    sample::takeOption(player.session(), "杂货铺");
    player.waitForWindow(kNpcShopWindow);
    // When the upper shop closes, the emblem shop below must still have its goods and answer a tap
    // on them.
    closeWindow();
    tapInRow("锁子甲", kRowIconX);
    player.waitFor("环环相扣");
}

TEST_F(Shops, RandomGoodsSellOnceAndChangeWithTimeOrMoney) {
    player.logIn();
    visit("奇货铺", kRandomShopWindow);
    player.tapWidget("1010-7-8-11002-6-4");
    wait(0.2F);
    EXPECT_EQ(money(), 2600);
    EXPECT_TRUE(player.looksLike("shop_random"));
    player.tapWidget("1010-7-8-11-17");
    player.waitFor("铜钱不够");
    // The refusal comes from the client: the notice appears without a request to the server.
    EXPECT_TRUE(sent(ShopCommand::PaidRefresh).empty());

    // A weak pointer becomes null when the cell is destroyed. The later comparison thus shows that
    // a refresh fills the same cell and doesn't build a new one.
    const engine::Weak<VLEngine::VLNode> cell = findWidget(runningUINode(), "1010-7-8-11002");
    // The time for new goods runs out while the game is in the background. After its return it
    // must ask once, and the wait of three seconds would reveal further requests.
    player.enterBackground();
    wait(30);
    player.enterForeground();
    player.waitFor("白马", 5);
    wait(3);
    EXPECT_EQ(sent(ShopCommand::RandomRefresh).size(), 1U);
    EXPECT_EQ(findWidget(runningUINode(), "1010-7-8-11002"), cell.get())
        << "scripts may have added to a cell";
    // The mark of the goods that were bought has gone with them.
    EXPECT_EQ(findWidget(runningUINode(), "1010-7-8-11002-6-5-11")->getColor(), engine::kWhite);
    // Brings the money from 2600 to exactly 88,888, the price of a paid refresh, so that 0 is left
    // afterwards.
    sample::earn(player.session(), sample::Currency::Money, 88'888 - 2600);
    wait(0.1F);
    player.tapWidget("1010-7-8-11-17");
    player.waitFor("锁子甲");
    EXPECT_EQ(money(), 0);
    EXPECT_EQ(test::hexOf(sent(ShopCommand::RandomRefresh).at(0)), test::hex("0f00 1f000000 0300"));
    EXPECT_EQ(test::hexOf(sent(ShopCommand::PaidRefresh).at(0)), test::hex("1200 00 1f000000"));
}

TEST_F(Shops, RandomGoodsThatAScriptBuysAfterAllAreMarkedAsSold) {
    player.logIn();
    // One piece at a price far above the hero's money, so that the tap is refused and no purchase
    // is sent.
    player.receive(
        makeMessage(ShopCommand::RandomGoods,
                    RandomGoodsList{.goods = {{.idItemType = sample::kIron, .dwPrice = 1'000'000}}}));
    player.waitForWindow(kRandomShopWindow);
    player.tapWidget("1010-7-8-11001-6-4");
    player.waitFor("铜钱不够");
    EXPECT_TRUE(sent(ShopCommand::Buy).empty());
    // The message is made without naming a cell, so the client has to connect it with the cell
    // that was tapped, although it refused that tap.
    player.receive(makeMessage(ShopCommand::RandomBought));
    EXPECT_NE(findWidget(runningUINode(), "1010-7-8-11001-6-5-11")->getColor(), engine::kWhite);
}

TEST_F(Shops, ASilentServerDoesNotLockTheRandomShop) {
    server.on(ShopCommand::RandomRefresh, [](sample::Session&, sample::Message&) {});
    player.logIn();
    RandomGoodsList tooMany{.usMoneyType = 3};
    tooMany.goods.resize(300, {.idItemType = sample::kIron, .dwPrice = 40});
    player.receive(makeMessage(ShopCommand::RandomGoods, tooMany));
    // A count-down that is already below zero makes the shop ask for new goods at once, and the
    // silenced handler never answers.
    player.receive(makeMessage(ShopCommand::RandomCountDown, RandomCountDown{-5}));
    wait(7);
    // Cells are numbered from 11001, so this would be the 256th. A list of 300 goods must not
    // create it.
    EXPECT_FALSE(player.seesWidget("1010-7-8-11256"));
    // Without an answer the client keeps asking, at least six times in seven seconds, and even
    // then a tap must still buy.
    EXPECT_GE(sent(ShopCommand::RandomRefresh).size(), 6U);
    player.tapWidget("1010-7-8-11001-6-4");
    wait(0.1F);
    EXPECT_EQ(sent(ShopCommand::Buy).size(), 1U);
}

TEST_F(Shops, TheExchangeShopListsWhatTheServerSends) {
    // Silences the server's own answer, so that the list shown is the one that the test delivers
    // below.
    server.on(_MSG_EXCHANGE_SHOP, [](sample::Session&, sample::Message&) {});
    player.logIn();
    player.tap("命牌");
    player.waitForWindow(kTarotWindow);
    openController<RoleStrengthenLifeCaseController>(kTarotWindow)->showTarotShop();
    wait(0.1F);
    EXPECT_EQ(test::hexOf(sent(ExchangeShopCommand::Goods).at(0)), test::hex("0200 95010000"));  // shop 405
    // The request asked for shop 405 and this list is for 406. The purchase further down must
    // carry 406, so its shop ID comes from the list.
    const ExchangeGoodsList shop{.balance = 120,
                                 .idShop = 406,
                                 .goods = {{.idGoods = 7,
                                            .dwPrice = 50,
                                            .szDescription = "*3勇武*0命牌",
                                            .idItemType = 1510,
                                            .szTip = "增加攻击。"},
                                           {.idGoods = 8,
                                            .dwPrice = 90,
                                            .szDescription = "*4破军*0符",
                                            .idItemType = 1508,
                                            .szTip = "嵌于符位。"}}};
    player.receive(makeMessage(ExchangeShopCommand::Goods, shop));
    player.waitFor("碎片：120");
    EXPECT_TRUE(player.looksLike("shop_exchange"));
    // The rune page's panel has come and gone meanwhile.
    VLEngine::VLNode* otherPanel = newExchangeShop(1);
    runningUINode()->addChild(otherPanel);
    otherPanel->removeSelfFromParentAndCleanup();
    endWaiting();
    const engine::Point price = player.placeOfText("需 50");
    // Both taps are measured from the price of the first row: the button lies 170 points to the
    // right, the icon 150 to the left.
    player.tap(price + engine::Point{170, 20});
    wait(0.1F);
    const auto purchase = readRecord<ExchangePurchase>(sent(ExchangeShopCommand::Buy).at(0)).value();
    EXPECT_EQ(std::pair(purchase.idShop, purchase.idGoods), std::pair(406, 7));
    player.receive(makeMessage(ExchangeShopCommand::Balance, 70));
    player.waitFor("70");
    player.tap(price + engine::Point{-150, 20});
    player.waitFor("增加攻击。");
}

}  // namespace
