#pragma once

#include "Battle/Damage/DamageTerms.h"

class NBRole;
struct __stPlayFighterInfo__;

// What a hit that this client has dealt means for the battle. Received hits and kills follow rules of their
// own, in NewBattleMessage.

// Ends the battle or the bout if this kill decides it. The victim must still count as living.
void judgeKill(const __stPlayFighterInfo__& victim);

// Shows the target's new life wherever the HUD has it, and books what a hit gives or counts for.
void showHitInHud(const __stPlayFighterInfo__& attacker, NBRole& target, std::uint32_t lifeBefore,
                  Damage damage);
