/*
 * Passes questions about storage and web pages on to the platform bridge, and adapts the answers
 * for scripts.
 */
#include "Core/PlatformFunctions.h"

#include "Bridge/DeviceQueries.h"
#include "Bridge/VLPay.h"

unsigned int getStorageAvailableSize() {
    return static_cast<unsigned int>(getAvailableSize());
}

void openUrl(const char* url) {
    VLPay::getSingleton()->OpenUrl(url);
}

const char* openUrl(const char* first, const char* second, const char* third) {
    if (!first || !second) return nullptr;
    // Kept in a static because the returned pointer has to outlive this call.
    static VLEngine::VLString answer;
    answer = VLPay::getSingleton()->OpenUrl(first, second, third);
    return answer.c_str();
}

const char* getUrlCallBackData() {
    return VLPay::getSingleton()->GetURLCallBackData();
}
