#pragma once

#include "engine/Singleton.h"

// Sends the player back to the login when the main connection breaks.
class NetException : public engine::Object, public engine::Singleton<NetException> {
public:
    // Becomes the interrupt callback of the main connection.
    bool init();
    void onNetDisconnect();

    void setDidEnnterBkg(bool background) { inBackground_ = background; }
    bool getDidEnnterBkg() const { return inBackground_; }

private:
    bool inBackground_ = false;
};
