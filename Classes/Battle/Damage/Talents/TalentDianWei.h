#pragma once

#include "Battle/Damage/Talents/TalentRole.h"

#include <array>
#include <map>
#include <optional>
#include <vector>

class NBRole;

// Dian Wei's three talents: he links allies and takes a share of their damage, he reduces that share, and up
// to three times a battle he returns to full life instead of falling.
class TalentDianWei : public TalentRole {
public:
    static constexpr int LINK_EFFECT_ID = 609507;
    static constexpr float FULL_HP_EFFECT_TIME = 1.0F;  // seconds

    void clearDatas() override;
    void tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) override;
    void onTalentCheckTimer(float seconds) override;
    // Ends the links of a fighter that leaves.
    void tryRemoveTalent(std::uint32_t roleId);

    // Links allies of the camp, unless the talent is cooling down.
    void tryTriggerTalent1(std::uint32_t holderId, std::uint8_t camp);
    // Makes a link that another client has reported.
    void setTriggerTalent1(std::uint32_t holderId, std::uint32_t fighterId);
    // Shows and reports the holder's links, or ends them.
    void showOrHideLinkTalent(std::uint32_t holderId, bool show);

    // Lowers the damage to a linked target, and deals the rest to Dian Wei. When the target makes a last
    // stand instead, the damage becomes 0, its life is full, and the result is true.
    bool getDamageAfterShareDamage(NBRole* attacker, NBRole* target, std::uint32_t skillId,
                                   std::int64_t& damage);
    // By how much he reduces his share of a hit on a fighter of this template; -1 without the talent.
    float getSelfMinusDamageRate(std::uint32_t holderId, std::uint32_t templateId) const;

    // Rolls for the last stand, and gives the buff trigger that goes with this try.
    bool tryTriggerTalent3(NBRole* role, std::int64_t lifeAfter, std::uint32_t& buffId);
    void tryTriggerTalent3Buff(NBRole* role, std::uint32_t buffId);
    // Counts a try that another client has made.
    void countLastStand(std::uint32_t holderId);
    // Plays the effect of the last stand at a fighter.
    static void playFullHpEffect(const NBRole& role);

private:
    // Times are in seconds.
    struct _TalentInfoDW1_ {
        int linkCount = 0;
        float linkTime = 0;
        float shareRate = 0;
        float coolDown = 0;
        std::vector<std::uint32_t> preferredTemplates;
        std::vector<std::uint32_t> avoidedTemplates;
        std::optional<float> coolDownLeft{};
        std::optional<float> linkTimeLeft{};
    };
    struct _TalentInfoDW2_ {
        float rate = 0;
        float listedRate = 0;
        std::vector<std::uint32_t> listedTemplates;
    };
    struct _TalentInfoDW3_ {
        std::uint32_t lifeLine = 0;
        std::array<int, 3> chances{};  // thousandths, for each try
        std::vector<std::uint32_t> buffs;
        std::size_t tries = 0;
    };

    static std::vector<NBRole*> pickAllies(const _TalentInfoDW1_& talent, std::uint32_t holderId,
                                           std::uint8_t camp);
    void takeShare(NBRole& attacker, NBRole& holder, std::uint32_t skillId, std::int64_t share);
    void makeLastStand(NBRole& role, std::int64_t lifeAfter, std::uint32_t buffId);

    std::map<std::uint32_t, _TalentInfoDW1_> linkTalents_;
    std::map<std::uint32_t, std::uint32_t> links_;  // from a fighter to its Dian Wei
    std::map<std::uint32_t, _TalentInfoDW2_> reductions_;
    std::map<std::uint32_t, _TalentInfoDW3_> lastStands_;
};
