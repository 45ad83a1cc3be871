#pragma once

#include "Protocol/LoginRecords.h"

#include <optional>
#include <vector>

// The files in which the login keeps its state from one start to the next. A missing file is no error.

struct st_UserLoginInfo {
    // Login types that no server accepts: the shell has to be asked first.
    static constexpr int kNoLoginType = -1;
    static constexpr int kLoggedOut = -999;
    static constexpr int kNoLine = -1;

    VLEngine::VLString strAccName;
    VLEngine::VLString strPwd;
    VLEngine::VLString strServerName;  // the server's login name
    int nLine = 0;
    int cmpType = kNoLoginType;  // given by the shell, and not saved
};

// Returns the last logins, newest first; nothing without the file. Passwords are encrypted on disk.
std::optional<std::vector<st_UserLoginInfo>> readSavedLogins();
// Puts the login first, in place of an older one of the same account.
void saveLogin(const st_UserLoginInfo& login);

struct __NEWSERVER_LIST_INFO__ {
    int version = 0;
    std::vector<__NEWSERVER_INFO__> servers;

    // Replaces the servers from the page's first index on. Refuses a page that would leave a gap.
    bool addPage(const ServerListPage& page);
};

__NEWSERVER_LIST_INFO__ readServerList();
void saveServerList(const __NEWSERVER_LIST_INFO__& list);

struct LastServer {
    VLEngine::VLString displayName;
    bool isOneLine = false;
};

std::optional<LastServer> readLastServer();
void saveLastServer(const LastServer& server);

// The user agreement: 0 until the player has accepted it.
int readAgreement();
void toggleAgreement();
