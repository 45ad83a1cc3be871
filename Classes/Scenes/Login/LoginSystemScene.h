#pragma once

#include "VLBaseScene.h"

// The scene of the login's windows. Entering it clears what is left of the last game and builds the next game
// scene, so that the game server's first messages find their handlers.
class LoginSystemScene : public VLEngine::VLBaseScene {
public:
    static constexpr int kTag = 1000;

    static LoginSystemScene* scene() { return engine::make<LoginSystemScene>(); }

    bool init() override;
    void onEnter() override;
};
