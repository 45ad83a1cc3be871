#pragma once

#include "Battle/Damage/Talents/TalentRole.h"

#include <map>
#include <optional>
#include <set>

class NBRole;

// Huang Zhong's three talents: his attack grows as he loses life, he deals extra damage to wounded targets,
// and a second hit of his weakens its target.
class TalentHuangZhong : public TalentRole {
public:
    void clearDatas() override;
    void tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) override;
    void onTalentCheckTimer(float seconds) override;

    // Raises both values by what the attacker gains from its lost life. Returns whether it gained anything.
    bool tryGetTalentAttr(const __stPlayFighterInfo__& attacker, int& attack, int& skillAttack) const;

    // The extra damage against a wounded target, which starts a cool-down; 0 when none is due.
    int getLifeExtraDamage(const __stPlayFighterInfo__& attacker, std::uint32_t maxLife, std::uint32_t life);

    // Rolls for the second hit, once for each target of a skill. On success the target is weakened, and
    // getPower() gives the second hit's power until setTriggerDamageAttrEnd().
    bool tryTriggerDamageAttr(std::uint32_t attackerId, std::uint32_t targetId, NBRole* target);
    void setTriggerDamageAttrEnd(std::uint32_t attackerId);
    // Weakens the target because another client has reported the second hit.
    void setTriggerDamageAttr(std::uint32_t attackerId, std::uint32_t targetId);
    // A new skill may roll against every target again.
    void resetDamageAttrTrigger(std::uint32_t roleId);
    int getPower(std::uint32_t attackerId, int power) const;
    int getAttrAfterMinus(std::uint32_t id, int value) const;
    bool isInMinusAttr(std::uint32_t id) const;

private:
    // Each life step that he has lost adds one step of both attacks.
    struct _TalentInfoAtkWithHp_ {
        int attackStep = 0;
        int skillAttackStep = 0;
        int lifeStep = 0;
    };
    struct _TalentInfoLifeExtraDamage_ {
        float coolDown = 0;    // seconds
        float lifeRate = 0;    // targets at or below this share of their life count as wounded
        float damageRate = 0;  // of the life that the target has lost
        std::optional<float> coolDownLeft{};
    };
    struct _TalentInfoDamageAttr_ {
        int chance = 0;  // of 10,000
        int power = 0;   // thousandths of the skill's power
        float reduction = 0;
        int milliseconds = 0;
        std::set<std::uint32_t> rolledTargets{};
        bool isStriking = false;
    };
    struct _TalentStateDamageAttr_ {
        float factor = 1;
        int millisecondsLeft = 0;
    };

    std::map<std::uint32_t, _TalentInfoAtkWithHp_> rages_;
    std::map<std::uint32_t, _TalentInfoLifeExtraDamage_> lifeStrikes_;
    std::map<std::uint32_t, _TalentInfoDamageAttr_> secondHits_;
    std::map<std::uint32_t, _TalentStateDamageAttr_> weakenedTargets_;
};
