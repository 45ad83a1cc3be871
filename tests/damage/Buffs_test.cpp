/*
 * Checks buffs from table row to effect: a trigger and its effects are defined as rows, given to a
 * fighter, and judged by the hits, movement, life or outgoing reports that follow. Durations are
 * in milliseconds while wait takes seconds, so the usual 300 has run out after a wait of 0.45.
 * Buffs given directly are reported to the peer, whereas those that arrive in a BuffTime message
 * are mirrored and follow the peer's reports. The companion tests at the end use the same
 * triggers, fired by her casts, hits and kills.
 */
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BeautyBattleRole.h"
#include "Battle/Damage/Buffs/BeautySkillManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Buffs/BuffMessageManager.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "damage/DamageTest.h"
#include "support/Bytes.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Buffs : public DamageTest {
protected:
    // Defines a trigger that always fires, with a list of its own. An effect is "kind|value
    // type|value|skills|key".
    const _stuBuffTrigger_& define(const std::vector<std::string>& effects,
                                   _stuBuffTrigger_ t = {.duration = 300}) {
        // The new id names both the trigger and its effect list, so a test can also pass it as
        // another trigger's effectListId2.
        const unsigned id = ++lastId_;
        for (const std::string& effect : effects)
            addRow(ENewTableType::BuffEffect, fmt::format("{}|{}", id, effect));
        addRow(ENewTableType::BuffTrigger, fmt::format("{0}|9999|{0}|{1}|0|{2}|{3}|{4}|{5}|{6}|{7}|{8}", id,
                                                       t.effectListId2, t.targetType, t.range, t.duration,
                                                       t.coolTime, t.condiType, t.condiValue, t.maxTargets));
        // The 300 ms hold only when no trigger is passed. A caller that names other fields but no
        // duration gets the default of the struct.
        return *NewTableParser::getSingleton()->getBuffTrigger(id);
    }
    void give(std::uint32_t id, const _stuBuffTrigger_& trigger, std::uint32_t amount = 0) {
        buffs().addBuff(&role(id), &trigger, amount);
    }
    static BuffManager& buffs() { return *BuffManager::getSingleton(); }
    static BuffTriggerManager& triggers() { return *BuffTriggerManager::getSingleton(); }

    // Each report as it went out.
    std::vector<std::vector<stBuffTime>> sentReports() {
        std::vector<std::vector<stBuffTime>> reports;
        // The command has already been read by sent(), so reading starts at the one-byte count of
        // the list.
        for (auto& message : sent(Interact::BuffTime))
            readFields(message, counted<std::uint8_t>(reports.emplace_back()));
        return reports;
    }

private:
    // The first trigger of a test gets 5001, a number that the byte test of the report expects.
    unsigned lastId_ = 5000;
};

TEST_F(Buffs, EachKindActsOnHitsUntilItEnds) {
    // Without a buff a basic attack takes 1000 and a skill 2000. A buff that would bring a hit to
    // zero or below leaves 1, as with 1000 - 1200. Several effects apply in turn: 1000 + 200 is
    // halved to 600, and 250 more gives 850. In the row with 1492 and 1497 the hit is doubled to
    // 2000 before 500 is added. The fourth row holds three effects that must leave the hit at
    // 1000.
    const struct {
        std::uint32_t holder;
        std::vector<std::string> effects;
        Damage damage;
        bool isSkill = false;
    } cases[] = {
        {kHero, {"1411|1|200||1"}, 1200},
        {kHero, {"1411|2|1200||1"}, 1},
        {kHero, {"1411|3|200||1", "1411|4|500||2", "1411|3|250||3"}, 850},
        {kHero, {"1411|9|200||1", "1476|1|200||1", "77|1|200||1"}, 1000},
        {kRival, {"1421|1|4000||1"}, 500},
        {kHero, {"1457|1|500||1"}, 2500, true},
        {kRival, {"1458|1|4000||1"}, 1000, true},
        {kRival, {"2457|4|250||1"}, 1500, true},
        {kRival, {"1474|1|10000||1"}, 500},
        {kHero, {"1477|1|6000||1"}, 1500},
        {kHero, {"1478|1|6000||1"}, 3000, true},
        {kRival, {"1479|1|10000||1"}, 1},
        {kRival, {"1481|1|300||1"}, 700},
        {kHero, {"1492|1|10000||1", "1497|1|500||1"}, 2500},
        {kHero, {"1498|1|30||1"}, 1030},
        {kRival, {"3005|0|250||1"}, 250},
        {kHero, {"3008|0|0||1"}, 2000},
        {kRival, {"3014|0|250||1"}, 750},
        {kRival, {"3014|0|2000||1"}, 1},
    };
    add(hero());
    add(rival());
    for (const auto& each : cases) {
        SCOPED_TRACE(each.effects.back());
        const stuMagictype skill = each.isSkill ? skillAttack() : basicAttack();
        give(each.holder, define(each.effects));
        EXPECT_EQ(hit(role(kHero), role(kRival), skill).lifeLost, each.damage);
        wait(0.45F);
        // The 300 ms are over, so the same attack must be back at its plain damage. This also
        // keeps one case from leaking into the next.
        EXPECT_EQ(hit(role(kHero), role(kRival), skill).lifeLost, each.isSkill ? 2000 : 1000);
    }
}

TEST_F(Buffs, SomeKindsCancelThoseOfTheOtherSide) {
    add(hero());
    add(rival());
    // The last column is the damage while only the lasting buff works. With both running, a hit
    // must come out at the plain 1000.
    const struct {
        const char *lasting, *cancelling;
        std::uint32_t canceller;
        Damage uncancelled;
    } cases[] = {
        {"1474|1|10000||1", "1475|1|10000||1", kHero, 500},
        {"1474|1|10000||1", "3003|0|0||1", kRival, 500},
        {"1479|1|10000||1", "1480|1|10000||1", kHero, 1},
        {"1492|1|10000||1", "1496|1|12000||1", kRival, 2000},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.cancelling);
        // A lasting buff that raises damage belongs to the attacker, one that lowers it to the
        // target. Its 700 ms outlive the 300 ms of the cancelling one, so the hit after 0.45
        // seconds shows it alone, and after 0.9 seconds both are gone.
        give(each.uncancelled > 1000 ? kHero : kRival, define({each.lasting}, {.duration = 700}));
        give(each.canceller, define({each.cancelling}));
        EXPECT_EQ(hit(role(kHero), role(kRival)).lifeLost, 1000);
        wait(0.45F);
        EXPECT_EQ(hit(role(kHero), role(kRival)).lifeLost, each.uncancelled);
        wait(0.45F);
    }
}

TEST_F(Buffs, LocksKeepAFighterFromWalkingOrStrikingUntilTheyEnd) {
    const struct {
        const char* effect;
        bool walks, strikes;
    } cases[] = {{"3000|0|0||1", false, false}, {"3002|0|0||1", false, true}, {"3009|0|0||1", true, false}};
    // One attempt takes 0.9 seconds, 0.6 for the swing and 0.3 for the walk, and so fits into a
    // lock of 1000 ms. Life is read before the swing, and whether it struck is judged at the very
    // end.
    const auto tryToAct = [&] {
        const std::uint32_t life = role(kRival).getCurLife();
        role(kHero).runSkill(kSwing);
        wait(0.6F);
        const engine::Point start = role(kHero).getPosition();
        role(kHero).moveToPosition(start + engine::Point{40, 0});
        wait(0.3F);
        const bool walked = role(kHero).getPosition() != start;
        role(kHero).stopMove();
        // Puts the hero back beside the rival, since after a walk the next swing might not reach.
        role(kHero).setPosition(role(kRival).getPosition() - engine::Point{80, 0});
        return std::pair(walked, role(kRival).getCurLife() < life);
    };
    add(hero());
    add(inReach(rival())).setProperty(PropertySteadfast);
    for (const auto& each : cases) {
        SCOPED_TRACE(each.effect);
        give(kHero, define({each.effect}, {.duration = 1000}));
        EXPECT_EQ(tryToAct(), std::pair(each.walks, each.strikes));
        // Brings the time since the lock began to 1.2 seconds, past its 1000 ms.
        wait(0.3F);
        EXPECT_EQ(tryToAct(), std::pair(true, true));
    }
}

TEST_F(Buffs, SomeAreUsedUp) {
    Record defender = rival();
    defender.nSkillDef = 3000;
    add(hero());
    add(defender);
    give(kRival, define({"3011|0|500||1"}));
    // The shield holds 500 thousandths of the skill defence of 3000, which is 1500. The first hit
    // of 1000 is absorbed down to the minimum of 1, the second meets the remaining 500, and the
    // third finds nothing left.
    for (const Damage damage : {1, 500, 1000}) EXPECT_EQ(hit(role(kHero), role(kRival)).lifeLost, damage);
    give(kHero, define({"3008|0|0||1"}));
    // The sure critical hit is spent by the first hit, although its time is not up.
    for (const Damage damage : {2000, 1000}) EXPECT_EQ(hit(role(kHero), role(kRival)).lifeLost, damage);

    give(kRival, define({"3011|0|500||1"}));
    wait(0.45F);
    // A shield that nobody has hit still ends with its time.
    EXPECT_EQ(hit(role(kHero), role(kRival)).lifeLost, 1000);
}

TEST_F(Buffs, AShieldThatThePeerRepeatsIsUsedUpOnce) {
    Record defender = rival();
    defender.nSkillDef = 3000;
    add(hero());
    add(defender);
    const unsigned id = define({"3011|0|500||1"}).id;
    const auto report = [&](std::uint32_t leftTime) {
        const std::vector<stBuffTime> shield = {{kRival, 1, id, 3011, leftTime}};
        receive(makeMessage(Interact::BuffTime, counted<std::uint8_t>(shield)));
    };
    const auto lost = [&] { return hit(role(kHero), role(kRival)).lifeLost; };
    // Falling left times mean the same shield, so the repeats must not refill its 1500: the hits
    // lose 1, 500 and 1000 as with a shield of one's own. A left time that rises again, from 1500
    // to 3000, announces a new shield, and the next hit loses 1 once more.
    report(2500);
    EXPECT_EQ(lost(), 1);
    report(2000);
    EXPECT_EQ(lost(), 500);
    report(1500);
    EXPECT_EQ(lost(), 1000);
    report(3000);
    EXPECT_EQ(lost(), 1);
}

TEST_F(Buffs, OneLowersTheAmendOfTheGodWeapon) {
    Record attacker = hero(), defender = rival();
    attacker.nEliteWeaponsCd = 1000;
    attacker.nEliteWeaponsAmend = defender.nEliteWeaponsAmend = 8000;
    defender.nDef = 4000;
    // Makes the god weapon due, so that its share is part of the hit.
    add(attacker).setGodWeaponTimeOut(true);
    give(kHero, define({"3012|0|1000||1"}));
    // The buff lowers one part of the hit from 750 to 500. Once it has ended, the same hit takes
    // 1500 instead of 1250.
    EXPECT_EQ(hit(role(kHero), add(defender)).lifeLost, 750 + 500);
    wait(0.45F);
    EXPECT_EQ(hit(role(kHero), role(kRival)).lifeLost, 750 + 750);
}

TEST_F(Buffs, HealsAndSpeed) {
    add(hero()).setCurLife(1000);
    // The effects heal in order. The first gives 250 thousandths of the amount 800, so 1000
    // becomes 1200; the second gives half of the current life, 600 more, which makes 1800. In the
    // other order the result would be 1700.
    give(kHero, define({"3004|0|250||1", "3010|0|500||1"}), 800);
    EXPECT_EQ(role(kHero).getCurLife(), 1800U);

    const int usual = role(kHero).getMoveInterval();
    give(kHero, define({"3001|4|50||1"}));
    EXPECT_EQ(role(kHero).getMoveInterval(), usual / 2);
    wait(0.45F);
    EXPECT_EQ(role(kHero).getMoveInterval(), usual);
}

TEST_F(Buffs, ACoolTimeKeepsABuffFromReturning) {
    add(hero());
    const auto& lock = define({"3002|0|0||1"}, {.duration = 100, .coolTime = 500});
    give(kHero, lock);
    wait(0.25F);
    // The buff itself ended after 100 ms, but its cool time of 500 still runs, so this one is
    // refused. The refusal must not start the cool time anew, or the attempt 0.6 seconds after the
    // first would fail too.
    give(kHero, lock);
    EXPECT_FALSE(buffs().isMoveLocked(kHero));
    wait(0.35F);
    give(kHero, lock);
    EXPECT_TRUE(buffs().isMoveLocked(kHero));
}

TEST_F(Buffs, TheFirstOfTwoLocksToEndFrees) {
    add(hero());
    give(kHero, define({"3009|0|0||1"}));
    give(kHero, define({"3009|0|0||2"}, {.duration = 5000}));
    // While the go status is set, the lock outlasts its 300 ms.
    battleManager()->setGoStatus(true);
    wait(0.45F);
    EXPECT_TRUE(battle().getLockSkill());
    battleManager()->setGoStatus(false);
    wait(0.45F);
    // The second lock has more than four seconds left, yet the end of the first one releases the
    // battle's skill lock.
    EXPECT_FALSE(battle().getLockSkill());
}

TEST_F(Buffs, AFighterWhoDiesFrozenIsFreedAndReportedOnce) {
    add(hero());
    give(kHero, define({"3000|0|0||1"}, {.duration = 9000}));
    EXPECT_TRUE(buffs().isMoveLocked(kHero) && battle().getLockSkill());
    // Death ends the freeze long before its 9 seconds are over. The wait of 2 seconds leaves room
    // for repeats, so a single report proves that the end is told once and not again.
    role(kHero).setCurLife(0);
    wait(2);

    EXPECT_FALSE(buffs().isMoveLocked(kHero) || battle().getLockSkill());
    const auto reports = sentReports();
    ASSERT_EQ(reports.size(), 1U);
    // A left time of 0 tells the peer that the buff has ended.
    EXPECT_EQ(reports[0].at(0).leftTime, 0U);
}

TEST_F(Buffs, OwnOnesAreRepeatedAndThoseOnTheOtherPlayerAreNot) {
    add(hero());
    add(rival());
    const auto& trigger = define({"1411|1|1||7", "3010|0|1||7"}, {.duration = 1200});
    give(kHero, trigger);
    give(kRival, trigger);
    BuffMessageManager::getSingleton()->changeAI(false);
    wait(2.2F);

    // Flattens the reports into pairs of fighter and whether the buff still runs, so it does not
    // matter how the entries are spread over messages.
    std::vector<std::pair<std::uint32_t, bool>> running;
    for (const auto& report : sentReports())
        for (const stBuffTime& buff : report) running.emplace_back(buff.roleId, buff.leftTime != 0);
    using testing::Pair;
    // Both starts and both ends are reported, but in between only the hero's buff is repeated. The
    // 1200 ms leave time for one repeat. Just one of the trigger's two effects shows up for each
    // fighter.
    EXPECT_THAT(running, ElementsAre(Pair(kHero, true), Pair(kRival, true), Pair(kHero, true),
                                     Pair(kHero, false), Pair(kRival, false)));
}

TEST_F(Buffs, MoreThanFitIntoAReportTakeTurns) {
    add(hero());
    // Each buff gets a key of its own, by which the reports are told apart below.
    for (int key = 0; key < 60; ++key)
        give(kHero, define({fmt::format("1411|1|1||{}", key)}, {.duration = 9000}));
    wait(1.1F);

    std::set<std::uint32_t> keys;
    for (const auto& report : sentReports()) {
        EXPECT_EQ(report.size(), 49U);
        for (const stBuffTime& buff : report) keys.insert(buff.effectKey);
    }
    // A report holds 49 of the 60 buffs, so a later one must begin with those left out for all
    // keys to appear.
    EXPECT_EQ(keys.size(), 60U);
}

TEST_F(Buffs, AMirroredOneLastsUntilThePeerEndsItAndNeverHeals) {
    add(hero()).setCurLife(1000);
    const unsigned id = define({"3002|0|0||7", "3010|0|500||7"}).id;
    const auto report = [&](std::uint32_t leftTime) {
        const std::vector<stBuffTime> both = {{kHero, 7, id, 3002, leftTime}, {kHero, 7, id, 3010, leftTime}};
        receive(makeMessage(Interact::BuffTime, counted<std::uint8_t>(both)));
    };
    // The left time of 300 ms is long over after one second, but a mirrored buff waits for the
    // peer's word. The healing effect in the same report must not change the life, which the 500
    // would otherwise raise by half.
    report(300);
    wait(1);
    EXPECT_TRUE(buffs().isMoveLocked(kHero));
    EXPECT_EQ(role(kHero).getCurLife(), 1000U);
    report(0);
    EXPECT_FALSE(buffs().isMoveLocked(kHero));
    // What came from the peer is not sent back.
    EXPECT_THAT(sentReports(), IsEmpty());
}

TEST_F(Buffs, MirroredOnesEndByThemselvesWhenThePeerIsSilent) {
    add(hero());
    add(rival());
    const auto report = [&](std::uint32_t holder, std::uint32_t duration, std::uint32_t lastLeftTime) {
        const unsigned id = define({"3002|0|0||7"}, {.duration = duration}).id;
        // Reports twice, so that the second left time has to replace the first.
        for (const std::uint32_t leftTime : {duration, lastLeftTime}) {
            const std::vector<stBuffTime> buff = {{holder, 7, id, 3002, leftTime}};
            receive(makeMessage(Interact::BuffTime, counted<std::uint8_t>(buff)));
        }
    };
    // In the second case 3000 is followed by 300, and the buff must end as early as in the first.
    // The endless case stands last because its lock outlasts the loop.
    for (const auto& [duration, lastLeftTime] :
         {std::pair(300U, 300U), {3000U, 300U}, {UINT32_MAX, UINT32_MAX}}) {
        report(kHero, duration, lastLeftTime);
        report(kRival, duration, lastLeftTime);
        // With 300 ms left and no further report, a mirrored buff must hold for 1.6 seconds and be
        // gone after 2. Shortening this grace would drop buffs whose next report is merely late.
        wait(1.6F);
        for (const std::uint32_t id : {kHero, kRival}) EXPECT_TRUE(buffs().isMoveLocked(id));
        wait(0.4F);
        for (const std::uint32_t id : {kHero, kRival})
            EXPECT_EQ(buffs().isMoveLocked(id), duration == UINT32_MAX);
    }
    EXPECT_THAT(sentReports(), IsEmpty());
}

TEST_F(Buffs, AReportListsFighterKeyTriggerKindAndTime) {
    add(hero());
    give(kHero, define({"1411|1|1||7"}, {.duration = 0x7000}));
    // Sent before any time passes, so the left time is still the full 0x7000.
    BuffMessageManager::getSingleton()->sendInteractSynBuffTime();
    // All numbers are little-endian. After the command 0x26 and a count of 1 come fighter 1000001,
    // key 7, trigger 5001, kind 1411 and the left time.
    EXPECT_EQ(test::hexOf(sentInteractions().at(0)),
              test::hex("2600 01 41420f00 07000000 89130000 83050000 00700000"));
}

TEST_F(Buffs, ThoseOfAPlayerWhoIsOutEndWithTheNextBout) {
    newBattle(MAPTYPE_TEAM_3V3);
    add(hero());
    const std::vector<stBuffTime> frozen = {{kHero, 1, define({"3000|0|0||1"}).id, 3000, 300}};
    // The freeze arrives as a mirrored buff, while the next one is given here. The new bout must
    // end the first and keep the second.
    receive(makeMessage(Interact::BuffTime, counted<std::uint8_t>(frozen)));
    give(kHero, define({"3008|0|0||1"}));
    ASSERT_TRUE(buffs().isMoveLocked(kHero));

    battle().Sworn_friends_pvp_Player_Battle_Now(kHero, kRival + 2, 2);
    EXPECT_FALSE(buffs().isMoveLocked(kHero));
    EXPECT_TRUE(buffs().mustCrit(kHero));
}

TEST_F(Buffs, ThoseOfPetsAgeOnlyOnTheLeadersClient) {
    for (const Record& each : {hero(), petOf(kHero)}) give(add(each).getID(), define({"3002|0|0||1"}));
    // Without the lead, the client lets its own hero's buff run out but holds the pet's. Taking
    // the lead back makes the pet's buff age again.
    BuffMessageManager::getSingleton()->changeAI(false);
    wait(0.45F);
    EXPECT_FALSE(buffs().isMoveLocked(kHero));
    EXPECT_TRUE(buffs().isMoveLocked(kPet));
    BuffMessageManager::getSingleton()->changeAI(true);
    wait(0.45F);
    EXPECT_FALSE(buffs().isMoveLocked(kPet));
}

TEST_F(Buffs, TriggersFireOnTheEventsOfAHit) {
    // Each case hangs one trigger on a fighter and lists who must receive its walking lock. The
    // pairs with values 2 and 3, and 19 and 21, lie on both sides of a limit: there are two
    // critical hits, and one of them takes 2000 of 100000 life, which is 20 thousandths.
    const struct {
        std::uint32_t holder;
        _stuBuffTrigger_ trigger;
        std::vector<std::uint32_t> receivers;
    } cases[] = {
        // The hero's first hit is blocked, and two critical ones of 2000 follow. His god weapon is due.
        {kHero, {.targetType = 2, .condiType = 3, .condiValue = 2}, {kRival}},
        {kHero, {.targetType = 2, .condiType = 3, .condiValue = 3}, {}},
        {kRival, {.targetType = 1, .condiType = 4, .condiValue = 19}, {kRival}},
        {kRival, {.targetType = 1, .condiType = 4, .condiValue = 21}, {}},
        {kRival, {.targetType = 4, .condiType = 5}, {kHero, kPet}},
        {kHero, {.targetType = 1, .condiType = 5}, {}},
        {kHero, {.targetType = 3, .condiType = 8}, {kHero, kPet}},
        {kHero, {.targetType = 3, .range = 50, .condiType = 9}, {kHero}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        // A new battle for each case, so that no lock or trigger of the case before counts.
        newBattle();
        Record sides[] = {hero(), rival(), petOf(kHero)};
        sides[0].idBeautyTemplate = sides[1].idBeautyTemplate = 1;
        sides[1].nBlock = 10'000;
        // Moves the pet aside, so that the range of 50 in the last case reaches the hero alone.
        sides[2].usPosX += 5;
        for (const Record& side : sides) add(side);
        triggers().addConditionTypes(each.holder, define({"3002|0|0||1"}, each.trigger).id);

        role(kHero).setGodWeaponTimeOut(true);
        hit(role(kHero), role(kRival));
        // The first effect cancels the rival's block and the second makes the following two hits
        // critical.
        give(kHero, define({"1475|1|10000||1", "1492|1|10000||1"}));
        hit(role(kHero), role(kRival));
        hit(role(kHero), role(kRival));

        std::vector<std::uint32_t> receivers;
        for (const Record& side : sides)
            if (buffs().isMoveLocked(side.idRole)) receivers.push_back(side.idRole);
        EXPECT_EQ(receivers, each.receivers);
    }
}

TEST_F(Buffs, ATriggerFiresWhenASwingKillsItsHolder) {
    Record victim = inReach(rival());
    // One point of life, so the swing is sure to kill the holder while his trigger must still find
    // its target.
    victim.nCurrLife = 1;
    add(victim);
    add(petOf(kRival));
    triggers().addConditionTypes(
        kRival, define({"3002|0|0||1"}, {.targetType = 4, .duration = 9000, .condiType = 6}).id);
    add(hero()).runSkill(kSwing);
    wait(1);
    EXPECT_TRUE(buffs().isMoveLocked(kHero));
    EXPECT_FALSE(buffs().isMoveLocked(kRivalPet));
}

TEST_F(Buffs, DianWeisLastStandFiresItsTrigger) {
    const unsigned id = define({"3002|0|0||1"}, {.targetType = 3, .duration = 9000, .condiType = 12}).id;
    // The trigger is tied to the pet's skill through the last column of this row, not through
    // addConditionTypes.
    addRows(TABLE::magic_fight_dynExpand, fmt::format("211023001|0|1000|1000|0|0|0|0|{}-0", id));
    add(hero());
    hit(add(rival()), add(knowing(petOf(kHero), {211023001})));
    EXPECT_TRUE(buffs().isMoveLocked(kHero));
}

TEST_F(Buffs, OneClearsTheCoolDowns) {
    constexpr int kSlot = 2;
    newBattle(MAPTYPE_COPYMAP);
    Record caster = knowing(hero(), {101'005'001});
    caster.nMaxMana = 200;
    add(caster);
    battleManager()->pressButton(kSlot);
    wait(0.2F);
    // Makes sure that the skill was cast, as the check below would also pass if no cool-down had
    // ever begun.
    ASSERT_GT(battleManager()->getCoolTime(kSlot), 1);
    give(kHero, define({"3007|0|0||1"}));
    EXPECT_LT(battleManager()->getCoolTime(kSlot), 0.1F);
}

class Companions : public Buffs {
protected:
    static constexpr std::uint32_t kSkill = 700'000'001;

    Companions() {
        // The skill has type 700000, which the skill lists below refer to, power 1000 and an
        // interval of 1000 ms.
        addRow(ENewTableType::MagicType, "700000001|舞|700000|1|0|1000|0||0|1000|0|0|0|0");
        add(hero());
    }
    static BeautySkillManager& companions() { return *BeautySkillManager::getSingleton(); }
    // The sample's skill that throws a wave, and a fighter whom the hero's wave passes through.
    static stuMagictype wave() { return TableParser::getSingleton()->getMagicTypeByKey(101'006'001); }
    static Record inTheWay(Record fighter) {
        fighter.usPosX = 16;
        return fighter;
    }
    // Lets the hero's companion hit a fighter; unchanged, she takes 2700.
    Outcome strike(NBRole& target) {
        // Casting comes first: it provides the companion where a test has not added one, and gives
        // her the skill that is read below.
        companions().beautyTryRunSkill(&role(kHero), kSkill, true);
        NBRole& companion = *companions().getBeautyRoleById(kHero);
        return hit(companion, target, companion.getSkill());
    }
};

TEST_F(Companions, CastAfterHalfTheirIntervalUnlessTheOwnerReels) {
    triggers().addConditionTypes(kHero, define({"3010|0|1000||1"}, {.targetType = 1, .condiType = 7}).id);
    companions().addBeautySkill(hero(), kSkill, false);
    role(kHero).setCurLife(1);

    // Each cast doubles the owner's life.
    for (const auto& [seconds, life] : {std::pair(0.45F, 1U), {0.25F, 2U}, {0.8F, 2U}, {0.4F, 4U}}) {
        wait(seconds);
        EXPECT_EQ(role(kHero).getCurLife(), life);
    }
    role(kHero).setHurtStatus(HurtThrown);
    EXPECT_FALSE(companions().beautyTryRunSkill(&role(kHero), kSkill, false));
}

TEST_F(Companions, ABuffCastsAndAnotherRaisesTheListedSkills) {
    // The list 0,700000 includes the type of her skill and adds 500 thousandths, so 2700 becomes
    // 4050. The list 700001 does not match; if it counted too, the hit would take 5400.
    give(kHero, define({"3006|0|700000001||1", "3013|0|500|0,700000|1", "3013|0|500|700001|2"}));
    ASSERT_TRUE(companions().getBeautyRoleById(kHero));
    const Outcome outcome = strike(add(rival()));
    EXPECT_EQ(outcome.lifeLost, 4050);
    // Her hits are reported in the name of her owner.
    EXPECT_EQ(outcome.attack.idAttacker, kHero);
    wait(0.45F);
    EXPECT_EQ(strike(role(kRival)).lifeLost, 2700);
}

TEST_F(Companions, HitsCountByTargetsWithinHalfASecond) {
    triggers().addConditionTypes(
        kHero, define({"3002|0|0||1"},
                      {.targetType = 2, .duration = 9000, .condiType = 1, .condiValue = 2, .maxTargets = 1})
                   .id);
    // Two hits on the same rival count as one target and miss the required two. Waiting past half
    // a second keeps them out of the next count.
    strike(add(rival()));
    strike(role(kRival));
    wait(0.55F);
    EXPECT_FALSE(buffs().isMoveLocked(kRival));

    // Now two different targets are hit in time, but maxTargets lets only one of them, the rival,
    // receive the lock.
    strike(role(kRival));
    strike(add(monster()));
    wait(0.55F);
    EXPECT_TRUE(buffs().isMoveLocked(kRival));
    EXPECT_FALSE(buffs().isMoveLocked(monster().idRole));
}

TEST_F(Companions, KillsHealByTheVictimsLifeAtOnceAndWithTheQueue) {
    triggers().addConditionTypes(kHero, define({"3004|0|1000||1"}, {.targetType = 1, .condiType = 11}).id);
    triggers().addConditionTypes(kHero, define({"3004|0|1000||2"}, {.targetType = 1, .condiType = 2}).id);
    role(kHero).setCurLife(1);
    for (const std::uint32_t life : {300, 20}) {
        // The life doubles as the monster's number, which gives the two victims different ids.
        NBRole& victim = add(monster(life));
        victim.setCurLife(life);
        strike(victim);
    }
    // The first trigger heals at each kill: 1 + 300 + 20 = 321. The second waits for the queue and
    // adds only 300, not the 320 of both victims.
    EXPECT_EQ(role(kHero).getCurLife(), 321U);
    wait(0.55F);
    EXPECT_EQ(role(kHero).getCurLife(), 621U);
}

// She is invisible herself, so only what she throws can hit.
TEST_F(Companions, SheShowsForAMomentAndHerToolsHit) {
    const auto elements = [] { return getMapLayer()->arrayOfElement()->count(); };
    constexpr std::uint32_t kTool = 700'069'001;
    addSkillLike(kTool, 101069);
    addRows(TABLE::magic_fight_dynExpand, "101006|0|7001");
    add(inTheWay(rival()));
    const auto before = elements();

    stuMagictype skill = wave();
    // Swaps in the tool defined above, so that its hits can be recognised by their skill id.
    skill.vecToolInfo.at(0).toolId = kTool;
    ASSERT_TRUE(companions().beautyTryRunSkill(kHero, skill, false));
    // Two elements are added by the cast, and one of them is gone again after three seconds.
    EXPECT_EQ(elements(), before + 2);
    wait(3);
    EXPECT_EQ(elements(), before + 1);
    // The check for an empty list is needed because Each also accepts a list without hits.
    EXPECT_THAT(sentHits(),
                testing::AllOf(testing::Not(IsEmpty()), testing::Each(SentHit{kRival, 2700, 0, kTool})));
}

TEST_F(Companions, AWardHasOneListForEachCampAndDealsNoDamage) {
    // The id of this trigger serves as the second effect list below: the hero's side gets the
    // walking lock of the first list, the other side this skill lock.
    const unsigned forOthers = define({"3009|0|0||1"}).id;
    triggers().addConditionTypes(
        kHero, define({"3002|0|0||1"}, {.effectListId2 = forOthers, .duration = 9000, .condiType = 10}).id);
    add(inTheWay(petOf(kHero)));
    add(inTheWay(rival()));

    stuMagictype ward = wave();
    ward.attackStyle = 6;  // throws a shield
    companions().beautyTryRunSkill(kHero, ward, false);
    wait(1.5F);
    EXPECT_TRUE(buffs().isMoveLocked(kPet) && !buffs().isSkillLocked(kPet));
    EXPECT_TRUE(!buffs().isMoveLocked(kRival) && buffs().isSkillLocked(kRival));
    EXPECT_EQ(role(kRival).getCurLife(), kFullLife);
}

}  // namespace
