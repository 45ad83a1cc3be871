/*
 * Links the messages about military aids to the battle: incoming records are stored in
 * Reinforcements, and the use of an aid goes out as an interact message.
 */
#include "Battle/Damage/ReinforcementsMessage.h"

#include "Battle/Damage/NewBatteHelper.h"
#include "Battle/Damage/Reinforcements.h"
#include "Core/Send.h"
#include "Protocol/Interact.h"
#include "vlengine/VLMessageCenter.h"

using namespace VLEngine;

// Until this has run, the message centre doesn't know the handler below.
void ReinforcementsMessage::Init() {
    VLMessageCenter::getSingleton()->registCommand(
        _MSG_MILITARY_AID, {getSingleton(), &ReinforcementsMessage::processMessageMAidFighterInfo});
}

void ReinforcementsMessage::processMessageMAidFighterInfo(VLDataTransStream& message) {
    // A message that yields no record is dropped.
    if (const auto aid = readRecord<__stPlayFighterInfo__>(message))
        Reinforcements::getSingleton()->AddReinforcementsFight(*aid);
}

void ReinforcementsMessage::SendMilitaryAidUse(std::uint32_t aidId, std::uint8_t use, int unused) {
    send(makeMessage(Interact::MilitaryAid, aidId, use, std::int32_t{unused}));
}

void ReinforcementsMessage::SendPlayerAddHp(NBRole* role, int damage) {
    NewBatteHelper::sendAddHpMessage(role, damage);
}
