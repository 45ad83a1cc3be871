/*
 * Builds the page where a player picks one of six roles, names it and asks the game server to
 * create it. A click on a role, the end of the push and a return from another page all lead to
 * selectRole(), which stores the number in role_, swaps the pictures and asks for a random name of
 * the role's sex. A proposed name enters the field through setNewRoleInfo(). The start button then
 * combines the field's text with the row of kRoles that role_ selects.
 */
#include "Scenes/Login/CreateRoleController.h"

#include "Bridge/StartSteps.h"
#include "Data/LanguageTextParser.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "Scenes/Login/LoginLogic.h"
#include "UI/ActionNode.h"
#include "UI/Build.h"
#include "UI/Messages.h"
#include "UI/Palette.h"
#include "VLActivityIndicator.h"

#include <cstdlib>

using namespace VLEngine;

namespace {

constexpr const char* kNameMissingKey = "str0208";

constexpr const char* kBackground = "6";
constexpr const char* kNameFrame = "7";
constexpr const char* kNamePlate = "8";
constexpr const char* kPortrait = "9";
constexpr const char* kTitle = "10";
constexpr const char* kBackButton = "555";
constexpr const char* kNameField = "2107";
constexpr const char* kRandomNameButton = "2108";
constexpr const char* kStartButton = "2112";
constexpr int kMovedBackgroundTag = 106;
constexpr int kStripTag = 941;
constexpr int kSlidingPlateTag = 7000;
// These tag the children of the strip, the image that shows all six roles.
constexpr int kMarkerTag = 1;
constexpr int kLockTag = 3;

constexpr engine::Point kStripPosition{230, 65};
constexpr engine::Size kRoleButtonSize{40, 180};
constexpr unsigned kMaxNameLength = 128;

constexpr std::uint8_t kMale = 1;
constexpr std::uint8_t kFemale = 2;

struct Role {
    const char* portrait;
    const char* namePlate;
    const char* marker;
    std::uint32_t look;
    std::uint8_t profession;
    std::uint8_t sex;
};

// The row order matters: row n belongs to the button with tag n, and kNewRole and kFirstFemaleRole
// are positions in this table. If a row moves, both constants and the range in firstMaleRole()
// must follow.
constexpr Role kRoles[] = {
    {"5.0/begin/newcj0004.png", "5.0/begin/newcj0003.png", "5.0/begin/newcj0002.png", 171010, 6, kMale},
    {"img/img7088.png", "2.0/begin/new00929.png", "2.0/begin/new00934.png", 111010, 1, kMale},
    {"img/img7089.png", "2.0/begin/new00930.png", "2.0/begin/new00935.png", 131010, 4, kMale},
    {"2.0/begin/new00942.png", "2.0/begin/new00931.png", "2.0/begin/new00936.png", 151010, 5, kMale},
    {"img/img7090.png", "2.0/begin/new00932.png", "2.0/begin/new00937.png", 121010, 3, kFemale},
    {"img/img7091.png", "2.0/begin/new00933.png", "2.0/begin/new00938.png", 141010, 2, kFemale},
};
constexpr int kRoleCount = std::size(kRoles);
constexpr int kNewRole = 1;
constexpr int kFirstFemaleRole = 5;

// Numbers start at 1, so role 5 is kRoles[4]. Nothing is checked here; selectRole() turns away
// numbers outside 1 to 6 before it looks one up or stores it in role_.
const Role& roleNumbered(int number) {
    return kRoles[number - 1];
}

bool isNewRoleOpen() {
    return numberIn(TableParser::getSingleton()->getLuacfgByKey("openNewRole")) != 0;
}

// With the new role closed, the remainder is 0 or 1, so the choice falls on role 2 or 3. Role 4 is
// male too, but is not part of the draw.
int firstMaleRole() {
    return isNewRoleOpen() ? kNewRole : 2 + std::rand() % 2;
}

bool hasSavedAccount() {
    st_UserLoginInfo saved;
    return loginLogic().getUserLoginInfo(0, saved) && !saved.strAccName.isEmpty();
}

// Gives the left edge of a role's column, measured from the left edge of the strip: role 4 starts
// at 40 * 3 = 120.
float offsetOfRole(int number) {
    return kRoleButtonSize.width * static_cast<float>(number - 1);
}

}  // namespace

bool CreateRoleController::init(const NewRoleName& proposal) {
    if (!initPage(kCreateRoleWindow) || !find(kTitle) || !find(kBackButton)) return false;
    getWindow()->setBackgroundColor(Palette::windowRedTransparent());
    if (VLNode* background = find(kBackground)) {
        setImage(kBackground, "2.0/begin/new00944.png");
        stretchOverScreen(kBackground);
        // The sixth role's button needs this tag.
        background->setTag(kMovedBackgroundTag);
    }
    // This must follow the new tag for the background. While the background still answers to path
    // 6, the loop would take it for the sixth role's button and put the click handler and the
    // frame on it.
    addRoleButtons();
    setUpButtons();

    if (auto* name = find<VLEdit>(kNameField)) {
        name->setMaxCharCount(kMaxNameLength);
        adoptField(name);
    }
    setNewRoleInfo(proposal);
    setNodePostion(find(kNamePlate), {1, 45});
    setImage(kNameFrame, "2.0/begin/new00945.png");
    if (constexpr const char* kTitleImage = "2.0/begin/new00939.png"; uiImagePath(kTitleImage)) {
        setImage(kTitle, kTitleImage);
        placeTitle(kTitle);
    }
    report(KitEvent::RoleCreationShown);
    return true;
}

void CreateRoleController::addRoleButtons() {
    VLImage* strip = addImage(getWindow(), "5.0/begin/newcj0001.png",
                              {.position = kStripPosition, .anchor = kLowerLeft, .tag = kStripTag});
    // The lock lies near the middle of the first column, which is 40 wide and belongs to the new
    // role. selectRole() refuses that role under the same condition, so picture and behaviour
    // agree.
    if (strip && !isNewRoleOpen())
        addImage(
            strip, "5.0/begin/newcj0006.png",
            {.position = {22, 6 + getNodeContentSize(strip).height / 2}, .zOrder = 100, .tag = kLockTag});

    for (int number = 1; number <= kRoleCount; ++number) {
        const VLString path = number;
        // A button that the layout already has is kept. A new one gets the role's number as its
        // tag, because onClickedSelectRole() passes the tag on as the number.
        if (!find(path.c_str()))
            addWidget(getWindow(), VLButton::button(), {.anchor = kLowerLeft, .tag = number});
        onClick(path.c_str(), {this, &CreateRoleController::onClickedSelectRole});
        // The frames cover the strip column by column: role 3 gets x = 230 + 80 = 310 and y = 65.
        setFrame(path.c_str(), {kStripPosition + engine::Point{offsetOfRole(number), 0}, kRoleButtonSize});
    }
}

void CreateRoleController::setUpButtons() {
    setTitleImage(find(kRandomNameButton), "2.0/begin/new00943.png");
    onClick(kRandomNameButton, {this, &CreateRoleController::onRandNameClicked});

    setTitleText(find(kStartButton), languageText("str21114"), 15);
    onClick(kStartButton, {this, &CreateRoleController::onClickedStartGame});
    place(kStartButton, {screen().right() - 20, screen().bottom() + 5}, kLowerRight);

    // The back button stays hidden unless a script shows it.
    if (!hasSavedAccount()) setTitleImage(find(kBackButton), "img/new00604.png");
    setTitleText(find(kBackButton), languageText("str21113"), 15);
    onClick(kBackButton, {this, &CreateRoleController::onClickedBack});
    place(kBackButton, {screen().right() - 22, screen().top() - 5}, kUpperRight);
    setVisible(kBackButton, false);
}

void CreateRoleController::setNewRoleInfo(const NewRoleName& proposal) {
    // The answer to an earlier request must not replace what the player types.
    const auto* field = find<VLEdit>(kNameField);
    VLString name = proposal.name;
    if (!name.removeCRLF().isEmpty() && !(field && field->getIsInputing())) setText(kNameField, name);
}

void CreateRoleController::onPushEnded() {
    LoginPage::onPushEnded();
    getWindow()->setCloseButtonVisibled(false);
    // selectRole() does nothing while the window is not registered as existing, so the first
    // choice is made after the push and not in init().
    selectRole(firstMaleRole());
}

void CreateRoleController::onBackToSelf() {
    getWindow()->setIsVisible(true);
    // A return keeps the sex but not the exact role: role 6 becomes 5, and role 4 becomes 2 or 3,
    // or 1 if the new role is open.
    selectRole(roleNumbered(role_).sex == kMale ? firstMaleRole() : kFirstFemaleRole);
}

void CreateRoleController::selectRole(int number) {
    if (!isWindControllerExistence(kCreateRoleWindow)) return;
    onWindowTouched();
    // A refused number leaves role_ and the pictures as they were, so role_ stays a valid row
    // number for the name request and the start button.
    if (number < 1 || number > kRoleCount || (number == kNewRole && !isNewRoleOpen())) return;
    const Role& role = roleNumbered(number);
    role_ = number;
    setImage(kPortrait, role.portrait);
    slideInNamePlate(role.namePlate);
    markRole(number, role.marker);
    loginLogic().sendRandName(role.sex);
}

// A copy does the sliding; the plate itself appears when the copy has arrived.
void CreateRoleController::slideInNamePlate(const char* image) {
    constexpr float kSeconds = 0.6F;
    setImage(kNamePlate, image);
    setVisible(kNamePlate, false);
    setNodePostion(find(kNamePlate), {-40, 43});

    // A copy from an earlier choice may still be sliding. Without this, quick clicks would show
    // two plates at once.
    getWindow()->removeChildByTag(kSlidingPlateTag, true);
    ActionNode* copy = ActionNode::newActionNode();
    copy->setDragEnabled(false);
    addImage(copy, image, {.anchor = kLowerLeft});
    addWidget(getWindow(), copy, {.position = {480, 43}, .anchor = kLowerLeft, .tag = kSlidingPlateTag});
    copy->setAutoRemove(true);
    copy->setMoveEndSelector({this, &CreateRoleController::actionMoveEnd});
    copy->moveTo(setPoint({-40, 45}), kSeconds, true);
}

void CreateRoleController::actionMoveEnd() {
    setVisible(kNamePlate, true);
}

void CreateRoleController::markRole(int number, const char* image) {
    VLNode* strip = getWindow()->getChildByTag(kStripTag);
    if (!strip) return;
    strip->removeChildByTag(kMarkerTag, true);
    // The marker is placed from the middle of the strip. Six columns of 40 have their middle at
    // 120 and a column has its own at 20, hence the 100: role 1 lands at -100, role 3 at -20 and
    // role 6 at +100.
    const engine::Point offset{offsetOfRole(number) - 100, 0};
    addImage(strip, image, {.position = middleOf(strip) + offset, .tag = kMarkerTag});
}

void CreateRoleController::onRandNameClicked() {
    onWindowTouched();
    loginLogic().sendRandName(roleNumbered(role_).sex);
}

void CreateRoleController::onClickedStartGame() {
    onWindowTouched();
    const auto* field = find<VLEdit>(kNameField);
    if (!field) return;
    const VLString name = field->getContentText();
    if (name.isEmpty()) return showMessage(languageText(kNameMissingKey));

    // The request is a record that LoginLogic owns, so its fields must be filled before the
    // message is sent.
    _CreateRolePackData& request = loginLogic().getCreateRoleInfo();
    request.name = name;
    const Role& role = roleNumbered(role_);
    request.look = role.look;
    request.profession = role.profession;
    request.sex = role.sex;
    VLActivityIndicator::getSingleton()->show();
    loginLogic().sendMsgToGameServer(OperationCreateRole);
}

void CreateRoleController::onClickedBack() {
    onWindowTouched();
    // The window is hidden, not closed, so that onBackToSelf() can show it again with role_
    // intact.
    getWindow()->setIsVisible(false);
    if (hasSavedAccount()) return loginLogic().showLoginWin();
    loginLogic().setIsMac(true);
    loginLogic().showFastRegitsterWin();
}
