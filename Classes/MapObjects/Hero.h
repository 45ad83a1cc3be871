#pragma once

#include "Protocol/HeroRecords.h"
#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

// The player's own character.
class Hero : public engine::Object, public engine::Singleton<Hero> {
public:
    int getLeval() const { return NOT_BUILT("the hero's level"); }
    // Null before the game server has sent it.
    const __SRV_USER_INFO__* getHeroInfo() const { return NOT_BUILT("the hero's record"); }
};
