#pragma once

#include "Protocol/BattleReports.h"

#include <cstdint>

class NBRole;

// Sends attack reports with one target, for all that changes a fighter's life besides the hit of a skill.
// Negative damage is a heal; flags are of HitFlag. Nothing is sent when a role is null.
class NewBatteHelper {
public:
    static void sendAttackMessage(NBRole* attacker, NBRole* target, std::int64_t damage, std::uint32_t skill,
                                  std::int64_t shown, std::int64_t uncapped, int flags);
    // Reports no damage from no place, which other clients read as a change of aid form.
    static void sendAttackMessage(std::uint32_t attackerId, std::uint32_t targetId, std::uint32_t skill,
                                  std::uint8_t direction);

    // Reports a change of the role's life that the caller applies.
    static void sendAddHpMessage(NBRole* source, NBRole* role, int damage, int flags);
    // The same, as life that the role has stolen.
    static void sendAddHpMessage(NBRole* role, int damage);
    // Reports a heal, and also applies and shows it.
    static void sendAddHpMessage(std::uint32_t id, std::uint32_t ownerId, NBRole* role, int heal);

    // The parts of a report, for callers that send it themselves: one without targets, and a target's entry.
    static __stAttackInfo__ reportOf(const NBRole& attacker, std::uint32_t skill);
    static AttackTarget entryOf(const NBRole& target, std::int64_t damage, int flags);
};
