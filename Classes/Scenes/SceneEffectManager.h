#pragma once

#include "engine/Singleton.h"

#include <map>
#include <vector>

class DecorateRole;

// Puts the decorations of the table of scene effects on the map and plays their sounds. Battle maps have
// several areas, called cuts, each with decorations of its own.
class SceneEffectManager : public engine::Object, public engine::Singleton<SceneEffectManager> {
public:
    static constexpr int AUDIO_TICK_TIME = 500;  // milliseconds

    // Moves the decorations that the last cut had too, and adds the others.
    void createMapCut(unsigned cut);
    // Both forget the decorations, which stay on the map until it is cleared.
    void clearRoleAndStopSound();
    void clearDatas();

private:
    void startPlaySoundCheck();
    void onPlaySoundCheckTimer(float seconds);

    std::map<unsigned, std::vector<engine::Weak<DecorateRole>>> roles_;  // by animation id
};
