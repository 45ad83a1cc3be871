#pragma once

#include "Battle/Damage/Talents/TalentDianWei.h"
#include "Battle/Damage/Talents/TalentHuangZhong.h"
#include "Battle/Damage/Talents/TalentMaChao.h"
#include "engine/Singleton.h"

// The talents of the three generals who fight as pets. Those of other pets are in TalentTables.
class TalentManager : public engine::Object, public engine::Singleton<TalentManager> {
public:
    TalentMaChao& maChao() { return maChao_; }
    TalentHuangZhong& huangZhong() { return huangZhong_; }
    TalentDianWei& dianWei() { return dianWei_; }

    void tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder);
    // Ends the fighter's links and its owner's bonus from Ma Chao.
    void tryRemoveAllTalent(std::uint32_t roleId, std::uint32_t ownerId);
    // To be called whenever a fighter starts a skill.
    void resetDataWhenRunSkill(std::uint32_t roleId);

    void startTalentCheck();
    // Forgets all talents and stops the timer.
    void clearDatas();

private:
    std::array<TalentRole*, 3> generals() { return {&maChao_, &huangZhong_, &dianWei_}; }
    void onTalentCheckTimer(float seconds);

    TalentMaChao maChao_;
    TalentHuangZhong huangZhong_;
    TalentDianWei dianWei_;
};
