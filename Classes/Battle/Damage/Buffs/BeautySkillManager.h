#pragma once

#include "Battle/Damage/Buffs/BeautyNormalSkill.h"
#include "engine/Geometry.h"
#include "engine/Singleton.h"

#include <map>

class BeautyBattleRole;
class DecorateRole;
class NBRole;
struct __stPlayFighterInfo__;

// Casts the skills of the fighters' companions. A companion is no fighter of its own: an invisible role casts
// from its owner's place, and a decoration shows her over the owner.
class BeautySkillManager : public engine::Object, public engine::Singleton<BeautySkillManager> {
public:
    // Registers the buff trigger with this id. Unless it is a talent, the skill is also cast at intervals; a
    // fighter keeps its first one.
    void addBeautySkill(const __stPlayFighterInfo__& owner, std::uint32_t skillId, bool talent);
    const BeautyNormalSkill* geBeautyNormalSkill(std::uint32_t ownerId) const;

    void startRunSkillCheck();
    void stopRunSkillCheck();
    // Forgets all skills and decorations, and stops the timer.
    void clearDatas();

    // These return false when the owner is missing, dead or reeling from a hit. A remote cast is another
    // client's, which also deals its hits.
    bool beautyTryRunSkill(NBRole* owner, std::uint32_t ownerId, engine::Point position,
                           const __stuMagictype__& skill, bool remote);
    bool beautyTryRunSkill(NBRole* owner, std::uint32_t skillId, bool remote);
    bool beautyTryRunSkill(std::uint32_t ownerId, const __stuMagictype__& skill, bool remote);
    // Null before the owner's first cast.
    BeautyBattleRole* getBeautyRoleById(std::uint32_t ownerId) const;

    // Puts the decoration on the map, in place of the owner's previous one.
    void addDecorateRole(std::uint32_t ownerId, DecorateRole* decoration);
    void removeDecorateRole(std::uint32_t ownerId);

private:
    void onRunSkillCheckTimer(float seconds);

    std::map<std::uint32_t, BeautyNormalSkill> timedSkills_;
    std::map<std::uint32_t, engine::Weak<DecorateRole>> decorations_;
};
