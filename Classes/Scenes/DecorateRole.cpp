/*
 * Shows an animated effect at its map cell and times its sound, which tryPlaySound() moves on by
 * one fixed tick per call.
 */
#include "Scenes/DecorateRole.h"

#include "Core/Sound.h"
#include "MapObjects/LookList.h"
#include "MapObjects/RoleType.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/SceneEffectManager.h"

DecorateRole::DecorateRole() {
    VLRole::setFlag(RoleTypeDecoration);
}

void DecorateRole::reset(const _stuSceneDynEffect_* effect) {
    if (!effect) return;
    effect_ = *effect;
    if (!getAnimation())
        setAnimation(
            makeAnimation(effect->animationId, effect->animationId, VLEngine::EnumFrameAnchorCenter));
    setPosition(pointOfCell(effect->column, effect->row));
    startDelay_ = effect->soundDelay;
    soundClock_ = 0;
}

bool DecorateRole::tryPlaySound() {
    if (!effect_) return false;
    // A delay that is no multiple of the tick passes 0, and the sound stays silent.
    if (startDelay_ > 0) startDelay_ -= SceneEffectManager::AUDIO_TICK_TIME;
    if (startDelay_ != 0) return false;

    soundClock_ += SceneEffectManager::AUDIO_TICK_TIME;
    // The clock starts at 0, so a full interval passes before the first sound: with no delay, a
    // tick of 100 and an interval of 250, it plays on the third call.
    if (soundClock_ >= effect_->soundInterval) {
        soundClock_ = 0;
        soundId_ = playEffectMusic(effect_->sound.c_str());
    }
    return true;
}

void DecorateRole::stopSound() {
    // The ID is zeroed as it is used, so a second call does nothing.
    if (soundId_ != 0) stopEffect(std::exchange(soundId_, 0));
}
