#pragma once

#include "engine/NotBuilt.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

// What the player has asked for on the way in.
// tolua_begin
enum LoginOperation {
    OperationNone,
    OperationStartGame,
    OperationSwitchServer,
    OperationPlayerTryGame,
    OperationQuickRegister,
    OperationCreateRole
};
// tolua_end

// Leads the player from the account server into the game.
class LoginLogic : public engine::Object, public engine::Singleton<LoginLogic> {
public:
    // Of the account server's last login reply; 0 and empty before it.
    unsigned getAccountId() const { return NOT_BUILT("the account id of the login reply"); }
    VLEngine::VLString getServerName() const { return NOT_BUILT("the server's name of the login reply"); }

    void startLoginScene() { NOT_BUILT("the login scene"); }

    // What the shell answers: the account that the player has chosen there, and the check of a real name.
    void TemporarilySavedToLoginInfo(const char* account, const char* password, int serverIndex) {
        NOT_BUILT("login with the account that the shell gives");
    }
    void onRealNameResult(int result) { NOT_BUILT("the result of a real-name check"); }
};
