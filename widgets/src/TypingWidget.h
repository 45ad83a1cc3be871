#pragma once

#include "TapWidget.h"
#include "engine/TextInput.h"

namespace VLEngine {

// The layout of the phone's keyboard, and the label of its return key.
// tolua_begin
enum VLKeyboardType : int {
    VLKeyboardTypeDefault,
    VLKeyboardTypeASCIICapable,
    VLKeyboardTypeNumbersAndPunctuation,
    VLKeyboardTypeURL,
    VLKeyboardTypeNumberPad,
    VLKeyboardTypePhonePad,
    VLKeyboardTypeNamePhonePad,
    VLKeyboardTypeEmailAddress
};
enum VLReturnKeyType : int {
    VLReturnKeyDefault,
    VLReturnKeyGo,
    VLReturnKeyGoogle,
    VLReturnKeyJoin,
    VLReturnKeyNext,
    VLReturnKeyRoute,
    VLReturnKeySearch,
    VLReturnKeySend,
    VLReturnKeyYahoo,
    VLReturnKeyDone,
    VLReturnKeyEmergencyCall
};
// tolua_end

// While this is false, no field or text takes the keyboard or gives it up: the one that is being filled in
// needs more characters.
inline bool s_can_detach_input = true;

// A widget that takes the keyboard when the player taps it.
class TypingWidget : public TapWidget, public engine::TextInputDelegate {
public:
    ~TypingWidget() override;

    void setKeyboardType(VLKeyboardType type) { keyboardType_ = type; }
    VLKeyboardType getKeyboardType() const { return keyboardType_; }
    void setReturnKeyType(VLReturnKeyType type) { returnKeyType_ = type; }
    VLReturnKeyType getReturnKeyType() const { return returnKeyType_; }
    bool getIsInputing() const { return inputting_; }

    // These open and close the phone's keyboard too.
    bool attachWithIME() override;
    bool detachWithIME() override;
    bool canAttachWithIME() override;
    bool canDetachWithIME() override;

protected:
    TypingWidget();

    void onTap() override { attachWithIME(); }
    virtual void onBeginInput() = 0;
    // Tells the listeners, and calls endInput(): a field before that, a text after it.
    virtual void onEndInput() = 0;
    void endInput();

    // A blinking line, seen only during input.
    void drawCaret(engine::Point top, engine::Point bottom) const;

private:
    // Lets the caret blink.
    void visibleFocus() { caretVisible_ = !caretVisible_; }

    VLKeyboardType keyboardType_ = VLKeyboardTypeDefault;
    VLReturnKeyType returnKeyType_ = VLReturnKeyDefault;
    bool inputting_ = false;
    bool caretVisible_ = false;
};

}  // namespace VLEngine
