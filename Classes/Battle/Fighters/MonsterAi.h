#pragma once

#include "Battle/Fighters/RoleState.h"
#include "Protocol/AiRecords.h"

#include <optional>

class NBRole;

// One decision of a fighter that follows a monster AI record: it keeps or picks an enemy, draws one of the
// rules that are in range and ready, and casts its skill; otherwise it chases, wanders or waits.
class MonsterAi {
public:
    // The four kinds differ in details, which stand where they apply.
    enum class Kind { Monster, PetInBout, Building, Aid };

    // Returns whether the fighter got an order.
    static bool decide(Kind kind, NBRole& role, RoleAiMemory& memory);
    // Walks, and tells the other clients when the fighter is a boss.
    static void walkTo(NBRole& role, engine::Point target);

private:
    struct Choice {
        std::optional<std::size_t> rule;
        bool isCoolingDown = false;  // it has skills, but none is ready
    };

    MonsterAi(Kind kind, NBRole& role, RoleAiMemory& memory, const __U_MONSTER_AI__& rules);

    bool run();
    bool isBusy() const;
    void warnHero() const;
    NBRole* keepOrFindTarget();
    bool wanderAlone();
    std::uint32_t skillOf(std::size_t rule) const;
    bool faces(const NBRole& target) const;
    Choice chooseRule(const NBRole& target, int distance) const;
    bool alignRow(std::size_t rule, const NBRole& target, int targetRow);
    void fire(std::size_t rule, const NBRole& target);
    bool chase(const NBRole& target);

    Kind kind_;
    NBRole& role_;
    RoleAiMemory& memory_;
    __U_MONSTER_AI__ rules_;
    std::int64_t now_;
};
