// Opening the login's scene and windows.
#include "Core/PlatformFunctions.h"
#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "Scenes/Login/CreateRoleController.h"
#include "Scenes/Login/LoginLogic.h"
#include "Scenes/Login/LoginSystemScene.h"
#include "Scenes/Login/ServerListController.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "VLNavigationController.h"
#include "engine/Director.h"
#include "vlengine/VLDevice.h"

using namespace VLEngine;

void LoginLogic::setParent(VLBaseScene* scene) {
    parent_ = scene;
}

void LoginLogic::startLoginScene() {
    // LoginSystemScene sets parent_ when it is entered, so a set parent_ means that the login is
    // already open and a second call has nothing to do.
    if (parent_) return;
    s_isBackLogin = true;
    // This has to happen before the scene changes: LoginSystemScene::onEnter calls
    // sendPostponedRequest, which would send a leftover operation to the account server.
    pendingOperation_ = OperationNone;
    // The next game would enter its map through the connection of an unfinished cross-server switch.
    connectOtherSeverFailed();
    if (auto* scene = LoginSystemScene::scene()) engine::director()->replaceScene(scene);
}

void LoginLogic::sendPostponedRequest() {
    // The field is emptied before the send, so an operation goes out once, and one that is stored
    // during the send isn't wiped afterwards.
    if (const int operation = std::exchange(pendingOperation_, OperationNone); operation != OperationNone)
        sendMsgToAccountServer(operation);
}

void LoginLogic::push(VLWindowController* controller) {
    if (parent_) parent_->getNavigationController()->pushWindowController(controller);
}

void LoginLogic::showLoginHomeWin(bool visible) {
    if (VLWindowController* page = ControllerFactory::generateControllerByTag(kLoginHomeWindow)) {
        page->getWindow()->setIsVisible(visible);
        push(page);
        page->getWindow()->setCloseButtonVisibled(false);
    }
    callScript("GlobalFunction_PRIVACY_Tips");
}

void LoginLogic::showLoginWin() {
    // The flag works once. Reading it also clears it, so the next call opens the login window
    // again.
    if (std::exchange(registersDevice_, false)) return showCreateRoleWin();
    push(ControllerFactory::generateControllerByTag(kLoginWindow));
}

void LoginLogic::showFastRegitsterWin() {
    // Registration can also be opened outside the login scene. The window then goes to whichever
    // scene is current.
    VLNavigationController* windows =
        parent_ ? parent_->getNavigationController() : getCurentSceneNavigationController();
    if (windows) windows->pushWindowController(ControllerFactory::generateControllerByTag(kRegisterWindow));
}

void LoginLogic::showNewServerList() {
    constexpr const char* kNoServersKey = "strcf027";
    if (!parent_ || isWindControllerExistence(kServerListWindow)) return;
    auto* list = engine::make<ServerListController>();
    // ServerListController::init refuses an empty server list, and the player gets this message
    // instead of a window.
    if (!list) return showMessage(languageText(kNoServersKey));
    parent_->getNavigationController()->removeWindowControllerByTag(kRegisterWindow);
    setTopWindowVisible(false);
    push(list);
}

void LoginLogic::showCreateRoleWin(const char* /*unused*/) {
    if (!parent_) return;
    // A window that is already open only receives the newest proposal. Thus a name that arrives
    // through processNewRole doesn't stack a second window on the first.
    if (auto* open = openController<CreateRoleController>(kCreateRoleWindow)) {
        removeWindowCtrlByTag(kServerListWindow);
        removeWindowCtrlByTag(kLoginWindow);
        return open->setNewRoleInfo(newRole_);
    }
    if (auto* creation = CreateRoleController::create(newRole_)) {
        setTopWindowVisible(false);
        push(creation);
    }
}

void LoginLogic::setLoginVisible(bool visible) {
    if (!parent_) return;
    for (const int tag : {kLoginWindow, kLoginHomeWindow}) setShown(getCurentSceneWindow(tag), visible);
}

void LoginLogic::passwordErrorCallBack(VLNode* question) {
    // The question's tag carries the answer. Nothing happens when the player declined or is in the
    // game by now.
    if (question->getTag() == MessageWindow::kNoAnswer || isInGame()) return;
    removeWindowCtrlByTag(kServerListWindow);
    showLoginWin();
}

void LoginLogic::showAccountManagement(int page) {
    constexpr const char* kPages[] = {"/", "/account/change_pw.php", "/account/email_pw.php", "/account/"};
    // The page is an index into kPages: 0 opens the root, 1 the password page, 2 the e-mail page
    // and 3 the account page. Other values are ignored.
    if (page < 0 || page >= std::ssize(kPages)) return;
    const VLString host = valueOr(LanguageTextParser::getSingleton()->settings(),
                                  VLDevice::isCMWAP() ? "AccountWapHost" : "AccountWebHost", "");
    if (host.isEmpty()) return;
    const VLString scheme = host.str().starts_with("https://") ? "" : "http://";
    openUrl((scheme + host + kPages[page]).c_str());
}
