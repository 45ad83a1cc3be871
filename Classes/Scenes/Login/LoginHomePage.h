#pragma once

#include "engine/NotBuilt.h"

// The login scene's first page.
class LoginHomePage {
public:
    static void OnLoginGame(const char* account, const char* password, int serverIndex) {
        NOT_BUILT("login with the account of a distributor");
    }
    static void RequestSwitchServerList(const char* account, const char* password, int serverIndex) {
        NOT_BUILT("the server list for another account");
    }
};
