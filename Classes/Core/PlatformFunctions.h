#pragma once

#include "vlengine/VLString.h"

// What scripts ask the platform under the game.

inline int getTargetPlatform() {
    return 2;
}
inline VLEngine::VLString getPlatFormType() {
    return "VL_IMPORT_OTHER_CMP";
}
// KB.
unsigned int getStorageAvailableSize();

// Opens a page in the web view.
void openUrl(const char* url);
// Data of a page, valid until the next call. Null without the first two texts.
const char* openUrl(const char* first, const char* second, const char* third);
// What the last page handed back.
const char* getUrlCallBackData();
