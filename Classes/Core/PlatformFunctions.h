#pragma once

#include "vlengine/VLString.h"

// What scripts ask the platform under the game.

inline int getTargetPlatform() {
    return 2;
}
inline VLEngine::VLString getPlatFormType() {
    return "VL_IMPORT_OTHER_CMP";
}
// Returns the free storage in KB.
unsigned int getStorageAvailableSize();

// Opens a page in the web view.
void openUrl(const char* url);
// Returns the data of a page, which is valid until the next call. Returns null without the first two texts.
const char* openUrl(const char* first, const char* second, const char* third);
// Returns what the last web page handed back.
const char* getUrlCallBackData();
