/*
 * Builds the registration page and hands its input to LoginLogic. init loads the layout, hides the
 * warnings and adds the two edit fields. A press on the register button checks both fields, stores
 * them in the register record and asks the account server for the registration. While the page is
 * pushed, the other login windows are hidden.
 */
#include "Scenes/Login/QuickRegisterController.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Scenes/Login/LoginLogic.h"
#include "ScriptSupport/ControllerFactory.h"
#include "UI/Palette.h"

using namespace VLEngine;

namespace {

constexpr const char* kBackground = "2";
constexpr const char* kHeading = "5";
constexpr const char* kRegisterButton = "21";
constexpr const char* kCloseButton = "22";
constexpr const char* kPanel = "23";
constexpr const char* kNoAccountWarning = "24";
constexpr const char* kNoPasswordWarning = "25";
constexpr const char* kWarnings[] = {kNoAccountWarning, kNoPasswordWarning, "26", "27"};

constexpr unsigned kMaxPasswordLength = 128;

// Nothing reads this object. Its construction at program start ties the tag to the function, so
// that showFastRegitsterWin can get the page from the factory.
const ControllerFactory::Window kWindow(kRegisterWindow,
                                        &QuickRegisterController::newQuickRegisterController);

}  // namespace

bool QuickRegisterController::init() {
    // The page is useless without its two buttons, so init fails when one is missing. A missing
    // warning is tolerated below.
    if (!initPage(kRegisterWindow) || !find<VLButton>(kRegisterButton) || !find<VLButton>(kCloseButton))
        return false;
    if (!stretchOverScreen(kBackground) || !placeHeading(kHeading)) return false;

    getWindow()->setBackgroundColor(Palette::windowRedTransparent());
    for (const char* path : kWarnings) {
        if (VLNode* warning = find(path)) warning->setColor(Palette::red());
        setVisible(path, false);
    }
    setTitleImage(find(kRegisterButton), "img/img7050.png");
    onClick(kRegisterButton, {this, &QuickRegisterController::onClickedQuickRegMsg});
    setTitleImage(find(kCloseButton), "img/img7039.png");
    onClick(kCloseButton, {this, &QuickRegisterController::onCloseClicked});
    placeCornerButton(kCloseButton);
    setPanelFrame(find(kPanel), EnumFrameTypeRound);

    account_ = addField("str6051", 215, kMaxAccountLength);
    password_ = addField("str6052", 142, kMaxPasswordLength);
    password_->setIsPasswordText(true);
    loginLogic().currentOrSavedLogin();
    return true;
}

VLEdit* QuickRegisterController::addField(const char* placeholderKey, float y, unsigned maxLength) {
    VLEdit* field = VLEdit::editWithFont("", getFontSize(12));
    setNodeContentSize(field, {120, 16});
    field->setPlaceHolder(languageText(placeholderKey));
    field->setMaxCharCount(maxLength);
    adoptField(field);
    addWidget(getWindow(), field, {.position = {180, y}, .anchor = kLowerLeft});
    return field;
}

void QuickRegisterController::onPushEnded() {
    loginLogic().setLoginVisible(false);
    // The base class records the window's resting position here. Without the call, the keyboard
    // moves would start from a position that was never set.
    LoginPage::onPushEnded();
    getWindow()->setCloseButtonVisibled(false);
}

void QuickRegisterController::onBackToSelf() {
    getWindow()->setIsVisible(true);
}

// The keyboard doesn't cover the account field, so the window need not rise for it.
void QuickRegisterController::onEditBeginInput(VLEdit* field) {
    // The account field's lower edge is at 215 design units and the keyboard's height is 200, so
    // the shared move would lower the window by 15. The password field at 142 makes it rise by 58.
    if (field != account_) LoginPage::onEditBeginInput(field);
}

void QuickRegisterController::onClickedQuickRegMsg() {
    const VLString account = account_->getContentText();
    const VLString password = password_->getContentText();
    // The warning is set either way, so a press after the correction hides it again. The password
    // is looked at only once there is a name.
    setVisible(kNoAccountWarning, account.isEmpty());
    if (account.isEmpty()) return;
    setVisible(kNoPasswordWarning, password.isEmpty());
    if (password.isEmpty()) return;
    // The record must be filled before the send, which passes on only the operation. The page asks
    // for the password once and enters it twice.
    loginLogic().getRegisterInfo() = {account, password, password};
    loginLogic().sendMsgToAccountServer(OperationQuickRegister);
}
