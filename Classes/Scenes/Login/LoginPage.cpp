/*
 * Gives the login's windows their common behaviour: a frameless window, placement by the screen's
 * edges, and edit fields that stay above the keyboard. initPage has to succeed first, because the
 * other helpers work on the window it loads. onPushEnded then records the resting position from
 * which both keyboard moves are measured, so a subclass with edit fields that overrides it must
 * still call this version. Fields passed to adoptField report their input to the page, and a touch
 * on the window ends that input.
 */
#include "Scenes/Login/LoginPage.h"

#include "Core/SceneFunctions.h"
#include "Core/ScriptCalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Scenes/Login/LoginLogic.h"
#include "UI/Backdrop.h"
#include "UI/Palette.h"
#include "VLCheckBox.h"
#include "engine/Actions.h"

#include <cmath>

using namespace VLEngine;

namespace {

constexpr float kFontSize = 12;
constexpr float kMoveSeconds = 0.2F;
// In design units, so it is multiplied by uiScale() before it is compared with positions in
// points.
constexpr float kKeyboardHeight = 200;
constexpr float kHeadingDrop = 9;
constexpr int kAgreementLinkTag = 52;

}  // namespace

bool LoginPage::initPage(int tag) {
    if (!initWithLayout(tag)) return false;
    getWindow()->setAutoCloseOnTouchSpace(false);
    getWindow()->setFrameVisibled(false);
    getWindow()->setSelectorOnTouched({this, &LoginPage::onWindowTouched});
    return true;
}

void LoginPage::onPushEnded() {
    home_ = getWindow()->getPosition();
}

void LoginPage::onEditBeginInput(VLEdit* field) {
    float bottom = 0;
    // Adds up the lower edges of the field and its parents, which gives the field's height above
    // the window's lower edge. A field at y 100 with height 20 and anchor 0.5 starts at 90; inside
    // a panel whose lower edge is at 30 that makes 120.
    for (const engine::Node* node = field; node && node != getWindow(); node = node->getParent())
        bottom = std::trunc(bottom + node->getPosition().y -
                            node->getAnchorPoint().y * node->getContentSize().height);
    const engine::Point rise{0, kKeyboardHeight * uiScale().y - bottom};
    // The target is counted from home_ and not from the current position, so going from one field
    // straight to another doesn't add up two rises.
    getWindow()->runAction(engine::moveTo(kMoveSeconds, home_ + rise));
}

void LoginPage::onEditEndInput(VLEdit* /*field*/) {
    getWindow()->runAction(engine::moveTo(kMoveSeconds, home_));
}

engine::Size LoginPage::layoutSize() const {
    return getNodeContentSize(getWindow());
}

engine::Rect LoginPage::screen() const {
    // The rectangle is in the layout's coordinates, so its left and bottom can be negative. For a
    // layout 480 wide on a screen 568 wide, left is 240 - 284 = -44.
    return {layoutSize().middle() - screenSize().middle(), screenSize()};
}

bool LoginPage::place(const char* path, engine::Point position, engine::Point anchor) const {
    VLNode* widget = find(path);
    if (!widget) return false;
    widget->setAnchorPoint(anchor);
    setNodePostion(widget, position);
    return true;
}

bool LoginPage::stretchOverScreen(const char* path) const {
    VLNode* widget = find(path);
    scaleToScreen(widget);
    return widget != nullptr;
}

bool LoginPage::placeHeading(const char* path) const {
    return place(path, {screen().left() + 24, screen().top() - kHeadingDrop}, kUpperLeft);
}

bool LoginPage::placeTitle(const char* path) const {
    return place(path, {layoutSize().width / 2, screen().top() - kHeadingDrop}, kUpperMiddle);
}

bool LoginPage::placeCornerButton(const char* path) const {
    return place(path, {screen().right(), screen().bottom() + 5}, kLowerRight);
}

VLButton* LoginPage::addImageButton(const char* image, const engine::Callback<VLButton*>& clicked,
                                    const Placement& placement) const {
    const char* file = uiImagePath(image);
    // A missing image means no button at all, and the caller gets null.
    if (!file) return nullptr;
    VLButton* button = VLButton::button();
    button->setTitle(file);
    button->setSelectorOnButtonClicked(clicked);
    addWidget(getWindow(), button, placement);
    return button;
}

VLButton* LoginPage::addTextButton(VLNode* parent, const char* textKey, engine::Color color,
                                   const engine::Callback<VLButton*>& clicked, const Placement& placement) {
    VLButton* button = VLButton::button();
    setTitleText(button, languageText(textKey), kFontSize, color);
    button->setSelectorOnButtonClicked(clicked);
    addWidget(parent, button, placement);
    return button;
}

void LoginPage::adoptField(VLEdit* field) {
    field->setDelegate(this);
    field->setBottomColor(Palette::transparent());
    field->setFontColor(Palette::white());
    // The references are weak, so the list doesn't keep a field alive. onWindowTouched has to test
    // each one before using it.
    fields_.emplace_back(field);
}

void LoginPage::onWindowTouched() {
    for (const auto& field : fields_)
        if (field && field->getIsInputing()) field->detachWithIME();
}

void LoginPage::addAgreement(VLNode* parent, engine::Point position) {
    VLCheckBox* box = VLCheckBox::boxWithDescribe(languageText("stryf000117"), getDefaultFontName(),
                                                  getFontSize(kFontSize), Palette::gray());
    if (!box) return;
    box->setSelect(readAgreement() == 1);
    box->setSelectorOnButtonClicked({this, &LoginPage::onAgreementToggled});
    addWidget(parent, box, {.position = position, .anchor = kMiddleLeft, .tag = kAgreementBoxTag});
    // The link starts where the box with its description ends, whatever the length of the
    // translated text.
    position.x += getNodeContentSize(box).width;
    addTextButton(parent, "stryf000118", Palette::skyBlue(), {this, &LoginPage::onClickedPRIVACY},
                  {.position = position, .anchor = kMiddleLeft, .tag = kAgreementLinkTag});
}

void LoginPage::onCloseClicked() {
    removeWindowCtrl(this);
}

void LoginPage::onAgreementToggled() {
    toggleAgreement();
}

void LoginPage::onClickedPRIVACY() {
    callScript("GlobalFunction_PRIVACY");
}

VLString LoginPage::nameWithLine(const VLString& serverName) {
    if (loginLogic().getisOneLine() == 1) return serverName;
    return serverName + " " + (std::int64_t{loginLogic().getLoginInfo().nLine} + 1) + languageText("str0002");
}
