/*
 * Maps typed text to registered functions. init attaches to the text input at once, but insertText
 * drops everything until onEnter has run. Attaching and detaching both close the phone's keyboard
 * once the base class has agreed.
 */
#include "VLKeyBoard.h"

#include "TypingWidget.h"
#include "engine/Director.h"
#include "engine/View.h"

#include <cstring>

namespace VLEngine {

VLKeyBoard::~VLKeyBoard() {
    // The view may already be gone when the node is destroyed.
    if (engine::View* view = engine::director()->view()) view->setKeyboardOpen(false);
}

bool VLKeyBoard::init() {
    if (!VLNode::init()) return false;
    setIsTouchEnabled(true);
    attachWithIME();
    return true;
}

void VLKeyBoard::registerKeyEventWithChar(const char* text, const KeyEvent& event) {
    if (text) events_[text] = event;
}

void VLKeyBoard::insertText(const char* text, int length) {
    if (!text || length <= 0 || !active_) return;
    // The whole text is the key: with "a" registered, a typed "ab" calls nothing.
    const auto found = events_.find(std::string_view(text, strnlen(text, static_cast<std::size_t>(length))));
    if (found != events_.end()) found->second(this);
}

void VLKeyBoard::onEnter() {
    VLNode::onEnter();
    active_ = true;
}

bool VLKeyBoard::attachWithIME() {
    if (!TextInputDelegate::attachWithIME()) return false;
    engine::View& view = *engine::director()->view();
    view.setKeyboardType(VLKeyboardTypeDefault);
    view.setReturnKeyType(VLReturnKeyDefault);
    // Comes after attaching, so input stays attached with the keyboard shut.
    view.setKeyboardOpen(false);
    return true;
}

bool VLKeyBoard::detachWithIME() {
    if (!TextInputDelegate::detachWithIME()) return false;
    engine::director()->view()->setKeyboardOpen(false);
    return true;
}

}  // namespace VLEngine
