/*
 * Sets up the login window with its buttons for starting and for switching the server, and fills
 * it from the current or saved login. The account and password fields are filled but hidden. Both
 * button handlers take the same path: the agreement is checked first, then a missing account sends
 * the player to the platform's login, and otherwise a request goes to the account server. The
 * login record is shared through loginLogic(), so changes made here are seen by the other login
 * pages.
 */
#include "Scenes/Login/LoginController.h"

#include "Bridge/VLPay.h"
#include "Core/AppInfo.h"
#include "DesignUnits.h"
#include "Scenes/Login/LoginLogic.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Palette.h"
#include "VLCheckBox.h"

using namespace VLEngine;

namespace {

constexpr const char* kBackground = "2";
constexpr const char* kAccountField = "5";
constexpr const char* kPasswordField = "6";
constexpr const char* kCaption = "7";
constexpr const char* kServerLabel = "8";
constexpr const char* kSwitchServerButton = "9";
constexpr const char* kPanel = "15";
constexpr const char* kHeading = "16";
constexpr const char* kHeadingImage = "17";
constexpr const char* kCloseButton = "5918742";
constexpr const char* kHomePageAgreementBox = "7008-50-51";
constexpr int kForgottenPasswordTag = 152;

constexpr const char* kOfficialBuild = "_VLGW";

const ControllerFactory::Window kWindow(kLoginWindow, &LoginController::newLoginController);

// The offset is added to the present position, so a second call moves the widget again.
void moveBy(VLNode* widget, engine::Point offset) {
    setNodePostion(widget, getNodePostion(widget) + offset);
}

}  // namespace

bool LoginController::init() {
    if (!initPage(kLoginWindow)) return false;
    getWindow()->setSelectorOnClose({this, &LoginController::onClickClose});
    setUpButtons();
    // Both calls look for widgets that the rest depends on, and one missing widget makes the
    // window fail. The fields must be found before getUserInfoToShow() writes to them.
    if (!setUpAccountWidgets() || !fitToScreen()) return false;
    getUserInfoToShow();

    setPanelFrame(find(kPanel), EnumFrameTypeListRegional);
    setImage(kHeadingImage, "img/new7047.png");
    if (hasBuildTag(kOfficialBuild))
        addImageButton("img/ZHMM.png", {this, &LoginController::onForgottenPasswordClicked},
                       {.position = {65, 45}, .anchor = kMiddleLeft, .tag = kForgottenPasswordTag});
    if (hasBuildTag("_WERMAT") || hasBuildTag("_GWWERMAT")) addAgreement(getWindow(), {20, 20});
    return true;
}

void LoginController::setUpButtons() {
    struct Button {
        const char* path;
        const char* image;
        void (LoginController::*clicked)();  // null hides the button
    };
    constexpr Button kButtons[] = {
        {kSwitchServerButton, "img/img7043.png", &LoginController::onOtherCmpSwitchGameBntClick},
        {"10", "img/img7044.png", nullptr},
        {"11", "img/img7045.png", nullptr},
        {"12", "img/img7046.png", &LoginController::onOtherCmpStartGameBntClick},
    };
    for (const Button& button : kButtons) {
        // A missing button ends the whole loop, so the buttons after it in the table get no title,
        // handler or hiding.
        if (!find(button.path)) return;
        // The button that switches the server keeps the title that the layout gives it.
        if (&button != kButtons) setTitleImage(find(button.path), button.image);
        // The buttons rise by 30 when two things hold: the picture can be found and the build is
        // the official one.
        if (uiImagePath(button.image) && hasBuildTag(kOfficialBuild)) moveBy(find(button.path), {0, 30});
        if (button.clicked)
            onClick(button.path, {this, button.clicked});
        else
            setVisible(button.path, false);
    }
}

bool LoginController::setUpAccountWidgets() {
    auto* account = find<VLEdit>(kAccountField);
    auto* password = find<VLEdit>(kPasswordField);
    VLNode* caption = find(kCaption);
    VLNode* server = find(kServerLabel);
    // The four widgets are checked together before the first is changed, and false here makes
    // init() fail.
    if (!account || !password || !caption || !server) return false;
    caption->setColor(Palette::yellow());
    server->setColor(Palette::red());
    account->setMaxCharCount(kMaxAccountLength);
    password->setIsPasswordText(true);
    for (VLEdit* field : {account, password}) {
        adoptField(field);
        field->setIsVisible(false);
    }
    return true;
}

bool LoginController::fitToScreen() {
    // This takes the screen's origin out of the layout position: with an origin of {-20, 0} the
    // close button moves 20 to the right.
    moveBy(find(kCloseButton), screen().origin * -1);
    return placeCornerButton(kSwitchServerButton) && stretchOverScreen(kBackground) && placeHeading(kHeading);
}

void LoginController::getUserInfoToShow() {
    // The record is a reference to the live login state. Clearing the password and server name
    // below therefore clears them for the other pages too, not just in this window.
    st_UserLoginInfo& record = loginLogic().currentOrSavedLogin();
    if (record.strAccName.isEmpty()) {
        record.strPwd = record.strServerName = "";
        return;
    }
    setText(kAccountField, record.strAccName);
    setText(kPasswordField, record.strPwd);
    const VLString server = loginLogic().getServerName();
    // The label needs both a line and a server name; if one is missing, it keeps the text it had.
    if (record.nLine != st_UserLoginInfo::kNoLine && !server.isEmpty())
        setText(kServerLabel, nameWithLine(server));
}

void LoginController::onPushEnded() {
    getWindow()->setIsVisible(true);
    LoginPage::onPushEnded();
}

void LoginController::onBackToSelf() {
    // Another page may have changed the account in the meantime, so the fields are filled again
    // before the window reappears.
    getUserInfoToShow();
    getWindow()->setIsVisible(true);
    VLPay::getSingleton()->login(false);
}

void LoginController::onStringListSelected(menuList* /*menu*/, int index, const char* /*text*/) {
    loginLogic().showAccountManagement(index);
}

void LoginController::onOtherCmpSwitchGameBntClick() {
    // True means that the agreement is still missing and the player has been told, so the click
    // ends here.
    if (LoginLogic::isCheckAgreeTheAgreement()) return;
    if (loginLogic().getLoginInfo().strAccName.isEmpty()) return VLPay::getSingleton()->login(true);
    loginLogic().sendMsgToAccountServer(OperationSwitchServer);
}

void LoginController::onOtherCmpStartGameBntClick() {
    if (LoginLogic::isCheckAgreeTheAgreement()) return;
    // Without an account there is nothing to send, so the platform's login opens and the start
    // request is left out.
    if (loginLogic().getLoginInfo().strAccName.isEmpty()) return VLPay::getSingleton()->login(true);
    if (!isInGame()) loginLogic().sendMsgToAccountServer(OperationStartGame);
}

void LoginController::onForgottenPasswordClicked() {
    VLPay::getSingleton()->callPlatformMethodToLua("forgotpassword", "1", "1");
}

// The home page may have a check box for the same agreement.
void LoginController::onClickClose() {
    // This window can record a choice too, so the box on the home page is set from the stored
    // answer: 1 ticks it, and another value clears it.
    if (auto* box = findWidget<VLCheckBox>(runningUINode(), kHomePageAgreementBox))
        box->setSelect(readAgreement() == 1);
}
