#pragma once

#include "Protocol/Fields.h"
#include "Protocol/HitFlags.h"

#include <array>
#include <cstdint>
#include <vector>

// What the clients of one battle tell each other, and what the server adds. Places go out in map pixels and
// come back in hundredths of a cell: the server converts them.

// A coordinate as messages carry it; one outside of 16 bits becomes the nearest that fits.
constexpr std::uint16_t toWirePixels(float pixels) {
    return pixels > 0 ? static_cast<std::uint16_t>(std::min<float>(pixels, UINT16_MAX)) : 0;
}

// An amount that may not fit into 32 bits.
struct SplitAmount {
    static constexpr std::int64_t kUnit = 2'000'000'000;

    std::int32_t low = 0;
    std::uint8_t high = 0;

    // What is too large or too small for the wire becomes the nearest amount that fits.
    static constexpr SplitAmount of(std::int64_t amount) {
        amount = std::clamp<std::int64_t>(amount, INT32_MIN, (UINT8_MAX + 1) * kUnit - 1);
        if (amount <= kUnit) return {static_cast<std::int32_t>(amount), 0};
        return {static_cast<std::int32_t>(amount % kUnit), static_cast<std::uint8_t>(amount / kUnit)};
    }
    constexpr std::int64_t joined() const { return low + high * kUnit; }
};

struct AttackTarget {
    std::uint32_t idRole = 0;
    SplitAmount value{};  // damage; negative heals
    std::uint8_t ucDir = 0;
    std::uint16_t usPosX = 0;
    std::uint16_t usPosY = 0;
    SplitAmount showValue{};    // the number to show; 0 shows the value
    SplitAmount secondValue{};  // the damage before the upper limit, which only the server reads
    std::int32_t hitFlags = 0;  // of HitFlag

    // The other fields follow later in the report.
    static void fields(auto& r, const auto& field) { field(r.idRole, r.value.low); }
};

// Interact::Attack. The attacker's client has applied these hits, and the others do the same.
struct __stAttackInfo__ {
    static constexpr std::size_t kMaxTargetsPerMessage = 15;

    std::uint32_t idMap = 0;
    std::uint32_t idAttacker = 0;  // 0: the owner stands for it
    std::uint16_t usPosX = 0;
    std::uint16_t usPosY = 0;
    std::uint32_t idMagic = 0;
    std::vector<AttackTarget> vecTargets{};
    std::uint8_t ucAttackerDir = 0;
    std::uint32_t idAttackerOwner = 0;
    std::uint8_t ucHurtFlag = 0;     // the skill's last tick, which may have a hurt style of its own
    std::uint16_t usComboCount = 0;  // not sent

    // No hit, but a change into or out of a military-aid form.
    bool isShapeshift() const {
        return !vecTargets.empty() && vecTargets[0].value.joined() == 0 && usPosX == 0 && usPosY == 0;
    }

    static void fields(auto& r, const auto& field) {
        field(r.idMap, r.idAttacker, r.usPosX, r.usPosY, r.idMagic, counted<std::uint8_t>(r.vecTargets),
              r.ucAttackerDir, r.idAttackerOwner, r.ucHurtFlag);
        for (auto& t : r.vecTargets) field(t.ucDir, t.usPosX, t.usPosY);
        for (auto& t : r.vecTargets) field(t.showValue.low, t.secondValue.low, t.hitFlags);
        for (auto& t : r.vecTargets) field(t.value.high, t.showValue.high, t.secondValue.high);
    }
};

// Interact::Kill.
struct __stKillInfo__ {
    static constexpr std::size_t kMaxVictimsPerMessage = 100;

    std::uint32_t idMap = 0;
    std::uint32_t idKiller = 0;
    std::vector<std::uint32_t> vecVictims{};
    std::uint32_t idKillerOwner = 0;

    static void fields(auto& r, const auto& field) {
        field(r.idMap, r.idKiller, counted<std::uint8_t>(r.vecVictims), r.idKillerOwner);
    }
};

// Interact::Skill.
struct __struSkillInfo__ {
    std::uint32_t idMap = 0;
    std::uint32_t idRole = 0;
    std::uint32_t idMagic = 0;
    std::uint16_t usPosX = 0;
    std::uint16_t usPosY = 0;
    std::uint8_t ucDir = 0;

    static void fields(auto& r, const auto& field) {
        field(r.idMap, r.idRole, r.idMagic, r.usPosX, r.usPosY, r.ucDir);
    }
};

// Interact::SkillMove: a turn during a moving skill.
struct __struSkillmove__ {
    std::uint32_t idMap = 0;
    std::uint32_t idRole = 0;
    std::uint8_t ucDir = 0;

    static void fields(auto& r, const auto& field) { field(r.idMap, r.idRole, r.ucDir); }
};

// What the parameters mean depends on the status.
struct __stChgEudStatus__ {
    std::uint32_t idStatus = 0;
    std::uint32_t nParam1 = 0;
    std::uint32_t nParam2 = 0;

    static void fields(auto& r, const auto& field) { field(r.idStatus, r.nParam1, r.nParam2); }
};

// Interact::ChangeStatus.
struct StatusChanges {
    static constexpr std::size_t kMaxSent = 7;

    std::uint32_t idMap = 0;
    std::uint32_t idSource = 0;
    std::uint32_t idTarget = 0;
    std::vector<__stChgEudStatus__> changes{};

    static void fields(auto& r, const auto& field) {
        field(r.idMap, r.idSource, r.idTarget, counted<std::uint8_t>(r.changes));
    }
};

// Interact::RemoveStatus, which has the layout of one status change.
struct StatusEnd {
    std::uint32_t idMap = 0;
    std::uint32_t idSource = 0;
    std::uint32_t idTarget = 0;
    std::uint8_t count = 1;
    __stChgEudStatus__ status{};

    static void fields(auto& r, const auto& field) {
        field(r.idMap, r.idSource, r.idTarget, r.count, r.status);
    }
};

// An entry of Interact::CityGuardLife.
struct CityGuardLife {
    std::uint32_t idSync = 0;
    std::array<std::uint32_t, 2> unused{};
    std::uint32_t life = 0;

    static void fields(auto& r, const auto& field) { field(r.idSync, r.unused, r.life); }
};

struct __FightWalk__ {
    std::uint32_t idRole = 0;
    std::uint8_t ucDir = 0;
    std::uint16_t usStartX = 0;
    std::uint16_t usStartY = 0;
    std::uint16_t usEndX = 0;
    std::uint16_t usEndY = 0;

    static void fields(auto& r, const auto& field) {
        field(r.idRole, r.ucDir, r.usStartX, r.usStartY, r.usEndX, r.usEndY);
    }
};

// _MSG_FIGHT_WALK.
struct FightWalks {
    static constexpr std::size_t kMaxSent = 39;

    std::vector<__FightWalk__> walks{};
    std::uint32_t battleTime = 0;  // milliseconds

    static void fields(auto& r, const auto& field) { field(counted<std::uint8_t>(r.walks), r.battleTime); }
};

struct _struOtherRank_ {
    std::uint16_t usRank = 0;
    VLEngine::VLString strName{};
    std::uint32_t dwDamage = 0;

    static void fields(auto& r, const auto& field) { field(r.usRank, r.strName, r.dwDamage); }
};

// CalendarCommand::DamageRank and MyRank.
struct _ranking_Info_ {
    std::vector<_struOtherRank_> vecRank{};

    static void fields(auto& r, const auto& field) { field(counted<std::uint8_t>(r.vecRank)); }
};

// CalendarCommand::Award.
struct BattleAward {
    enum Result : std::uint8_t { Lost = 0, Won = 1, BrokenOff = 2 };
    struct Extra {
        std::uint8_t kind = 0;
        std::int32_t amount = 0;
        static void fields(auto& r, const auto& field) { field(r.kind, r.amount); }
    };

    Result result = Lost;
    std::uint8_t unused = 0;
    VLEngine::VLString text{};
    std::array<std::int32_t, 10> amounts{};
    std::vector<Extra> extras{};
    std::uint32_t itemType = 0;
    std::int32_t itemCount = 0;

    static void fields(auto& r, const auto& field) {
        field(r.result, r.unused, r.text, r.amounts, counted<std::uint8_t>(r.extras), r.itemType,
              r.itemCount);
    }
};

// What scripts hand over when a fighter of three against three is out.
struct FighterOut {
    enum Kind : std::uint8_t { Offline = 1, Beaten = 2 };

    std::uint32_t idRole = 0;
    std::int32_t serverCode = 0;
    VLEngine::VLString name{};
    VLEngine::VLString team{};
    Kind kind = Beaten;

    static void fields(auto& r, const auto& field) { field(r.idRole, r.serverCode, r.name, r.team, r.kind); }
};
