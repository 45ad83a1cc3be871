/*
 * Builds attack reports and sends them with exactly one target entry each. reportOf() fills in the
 * attacker's side and entryOf() the target's; the send methods adjust single fields of these and
 * pass both to sendWith(). All but the last only report, and leave the fighter's life to the
 * caller.
 */
#include "Battle/Damage/NewBatteHelper.h"

#include "Battle/Damage/Common.h"
#include "engine/Director.h"

namespace {

// The report is taken by value, so filling in the target doesn't alter the caller's copy; targets
// already in it are replaced.
void sendWith(__stAttackInfo__ report, const AttackTarget& target) {
    report.vecTargets = {target};
    battle().sendAttackMessage(report);
}

}  // namespace

// Servers expect the attacker's place in points, but the target's in pixels.
__stAttackInfo__ NewBatteHelper::reportOf(const NBRole& attacker, std::uint32_t skill) {
    // Coordinates are held to 16 bits: a negative one becomes 0 and one beyond 65535 becomes
    // 65535.
    return {.idMap = currentMapId(),
            .idAttacker = attacker.getInfo().idRole,
            .usPosX = saturate<std::uint16_t>(attacker.getPosition().x),
            .usPosY = saturate<std::uint16_t>(attacker.getPosition().y),
            .idMagic = skill,
            .ucAttackerDir = attacker.getDirection(),
            .idAttackerOwner = attacker.getInfo().idOwner,
            .usComboCount = 1};
}

AttackTarget NewBatteHelper::entryOf(const NBRole& target, Damage damage, int flags) {
    // With a scale factor of 2, a target at x = 100 points is reported at 200 pixels.
    const float scale = engine::director()->contentScaleFactor();
    return {.idRole = target.getInfo().idRole,
            .value = SplitAmount::of(damage),
            .ucDir = target.getDirection(),
            .usPosX = saturate<std::uint16_t>(target.getPosition().x * scale),
            .usPosY = saturate<std::uint16_t>(target.getPosition().y * scale),
            .hitFlags = flags};
}

void NewBatteHelper::sendAttackMessage(NBRole* attacker, NBRole* target, Damage damage, std::uint32_t skill,
                                       Damage shown, Damage uncapped, int flags) {
    if (!attacker || !target) return;
    AttackTarget entry = entryOf(*target, damage, flags);
    // These two are only for display; the life to be lost is in the value that entryOf() has set.
    entry.showValue = SplitAmount::of(shown);
    entry.secondValue = SplitAmount::of(uncapped);
    sendWith(reportOf(*attacker, skill), entry);
}

void NewBatteHelper::sendAttackMessage(std::uint32_t attackerId, std::uint32_t targetId, std::uint32_t skill,
                                       std::uint8_t direction) {
    sendWith({.idMap = currentMapId(),
              .idAttacker = attackerId,
              .idMagic = skill,
              .ucAttackerDir = direction,
              .idAttackerOwner = attackerId},
             {.idRole = targetId});
}

void NewBatteHelper::sendAddHpMessage(NBRole* source, NBRole* role, int damage, int flags) {
    if (!source || !role) return;
    __stAttackInfo__ report = reportOf(*source, 0);
    // The direction is that of the role whose life changes, not of the source, so it has to
    // replace what reportOf() filled in.
    report.ucAttackerDir = role->getDirection();
    sendWith(report, entryOf(*role, damage, flags));
}

void NewBatteHelper::sendAddHpMessage(NBRole* role, int damage) {
    if (!role) return;
    AttackTarget entry = entryOf(*role, damage, 0);
    // The role is the attacker and the target of its own report, but the entry is addressed by
    // idOrOwner().
    entry.idRole = role->getInfo().idOrOwner();
    sendWith(reportOf(*role, kLifeStealSkill), entry);
}

void NewBatteHelper::sendAddHpMessage(std::uint32_t id, std::uint32_t ownerId, NBRole* role, int heal) {
    if (!role) return;
    // The place and direction come from the role, while the ids of both sides are replaced by
    // those passed in.
    __stAttackInfo__ report = reportOf(*role, 0);
    report.idAttacker = id;
    report.idAttackerOwner = ownerId;
    AttackTarget entry = entryOf(*role, -Damage{heal}, HitLifeGain);
    entry.idRole = id;
    sendWith(report, entry);

    role->doDamage(heal, role->getDirection(), ShowLifeGain);
    // The life is added after entryOf() has built the report, and in 64 bits so that the sum can't
    // wrap.
    setLifeAndBar(*role, Damage{role->getCurLife()} + heal);
}
