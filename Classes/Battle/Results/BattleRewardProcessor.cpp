/*
 * Asks the server what passing a stage pays and handles the answer. A matching message is shown in
 * a native window if possible, then the waiting state ends and the scripts get the message.
 */
#include "Battle/Results/BattleRewardProcessor.h"

#include "Battle/Results/PassBattleRewardController.h"
#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleResultRecords.h"

namespace {

void showAwards(VLEngine::VLDataTransStream& message) {
    VLEngine::VLNode* ui = runningUINode();
    // The record is read only if there is a node to show it on.
    const auto awards = ui ? readRecord<st_AwardList>(message) : std::nullopt;
    auto* window = awards ? PassBattleRewardController::newPassBattleRewardController() : nullptr;
    if (!window) return;
    ui->addChild(window);
    window->setData(*awards);
}

}  // namespace

void BattleRewardProcessor::sendLookOutPassReward(unsigned char kind, int stage) {
    request(makeMessage(CopyCommand::PassReward, kind, stage));
}

void BattleRewardProcessor::processBattleRewardMsg(VLEngine::VLDataTransStream& message) {
    // This read also moves the stream past the command, to where the record starts.
    if (message.readUShort() != st_AwardList::kCommand) return;
    showAwards(message);
    endWaiting();
    handToScript(LuaData_MSG_COPYTOWER_AWARD, message);
}
