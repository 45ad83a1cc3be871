/*
 * Checks the figures on the town map: how look numbers are decoded, where titles and the layers of
 * mount, wings and weapon go, and what the server's messages change in hero, players and partners.
 * Most tests put a message together, pass it to receive() and read the figure back in C++. Where
 * scripts see the same data, a piece of Lua holds on to an object and tests what it reads later,
 * also after the object's end.
 */
#include "DesignUnits.h"
#include "MapObjects/LookfaceParser.h"
#include "MapObjects/Titles.h"
#include "MapObjects/VLLookfaceParser.h"
#include "Protocol/PartnerCommands.h"
#include "Protocol/UserAttribute.h"
#include "Protocol/UserInfoCommands.h"
#include "VLLabel.h"
#include "support/Bytes.h"
#include "town/TownTest.h"

#include <fmt/format.h>

namespace {

using namespace VLEngine;
using engine::Point;
using testing::ElementsAre;

class Figures : public test::TownTest {
protected:
    // Sends a single attribute the way the server does; the id decides whether it is meant for the
    // hero or another player.
    static void change(int id, UserAttribute attribute, std::uint32_t value) {
        receive(makeMessage(
            _MSG_USERATTRIB,
            UserAttributes{.id = id, .numbers = {{static_cast<std::uint32_t>(attribute), value}}}));
    }
    // The layout of titles depends on sizes, so an empty node with a size will do for a title.
    static VLNode* box(float width, float height) {
        VLNode* node = VLNode::node();
        node->setContentSize({width, height});
        return node;
    }
    // The tags of the titles in the order of the children, so a comparison with ElementsAre checks
    // that order too.
    static std::vector<int> slotsOf(const MapObject& figure) {
        std::vector<int> slots;
        for (const auto& title : *figure.getTitleNode()->getChildren())
            slots.push_back(static_cast<engine::Node&>(*title).getTag());
        return slots;
    }
    // One look or effect with its entries.
    void writeList(const char* file, int id,
                   std::initializer_list<std::pair<const char*, const char*>> entries) {
        // Goes into the stage's own resource folder. A test calls this before it lets the parser
        // read the list.
        std::string text;
        for (const auto& [key, value] : entries)
            text += fmt::format("<key>{}</key><string>{}</string>", key, value);
        stage.folder().write(
            fmt::format("common/ani/dat/{}.plist", file),
            fmt::format("<plist><dict><key>{}</key><dict>{}</dict></dict></plist>", id, text));
    }
};

TEST_F(Figures, LooksAreDecodedByTheirKind) {
    // In the first three rows, sex, profession and race agree with the first, fourth and last
    // digit: 222245 gives 2, 2 and 5. With a leading 7 the first four digits are the group, with a
    // leading 8 the whole number is, and 312345 leaves everything zero.
    const struct {
        int look;
        bool alternative;
        std::array<int, 5> expected;  // sex, profession, race, group, index
    } cases[] = {{112345, false, {1, 3, 5, 101000, 0}}, {122245, false, {1, 2, 5, 101000, 2}},
                 {222245, true, {2, 2, 5, 102000, 0}},  {712345, false, {0, 0, 0, 7123, 0}},
                 {812345, false, {0, 0, 0, 812345, 0}}, {312345, false, {}}};
    for (const auto& [number, alternative, expected] : cases) {
        const LookfaceObject& look = *LookfaceParser::getSingleton()->parser(number, alternative);
        EXPECT_EQ((std::array<int, 5>{look.getRoleSex(), look.getRoleProfession(), look.getRoleRace(),
                                      look.getAnimationGroupId(), look.getAnimationIndex()}),
                  expected)
            << number;
    }
}

TEST_F(Figures, TheTwoListsNameFileAndAnimationInOppositeOrders) {
    // Group 77 with the animations 88 and 10. The first list has to name the former as "77_88",
    // group first, the second as "88_77", animation first.
    addAnimations(77, {88, 10});
    writeList("VLLookface", 5, {{"101", "77_88"}, {"102", "1_2"}});
    writeList("LookFace", 5, {{"0", "88_77"}});
    VLLookfaceParser& actions = *VLLookfaceParser::getSingleton();
    LookfaceParser& looks = *LookfaceParser::getSingleton();
    actions.preLoadLookfaceDict();
    looks.getLookFaceDict();

    EXPECT_EQ(actions.getAnimationByLookfaceAndIndex(5, dirAction_Stand)->getGroupId(), 77);
    // The test adds no animation for moving. The lookup has to answer with one of group 1100
    // instead of null, while the id lookup says 0.
    EXPECT_EQ(actions.getAnimationByLookfaceAndIndex(5, dirAction_Move)->getGroupId(), 1100);
    EXPECT_EQ(actions.getAnimationIdByLookfaceAndIndex(5, dirAction_Move), 0);
    EXPECT_EQ(looks.getAnimationByLookFaceAndIndex(5)->getIdInGroup(), 88);
    // The list has no entry 7701. The result fits a split into group 77 and index 1, where
    // animation 10 stands.
    EXPECT_EQ(looks.getAnimationByLookFaceAndIndex(7701)->getIdInGroup(), 10);
    EXPECT_EQ(looks.getAnimationByLookFaceAndIndex(6, 0, false), nullptr);
}

TEST_F(Figures, EffectsHaveSettingsAndDefaults) {
    // Two values are less plain than they look: an isChangeDir of "2" counts as no, and the scale
    // "1.5_2" is split at the underscore into 1.5 for x and 2 for y. Effect 9 is left out of the
    // list, so that the script can ask about one without an entry.
    writeList("specialAniCfg", 8,
              {{"offset", "12050030"}, {"FPS", ""}, {"isChangeDir", "2"}, {"960scacle", "1.5_2"}});
    run(R"(local looks = LookfaceParser:getSingleton()
           looks:getAniOffserDict()
           local offset, scale = looks:getOffSetPoint(8), looks:getEffectScaleValue(8)
           assert(offset.x == 100 and offset.y == -60 and scale.x == 1.5 and scale.y == 2)
           assert(looks:getEffectFPS(8) == 20 and not looks:isNeedChangeDir(8))
           assert(looks:isNeedScale(8) and not looks:isNeedScale(9)))");
    EXPECT_EQ(LookfaceParser::getSingleton()->getEffectScaleType(8), 1);
}

TEST_F(Figures, ACopyLivesWhileAScriptHoldsIt) {
    // The copy is added to no node, so the global `copy` has to keep it alive through the three
    // frames that follow.
    run("copy = MapObject:newMapObject(1):copyWithZone(nil)");
    stage.wait(0.05F);
    run("assert(tolua.cast(copy, 'MapObject'):getGroupId() == 0)");
}

TEST_F(Figures, TitlesStackAndStandBesideEachOther) {
    MapObject* figure = MapObject::newMapObject(1);
    for (const int slot : {kNameTitle, kMarkTitle, kTribeTitle, kVipTitle, kTribeFlagTitle, kPhotoTitle})
        figure->setTitle(box(40, 20), slot);
    figure->setTitle(box(10, 10), kWizardTitle);
    figure->setTitlePos(kWizardTitle, {-5, 3});
    // Takes 32 off x, so that the expected values read as offsets from a common column.
    const auto placeOf = [&](int slot) {
        return figure->getTitleNode()->getChildByTag(slot)->getPosition() - Point{32, 0};
    };

    // The boxes are 20 high and the rows 29 apart, so the mark is at 29 and the tribe at 58. Badge
    // and flag stand 20 to the left, at heights 0 and 58.
    EXPECT_EQ(placeOf(kMarkTitle), (Point{0, 29}));
    EXPECT_EQ(placeOf(kTribeTitle), (Point{0, 58}));
    EXPECT_EQ(placeOf(kVipTitle), (Point{-20, 0}));
    EXPECT_EQ(placeOf(kTribeFlagTitle), (Point{-20, 58}));
    EXPECT_EQ(placeOf(kPhotoTitle), (Point{0, 98}));
    // The offset given to setTitlePos() comes out doubled: {-5, 3} becomes {-10, 6}.
    EXPECT_EQ(placeOf(kWizardTitle), (Point{-10, 6}));

    // Without the mark, the tribe would come down from 58 to 29. The sworn title at 12 takes its
    // place below it and lifts it by 16 to 45.
    figure->removeTitle(kMarkTitle);
    figure->setTitle(box(40, 20), kSwornTitle);
    EXPECT_EQ(placeOf(kSwornTitle), (Point{0, 12}));
    EXPECT_EQ(placeOf(kTribeTitle), (Point{0, 29 + 16}));
}

TEST_F(Figures, TheHerosTitlePhotoStaysWhenTheNextOneIsMissing) {
    constexpr int kPhoto = 10'000'001;
    addAnimations(kPhoto, {kPhoto});
    // The test adds no animation for 77. A photo that cannot be shown must not take away the one
    // before it; that is left to the value 0 below.
    for (const int photo : {kPhoto, 77}) {
        change(kHeroId, USERATTRIB_TITLE_PHOTO, static_cast<unsigned>(photo));
        EXPECT_THAT(slotsOf(hero()), testing::Contains(kPhotoTitle)) << photo;
    }
    change(kHeroId, USERATTRIB_TITLE_PHOTO, 0);
    EXPECT_THAT(slotsOf(hero()), testing::Not(testing::Contains(kPhotoTitle)));
}

TEST_F(Figures, RisingTitlesAllDisappearAlsoWhenTheirTagsRunOut) {
    // Added without a frame in between, so they rise together. After 33 frames the one with tag
    // 2050 has come to 100, and after 45 they must be gone, with the name as the one title left.
    for (int i = 0; i < 53; ++i) hero().addMoveTitle(box(10, 10));
    stage.wait(0.55F);
    EXPECT_EQ(hero().getTitleNode()->getChildByTag(2050)->getPosition().y, 100);
    stage.wait(0.2F);
    EXPECT_THAT(slotsOf(hero()), ElementsAre(kNameTitle));
}

TEST_F(Figures, APlayersRecordDecidesHisTitles) {
    __SRV_PLAYER_INFO__ info = playerAt(2'000'000, 6, 6);
    info.dwHonorPhoto = 801;
    info.dwVipLevel = info.ucSynWarRank = info.ucCrossServerRank = 1;
    info.nTitlePhoto = 1201;
    info.szTribeName = "江东";
    // Nine characters, of which the title shows seven. The cut has to count characters and not
    // bytes, as each of these takes three in UTF-8.
    info.szSwornTitle = "一二三四五六七八九";
    receive(makeMessage(_MSG_PLAYER, info));
    const Player& player = *map().getPlayer(2'000'000);
    EXPECT_THAT(slotsOf(player), ElementsAre(1, 3, 4, 5, 6, 7, 9, 10));
    engine::Node* sworn = player.getTitleNode()->getChildByTag(kSwornTitle)->getChildByTag(kSwornLabelTag);
    EXPECT_STREQ(static_cast<VLLabel*>(sworn)->getText(), "一二三四五六七");

    GameCommonMsgRecive::getSingleton()->setMapInfo({.mapId = 1'080'500, .kind = MAPTYPE_BATTLE_DISABLE});
    // A record without the extras set above, for a player who is already there. The same Player
    // object has to be updated, since `player` still refers to it, and the titles of the first
    // record must go.
    receive(makeMessage(_MSG_PLAYER, playerAt(2'000'000, 6, 6)));
    EXPECT_THAT(slotsOf(player), ElementsAre(kNameTitle, kServerTitle));

    // 901 has a name of its own instead of a number, and 7 leaves the bare suffix.
    for (const auto& [server, text] :
         {std::pair{9100, "99区"}, {5100, "100区"}, {901, "测试区"}, {612, "新112区"}, {7, "区"}})
        EXPECT_STREQ(static_cast<VLLabel*>(serverTitle(server))->getText(), text);
}

TEST_F(Figures, MountWingsAndWeaponWalkAndTurnWithTheirRider) {
    // In these groups the first animation is the one expected while the hero stands and the second
    // while he walks: 301 and 302 for the mount.
    addAnimations(30, {301, 302});
    addAnimations(40, {40, 41});
    addAnimations(50, {5001, 5002});
    change(kHeroId, USERATTRIB_WINGS, 40);
    change(kHeroId, USERATTRIB_HORSE, 30);
    // One number for each layer, in the order mount, wings, weapon: 0 when it is missing and
    // negative when it is mirrored, so -302 is animation 302 facing the other way.
    const auto layers = [] {
        std::vector<int> ids;
        for (const auto* layer :
             {hero().getHorseAnimation(), hero().getWingsAnimation(), hero().getSuperWeaponAnimation()})
            ids.push_back(!layer                    ? 0
                          : layer->getTransMirror() ? -layer->getIdInGroup()
                                                    : layer->getIdInGroup());
        return ids;
    };
    EXPECT_THAT(layers(), ElementsAre(301, 40, 0));
    // The same wings once more, now that he rides: setting them must not put them back where they
    // are on foot.
    change(kHeroId, USERATTRIB_WINGS, 40);
    EXPECT_LT(hero().getWingsAnimation()->getPosition().y, hero().getPosition().y)
        << "wings are up in the saddle";

    // The walk turns the figure round. The weapon is put on only after the start and has to join
    // the others at once, walking and mirrored like them.
    hero().moveToPoint(pointOfCell(1, 15));
    change(kHeroId, USERATTRIB_SUPER_WEAPON, 50);
    EXPECT_THAT(layers(), ElementsAre(-302, -41, -5002));
    // Long enough to arrive. The layers go back to their standing animations but keep the
    // direction of the walk.
    stage.wait(3);
    EXPECT_THAT(layers(), ElementsAre(-301, -40, -5001));
    change(kHeroId, USERATTRIB_SUPER_WEAPON, 0);
    EXPECT_THAT(layers(), ElementsAre(-301, -40, 0));
    change(kHeroId, USERATTRIB_SUPER_WEAPON, 50);
    // Getting off takes the weapon's layer away although its own attribute has not changed; the
    // wings stay.
    change(kHeroId, USERATTRIB_HORSE, 0);
    EXPECT_THAT(layers(), ElementsAre(0, -40, 0));
}

TEST_F(Figures, APlayersSuperWeaponGoesWithHisMountAlsoWhenHisRecordComesAgain) {
    addAnimations(30, {301});
    addAnimations(50, {5001});
    __SRV_PLAYER_INFO__ info = playerAt(2'000'000, 6, 6);
    info.nEliteWeaponsLookFace = 50;
    // Both records carry the weapon and differ in the mount alone. The second one updates a player
    // who is already on the map, which must remove the layer as well.
    for (const int horse : {30, 0}) {
        info.idHorsePhoto = horse;
        receive(makeMessage(_MSG_PLAYER, info));
        EXPECT_EQ(map().getPlayer(2'000'000)->getSuperWeaponAnimation() != nullptr, horse > 0);
    }
}

TEST(MountBudget, RefusesWhoTakesTheLastPlaceButNotWhoBringsNothingNew) {
    MountBudget budget(3);
    // The rows build on each other. Mount 5 and wings 7 take two of the three places, and mount 9
    // takes the last, which already counts as full. Then 9 with 7 brings nothing new and passes,
    // while wings 8 are new and are refused. Zeros stand for having neither and pass too. So
    // isFull() speaks of the latest count(), not of the budget as a whole.
    for (const auto& [horse, wings, isFull] :
         {std::tuple{5, 7U, false}, {9, 0U, true}, {9, 7U, false}, {5, 8U, true}, {0, 0U, false}}) {
        budget.count(horse, wings);
        EXPECT_EQ(budget.isFull(), isFull) << horse << ' ' << wings;
    }
}

TEST_F(Figures, AttributesAreCutToTheirFieldAndScriptsSeeTheOldValueFirst) {
    listenFor(
        {"refreshCurrencyInfo", "BattleStrengthen_saveCurPrestige", "BattleStrengthen_getNumberAction"});
    // The game calls this function when experience changes. It notes what the script sees at that
    // moment, which has to be the value before the change: 30 when 50 arrives.
    run("info = Hero:getSingleton():getHeroInfo(); function MainInterface_DirExperienceBar() old = "
        "info.dwExp end");
    receive(makeMessage(USERINFO_HERO, heroRecord()));
    change(kHeroId, USERATTRIB_EXP, 30);
    change(kHeroId, USERATTRIB_EXP, 50);
    // The hero's level is kept in eight bits, so 300 comes out as 300 - 256 = 44.
    change(kHeroId, USERATTRIB_LEV, 300);
    run("assert(old == 30 and info.dwExp == 50 and info.ucLevel == 44)");

    // calls() starts afresh after each reading, so the second comparison covers the second change
    // alone. The call for the number's animation is missing the first time and comes between the
    // other two the second time.
    change(kHeroId, USERATTRIB_PRESTIGE, 5);
    EXPECT_EQ(calls(), "BattleStrengthen_saveCurPrestige refreshCurrencyInfo ");
    change(kHeroId, USERATTRIB_PRESTIGE, 6);
    EXPECT_EQ(calls(),
              "BattleStrengthen_saveCurPrestige BattleStrengthen_getNumberAction refreshCurrencyInfo ");

    receive(makeMessage(_MSG_PLAYER, playerAt(2'000'000, 6, 6)));
    // The level of another player has a wider field and stays 300. His money, and that of an id
    // nobody on the map has, must not end up with the hero.
    change(2'000'000, USERATTRIB_LEV, 300);
    change(2'000'000, USERATTRIB_MONEY, 1);
    change(2'000'001, USERATTRIB_MONEY, 1);
    EXPECT_EQ(map().getPlayer(2'000'000)->getPlayerInfo()->usLevel, 300);
    EXPECT_EQ(hero().getMoney(), 0U);
}

TEST_F(Figures, ANewLevelChangesTheColourOfTheNameAndTheBadgeGoesWithTheVip) {
    receive(makeMessage(_MSG_PLAYER, playerAt(2'000'000, 6, 6)));
    for (const Player* figure : {map().getPlayer(2'000'000), static_cast<Player*>(&hero())}) {
        change(figure->getID(), USERATTRIB_LEV, 80);
        const auto* name = static_cast<VLLabel*>(figure->getTitleNode()->getChildByTag(kNameTitle));
        // Both figures take their colour from the same rule. The comparison with level 1 makes
        // sure that the colour depends on the level at all.
        EXPECT_EQ(name->getColor(), hero().getNameColor(80));
        EXPECT_NE(name->getColor(), hero().getNameColor(1));
    }
    for (const int level : {1, 0}) {
        change(kHeroId, USERATTRIB_VIP_LEVEL, level);
        EXPECT_EQ(hero().getTitleNode()->getChildByTag(kVipTitle) != nullptr, level > 0);
    }
    change(kHeroId, USERATTRIB_VIP_LEVEL, 1);
    // The repeated record has no VIP level, so the badge set just before has to go with it.
    receive(makeMessage(USERINFO_HERO, heroRecord()));
    EXPECT_EQ(hero().getTitleNode()->getChildByTag(kVipTitle), nullptr) << "his record comes again";
}

TEST_F(Figures, TextAttributesChangeTheTitlesOfHeroAndPlayer) {
    receive(makeMessage(_MSG_PLAYER, playerAt(2'000'000, 6, 6)));
    for (const Player* figure : {map().getPlayer(2'000'000), static_cast<Player*>(&hero())}) {
        UserAttributes change{.kind = UserAttributes::Kind::Texts,
                              .id = figure->getID(),
                              .texts = {{USERATTRIB_TRIBE_NAME, "Wu"}, {USERATTRIB_SWORN_TITLE, "Peach"}}};
        receive(makeMessage(_MSG_USERATTRIB, change));
        EXPECT_THAT(slotsOf(*figure), ElementsAre(kNameTitle, kTribeTitle, kSwornTitle));

        // A single space means no title. The tribe is not mentioned in this message and must stay
        // as it is.
        change.texts = {{USERATTRIB_SWORN_TITLE, " "}};
        receive(makeMessage(_MSG_USERATTRIB, change));
        EXPECT_THAT(slotsOf(*figure), ElementsAre(kNameTitle, kTribeTitle));
    }
}

TEST_F(Figures, PurgingTheHeroTwiceLeavesTheMapItsFigure) {
    // A weak reference does not keep the hero alive, so it shows whether the map still does.
    const engine::Weak<Hero> old = &hero();
    // The second purge finds the singleton already given up. It must not release the figure once
    // more, as that reference belongs to the map.
    run("info = Hero:getSingleton():getHeroInfo(); Hero:purgeSingleton(); Hero:purgeSingleton()");
    stage.wait(1.5F);
    EXPECT_TRUE(old);
    // Asking again gives a new, empty hero, while the old figure stays on the map until
    // clearData(). After that `info` has lost its owner, and reading it must be an error in the
    // script.
    run("assert(Hero:getSingleton():getID() == -1 and Hero:getSingleton():getHorsePhotoId() == 0)");
    map().clearData();
    stage.wait(0.1F);
    EXPECT_NE(errorOf("return info.nID"), "");
}

TEST_F(Figures, PartnersAreSortedChangedAndRemoved) {
    // Six are sent, yet the sorted list below has five; number 6 is not among them.
    for (const auto& [id, level, type] : {std::tuple<int, std::uint16_t, unsigned>{1, 30, 1},
                                          {2, 45, 2},
                                          {3, 30, 3},
                                          {4, 1, 4},
                                          {5, 1, 5},
                                          {6, 99, 5}})
        receive(makeMessage(PartnerCommand::Add, _Parter_Data{.nID = id, .usLevel = level, .idType = type}));
    receive(makeMessage(USERINFO_FORMATION, 4, 0, 0, 0, 0));
    // The expected order shows the rules one by one: 4 stands in the formation, 5 has the sort
    // position 100, 2 has the higher level with 45, and of the two with level 30 number 3 comes
    // before number 1.
    run("fifth = Hero:getSingleton():getPartner(5); fifth:setSortPos(100); "
        "Hero:getSingleton():sortPartnerData()");
    std::vector<int> order;
    for (const _Parter_Data& partner : hero().getPartnerData()) order.push_back(partner.nID);
    EXPECT_THAT(order, ElementsAre(4, 5, 2, 3, 1));

    // Partner 5, one attribute, number 4, value 0x11170 = 70000. The level field has 16 bits, so
    // 70000 - 65536 = 4464 is left.
    receive(test::messageFromHex(_MSG_EUDEMONATTRIB, "05000000 01000000 04000000 70110100"));
    run("assert(fifth.usLevel == 4464) fifth.dwHpGrowUp = -1 assert(fifth.dwHpGrowUp == 0)");
    // Takes partner 5 away. Positions count from 0, so with four left nobody is at 4, and the
    // script's `fifth` must fail instead of reading what is gone.
    receive(test::messageFromHex(_MSG_EUDEMON, "0100 05000000"));
    EXPECT_EQ(hero().getPartnerWithPos(4), nullptr);
    EXPECT_NE(errorOf("return fifth.usLevel"), "");
}

}  // namespace
