/*
 * Exchanges the training messages with the server and keeps the training window in step with them.
 * Start and progress records open the window if needed and fill it, a summary opens a message box,
 * and a stop closes the window. The last total is kept here, not in the window, so that gains can
 * be worked out even after the window was reopened.
 */
#include "Roles/OnlineLevelUpProcessor.h"

#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "MapObjects/Hero.h"
#include "Roles/OnlineLevelUpController.h"
#include "Scenes/GameScene.h"
#include "Scenes/MainInterface.h"
#include "UI/Build.h"
#include "UI/MessageWindow.h"
#include "vlengine/VLMessageCenter.h"

using namespace VLEngine;

namespace {

constexpr int kBelowWindows = -1;

// The text is read first and checked afterwards, since hasFailed() reports on reads already made.
void onMsgShowGetExp(VLDataTransStream& message) {
    const VLString text = message.readString();
    auto* scene = dynamic_cast<GameScene*>(VLBaseScene::getRunningScene());
    if (message.hasFailed() || !scene || !scene->getMainInterface()) return;
    MessageWindow* summary = MessageWindow::windowWithContentType(text.c_str(), WIN_YES);
    centerOnScreen(summary);
    scene->getMainInterface()->addChild(summary);
}

}  // namespace

OnlineLevelUpProcessor::OnlineLevelUpProcessor() {
    VLMessageCenter::getSingleton()->registCommand(_MSG_TRAINING,
                                                   {this, &OnlineLevelUpProcessor::processOnlineLevUp});
}

void OnlineLevelUpProcessor::sendOnlineLevUpInfo(OnlineTraining command) {
    command == OnlineTraining::Stop ? send(makeMessage(command)) : request(makeMessage(command));
}

// Removing the window runs its onExit(), which sends Stop. When the answer to that arrives and no
// window is left, nothing more is sent.
void OnlineLevelUpProcessor::stopTraining() {
    removeChildOf(runningUINode(), OnlineLevelUpController::kTag);
}

void OnlineLevelUpProcessor::processOnlineLevUp(Stream& message) {
    endWaiting();
    // The leading number is consumed here, so the handlers start reading at their own data.
    switch (static_cast<OnlineTraining>(message.readUShort())) {
        case OnlineTraining::Start:
        case OnlineTraining::Progress:
            return onMsgAutoExercist(message);
        case OnlineTraining::Summary:
            return onMsgShowGetExp(message);
        case OnlineTraining::Stop:
            m_bIsOpenExercise = false;
            // Progress that was on its way when the player closed the window has opened it again.
            stopTraining();
    }
}

void OnlineLevelUpProcessor::onMsgAutoExercist(Stream& message) {
    const auto progress = readRecord<OnlineTrainingProgress>(message);
    // An unreadable record changes nothing: the hero walks on and the flag and the last total
    // stay.
    if (!progress) return;
    Hero::getSingleton()->stopMove();
    // The flag is set even when there is no interface to hold the window.
    m_bIsOpenExercise = true;
    VLNode* ui = runningUINode();
    if (!ui) return;
    auto* window = childOf<OnlineLevelUpController>(ui, OnlineLevelUpController::kTag);
    if (!window) {
        window = OnlineLevelUpController::newOnlineLevelUpController();
        if (!window) return;
        ui->addChild(window, kBelowWindows, OnlineLevelUpController::kTag);
    }
    // std::exchange stores the new total and hands over the old one in one step: with 1200 stored
    // and 1500 received, the window gets 1200 and 1500 is kept. The stored total starts at 0, so
    // the first record counts as gain in full.
    window->fillOnlineLevUpInfo(*progress, std::exchange(m_uLastTimeExp, progress->experience));
}
