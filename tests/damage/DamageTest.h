#pragma once

#include "Battle/Damage/DamageTerms.h"
#include "Data/NewTableParser.h"
#include "Data/TableParser.h"
#include "Protocol/Interact.h"
#include "support/BattleBench.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using Record = __stPlayFighterInfo__;

constexpr std::uint32_t kHero = 1'000'001;
constexpr std::uint32_t kRival = 1'000'002;
constexpr std::uint32_t kPet = 1'000'000'001;
constexpr std::uint32_t kRivalPet = 1'000'000'002;
constexpr std::uint32_t kAid = 700'001;
constexpr std::uint32_t kFullLife = 100'000;

// Every fighter has kFullLife, attack 1000 and skill attack 2000, and nothing else.
Record fighter(std::uint32_t id, std::uint32_t owner, std::uint8_t camp);
inline Record hero() {
    return fighter(kHero, kHero, 1);
}
inline Record rival() {
    return fighter(kRival, kRival, 2);
}
inline Record monster(std::uint32_t number = 0) {
    return fighter(400'001 + number, 0, 2);
}
inline Record petOf(std::uint32_t owner) {
    return owner == kHero ? fighter(kPet, kHero, 1) : fighter(kRivalPet, owner, 2);
}
// Moves a fighter of camp 2 within reach of a swing of camp 1.
inline Record inReach(Record fighter) {
    fighter.usPosX = 12;
    return fighter;
}
Record knowing(Record fighter, std::vector<std::uint32_t> skills);

// Both have power 1000.
stuMagictype basicAttack();
stuMagictype skillAttack();

struct SentHit {
    std::uint32_t target = 0;
    Damage damage = 0;
    int flags = 0;
    std::uint32_t skill = 0;

    bool operator==(const SentHit&) const = default;
    friend void PrintTo(const SentHit& hit, std::ostream* out) {
        *out << fmt::format("{} on {} with flags {} by skill {}", hit.damage, hit.target, hit.flags,
                            hit.skill);
    }
};

struct SentStatus {
    std::uint32_t status = 0;
    std::uint32_t first = 0;
    std::uint32_t second = 0;

    bool operator==(const SentStatus&) const = default;
    friend void PrintTo(const SentStatus& sent, std::ostream* out) {
        *out << fmt::format("{} ({}, {})", sent.status, sent.first, sent.second);
    }
};

// A running duel by hand, where all reports go out and all talents work, with nobody in it yet. Hits are
// dealt directly, without casting. The map's Qingchen rate is 1.5, its companion scale 2 and its pet
// advantage 0.25.
class DamageTest : public test::BattleBench {
protected:
    struct Outcome {
        Damage lifeLost = 0;
        __stAttackInfo__ attack;
        __stKillInfo__ kill;

        int flags() const { return attack.vecTargets.at(0).hitFlags; }
    };

    DamageTest() { newBattle(); }
    void newBattle(std::uint32_t kind = MAPTYPE_REHEARSE_MAP, std::uint32_t templateId = 1);
    void wait(float seconds) { stage.wait(seconds); }

    static NBRole& add(const Record& record);
    static NBRole& role(std::uint32_t id) { return *fighterById(id); }
    static Outcome hit(NBRole& attacker, NBRole& target, stuMagictype skill = basicAttack());

    // Defines a skill that runs like the given type of the sample's skills, with power 1000.
    static void addSkillLike(std::uint32_t id, int type, int coolDown = 0);
    static void addRow(ENewTableType table, const std::string& row);
    void addRows(TABLE table, std::string rows);

    // What has gone out since the battle began.
    const std::vector<Message>& sentInteractions();
    std::vector<Message> sent(Interact command);
    std::vector<SentHit> sentHits();
    std::vector<SentStatus> sentStatuses();
    std::vector<std::uint32_t> sentKills();

private:
    std::vector<Message> sent_;
};
