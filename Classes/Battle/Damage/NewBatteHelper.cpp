#include "Battle/Damage/NewBatteHelper.h"

#include "engine/NotBuilt.h"

void NewBatteHelper::sendAttackMessage(NBRole* attacker, NBRole* target, std::int64_t damage,
                                       std::uint32_t skill, std::int64_t shown, std::int64_t uncapped,
                                       int flags) {
    NOT_BUILT("sendAttackMessage");
}
void NewBatteHelper::sendAttackMessage(std::uint32_t attackerId, std::uint32_t targetId, std::uint32_t skill,
                                       std::uint8_t direction) {
    NOT_BUILT("sendAttackMessage");
}
void NewBatteHelper::sendAddHpMessage(NBRole* source, NBRole* role, int damage, int flags) {
    NOT_BUILT("sendAddHpMessage");
}
void NewBatteHelper::sendAddHpMessage(NBRole* role, int damage) {
    NOT_BUILT("sendAddHpMessage");
}
void NewBatteHelper::sendAddHpMessage(std::uint32_t id, std::uint32_t ownerId, NBRole* role, int heal) {
    NOT_BUILT("sendAddHpMessage");
}
