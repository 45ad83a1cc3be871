#pragma once

#include "Data/BattleRecords.h"
#include "VLRole.h"

#include <optional>

// An animation that decorates a map, such as a fire, with a sound that repeats.
class DecorateRole : public VLEngine::VLRole {
public:
    DecorateRole();

    // Shows a row of the table of scene effects. Null changes nothing.
    void reset(const _stuSceneDynEffect_* effect);
    // One tick of the sound's clocks. Returns false while the sound is still delayed.
    bool tryPlaySound();
    void stopSound();

private:
    std::optional<_stuSceneDynEffect_> effect_;
    unsigned soundClock_ = 0;  // milliseconds
    int startDelay_ = 0;       // milliseconds
    unsigned soundId_ = 0;
};
