#pragma once

#include "vlengine/VLString.h"

#include <cstdint>

// What the Java shell knows of the device and of this build. A shell that lacks a method gives 0, false or an
// empty text, unless said otherwise.

VLEngine::VLString getAndroidMac();
VLEngine::VLString VlGetAppName();
inline int VlGetAppPlatformType() {
    return 0;
}
// The distributor's build: its name, which is a decimal number, and its id.
VLEngine::VLString getAndroidAppFenBao(int index);
int getAndroidAppFenBaoId();

// Returns the free storage in KB.
int getAvailableSize();
bool isEmulator();
// Returns true when the shell can't tell.
bool checkWifi();
// Returns whether the network lets nothing through but web pages, by the carrier's own proxy; then host and
// port become the proxy's. The network is tested only once.
bool isCMWAP(VLEngine::VLString& host, std::uint16_t& port);

// Hands the shell what the chat said during a distributor's login. Nothing happens for null.
void SetAndroidTalkMsg(const char* text);
