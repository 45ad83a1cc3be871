#pragma once

#include "Protocol/LoginRecords.h"

#include <span>
#include <vector>

// A tab of the server list window.
struct ServerPage {
    static constexpr int kMaxServers = 8;

    VLEngine::VLString label;
    std::vector<int> servers;  // indices into the list
};

// Divides a list, which has its newest server first, into tabs: the two newest, those marked for PvP, and
// then all by their numbers. With a test server, the last entry has no number and gets a tab of its own.
std::vector<ServerPage> serverPages(std::span<const __NEWSERVER_INFO__> servers, bool endsWithTestServer);
