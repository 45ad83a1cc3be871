/*
 * Runs a message box from its layout to its answer. styleOf() turns the window type into places
 * and visibility, and applyStyle() puts them on the widgets that init() made. The text box and the
 * icon are made once, by the first setContent(), from the types set by then. Clicks, taps and the
 * timer all lead to endWindow(), which stores the answer as the tag, runs the callbacks and then
 * may remove the box. If the box is taken away before that, onExit() reports it to the native
 * callback.
 */
#include "UI/MessageWindow.h"

#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/Palette.h"
#include "UI/TextParser.h"
#include "VLButton.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLTextBox.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <optional>

using engine::Point;
using engine::Size;
using VLEngine::VLButton;
using VLEngine::VLImage;
using VLEngine::VLLabel;
using VLEngine::VLTextBox;

namespace {

// Sizes and places are in design units.
constexpr Size kBoxSize{350, 130};
constexpr float kWidthOfCharacter = 12;
constexpr float kCountdownSize = 12;
constexpr float kTextSize = 15;
constexpr float kCloseButtonInset = 5;  // points
constexpr float kCountdownInset = 8;
constexpr float kIconLeft = 25;

constexpr int kSecondsOpen = 3;

constexpr float kTextLeft = 30;
constexpr float kTextLeftOfIcon = 55;
constexpr float kTextRight = 320;
constexpr float kTextHeight = 65;
constexpr float kFirstLine = 10;  // from the text's top to the middle of its first line

constexpr int kTextTag = 131023;

// Describes what a window type shows. Widgets that it doesn't mention stay as they were.
struct Style {
    struct Buttons {
        float yes;  // their centres, as shares of the box's width
        float no;
        float bottom;
    };
    float textBottom = 36;
    // Empty leaves both buttons as they are, whereas a value with kHidden hides them.
    std::optional<Buttons> buttons = {};
    bool closeButton = false;
    std::optional<float> countdownBottom = {};
};

// Zero can serve as a mark because no visible button is centred on the box's left edge.
constexpr float kHidden = 0;

Style styleOf(int windowType) {
    switch (windowType) {
        case WIN_YES:
            return {.textBottom = 51, .buttons = {{1 / 2.0F, kHidden, 15}}};
        case WIN_YES_NO:
            return {.textBottom = 46, .buttons = {{1 / 3.0F, 2 / 3.0F, 10}}, .closeButton = true};
        case WIN_AUTO_CLOSE:
            // Both buttons are hidden explicitly, since an earlier type may have shown them.
            return {.buttons = {{kHidden, kHidden, 0}}, .countdownBottom = 15};
        case WIN_ONLY_CLOSE:
            return {.closeButton = true};
        case WIN_AUTO_CLOSE_YES:
            return {.textBottom = 51, .buttons = {{1 / 2.0F, kHidden, 15}}, .countdownBottom = 13};
        case WIN_AUTO_CLOSE_YES_NO:
            return {.textBottom = 56, .buttons = {{1 / 3.0F, 2 / 3.0F, 25}}, .countdownBottom = 13};
        default:
            return {};
    }
}

// The image type is an index into this list.
constexpr const char* kIcons[] = {"img/img0045.png", "img/img0046.png", "img/img0047.png"};

void placeButton(VLButton* button, float center, float bottom) {
    button->setIsVisible(center != kHidden);
    if (center == kHidden) return;
    const float width = getNodeContentSize(button).width;
    // For a button 48 wide, a share of 1/2 gives 350 / 2 - 24 = 151 as its left edge.
    setNodePostion(button, {kBoxSize.width * center - width / 2, bottom});
}

}  // namespace

MessageWindow::MessageWindow() = default;
MessageWindow::~MessageWindow() = default;

MessageWindow* MessageWindow::windowWithContentType(const char* text, int windowType) {
    auto* box = engine::make<MessageWindow>();
    if (!box) return nullptr;
    box->setWindowType(windowType);
    box->setContent(text);
    box->setCloseBtnVisible(false);
    return box;
}

bool MessageWindow::init() {
    if (!ModalPanel::init()) return false;
    setTag(kNoAnswer);
    yes_ = addButton("str0287", {this, &MessageWindow::onClickOk});
    no_ = addButton("str0237", {this, &MessageWindow::onClickCancel});
    addCloseButton();
    countdown_ = VLLabel::labelWithStringFont("0", getDefaultFontName(), getFontSize(kCountdownSize));
    countdown_->setColor(Palette::orange());
    countdown_->setAnchorPoint(kLowerRight);
    countdown_->setIsVisible(false);
    addChild(countdown_);
    ajustWindow();
    return true;
}

void MessageWindow::addCloseButton() {
    const char* normal = uiImagePath("kernal/close-selected.png");
    const char* pressed = uiImagePath("kernal/close-normal.png");
    // Without both pictures close_ stays null, which is why applyStyle() tests it.
    if (!normal || !pressed) return;
    close_ = VLButton::button();
    close_->setBackgroundImage(normal);
    close_->setSelectedImage(pressed);
    close_->setSelectorOnButtonClicked({this, &MessageWindow::onClickCancel});
    close_->setIsVisible(false);
    addChild(close_, kButtonZOrder);
}

void MessageWindow::setWindowType(int type) {
    windowType_ = type;
    ajustWindow();
}

void MessageWindow::ajustWindow() {
    // The base class must be named here: this class's own setContentSize() calls ajustWindow() and
    // would recurse without end.
    ModalPanel::setContentSize(sizeInPoints(kBoxSize));
    moveToCenter();
    applyStyle();
}

void MessageWindow::applyStyle() {
    const Style style = styleOf(windowType_);
    if (const auto& buttons = style.buttons) {
        placeButton(yes_, buttons->yes, buttons->bottom);
        placeButton(no_, buttons->no, buttons->bottom);
    }
    if (close_) {
        const Size box = storedContentSize();
        const Size button = close_->getContentSize();
        close_->setPosition(box.width - button.width - kCloseButtonInset,
                            box.height - button.height - kCloseButtonInset);
        if (style.closeButton) close_->setIsVisible(true);
    }
    if (style.countdownBottom) {
        countdown_->setIsVisible(true);
        setNodePostion(countdown_, {kBoxSize.width - kCountdownInset, *style.countdownBottom});
        // Each pass through here starts the count again, even one that comes from
        // setContentSize(). It begins at secondsOpen_, or at 3 when that is 0. The other types
        // with a count-down wait for a call of setAutoClose().
        if (windowType_ == WIN_AUTO_CLOSE) setAutoCloseTime(secondsOpen_ > 0 ? secondsOpen_ : kSecondsOpen);
        showSecondsLeft();
    }
}

void MessageWindow::setContent(const char* text) {
    if (!text_) addTextBox();
    text_->setText(text);
}

void MessageWindow::addTextBox() {
    // The type is read only while the text box is being made. A later change of type moves the
    // buttons but not the text.
    const float bottom = styleOf(windowType_).textBottom;
    // The icon's middle is level with the first line of text: for WIN_YES at 51 + 65 - 10 = 106.
    const bool hasIcon = addIcon(bottom + kTextHeight - kFirstLine);
    const float left = hasIcon ? kTextLeftOfIcon : kTextLeft;
    // The right edge stays at 320, so the text is 265 wide beside an icon and 290 without one.
    text_ = makeTextBox({kTextRight - left, kTextHeight}, kTextSize);
    text_->setParserDelegate(TextParser::getSingleton());
    setNodePostion(text_, {left, bottom});
    addChild(text_, 0, kTextTag);
}

bool MessageWindow::addIcon(float center) {
    // kNullImgTyp is 3, one past the last index, so this test also covers the wish for no icon.
    if (imageType_ < 0 || imageType_ >= static_cast<int>(std::size(kIcons))) return false;
    VLImage* icon = VLImage::imageWithFile(uiImagePath(kIcons[imageType_]));
    if (!icon) return false;
    icon->setAnchorPoint(kMiddleLeft);
    setNodePostion(icon, {kIconLeft, center});
    addChild(icon);
    return true;
}

void MessageWindow::setAutoClose(float seconds) {
    secondsLeft_ = seconds;
    // The old timer goes first, so a restart doesn't add to it and a value of 0 or less just stops
    // the count.
    unschedule({this, &MessageWindow::onTimeToClose});
    if (seconds > 0) schedule({this, &MessageWindow::onTimeToClose}, 1);
    showSecondsLeft();
}

void MessageWindow::showSecondsLeft() {
    const bool answersYes = windowType_ == WIN_AUTO_CLOSE_YES || windowType_ == WIN_AUTO_CLOSE_YES_NO;
    const char* unit = languageText(answersYes ? "str9334" : "str0291");
    // The cast drops fractions: 2.5 seconds left are shown as 2.
    countdown_->setText(fmt::format("{}{}", static_cast<int>(secondsLeft_), unit).c_str());
}

void MessageWindow::setAutoRemoveLabel(const char* text) {
    if (text) countdown_->setText(text);
}

void MessageWindow::setOneButtonName(const char* text, int length) {
    if (!text || windowType_ != WIN_YES) return;
    constexpr int kFittingCharacters = 2;
    // Two characters fit the usual button and each further one adds 12: a length of 4 gives 48 +
    // 24 = 72, while 0 or 1 keeps 48.
    const float wider =
        static_cast<float>(std::max(length, kFittingCharacters) - kFittingCharacters) * kWidthOfCharacter;
    setNodeContentSize(yes_, {kButtonSize.width + wider, kButtonSize.height});
    setCaption(yes_, text);
    // The left edge depends on the width, so the wider button must be placed again to stay
    // centred: at 72 wide it starts at 139 instead of 151.
    applyStyle();
}

void MessageWindow::setTwoBtnName(const char* yes, const char* no) {
    if (yes) setCaption(yes_, yes);
    if (no) setCaption(no_, no);
}

void MessageWindow::setCloseBtnVisible(bool visible) {
    setShown(close_, visible);
}

void MessageWindow::onClickOk() {
    // endWindow() turns touch off when it closes the box, so a late click gives no second answer.
    if (getIsTouchEnabled()) endWindow(kYes);
}

void MessageWindow::onClickCancel() {
    if (getIsTouchEnabled()) endWindow(kNo, true);
}

void MessageWindow::onTapped(bool inside) {
    // Only this type closes by a tap, and it does so wherever the tap lands, as the argument isn't
    // looked at.
    if (windowType_ != WIN_AUTO_CLOSE) return;
    setIsTouchEnabled(false);
    endWindow(kNo);
}

void MessageWindow::onTimeToClose() {
    // After a start at 3, the ticks show 2, 1 and 0, and the third one answers "yes".
    --secondsLeft_;
    showSecondsLeft();
    if (secondsLeft_ <= 0) endWindow(kYes);
}

void MessageWindow::endWindow(int answer, bool alwaysCloses) {
    // The timer stops with the first answer even if the box stays open, so the end of the time
    // can't add another.
    unschedule({this, &MessageWindow::onTimeToClose});
    // The tag must be set before the callbacks run, because they read the answer from it.
    setTag(answer);
    answered_(this);
    if (!alwaysCloses && !closesOnYes_) return;  // whoever hears the answer may want the box to stay
    // Removal can lead to onExit(), which would report kNoAnswer to a callback that is still set.
    // Clearing them first keeps the answer given above the last one.
    answered_.clear();
    setIsTouchEnabled(false);
    removeSelfFromParentAndCleanup();
}

void MessageWindow::onExit() {
    unschedule({this, &MessageWindow::onTimeToClose});
    setIsTouchEnabled(false);
    if (const Callback waiting = answered_.native()) {
        // The slot is emptied before the call, so the callback hears of the end once, even if it
        // leads back here.
        answered_.setNative({});
        setTag(kNoAnswer);
        waiting(this);
    }
    ModalPanel::onExit();
}
