#pragma once

#include "Data/TextEntries.h"
#include "engine/Singleton.h"

// The texts that players read, and the settings of the world that the client belongs to.
class LanguageTextParser : public engine::Object,
                           public engine::Singleton<LanguageTextParser, engine::SingletonGroup::Data> {
public:
    void onSingletonCreated();

    // A text of the language table; the key itself when it has none. The result points into the table.
    const char* valueOfKey(const char* key) const;
    // A setting from the server configuration, such as the address of the account server.
    const char* valueOfKeyForUpdate(const char* key) const;
    // No music configuration exists, so each name stands for itself.
    const char* valueOfKeyForMusicCfg(const char* key) const { return key; }

    // Reads the server configuration again; without one, what was read before stays.
    void reloadSrvCfg();

    const TextMap& settings() const { return settings_; }

private:
    TextMap texts_;
    TextMap settings_;
};

// The short form of valueOfKey.
inline const char* languageText(const char* key) {
    return LanguageTextParser::getSingleton()->valueOfKey(key);
}
