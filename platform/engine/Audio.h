#pragma once

#include <memory>

namespace engine {

// Background music and effects, by full path; the format is told by the content. Works silently without a
// sound card.
class Audio {
public:
    static Audio& audio();
    ~Audio();

    // Always from the beginning.
    void playBackgroundMusic(const char* fullPath, bool loop);
    void stopBackgroundMusic(bool releaseData = false);
    void pauseBackgroundMusic();
    void resumeBackgroundMusic();
    bool isBackgroundMusicPlaying() const;
    void setBackgroundMusicVolume(float volume);  // 0 to 1
    void setEffectsVolume(float volume);

    // 0 when nothing plays.
    unsigned playEffect(const char* fullPath, bool loop = false);
    void stopEffect(unsigned id);
    // Nothing resumes them; later ones play normally.
    void pauseAllEffects();
    void stopAllEffects();
    void preloadEffect(const char* fullPath);
    void unloadEffect(const char* fullPath);

    void end();

private:
    Audio();
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
