#include "engine/Audio.h"

#include "engine/FileUtility.h"
#include "engine/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <list>
#include <string_view>

namespace engine {

namespace {

constexpr int kSamplesPerSecond = 44100;
constexpr int kStereo = 2;
constexpr int kBufferSamples = 1024;
constexpr int kChannels = 32;  // effects at the same time
constexpr int kForever = -1;
constexpr std::size_t kMaxEffectBytes = 16 << 20;  // decoded

struct FreeMixer {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};

bool openDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    if (Mix_OpenAudio(kSamplesPerSecond, MIX_DEFAULT_FORMAT, kStereo, kBufferSamples) == 0) {
        Mix_AllocateChannels(kChannels);
        return true;
    }
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

// Without a sound card, the dummy driver lets sounds start and end all the same.
bool openAnyDevice() {
    if (openDevice()) return true;
    log("No sound card: %s", SDL_GetError());
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    return openDevice();
}

// SDL believes a WAV file's header: 0 channels make it divide by zero, and a rate of 1 Hz lets a small file
// grow to gigabytes. Files of other formats pass.
bool hasSensibleFormat(SDL_RWops* file) {
    constexpr Uint32 kRiff = SDL_FOURCC('R', 'I', 'F', 'F');
    constexpr Uint32 kFormatChunk = SDL_FOURCC('f', 'm', 't', ' ');
    constexpr Sint64 kFirstChunk = 12;
    constexpr Sint64 kChunkHeader = 8;
    constexpr Uint16 kMaxChannels = 8;
    constexpr Uint32 kMinRate = 4'000;
    constexpr Uint32 kMaxRate = 192'000;
    if (SDL_ReadLE32(file) != kRiff) return true;

    bool hasFormat = false;
    const Sint64 end = SDL_RWsize(file);
    for (Sint64 chunk = kFirstChunk; chunk + kChunkHeader <= end;) {
        SDL_RWseek(file, chunk, RW_SEEK_SET);
        const Uint32 kind = SDL_ReadLE32(file);
        const Sint64 length = SDL_ReadLE32(file);
        chunk += kChunkHeader + length + length % 2;
        if (kind != kFormatChunk) continue;
        SDL_ReadLE16(file);  // the encoding
        const Uint16 channels = SDL_ReadLE16(file);
        const Uint32 rate = SDL_ReadLE32(file);
        if (channels == 0 || channels > kMaxChannels || rate < kMinRate || rate > kMaxRate) return false;
        hasFormat = true;
    }
    return hasFormat;
}

// Closes a file that is no sensible sound, and then gives null.
SDL_RWops* checked(SDL_RWops* file) {
    if (!file || (hasSensibleFormat(file) && SDL_RWseek(file, 0, RW_SEEK_SET) == 0)) return file;
    SDL_RWclose(file);
    return nullptr;
}

// The mixer converts a sound in a buffer that is many times too large, and leaves it there.
void shrinkBuffer(Mix_Chunk& chunk) {
    const std::size_t size = std::max<Uint32>(chunk.alen, 1);  // SDL_realloc would free a buffer of size 0
    if (void* smaller = SDL_realloc(chunk.abuf, size)) chunk.abuf = static_cast<Uint8*>(smaller);
}

// An effect is decoded as a whole. The content tells the format, whatever the name says.
Mix_Chunk* loadEffect(const char* path) {
    const auto bytes = readAll(path);
    if (!bytes) {
        SDL_SetError("the file is missing or empty");
        return nullptr;
    }
    Mix_Chunk* chunk =
        Mix_LoadWAV_RW(checked(SDL_RWFromConstMem(bytes->data(), static_cast<int>(bytes->size()))), 1);
    if (chunk) shrinkBuffer(*chunk);
    return chunk;
}

struct Effect {
    std::string path;
    std::unique_ptr<Mix_Chunk, FreeMixer> chunk;
};

bool isPlaying(const Mix_Chunk* chunk) {
    for (int channel = 0; channel < kChannels; ++channel)
        if (Mix_GetChunk(channel) == chunk && Mix_Playing(channel)) return true;
    return false;
}

// Music is decoded while it plays.
Mix_Music* openMusic(const char* path) {
    return Mix_LoadMUS_RW(checked(SDL_RWFromFile(path, "rb")), 1);
}

}  // namespace

struct Audio::State {
    ~State() {
        effects.clear();
        music.reset();
        if (!isOpen) return;
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    // Null when the file is missing or no sound.
    Mix_Chunk* effect(std::string_view path) {
        const auto known = std::ranges::find(effects, path, &Effect::path);
        if (known != effects.end()) {
            effects.splice(effects.end(), effects, known);
            return known->chunk.get();
        }
        limitMemory();
        const std::string name(path);
        Mix_Chunk* chunk = isOpen ? loadEffect(name.c_str()) : nullptr;
        if (!chunk) log("Can't play %s: %s", name.c_str(), SDL_GetError());
        effects.push_back({name, std::unique_ptr<Mix_Chunk, FreeMixer>(chunk)});
        return chunk;
    }

    // Forgets silent effects, those first that nobody has asked for in a long time. They are loaded again
    // when they are needed.
    void limitMemory() {
        std::size_t bytes = 0;
        for (const Effect& effect : effects) bytes += effect.chunk ? effect.chunk->alen : 0;
        effects.remove_if([&bytes](const Effect& effect) {
            if (bytes <= kMaxEffectBytes || !effect.chunk || isPlaying(effect.chunk.get())) return false;
            bytes -= effect.chunk->alen;
            return true;
        });
    }

    bool isOpen = openAnyDevice();
    std::list<Effect> effects;  // the one that was asked for last is at the end
    std::unique_ptr<Mix_Music, FreeMixer> music;
    std::string musicPath;
    std::array<unsigned, kChannels> idOnChannel{};
    unsigned lastId = 0;
    std::string lastEffect;
};

Audio& Audio::audio() {
    static Audio audio;
    return audio;
}

Audio::Audio() = default;
Audio::~Audio() = default;

Audio::State& Audio::state() const {
    if (!state_) state_ = std::make_unique<State>();
    return *state_;
}

void Audio::end() {
    state_.reset();
}

void Audio::playBackgroundMusic(const char* fullPath, bool loop) {
    State& all = state();
    if (!fullPath || !all.isOpen) return;
    if (!all.music || all.musicPath != fullPath) {
        all.musicPath = fullPath;
        all.music.reset(openMusic(fullPath));
    }
    if (!all.music || Mix_PlayMusic(all.music.get(), loop ? kForever : 1) != 0)
        log("Can't play %s: %s", fullPath, SDL_GetError());
}

void Audio::stopBackgroundMusic(bool releaseData) {
    if (!state().isOpen) return;
    Mix_HaltMusic();
    if (releaseData) state().music.reset();
}

void Audio::pauseBackgroundMusic() {
    if (state().isOpen) Mix_PauseMusic();
}

bool Audio::isBackgroundMusicPlaying() const {
    return state().isOpen && Mix_PlayingMusic() && !Mix_PausedMusic();
}

unsigned Audio::playEffect(const char* fullPath, bool loop) {
    State& all = state();
    Mix_Chunk* chunk = fullPath ? all.effect(fullPath) : nullptr;
    if (!chunk) return 0;
    const int channel = Mix_PlayChannel(-1, chunk, loop ? kForever : 0);
    if (channel < 0) return 0;
    all.lastEffect = fullPath;
    return all.idOnChannel.at(static_cast<std::size_t>(channel)) = ++all.lastId;
}

void Audio::stopEffect(unsigned id) {
    const auto& ids = state().idOnChannel;
    const auto found = std::find(ids.begin(), ids.end(), id);
    if (id != 0 && found != ids.end()) Mix_HaltChannel(static_cast<int>(found - ids.begin()));
}

void Audio::stopAllEffects() {
    if (state().isOpen) Mix_HaltChannel(-1);
}

void Audio::preloadEffect(const char* fullPath) {
    if (fullPath) state().effect(fullPath);
}

void Audio::unloadEffect(const char* fullPath) {
    if (fullPath) state().effects.remove_if([=](const Effect& effect) { return effect.path == fullPath; });
}

const std::string& Audio::lastEffect() const {
    return state().lastEffect;
}

}  // namespace engine
