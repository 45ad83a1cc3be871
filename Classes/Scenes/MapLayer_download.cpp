// Downloads during play.

#include "Core/SceneFunctions.h"
#include "Data/LanguageTextParser.h"
#include "MapObjects/Hero.h"
#include "Scenes/MapLayer.h"
#include "UI/Backdrop.h"
#include "UI/Build.h"
#include "UI/FrameWindow.h"
#include "UI/Messages.h"
#include "Update/Api.h"
#include "engine/Device.h"
#include "engine/Director.h"

using namespace VLEngine;

namespace {

constexpr const char* kFilesDamagedKey = "str9363";

// Returns null while one is open, since the update processor removes only one, and a second one would lock
// the game. Also returns null when it can't be made, after telling the player.
UpdateWindowControllor* makeUpdateWindow() {
    if (UpdateWindowControllor::current()) return nullptr;
    UpdateWindowControllor* window = UpdateWindowControllor::createUpdateWndCtrl(true);
    if (!window) {
        engine::messageBox(languageText("installing program error"), languageText("sorry"));
        return nullptr;
    }
    centerOnScreen(window);
    scaleToScreen(addImage(window, kTitleBackdrop, {.position = screenSize().middle(), .zOrder = -1}));
    return window;
}

// The download starts when the window enters the scene. The frame below it takes all touches until the update
// processor removes both.
void showUpdateWindow(UpdateWindowControllor* window) {
    VLNode* ui = runningUINode();
    if (!ui) return;
    FrameWindow* frame = FrameWindow::frameWnd();
    frame->setContentSize(engine::director()->windowSize());
    ui->addChild(frame, frame->getZOrder(), UpdateWindowControllor::kFrameTag);
    ui->addChild(window, frame->getZOrder(), UpdateWindowControllor::kTag);
}

}  // namespace

void MapLayer::showChangeFileConfirmationWin() {
    showConfirmationWindow(languageText(kFilesDamagedKey), WIN_YES, {this, &MapLayer::upDownloadChangeFile});
}

void MapLayer::upDownloadChangeFile(VLNode* question) {
    // The question also calls back when its scene ends.
    if (question && question->getTag() == MessageWindow::kNoAnswer) return;
    UpdateWindowControllor* window = makeUpdateWindow();
    if (!window) return;
    UpdateProcessor::getSingleton()->setIsInGamePackage(true);
    showUpdateWindow(window);
}

void MapLayer::upDownloadStar(VLNode* question) {
    Hero::getSingleton()->saveLevelFile();
    UpdateWindowControllor* window = makeUpdateWindow();
    if (!window) return;
    showUpdateWindow(window);
    window->showLoadGame();
}
