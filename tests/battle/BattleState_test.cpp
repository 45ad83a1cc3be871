/*
 * Tests how the fighters of a battle come from the server's messages, and what the kind of map,
 * the blocks and the course of the fight make of them. Most tests use a fixture on top of
 * BattleBench: they enter a map or begin to load one, add records or send monsters, and then check
 * the fighters, the HUD and the battle's state. Monsters can also come in two steps, a type first
 * and then places that refer to it. Tests with many kinds of map turn the answers into a string of
 * letters, so that a failure shows at a glance which answers differ.
 */
#include "Battle/Actions/ActionTrees.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBCollisionDetection.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/BossBar.h"
#include "Data/LanguageTextParser.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "control/Widgets.h"
#include "engine/Director.h"
#include "support/BattleBench.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

// Sends monsters as the server does. Both helpers use the type 401'005, so sendType() has to come
// before the places that are to become fighters.
class BattleRoster : public test::BattleBench {
protected:
    // The life of 700 differs from the 900 that the tests give the type, which tells current from
    // greatest life. The idSync is the id plus 100, and life messages refer to that one.
    static __ST_MONSTERINFO__ placed(unsigned id, std::uint8_t relief = 0) {
        return {.idRole = id,
                .idType = 401'005,
                .usPosX = 14,
                .usPosY = 17,
                .nCurrLife = 700,
                .idSync = id + 100,
                .ucReliefTroop = relief};
    }
    static void sendType(int life, std::uint8_t bossType = kNoBoss) {
        std::vector<__ST_MONSTERTYPEINFO__> types(1);
        // Copies the usual monster's traits first, so that the values set below win where both
        // have the field.
        static_cast<FighterTraits&>(types[0]) = monsterRecord();
        types[0].ucBossType = bossType;
        types[0].idType = 401'005;
        types[0].nMaxLife = life;
        receive(makeMessage(MonsterCommand::Types, counted<std::uint8_t>(types)));
    }
    static void sendPlaces(MonsterCommand command, const std::vector<__ST_MONSTERINFO__>& places) {
        receive(makeMessage(command, counted<std::uint8_t>(places)));
    }
};

TEST_F(BattleRoster, EachKindOfMapAnswersTheQuestionsAboutIt) {
    // Single, by Hand, Aid, hand and aid (X), shadoW, Result, special Magic
    const struct {
        std::uint32_t kind;
        // With kind 0 the template id decides. The first id of the city guard gives "SRM", and the
        // one just past its last gives "M", like a plain map.
        std::uint32_t templateId;
        const char* answers;
    } kCases[] = {{0, 1, "M"},
                  {MAPTYPE_TEAM_3V3, 1, "HAXM"},
                  {MAPTYPE_SWORN_COPY, 1, "S"},
                  {MAPTYPE_CAMP_WAR, 1, "WM"},
                  {1U << 7, 1, "HAXWRM"},  // the bits of MAPTYPE_LIVE_DUEL, each by itself
                  {1U << 8, 1, "HAXWRM"},
                  {1U << 9, 1, "HAXWRM"},
                  {MAPTYPE_SCRIPTED_DUEL, 1, "SAWRM"},
                  {MAPTYPE_CALLBOSS_MAP, 1, "RM"},
                  {MAPTYPE_NEWBIE_COPY, 1, "SM"},
                  {MAPTYPE_INNER_DEMON_MAP, 1, "SWR"},
                  {MAPTYPE_FATTY_MAP, 1, "SR"},
                  {MAPTYPE_REHEARSE_MAP, 1, "HAXRM"},
                  {MAPTYPE_BOSS_MAP, 1, "SR"},
                  {MAPTYPE_TRIBE_BOSS_MAP, 1, "RM"},
                  {MAPTYPE_MINI_BOSS_MAP, 1, "M"},
                  {MAPTYPE_SINGLE_TREE_MAP, 1, "S"},
                  {MAPTYPE_COPYMAP, 1, "S"},
                  {MAPTYPE_PVP_WAR_MAP, 1, "HAXWRM"},
                  {MAPTYPE_MIBAO_BATTLE_MAP, 1, "SWR"},
                  {MAPTYPE_DUEL, 1, "SAXWR"},
                  {MAPTYPE_ARENA, 1, "SAR"},
                  {MAPTYPE_SYN_CAMPAIGN_WAR, 1, "HAXWRM"},
                  {MAPTYPE_THROUGH_MAP, 1, "S"},
                  {MAPTYPE_ESCORT_MAP, 1, "SWR"},
                  {MAPTYPE_ESCORT_MAP_1, 1, "SWR"},
                  {MAPTYPE_YANWUFIELD_MAP, 1, "SAR"},
                  {MAPTYPE_YIQIDQFIELD_MAP, 1, "S"},
                  {0, MAPNEWTYPEID_SNATCH, "SAR"},
                  {0, MAPNEWTYPEID_LOOT, "SAR"},
                  {0, MAPNEWTYPEID_CITY_GUARD.first, "SRM"},
                  {0, MAPNEWTYPEID_CITY_GUARD_LAST + 1, "M"},
                  {0, MAPNEWTYPEID_PET_BOUTS[0].first, "M"},
                  {0, MAPNEWTYPEID_TOURNAMENT, "HAXWRM"},
                  {0, MAPNEWTYPEID_PEAK_DUEL.last, "HAXWRM"},
                  {0, MAPNEWTYPEID_HUNDRED_BATTLES.first, "S"}};
    for (const auto& map : kCases) {
        setMapKind(map.kind, map.templateId);
        // The order must be that of the letters in "SHAXWRM" below and in the table's strings. A
        // new question needs a place in all three.
        const bool answers[] = {battle().isSingleBattle(),      battle().isHandPvP(),
                                battle().isPvpMilitaryAid(),    battle().isHandPvpMilitaryAid(),
                                battle().IsShowShadow_Map(),    battle().IsShowBattleResult_Map(),
                                battle().IsSpecialMagicMapUse()};
        std::string letters;
        for (std::size_t i = 0; i < std::size(answers); ++i)
            if (answers[i]) letters += "SHAXWRM"[i];
        EXPECT_EQ(letters, map.answers) << map.kind << " " << map.templateId;
    }
}

TEST_F(BattleRoster, ABlockThatOpensDuringTheFirstLoadFitsTheMap) {
    // The block opens between the start and the end of the load, after the fighters' records have
    // come.
    beginLoading(MAPTYPE_COPYMAP);
    Record monster = monsterRecord();
    monster.usPosX = 44;
    add(heroRecord());
    receive(makeMessage(_MSG_PLAY_FIGHTER, monster));
    openBlock();
    finishLoading();
    // The edge lies at 1880 pixels, with 40 to a cell, and the monster at 1760 is still inside the
    // block.
    EXPECT_EQ(battle().getCurBlockInfo()->usRight, 47 * 40);
    EXPECT_EQ(fighterById(kMonsterId)->getPosition(), (engine::Point{44 * 40, 17 * 40}));
}

TEST_F(BattleRoster, EachKindOfMapShowsThoseWhoCameDuringTheLoad) {
    // Opponent's portrait, Event boss, Copy boss, boss Level, Pet's panel, Rival's panel, Match label, Kills
    const struct {
        std::uint32_t kind;
        std::uint32_t templateId;
        // Letters stand in the order of "OECLPRMK" below, so "OPM" can't be written as "OMP".
        const char* shown;
    } kCases[] = {{MAPTYPE_FATTY_MAP, 1, ""},
                  {MAPTYPE_REHEARSE_MAP, 1, "OP"},
                  {MAPTYPE_REHEARSE_MAP | MAPTYPE_BOSS_MAP, 1, "OP"},
                  {MAPTYPE_BOSS_MAP, 1, "ELP"},
                  {MAPTYPE_CALLBOSS_MAP, 1, "EP"},
                  {MAPTYPE_MINI_BOSS_MAP, 1, "EP"},
                  {MAPTYPE_ARENA, 1, "OPM"},
                  {MAPTYPE_DUEL, 1, "OP"},
                  {MAPTYPE_SCRIPTED_DUEL, 1, "OP"},
                  {0, MAPNEWTYPEID_LOOT, "OPM"},
                  {0, MAPNEWTYPEID_PEAK_DUEL.first, "OP"},
                  {MAPTYPE_CAMP_WAR, 1, "RK"},
                  {MAPTYPE_COPYMAP, 1, "EPR"},
                  {MAPTYPE_NEWBIE_COPY, 1, ""},
                  {MAPTYPE_THROUGH_MAP, 1, "CP"},
                  {0, MAPNEWTYPEID_PET_SCUFFLE[0].first, "M"},
                  {0, MAPNEWTYPEID_CITY_GUARD.first, "CP"},
                  {MAPTYPE_TEAM_3V3, 1, "no HUD"},
                  {0, 1, "no HUD"}};
    // Gives a fighter full life. The values 7000, 8000 and 9000 differ so that a life on the HUD
    // tells whose it is.
    const auto withLife = [](Record record, unsigned life, std::uint8_t bossType = kNoBoss) {
        record.nMaxLife = record.nCurrLife = life;
        record.ucBossType = bossType;
        return record;
    };
    for (const auto& map : kCases) {
        // Every map gets the same fighters during its load, so the differences in the letters come
        // from the map alone.
        beginLoading(map.kind, map.templateId);
        for (const Record& record :
             {heroRecord(), withLife(playerRecord(), 7000), petRecord(heroRecord()),
              withLife(monsterRecord(), 8000, 2), withLife(monsterRecord(kMonsterId + 1), 9000, kCopyBoss),
              withLife(monsterRecord(kMonsterId + 2), 500, kCamp2Base)})
            add(record);
        finishLoading();

        std::string letters = "no HUD";
        if (BattleHeroFace* hud = battleHud()) {
            // Without a first bar the life is 0, which matches neither the event boss nor the copy
            // boss.
            const unsigned bossLife = hud->bossBar(1) ? hud->bossBar(1)->life() : 0;
            const std::string texts = test::textsIn(hud);
            const bool shown[] = {hud->opponentSide().life.max == 7000,
                                  bossLife == 8000,
                                  bossLife == 9000,
                                  texts.find("Lv.12") != texts.npos,
                                  hud->getChildByTag(kPetId) != nullptr,
                                  hud->getChildByTag(kRivalId) != nullptr,
                                  texts.find(languageText("str6205")) != texts.npos,
                                  battleManager()->getChildByTag(NBManager::kKillPanelTag) != nullptr};
            // Replaces "no HUD", which stays as the result where the map has none.
            letters.clear();
            for (std::size_t i = 0; i < std::size(shown); ++i)
                if (shown[i]) letters += "OECLPRMK"[i];
        }
        EXPECT_EQ(letters, map.shown) << map.kind << " " << map.templateId;
    }
}

TEST_F(BattleRoster, MonstersAreMadeFromTheirTypeWhenTheBlockOpens) {
    enter();
    sendType(900);
    // A second message about a known type changes nothing: the greatest life below is still 900,
    // not 5.
    sendType(5);
    auto unknown = placed(kMonsterId + 1);
    unknown.idType = 7;
    // Of three places one is kept: the second has a type that nobody sent, and the third repeats
    // the first.
    sendPlaces(MonsterCommand::Places, {placed(kMonsterId), unknown, placed(kMonsterId)});
    EXPECT_EQ(battle().getFighterInfoSize(), 1);
    // Places are only noted until the block opens; no fighter stands on the field yet.
    EXPECT_FALSE(fighterById(kMonsterId));

    openBlock();
    const NBRole* monster = fighterById(kMonsterId);
    ASSERT_TRUE(monster);
    EXPECT_EQ(monster->getMaxHp(), 900);
    EXPECT_EQ(monster->getCurLife(), 700);
    EXPECT_EQ(monster->getInfo().ucLevel, 5);
    // Cell 14, 17 at 40 pixels each.
    EXPECT_EQ(monster->getPosition(), (engine::Point{560, 680}));

    // Create makes the fighter at once, without a block to open, and the repeat adds no second
    // one. The noted fighters stay at one.
    for (int twice = 0; twice < 2; ++twice) sendPlaces(MonsterCommand::Create, {placed(kMonsterId + 2)});
    EXPECT_EQ(battleRoles().size(), 2);
    EXPECT_EQ(battle().getFighterInfoSize(), 1);
}

TEST_F(BattleRoster, ABossComesBackWhileItsBodyStillLies) {
    enter(MAPTYPE_BOSS_MAP);
    sendType(900, 2);
    for (int life = 0; life < 2; ++life) {
        sendPlaces(MonsterCommand::Create, {placed(kMonsterId)});
        ASSERT_EQ(battleRoles().size(), 1);
        EXPECT_EQ(fighterById(kMonsterId)->getCurLife(), 700);
        EXPECT_FALSE(battleHud()->bossBar(2)->isShown());
        // Leaves the dead body on the field, so the second round creates the same id while it
        // still lies there. There must again be one fighter, with 700 life, and no second bar.
        fighterById(kMonsterId)->setCurLife(0);
    }
}

TEST_F(BattleRoster, ACutRecordIsDropped) {
    enter();
    // Two ids stand where a whole record is expected, so the message ends too early and nothing
    // may be stored.
    receive(makeMessage(_MSG_PLAY_FIGHTER, kHeroId, kHeroId));
    EXPECT_EQ(battle().getFighterInfoSize(), 0);
}

TEST_F(BattleRoster, PetsGetTheirOwnersPublicSkillsWhoeverComesFirst) {
    enter();
    Record hero = heroRecord();
    hero.vecMagics = {kSwing, 500'101'001, 500'104'002};
    // One pet comes before its owner and one after, and both must end up with the same skills. Of
    // the hero's three magics just 500'101'001 is passed on.
    add(petRecord(hero));
    add(hero);
    add(petRecord(hero, kPetId + 1));
    for (const unsigned pet : {kPetId, kPetId + 1})
        EXPECT_THAT(battle().getFighterInfoById(pet).vecMagics, ElementsAre(500'101'001));
}

TEST_F(BattleRoster, ABossMapStopsAddingOtherPlayersWhenItIsCrowded) {
    enter(MAPTYPE_BOSS_MAP);
    // Of 25 players 21 get onto the field. The hero comes after them and must still be let in.
    for (unsigned i = 0; i < 25; ++i) add(playerRecord(kRivalId + i, 1));
    EXPECT_EQ(battleRoles().size(), 21);
    EXPECT_TRUE(add(heroRecord()));
}

TEST(Roster, TheShuffleLetsTheCampsTakeTurns) {
    std::set<std::string> orders;
    for (unsigned seed = 0; seed < 16; ++seed) {
        Roster roster;
        for (const unsigned id :
             {1'000'001U, 1'000'002U, 1'000'003U, 1'000'000'001U, 1'000'000'002U, 1'000'000'003U}) {
            Roster::Record record;
            record.idRole = id;
            // Odd ids go to camp 1 and even ones to camp 2, for players and pets alike.
            record.ucCamp = id % 2 == 1 ? 1 : 2;
            roster.put(record);
        }
        // Another seed for each round, so that the shuffle can show its different results, and the
        // same ones in every run.
        std::srand(seed);
        roster.shuffle();
        std::string camps;
        for (const auto& record : roster)
            camps += (record.isPlayer() ? "P" : "p") + std::to_string(record.ucCamp);
        // The set drops repeats and sorts, so the expected orders are listed once each, with "P1"
        // before "P2".
        orders.insert(camps);
    }
    EXPECT_THAT(orders, ElementsAre("P1P2p2p1p1", "P2P1p1p2p1"));
}

TEST(MapBlock, IsAtLeastOneScreenWideAndLiesOnTheMap) {
    const struct {
        std::uint16_t index, width;
        float map;
        int left, right;
    } kCases[] = {{0, 46, 3200, 40, 1880},
                  {1, 10, 3200, 440, 1400},
                  {0, 10, 3200, 0, 960},
                  {3, 24, 3200, 2220, 3200},
                  {0, 46, 800, 0, 800}};
    for (const auto& c : kCases) {
        // Index 1 with a step of 24 and a width of 10 is expected to end at 1400. Ten cells of 40
        // pixels are narrower than the screen's 960, so the left edge moves back to 440. On a map
        // of 800 the block is the whole map.
        __stMapBlockInfo__ block{.usCutIndex = c.index, .usCellStep = 24, .usCellWidth = c.width};
        block.placeEdges({40, c.map, 960});
        // The unary plus makes plain numbers of the fields, to compare with the table's ints.
        EXPECT_EQ(std::pair(+block.usLeft, +block.usRight), std::pair(c.left, c.right));
    }
}

TEST_F(BattleRoster, TheLastKillOfABlockScrollsIntoTheNext) {
    enter();
    Record boss = monsterRecord(kMonsterId + 1);
    // The boss belongs to the next block, so the first monster's death leaves nobody to fight in
    // block 0.
    boss.ucCutIndex = 1;
    boss.usPosX = 44;
    boss.ucBossType = kCopyBoss;
    add(heroRecord());
    add(boss);
    NBRole* first = add(monsterRecord());
    start(1);
    // Sent while block 0 still has a living monster; the battle must stay there.
    openBlock(1, 1);
    EXPECT_EQ(battle().getCurBlockInfo()->usCutIndex, 0)
        << "who fights alone ignores the server's later blocks";

    first->setCurLife(0);
    // The monster's life is 0 before its kill is reported, and the report is what sends the hero
    // on: the status is checked with no wait between.
    battle().sendKillInfo(kHeroId, kMonsterId, kHeroId);
    EXPECT_TRUE(battleManager()->IsGoStatus());
    EXPECT_EQ(battle().state().boss.m_idFirstBoss, boss.idRole);
    // Time enough for the scroll to end. After it the hero must stand within the new block, not
    // left of its edge.
    stage.wait(6);
    EXPECT_FALSE(battleManager()->IsGoStatus());
    EXPECT_GE(RolePosition(), battle().getCurBlockInfo()->usLeft);
}

TEST_F(BattleRoster, AKillAfterTheLossWinsNothing) {
    // With 0 the kill would empty the only block and win; with 1 it would lead to the next block.
    // After the loss neither may happen: the block stays 0 and no score is sent.
    for (const unsigned lastBlock : {0U, 1U}) {
        enter();
        add(heroRecord());
        add(monsterRecord());
        start(lastBlock);
        battleManager()->showBattleLost();
        fighterById(kMonsterId)->setCurLife(0);
        battle().sendKillInfo(kHeroId, kMonsterId, kHeroId);
        EXPECT_EQ(battle().getCurBlockInfo()->usCutIndex, 0);
        EXPECT_TRUE(takeSent(CopyCommand::Score).empty());
    }
}

TEST_F(BattleRoster, AnAnimationStaysUntilItsLastUserHasLeft) {
    constexpr unsigned kLight = 25001;
    AnimationCache cache;
    cache.preloadSkill(kSwing, true, true);
    EXPECT_EQ(cache.useCount(kLight), 0) << "with little memory";
    // Three loads, of which one asks to be counted, leave two uses. The first release therefore
    // gives false, the second true as the last user leaves, and the third false because nothing is
    // left.
    for (const bool countUse : {false, true, false}) cache.preloadSkill(kSwing, countUse, false);
    EXPECT_FALSE(cache.updataSingleSkill(kSwing));
    EXPECT_TRUE(cache.updataSingleSkill(kSwing));
    EXPECT_FALSE(cache.updataSingleSkill(kSwing));
}

TEST_F(BattleRoster, TheFirstBlowNeedNotWaitForTheHitAreas) {
    enter();
    // The hit areas aren't there after entering, but they are as soon as the hero has been added,
    // so the load doesn't fall into the first blow.
    EXPECT_FALSE(NBCollisionDetection::hasSingleton());
    add(heroRecord());
    EXPECT_TRUE(NBCollisionDetection::hasSingleton());
}

TEST_F(BattleRoster, TheNextBattleStartsClean) {
    enter();
    add(heroRecord());
    start();
    // From here on the battle is given one leftover of each sort: a cool-down, a lock, a talent's
    // state, a boss battle's hold and a pause.
    battle().setCurDaZhaoCool(400);
    battle().setLockSkill(true);
    battle().startFengYinCoolDown();
    battle().talents().wildfires[kPetId] = {};
    beginBossBattle(false);
    battle().setIsEnterBackground(true);

    enter();
    EXPECT_FALSE(engine::director()->isPaused());
    EXPECT_EQ(battle().getFighterInfoSize(), 0);
    EXPECT_FALSE(NBRole::isTeamLeader());
    EXPECT_FALSE(battle().getLockSkill());
    EXPECT_TRUE(battle().state().damage.m_bFengYinReady);
    EXPECT_TRUE(battle().talents().wildfires.empty());
    // The one value that outlasts the change of battle; the others checked here are back at their
    // start.
    EXPECT_EQ(battle().getCurDaZhaoCool(), 400);
    beginBattle(0);
    stage.wait(3);
    // Shows that the hold of beginBossBattle(false) is gone too, as it would keep the fight from
    // running.
    EXPECT_TRUE(isFightRunning());
}

TEST_F(BattleRoster, ABattleIsPreparedInTownOrWhileItsMapLoads) {
    const auto prepare = [] {
        beginBossBattle(false);
        battle().setBossLeaveTime(60);
        battle().setLimitTime(60);
        battle().Sworn_friends_pvp_Player_Battle_Out_All(engine::make<Message>());
    };
    enum When { InTown, BeforeTheLogin, FromTheScript, InTheBattleBefore };
    // The second value tells whether the preparation still holds the fight back once the next map
    // is there. It survives when made in town or by the script during the load, and is lost when
    // made before the login or in an earlier battle.
    const std::pair<When, bool> kCases[] = {
        {InTown, true}, {BeforeTheLogin, false}, {FromTheScript, true}, {InTheBattleBefore, false}};
    // The script's function runs at each load of a map, so a flag decides whether it prepares
    // anything.
    run("function loadMapBegin() if prepares then beginBossBattle(false) end end");
    for (const auto& [when, holds] : kCases) {
        SCOPED_TRACE(when);
        enter(when == InTheBattleBefore ? MAPTYPE_TEAM_3V3 : MAPTYPE_BATTLE_DISABLE);
        if (when != FromTheScript) prepare();
        // Comes between the preparation and the next map, and so drops what was prepared.
        if (when == BeforeTheLogin) GameCommonMsgRecive::getSingleton()->setReleaseMap();
        run(when == FromTheScript ? "prepares = true" : "prepares = false");
        enter(MAPTYPE_TEAM_3V3);
        run("prepares = false");
        for (unsigned i = 0; i < 6; ++i) add(playerRecord(kHeroId + i, i < 3 ? 1 : 2));
        // Only prepare() sets the times and the final result, and only what it did in town lasts.
        // The script's case holds the fight as well, but has neither.
        EXPECT_EQ(battleManager()->getChildByTag(NBManager::kFinalResultTag) != nullptr, when == InTown);
        EXPECT_EQ(std::pair(battle().getBossLeaveTime(), battle().getLimitTime()),
                  when == InTown ? std::pair(60, 60) : std::pair(0, 0));
        battle().startDelayTime();
        stage.wait(0.1F);
        EXPECT_EQ(isFightRunning(), !holds);
    }
}

TEST_F(BattleRoster, SupportMarksASideAndSubstitutesKeepTwoPetsOnTheField) {
    enter();
    add(heroRecord());
    add(playerRecord());
    std::vector<NBRole*> pets;
    for (unsigned i = 0; i < 4; ++i) {
        pets.push_back(add(petRecord(heroRecord(), kPetId + i)));
        // The pets start hidden, so that those the substitution brings in can be told from the
        // others.
        pets.back()->setIsVisibled(false);
    }
    battle().setSupportStatus(true, kHeroId);
    ASSERT_TRUE(heroFighter()->getWidgetAnimation() && pets[3]->getWidgetAnimation());
    // The last pet is marked although it is hidden, while the rival on the other side gets no
    // mark.
    EXPECT_EQ(pets[3]->getWidgetAnimation()->getFrameAnchor(), VLEngine::EnumFrameAnchorCenter);
    EXPECT_FALSE(fighterById(kRivalId)->getWidgetAnimation());
    battle().setSupportStatus(false, kHeroId);
    EXPECT_FALSE(pets[3]->getWidgetAnimation());

    // With the first pet dead, the next two in line fill the field's two places, and the fourth
    // stays hidden.
    pets[0]->setCurLife(0);
    battle().startSubstituteFighter();
    stage.wait(3.1F);
    EXPECT_TRUE(pets[1]->getIsVisibled() && pets[2]->getIsVisibled());
    EXPECT_FALSE(pets[3]->getIsVisibled());
}

TEST(BattleScore, EachMarkHasTwoLimits) {
    const struct {
        int combo, hitsTaken;
        unsigned seconds;
        BattleScore::Death death;
        // The first two rows lie on either side of the upper limit, the last two on either side of
        // the lower one. A combo of 250 gives 10'000 and 249 gives 6'000; 200 still gives 6'000
        // and 199 gives 3'000.
        int mark;
    } kCases[] = {{250, 30, 120, BattleScore::Survived, 10'000},
                  {249, 31, 121, BattleScore::InLastBlock, 6'000},
                  {200, 50, 180, BattleScore::InLastBlock, 6'000},
                  {199, 51, 181, BattleScore::InEarlierBlock, 3'000}};
    for (const auto& c : kCases) {
        // The clock starts at 1000 rather than 0, so the mark has to come from the difference of
        // the two times.
        const BattleScore score{.m_nMaxAttackTimes = c.combo,
                                .m_nOperCount = c.hitsTaken,
                                .m_nBeginTime = 1000,
                                .m_nEndTime = 1000 + c.seconds,
                                .m_cKillScore = c.death};
        EXPECT_THAT((std::array{score.combo(), score.hitsTaken(), score.time(), score.survival(false)}),
                    testing::Each(c.mark));
        // With true the mark is full, whichever death the row has.
        EXPECT_EQ(score.survival(true), 10'000);
    }
}

TEST_F(BattleRoster, TwoCoolDownsOfOneMagicEachEndByThemselves) {
    enter();
    auto& states = battle().state().damage.m_vecSpecialMagicCool;
    states = {{kHeroId, 1001}, {kHeroId, 1002}};
    // Two cool-downs run on the same entry, the longer one started first, so the end of the
    // shorter must not stop it.
    battle().ControlCoolTime(states[0], 2);
    battle().ControlCoolTime(states[0], 1);
    stage.wait(1.1F);
    // The one-second cool-down has ended. The flag is set back here, so that finding it set again
    // at 2.1 seconds proves that the other ended by itself.
    EXPECT_TRUE(std::exchange(states[0].ready, false));
    stage.wait(1);
    EXPECT_TRUE(states[0].ready);
    // The second magic of the same hero had no cool-down started, and the ends of the first one's
    // must not reach it.
    EXPECT_FALSE(states[1].ready);
}

TEST_F(BattleRoster, ReliefTroopsAppearAsTheScriptAllows) {
    // The script says how many relief troops may appear. With 1, the first of the two sent below
    // is shown and the second waits, hidden.
    run("allowed = 1 function CitadelGuardBattle_getReliefTroopsNum() return allowed end");
    beginLoading(0, 9'300'300);
    sendType(900);
    sendPlaces(MonsterCommand::Create,
               {placed(kMonsterId), placed(kMonsterId + 1, 1), placed(kMonsterId + 2, 1)});
    finishLoading();
    // The type was sent without a boss kind, so on this map the guard becomes a boss by other
    // means than its type.
    EXPECT_TRUE(fighterById(kMonsterId)->getInfo().isBoss());
    EXPECT_TRUE(fighterById(kMonsterId + 1)->getIsVisibled());
    EXPECT_FALSE(fighterById(kMonsterId + 2)->getIsVisibled());

    // With -1 the waiting troop appears too, and no countdown is shown.
    run("allowed = -1");
    battle().startReliefTroops();
    EXPECT_TRUE(fighterById(kMonsterId + 2)->getIsVisibled());
    EXPECT_FALSE(battleHud()->getChildByTag(BattleHeroFace::kReliefCountDownTag));

    // Fighters are found by idSync, here id plus 100. The life of 300 is taken, being below 700,
    // but 800 is not: such a message may lower a life and not raise it.
    const std::vector<CityGuardLife> lives = {{.idSync = kMonsterId + 100, .life = 300},
                                              {.idSync = kMonsterId + 101, .life = 800}};
    receive(makeMessage(Interact::CityGuardLife, counted<std::uint8_t>(lives)));
    EXPECT_EQ(fighterById(kMonsterId)->getCurLife(), 300);
    EXPECT_EQ(fighterById(kMonsterId + 1)->getCurLife(), 700);
}

TEST_F(BattleRoster, ScriptsGetCopiesAndAskAboutSkills) {
    enter();
    Record hero = heroRecord();
    // More than a signed 32-bit number holds, so the script's getter gives 3'000'000'000 -
    // 4'294'967'296 = -1'294'967'296, while the field reads as it is.
    hero.nMaxLife = 3'000'000'000;
    hero.vecMagics = {kSwing};
    add(hero);
    // Writing to a field goes the other way: 3'000'000'000 is cut to 2'147'483'647, and -1 wraps
    // to 4'294'967'295. Changes stay in the script's copy, so the hero's attack is still 500 when
    // asked for again. An index or position that doesn't exist gives 0 or an empty record rather
    // than an error.
    run(R"(
        local battle = NewBattleMessage:getSingleton()
        local hero = battle:getFighterInfoByPos(0)
        assert(hero.nMaxLife == 3000000000 and hero:getnMaxLife() == -1294967296)
        assert(hero:getMagicWithIndex(0) == 101001001 and hero:getMagicWithIndex(1) == 0)
        hero.nMaxLife, hero.nCurrLife = 3000000000, -1  -- read with one sign, and written with the other
        assert(hero.nMaxLife == 2147483647 and hero.nCurrLife == 4294967295)
        hero.nAtk = 1
        assert(battle:getFighterInfoById(1000001).nAtk == 500 and battle:getFighterInfoByPos(-1).idRole == 0)
        assert(battle:getAlivePlayerCount() == 1 and battle:getAlivePlayerCount(2) == 0)
        for id, kind in pairs {[400005123] = 1, [400165000] = 10, [400175999] = 9, [210500000] = 0, [221001999] = 1001, [-5] = 0} do
            assert(battle:getUpanishadType(id) == kind, id)
        end
        assert(battle:getUpanishadPriority(400011000) == 1 and battle:isRatioDamageSkill(699999999))
        assert(type(battle:isBaseSkillAttack(1)) == "userdata" and battle:getMaxValue("none") == 0)
    )");
    // Asked from C++ the same question gives a plain bool, and ids on both sides of the rule are
    // tried.
    EXPECT_FALSE(NewBattleMessage::isBaseSkillAttack(104'003'001) ||
                 NewBattleMessage::isBaseSkillAttack(109'500'000));
    EXPECT_TRUE(NewBattleMessage::isBaseSkillAttack(104'005'001) &&
                NewBattleMessage::isBaseSkillAttack(101'001'002));
}

}  // namespace
