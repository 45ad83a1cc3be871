/*
 * Plays arena fights from the town menu to the award and judges them by the screen, the fighters
 * and the messages the client sends. `enter` leaves a running fight with an empty record of
 * messages, so later checks on `sent` see the fight's own traffic. The tests then wait for, hold
 * up or script the fight, and end in `leaveWithAward`, which needs the town back.
 */
#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "Protocol/BattleReports.h"
#include "Protocol/Interact.h"
#include "support/Fighting.h"
#include "support/Journey.h"

#include <set>

namespace {

constexpr std::uint32_t kRival = 1'800'001;
constexpr std::uint32_t kOwnAid = 700'001;
constexpr std::uint32_t kRivalsAid = 700'002;

class Arena : public test::Journey {
protected:
    void enter(const std::string& option) {
        player.logIn();
        player.talkTo("校尉");
        player.choose({"擂台", option});
        player.waitUntil("the fight begins", isFightRunning);
        forgetSent();
    }

    // Who has reported hits, and on whom.
    std::pair<std::set<std::uint32_t>, std::set<std::uint32_t>> attackersAndTargets() {
        std::set<std::uint32_t> attackers;
        std::set<std::uint32_t> targets;
        for (sample::Message& message : sent(Interact::Attack)) {
            const auto report = readRecord<__stAttackInfo__>(message).value();
            attackers.insert(report.idAttacker);
            for (const AttackTarget& target : report.vecTargets) targets.insert(target.idRole);
        }
        return {attackers, targets};
    }

    void leaveWithAward(const std::string& text) {
        player.waitFor(text, 100);
        player.tap("确定");
        player.waitFor("校尉");
    }
};

}  // namespace

TEST_F(Arena, TheAiRunsBothSidesToTheAward) {
    enter("竞技场");
    // The rival's portrait, the pets' panels and the clock are children of the HUD.
    for (const std::string tag : {"9005", "1000000001", "1000000002", "9000"})
        EXPECT_TRUE(player.seesWidget("256-2018-" + tag)) << tag;
    EXPECT_TRUE(player.sees("自动战斗中"));
    for (const char* control : {test::kJoystick, test::kAttackButton, test::kAutoFightButton})
        EXPECT_FALSE(player.seesWidget(control)) << control;
    player.waitUntil(
        "both aids have come", [] { return fighterById(kOwnAid) && fighterById(kRivalsAid); }, 60);
    wait(1);
    player.savePicture("arena");
    EXPECT_EQ(fighterById(kRivalsAid)->getColor().a, 120);
    // Asked a second time because the aids' arrival mustn't bring the controls back.
    for (const char* control : {test::kJoystick, test::kAttackButton, test::kAutoFightButton})
        EXPECT_FALSE(player.seesWidget(control)) << control;

    // A fallen fighter may already have been removed, so null counts as fallen too.
    player.waitUntil(
        "the rival falls", [] { return !fighterById(kRival) || !fighterById(kRival)->IsAlive(); }, 80);
    wait(0.5F);
    EXPECT_EQ(fighterById(kRivalsAid), nullptr);
    const auto [attackers, targets] = attackersAndTargets();
    EXPECT_TRUE(attackers.contains(heroId()) && attackers.contains(kRival));
    EXPECT_FALSE(targets.contains(kOwnAid) || targets.contains(kRivalsAid));
    leaveWithAward("旗开得胜");
    EXPECT_TRUE(sent(Interact::Skill).empty());
    EXPECT_TRUE(sent(_MSG_FIGHT_WALK).empty());
}

TEST_F(Arena, WhenNobodyFallsInTimeTheServerBreaksOff) {
    enter("竞技场");
    // Go status is the state before the fighting starts; switching it on again keeps both sides
    // from falling.
    player.script("battleController():setGoStatus(true)");
    wait(85);
    EXPECT_FALSE(player.sees("时辰已到"));
    leaveWithAward("时辰已到");
}

TEST_F(Arena, InTheTempleAScriptRunsTheRivalUntilTheAward) {
    enter("决斗神殿");
    player.waitUntil("the rival strikes", [&] { return attackersAndTargets().first.contains(kRival); });
    player.savePicture("temple");
    // Wraps the global Lua function: the old one is kept in `stop` and still runs. `stopped` is
    // global because a later script call reads it.
    player.script(
        "stopped = false; local stop = DuelTempleAi_stopAi; DuelTempleAi_stopAi = function() stopped = true; "
        "stop() end");
    leaveWithAward("胜败乃兵家常事");
    EXPECT_EQ(player.script("return tostring(stopped)"), "true");
}
