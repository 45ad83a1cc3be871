#include "Battle/Actions/ActionTrees.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Control/SkillButton.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/Hud/BossBar.h"
#include "Battle/State/BattleNotices.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "Data/TableText.h"
#include "MapObjects/Titles.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "control/Widgets.h"
#include "engine/Director.h"
#include "support/BattleBench.h"
#include "support/Bytes.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using VLEngine::VLString;

class BattleRoster : public test::BattleBench {
protected:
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
        std::uint32_t templateId;
        const char* answers;
    } kCases[] = {{0, 1, "M"},
                  {1, 1, "HAXM"},
                  {2, 1, "S"},
                  {8, 1, "WM"},
                  {128, 1, "HAXWRM"},
                  {256, 1, "HAXWRM"},
                  {512, 1, "HAXWRM"},
                  {1024, 1, "SAWRM"},
                  {2048, 1, "RM"},
                  {4096, 1, "SM"},
                  {8192, 1, "SWR"},
                  {16384, 1, "SR"},
                  {32768, 1, "HAXRM"},
                  {131072, 1, "SR"},
                  {262144, 1, "RM"},
                  {524288, 1, "M"},
                  {1048576, 1, "S"},
                  {2097152, 1, "S"},
                  {4194304, 1, "HAXWRM"},
                  {8388608, 1, "SWR"},
                  {16777216, 1, "SAXWR"},
                  {33554432, 1, "SAR"},
                  {67108864, 1, "HAXWRM"},
                  {134217728, 1, "S"},
                  {268435456, 1, "SWR"},
                  {536870912, 1, "SWR"},
                  {1073741824, 1, "SAR"},
                  {2147483648, 1, "S"},
                  {0, 9000900, "SAR"},
                  {0, 9001000, "SAR"},
                  {0, 9300300, "SRM"},
                  {0, 9310001, "M"},
                  {0, 10000103, "M"},
                  {0, 10100100, "HAXWRM"},
                  {0, 10200300, "HAXWRM"},
                  {0, 100000100, "S"}};
    for (const auto& map : kCases) {
        setMapKind(map.kind, map.templateId);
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
    beginLoading(MAPTYPE_COPYMAP);
    Record monster = monsterRecord();
    monster.usPosX = 44;
    add(heroRecord());
    receive(makeMessage(_MSG_PLAY_FIGHTER, monster));
    openBlock();
    finishLoading();
    EXPECT_EQ(battle().getCurBlockInfo()->usRight, 47 * 40);
    EXPECT_EQ(fighterById(kMonsterId)->getPosition(), (engine::Point{44 * 40, 17 * 40}));
}

TEST_F(BattleRoster, EachKindOfMapShowsThoseWhoCameDuringTheLoad) {
    // Opponent's portrait, Event boss, Copy boss, boss Level, Pet's panel, Rival's panel, Match label, Kills
    const struct {
        std::uint32_t kind;
        std::uint32_t templateId;
        const char* shown;
    } kCases[] = {{16384, 1, ""},      {32768, 1, "OP"},    {32768 | 131072, 1, "OP"}, {131072, 1, "ELP"},
                  {2048, 1, "EP"},     {524288, 1, "EP"},   {33554432, 1, "OPM"},      {16777216, 1, "OP"},
                  {1024, 1, "OP"},     {0, 9001000, "OPM"}, {0, 10200200, "OP"},       {8, 1, "RK"},
                  {2097152, 1, "EPR"}, {4096, 1, ""},       {134217728, 1, "CP"},      {0, 10000101, "M"},
                  {0, 9300300, "CP"},  {1, 1, "no HUD"},    {0, 1, "no HUD"}};
    const auto withLife = [](Record record, unsigned life, std::uint8_t bossType = kNoBoss) {
        record.nMaxLife = record.nCurrLife = life;
        record.ucBossType = bossType;
        return record;
    };
    for (const auto& map : kCases) {
        beginLoading(map.kind, map.templateId);
        for (const Record& record :
             {heroRecord(), withLife(playerRecord(), 7000), petRecord(heroRecord()),
              withLife(monsterRecord(), 8000, 2), withLife(monsterRecord(kMonsterId + 1), 9000, kCopyBoss),
              withLife(monsterRecord(kMonsterId + 2), 500, kCamp2Base)})
            add(record);
        finishLoading();

        std::string letters = "no HUD";
        if (BattleHeroFace* hud = battleHud()) {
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
    sendType(5);
    auto unknown = placed(kMonsterId + 1);
    unknown.idType = 7;
    sendPlaces(MonsterCommand::Places, {placed(kMonsterId), unknown, placed(kMonsterId)});
    EXPECT_EQ(battle().getFighterInfoSize(), 1);
    EXPECT_FALSE(fighterById(kMonsterId));

    openBlock();
    const NBRole* monster = fighterById(kMonsterId);
    ASSERT_TRUE(monster);
    EXPECT_EQ(monster->getMaxHp(), 900);
    EXPECT_EQ(monster->getCurLife(), 700);
    EXPECT_EQ(monster->getInfo().ucLevel, 5);
    EXPECT_EQ(monster->getPosition(), (engine::Point{560, 680}));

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
        fighterById(kMonsterId)->setCurLife(0);
    }
}

TEST_F(BattleRoster, ACutRecordIsDropped) {
    enter();
    receive(makeMessage(_MSG_PLAY_FIGHTER, kHeroId, kHeroId));
    EXPECT_EQ(battle().getFighterInfoSize(), 0);
}

TEST_F(BattleRoster, PetsGetTheirOwnersPublicSkillsWhoeverComesFirst) {
    enter();
    Record hero = heroRecord();
    hero.vecMagics = {kSwing, 500'101'001, 500'104'002};
    add(petRecord(hero));
    add(hero);
    add(petRecord(hero, kPetId + 1));
    for (const unsigned pet : {kPetId, kPetId + 1})
        EXPECT_THAT(battle().getFighterInfoById(pet).vecMagics, ElementsAre(500'101'001));
}

TEST_F(BattleRoster, ABossMapStopsAddingOtherPlayersWhenItIsCrowded) {
    enter(MAPTYPE_BOSS_MAP);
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
            record.ucCamp = id % 2 == 1 ? 1 : 2;
            roster.put(record);
        }
        std::srand(seed);
        roster.shuffle();
        std::string camps;
        for (const auto& record : roster)
            camps += (record.isPlayer() ? "P" : "p") + std::to_string(record.ucCamp);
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
        __stMapBlockInfo__ block{.usCutIndex = c.index, .usCellStep = 24, .usCellWidth = c.width};
        block.placeEdges({40, c.map, 960});
        EXPECT_EQ(std::pair(+block.usLeft, +block.usRight), std::pair(c.left, c.right));
    }
}

TEST_F(BattleRoster, TheLastKillOfABlockScrollsIntoTheNext) {
    enter();
    Record boss = monsterRecord(kMonsterId + 1);
    boss.ucCutIndex = 1;
    boss.usPosX = 44;
    boss.ucBossType = kCopyBoss;
    add(heroRecord());
    add(boss);
    NBRole* first = add(monsterRecord());
    start(1);
    openBlock(1, 1);
    EXPECT_EQ(battle().getCurBlockInfo()->usCutIndex, 0)
        << "who fights alone ignores the server's later blocks";

    first->setCurLife(0);
    battle().sendKillInfo(kHeroId, kMonsterId, kHeroId);
    EXPECT_TRUE(battleManager()->IsGoStatus());
    EXPECT_EQ(battle().state().boss.m_idFirstBoss, boss.idRole);
    stage.wait(6);
    EXPECT_FALSE(battleManager()->IsGoStatus());
    EXPECT_GE(RolePosition(), battle().getCurBlockInfo()->usLeft);
}

TEST_F(BattleRoster, AKillAfterTheLossWinsNothing) {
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
    for (const bool countUse : {false, true, false}) cache.preloadSkill(kSwing, countUse, false);
    EXPECT_FALSE(cache.updataSingleSkill(kSwing));
    EXPECT_TRUE(cache.updataSingleSkill(kSwing));
    EXPECT_FALSE(cache.updataSingleSkill(kSwing));
}

TEST_F(BattleRoster, TheNextBattleStartsClean) {
    enter();
    add(heroRecord());
    start();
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
    EXPECT_EQ(battle().getCurDaZhaoCool(), 400);
    beginBattle(0);
    stage.wait(3);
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
    const std::pair<When, bool> kCases[] = {
        {InTown, true}, {BeforeTheLogin, false}, {FromTheScript, true}, {InTheBattleBefore, false}};
    run("function loadMapBegin() if prepares then beginBossBattle(false) end end");
    for (const auto& [when, holds] : kCases) {
        SCOPED_TRACE(when);
        enter(when == InTheBattleBefore ? MAPTYPE_TEAM_3V3 : MAPTYPE_BATTLE_DISABLE);
        if (when != FromTheScript) prepare();
        if (when == BeforeTheLogin) GameCommonMsgRecive::getSingleton()->setReleaseMap();
        run(when == FromTheScript ? "prepares = true" : "prepares = false");
        enter(MAPTYPE_TEAM_3V3);
        run("prepares = false");
        for (unsigned i = 0; i < 6; ++i) add(playerRecord(kHeroId + i, i < 3 ? 1 : 2));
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
        pets.back()->setIsVisibled(false);
    }
    battle().setSupportStatus(true, kHeroId);
    ASSERT_TRUE(heroFighter()->getWidgetAnimation() && pets[3]->getWidgetAnimation());
    EXPECT_EQ(pets[3]->getWidgetAnimation()->getFrameAnchor(), VLEngine::EnumFrameAnchorCenter);
    EXPECT_FALSE(fighterById(kRivalId)->getWidgetAnimation());
    battle().setSupportStatus(false, kHeroId);
    EXPECT_FALSE(pets[3]->getWidgetAnimation());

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
        int mark;
    } kCases[] = {{250, 30, 120, BattleScore::Survived, 10'000},
                  {249, 31, 121, BattleScore::InLastBlock, 6'000},
                  {200, 50, 180, BattleScore::InLastBlock, 6'000},
                  {199, 51, 181, BattleScore::InEarlierBlock, 3'000}};
    for (const auto& c : kCases) {
        const BattleScore score{.m_nMaxAttackTimes = c.combo,
                                .m_nOperCount = c.hitsTaken,
                                .m_nBeginTime = 1000,
                                .m_nEndTime = 1000 + c.seconds,
                                .m_cKillScore = c.death};
        EXPECT_THAT((std::array{score.combo(), score.hitsTaken(), score.time(), score.survival(false)}),
                    testing::Each(c.mark));
        EXPECT_EQ(score.survival(true), 10'000);
    }
}

TEST_F(BattleRoster, TwoCoolDownsOfOneMagicEachEndByThemselves) {
    enter();
    auto& states = battle().state().damage.m_vecSpecialMagicCool;
    states = {{kHeroId, 1001}, {kHeroId, 1002}};
    battle().ControlCoolTime(states[0], 2);
    battle().ControlCoolTime(states[0], 1);
    stage.wait(1.1F);
    EXPECT_TRUE(std::exchange(states[0].ready, false));
    stage.wait(1);
    EXPECT_TRUE(states[0].ready);
    EXPECT_FALSE(states[1].ready);
}

TEST_F(BattleRoster, ReliefTroopsAppearAsTheScriptAllows) {
    run("allowed = 1 function CitadelGuardBattle_getReliefTroopsNum() return allowed end");
    beginLoading(0, 9'300'300);
    sendType(900);
    sendPlaces(MonsterCommand::Create,
               {placed(kMonsterId), placed(kMonsterId + 1, 1), placed(kMonsterId + 2, 1)});
    finishLoading();
    EXPECT_TRUE(fighterById(kMonsterId)->getInfo().isBoss());
    EXPECT_TRUE(fighterById(kMonsterId + 1)->getIsVisibled());
    EXPECT_FALSE(fighterById(kMonsterId + 2)->getIsVisibled());

    run("allowed = -1");
    battle().startReliefTroops();
    EXPECT_TRUE(fighterById(kMonsterId + 2)->getIsVisibled());
    EXPECT_FALSE(battleHud()->getChildByTag(BattleHeroFace::kReliefCountDownTag));

    const std::vector<CityGuardLife> lives = {{.idSync = kMonsterId + 100, .life = 300},
                                              {.idSync = kMonsterId + 101, .life = 800}};
    receive(makeMessage(Interact::CityGuardLife, counted<std::uint8_t>(lives)));
    EXPECT_EQ(fighterById(kMonsterId)->getCurLife(), 300);
    EXPECT_EQ(fighterById(kMonsterId + 1)->getCurLife(), 700);
}

TEST_F(BattleRoster, ScriptsGetCopiesAndAskAboutSkills) {
    enter();
    Record hero = heroRecord();
    hero.nMaxLife = 3'000'000'000;
    hero.vecMagics = {kSwing};
    add(hero);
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
    EXPECT_FALSE(NewBattleMessage::isBaseSkillAttack(104'003'001) ||
                 NewBattleMessage::isBaseSkillAttack(109'500'000));
    EXPECT_TRUE(NewBattleMessage::isBaseSkillAttack(104'005'001) &&
                NewBattleMessage::isBaseSkillAttack(101'001'002));
}

class Reports : public test::BattleBench {
protected:
    static __stAttackInfo__ hitOn(unsigned target, std::int64_t damage, unsigned attacker = kRivalId) {
        return {.idAttacker = attacker,
                .usPosX = 1,
                .idMagic = kSwing,
                .vecTargets = {{.idRole = target, .value = SplitAmount::of(damage)}},
                .idAttackerOwner = attacker};
    }
    static void kill(std::vector<std::uint32_t> victims) {
        receive(makeMessage(Interact::Kill, __stKillInfo__{kMapId, kRivalId, std::move(victims), kRivalId}));
    }
    static bool shows(NBManager::ChildTag tag) { return battleManager()->getChildByTag(tag) != nullptr; }
    static Record sharingHero() {
        Record hero = heroRecord();
        hero.ucMulti = 1;
        return hero;
    }
};

TEST_F(Reports, AHitChangesLifeByItsWholeAmount) {
    enter();
    Record giant = monsterRecord();
    giant.nMaxLife = giant.nCurrLife = 3'000'000'000;
    const NBRole* target = add(giant);
    const std::pair<std::int64_t, unsigned> kSteps[] = {{2'500'000'000, 500'000'000},
                                                        {-300, 500'000'300},
                                                        {600'000'000, 0},
                                                        {-1, 3'000'000'000},
                                                        {-1, 3'000'000'000}};
    for (const auto& [damage, life] : kSteps) {
        receive(makeMessage(Interact::Attack, hitOn(kMonsterId, damage)));
        EXPECT_EQ(target->getCurLife(), life) << damage;
    }
}

TEST_F(Reports, WhoFightsAloneReportsOnlyHisFirstHitAndHeals) {
    enter();
    add(heroRecord());
    for (const int damage : {5, 6, -7, 8}) battle().sendAttackMessage(hitOn(kMonsterId, damage, kHeroId));
    EXPECT_EQ(takeSent(Interact::Attack).size(), 2);
}

TEST_F(Reports, LongReportsAreSplit) {
    enter();
    add(sharingHero());
    const auto sizes = [](std::vector<Message> messages, const auto& sizeOf) {
        std::vector<std::size_t> counts;
        for (Message& message : messages) counts.push_back(sizeOf(message));
        return counts;
    };
    __stAttackInfo__ attack = hitOn(kMonsterId, 1);
    attack.vecTargets.resize(16);
    battle().sendAttackMessage(attack);
    EXPECT_THAT(sizes(takeSent(Interact::Attack),
                      [](Message& m) { return readRecord<__stAttackInfo__>(m)->vecTargets.size(); }),
                ElementsAre(15, 1));
    battle().sendKillMessage({.vecVictims = std::vector<std::uint32_t>(250)});
    EXPECT_THAT(sizes(takeSent(Interact::Kill),
                      [](Message& m) { return readRecord<__stKillInfo__>(m)->vecVictims.size(); }),
                ElementsAre(100, 100, 50));

    for (unsigned i = 0; i < 40; ++i) add(monsterRecord(kMonsterId + i))->setLastPos({});
    openBlock();
    heroFighter()->setLastPos({});
    stage.wait(1.1F);
    EXPECT_THAT(
        sizes(takeSent(_MSG_FIGHT_WALK), [](Message& m) { return readRecord<FightWalks>(m)->walks.size(); }),
        ElementsAre(39, 1));
}

TEST_F(Reports, OnlyWhatOthersReplayIsSent) {
    // Casts, Turns, Statuses
    const std::pair<std::uint32_t, const char*> kCases[] = {
        {MAPTYPE_COPYMAP, ""},        {MAPTYPE_NEWBIE_COPY, "S"},     {MAPTYPE_ARENA, ""},
        {MAPTYPE_BOSS_MAP, ""},       {MAPTYPE_YIQIDQFIELD_MAP, "T"}, {MAPTYPE_SCRIPTED_DUEL, "S"},
        {MAPTYPE_CALLBOSS_MAP, "CTS"}};
    const std::map<int, char> letters = {{13, 'C'}, {16, 'T'}, {22, 'S'}};
    enter();
    for (const auto& [kind, expected] : kCases) {
        setMapKind(kind);
        battle().sendSkillInfo({});
        battle().sendSkillMoveInfo({});
        for (const int count : {0, 7, 8})
            battle().sendChgEudStatusMessage(std::vector<__stChgEudStatus__>(count), 1, 2);
        std::string sent;
        for (Message& message : takeSent(_MSG_INTERACT)) sent += letters.at(message.readUShort());
        EXPECT_EQ(sent, expected) << kind;
    }
}

TEST_F(Reports, TheLastKillWinsAlthoughTheVictimStillHadLife) {
    enter();
    add(sharingHero());
    add(monsterRecord());
    start();
    kill({kMonsterId});
    kill({kMonsterId});
    EXPECT_TRUE(battle().getIsFinishFight());
    auto scores = takeSent(CopyCommand::Score);
    ASSERT_EQ(scores.size(), 1);
    EXPECT_GE(scores[0].readInt(), 3'000 + 3 * 3'000);
    stage.wait(0.1F);
    EXPECT_FALSE(fighterById(kMonsterId));
}

TEST_F(Reports, StolenLifeHealsUnlessTheThiefBurns) {
    enter(MAPTYPE_REHEARSE_MAP);
    add(sharingHero());
    NBRole* thief = add(playerRecord());
    battle().talents().lifeSteals[kRivalId] = {.chance = 1000, .rate = 0.5F};
    battle().talents().wildfires[kPetId] = {.lifeStealDamageRate = 2};
    for (const bool burns : {false, true}) {
        thief->setCurLife(kLife - 50);
        thief->setIsBuffBurning(burns);
        thief->setBuffBurningSendId(kPetId);
        receive(makeMessage(Interact::Attack, hitOn(kHeroId, 1000)));
        EXPECT_EQ(thief->getCurLife(), burns ? kLife - 150 : kLife);
        EXPECT_EQ(takeSent(Interact::Attack).size(), 1);
    }
}

TEST_F(Reports, ShortMessagesHaveTheirBytes) {
    enter(MAPTYPE_REHEARSE_MAP | MAPTYPE_COPYMAP);
    run("function GlobalFunction_IsShowAutoFightBtn() return 1 end");
    battle().sendBeginBattleMessage();
    battle().sendEnterBackgroundMsg();
    battle().sendChangeAiMessage();
    battle().sendRemoveStatus(1, 2, 3);
    battle().sendUserMagic(4);
    battle().sendActionBeginMessage();
    battle().sendAutoAiInfo();
    battle().state().score.m_nMaxAttackTimes = 5;
    battle().sendFinishMyScore();
    battle().state().boss.m_idDamageBoss = 6;
    battle().setBossDamage(7);
    for (int twice = 0; twice < 2; ++twice) battle().sendBossDamageAndClear();
    battle().sendLeaveCopyMapMessage();

    const std::pair<int, const char*> kExpected[] = {
        {1022, "1700 08430f00"},
        {1022, "1800"},
        {1022, "1500"},
        {1022, "1a00 08430f00 01000000 02000000 01 03000000 00000000 00000000"},
        {1022, "2000 04000000"},
        {1170, "1a00"},
        {1314, "0000 01000000"},
        {1170, "2700 e8800000 05000000"},
        {2402, "1300 06000000 07000000"},
        {1170, "0d00"}};
    const std::vector<Message> sent = takeSent();
    ASSERT_EQ(sent.size(), std::size(kExpected));
    for (std::size_t i = 0; i < sent.size(); ++i) {
        EXPECT_EQ(sent[i].getId(), kExpected[i].first);
        EXPECT_EQ(test::hexOf(sent[i]), test::hex(kExpected[i].second));
    }
}

TEST_F(Reports, TheServerGivesLifeManaAndTheLead) {
    enter();
    NBRole* hero = add(sharingHero());
    NBRole* friendly = add(playerRecord(kRivalId, 1));
    const auto interact = [](const std::string& bytes) { receive(test::messageFromHex(1022, bytes)); };
    const std::string ofHero = "41420f00";
    const std::string ofFriend = "42420f00";

    hero->setCurLife(kLife - 600);
    friendly->setCurLife(0);
    interact("1b00" + ofHero + "f4010000");
    EXPECT_EQ(hero->getCurLife(), kLife - 100);
    for (const std::string& id : {ofHero, ofFriend}) interact("1b00" + id + "ffffffff");
    EXPECT_EQ(hero->getCurLife(), kLife);
    EXPECT_EQ(friendly->getCurLife(), 0);

    friendly->setCurLife(1);
    battleManager()->setHeroFaceMp(50);
    for (const std::string& id : {ofHero, ofFriend}) interact("1c00" + id + "07000000");
    EXPECT_EQ(battleManager()->getCurMp(), 57);

    interact("1900 0cfeffff");
    EXPECT_EQ(battle().state().damage.m_fDamageFactor, -0.5F);

    interact("0b00" + ofHero);
    interact("0c00" + ofFriend);
    interact("1500" + ofFriend);
    EXPECT_FALSE(NBRole::isTeamLeader());
    EXPECT_EQ(friendly->getInfo().ucControlAi, 1) << "only the leader lets go of a fighter";
    interact("0c00" + ofHero);
    interact("1500" + ofFriend);
    EXPECT_TRUE(NBRole::isTeamLeader());
    EXPECT_EQ(friendly->getInfo().ucControlAi, 0);
}

// The rival reports a status of the hero.
class Statuses : public Reports {
protected:
    static constexpr unsigned kAbsent = 1'000'009;
    static constexpr unsigned kLinkEffect = 609'507;
    static constexpr __stChgEudStatus__ kLinkToPet{211'021'001, kPetId};

    Statuses() {
        std::string rows = "400011001|9|2|9|9\n400021001|9|2|9|9\n500002002|9|500|9|9\n";
        scramble(rows, tableKey(LanguageTextParser::getSingleton()->settings()));
        TableParser::getSingleton()->parse(stage.folder().write("rows.ini", rows).c_str(),
                                           TABLE::u_magictypeEx);
    }
    void begin() {
        stage.wait(1.1F);  // The texts of the last case float away.
        enter(MAPTYPE_REHEARSE_MAP);
        Record hero = sharingHero();
        hero.vecMagics = {101'005'001};
        Record rival = playerRecord();
        rival.usPosX = 20;
        for (const Record& record : {hero, rival, petRecord(rival)}) add(record);
        start();
    }
    static void report(std::vector<__stChgEudStatus__> changes, unsigned source = kRivalId,
                       unsigned target = kHeroId) {
        receive(
            makeMessage(Interact::ChangeStatus, StatusChanges{kMapId, source, target, std::move(changes)}));
    }

    static std::string stateOf(const NBRole& role) {
        const engine::Array* overMap = getMapLayer()->getChildren();
        const bool hasText = overMap && std::ranges::any_of(*overMap, [&](const auto& child) {
                                 const auto* node = static_cast<engine::Node*>(child.get());
                                 return std::abs(node->getPosition().x - role.getPosition().x) < 100;
                             });
        const std::pair<bool, const char*> marks[] = {
            {hasText, "text"},
            {role.getProperty() == PropertyInvincible, "invincible"},
            {role.getProperty() == PropertySteadfast, "steadfast"},
            {role.getSuperWeaponAnimation() != nullptr, "frozen"},
            {role.getIsLockSkillAndMove(), "stunned"},
            {role.isHero() && battle().getLockSkill(), "locked"},
            {role.isHero() && battleManager()->isSkillFengYin(2), "sealed"},
            {role.getIsBuffBurning() && role.getBuffBurningSendId() == kRivalId, "burning"},
            {role.getHylbJianBaoJiRate() == 0.25F, "blunted"}};
        std::string state;
        for (const auto& [isSet, word] : marks)
            if (isSet) state.append(state.empty() ? "" : " ") += word;
        return state;
    }
};

TEST_F(Statuses, EachActsOnItsFighterAndMostDropTheRestWithoutHim) {
    enum Needs { Nobody, Source, Target };
    const struct {
        __stChgEudStatus__ change;
        Needs needs;  // to go on with the next change
        const char* onTarget;
        const char* onSource = "";
    } kCases[] = {{{400'001'001}, Target, ""},
                  {{400'011'001}, Target, "text invincible"},
                  {{400'012'001}, Target, ""},
                  {{400'021'001}, Target, "text steadfast"},
                  {{400'040'999}, Source, "", "text"},
                  {{400'041'000}, Target, "text"},
                  {{400'051'001}, Nobody, ""},
                  {{400'150'001}, Nobody, ""},
                  {{400'151'001}, Source, "", "text"},
                  {{400'161'001}, Source, "", "text"},
                  {{400'180'001}, Target, "text"},
                  {{500'001'001, 3}, Target, "text"},
                  {{500'002'001, 3}, Target, "text frozen locked"},
                  {{500'003'001, 3}, Target, "text frozen locked"},
                  {{107'021'001}, Source, "", "text"},
                  {{167'000'001, 2}, Target, "stunned locked"},
                  {{210'500'001}, Target, "burning"},
                  {{210'700'001}, Target, "invincible"},
                  {{221'001'000, 2000, 250}, Nobody, "blunted"},
                  {{500'101'001}, Nobody, ""},
                  {{500'103'001, 2000, 5}, Target, "text sealed"},
                  {{211'013'001}, Nobody, "text"},
                  {{211'021'001, kAbsent}, Nobody, ""},
                  {{211'023'001}, Nobody, "text"}};
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.change.idStatus);
        begin();
        report({c.change});
        EXPECT_EQ(stateOf(*heroFighter()), c.onTarget);
        EXPECT_EQ(stateOf(*fighterById(kRivalId)), c.onSource);

        NBRole* pet = fighterById(kPetId);
        for (const Needs absent : {Source, Target}) {
            report({c.change, kLinkToPet}, absent == Source ? kAbsent : kRivalId,
                   absent == Target ? kAbsent : kHeroId);
            EXPECT_EQ(pet->hasBuffEffect(kLinkEffect), c.needs != absent);
            pet->delBuffEffect(kLinkEffect);
        }
    }
}

TEST_F(Statuses, TheEndOfAnyButBurningThawsTheHero) {
    const __stChgEudStatus__ burning{210'500'001};
    begin();
    report({burning, {500'002'001}});
    receive(makeMessage(Interact::RemoveStatus, StatusEnd{.idTarget = kHeroId, .status = burning}));
    EXPECT_EQ(stateOf(*heroFighter()), "text frozen locked");
    receive(makeMessage(Interact::RemoveStatus, StatusEnd{.idTarget = kRivalId, .status = {221'001'000}}));
    EXPECT_EQ(stateOf(*heroFighter()), "text");
}

TEST_F(Statuses, TheHeroThawsByHimselfWhenNobodyReportsIt) {
    begin();
    report({{500'002'002}});
    stage.wait(1.8F);
    EXPECT_EQ(stateOf(*heroFighter()), "frozen locked");
    stage.wait(0.4F);
    EXPECT_EQ(stateOf(*heroFighter()), "");
}

TEST_F(Reports, WhoIsHealedWhileHisBodyFadesStandsUp) {
    enter(MAPTYPE_REHEARSE_MAP);
    add(sharingHero());
    const NBRole* fallen = add(playerRecord());
    start();
    receive(makeMessage(Interact::Attack, hitOn(kRivalId, kLife, kHeroId)));
    for (int frames = 400; frames > 0 && fighterById(kRivalId) && fallen->getColor().a == 255; --frames)
        stage.wait(test::Stage::kFrameSeconds);
    ASSERT_EQ(fighterById(kRivalId), fallen);
    receive(makeMessage(Interact::Attack, hitOn(kRivalId, -500, kRivalId)));
    stage.wait(1);
    EXPECT_EQ(fallen->getColor().a, 255);
    EXPECT_EQ(fallen->getStatus(), StatusStand);
    EXPECT_EQ(fallen->getCurLife(), kLife);
}

TEST_F(Reports, AWalkerJumpsOnlyWhenFarBehind) {
    enter();
    add(sharingHero());
    const NBRole* other = add(playerRecord());
    start();
    const auto walk = [](std::uint16_t from, std::uint16_t to) {
        receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{{kRivalId, kFacingRight, from, 1700, to, 1700}}}));
    };
    walk(1900, 2000);
    EXPECT_NEAR(other->getPosition().x, 480, 20);
    walk(2000, 2200);
    EXPECT_NEAR(other->getPosition().x, 800, 20);
    stage.wait(2);
    EXPECT_NEAR(other->getPosition().x, 880, 40);
}

TEST_F(Reports, APlayerReachesHisReportedPlaceAlthoughAHitHoldsHim) {
    for (const bool isHitFirst : {true, false}) {
        enter(MAPTYPE_REHEARSE_MAP);
        add(sharingHero());
        const NBRole* other = add(playerRecord());
        start();
        const auto hit = [] { receive(makeMessage(Interact::Attack, hitOn(kRivalId, 1, kHeroId))); };
        if (isHitFirst) hit();
        const __FightWalk__ walk{kRivalId, kFacingRight, 1500, 1700, 1500, 1700};
        receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{walk}}));
        stage.wait(0.1F);
        if (!isHitFirst) hit();
        EXPECT_LT(other->getPosition().x, 580);
        stage.wait(2);
        EXPECT_NEAR(other->getPosition().x, 600, 20);
    }
}

TEST_F(Reports, AHeroWhoIsBusyWhileTheViewScrollsTellsAfterwardsWhereHeIs) {
    enter();
    NBRole* hero = add(sharingHero());
    start(1);
    openBlock(1, 1);
    hero->addAction(act::delay(5));
    stage.wait(4.5F);
    takeSent(_MSG_FIGHT_WALK);
    stage.wait(2);
    std::vector<Message> reports = takeSent(_MSG_FIGHT_WALK);
    ASSERT_FALSE(reports.empty());
    EXPECT_NEAR(readRecord<FightWalks>(reports.back())->walks.front().usEndX, hero->getPosition().x, 1);
}

TEST_F(Reports, AHeroWhoDashesAheadWhileTheViewScrollsIsNotLedBack) {
    enter();
    NBRole* hero = add(sharingHero());
    start(1);
    openBlock(1, 1);
    hero->addAction(act::delay(5));
    stage.wait(2);
    const float ahead = hero->getPosition().x + 600;
    hero->setPosition({ahead, hero->getPosition().y});
    stage.wait(5);
    EXPECT_NEAR(hero->getPosition().x, ahead, 1);
}

TEST_F(Reports, TheWorldBossLosesWhatOthersDeal) {
    enter(MAPTYPE_BOSS_MAP);
    Record record = monsterRecord();
    record.ucBossType = 2;
    const NBRole* boss = add(record);
    receive(makeMessage(CalendarCommand::BossDamage, kMonsterId, 400U));
    EXPECT_EQ(boss->getCurLife(), kLife - 400);
    receive(makeMessage(CalendarCommand::BossDamage, kMonsterId, UINT32_MAX));
    EXPECT_EQ(boss->getCurLife(), 0);
}

TEST_F(Reports, AnAwardListsItsGiftsAndItsButtonLeaves) {
    BattleAward award{.result = BattleAward::Won, .extras = {{100, 9}, {101, 0}}};
    award.amounts[1] = 500;
    award.amounts[7] = 30;
    const VLString separator = languageText("str9190");
    EXPECT_EQ(awardList(award), VLString(500) + languageText("str9180") + separator + "30" +
                                    languageText("str9186") + separator + "30" + languageText("str9193") +
                                    separator + "0" + languageText("str9191"));

    enter(MAPTYPE_MINI_BOSS_MAP, 100'000'150);
    receive(makeMessage(CalendarCommand::Award, award));
    stage.wait(4.5F);
    EXPECT_EQ(takeSent(HundredBattlesCommand::Leave).size(), 1);

    // A box that goes with its map doesn't leave the next one.
    enter();
    receive(makeMessage(CalendarCommand::Award, award));
    beginLoading(MAPTYPE_COPYMAP);
    finishLoading();
    EXPECT_TRUE(takeSent(CopyCommand::Leave).empty());
}

TEST_F(Reports, ALosersAwardWaitsForTheLostWindowButNotForTheNextBattle) {
    const auto showsAward = [] {
        return std::ranges::any_of(*battleManager()->getChildren(), [](const auto& child) {
            return dynamic_cast<MessageWindow*>(child.get()) != nullptr;
        });
    };
    for (const bool leavesFirst : {false, true}) {
        enter(MAPTYPE_REHEARSE_MAP);
        receive(makeMessage(CalendarCommand::Award, BattleAward{.result = BattleAward::Lost}));
        EXPECT_FALSE(showsAward());
        if (leavesFirst) enter(MAPTYPE_REHEARSE_MAP);
        battleManager()->showBattleLost();
        stage.wait(4);
        EXPECT_EQ(showsAward(), !leavesFirst);
    }
}

TEST_F(Reports, ChangedFilesAndGeneralsReachTheScripts) {
    run(R"(
        function LoadGame_setCheckFail() failed = 1 end
        local data = LuaData:getSingleton()
        data:luaSetSelectorOnRecvData(function() got = data:getDataTransStream():readInt() end, LuaData_GENERALTYPEINFO_CHANGE_SET)
    )");
    receive(Message(_MSG_FILE_CHECK).writeShort(1).writeByte(0));
    receive(Message(_MSG_EUD_GENERAL).writeShort(4).writeInt(77));
    EXPECT_EQ(number("failed"), 1);
    EXPECT_EQ(number("got"), 77);
}

using Bouts = Reports;

TEST_F(Bouts, OnlyThePairIsOnTheFieldAndAnEarlyResultWaits) {
    beginLoading(MAPTYPE_TEAM_3V3);
    run(R"(
        local data = LuaData:getSingleton()
        data:luaSetSelectorOnRecvData(function()
            NewBattleMessage:getSingleton():Sworn_friends_pvp_Player_Battle_Out_All(data:getDataTransStream())
        end, LuaData_MSG_SYNGAME_TIME)
    )");
    receive(makeMessage(CalendarCommand::GuildGameTime, std::array<std::uint8_t, 25>{}));
    finishLoading();
    openBlock();
    add(sharingHero());
    for (unsigned i = 0; i < 5; ++i) add(playerRecord(kRivalId + i, i < 3 ? 2 : 1));
    EXPECT_TRUE(shows(NBManager::kFinalResultTag));
    EXPECT_TRUE(battle().getLockSkill());

    battle().Sworn_friends_pvp_Player_Battle_Now(kHeroId, kRivalId + 1, 1);
    EXPECT_EQ(battle().GetEnemyCampPlayerID(), kRivalId + 1);
    EXPECT_TRUE(fighterById(kRivalId + 1)->getIsVisibled());
    EXPECT_FALSE(fighterById(kRivalId)->getIsVisibled());

    Message out =
        makeMessage(_MSG_USERINFO, FighterOut{kRivalId + 1, 902, "Bob", "桃园", FighterOut::Offline});
    battle().Sworn_friends_pvp_Player_Battle_Out_One(&out);
    stage.wait(2.5F);
    EXPECT_FALSE(shows(NBManager::kVersusTag));
    EXPECT_FALSE(fighterById(kRivalId + 1) && fighterById(kRivalId + 1)->IsAlive());
}

TEST_F(Bouts, TheSetUpShowsTheDuelsManaAndLeavesTheHerosOwn) {
    enter(MAPTYPE_TEAM_3V3);
    Record hero = sharingHero();
    hero.nMaxMana = 500;
    add(hero);
    battle().Sworn_friends_pvp_Player_Battle_Now(kHeroId, kRivalId, 1);
    for (unsigned i = 0; i < 5; ++i) add(playerRecord(kRivalId + i, i < 3 ? 2 : 1));
    EXPECT_STREQ(battleHud()->heroSide().mana.number->getText(), "200/200");
    EXPECT_EQ(battleManager()->getCurMp(), 500);
}

TEST_F(Bouts, ABoutBeginsWithoutTheLocksOfTheLast) {
    enter(MAPTYPE_TEAM_3V3);
    for (unsigned i = 0; i < 6; ++i) add(playerRecord(kHeroId + i, i < 3 ? 1 : 2));
    NBManager& manager = *battleManager();
    const auto showsLock = [&] { return manager.skillButton(2)->has(SkillButton::Mark::Lock); };
    manager.creatLockSkillAll();
    manager.onCountDownTimerOut();
    EXPECT_FALSE(showsLock());
}

TEST_F(Bouts, NothingOfAMatchReachesTheNext) {
    beginLoading(MAPTYPE_TEAM_3V3);
    Message out = makeMessage(_MSG_USERINFO, FighterOut{kHeroId});
    battle().Sworn_friends_pvp_Player_Battle_Out_One(&out);
    battle().Sworn_friends_pvp_Player_Battle_Out_All(engine::make<Message>());
    finishLoading();

    enter(MAPTYPE_TEAM_3V3);
    for (unsigned i = 0; i < 6; ++i) add(playerRecord(kHeroId + i, i < 3 ? 1 : 2));
    EXPECT_TRUE(battleHud());
    EXPECT_FALSE(shows(NBManager::kFinalResultTag));
    EXPECT_EQ(battle().getOutFighterId(), 0);
}

TEST_F(Bouts, ServersAreNamedByTheirCode) {
    const VLString first = languageText("str5107");
    const std::pair<int, VLString> kCases[] = {{9100, "99"},  {9099, "4099"},
                                               {5100, "100"}, {902, "1"},
                                               {901, first},  {501, languageText("str9583") + VLString(1)},
                                               {500, first},  {499, ""}};
    for (const auto& [code, label] : kCases) EXPECT_EQ(serverLabel(code), label) << code;
}

class PetMatch : public Reports {
protected:
    static constexpr unsigned kOwn = kPetId;
    static constexpr unsigned kEnemy = kPetId + 10;

    PetMatch() {
        beginLoading(0, 10'000'103);
        for (const Record& owner : {sharingHero(), playerRecord()}) {
            add(owner);
            for (unsigned i = 0; i < 3; ++i) add(petRecord(owner, (owner.ucCamp == 1 ? kOwn : kEnemy) + i));
        }
        finishLoading();
        openBlock();
        battle().eudemon_pvp_Player_Battle_Start();
    }
};

TEST_F(PetMatch, GoesOnAfterADrawAndEndsWithTwoWins) {
    EXPECT_FALSE(heroFighter());
    EXPECT_FALSE(fighterById(kOwn + 1)->getIsVisibled());
    kill({kOwn, kEnemy});
    stage.wait(3.1F);
    EXPECT_EQ(battle().GetSameCampPlayerID(), kOwn + 1);
    kill({kEnemy + 1});
    stage.wait(3.1F);
    EXPECT_FALSE(battle().getIsFinishFight());
    kill({kEnemy + 2});
    EXPECT_TRUE(battle().getIsFinishFight());
    EXPECT_FALSE(shows(NBManager::kLostWindowTag));
}

TEST_F(PetMatch, CampOneLeadsUnlessTheServerHandsTheLeadOver) {
    const auto lead = [](Interact command) { receive(makeMessage(command, kHeroId)); };
    stage.wait(4);
    EXPECT_TRUE(NBRole::isTeamLeader());
    lead(Interact::LeaderOff);
    kill({kEnemy});
    stage.wait(7);
    EXPECT_FALSE(NBRole::isTeamLeader());
    lead(Interact::LeaderOn);
    kill({kOwn + 1});
    stage.wait(7);
    EXPECT_TRUE(NBRole::isTeamLeader());
}

TEST_F(PetMatch, CatchesUpWithTheBoutsThatItsPlayerHasMissed) {
    kill({kEnemy});
    kill({kOwn + 1});
    stage.wait(3.1F);
    EXPECT_EQ(battle().GetSameCampPlayerID(), kOwn + 2);
    kill({kOwn + 2});
    EXPECT_TRUE(shows(NBManager::kLostWindowTag));
}

TEST_F(PetMatch, ItsPauseDoesNotEndTheNextBattle) {
    kill({kEnemy});
    enter();
    stage.wait(4);
    EXPECT_FALSE(battle().getIsFinishFight());
}

}  // namespace
