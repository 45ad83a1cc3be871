#include "Battle/State/NewBattleMessage.h"
#include "Core/AppInfo.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "MapObjects/Hero.h"
#include "Protocol/Interact.h"
#include "Protocol/MapSet.h"
#include "Update/Api.h"

using namespace VLEngine;

void NewBattleMessage::sendEnterBackgroundMsg() {
    if (isInGame() && !isOn(kTownMaps)) send(makeMessage(Interact::EnterBackground));
}

void NewBattleMessage::sendChangeAiMessage() {
    send(makeMessage(Interact::ChangeAi));
}

void NewBattleMessage::sendResCheckInfo(const char* path) {
    constexpr int kMaxResChecks = 5;
    if (!isInGame() || m_nResCheckCount >= kMaxResChecks) return;
    ++m_nResCheckCount;

    send(makeMessage(Interact::ResCheck)
             .writeInt(kClientVersion)
             .writeInt(UpdateProcessor::getSingleton()->getCurResourceVer())
             .writeShort(Hero::getSingleton()->getLeval())
             .writeString(getAppName())
             .writeString(path ? path : ""));
}

void reportMissingFile(const char* path) {
    NewBattleMessage::getSingleton()->sendResCheckInfo(path);
}

int damageNumberSize() {
    return NewBattleMessage::getSingleton()->getNumScale();
}
