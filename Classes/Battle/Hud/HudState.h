#pragma once

#include "engine/Clock.h"
#include "engine/Ref.h"

#include <algorithm>
#include <map>

namespace VLEngine {
class VLImage;
}

// The state of BattleHeroFace.

// Follows the time of day, so it also runs while the game is in the background.
class CountDownClock {
public:
    void start(unsigned seconds) { end_ = seconds > 0 ? engine::currentSeconds() + seconds : 0; }
    unsigned secondsLeft() const {
        return static_cast<unsigned>(std::max<std::int64_t>(end_ - engine::currentSeconds(), 0));
    }

private:
    std::int64_t end_ = 0;
};

struct HudClocks {
    CountDownClock battle;
    CountDownClock revive;
    CountDownClock militaryAid;
    CountDownClock reliefTroops;
    bool isWaiting = false;  // the battle's clock counts down to the start, not to the end
};

struct RolePanel {
    int maxLife = 0;
    engine::Weak<VLEngine::VLImage> widget{};    // a teammate's life frame, or a pet's portrait
    engine::Weak<VLEngine::VLImage> lifeFill{};  // only teammates have one
};

struct RolePanels {
    std::map<int, RolePanel> byRole;
    // Each count gives the place of the next panel of its kind.
    int teammates = 0;
    int ownPets = 0;
    int otherPets = 0;
};
