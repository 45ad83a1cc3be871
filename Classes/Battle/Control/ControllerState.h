#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <vector>

// The state of NBManager. All of it starts afresh with each battle map.

// Skills lie in the slots 2 to 5. Slot 6 is the ultimate, which has a gauge in place of a cool-down.
constexpr int kFirstSkillSlot = 2;
constexpr int kUltimateSlot = 6;
inline constexpr std::array kCoolingSlots{2, 3, 4, 5};
inline constexpr std::array kSkillSlots{2, 3, 4, 5, kUltimateSlot};

constexpr bool isSkillSlot(int slot) {
    return slot >= kFirstSkillSlot && slot <= kUltimateSlot;
}

struct SkillSlot {
    float coolTime = 0;       // seconds left
    float totalCoolTime = 0;  // seconds
    int manaCost = 0;
};

struct SkillSlots {
    // The slot must be one of kSkillSlots.
    SkillSlot& operator[](int slot) { return slots.at(slot - kFirstSkillSlot); }
    const SkillSlot& operator[](int slot) const { return slots.at(slot - kFirstSkillSlot); }

    std::array<SkillSlot, kSkillSlots.size()> slots;
    std::vector<unsigned> sealedSkills;
};

// The place in the hero's basic attack. A press while he is busy queues one follow-up.
struct AttackChain {
    // A follow-up is a step from 1 to 3, or this number plus the slot of a skill.
    static constexpr int kSkillFollowUp = 99;

    bool isSkillNext() const { return nextAction > kSkillFollowUp; }

    int index = 0;
    int nextAction = 0;  // 0 while no follow-up is queued
};

// The combo count lasts as long as its bar has energy.
struct Combo {
    static constexpr int kMaxEnergy = 1000;

    int energy = 0;
    bool popGrowing = true;  // the digits of a new count have not popped yet
};

// How fast the combo bar and the ultimate gauge fill and drain. A factor of 0 switches its rule off.
struct FightCosts {
    int comboPerHit = 0;
    int comboLossPerHitTaken = 0;
    int comboLossPerTick = 0;
    int gaugePerOwnedHit = 0;
    int gaugePerHitTaken = 0;
    int gaugePerLifeLost = 0;  // for each thousandth of the hero's max life
    int gaugePerKill = 0;
};

// The counts of a camp war, by fighter id.
struct KillCounts {
    std::map<unsigned, int> kills;
    std::map<unsigned, int> deaths;
};

struct AidChooser {
    bool isOffered = false;
    std::int64_t lastUseSecond = 0;
};
