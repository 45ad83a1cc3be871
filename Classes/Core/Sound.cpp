/*
 * Plays music and effects by short names, which are turned into full paths of resource files. Two
 * switches and the name of the last music are shared by the functions here, so that music can be
 * silenced and later resumed.
 */
#include "Core/Sound.h"

#include "Core/Upcalls.h"
#include "VLButton.h"
#include "VLNavigationController.h"
#include "engine/Audio.h"
#include "vlengine/VLPath.h"

using VLEngine::VLString;

namespace {

bool ableBackgroundMusic = true;
bool ableEffectMusic = true;
VLString strBackgroudMusic;

VLString relativePath(const char* name) {
    return VLString("common/Audio/") + name;
}

// Returns null when there is no such sound.
const VLString* fullPath(const char* name) {
    return name ? VLEngine::VLPath::getResourceFile(nullptr, relativePath(name).c_str()) : nullptr;
}

}  // namespace

void playBackgroundMusic(const char* name, bool loop) {
    if (!name || !*name) return;
    // Remembered before the switch is checked, so that music asked for while it is off plays once
    // it is switched on.
    strBackgroudMusic = name;
    if (!ableBackgroundMusic) return;
    if (const VLString* path = fullPath(name))
        engine::Audio::audio().playBackgroundMusic(path->c_str(), loop);
    else
        reportMissingFile(relativePath(name).c_str());
}

void playLastBackgroudMusc() {
    // The copy is needed because playBackgroundMusic() assigns to strBackgroudMusic, and the
    // pointer would otherwise lead into the very string being changed.
    const VLString last = strBackgroudMusic;
    playBackgroundMusic(last.c_str(), true);
}

void stopBackgroundMusic(bool releaseData) {
    engine::Audio::audio().stopBackgroundMusic(releaseData);
}

unsigned playEffectMusic(const char* name) {
    // Unlike missing music, a missing effect is not reported; the caller just gets 0.
    const VLString* path = ableEffectMusic ? fullPath(name) : nullptr;
    return path ? engine::Audio::audio().playEffect(path->c_str()) : 0;
}

void stopEffect(unsigned id) {
    engine::Audio::audio().stopEffect(id);
}

bool isMusicExist(const char* name) {
    return fullPath(name) != nullptr;
}

void setBackGroundMusicEnable(bool enabled) {
    // Set first, since playLastBackgroudMusc() plays nothing while the switch is off.
    ableBackgroundMusic = enabled;
    if (enabled)
        playLastBackgroudMusc();
    else
        stopBackgroundMusic(true);
}

void setEffectMusicEnable(bool enabled) {
    ableEffectMusic = enabled;
    // Buttons and windows have switches of their own, which must follow this one.
    VLEngine::VLButton::setMusicEnable(enabled);
    VLEngine::VLNavigationController::setMusicEnable(enabled);
}

bool getEffectMusicEnable() {
    return ableEffectMusic;
}
