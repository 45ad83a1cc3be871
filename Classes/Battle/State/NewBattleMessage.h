#pragma once

#include "engine/Singleton.h"

// The battle's state, and its messages to and from the game server.
class NewBattleMessage : public engine::Object, public engine::Singleton<NewBattleMessage> {
public:
    // Tells the server that a resource file is missing: only from the game scene, and at most five times, so
    // that a broken installation doesn't flood it.
    void sendResCheckInfo(const char* path);

    // How large numbers over fighters are, 1 to 3.
    int getNumScale() const { return numScale_; }
    void setNumScale(int scale) { numScale_ = scale; }

private:
    int resCheckCount_ = 0;
    int numScale_ = 1;
};
