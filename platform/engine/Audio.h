#pragma once

#include <memory>
#include <string>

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
    bool isBackgroundMusicPlaying() const;

    // 0 when nothing plays.
    unsigned playEffect(const char* fullPath, bool loop = false);
    void stopEffect(unsigned id);
    // Nothing resumes them, so this stops them; later ones play normally.
    void pauseAllEffects() { stopAllEffects(); }
    void stopAllEffects();
    void preloadEffect(const char* fullPath);
    void unloadEffect(const char* fullPath);

    // The full path of the effect that was played last, for tests.
    const std::string& lastEffect() const;

    // Closes the sound card; the next use opens it again.
    void end();

private:
    Audio();
    struct State;
    State& state() const;
    mutable std::unique_ptr<State> state_;
};

}  // namespace engine
