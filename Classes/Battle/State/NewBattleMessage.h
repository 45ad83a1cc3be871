#pragma once

#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

// The battle's state, and its messages to and from the game server.
class NewBattleMessage : public engine::Object, public engine::Singleton<NewBattleMessage> {
public:
    // Tells the server that a resource file is missing: only from the game scene, and at most five times, so
    // that a broken installation doesn't flood it.
    void sendResCheckInfo(const char* path);
    // On a map that allows battles: the player has left the game for a while.
    void sendEnterBackgroundMsg();
    // The player is back: the party leader's client no longer steers the hero.
    void sendChangeAiMessage();

    void setIsEnterBackground(bool background) { NOT_BUILT("the battle's pause in the background"); }

    // Keeps fewer animations at hand.
    void setSmallMemory(bool small) { m_bSmallMemory = small; }
    bool isSmallMemory() const { return m_bSmallMemory; }

    // How large numbers over fighters are, 1 to 3.
    int getNumScale() const { return numScale_; }
    void setNumScale(int scale) { numScale_ = scale; }

private:
    int m_nResCheckCount = 0;
    int numScale_ = 1;
    bool m_bSmallMemory = false;
};
