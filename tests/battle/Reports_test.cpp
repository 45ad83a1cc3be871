/*
 * Checks both directions of the battle's messages. Received reports of hits, kills, walks,
 * statuses and awards must change the fighters and the windows as they say, and the hero's own
 * deeds must go out in the right number, size and byte order. A test enters a map of some kind,
 * adds fighters, calls start() where the fight has to run, and then compares roles with what
 * takeSent() returns. takeSent() also empties the queue, so a call without a use of its result
 * marks the point from which messages count. The kind of map decides much of what is sent and who
 * reports a death.
 */
#include "Battle/Actions/ActionTrees.h"

#include "Battle/Control/NBManager.h"
#include "Battle/Control/SkillButton.h"
#include "Battle/State/BattleNotices.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "Data/TableText.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "Protocol/SkillIds.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "battle/Reports.h"
#include "support/BattleBench.h"
#include "support/Bytes.h"

#include <gmock/gmock.h>

namespace {

using test::Reports;
using testing::ElementsAre;
using VLEngine::VLString;

TEST_F(Reports, AHitChangesLifeByItsWholeAmount) {
    enter();
    Record giant = monsterRecord();
    giant.nMaxLife = giant.nCurrLife = 3'000'000'000;
    const NBRole* target = add(giant);
    // The life and the first hit are beyond a signed 32-bit number, whose limit is 2'147'483'647.
    // A hit of 600'000'000 on 500'000'300 stops at 0 instead of wrapping. A negative amount heals:
    // from 0 even -1 brings back the full life, and the next -1 does not go past it.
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
    // Of these four the 5 goes out as the first hit and the -7 as a heal, while 6 and 8 are kept
    // back.
    for (const int damage : {5, 6, -7, 8}) battle().sendAttackMessage(hitOn(kMonsterId, damage, kHeroId));
    EXPECT_EQ(takeSent(Interact::Attack).size(), 2);
}

TEST_F(Reports, LongReportsAreSplit) {
    enter();
    add(sharingHero());
    // sizes() takes the messages by value because reading a record moves the place in its stream.
    const auto sizes = [](std::vector<Message> messages, const auto& sizeOf) {
        std::vector<std::size_t> counts;
        for (Message& message : messages) counts.push_back(sizeOf(message));
        return counts;
    };
    __stAttackInfo__ attack = hitOn(kMonsterId, 1);
    // One target more than a message holds, so the report is cut into 15 and 1. Kills are cut at
    // 100 victims, and walks at 39 fighters.
    attack.vecTargets.resize(16);
    battle().sendAttackMessage(attack);
    EXPECT_THAT(sizes(takeSent(Interact::Attack),
                      [](Message& m) { return readRecord<__stAttackInfo__>(m)->vecTargets.size(); }),
                ElementsAre(15, 1));
    battle().sendKillMessage({.vecVictims = std::vector<std::uint32_t>(250)});
    EXPECT_THAT(sizes(takeSent(Interact::Kill),
                      [](Message& m) { return readRecord<__stKillInfo__>(m)->vecVictims.size(); }),
                ElementsAre(100, 100, 50));

    // Clearing the last place makes a fighter seem to have moved, so that the next round of walk
    // reports names him although he stands still.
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
    // The first short of a message is its command. at() throws on a command that is not listed
    // here, so an unexpected message fails the test too.
    const std::map<int, char> letters = {{13, 'C'}, {16, 'T'}, {22, 'S'}};
    enter();
    for (const auto& [kind, expected] : kCases) {
        setMapKind(kind);
        battle().sendSkillInfo({});
        battle().sendSkillMoveInfo({});
        // A list of statuses appears at most once in the expected texts, so of the lengths 0, 7
        // and 8 no more than one may be sent.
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
    // The monster still has its full life here, so the report alone has to end the battle. The
    // second report of the same kill must not send a second score.
    kill({kMonsterId});
    kill({kMonsterId});
    EXPECT_TRUE(battle().getIsFinishFight());
    auto scores = takeSent(CopyCommand::Score);
    ASSERT_EQ(scores.size(), 1);
    // The score must reach 3'000 + 3 * 3'000 = 12'000; a higher one is accepted.
    EXPECT_GE(scores[0].readInt(), 3'000 + 3 * 3'000);
    stage.wait(0.1F);
    EXPECT_FALSE(fighterById(kMonsterId));
}

TEST_F(Reports, StolenLifeHealsUnlessTheThiefBurns) {
    enter(MAPTYPE_REHEARSE_MAP);
    add(sharingHero());
    NBRole* thief = add(playerRecord());
    // Half of a hit of 1000 would be 500 stolen life, but only 50 are missing, so the thief ends
    // at kLife. While he burns, the 50 he would have gained are doubled and taken from him
    // instead: kLife - 50 - 100 = kLife - 150. The rate is found through the id of whoever set him
    // on fire.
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
    // The first call sends the damage and clears it, so the second has nothing to send. That is
    // why a single message 2402 is expected below.
    for (int twice = 0; twice < 2; ++twice) battle().sendBossDamageAndClear();
    battle().sendLeaveCopyMapMessage();

    // The messages stand in the order of the calls above. Numbers are little-endian: the command
    // 1700 is 0x17, or 23, and 08430f00 is 0x000F4308, or 1'000'200. The arguments can be found
    // again, such as 1, 2 and 3 in the fourth row and the score's 5 in the eighth.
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
    // An assertion and not an expectation, because the loop reads both lists by the same index.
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
    // The ids as little-endian bytes: 0x000F4241 is 1'000'001, and the friend's is one higher.
    const std::string ofHero = "41420f00";
    const std::string ofFriend = "42420f00";

    hero->setCurLife(kLife - 600);
    friendly->setCurLife(0);
    // f4010000 is 500, so kLife - 600 becomes kLife - 100. Below, ffffffff is -1 and fills up the
    // whole life, but not for the friend, who is at 0: this message does not raise the fallen.
    interact("1b00" + ofHero + "f4010000");
    EXPECT_EQ(hero->getCurLife(), kLife - 100);
    for (const std::string& id : {ofHero, ofFriend}) interact("1b00" + id + "ffffffff");
    EXPECT_EQ(hero->getCurLife(), kLife);
    EXPECT_EQ(friendly->getCurLife(), 0);

    friendly->setCurLife(1);
    battleManager()->setHeroFaceMp(50);
    // Both get 7, but the mana on the hero's face rises only by his own: 50 + 7 = 57.
    for (const std::string& id : {ofHero, ofFriend}) interact("1c00" + id + "07000000");
    EXPECT_EQ(battleManager()->getCurMp(), 57);

    // 0cfeffff is -500 and is taken in thousandths, which gives -0.5.
    interact("1900 0cfeffff");
    EXPECT_EQ(battle().state().damage.m_fDamageFactor, -0.5F);

    // 0b takes the lead from the hero and 0c gives it to the one named, so naming the friend does
    // not make the hero leader. The command 15 then has no effect on the friend until 0c names the
    // hero.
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
    // Put behind another change in the same report, this link shows whether the rest of the list
    // was still worked through: the pet then has kLinkEffect.
    static constexpr __stChgEudStatus__ kLinkToPet{211'021'001, kPetId};

    Statuses() {
        std::string rows = "400011001|9|2|9|9\n400021001|9|2|9|9\n500002002|9|500|9|9\n";
        // scramble() works on the text in place, so it has to run before the file is written. The
        // parser is given a path and not the text.
        scramble(rows, tableKey(LanguageTextParser::getSingleton()->settings()));
        TableParser::getSingleton()->parse(stage.folder().write("rows.ini", rows).c_str(),
                                           TABLE::u_magictypeEx);
    }
    void begin(std::uint32_t kind = MAPTYPE_REHEARSE_MAP) {
        stage.wait(1.1F);  // The texts of the last case float away.
        enter(kind);
        Record hero = sharingHero();
        hero.vecMagics = {101'005'001};
        Record rival = playerRecord();
        // Keeps the rival well away from the hero. stateOf() tells whose text it sees only by the
        // distance, so the two must not stand close together.
        rival.usPosX = 20;
        for (const Record& record : {hero, rival, petRecord(rival)}) add(record);
        start();
    }
    static void report(std::vector<__stChgEudStatus__> changes, unsigned source = kRivalId,
                       unsigned target = kHeroId) {
        receive(
            makeMessage(Interact::ChangeStatus, StatusChanges{kMapId, source, target, std::move(changes)}));
    }

    // Puts the marks that are set into one string, in the order of the list, such as "text frozen
    // locked". A text belongs to a role if it floats less than 100 to his left or right. The lock
    // and the seal are kept by the battle and its manager and not by the role, so they are asked
    // for only when the role is the hero.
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
        // append() returns the string itself, so the blank and the word are added one after the
        // other; the first word gets no blank.
        for (const auto& [isSet, word] : marks)
            if (isSet) state.append(state.empty() ? "" : " ") += word;
        return state;
    }
};

TEST_F(Statuses, EachActsOnItsFighterAndMostDropTheRestWithoutHim) {
    enum Needs { Nobody, Source, Target };
    // Neighbouring numbers mark where one range ends: 400'040'999 acts on the source, 400'041'000
    // on the target. A value of 250 is in thousandths, and so "blunted" stands for a rate of 0.25.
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
        // The change is sent twice more, once with an unknown source and once with an unknown
        // target, each time followed by the link to the pet. A change that needs the missing
        // fighter drops the rest of the report, so the link appears only if needs names the other
        // one or nobody.
        for (const Needs absent : {Source, Target}) {
            report({c.change, kLinkToPet}, absent == Source ? kAbsent : kRivalId,
                   absent == Target ? kAbsent : kHeroId);
            EXPECT_EQ(pet->hasBuffEffect(kLinkEffect), c.needs != absent);
            // Otherwise the second round would find the effect of the first.
            pet->delBuffEffect(kLinkEffect);
        }
    }
}

TEST_F(Statuses, ASealOnAnotherPlayerLeavesTheHeroHisSkills) {
    begin();
    // Source and target are exchanged here. The seal on the skill buttons is the player's own, so
    // a seal on the rival may show its text but must not reach them.
    report({{500'103'001, 2000, 5}}, kHeroId, kRivalId);
    EXPECT_EQ(stateOf(*heroFighter()), "");
    EXPECT_EQ(stateOf(*fighterById(kRivalId)), "text");
}

TEST_F(Statuses, TheHeroThawsWithTheEndOfHisOwnButNotOfBurning) {
    const __stChgEudStatus__ burning{210'500'001};
    begin();
    report({burning, {500'002'001}});
    const __stChgEudStatus__ blunting{221'001'000};
    // Neither the end of the hero's burning nor the end of a status on the rival may thaw him.
    for (const auto& [target, status] : {std::pair(kHeroId, burning), {kRivalId, blunting}}) {
        receive(makeMessage(Interact::RemoveStatus, StatusEnd{.idTarget = target, .status = status}));
        EXPECT_EQ(stateOf(*heroFighter()), "text frozen locked");
    }
    // This names another status than the ice, but it is aimed at the hero, and that is enough to
    // thaw him.
    receive(makeMessage(Interact::RemoveStatus, StatusEnd{.idTarget = kHeroId, .status = blunting}));
    EXPECT_EQ(stateOf(*heroFighter()), "text");
}

TEST_F(Statuses, TheHerosIceAndHisOtherLocksEndApart) {
    constexpr unsigned kNobody = 0;
    const auto opensBlock = [] { openBlock(1, 1); };
    const auto endsBout = [] { battleManager()->show3v3BattleResult(true); };
    const auto awaitsBoss = [] { receive(makeMessage(CalendarCommand::BossLeaveTime, 60, std::uint8_t{})); };
    // Three things can lock the skills beside the ice. When the hero's ice ends, the lock of an
    // opened block goes with it, but the lock of a finished bout stays. While he waits for the
    // boss without ice, the end of somebody else's status unlocks him; with ice it doesn't, unless
    // the id is 0, which frees him as well.
    const struct {
        bool isFrozen;
        std::uint32_t map;
        void (*event)();
        unsigned endOf;
        const char* state;
    } kCases[] = {{true, MAPTYPE_REHEARSE_MAP, opensBlock, kRivalId, "frozen locked"},
                  {true, MAPTYPE_REHEARSE_MAP, opensBlock, kHeroId, ""},
                  {true, MAPTYPE_TEAM_3V3, endsBout, kHeroId, "locked"},
                  {false, MAPTYPE_TEAM_3V3, endsBout, kHeroId, "locked"},
                  {false, MAPTYPE_CALLBOSS_MAP, awaitsBoss, kRivalId, ""},
                  {false, MAPTYPE_CALLBOSS_MAP, awaitsBoss, kNobody, ""},
                  {true, MAPTYPE_CALLBOSS_MAP, awaitsBoss, kRivalId, "frozen locked"},
                  {true, MAPTYPE_CALLBOSS_MAP, awaitsBoss, kNobody, ""}};
    for (const auto& c : kCases) {
        SCOPED_TRACE(&c - kCases);
        begin(c.map);
        if (c.isFrozen) heroFighter()->runAoyiSkillEffect(kStatusFreeze, heroFighter());
        c.event();
        // Checked before the end is received, so that an empty state afterwards means that the
        // lock was taken off and not that it never existed.
        EXPECT_TRUE(battle().getLockSkill());
        receive(makeMessage(Interact::RemoveStatus, StatusEnd{.idTarget = c.endOf, .status = {500'002'001}}));
        EXPECT_EQ(stateOf(*heroFighter()), c.state);
    }
}

TEST_F(Statuses, TheHeroThawsByHimselfWhenNobodyReportsIt) {
    constexpr unsigned kUnknownFreeze = 500'003'001;
    // 500'002'002 has a row in the table that the constructor writes and thaws after 2 seconds.
    // 500'003'001 has none and takes 6.5. The state is read 0.2 seconds before and after that
    // moment.
    for (const auto& [status, seconds] : {std::pair(500'002'002U, 2.0F), {kUnknownFreeze, 6.5F}}) {
        begin();
        report({{status}});
        stage.wait(seconds - 0.2F);
        EXPECT_EQ(stateOf(*heroFighter()), "frozen locked");
        stage.wait(0.4F);
        EXPECT_EQ(stateOf(*heroFighter()), "");
    }
}

TEST_F(Reports, WhoIsHealedWhileHisBodyFadesStandsUp) {
    enter(MAPTYPE_REHEARSE_MAP);
    add(sharingHero());
    const NBRole* fallen = add(playerRecord());
    start();
    receive(makeMessage(Interact::Attack, hitOn(kRivalId, kLife, kHeroId)));
    // Goes on frame by frame until the body begins to fade, for at most 400 frames. The fighter is
    // looked up before his colour is read, because the pointer must not be used once he has been
    // removed.
    for (int frames = 400; frames > 0 && fighterById(kRivalId) && fallen->getColor().a == 255; --frames)
        stage.wait(test::Stage::kFrameSeconds);
    ASSERT_EQ(fighterById(kRivalId), fallen);
    // A negative hit from himself is a heal. It must stop the fading and put him on his feet with
    // his whole life, not just with the 500.
    receive(makeMessage(Interact::Attack, hitOn(kRivalId, -500, kRivalId)));
    stage.wait(1);
    EXPECT_EQ(fallen->getColor().a, 255);
    EXPECT_EQ(fallen->getStatus(), StatusStand);
    EXPECT_EQ(fallen->getCurLife(), kLife);
}

TEST_F(Reports, InAWarTheHeroReportsHisDeathWhenNobodyElseDoes) {
    const auto hit = [](std::int64_t damage) {
        receive(makeMessage(Interact::Attack, hitOn(kHeroId, damage, kRivalId)));
    };
    // The hero waits about a second for somebody else to report his death. A report, a heal or a
    // return within that time calls his own report off. If he returns and falls again, one report
    // is due, for the second fall, and the first must not come on top of it.
    const struct {
        const char* what;
        std::function<void()> follows;  // within the second after his fall
        int reports;
    } kCases[] = {
        {"nothing", [] {}, 1},
        {"the killer's report", [] { kill({kHeroId}); }, 0},
        {"a heal", [&] { hit(-1); }, 0},
        {"his return", [] { add(sharingHero()); }, 0},
        {"his return and another fall", [&] { add(sharingHero()), hit(kLife); }, 1},
    };
    for (const auto& each : kCases) {
        SCOPED_TRACE(each.what);
        enter(MAPTYPE_CAMP_WAR);
        add(sharingHero());
        add(playerRecord());
        start();
        hit(kLife);
        stage.wait(0.5F);
        each.follows();
        // Drops what was sent in the first half second, so only reports made after the event are
        // counted.
        takeSent();
        stage.wait(2);
        EXPECT_EQ(takeSent(Interact::Kill).size(), each.reports);
    }
}

TEST_F(Reports, InADuelTheHeroReportsHisSidesDeathsWhenNobodyElseDoes) {
    const std::pair<std::uint32_t, bool> kCases[] = {
        {MAPTYPE_LIVE_DUEL, true}, {MAPTYPE_REHEARSE_MAP, false}, {MAPTYPE_TEAM_3V3, false}};
    for (const auto& [kind, endsHere] : kCases) {
        SCOPED_TRACE(kind);
        enter(kind);
        for (const Record& record : {sharingHero(), petRecord(sharingHero()), playerRecord()}) add(record);
        start();
        std::vector<unsigned> reported;
        // They fall one after the other, 0.4 seconds apart, and the fight must not be over before
        // the last of them is hit. The hero reports himself and his pet but not the rival,
        // although the blow on the rival was his.
        for (const unsigned id : {kHeroId, kPetId, kRivalId}) {
            EXPECT_FALSE(battle().getIsFinishFight());
            receive(makeMessage(Interact::Attack, hitOn(id, kLife, id == kRivalId ? kHeroId : kRivalId)));
            stage.wait(0.4F);
        }
        stage.wait(1);
        for (Message& message : takeSent(Interact::Kill))
            reported.push_back(readRecord<__stKillInfo__>(message)->vecVictims.at(0));
        EXPECT_THAT(reported, ElementsAre(kHeroId, kPetId));
        EXPECT_EQ(shows(NBManager::kLostWindowTag), endsHere);
    }
}

TEST_F(Reports, InAWarEachDeathCountsOnceHoweverOftenItIsReported) {
    enter(MAPTYPE_CAMP_WAR);
    add(sharingHero());
    start();
    for (const int deaths : {1, 2}) {
        // With a life of 1 a single swing kills, and the hero reports it once. The same death is
        // then received twice more and still adds one to his count.
        add(playerRecord())->setCurLife(1);
        heroFighter()->runSkill(kSwing);
        stage.wait(1);
        EXPECT_EQ(takeSent(Interact::Kill).size(), 1);
        for (int reports = 2; reports > 0; --reports)
            receive(makeMessage(Interact::Kill, __stKillInfo__{kMapId, kHeroId, {kRivalId}, kHeroId}));
        EXPECT_EQ(battleManager()->getKill(kHeroId), deaths);
        // Time for the fallen rival to go before the same id is added again.
        stage.wait(0.1F);
    }
}

TEST_F(Reports, AWalkerJumpsOnlyWhenFarBehind) {
    enter();
    add(sharingHero());
    const NBRole* other = add(playerRecord());
    start();
    // The places in a report are 2.5 times those on the map, so 2000 stands for 800. The player
    // starts at 480. A walk from 1900 begins at 760, only 280 ahead, and he stays where he is and
    // walks; one from 2000 begins 320 ahead, and he jumps.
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
        // 1500 is 600 on the map. He has 120 to go from 480 and must still be short of 580 after
        // 0.1 seconds; otherwise the hit would come too late to hold him.
        const __FightWalk__ walk{kRivalId, kFacingRight, 1500, 1700, 1500, 1700};
        receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{walk}}));
        stage.wait(0.1F);
        if (!isHitFirst) hit();
        EXPECT_LT(other->getPosition().x, 580);
        stage.wait(2);
        EXPECT_NEAR(other->getPosition().x, 600, 20);
    }
}

TEST_F(Reports, AHeroReportsOnceWhereAThrowHasLeftHimAndNoFlinch) {
    enter(MAPTYPE_REHEARSE_MAP);
    const NBRole* hero = add(sharingHero());
    add(playerRecord());
    start();
    const engine::Point place = hero->getPosition();
    receive(makeMessage(Interact::Attack, hitOn(kHeroId, 1)));
    stage.wait(1);
    // A flinch moves the hero for a moment but leaves him where he was, so no walk is reported.
    EXPECT_TRUE(takeSent(_MSG_FIGHT_WALK).empty());

    receive(makeMessage(Interact::Attack, throwOf(kHeroId)));
    stage.wait(4);
    std::vector<Message> reports = takeSent(_MSG_FIGHT_WALK);
    ASSERT_EQ(reports.size(), 1);
    // Shows that the throw has really carried him away; without that, the place in the report
    // would prove nothing.
    EXPECT_GT(engine::distance(hero->getPosition(), place), 100);
    EXPECT_NEAR(readRecord<FightWalks>(reports[0])->walks.at(0).usEndX, hero->getPosition().x, 1);
}

TEST_F(Reports, APlayerWhoIsThrownOrStunnedWhileHeWalksDoesNotWalkOn) {
    for (const bool isThrown : {true, false}) {
        enter(MAPTYPE_REHEARSE_MAP);
        add(sharingHero());
        NBRole* other = add(playerRecord());
        start();
        // This walk leads from 480 to 80 on the map. He has hardly begun when the throw or the
        // stun comes, so he must still be beyond 350 four seconds later.
        const __FightWalk__ walk{kRivalId, kFacingLeft, 1200, 1700, 200, 1700};
        receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{walk}}));
        stage.wait(0.1F);
        if (!isThrown) other->AddXuanYunTitleEffect(9);
        receive(makeMessage(Interact::Attack, isThrown ? throwOf(kRivalId) : hitOn(kRivalId, 1, kHeroId)));
        stage.wait(0.1F);
        // As from a slow link: he reported this before he was thrown.
        if (isThrown) receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{walk}}));
        stage.wait(4);
        EXPECT_GT(other->getPosition().x, 350);
    }
}

TEST_F(Reports, AWalkEndsTheBlowsThatALinkHeldUpButNoThrow) {
    enter(MAPTYPE_REHEARSE_MAP);
    add(sharingHero());
    const NBRole* other = add(playerRecord());
    start();
    const auto strike = [] {
        receive(makeMessage(Interact::Skill,
                            __struSkillInfo__{kMapId, kRivalId, kSwing, 1200, 1700, kFacingRight}));
    };
    const auto walk = [] {
        const __FightWalk__ report{kRivalId, kFacingRight, 1500, 1700, 1600, 1700};
        receive(makeMessage(_MSG_FIGHT_WALK, FightWalks{{report}}));
    };
    // Three blows arrive at once, as after a delay. The walk must end them and put him at its
    // start, 1500 or 600 on the map, without a frame in between.
    for (int i = 0; i < 3; ++i) strike();
    walk();
    EXPECT_EQ(other->getStatus(), StatusMove);
    EXPECT_NEAR(other->getPosition().x, 600, 20);

    receive(makeMessage(Interact::Attack, throwOf(kRivalId)));
    strike();
    walk();
    // The throw, the blow behind it and the walk are all still there: this time the walk waits its
    // turn.
    EXPECT_EQ(other->getActionCount(), 3);
}

TEST_F(Reports, AHeroWhoIsBusyWhileTheViewScrollsTellsAfterwardsWhereHeIs) {
    enter();
    NBRole* hero = add(sharingHero());
    start(1);
    openBlock(1, 1);
    // The delay keeps the hero busy for five seconds while the view scrolls. Reports from the
    // first 4.5 are dropped, so those left were sent around its end, and the last must name the
    // place where he stands.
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
    // He is put 600 ahead while he is still busy. Once the delay is over, nothing may walk him
    // back to where the scrolling would have led him.
    const float ahead = hero->getPosition().x + 600;
    hero->setPosition({ahead, hero->getPosition().y});
    stage.wait(5);
    EXPECT_NEAR(hero->getPosition().x, ahead, 1);
}

TEST_F(Reports, TheWorldBossLosesWhatOthersDeal) {
    enter(MAPTYPE_BOSS_MAP);
    Record record = monsterRecord();
    record.ucBossType = kEventBossTypes.first;
    const NBRole* boss = add(record);
    receive(makeMessage(CalendarCommand::BossDamage, kMonsterId, 400U));
    EXPECT_EQ(boss->getCurLife(), kLife - 400);
    // As a signed number this would be -1, which means a full heal in other messages. Here it is a
    // loss greater than the life that is left, and it must end at 0.
    receive(makeMessage(CalendarCommand::BossDamage, kMonsterId, UINT32_MAX));
    EXPECT_EQ(boss->getCurLife(), 0);
}

TEST_F(Reports, AnAwardListsItsGiftsAndItsButtonLeaves) {
    BattleAward award{.result = BattleAward::Won, .extras = {{100, 9}, {101, 0}}};
    // An amount takes its text from its index: 9179 + 1 = 9180 and 9179 + 7 = 9186. Amounts of 0
    // are left out, but an extra of 0 is listed. The 30 appears a second time with str9193, while
    // the 9 of the first extra does not appear.
    award.amounts[1] = 500;
    award.amounts[7] = 30;
    const VLString separator = languageText("str9190");
    EXPECT_EQ(awardList(award), VLString(500) + languageText("str9180") + separator + "30" +
                                    languageText("str9186") + separator + "30" + languageText("str9193") +
                                    separator + "0" + languageText("str9191"));

    enter(MAPTYPE_MINI_BOSS_MAP, 100'000'150);
    receive(makeMessage(CalendarCommand::Award, award));
    // Nobody taps the box. It sends the command to leave by itself within this time, and only
    // once.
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
    // The award of a loser is held back until the lost window has been shown. If another battle is
    // entered in between, it must be gone, and the lost window of that battle must not bring it
    // up.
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
    // The 4 has already been read when the selector runs, so the script's first readInt() gets the
    // 77.
    receive(Message(_MSG_EUD_GENERAL).writeShort(4).writeInt(77));
    EXPECT_EQ(number("failed"), 1);
    EXPECT_EQ(number("got"), 77);
}

}  // namespace
