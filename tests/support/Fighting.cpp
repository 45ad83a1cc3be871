/*
 * Plays battles through a Player's touch input and reads their state back with small lambdas that
 * Player::ask runs on the game's singletons. fightUntil joins the two: each step asks nearestEnemy
 * for an Aim and answers with one push, tap or pause. The expect functions compare what two
 * clients report, frame by frame, and leave time for reports that are still under way.
 */
#include "support/Fighting.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "Protocol/MapSet.h"
#include "support/Stage.h"

#include <fmt/format.h>

namespace test {

namespace {

struct Aim {
    bool exists = false;
    bool isFaced = false;
    engine::Point gap;  // on the map, y down
};

// Gives an empty Aim without a hero or manager and during the go status, so callers need no such
// checks. With an id in only, that fighter must still pass all the other tests.
Aim nearestEnemy(unsigned only) {
    const NBRole* hero = heroFighter();
    if (!hero || !battleManager() || battleManager()->IsGoStatus()) return {};
    Aim aim;
    for (const NBRole* role : battleRoles()) {
        if (!role->IsAlive() || role->getInfo().ucCamp == hero->getInfo().ucCamp) continue;
        if (!role->getIsVisibled() || role->getInfo().isAid() || (only != 0 && role->getID() != only))
            continue;
        const engine::Point gap{role->getPosition().x - hero->getPosition().x,
                                role->getPosZ() - hero->getPosZ()};
        if (!aim.exists || engine::distance({}, gap) < engine::distance({}, aim.gap))
            aim = {true, hero->facesRight() == (gap.x >= 0), gap};
    }
    return aim;
}

int framesIn(float seconds) {
    return static_cast<int>(seconds / Stage::kFrameSeconds);
}

// The lambda counts frames down at each check: with 3, three checks fail and the fourth holds. The
// limit is computed before that begins.
void passFrames(Player& player, int frames) {
    player.waitUntil(
        "time to pass", [&] { return frames-- <= 0; }, static_cast<float>(frames) + 1);
}

void pass(Player& player, float seconds) {
    passFrames(player, framesIn(seconds));
}

// Brings any direction to a length of 70: (30, 40) is 50 long and becomes (42, 56). The lower
// bound of 0.01 prevents a division by zero; a zero direction leaves the finger where it pressed.
void push(Player& player, engine::Point stick, engine::Point direction, float seconds) {
    constexpr float kReach = 70;
    player.press(stick);
    player.moveTo(stick + direction * (kReach / std::max(engine::distance({}, direction), 0.01F)));
    pass(player, seconds);
    player.release();
}

// What all clients of a battle must agree on. The order of the fighters may differ between them.
std::string describeBattle() {
    // The set sorts the lines, so equal battles give equal texts whatever the order of
    // battleRoles().
    const BattleState& battle = NewBattleMessage::getSingleton()->state();
    std::set<std::string> fighters;
    for (const NBRole* role : battleRoles())
        if (role->getID() != 0 && role->IsAlive())
            fighters.insert(fmt::format("{}: camp {}, life {}, look {}", role->getID(),
                                        role->getInfo().ucCamp, role->getCurLife(),
                                        role->getInfo().nLookface));
    return fmt::format("block {}, bout {} of {} and {}\n{}", battle.m_curBlockInfo.usCutIndex,
                       battle.pair.m_n3v3NowIndex, battle.pair.m_idSameCampFighting,
                       battle.pair.m_idEnemyCampFighting, fmt::join(fighters, "\n"));
}

// Looks only for the kinds that the sample's companions give.
std::vector<std::string> runningBuffs() {
    constexpr std::uint32_t kKey = 1;
    std::vector<std::string> buffs;
    for (const NBRole* role : battleRoles())
        for (const int kind : {1411, 3000})
            if (BuffManager::getSingleton()->getBuffInfo(role->getID(), kKey, static_cast<EBuffType>(kind)))
                buffs.push_back(fmt::format("{} {} {}", role->getID(), kind, kKey));
    return buffs;
}

}  // namespace

void askForBattle(Player& player, std::initializer_list<std::string> options) {
    player.talkTo("校尉");
    player.choose(options);
}

void waitForFight(Player& player) {
    player.waitUntil("the fight", [&] {
        return player.ask([] { return heroFighter() && battleManager() && !battleManager()->IsGoStatus(); });
    });
}

void waitForTown(Player& player) {
    player.waitUntil("the town", [&] {
        return player.ask(
            [] { return isOn(kTownMaps) && NewBattleMessage::getSingleton()->getMapLoadFinish(); });
    });
}

void steer(Player& player, engine::Point direction, float seconds) {
    push(player, player.placeOfWidget(kJoystick), direction, seconds);
}

// Counts steps, not time: 90 seconds allow 600 steps, and a nudge of 0.06 seconds uses up one just
// as a pause of 0.15 does.
void fightUntil(Player& player, const std::string& what, const std::function<bool()>& condition,
                float seconds, unsigned target) {
    constexpr float kStepSeconds = 0.15F;
    constexpr float kNudgeSeconds = 0.06F;
    constexpr engine::Size kReach{110, 40};
    const engine::Point stick = player.placeOfWidget(kJoystick);
    const engine::Point attack = player.placeOfWidget(kAttackButton);

    for (int steps = static_cast<int>(seconds / kStepSeconds); steps > 0 && !condition(); --steps) {
        const Aim aim = player.ask([](unsigned only) { return nearestEnemy(only); }, target);
        // The reach is wider than high: a gap of (100, 30) is near, one of (30, 60) is not.
        const bool isNear = std::abs(aim.gap.x) <= kReach.width && std::abs(aim.gap.y) <= kReach.height;
        if (aim.exists && !isNear) {
            // Near the enemy, a whole step would lead past it.
            const bool isFar = engine::distance({}, aim.gap) > 2 * kReach.width;
            // The map's y points down and the stick's up, hence the minus. An enemy 150 to the
            // side is out of reach but within 220, so it gets a nudge; at 300 it gets a whole
            // step.
            push(player, stick, {aim.gap.x, -aim.gap.y}, isFar ? kStepSeconds : kNudgeSeconds);
        } else if (aim.exists && !aim.isFaced) {
            // Close enough but turned away: a short push to the enemy's side turns the hero.
            push(player, stick, {aim.gap.x, 0}, kNudgeSeconds);
        } else {
            // Without an enemy, as during the go status, the step only lets time pass.
            if (aim.exists) player.tap(attack);
            pass(player, kStepSeconds);
        }
    }
    // The loop may have ended for lack of steps; this is where the test then fails.
    player.waitUntil(what, condition, 0.1F);
}

std::map<unsigned, unsigned> livesSeenBy(Player& player) {
    struct Life {
        unsigned id;
        unsigned life;
    };
    std::map<unsigned, unsigned> byId;
    for (const Life& entry : player.ask([] {
             std::vector<Life> lives;
             for (const NBRole* role : battleRoles())
                 if (role->getID() != 0 && role->IsAlive())
                     lives.push_back({role->getID(), role->getCurLife()});
             return lives;
         }))
        byId[entry.id] = entry.life;
    return byId;
}

engine::Point placeSeenBy(Player& player, unsigned fighter) {
    return player.ask(
        [](unsigned id) { return fighterById(id) ? fighterById(id)->getPosition() : engine::Point{}; },
        fighter);
}

int blockOf(Player& player) {
    return player.ask([] { return +NewBattleMessage::getSingleton()->getCurBlockInfo()->usCutIndex; });
}

bool leadsBattle(Player& player) {
    return player.ask([] { return NBRole::isTeamLeader(); });
}

void expectSameBattle(Player& one, Player& other) {
    const auto seenBy = [](Player& player) { return player.ask([] { return describeBattle(); }); };
    // Passing a frame for one player moves both clients on. The loop ends at the first agreement,
    // and the check below prints both texts if there was none.
    for (int frames = 60; frames > 0 && seenBy(one) != seenBy(other); --frames) passFrames(one, 1);
    EXPECT_EQ(seenBy(one), seenBy(other));
}

std::set<std::string> expectSameBuffs(Player& one, Player& other, float seconds) {
    // The report's timer and the relay take a frame each.
    const int maxFramesLate = framesIn(0.5F) + 2;
    // Consecutive frames in which exactly one client had the buff. Entries outlive their buffs, as
    // the keys become the result.
    std::map<std::string, int> framesApart;
    for (int frames = framesIn(seconds); frames > 0; --frames) {
        std::map<std::string, int> holders;
        for (Player* player : {&one, &other})
            for (const std::string& buff : player->ask([] { return runningBuffs(); })) {
                ++holders[buff];
                framesApart.try_emplace(buff);
            }
        for (auto& [buff, apart] : framesApart) {
            // A buff that both or neither have starts again from 0. Comparing for equality reports
            // a long difference once, not again in each further frame.
            apart = holders[buff] == 1 ? apart + 1 : 0;
            if (apart == maxFramesLate + 1) ADD_FAILURE() << "Only one client has the buff " << buff;
        }
        passFrames(one, 1);
    }
    std::set<std::string> seen;
    for (const auto& [buff, apart] : framesApart) seen.insert(buff);
    return seen;
}

}  // namespace test
