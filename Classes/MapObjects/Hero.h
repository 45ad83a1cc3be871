#pragma once

#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

// The player's own character.
class Hero : public engine::Object, public engine::Singleton<Hero> {
public:
    int getLeval() const { return NOT_BUILT("the hero's level"); }
};
