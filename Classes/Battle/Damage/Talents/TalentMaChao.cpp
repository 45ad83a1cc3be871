#include "Battle/Damage/Talents/TalentMaChao.h"

#include "engine/NotBuilt.h"

void TalentMaChao::clearDatas() {
    NOT_BUILT("clearDatas");
}
void TalentMaChao::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    NOT_BUILT("tryAddTalentSkill");
}
void TalentMaChao::tryRemoveTalent(std::uint32_t ownerId) {
    NOT_BUILT("tryRemoveTalent");
}
int TalentMaChao::getTalentAttr(std::uint32_t ownerId) const {
    return NOT_BUILT("getTalentAttr");
}
