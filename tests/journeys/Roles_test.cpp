/*
 * Works the role window and the windows around it by taps and drags, then checks the screen, the
 * client's data and the messages sent. Widgets are found by screen points, by texts or by paths of
 * tags, where 2011-9999 leads to the panel that holds the role pages. Some tests let the server
 * play its part. Others silence it and put its messages in by hand, so that requests can be
 * compared byte by byte. Numbers in those bytes stand with the lowest byte first.
 */
#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/SkillCommands.h"
#include "Protocol/UserAttribute.h"
#include "Protocol/UserInfoCommands.h"
#include "Roles/PartnerRecruitingController.h"
#include "Roles/RoleAndBagNode.h"
#include "Roles/RoleAttributeUpNode.h"
#include "Roles/RoleMedicationNode.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Palette.h"
#include "VLLabel.h"
#include "VLListBox.h"
#include "support/Fighting.h"
#include "support/ItemJourney.h"

namespace {

using namespace sample;
using test::hex;

class Roles : public test::ItemJourney {
protected:
    // The tabs stand 60 apart from x = 165, so tab(2) is at (285, 296).
    static engine::Point tab(int index) { return at(165 + 60 * static_cast<float>(index), 296); }
    // Looked up anew on each call, so it stays right after the window has been reopened. Callers
    // cast the result to RoleAndBagNode and need the window to be open.
    static VLEngine::VLNode* panel() { return findWidget(runningUINode(), "2011-9999"); }
    // Counts 0 as well when no life data list is on the screen.
    static unsigned lifeRowCount() {
        const auto* list = findWidget<VLEngine::VLListBox>(runningUINode(), "2011-202-3-1");
        return list ? list->itemCount() : 0;
    }
    // Returns 0 for an empty position, which the tests use to see that something was taken off.
    static unsigned wornType(int position, unsigned role) {
        const Item* item = items().getItemByPositionOwner(position, static_cast<int>(role));
        return item ? item->getIdType() : 0;
    }
    static constexpr int kSecond = 2'000'009;
    void addSecondPartner() {
        player.receive(
            makeMessage(PartnerCommand::Add,
                        _Parter_Data{.nID = kSecond, .dwLookFace = 111010, .strName = "阿云", .idType = 5}));
    }
    // The server ends the client's waiting, and does nothing else.
    void acceptSilently(MessageId id) {
        // The handler covers the whole message id, so requests with different commands under it
        // all get this same reply.
        server.on(id,
                  [id](Session& session, Message&) { session.send(makeMessage(id, std::uint16_t{999})); });
    }
};

TEST_F(Roles, HeroAndPartnerWearAWeaponInTurn) {
    // The guide keeps the first view it finds: once heroView is set, the "or" skips the later
    // children. It is global so that the test can read it.
    player.script(R"(
        function levelTenSpree_IsGuideIn()
            local children = getCurentSceneWindow(2011):getChildByTag(9999):getChildren()
            for i = 0, children:count() - 1 do
                local page = children:objectAt(i):getChildByTag(0)
                heroView = heroView or page and page:getChildByTag(1)
            end
        end)");
    openRoleWindow();
    EXPECT_NE(player.script("return tostring(heroView)"), "nil")
        << "the guide's script finds the hero's view";
    // The sword is dropped near slot 2 and still has to end up in position 1, because its type
    // decides where it is worn.
    carry(bagCell(kSwordPlace), wornSlot(2) + at(40, 0));
    EXPECT_EQ(wornType(1, kHero), kBronzeSword) << "whichever slot was hit";
    EXPECT_TRUE(player.sees("520"));
    // Wearing a second sword swaps the two: the bronze one moves to the bag place that the new one
    // left.
    carry(bagCell(kDragonSwordPlace), wornSlot(1));
    EXPECT_EQ(typeAt(kDragonSwordPlace), kBronzeSword);
    carry(bagCell(kArmourPlace), wornSlot(3));
    // A purse can't be worn, so this drop must leave it where it was.
    carry(bagCell(kPursePlace), wornSlot(4));
    EXPECT_EQ(typeAt(kPursePlace), kPurse);
    EXPECT_TRUE(player.looksLike("roles_hero"));

    tapAndWait(wornSlot(1));
    tapAndWait("卸下");
    EXPECT_EQ(wornType(1, kHero), 0U);
    // Dragging to a cell takes the armour off and also chooses its place in the bag, here 12.
    carry(wornSlot(3), bagCell(12));
    EXPECT_EQ(typeAt(12), kArmour);

    player.tap("小桃");
    wait(1);
    // This place holds the bronze sword since the swap above, and so the partner is expected to
    // wear that one.
    tapAndWait(bagCell(kDragonSwordPlace));
    tapAndWait("装备");
    EXPECT_EQ(wornType(1, kPartner), kBronzeSword);
    EXPECT_TRUE(seesAll({"140", "60/150"}));
    EXPECT_TRUE(player.looksLike("roles_partner"));

    const int childCount = panel()->getChildren()->count();
    static_cast<RoleAndBagNode*>(panel())->refreshPageScroll();
    EXPECT_EQ(panel()->getChildren()->count(), childCount) << "the new pages replace the old ones";
    wait(1);
    tapAndWait(at(170, 28));
    // 6000 is the hero's life, where the partner's is 640, so the rebuilt pages have gone back to
    // showing the hero.
    EXPECT_TRUE(player.sees("生命 6000"));
}

TEST_F(Roles, WhatTheHeroWearsCountsInBattle) {
    openRoleWindow();
    carry(bagCell(kDragonSwordPlace), wornSlot(1));
    carry(bagCell(kArmourPlace), wornSlot(3));
    tapAndWait(bagCell(kWingsPlace));
    tapAndWait("装备");
    player.tap(at(462, 302));
    wait(1);
    test::askForBattle(player, {"副本", "初战"});
    test::waitForFight(player);
    // The sword's tip promises 82 (+10), and 15 (+2) of its gem, and 12 (+2) for skills.
    const auto& fighter = heroFighter()->getInfo();
    // The sum is 624. The last 15 is not part of what the sword's tip promises.
    EXPECT_EQ(fighter.nAtk, 500 + 82 + 10 + 15 + 2 + 15);
    EXPECT_EQ(fighter.nSkillAtk, 500 + 12 + 2);
    // The hero's own defence is 0, so all 40 points come from what he wears.
    EXPECT_EQ(fighter.nDef, 30 + 10);
    EXPECT_EQ(fighter.nMaxLife, 6000U);
}

TEST_F(Roles, LifeDataFollowsTheListOfRoles) {
    // The amount is beyond the signed 32-bit limit of 2'147'483'647, so a label that treated it as
    // signed would show a negative number.
    player.session().hero().info.dwMoney = 3'000'000'000;
    openRoleWindow();
    tapAndWait(at(170, 28));
    EXPECT_EQ(lifeRowCount(), 20U);
    EXPECT_TRUE(seesAll({"生命 6000", "内力 200", "攻击 500", "防御 0"}));
    EXPECT_TRUE(player.looksLike("roles_life_data"));
    // The money's row lies further down the list, and one drag of 140 is not relied on to reach
    // it.
    for (int i = 0; i < 3; ++i) player.drag(at(170, 100), at(170, 240));
    wait(1);
    EXPECT_TRUE(seesAll({"铜钱 3000000000"}));
    // Choosing another role while the life data is open must rebuild the list: 13 rows for a
    // partner instead of the hero's 20.
    tapAndWait("小桃");
    EXPECT_EQ(lifeRowCount(), 13U);
    EXPECT_TRUE(player.sees("生命 640"));
    tapAndWait(at(169, 30));
    wait(1);
    EXPECT_FALSE(player.sees("生命 640"));
    EXPECT_TRUE(player.sees("60/150"));
}

TEST_F(Roles, EveryPageKeepsItsRoleWhenAPartnerLeaves) {
    addSecondPartner();
    openRoleWindow();
    // The partner leaves after the window was built, so its list still offers both names.
    player.receive(makeMessage(PartnerChange::Remove, kPartner));
    tapAndWait("阿云");
    wait(1);
    const auto* window = static_cast<RoleAndBagNode*>(panel());
    EXPECT_EQ(window->getCurRoleID(RoleAndBagNode::kRoleView), kSecond);
    // The row of the one who left can still be tapped, and must give 0 rather than the id of
    // somebody else.
    tapAndWait("小桃");
    wait(1);
    EXPECT_EQ(window->getCurRoleID(RoleAndBagNode::kRoleView), 0);
}

TEST_F(Roles, EveryRowOpensItsOwnRoleWhenAScriptSortsThem) {
    // The original function is kept in makeList and called last, so the partners are sorted anew
    // in the middle of building the list. Rows that remembered a position instead of a role would
    // then open the wrong one. The id 2000009 is that of kSecond.
    player.script(R"(
        local makeList = RoleEudList_CreateListAndSet
        function RoleEudList_CreateListAndSet()
            Hero:getSingleton():getPartner(2000009):setSortPos(1)
            Hero:getSingleton():sortPartnerData()
            makeList()
        end)");
    for (const char* button : {"角色", "羽翼"}) {
        // The order counts as new when somebody joins.
        player.receive(makeMessage(PartnerChange::Remove, kSecond));
        addSecondPartner();
        open(button, kRoleWindow);
        // The first pair sets the type of the list, so the partner's id has to be turned into an
        // int to fit.
        for (const auto& [name, role] : {std::pair("阿云", kSecond), {"小桃", int{kPartner}}}) {
            // The first name is tapped on the page that the button opened, the second on the wings
            // page where the inner loop ended. Rows of different pages are tried in this way.
            tapAndWait(name);
            for (const auto& [index, view] :
                 {std::pair(0, RoleAndBagNode::kRoleView), {2, RoleAndBagNode::kWingsView}}) {
                tapAndWait(tab(index));
                // Each page keeps a current role of its own, so both are asked after every choice.
                EXPECT_EQ(static_cast<RoleAndBagNode*>(panel())->getCurRoleID(view), role)
                    << button << " " << name << " " << view;
            }
        }
        removeWindowCtrlByTag(kRoleWindow);
        wait(0.5F);
    }
}

TEST_F(Roles, TheWindowOpensOnTheViewThatWasAskedFor) {
    // The old window has to be gone before the next opens, and earlier messages are dropped so
    // that only the requests of this opening are compared.
    const auto openOn = [&](int view) {
        removeWindowCtrlByTag(kRoleWindow);
        wait(0.5F);
        forgetSent();
        player.script("tolua.cast(getRunningScene(), 'GameScene'):getMainInterface():onClickHero(" +
                      std::to_string(view) + ")");
        player.waitForWindow(kRoleWindow);
        wait(0.2F);
    };
    player.script("function Fashions_showWindow() fashions = 'shown' end");
    openOn(2);
    EXPECT_EQ(player.script("return fashions"), "shown");
    openOn(1);
    EXPECT_EQ(lifeRowCount(), 20U);
    openOn(3);
    // The bytes 81841e00 are 2'000'001, the partner's id: view 3 asks the server for the partner's
    // life data.
    EXPECT_EQ(takeSent(_MSG_EUDEMONINFO), hex("4600 81841e00"));
    EXPECT_TRUE(seesAll({"生命 640", "游侠"}));

    // The attributes may also come as one text. A partner outside the formation gets the hero's header then.
    player.receive(makeMessage(PartnerCommand::LifeData, LifeText{kPartner, "武力 7_智力 8", 131010}));
    // The underscore divides the text into rows, "武力 7" and "智力 8", and these replace the rows
    // that were there.
    EXPECT_TRUE(seesAll({"武力 7", "智力 8", "剑客"}));
    EXPECT_FALSE(player.sees("生命 640"));
}

TEST_F(Roles, WingsGoOnByTheirTipWhichTurnsToTheirPage) {
    openRoleWindow();
    tapAndWait(bagCell(kWingsPlace));
    EXPECT_TRUE(player.looksLike("roles_wings_tip"));
    tapAndWait("装备");
    EXPECT_EQ(wornType(kWingsPosition, kHero), kCraneWings);
    EXPECT_TRUE(player.sees("羽翼幻化"));
    EXPECT_TRUE(player.looksLike("roles_wings"));

    // The path leads to the wings that are worn, on the page that has just opened. They are taken
    // off so that the partner can wear the same pair.
    tapAndWait(player.placeOfWidget("2011-9999-5002-1-0-1-2-4-1"));
    tapAndWait("卸下");
    player.tapWidget("2011-9999-5002-5002");
    wait(1);
    tapAndWait(bagCell(kWingsPlace));
    tapAndWait("装备");
    EXPECT_EQ(wornType(kWingsPosition, kPartner), kCraneWings);

    // Going to another tab and back must not reset the choice to the hero.
    tapAndWait(tab(1));
    EXPECT_TRUE(player.sees("修习"));
    tapAndWait(tab(0));
    wait(1);
    EXPECT_FALSE(player.sees("修习"));
    EXPECT_TRUE(player.sees("60/150")) << "the partner is still the one who is shown";
}

TEST_F(Roles, TheHeroKeepsHisWingsWhenOthersAreWornOrRefused) {
    // The steward's delivery ends in a question, and the answer decides whether the hero puts the
    // new wings on.
    const auto answerSteward = [&](const char* answer) {
        player.askSteward({"出行", "寄一副羽翼来"});
        player.tapWidget("5918-5928-100");
        player.waitFor("羽翼送到了");
        tapAndWait(answer);
    };
    const auto wearWingsAs = [&](const char* role) {
        openRoleWindow();
        player.tap(role);
        wait(1);
        tapAndWait(bagCell(kWingsPlace));
        tapAndWait("装备");
        tapAndWait(at(462, 302));
        wait(1);
    };
    answerSteward("确定");
    wearWingsAs("小桃");
    EXPECT_NE(Hero::getSingleton()->getWingsAnimation(), nullptr) << "his are borrowed";
    // The partner wears the pair from the bag, so the hero needs another of his own.
    giveItem(player.session(), kCraneWings);
    wearWingsAs("Arin");
    // Refusing the new pair must leave the wings he already wears in place.
    answerSteward("取消");
    EXPECT_NE(Hero::getSingleton()->getWingsAnimation(), nullptr) << "he wears his own";
}

TEST_F(Roles, WithoutAFantasyTheWingsPageLeadsToTheShop) {
    player.script("function wingsShop_onClickShowWingsShop() visits = (visits or 0) + 1 end");
    const std::string place = "2011-9999-5002-1-0-1-6-100";
    // Sets the hero's wings fantasy, where 0 means none, and refreshes the page so that the change
    // is visible at once.
    const auto imagine = [&](unsigned wings) {
        player.receive(makeMessage(
            _MSG_USERATTRIB, UserAttributes{.id = kHero, .numbers = {{USERATTRIB_WINGS_FASHION, wings}}}));
        static_cast<RoleAndBagNode*>(panel())->refreshRoleBaseInfo();
    };
    open("羽翼", kRoleWindow);
    EXPECT_EQ(findWidget(runningUINode(), place.c_str())->getChildren()->count(), 3)
        << "the layout's own image stays below the button and the text";
    tapAndWait(player.placeOfWidget(place + "-909"));
    imagine(kCraneWings);
    EXPECT_FALSE(player.seesWidget(place + "-909") || player.seesWidget(place + "-998"));
    imagine(0);
    EXPECT_TRUE(player.seesWidget(place + "-998"));
    tapAndWait(player.placeOfWidget(place + "-999"));
    // Two taps lead to the shop, one on the widget 909 and one on 999, and each adds one to the
    // counter.
    EXPECT_EQ(player.script("return visits"), "2");
}

TEST_F(Roles, TabsAreToldApartByTheirPagesAndNotByTheirPlaces) {
    // Taking away one unlock and adding two moves the tabs: place 2 now belongs to the military
    // aid and place 3 to the treasure. Code that went by fixed places would open the wrong page.
    player.receive(makeMessage(USERINFO_DEL_UNLOCK, std::uint16_t{80}));
    player.receive(
        makeMessage(USERINFO_UNLOCK, std::uint8_t{2}, Unlock_Msg{.usType = 146}, Unlock_Msg{.usType = 147}));
    // The scripts record the last call in one global, so the test sees both that the treasure page
    // was shown and that leaving its tab hid it.
    player.script(
        "function RoleInfoTreasure_showWindow() treasure = 'shown' end "
        "function RoleInfoTreasure_hide() treasure = 'hidden' end "
        "function MilitaryAid_showWindow() end");
    open("羽翼", kRoleWindow);
    EXPECT_TRUE(player.sees("0/1000")) << "without a wings page, the first one opens";
    tapAndWait(tab(3));
    EXPECT_EQ(player.script("return treasure"), "shown");
    tapAndWait(tab(0));
    EXPECT_EQ(player.script("return treasure"), "hidden");

    tapAndWait(tab(2));
    tapAndWait(at(170, 28));
    EXPECT_TRUE(player.sees("生命 6000")) << "the military aid's tab leaves the role page working";
}

TEST_F(Roles, ASkillIsUpgradedForHonour) {
    open("技能", kSkillWindow);
    EXPECT_TRUE(player.looksLike("roles_skills"));
    VLEngine::VLNode* icon = findWidget(runningUINode(), "4019-1-0-0-911-1");
    // An extra child with a tag of its own stands for whatever else hangs on the icon. It must
    // survive the upgrade, which leaves two children.
    icon->addChild(VLEngine::VLNode::node(), 0, 7);
    tapAndWait(player.placeOfWidget("4019-1-0-0-911-4"));
    EXPECT_TRUE(seesAll({"等级 2", "800"}));
    EXPECT_EQ(Hero::getSingleton()->getHeroInfo()->nSkillAtk, 510);
    EXPECT_EQ(icon->getChildren()->count(), 2) << "only the skill's image is replaced";
    forgetSent();
    // The first upgrade's request was forgotten just before, so any message found now would come
    // from this tap, which must send none.
    tapAndWait(player.placeOfWidget("4019-1-0-5-911-4"));
    EXPECT_THAT(sent(_MSG_MAGICINFO), testing::IsEmpty());
    player.drag(at(420, 160), at(60, 160));
    wait(1);
    tapAndWait(player.placeOfWidget("4019-1-1-1-911-1"));
    EXPECT_TRUE(seesAll({"固守", "技攻+10"}));

    // Numbers below 100'000 are written out. From there on they are shortened by 万 and 亿, and the
    // rest is cut: 123'456'789 is 1 times 亿 and 2345 times 万, and 6789 is dropped.
    for (const auto& [honour, text] :
         {std::pair{99'999U, "99999"}, {100'000U, "10万"}, {123'456'789U, "1亿2345万"}}) {
        player.receive(makeMessage(
            _MSG_USERATTRIB, UserAttributes{.id = kHero, .numbers = {{USERATTRIB_BATTLE_HONOR, honour}}}));
        EXPECT_TRUE(seesAll({text}));
    }
}

TEST_F(Roles, OnlineTrainingCountsUpUntilItsWindowCloses) {
    player.askSteward({"修行", "打坐"});
    player.waitFor("24经验");
    wait(0.3F);
    EXPECT_TRUE(player.sees("12经验")) << "the gain rises over the hero";
    EXPECT_TRUE(player.looksLike("roles_online_training"));
    player.tap(at(100, 200));
    // Progress that was on its way opens the window once more, until the server's stop.
    player.receive(makeMessage(OnlineTraining::Progress, OnlineTrainingProgress{.secondsLeft = 590}));
    player.receive(makeMessage(OnlineTraining::Stop));
    player.waitFor("共得24经验");
    // The hero's experience has to agree with the total in the closing text, and the late progress
    // must not have added to it.
    EXPECT_EQ(Hero::getSingleton()->getHeroInfo()->dwExp, 24U);
    EXPECT_FALSE(player.seesWidget("1014"));
}

TEST_F(Roles, ARuneShowsInItsSlotAtOnce) {
    ControllerFactory::pushControllerByTag(kRuneWindow);
    player.waitForWindow(kRuneWindow);
    carry(player.placeOfWidget("2030-2032-2032-1-0-0"), at(38, 221));
    EXPECT_EQ(wornType(72, kHero), kRune);
    EXPECT_TRUE(player.looksLike("roles_runes"));
    tapAndWait(at(38, 156));
    tapAndWait("卸下");
    // A rune that is taken off returns to the place it came from.
    EXPECT_EQ(typeAt(kFirstRunePlace), kRune);
}

TEST_F(Roles, ARecruitWhoJoinsLeavesTheList) {
    auto* window = static_cast<PartnerRecruitingController*>(ControllerFactory::pushControllerByTag(1008));
    const auto recruit = [](unsigned id, const char* name, RecruitState state, int face) {
        return __PartnerInfo__{id,   name,    "剑士", 10, state, "*5擅长：突袭", "*6需要声望 200",
                               face, id == 2, 0};
    };
    RecruitList list{.recruits = {recruit(2, "阿云", RecruitState::MayJoin, 111010),
                                  recruit(3, "阿岳", RecruitState::MayReturn, 121010),
                                  recruit(4, "阿兰", RecruitState::Unavailable, 141010),
                                  recruit(5, "阿川", RecruitState::MayJoin, 151010)}};
    // The list is handed straight to the controller. It has to be saved before the refresh, which
    // builds the rows from it.
    auto message = makeMessage(_MSG_EUDEMONINFO, list);
    window->saveData(message);
    window->refreshPartnerList();
    player.waitForWindow(1008);
    EXPECT_TRUE(player.looksLike("roles_recruiting"));

    acceptSilently(_MSG_EUDEMONINFO);
    forgetSent();
    tapAndWait("归队");
    // The request names recruit 3, the one of the four who may return.
    EXPECT_EQ(takeSent(_MSG_EUDEMONINFO), hex("3b00 03000000"));
    player.drag(at(440, 160), at(40, 160));
    wait(1);
    tapAndWait(at(91, 64));
    EXPECT_EQ(takeSent(_MSG_EUDEMONINFO), hex("3100 05000000 0200 03 00 00"));
    // The newcomer is matched to recruit 5 by idType. Its nID is a role's id and equals none of
    // the ids in the list.
    player.receive(makeMessage(PartnerCommand::Add, _Parter_Data{.nID = 2'000'009, .idType = 5}));
    wait(1);
    EXPECT_FALSE(player.sees("阿川"));
    EXPECT_TRUE(seesAll({"阿云", "伙伴: 2/"}));
}

TEST_F(Roles, TrainingRollsValuesThatThePlayerKeeps) {
    openRoleWindow();
    acceptSilently(_MSG_EUDEMONINFO);
    auto* training = RoleAttributeUpNode::newRoleAttributeUpNode();
    // The role pages are hidden to make room, because the training node is added by hand to the
    // same panel.
    static_cast<RoleAndBagNode*>(panel())->setRolePagesVisible(false);
    setNodePostion(training, {60, 6});
    panel()->addChild(training);
    training->showAttrInfo(kHero);
    player.receive(makeMessage(
        PartnerCommand::TrainingInfo,
        TrainingOffer{kHero, {10, 20, 30, 40}, {{1, 0, 500}, {0, 1, 2}, {2, 3, 20}, {1, 5, 77}}, 0}));
    EXPECT_TRUE(seesAll({"500铜钱", "20元宝"}));
    tapAndWait("20元宝");
    forgetSent();
    tapAndWait(player.placeOfWidget("2011-9999-1009-1009-25"));
    // 41420f00 is 1'000'001, the hero's id.
    EXPECT_EQ(takeSent(_MSG_EUDEMONINFO), hex("3400 41420f00 03"));

    player.receive(makeMessage(PartnerCommand::Train, TrainingResult{kHero, {9, 20, 35, 41}, 0}));
    // The rolled values are compared with the offer's 10, 20, 30 and 40: 9 is a loss and turns
    // red, 35 is a gain and turns green.
    EXPECT_EQ(findWidget(training, "1009-31")->getColor(), Palette::red());
    EXPECT_EQ(findWidget(training, "1009-35")->getColor(), Palette::green());
    EXPECT_TRUE(player.looksLike("roles_training"));
    tapAndWait("保留");
    EXPECT_EQ(takeSent(_MSG_EUDEMONINFO), hex("3500 41420f00"));
    // Asking to keep the values changes nothing yet. The new 35 shows only when the server's
    // SaveTraining message arrives.
    EXPECT_FALSE(player.sees("+35"));
    player.receive(makeMessage(PartnerCommand::SaveTraining, TrainingResult{kHero, {9, 20, 35, 41}, 0}));
    EXPECT_TRUE(player.sees("+35"));
}

TEST_F(Roles, MedicinesFillTheirRows) {
    openRoleWindow();
    acceptSilently(_MSG_MAGICINFO);
    auto* medicines = RoleMedicationNode::newRoleMedicationNode();
    setNodePostion(medicines, {474, 6});
    panel()->addChild(medicines);
    player.receive(makeMessage(
        MSG_IMMORTALITY_QUERY,
        MedicineList{.role = kHero,
                     .medicines = {{1, 0, 5, 5, 1, "一品", 1511}, {2, 0, 2, 5, 1, "二品丹药", 1511}}}));
    EXPECT_EQ(findWidget<VLEngine::VLListBox>(medicines, "4021-1-101-1")->itemCount(), 2U);
    // The rows build their names from the grade and the kind instead of using the texts 一品 and
    // 二品丹药 from the records.
    EXPECT_TRUE(seesAll({"1品武力丹 5/5", "2品武力丹 2/5"}));
    EXPECT_TRUE(player.looksLike("roles_medicines"));
    forgetSent();
    tapAndWait("服用");
    // The request is for grade 2, as all five of grade 1 have been taken.
    EXPECT_EQ(takeSent(_MSG_MAGICINFO), hex("2200 41420f00 00 02"));
    tapAndWait("体魄丹");
    EXPECT_EQ(takeSent(_MSG_MAGICINFO), hex("2100 41420f00 02"));
}

}  // namespace
