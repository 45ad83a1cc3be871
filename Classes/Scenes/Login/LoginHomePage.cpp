/*
 * Builds the first page of the login scene and decides how a login starts. init() lays out the
 * widgets and shows the known server and account; onPushEnded() then either asks for the server
 * list, starts the platform's login or waits. The start button and the platform's callbacks meet
 * in OnLoginGame(), which stores the account in loginLogic() and sends the start request. Because
 * that state is shared, the page reads it again whenever it comes back to the front.
 */
#include "Scenes/Login/LoginHomePage.h"

#include "Bridge/StartSteps.h"
#include "Core/AppInfo.h"
#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Scenes/Login/LoginLogic.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Backdrop.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "Update/Api.h"
#include "VLActivityIndicator.h"

using namespace VLEngine;

namespace {

constexpr const char* kServerButton = "1";
constexpr const char* kAccountButton = "1-7";
constexpr const char* kStartButton = "5";
constexpr const char* kLogo = "6";
constexpr const char* kServerLabel = "8";
constexpr const char* kAccountStrip = "9";
constexpr const char* kChangeAccountButton = "10";
constexpr int kChangeAccountTag = 10;
// LoginController finds the check box of this page under the path 7008-50-51, and the 50 in it is
// this tag. Change both together.
constexpr int kAgreementTag = 50;

// These are keys of settings that the distributor's kit answers.
constexpr int kMayChangeAccount = 1;
constexpr int kShowsOpeningEffect = 3;

constexpr float kFontSize = 12;

const ControllerFactory::Window kWindow(kLoginHomeWindow, &LoginHomePage::newLoginHomePage);

// An event may bring a picture of its own.
VLString backgroundImage() {
    const TableParser* tables = TableParser::getSingleton();
    // The event's picture is used if the key is positive, the table has a row with a nonzero id,
    // and the picture can be found. Failing one of these, the standard backdrop is used.
    if (const int key = tables->getAnniversaryGalaRandKey(); key > 0) {
        const stuAnniversaryGala event = tables->getAnniversaryGalaByKey(key);
        if (event.id != 0 && uiImagePath(event.image.c_str())) return event.image;
    }
    return kTitleBackdrop;
}

// The test looks at the start of the name alone: "yk12" is a guest, "myk" is not.
bool isGuest(const VLString& account) {
    return account.str().starts_with("yk");
}

}  // namespace

const char* getOfflinePromptMSG() {
    return languageText("str9201");
}

LoginHomePage::LoginHomePage() {
    static bool s_launchGame = true;
    // std::exchange returns the old value and leaves false behind, so the video plays for the
    // first page of the process and not again after a return from the game.
    if (std::exchange(s_launchGame, false)) VLPay::getSingleton()->playVideo();
}

bool LoginHomePage::init() {
    const bool hasLayout = initPage(kLoginHomeWindow);
    // The message is shown even when the layout failed to load. Taking it out with std::exchange
    // empties the global, so the next page does not repeat it.
    if (!returnMainMSG.isEmpty()) showMessage(std::exchange(returnMainMSG, {}).c_str());
    if (!hasLayout) return false;

    getWindow()->setCloseButtonVisibled(false);
    addBackground();
    placeStartButtonAndLogo();
    placeServerButton();
    // The layout may lack this button. The replacement gets tag 10, the same as the path, so
    // onPushEnded() can find and hide either one.
    if (find(kChangeAccountButton))
        onClick(kChangeAccountButton, {this, &LoginHomePage::onButtonChangeAccountClicked});
    else
        addImageButton("img/img0013.png", {this, &LoginHomePage::onButtonChangeAccountClicked},
                       {.position = screen().origin + engine::Point{10, 5},
                        .anchor = kLowerLeft,
                        .tag = kChangeAccountTag});
    getUserInfoToShow();
    addLabels();
    addLegalButtons();
    // This must come after the widgets are placed, because it raises them from where they stand
    // now. The server button, for example, first goes up by 2 and then by another 25.
    if (hasBuildTag("_KEMPU") || hasBuildTag("_9416")) makeRoomForAgreement();
    return true;
}

void LoginHomePage::addBackground() {
    scaleToScreen(addImage(getWindow(), backgroundImage().c_str(),
                           {.position = screen().origin, .anchor = kLowerLeft, .zOrder = -1}));
}

void LoginHomePage::placeStartButtonAndLogo() {
    auto* start = find<VLButton>(kStartButton);
    // Without a start button the method stops here, and the logo is left as the layout has it.
    if (!start) return;
    const float middle = layoutSize().width / 2;
    start->setSelectorOnButtonClicked({this, &LoginHomePage::onOtherCmpStartGameBntClick});
    start->setMusicPath("win_rate.mp3");
    place(kStartButton, {middle, getNodePostion(start).y}, kLowerMiddle);
    setTitleImage(find(kStartButton), "img/img7019.png");

    constexpr const char* kLogoImage = "imgBK/img2073.pn";
    // place() also tells whether the layout has a logo. If not, the picture is added as a new
    // widget at a fixed height of 143.
    if (place(kLogo, {middle, getNodePostion(find(kLogo)).y}, kLowerMiddle))
        setImage(kLogo, kLogoImage);
    else
        addImage(getWindow(), kLogoImage, {.position = {middle, 143}, .anchor = kLowerMiddle, .zOrder = 999});
}

void LoginHomePage::placeServerButton() {
    auto* button = find<VLButton>(kServerButton);
    if (!button) return;
    if (const char* file = uiImagePath("img/img7024.png")) {
        button->setBackgroundImage(file);
        button->setSelectedImage(file);
    }
    place(kServerButton, {layoutSize().width / 2, getNodePostion(button).y + 2}, kLowerMiddle);
    button->setSelectorOnButtonClicked({this, &LoginHomePage::onClickedPlay});
}

void LoginHomePage::addLabels() {
    const auto add = [&](const VLString& text, float size, engine::Point position, engine::Color color) {
        addLabel(getWindow(), text.c_str(), size, {.position = position, .anchor = kLowerLeft}, color);
    };
    const engine::Rect edge = screen();
    // These positions are taken from the edges of the visible screen, not from the layout, so the
    // versions stay in their corners on wider or taller screens.
    add(VLString(languageText("str2920")) + kClientVersionName, kFontSize,
        {edge.left() + 10, edge.top() - 15}, Palette::green());
    add(VLString(languageText("str2930")) + UpdateProcessor::getSingleton()->getLocalVer(), kFontSize,
        {edge.right() - 100, edge.bottom() + 2}, Palette::green());
    add(languageText("strhl999987"), 8, {55, 25}, Palette::white());
    add(languageText("strhl999986"), 8, {55, 15}, Palette::white());
    add(languageText("strhl999985"), 7, {55, 5}, Palette::white());
    if (hasBuildTag("_9416")) add(languageText("stryf000561"), 8, {55, edge.bottom() + 35}, Palette::white());
}

void LoginHomePage::addLegalButtons() {
    // The entries hang from the upper right corner: the two texts 20 and 40 below it, the age
    // picture 60 below it and 120 to the left.
    const engine::Point corner{screen().right(), screen().top()};
    addTextButton(getWindow(), "strhl999981", Palette::white(), {this, &LoginHomePage::onClickedPRIVACY},
                  {.position = corner - engine::Point{20, 20}, .anchor = kLowerRight});
    addTextButton(getWindow(), "strhl999979", Palette::white(), {this, &LoginHomePage::onClickedAgreement},
                  {.position = corner - engine::Point{20, 40}, .anchor = kLowerRight});
    addImageButton("img/22120138.png", {this, &LoginHomePage::onClickedAge},
                   {.position = corner - engine::Point{120, 60}, .anchor = kLowerLeft});
}

void LoginHomePage::makeRoomForAgreement() {
    constexpr std::pair<const char*, float> kRises[] = {
        {kLogo, 20}, {kStartButton, 35}, {kServerButton, 25}, {kServerLabel, 25}};
    const float middle = layoutSize().width / 2;
    // The current height is read and increased, while x is set to the middle again. Calling this
    // twice would raise the widgets twice.
    for (const auto& [path, rise] : kRises)
        setNodePostion(find(path), {middle, getNodePostion(find(path)).y + rise});

    VLNode* holder = VLNode::node();
    setNodeContentSize(holder, {190, 20});
    addWidget(getWindow(), holder, {.position = {middle, 55}, .tag = kAgreementTag});
    addAgreement(holder, {0, 10});
}

void LoginHomePage::addOpeningEffect() {
    VLNode* effect = VLNode::node();
    addWidget(getWindow(), effect, {.position = layoutSize().middle() - engine::Point{0, 35}});
    effect->createParticleMeteor("common/ani/img/kaichang.pn", "common/ani/plist/kaichang.plist");
}

void LoginHomePage::onPushEnded() {
    getWindow()->setCloseButtonVisibled(false);
    VLPay* shell = VLPay::getSingleton();
    // There are three cases. A change of server with the same account asks for the server list;
    // otherwise the shell logs in, unless an answer from the server is already awaited, when a
    // second login would interfere.
    if (loginLogic().isSwitchingServer() && !loginLogic().isSwitchingAccount())
        loginLogic().sendMsgToAccountServer(OperationSwitchServer);
    else if (!loginLogic().isWaitingForServer())  // The shell may have brought an account already.
        shell->login(false);

    if (shell->getSDKConfig(kMayChangeAccount) == 0) setVisible(kChangeAccountButton, false);
    // The static asks the shell once per process; later pages reuse the first answer.
    static const bool showsEffect = shell->getSDKConfig(kShowsOpeningEffect) == 1;
    if (showsEffect) addOpeningEffect();
    report(KitEvent::HomePageShown);
    report(StartStep::HomePageShown);
}

void LoginHomePage::onBackToSelf() {
    getUserInfoToShow();
    getWindow()->setCloseButtonVisibled(false);
    getWindow()->setIsVisible(true);
}

void LoginHomePage::getUserInfoToShow() {
    // currentOrSavedLogin() loads the saved login if none is in memory, and showAccount() below
    // relies on that. It stands first in the condition so that it runs even when the layout has no
    // server label.
    if (loginLogic().currentOrSavedLogin().nLine != st_UserLoginInfo::kNoLine && find(kServerLabel)) {
        const VLString server = loginLogic().getServerName();
        setVisible(kServerButton, !server.isEmpty());
        if (!server.isEmpty()) setText(kServerLabel, nameWithLine(server));
    }
    showAccount();
}

void LoginHomePage::showAccount() {
    auto* button = find<VLButton>(kAccountButton);
    if (!button) return;
    st_UserLoginInfo& record = loginLogic().getLoginInfo();
    const bool hasAccount = !record.strAccName.isEmpty() && !isGuest(record.strAccName);
    // A guest account is treated like none. Since record refers to the live state, the start
    // button will then find no account and ask the platform for one.
    if (!hasAccount) record.strAccName = record.strPwd = record.strServerName = "";
    setTitleText(button, hasAccount ? record.strAccName.c_str() : languageText("str6049"), kFontSize,
                 Palette::green());

    VLNode* strip = find(kAccountStrip);
    // The strip is stretched to end 10 beyond the button: with the button at x 50, 90 wide, and a
    // strip of 100, the scale is (50 + 90 + 10) / 100 = 1.5. A width of 0 is skipped, as it cannot
    // be divided by.
    if (const float width = getNodeContentSize(strip).width; width > 0)
        strip->setScale((getNodePostion(button).x + getNodeContentSize(button).width + 10) / width,
                        strip->getScaleY());
}

void LoginHomePage::onOtherCmpStartGameBntClick() {
    if (LoginLogic::isCheckAgreeTheAgreement()) return;
    // After a lost connection only the shell can log in again.
    if (loginLogic().getLoginInfo().cmpType == st_UserLoginInfo::kLoggedOut) loginLogic().forgetAccount();
    // This is a copy on purpose: OnLoginGame() receives pointers into these strings and then
    // assigns to the live record, which could otherwise invalidate them midway.
    const st_UserLoginInfo record = loginLogic().getLoginInfo();
    if (record.strAccName.isEmpty()) return loginLogic().askPlatformForAccount();
    OnLoginGame(record.strAccName.c_str(), record.strPwd.c_str(), record.cmpType);
}

void LoginHomePage::onClickedPlay() {
    if (!LoginLogic::isCheckAgreeTheAgreement()) loginLogic().sendMsgToAccountServer(OperationSwitchServer);
}

void LoginHomePage::onButtonChangeAccountClicked() {
    if (LoginLogic::isCheckAgreeTheAgreement()) return;
    // The indicator goes up after the agreement check, because a refused check ends the waiting
    // state.
    VLActivityIndicator::getSingleton()->show();
    loginLogic().askPlatformForAccount();
}

void LoginHomePage::onClickedAgreement() {
    callScript("GlobalFunction_Agreement");
}

void LoginHomePage::onClickedAge() {
    callScript("GlobalFunction_Age");
}

void LoginHomePage::OnLoginGame(const char* account, const char* password, int serverIndex) {
    // Despite its name, serverIndex is stored as the login type. The value kLoggedOut is a signal
    // to drop the account, and nothing is sent.
    if (serverIndex == st_UserLoginInfo::kLoggedOut) return loginLogic().forgetAccount();
    if (isInGame() || !loginLogic().storeAccount(account, password, serverIndex)) return;
    // An empty account passes storeAccount(), which rejects null alone, so it is caught here and
    // the platform is asked instead.
    if (loginLogic().getLoginInfo().strAccName.isEmpty())
        loginLogic().askPlatformForAccount();
    else
        loginLogic().sendMsgToAccountServer(OperationStartGame);
}

void LoginHomePage::RequestSwitchServerList(const char* account, const char* password, int serverIndex) {
    // A null account or password stores nothing and sends nothing.
    if (loginLogic().storeAccount(account, password, serverIndex))
        loginLogic().sendMsgToAccountServer(OperationSwitchServer);
}
