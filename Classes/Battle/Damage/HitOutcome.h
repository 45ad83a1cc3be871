#pragma once

#include "Battle/Damage/DamageTerms.h"

class NBRole;
struct __stAttackInfo__;
struct __stPlayFighterInfo__;

// What a hit that this client has dealt means for the battle. Received hits and kills follow rules of their
// own, in NewBattleMessage.

// Ends the battle or the bout if this kill decides it. The victim must still count as living.
void judgeKill(const __stPlayFighterInfo__& victim);

// Takes life from a fighter that is not the target of a hit: one that burns, or takes over an ally's damage.
// The caller has reported the damage. A death is reported here, and judged unless the battle is over.
void takeLife(NBRole& role, Damage damage, std::uint32_t killerId, std::uint32_t killerOwnerId);

// Heals the attacker by the life that its hit has stolen from the target, and reports that. An attacker that
// burns gains nothing, and in a wildfire it loses life instead. That loss is reported with the given HitFlag
// and returned; the caller takes it with takeLife().
[[nodiscard]] int applyStolenLife(const __stAttackInfo__& hit, NBRole& attacker, NBRole& target, int stolen,
                                  int lossFlag);

// Shows the target's new life wherever the HUD has it, and books what a hit gives or counts for.
void showHitInHud(const __stPlayFighterInfo__& attacker, NBRole& target, std::uint32_t lifeBefore,
                  Damage damage);
