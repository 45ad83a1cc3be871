#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

// The rules by which the client steers fighters. No more rules than the arrays hold are on the wire, whatever
// the count says.

// How a monster, a pet or a building fights. Each array has one entry for each rule.
struct __U_MONSTER_AI__ {
    static constexpr std::size_t kMaxRules = 3;
    template <class T>
    using ByRule = std::array<T, kMaxRules>;

    std::uint32_t id = 0;
    std::uint32_t dwAi_group = 0;
    std::uint8_t ucAiNum = 0;
    ByRule<std::uint8_t> ucAi_AttackRange{};  // map cells
    ByRule<std::uint8_t> ucAi_flag{};         // max rows between fighter and target; 0 counts as 1
    ByRule<std::uint8_t> ucAi_param{};        // index into the fighter's skills
    ByRule<std::int32_t> nAttack_speed{};     // seconds of pause after the attack
    ByRule<std::int32_t> nAi_odds{};          // weight in the random choice
    ByRule<std::int32_t> nAi_timesp{};        // cool-down in seconds
    ByRule<std::uint8_t> ucContidiontype{};   // conditions are only read by scripts
    ByRule<std::int32_t> nContidion{};
    std::uint8_t ucWalkType = 0;  // 1 keeps to the target's row while wandering

    static void fields(auto& r, const auto& field) {
        field(r.id, r.ucAiNum);
        for (std::size_t i = 0; i < r.ucAiNum && i < kMaxRules; ++i)
            field(r.ucAi_AttackRange[i], r.ucAi_flag[i], r.nAttack_speed[i], r.ucAi_param[i], r.nAi_odds[i],
                  r.nAi_timesp[i], r.ucContidiontype[i], r.nContidion[i]);
        field(r.ucWalkType);
    }
};
using U_MONSTER_AI = __U_MONSTER_AI__;

// How a fighter of the arena fights: rules, the smallest priority first. Comes from the server or from a
// table.
struct __U_ARENA_AI__ {
    static constexpr int kMaxRules = 5;

    std::uint8_t ucRangeX = 0;  // map cells
    std::uint8_t ucRangeY = 0;
    unsigned id = 0;
    std::uint8_t ucSkillNum = 0;
    std::array<unsigned, kMaxRules> dwSkill{};  // skill types; 0 ends the list
    std::array<int, kMaxRules> nCoolDown{};     // seconds
    std::array<std::uint8_t, kMaxRules> ucPriority{};
    std::uint8_t ucSorted = 0;  // 1 once the rules are in their order

    static void fields(auto& r, const auto& field) {
        field(r.ucRangeX, r.ucRangeY, r.id, r.ucSkillNum);
        for (std::size_t i = 0; i < r.ucSkillNum && i < kMaxRules; ++i)
            field(r.dwSkill[i], r.nCoolDown[i], r.ucPriority[i]);
    }
};
