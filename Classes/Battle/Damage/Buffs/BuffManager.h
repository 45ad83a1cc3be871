#pragma once

#include "Battle/Damage/Buffs/BuffKinds.h"
#include "engine/Singleton.h"

#include <compare>
#include <map>
#include <vector>

struct stBuffTime;

// Holds the buffs of all fighters, ages them, and tells the damage formula what they make of a value.
class BuffManager : public engine::Object, public engine::Singleton<BuffManager> {
public:
    // The client that has given a fighter a buff or a status also reports its end. When its player is away,
    // it still ends, this much later than its time.
    static constexpr int kMillisecondsForReport = 1500;

    void startBuffCheck();
    void stopBuffCheck();
    // Drops all buffs without ending them, and stops the timer.
    void clearDatas();

    // Applies the trigger's first effect list to a living fighter. The amount is for the kinds that heal by
    // it.
    void addBuff(NBRole* role, const _stuBuffTrigger_* trigger, std::uint32_t amount);
    // Applies its first or its second list.
    void addBuff(NBRole* role, const _stuBuffTrigger_* trigger, bool first);
    // Forgets all buffs of a fighter who has fallen or left, and frees him from them: he may come back to
    // life under the same id.
    void dropBuffsOf(std::uint32_t roleId);
    // Ends all buffs of this kind on the fighter.
    void delBuff(std::uint32_t roleId, EBuffType kind);

    // Starts or ends a buff as another client reports it.
    void setMessageBuff(const stBuffTime& report);
    // Ends all buffs that another client times. In a 3v3 that client stops reporting when its player is out.
    void endMirroredBuffs();
    // Pauses or resumes the buffs of all but players, which the party leader's client times.
    void resetBuffs(bool paused);

    const _BuffInfo_* getBuffInfo(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind) const;
    // In milliseconds; 0 without the buff.
    std::uint32_t getBuffLeftTime(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind) const;
    // The milliseconds until the buff can be applied again; -1 when it can.
    int getBuffCoolTime(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind) const;
    void setBuffCoolTime(std::uint32_t roleId, std::uint32_t effectKey, EBuffType kind, int milliseconds);

    bool isMoveLocked(std::uint32_t roleId) const { return isHeld(roleId, HoldMoveLock); }
    bool isSkillLocked(std::uint32_t roleId) const { return isHeld(roleId, HoldSkillLock); }
    bool mustCrit(std::uint32_t roleId) const { return isHeld(roleId, HoldMustCrit); }
    bool isUnableToBlock(std::uint32_t roleId) const { return isHeld(roleId, HoldUnableToBlock); }

    // An attribute after the fighter's buffs of this kind.
    int getAttrWithBuff(std::uint32_t roleId, EBuffType kind, int base) const;
    bool getIsHaveBuff(std::uint32_t roleId, EBuffType kind) const;
    // The sum of the values of the fighter's buffs of this kind.
    int getBuffValue(std::uint32_t roleId, EBuffType kind) const;

    // These change a hit's damage by the target's buffs, and return whether it has any of the kind.
    bool getDamageAfterAbsorb(std::uint32_t targetId, std::int64_t& damage);
    // In spite of its name ("baoji" is a critical hit), changes every hit: by the buffs BuffReduceDamageTo.
    bool getDamageAfterBaoji(std::uint32_t targetId, std::int64_t& damage) const;
    bool getDamageAfterMinus(std::uint32_t targetId, std::int64_t& damage) const;
    // Raises the damage by the attacker's buffs that list the skill.
    bool getDamageAfterAddition(std::uint32_t attackerId, int skill, std::int64_t& damage) const;

private:
    // A fighter has at most one buff for each kind and effect key.
    struct Key {
        std::uint32_t roleId = 0;
        EBuffType kind{};
        std::uint32_t effectKey = 0;
        auto operator<=>(const Key&) const = default;
    };

    bool isHeld(std::uint32_t roleId, BuffHold hold) const;
    void dropHolds(std::uint32_t roleId, unsigned holds);
    auto buffsOf(std::uint32_t roleId, EBuffType kind) const;
    std::vector<Key> keysOf(std::uint32_t roleId, EBuffType kind) const;

    void addBuff(NBRole* role, const _stuBuffTrigger_& trigger, std::uint32_t listId, std::uint32_t amount);
    void addMessageBuff(const Key& key, NBRole& role, const _stuBuffTrigger_& trigger,
                        std::uint32_t leftTime);
    void start(const Key& key, _BuffInfo_ buff, NBRole& role, std::uint32_t amount);
    void remove(const Key& key);
    void end(const Key& key);
    void endAndReport(const Key& key);
    void dropBuffsOfFallen();
    void onBuffCheckTimer();
    void checkBuffCoolTime();

    std::map<Key, _BuffInfo_> BuffInfos;
    std::map<Key, int> BuffCoolTimes;
    // The BuffHold bits of each fighter. They are not counted: the first of two such buffs to end frees the
    // fighter. Other clients repeat their buffs twice a second and rely on that.
    std::map<std::uint32_t, unsigned> holds_;
};
