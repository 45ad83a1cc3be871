#include "Battle/Damage/Reinforcements.h"

#include "engine/NotBuilt.h"

void Reinforcements::AddReinforcementsFight(const __stPlayFighterInfo__& aid) {
    NOT_BUILT("AddReinforcementsFight");
}
std::vector<std::uint32_t> Reinforcements::takeNewArrivals() {
    NOT_BUILT("takeNewArrivals");
    return {};
}
void Reinforcements::ClearDatas() {
    NOT_BUILT("ClearDatas");
}
void Reinforcements::ReinforcementsIntoFight() {
    NOT_BUILT("ReinforcementsIntoFight");
}
void Reinforcements::EnableReinforcements(std::uint32_t first, std::uint32_t second) {
    NOT_BUILT("EnableReinforcements");
}
void Reinforcements::RemoveMAidFighterById(std::uint32_t ownerId) {
    NOT_BUILT("RemoveMAidFighterById");
}
std::uint32_t Reinforcements::GetMAidOwnerId(std::uint32_t aidId) const {
    return NOT_BUILT("GetMAidOwnerId");
}
const __stPlayFighterInfo__* Reinforcements::GetMAidFighterInfoById(std::uint32_t aidId) const {
    return NOT_BUILT("GetMAidFighterInfoById");
}
const __stPlayFighterInfo__* Reinforcements::GetMAidFighterInfoById(std::uint32_t ownerId,
                                                                    std::uint32_t aidType) const {
    return NOT_BUILT("GetMAidFighterInfoById");
}
std::vector<std::uint32_t> Reinforcements::GetMAids(std::uint8_t camp) {
    NOT_BUILT("GetMAids");
    return {};
}
void Reinforcements::UpdataHp(std::uint32_t aidId, std::uint32_t life) {
    NOT_BUILT("UpdataHp");
}
float Reinforcements::GetDamageRatio(std::uint8_t camp, std::uint32_t id, std::uint32_t ownerId) const {
    return NOT_BUILT("GetDamageRatio");
}
int Reinforcements::GetMilitaryAidSkill(int aidType) {
    return NOT_BUILT("GetMilitaryAidSkill");
}
void Reinforcements::MilitaryAidShapeshiftSingle(std::uint32_t playerId, std::uint32_t aidId,
                                                 std::uint8_t use) {
    NOT_BUILT("MilitaryAidShapeshiftSingle");
}
