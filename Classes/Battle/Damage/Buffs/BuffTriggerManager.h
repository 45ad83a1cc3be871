#pragma once

#include "engine/Singleton.h"

#include <cstdint>
#include <map>
#include <vector>

class NBRole;
struct _stuBuffTrigger_;

// When a trigger fires, by the number that the table of triggers gives it.
enum EBuffTriggerCondiType : int {
    CondiHitTarget = 1,               // the companion has hit at least so many targets in half a second
    CondiKillTarget = 2,              // the companion has killed in the last half second
    CondiCritTarget = 3,              // the fighter has dealt at least so many critical hits in a row
    CondiBeCritHit = 4,               // a critical hit takes at least so many thousandths of its max life
    CondiGeDanSuccess = 5,            // it blocks
    CondiSelfDead = 6,                // it is killed
    CondiUseSkill = 7,                // the companion casts
    CondiBeGeDanSuccess = 8,          // its hit is blocked
    CondiHurtByGodWeapon = 9,         // its god weapon strikes
    CondiWards = 10,                  // the companion's ward touches somebody
    CondiKillTargetImmediately = 11,  // the companion kills
    CondiTalent = 12,                 // never by an event: a talent fires it
};

// Knows the buff triggers of each fighter, and fires them on the events of a battle. A companion's events are
// filed under its owner.
class BuffTriggerManager : public engine::Object, public engine::Singleton<BuffTriggerManager> {
public:
    using Conditions = std::vector<const _stuBuffTrigger_*>;

    void startTriggerCheck();
    void stopTriggerCheck();
    // Forgets all triggers and events, and stops the timers.
    void clearDatas();

    void addConditionTypes(std::uint32_t roleId, std::uint32_t triggerId);
    // Null when the fighter has no trigger of this type.
    const Conditions* getMapConditionTypes(std::uint32_t roleId, EBuffTriggerCondiType type) const;

    // Each of these rolls for the triggers concerned, and returns whether one fired. The other fighter may be
    // null; the value is what the condition compares.
    bool tryTriggerBuffs(NBRole* role, NBRole* other, EBuffTriggerCondiType type, std::int64_t value);
    bool tryTriggerBuffs(std::uint32_t roleId, EBuffTriggerCondiType type);
    bool tryTriggerBuffs(NBRole* role, const _stuBuffTrigger_* talentTrigger);
    bool tryTriggerBuffsKill(std::uint32_t roleId, std::uint32_t life);
    void tryTriggerBuffsWards(const Conditions* wards, NBRole* touched, bool sameCamp);

    // Hits and kills of companions can be many in a frame, so they are queued and judged together.
    void addHitInfo(std::uint32_t roleId, std::uint32_t targetId, std::uint32_t damage);
    void addKillInfo(std::uint32_t roleId, std::uint32_t life);

private:
    struct _BuffTriggerHitInfo_ {
        std::uint32_t targetId = 0;
        std::uint32_t damage = 0;
    };
    using Hits = std::vector<_BuffTriggerHitInfo_>;

    Conditions conditionsOf(std::uint32_t roleId, EBuffTriggerCondiType type) const;
    void onHitBuffCheckTimer();
    void onKillBuffCheckTimer();
    void tryTriggerBuffsHit(std::uint32_t roleId, Hits hits);
    bool fireOnKill(std::uint32_t roleId, EBuffTriggerCondiType type, std::uint32_t life);

    std::map<std::pair<std::uint32_t, EBuffTriggerCondiType>, Conditions> TypeConditions;
    std::map<std::uint32_t, Hits> HitInfos;
    std::map<std::uint32_t, std::uint32_t> KillInfos;  // the most life that one of the victims had left
};
