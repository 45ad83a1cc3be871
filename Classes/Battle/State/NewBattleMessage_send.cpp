#include "Battle/State/NewBattleMessage.h"
#include "Core/AppInfo.h"
#include "Core/SceneFunctions.h"
#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Update/UpdateProcessor.h"
#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

namespace {

constexpr int kBattleMessage = 1022;
enum SubCommand { ResCheck = 20, ChangeAi = 21, EnterBackground = 24 };

constexpr int kMostResChecks = 5;

void send(SubCommand command) {
    VLDataTransStream message(kBattleMessage);
    message.writeShort(command);
    VLDataTransThread::getSingleton()->transData(message);
}

}  // namespace

void NewBattleMessage::sendEnterBackgroundMsg() {
    if (isInGame() && !GameCommonMsgRecive::getSingleton()->isKindOfMap(MAPTYPE_BATTLE_DISABLE))
        send(EnterBackground);
}

void NewBattleMessage::sendChangeAiMessage() {
    send(ChangeAi);
}

void NewBattleMessage::sendResCheckInfo(const char* path) {
    if (!isInGame() || resCheckCount_ >= kMostResChecks) return;
    ++resCheckCount_;

    VLDataTransStream message(kBattleMessage);
    message.writeShort(ResCheck)
        .writeInt(kClientVersion)
        .writeInt(UpdateProcessor::getSingleton()->getCurResourceVer())
        .writeShort(Hero::getSingleton()->getLeval())
        .writeString(getAppName())
        .writeString(path ? path : "");
    VLDataTransThread::getSingleton()->transData(message);
}
