#pragma once

#include "VLBaseScene.h"
#include "vlengine/VLString.h"

#include <vector>

class ChatText;
class MainInterface;

// The scene of the running game: the map layer, the battle controller and the main screen.
class GameScene : public VLEngine::VLBaseScene {
public:
    static constexpr int kTag = 2;

    bool init() override;
    void onEnter() override;

    // Creates the main interface, once.
    void showGameSceneUI();
    // Returns null until showGameSceneUI() has run.
    MainInterface* getMainInterface() const;

    // The two lines of chat at the lower edge. Lines wait until the scene has entered and made them.
    void showChatMsg(const char* text, bool isOfPlayer = false);
    ChatText* getChatText() const;

    // Scripts call this, but the scene has nothing to clear.
    void clearData() {}

private:
    struct ChatLine {
        VLEngine::VLString text;
        bool isOfPlayer;
    };

    void createChatUI();
    void showChatMsg();

    engine::Weak<VLEngine::VLNode> chatText_;
    std::vector<ChatLine> pendingChatLines_;
};
