/*
 * Plays through what a hero does with items: he carries them between bag, body and card slots,
 * uses and drops them, hunts cards and improves equipment. The tests act through taps and drags or
 * through messages from the sample server, and then compare the client's own store of items, the
 * texts and pictures on the screen, and the requests that the server has recorded. giveItem and
 * takeItem change the bag from the server's side, so the client needs a moment before it is asked
 * about the result. forgetSent and takeSent empty the record of requests, which ties a later check
 * to the taps after them.
 */
#include "Items/BagNode.h"
#include "Items/EquipStrengthNode.h"
#include "MapObjects/Hero.h"
#include "Protocol/ShopRecords.h"
#include "ScriptSupport/LayoutController.h"
#include "UI/Messages.h"
#include "server/Npcs.h"
#include "server/Town.h"
#include "support/ItemJourney.h"

namespace {

using namespace sample;
using test::hex;
using test::hexOf;

class Items : public test::ItemJourney {
protected:
    // In the tarot window.
    const engine::Point kFirstCardCell = at(257, 234);
    // The two slots are 50 units apart in height. The cells beside them lie 58 units apart in a
    // row, so the tests reach the second cell with kFirstCardCell + at(58, 0).
    const engine::Point kFirstCardSlot = at(40, 239);
    const engine::Point kSecondCardSlot = at(40, 189);
};

TEST_F(Items, AFingerThatTremblesMovesItemsAndPutsThemOn) {
    openRoleWindow();
    const auto carryTrembling = [&](engine::Point from, engine::Point to) {
        player.press(from);
        // The finger moves in every frame but stays within 3 units across and 2 up: frame 7, for
        // example, puts it at an offset of (3, 1). So small a movement must not spoil the drag
        // that follows.
        for (int frame = 0; frame < 40; ++frame)
            player.moveTo(from + engine::Point{static_cast<float>(frame % 4), static_cast<float>(frame % 3)});
        dropAt(to);
    };
    carryTrembling(bagCell(kArmourPlace), bagCell(15));
    EXPECT_EQ(typeAt(15), kArmour);
    carryTrembling(bagCell(kSwordPlace), wornSlot(1));
    EXPECT_NE(items().getItemByPositionOwner(1, kHero), nullptr);
}

TEST_F(Items, ThePlayerSwapsTidiesUsesAndDrops) {
    openRoleWindow();
    // Both places are taken, so the two items change places. The armour then goes to a free place
    // and leaves a gap behind, which gives the tidying something to do.
    carry(bagCell(kSwordPlace), bagCell(kPursePlace));
    EXPECT_EQ(typeAt(kSwordPlace), kPurse);
    EXPECT_EQ(typeAt(kPursePlace), kBronzeSword);
    carry(bagCell(kArmourPlace), bagCell(15));
    EXPECT_EQ(typeAt(15), kArmour);

    tapAndWait(player.placeOfWidget("2011-9999-2008-2008-3"));
    // Each slot must lead to the item that lies there now.
    for (int place = 0; place < 16; ++place) {
        int found = 0;
        const auto* bag = findWidget<BagNode>(runningUINode(), "2011-9999-2008");
        EXPECT_EQ(bag->getPointItem(bagCell(place), found), items().getItemByPlace(place)) << place;
        // After the tidying the items fill the places from 0 up to kFreePlace without a gap, and
        // the rest of the page is empty.
        EXPECT_EQ(typeAt(place) != 0, place < kFreePlace) << place;
    }

    // Tidying may have moved the purse, so it is found by its type and its place is read afresh.
    const Item& purse = *items().getItemByTypeID(kPurse);
    const int place = purse.getPlace();
    tapAndWait(bagCell(place));
    EXPECT_TRUE(seesAll({"钱袋", "售价：50"}));
    EXPECT_TRUE(player.looksLike("items_tip"));
    tapAndWait("使用");
    // One use takes one of the five pieces and pays 100, which raises the money from 5000 to 5100.
    EXPECT_EQ(purse.getAmount(), 4);
    EXPECT_EQ(Hero::getSingleton()->getMoney(), 5100U);
    tapAndWait(bagCell(place));
    tapAndWait("丢弃");
    // The bag is asked by place here, since the reference to the purse can't be relied on once the
    // item has been dropped.
    EXPECT_EQ(typeAt(place), 0U);

    // So quick a drag, 0.2 seconds long, turns the page instead of moving an item. The next page
    // stays locked until level 50.
    player.drag(bagCell(7), bagCell(4), 0.2F);
    wait(1);
    EXPECT_TRUE(player.sees("50级开启"));
    EXPECT_TRUE(player.looksLike("items_locked_page"));
}

TEST_F(Items, FoodGivesStaminaAndNoMoney) {
    openRoleWindow();
    giveItem(player.session(), kFood);
    wait(0.1F);
    tapAndWait(bagCell(kFreePlace));
    tapAndWait("使用");
    // There was a single piece, so using it empties the cell. The money is checked too, because
    // using a purse takes the same two taps and does pay.
    EXPECT_EQ(typeAt(kFreePlace), 0U);
    EXPECT_EQ(Hero::getSingleton()->getTiredness(), 60);
    EXPECT_EQ(Hero::getSingleton()->getMoney(), 5000U);
}

TEST_F(Items, TheHeroMountsHisHorseFromTheBag) {
    openRoleWindow();
    giveItem(player.session(), kHorse);
    wait(0.1F);
    tapAndWait(bagCell(kFreePlace));
    tapAndWait("使用");
    player.waitUntil("the hero rides", [] { return Hero::getSingleton()->getHorseAnimation() != nullptr; });
    // The horse has to stay in its cell also for the end of this test, where it is tapped again
    // and dropped.
    EXPECT_EQ(typeAt(kFreePlace), kHorse) << "it isn't used up";
    takeOption(player.session(), "借马");
    tapAndWait("取消");
    EXPECT_NE(Hero::getSingleton()->getHorseAnimation(), nullptr) << "he refused another horse, not his own";
    tapAndWait(bagCell(kFreePlace));
    tapAndWait("丢弃");
    EXPECT_EQ(Hero::getSingleton()->getHorseAnimation(), nullptr)
        << "nobody rides a horse that he has let go";
}

TEST_F(Items, NothingIsPaidOrTakenOffForAFullBag) {
    openRoleWindow();
    carry(bagCell(kSwordPlace), wornSlot(1));
    // The loop gives one item more than there are places from kFreePlace to 15, because wearing
    // the sword has freed its cell as well. Afterwards all 16 open places are taken.
    for (int place = kFreePlace; place <= 16; ++place) giveItem(player.session(), kArmour);
    wait(0.1F);
    tapAndWait(wornSlot(1));
    tapAndWait("卸下");
    EXPECT_TRUE(player.sees("行囊已满"));
    // The refusal must leave the sword on the hero; otherwise it would be neither worn nor in the
    // bag.
    EXPECT_EQ(items().getItemByPositionOwner(1, kHero)->getIdType(), kBronzeSword);
    player.receive(makeMessage(ShopCommand::Goods, __Goods_Info__{.usMoneyType = kGameMoney}));
    player.waitForWindow(kNpcShopWindow);
    // The notice about the full bag has to vanish first, or the next check would be met by the old
    // one instead of the shop's.
    wait(4);
    tapAndWait(at(196, 222));
    EXPECT_TRUE(player.sees("行囊已满"));
    EXPECT_EQ(Hero::getSingleton()->getMoney(), 5000U);
}

TEST_F(Items, WhatComesIntoABagLiesOnAnOpenPage) {
    openRoleWindow();
    carry(bagCell(kSwordPlace), wornSlot(1));
    carry(bagCell(kArmourPlace), bagCell(15));
    // Place 15 already holds the armour, while the cells that sword and armour came from are
    // empty. The sword must neither push the armour out nor land on a page that is still locked.
    carry(wornSlot(1), bagCell(15));
    EXPECT_EQ(typeAt(kSwordPlace), kBronzeSword) << "the last open place is taken";
    player.tap(at(462, 302));
    wait(1);

    // The last argument puts the cards on the field of the divination window, whose places begin
    // at 500. The bag of cards has room for 16 of the 18, so picking them all has to stop with two
    // left over.
    for (int card = 0; card < 18; ++card) giveItem(player.session(), kBraveryCard, 1, 500);
    open("占卜", kDivinationWindow);
    tapAndWait("一键拾取");
    EXPECT_TRUE(player.sees("行囊已满"));
    EXPECT_EQ(items().getHunterItemSize(), 16);
}

TEST_F(Items, TheTipOfEquipmentShowsStarsGemsAndMark) {
    openRoleWindow();
    tapAndWait(bagCell(kDragonSwordPlace));
    // The texts show what the tip lists, and the picture below guards how it is laid out.
    EXPECT_TRUE(seesAll({"龙泉剑", "稀有1级", "攻击+82", "(+10)", "技攻+12", "赤玉", "攻击+15", "凡品2重",
                         "12%", "售价：600"}));
    EXPECT_TRUE(player.looksLike("items_equipment_tip"));
}

TEST_F(Items, NoRequestNamesAnItemThatTheServerHasTakenAway) {
    openRoleWindow();
    forgetSent();
    // Another item takes the place of the one that the player carries.
    pickUp(bagCell(kSwordPlace) + at(15, 0));
    // The sword goes while the finger carries it, and the armour given next lands in the freed
    // cell. A drag that remembered just the place would now put on the armour.
    takeItem(player.session(), items().getItemByPlace(kSwordPlace)->getID(), 1);
    giveItem(player.session(), kArmour);
    wait(0.1F);
    dropAt(wornSlot(1));
    EXPECT_EQ(typeAt(kSwordPlace), kArmour);
    EXPECT_TRUE(player.sees("1 / 9")) << "the finger that has lost its item doesn't turn the bag's page";

    // An item goes while its tip is open and a script holds it.
    tapAndWait(bagCell(kPursePlace));
    player.script("held = BagNode:getCurSelectItem(); data = held:getData()");
    // Five is the purse's whole amount, so the item itself goes and not just a part of it.
    takeItem(player.session(), items().getItemByPlace(kPursePlace)->getID(), 5);
    wait(0.1F);
    EXPECT_EQ(openTip(), nullptr);
    EXPECT_EQ(player.script("return tostring(BagNode:getCurSelectItem())"), "nil");
    // In Lua, "or" keeps the first value of each pcall, so the answer is "false" only if both the
    // call on the item and the reading of its data raise an error. A single object that still
    // answered would give "true".
    EXPECT_EQ(
        player.script("return tostring(pcall(held.getID, held) or pcall(function() return data.id end))"),
        "false");

    // The window closes under the finger.
    pickUp(bagCell(kArmourPlace));
    removeWindowCtrlByTag(kRoleWindow);
    wait(1);
    dropAt(wornSlot(3));
    // Nothing has emptied the record since forgetSent, so this one check covers the swapped item,
    // the item that went under its tip and the closed window.
    EXPECT_THAT(sent(_MSG_ITEM), testing::IsEmpty());
}

TEST_F(Items, TheRoleWindowWithAFullBagDrawsInFewCalls) {
    while (freePlace(player.session().hero()) < 16) giveItem(player.session(), kDragonSword);
    // The bag is filled before the window opens, so the drawing calls are counted with all 16
    // places of the page occupied.
    openRoleWindow();
    EXPECT_LE(player.drawCalls(), 40);
}

TEST_F(Items, AHuntedCardIsPickedWornAndTakenOff) {
    sample::announceAttribute(player.session(), USERATTRIB_LEV, 12);  // too low for the second slot
    open("占卜", kDivinationWindow);
    for (int i = 0; i < 2; ++i) tapAndWait(player.placeOfWidget("2013-101"));
    EXPECT_TRUE(seesAll({"厄运", "勇武", "好兆头", "4800", "免费占卜：0次"}));
    wait(2.5F);
    EXPECT_TRUE(player.looksLike("items_divination"));
    // The window is closed and opened again to show that the hunted cards stay on the field: the
    // next steps pick them at places 500 and 501.
    tapAndWait(player.placeOfWidget("2013-5918742"));
    EXPECT_FALSE(player.hasWindow(kDivinationWindow));
    tapAndWait("占卜");
    player.waitForWindow(kDivinationWindow);

    // Places from 500 on belong to the field, those from 400 on to the bag of cards. The first
    // card turns into money when it is picked, 4800 + 50 = 4850, and the second one moves to place
    // 400.
    tapAndWait(player.placeOfWidget("2013-20-500"));
    EXPECT_TRUE(seesAll({"+50", "4850"}));
    tapAndWait(player.placeOfWidget("2013-20-501"));
    wait(2.5F);
    EXPECT_FALSE(player.sees("厄运") || player.sees("勇武"));
    ASSERT_NE(typeAt(400), 0U);

    player.tapWidget("2013-23");
    player.waitForWindow(kTarotWindow);
    wait(0.5F);
    carry(kFirstCardCell, kSecondCardSlot);
    // At level 12 the second slot is still closed, since it opens at level 20. The refused card
    // must lie in its cell again, ready for the first slot.
    EXPECT_NE(typeAt(400), 0U) << "the slot is locked";
    carry(kFirstCardCell, kFirstCardSlot);
    // Position 51 is the first card slot and 52 the second.
    EXPECT_NE(items().getItemByPositionOwner(51, kHero), nullptr);
    EXPECT_TRUE(player.looksLike("items_tarot"));
    carry(kFirstCardSlot, kFirstCardCell + at(58, 0));
    EXPECT_NE(typeAt(401), 0U);
    tapAndWait(kSecondCardSlot);
    EXPECT_TRUE(player.sees("20级开启"));
}

TEST_F(Items, AWornCardChangesPlacesWithTheOneItIsDraggedTo) {
    for (int card = 0; card < 2; ++card) giveItem(player.session(), kBraveryCard);
    open("命牌", kTarotWindow);
    // An empty position counts as 0, so the ids can be compared without a check for null.
    const auto cardIn = [](int position) {
        const Item* card = items().getItemByPositionOwner(position, kHero);
        return card ? card->getID() : 0;
    };
    carry(kFirstCardCell, kFirstCardSlot);
    const unsigned first = cardIn(51);
    carry(kFirstCardSlot, kSecondCardSlot);
    EXPECT_EQ(cardIn(52), first);
    // The second card has kept its own cell and hasn't moved up into the one that the first card
    // left.
    carry(kFirstCardCell + at(58, 0), kFirstCardSlot);
    // Now both slots are filled, so the drag has to exchange the two cards: the first returns to
    // 51 and the other goes to 52.
    carry(kFirstCardSlot, kSecondCardSlot);
    EXPECT_EQ(cardIn(51), first);
    EXPECT_NE(cardIn(52), 0U);
}

TEST_F(Items, AllCardsAreHuntedSoldAndPickedAtOnce) {
    open("占卜", kDivinationWindow);
    forgetSent();
    // Taps a button, given by its text or its position, and returns the item requests caused by it
    // as hex digits. takeSent empties the record, so each answer belongs to one tap; a tap that
    // sends nothing gives "0 messages".
    const auto requestOf = [&](const auto& button) {
        tapAndWait(button);
        return takeSent(_MSG_ITEM);
    };
    EXPECT_EQ(requestOf("一键占卜"), hex("a900"));
    EXPECT_TRUE(player.sees("好兆头") && !player.sees("时运不济")) << "one omen covered the other";
    // 68000000 is 104 with the lowest byte first, the same number as the tag of the tapped widget.
    EXPECT_EQ(requestOf(player.placeOfWidget("2013-104-104")), hex("ab00 68000000"));
    EXPECT_EQ(items().getTmpHunterItemSize(), 5);
    EXPECT_TRUE(seesAll({"4600", "290"}));
    EXPECT_EQ(requestOf("一键卖出"), hex("a500"));
    EXPECT_EQ(requestOf(player.placeOfWidget("2013-200")), "0 messages");
    EXPECT_EQ(requestOf("一键拾取"), hex("a400 01"));
    wait(2.5F);
    // Of the five cards three are sold for 50 each, 4600 + 150 = 4750, and the other two end up in
    // the bag of cards.
    EXPECT_TRUE(player.sees("4750"));
    EXPECT_FALSE(player.sees("厄运") || player.sees("勇武"));
    ASSERT_EQ(items().getHunterItemSize(), 2);

    player.tapWidget("2013-23");
    player.waitForWindow(kTarotWindow);
    wait(0.5F);
    const unsigned card = items().getHunterItemByPos(0);
    tapAndWait(kFirstCardCell);
    EXPECT_EQ(requestOf("装备"),
              hexOf(makeMessage(_MSG_ITEM, EquitItemData{ITEMACT_EQUIP, card, 51, 0, kHero})));
    tapAndWait(kFirstCardSlot);
    EXPECT_EQ(requestOf("卸下"),
              hexOf(makeMessage(_MSG_ITEM, EquitItemData{ITEMACT_UNEQUIP, card, 51, 0, kHero})));

    // The bag's layout has no switch for the card shop, but offers the handler for one.
    server.on(_MSG_EXCHANGE_SHOP, [](Session&, Message&) {});
    // The button belongs to no window, so this reference keeps it alive through the frames that
    // the waits run.
    const engine::Ref<VLEngine::VLButton> shopSwitch = VLEngine::VLButton::button();
    shopSwitch->setTag(6);
    // Each call switches to the other side: to the shop, back to the roles and to the shop again.
    // That makes two requests for goods, one per visit to the shop.
    for (const bool showsRoles : {false, true, false}) {
        BagNode::bagNode(kTypeTarot)->onClickedBuyTarot(shopSwitch);
        wait(0.1F);
        EXPECT_EQ(player.sees("长按命牌"), showsRoles);
    }
    EXPECT_EQ(sent(_MSG_EXCHANGE_SHOP).size(), 2U) << "the shop is made anew each time";
}

TEST_F(Items, ACardFliesAlsoWhenItsItemHasGoneFirst) {
    player.tap("占卜");
    // This wait ends before the one for the finished window below, which leaves time to slip
    // another child into the layout while the window is still being set up.
    player.waitUntil("the window", [&] { return player.hasWindow(kDivinationWindow); });
    findWidget(runningUINode(), "2013-20")->addChild(VLEngine::VLNode::node(), 0, 7);
    player.waitForWindow(kDivinationWindow);
    EXPECT_FALSE(player.seesWidget("2013-20-7")) << "the layout's own children are hidden";

    for (int card = 0; card < 2; ++card) giveItem(player.session(), 1'800'010'005, 1, 500);
    wait(0.1F);
    // Both items go before the server says what became of them, so the window has to keep showing
    // their cards. The message names place 500 alone: its card flies as widget 1024, while 501
    // stays a little longer and then goes without a flight.
    for (const int place : {500, 501}) takeItem(player.session(), items().getItemByPlace(place)->getID(), 1);
    wait(0.1F);
    player.receive(makeMessage(ITEMACT_CARD_PICKED, std::uint16_t{500}));
    EXPECT_TRUE(player.seesWidget("2013-20-1024"));
    EXPECT_TRUE(player.seesWidget("2013-20-501"));
    wait(1.2F);
    EXPECT_FALSE(player.seesWidget("2013-20-1024"));
    EXPECT_FALSE(player.seesWidget("2013-20-501")) << "nothing was said about this one";
}

TEST_F(Items, WindowsAreRefreshedAlsoAfterAScriptHasReadTooMuch) {
    tolerate("was cut short");
    // The script counts the refreshes and reads an int from a message that has no content. Its
    // failed read must not stop the client's own handling, so the first message still refreshes
    // once. For the second message it is the client's own reading that runs out of bytes, and the
    // count stays at 1.
    player.script(R"(
        local window = VLWindow:window()
        window:setTag(8007)
        getCurentSceneNavigationController():pushWindowController(VLWindowController:controllerWithWindow(window))
        function refreshProcessEquipt() refreshes = (refreshes or 0) + 1 end
        LuaData:getSingleton():luaSetSelectorOnRecvData(function()
            LuaData:getSingleton():getDataTransStream():readInt()
        end, LuaData_ITEMACT_GEMPLUG))");
    wait(1);
    player.receive(makeMessage(ITEMACT_PLUGGEM));
    EXPECT_EQ(player.script("return refreshes"), "1");
    player.receive(makeMessage(ITEMACT_DROP));
    EXPECT_EQ(player.script("return refreshes"), "1") << "a message that is cut short does nothing";
}

TEST_F(Items, ASoldCardIsNamedByAPlaceOfTwoBytes) {
    open("占卜", kDivinationWindow);
    // The place is stored with its low byte first: f301 is 499 and f401 is 500, the first place of
    // the field. Read as a single byte, f4 would give 244 and miss the field.
    player.receive(test::messageFromHex(_MSG_SHOP, "1100 f301 0200 4e4f"));
    player.receive(test::messageFromHex(_MSG_SHOP, "1100 f401 0200 4f4b"));
    wait(0.1F);
    EXPECT_TRUE(player.sees("OK"));
    EXPECT_FALSE(player.sees("NO")) << "499 is no place of the field";
}

TEST_F(Items, TheStewardRaisesTheSwordALevel) {
    player.askSteward({"修行", "升级兵器"});
    player.waitForWindow(1006);
    // "1/3" means that one of three pieces of fine gold is there. The two given below make up the
    // rest, and the payment uses up all three, so that none is found afterwards.
    EXPECT_TRUE(seesAll({"12/4", "1/3"}));
    EXPECT_TRUE(player.looksLike("items_level_up"));
    tapAndWait(player.placeOfWidget("1006-1-3-32-100-1"));
    player.waitFor("杂货铺里有卖");
    player.waitUntil("the message's end", [&] { return !player.sees("杂货铺里有卖"); });
    // Pays and waits until the window has gone, so that the next step can't tap into a window that
    // is about to close.
    const auto payWith = [&](const char* button) {
        player.tap(button);
        player.waitUntil("the window's end", [&] { return !player.hasWindow(1006); });
        wait(1);
    };
    player.tap("材料升级");
    player.waitFor("精金不足");
    player.waitUntil("the refusal's end", [&] { return !player.sees("精金不足"); });
    giveItem(player.session(), kFineGold, 2);
    payWith("材料升级");
    EXPECT_EQ(items().getItemByTypeID(kFineGold), nullptr);

    // The server decides which of the two ways to pay is open.
    forgetSent();
    const __EquipLevUp_Info__ offer{.description = "",
                                    .text = "",
                                    .icon = 1501,
                                    .first = items().getItemByPlace(kSwordPlace)->getID(),
                                    .second = 2,
                                    .third = 3,
                                    .materials = {},
                                    .payment = LevelUpPayment::EmoneyOnly};
    player.receive(makeMessage(EquipMade::LevelUpViewAgain, offer));
    // The offer allows payment in emoney alone, so this tap must send nothing. The check after the
    // payment would otherwise find a second request.
    tapAndWait("材料升级");
    payWith("元宝升级");
    EXPECT_EQ(takeSent(_MSG_MATERIALMADE),
              hexOf(makeMessage(_MSG_MATERIALMADE, std::uint16_t{88}, offer.first, 2, 3)));
    EXPECT_EQ(Hero::getSingleton()->getEmoney(), 280U);
    openRoleWindow();
    tapAndWait(bagCell(kSwordPlace));
    EXPECT_TRUE(player.sees("攻击+30"));
}

TEST_F(Items, TheStrengthenPanelFollowsTheServer) {
    // The panel is put into a bare window by hand, so its widgets are found below 1004-1 and the
    // messages reach it without a walk through the game.
    auto* window = VLEngine::VLWindow::window();
    window->setTitle("强化");
    window->addChild(EquipStrengthNode::newEquipStrengthNode(), 0, 1);
    runningUINode()->addChild(window, 0, 1004);
    __ItemStrengthen__ sword{11,          1501,        "*3青铜剑",      2,
                             "*5攻击+25", "*5攻击+30", "*6需要300铜钱", StrengthenState::Possible};
    const __ItemStrengthen__ armour{12,          1503,        "*4锁子甲", 9,
                                    "*5防御+78", "*5防御+84", "",         StrengthenState::AtMaxLevel};
    player.receive(makeMessage(EquipMade::RoleEquipment, __EquipStrengthen_Info__{kHero, {sword, armour}}));
    player.receive(makeMessage(EquipMade::RoleEquipment, __EquipStrengthen_Info__{kPartner, {}}));
    EXPECT_TRUE(player.seesWidget("1004-1-1004-1-100"));
    // The partner's part has to exist even with an empty list, but needn't be on show, so it is
    // looked up and not looked at.
    EXPECT_NE(findWidget(window, "1-1004-1-200"), nullptr);
    EXPECT_TRUE(player.looksLike("items_strengthen"));

    forgetSent();
    // The handler changes the test's own sword, and the later messages send it in its new state.
    // It also clears the state that allows strengthening, to show that this answer leaves the
    // button alone.
    server.on(EquipMade::Strengthen, [&](Session& session, Message&) {
        sword.level = 3;
        sword.next = "*5攻击+35";
        sword.state = {};
        session.send(makeMessage(EquipMade::Strengthened, __EquipStrengthen_Info__{kHero, {sword, armour}}));
    });
    tapAndWait(player.placeOfWidget("1004-1-1004-2-4"));
    // 0b000000 is 11 with the lowest byte first, the id of the sword.
    EXPECT_EQ(takeSent(_MSG_MATERIALMADE), hex("5100 0b000000"));
    EXPECT_TRUE(seesAll({"攻击+35", "强化4级"}));
    EXPECT_TRUE(player.seesWidget("1004-1-1004-2-4")) << "only the message of states changes the button";
    player.receive(makeMessage(EquipMade::StrengthenStates, StrengthenStates{kHero, {{11, {}}}}));
    EXPECT_FALSE(player.seesWidget("1004-1-1004-2-4"));
    tapAndWait(player.placeOfWidget("1004-1-1004-1-100-2-1"));
    EXPECT_TRUE(seesAll({"防御+84", "已强化至顶级"}));

    window->removeSelfFromParentAndCleanup();
    wait(0.1F);
    // There is no check after this message: it is enough that the client survives news for a panel
    // that has been removed.
    player.receive(makeMessage(EquipMade::RoleEquipment, __EquipStrengthen_Info__{kHero, {sword}}));
}

}  // namespace
