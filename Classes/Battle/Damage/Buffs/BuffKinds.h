#pragma once

#include "Battle/Damage/Buffs/EBuffType.h"

#include <cstdint>
#include <vector>

class NBRole;
struct _stuBuffEffect_;
struct _stuBuffTrigger_;

// One buff on one fighter. The table rows that it points to last as long as the tables.
struct _BuffInfo_ {
    const _stuBuffEffect_* Effect = nullptr;
    const _stuBuffTrigger_* Trigger = nullptr;
    std::uint32_t Elapsed = 0;           // milliseconds
    bool IsPaused = false;               // another client times it; it runs here all the same
    std::uint32_t ReportedLeftTime = 0;  // what that client last said, in milliseconds
    int AbsorbLeft = 0;                  // of BuffAbsorbDamageByDef
    std::vector<int> SkillIds{};         // of BuffAdditionDamage
};

// States that buffs hold their fighter in.
enum BuffHold : unsigned { HoldMoveLock = 1, HoldSkillLock = 2, HoldMustCrit = 4, HoldUnableToBlock = 8 };

// All that one kind of buff does when it starts and ends. Kinds without either are only read, by the damage
// formula.
struct BuffKind {
    EBuffType type;
    unsigned holds = 0;
    // The amount is what the trigger hands over: the life of a killed target, or 0.
    void (*start)(_BuffInfo_& buff, NBRole& holder, std::uint32_t amount) = nullptr;
    void (*end)(NBRole& holder) = nullptr;
    // False for what acts once and sends a report of its own, so that other clients must not repeat it.
    bool isMirrored = true;
};

// Null for a number that is no kind of buff.
const BuffKind* findBuffKind(int type);

// What one buff makes of an attribute. The base is the attribute before any buff.
int changedAttribute(const _stuBuffEffect_& effect, int value, int base);
