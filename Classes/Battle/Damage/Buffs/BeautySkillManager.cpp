#include "Battle/Damage/Buffs/BeautySkillManager.h"

#include "engine/NotBuilt.h"

void BeautySkillManager::addBeautySkill(const __stPlayFighterInfo__& owner, std::uint32_t skillId,
                                        bool talent) {
    NOT_BUILT("addBeautySkill");
}
const BeautyNormalSkill* BeautySkillManager::geBeautyNormalSkill(std::uint32_t ownerId) const {
    return NOT_BUILT("geBeautyNormalSkill");
}
void BeautySkillManager::startRunSkillCheck() {
    NOT_BUILT("startRunSkillCheck");
}
void BeautySkillManager::stopRunSkillCheck() {
    NOT_BUILT("stopRunSkillCheck");
}
void BeautySkillManager::clearDatas() {
    NOT_BUILT("clearDatas");
}
bool BeautySkillManager::beautyTryRunSkill(NBRole* owner, std::uint32_t ownerId, engine::Point position,
                                           const __stuMagictype__& skill, bool remote) {
    return NOT_BUILT("beautyTryRunSkill");
}
bool BeautySkillManager::beautyTryRunSkill(NBRole* owner, std::uint32_t skillId, bool remote) {
    return NOT_BUILT("beautyTryRunSkill");
}
bool BeautySkillManager::beautyTryRunSkill(std::uint32_t ownerId, const __stuMagictype__& skill,
                                           bool remote) {
    return NOT_BUILT("beautyTryRunSkill");
}
BeautyBattleRole* BeautySkillManager::getBeautyRoleById(std::uint32_t ownerId) const {
    return NOT_BUILT("getBeautyRoleById");
}
void BeautySkillManager::addDecorateRole(std::uint32_t ownerId, DecorateRole* decoration) {
    NOT_BUILT("addDecorateRole");
}
void BeautySkillManager::removeDecorateRole(std::uint32_t ownerId) {
    NOT_BUILT("removeDecorateRole");
}
