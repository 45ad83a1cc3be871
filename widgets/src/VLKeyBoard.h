#pragma once

#include "VLNode.h"
#include "engine/Callback.h"
#include "engine/TextInput.h"

#include <map>

namespace VLEngine {

// Answers the keys of a real keyboard while the phone's own stays closed: each typed text calls the function
// that is registered for exactly that text.
class VLKeyBoard : public VLNode, public engine::TextInputDelegate {
public:
    // The function may take the keyboard as a node.
    using KeyEvent = engine::Callback<VLNode*>;

    static VLKeyBoard* keyBoard() { return engine::make<VLKeyBoard>(); }
    ~VLKeyBoard() override;
    // Covers the window and takes the typed text at once.
    bool init() override;

    // Replaces an earlier one.
    void registerKeyEventWithChar(const char* text, const KeyEvent& event);

    // Listens only once the node has been on the stage.
    void insertText(const char* text, int length) override;
    void onEnter() override;

    bool canAttachWithIME() override { return true; }
    bool canDetachWithIME() override { return true; }
    bool attachWithIME() override;
    bool detachWithIME() override;

private:
    std::map<VLString, KeyEvent> events_;
    bool active_ = false;
};

}  // namespace VLEngine
