/*
 * Sends typed text to at most one receiver, held in a static pointer that attaching sets and that
 * detaching or the receiver's destruction clears. With no receiver, typed input is dropped.
 */
#include "engine/TextInput.h"

#include <cstring>
#include <utility>

namespace engine {

TextInputDelegate* TextInput::delegate_ = nullptr;

TextInputDelegate::~TextInputDelegate() {
    if (isAttachedWithIME()) TextInput::delegate_ = nullptr;
}

bool TextInputDelegate::isAttachedWithIME() const {
    return TextInput::delegate_ == this;
}

bool TextInputDelegate::attachWithIME() {
    if (isAttachedWithIME()) return true;
    // The qualified call skips an override of detachWithIME(). When the old receiver refuses, it
    // stays and this attempt fails.
    if (TextInput::delegate_ && !TextInput::delegate_->TextInputDelegate::detachWithIME()) return false;
    // A refusal here doesn't bring the old receiver back: it has already detached.
    if (!canAttachWithIME()) return false;
    TextInput::delegate_ = this;
    return true;
}

bool TextInputDelegate::detachWithIME() {
    if (!isAttachedWithIME()) return false;
    // Already off while it is asked: its end event may detach it once more.
    TextInput::delegate_ = nullptr;
    if (canDetachWithIME()) return true;
    TextInput::delegate_ = this;
    return false;
}

void TextInput::insertText(const char* text) {
    if (!delegate_) return;
    // The text may close the receiver's window.
    const Ref<Object> alive = dynamic_cast<Object*>(delegate_);
    delegate_->insertText(text, static_cast<int>(std::strlen(text)));
}

void TextInput::deleteBackward() {
    if (!delegate_) return;
    // The delegate may release itself in the call, so it is held until the call returns.
    const Ref<Object> alive = dynamic_cast<Object*>(delegate_);
    delegate_->deleteBackward();
}

void TextInput::end() {
    if (!delegate_) return;
    const Ref<Object> alive = dynamic_cast<Object*>(delegate_);
    delegate_->detachWithIME();
}

}  // namespace engine
