/*
 * Passes both questions on to the device and keeps no answers.
 */
#include "Core/AppInfo.h"

#include "Bridge/DeviceQueries.h"

VLEngine::VLString getAppName() {
    return VlGetAppName();
}

VLEngine::VLString getFenBaoID(int /*unused*/) {
    return getAndroidAppFenBao(0);
}
