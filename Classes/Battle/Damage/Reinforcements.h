#pragma once

#include "Protocol/FighterRecords.h"
#include "engine/Singleton.h"

#include <cstdint>
#include <map>
#include <set>
#include <vector>

// The military aids of a battle. Each is a form that its owner can take, and in fights between players also a
// fighter of its own, which can't be hit and enters when its camp has room beside the pets.
class Reinforcements : public engine::Object, public engine::Singleton<Reinforcements> {
public:
    // Whether the hero has an aid form, or is about to take one.
    bool getUseMilitaryAid() const { return UseMilitaryAid; }
    void setUseMilitaryAid(bool use) { UseMilitaryAid = use; }

    // Stores an aid's record and queues it for its camp. The first record of an id stays.
    void AddReinforcementsFight(const __stPlayFighterInfo__& aid);
    // The aids that have arrived since the last call, in their order.
    std::vector<std::uint32_t> takeNewArrivals();
    void ClearDatas();

    // Brings queued aids into the battle.
    void ReinforcementsIntoFight();
    // In a 3v3, shows only the aids of the two players who fight now.
    void EnableReinforcements(std::uint32_t first, std::uint32_t second);
    // Takes the aids of a fallen player off the map.
    void RemoveMAidFighterById(std::uint32_t ownerId);
    // A fallen player takes his aids with him; between players, a fallen pet makes room for another aid.
    void onFighterFell(std::uint32_t id);

    // 0 or null for an unknown aid.
    std::uint32_t GetMAidOwnerId(std::uint32_t aidId) const;
    const __stPlayFighterInfo__* GetMAidFighterInfoById(std::uint32_t aidId) const;
    const __stPlayFighterInfo__* GetMAidFighterInfoById(std::uint32_t ownerId, std::uint32_t aidType) const;
    // The camp's aids in the order of their looks. Their records take the looks of the forms.
    std::vector<std::uint32_t> GetMAids(std::uint8_t camp);
    void UpdataHp(std::uint32_t aidId, std::uint32_t life);
    // The share of its damage that an aid deals, or a tool whose owner is an aid.
    float GetDamageRatio(std::uint8_t camp, std::uint32_t id, std::uint32_t ownerId) const;

    // Asks the scripts for the skill that turns a fighter into this type of aid, or with 0 back into itself.
    static int GetMilitaryAidSkill(int aidType);
    // Whether another player's change into this aid has been shown.
    bool FindMAChange(std::uint32_t aidId) const { return shapeshifts_.contains(aidId); }
    void SetMAChange(std::uint32_t aidId, bool changed) { shapeshifts_[aidId] = changed; }
    // Whoever comes back to life may take all his forms again.
    void forgetChangesOf(std::uint32_t ownerId);
    // Lets another player in a shared copy take an aid form (use 1) or leave it.
    void MilitaryAidShapeshiftSingle(std::uint32_t playerId, std::uint32_t aidId, std::uint8_t use);

private:
    using Queue = std::set<std::uint32_t>;

    static int GetFightCampEudemonNum(std::uint8_t camp);
    std::vector<std::uint32_t> pickFrom(const Queue& queue, int room, bool campOne) const;
    void CreateFight(Queue& queue, int room, bool campOne);
    void createAidFighter(__stPlayFighterInfo__& aid);

    bool UseMilitaryAid = false;
    std::map<std::uint32_t, __stPlayFighterInfo__> aids_;
    std::vector<std::uint32_t> newArrivals_;
    std::map<std::uint8_t, Queue> campQueues_;
    std::map<std::pair<std::uint8_t, std::uint32_t>, std::uint8_t> grades_;  // by camp and aid
    std::map<std::uint32_t, bool> shapeshifts_;
};
