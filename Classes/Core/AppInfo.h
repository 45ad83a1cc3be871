#pragma once

#include "vlengine/VLString.h"

// The version that servers know this client by.
constexpr int kClientVersion = 1600;
inline int getClientInVer() {
    return kClientVersion;
}
// The version that players see.
constexpr const char* kClientVersionName = "7.30";

// The name of this build. Distributors' builds carry tags in it, such as "_UBZ".
VLEngine::VLString getAppName();
inline bool hasBuildTag(const char* tag) {
    return getAppName().find(tag) != VLEngine::VLString::kNotFound;
}
// The distributor's build, a decimal number.
VLEngine::VLString getFenBaoID(int unused = 0);
