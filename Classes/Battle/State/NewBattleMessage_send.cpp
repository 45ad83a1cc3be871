#include "Battle/State/NewBattleMessage.h"
#include "Core/AppInfo.h"
#include "MapObjects/Hero.h"
#include "Update/UpdateProcessor.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "vlengine/VLDataTransThread.h"

using namespace VLEngine;

namespace {

constexpr int kBattleMessage = 1022;
constexpr int kResCheck = 20;

constexpr int kGameSceneTag = 2;
constexpr int kMostResChecks = 5;

}  // namespace

void NewBattleMessage::sendResCheckInfo(const char* path) {
    const engine::Scene* scene = engine::director()->runningScene();
    if (!scene || scene->getTag() != kGameSceneTag || resCheckCount_ >= kMostResChecks) return;
    ++resCheckCount_;

    VLDataTransStream message(kBattleMessage);
    message.writeShort(kResCheck)
        .writeInt(kClientVersion)
        .writeInt(UpdateProcessor::getSingleton()->getCurResourceVer())
        .writeShort(Hero::getSingleton()->getLeval())
        .writeString(getAppName())
        .writeString(path ? path : "");
    VLDataTransThread::getSingleton()->transData(message);
}
