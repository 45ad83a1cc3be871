/*
 * Joins the input delegate's attaching and detaching to the phone's keyboard and to a blinking
 * caret. The keyboard opens or closes only after the base class has agreed. The two "can" methods
 * do more than answer: they tell the subclass, and the first one starts the caret's timer, which
 * runs until the subclass calls endInput().
 */
#include "TypingWidget.h"

#include "engine/Director.h"
#include "engine/View.h"
#include "vlengine/VLDraw.h"

namespace VLEngine {

namespace {

constexpr float kContainerSlack = 10;
constexpr float kBlinkInterval = 0.5F;
constexpr float kCaretWidth = 2;
constexpr engine::Color kCaretColor{0, 0, 255, 255};

}  // namespace

TypingWidget::TypingWidget() : TapWidget(kContainerSlack) {}

TypingWidget::~TypingWidget() {
    if (!inputting_) return;
    // The flag is shared by all such widgets. If one disappeared in the middle of input and left
    // it false, no other could take the keyboard.
    s_can_detach_input = true;
    if (engine::View* view = engine::director()->view()) view->setKeyboardOpen(false);
}

bool TypingWidget::attachWithIME() {
    // Whoever hears that the last field has ended may remove this one.
    engine::keepForThisFrame(this);
    if (!TextInputDelegate::attachWithIME()) return false;
    engine::View& view = *engine::director()->view();
    view.setKeyboardType(keyboardType_);
    view.setReturnKeyType(returnKeyType_);
    view.setKeyboardOpen(true);
    return true;
}

bool TypingWidget::detachWithIME() {
    if (!TextInputDelegate::detachWithIME()) return false;
    engine::director()->view()->setKeyboardOpen(false);
    return true;
}

bool TypingWidget::canAttachWithIME() {
    if (!s_can_detach_input) return false;
    // onBeginInput() runs a subclass's code, which may let go of this widget, and the lines after
    // it still write to its fields.
    engine::keepForThisFrame(this);
    onBeginInput();
    inputting_ = true;
    // The caret shows at once, and the first call of the timer hides it half a second later.
    caretVisible_ = true;
    schedule({this, &TypingWidget::visibleFocus}, kBlinkInterval);
    return true;
}

bool TypingWidget::canDetachWithIME() {
    if (!s_can_detach_input) return false;
    engine::keepForThisFrame(this);
    // inputting_ is still true here. It is up to onEndInput() to clear it through endInput().
    onEndInput();
    return true;
}

void TypingWidget::endInput() {
    inputting_ = false;
    unschedule({this, &TypingWidget::visibleFocus});
}

void TypingWidget::drawCaret(engine::Point top, engine::Point bottom) const {
    if (inputting_ && caretVisible_) VLDraw::drawLine(top, bottom, kCaretWidth, kCaretColor);
}

}  // namespace VLEngine
