#include "Battle/Damage/ReinforcementsMessage.h"

#include "engine/NotBuilt.h"

void ReinforcementsMessage::Init() {
    NOT_BUILT("Init");
}
void ReinforcementsMessage::SendMilitaryAidUse(std::uint32_t aidId, std::uint8_t use, int unused) {
    NOT_BUILT("SendMilitaryAidUse");
}
void ReinforcementsMessage::SendPlayerAddHp(NBRole* role, int damage) {
    NOT_BUILT("SendPlayerAddHp");
}
