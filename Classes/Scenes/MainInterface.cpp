/*
 * Turns taps on the main screen's buttons into windows, requests to the server or script calls.
 * Handlers that know a window by its tag go through openWindow(), which pushes it on the
 * navigation controller of the scene set with setParentScene(). The others call a function of the
 * feature concerned or send a request.
 */
#include "Scenes/MainInterface.h"

#include "Chat/Api.h"
#include "Core/FormatText.h"
#include "Core/ScriptCalls.h"
#include "Core/Send.h"
#include "Items/Api.h"
#include "MapObjects/Hero.h"
#include "MapObjects/Npc.h"
#include "MoneyTree/Api.h"
#include "Protocol/WindowTags.h"
#include "Roles/Api.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"
#include "VLLabel.h"
#include "VLNavigationController.h"

using namespace VLEngine;

namespace {

constexpr int kSocietyWindow = 2018;
constexpr int kSocietyListWindow = 2016;
constexpr int kTeamChatButton = 2014;
constexpr int kReadOutTag = 5942;
constexpr int kCoordinatesTag = 2;

}  // namespace

void MainInterface::refreshCurrencyInfo() {
    callScript("refreshCurrencyInfo");
}

void MainInterface::showCoordinates(engine::Point mapPoint) {
    VLNode* readOut = getChildByTag(kReadOutTag);
    auto* label = childOf<VLLabel>(readOut, kCoordinatesTag);
    // The casts drop the fraction, so a point at 12.9, 7.2 reads (12,7).
    if (label)
        label->setText(
            formatText("(%d,%d)", static_cast<int>(mapPoint.x), static_cast<int>(mapPoint.y)).c_str());
}

void MainInterface::openWindow(int tag) {
    // The scene is checked first, so that no controller is built that nothing could take.
    VLWindowController* controller = scene_ ? ControllerFactory::generateControllerByTag(tag) : nullptr;
    if (controller) scene_->getNavigationController()->pushWindowController(controller);
}

void MainInterface::onClickBag(int button) {
    openWindow(kTarotWindow);
}

void MainInterface::onClickTarot(int button) {
    openTarotWindow();
}

// The argument is a page of the role window here, not a button's tag as in the other handlers.
void MainInterface::onClickHero(int page) {
    openRoleWindow(page);
}

void MainInterface::onClickLucky(int button) {
    if (MapLayer* map = getMapLayer()) {
        Npc* unseen = Npc::newBlankNpc();
        // MapLayer::addElement() files an element by its flag, so the flag has to be set before
        // the element is added.
        unseen->setFlag(RoleTypeNpc);
        map->addElement(unseen);
    }
    openWindow(kDivinationWindow);
}

void MainInterface::onClickSociety(int button) {
    openWindow(Hero::getSingleton()->isSocietymember() ? kSocietyWindow : kSocietyListWindow);
}

void MainInterface::onClickChat(int button) {
    // Any button but the team's opens the chat without naming a tab.
    if (button == kTeamChatButton)
        openChatWindow(kTeamTab);
    else
        openChatWindow();
}

void MainInterface::onClickSkills(int button) {
    requestSkillWindow();
}

void MainInterface::onClickNormalWork(int button) {
    MoneyTreeProcessor::getSingleton()->sendRequestField();
}

void MainInterface::onClickVipBuyPower(int button) {
    GameCommonMsgRecive::getSingleton()->sentBuyPower();
}

void MainInterface::onClickPhantom(int button) {
    constexpr std::int16_t kListCopies = 10;
    constexpr std::uint8_t kPhantomCopies = 3;
    request(makeMessage(_MSG_INSTANCE, kListCopies, kPhantomCopies));
    callScript("setIsFirstRemoveTrue");
}

void MainInterface::onClickSroundPalyer(int button) {
    constexpr std::uint16_t kListPlayersAround = 12;
    send(makeMessage(_MSG_ARENA, kListPlayersAround));
}
