#pragma once

#include "engine/Singleton.h"

// What happens when a server is lost.
class NetException : public engine::Object, public engine::Singleton<NetException> {
public:
    void setDidEnnterBkg(bool background) { inBackground_ = background; }
    bool getDidEnnterBkg() const { return inBackground_; }

private:
    bool inBackground_ = false;
};
