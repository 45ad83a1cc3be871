#pragma once

#include "Protocol/Fields.h"

#include <cstdint>
#include <vector>

// The messages of the way from the account server into the game.

// The sub-commands of _MSG_CONNECT_EX.
enum class AccountCommand : std::uint8_t {
    ChangePassword = 1,
    Activate = 5,
    Register = 6,
    RegisterInGame = 20,  // the request goes out as _MSG_REGISTER_IN_GAME
    RegisterDevice = 21,
    Refusal = 100,  // in, with a text for the player
};

constexpr MessageId messageOf(AccountCommand) {
    return _MSG_CONNECT_EX;
}

// _MSG_ACCOUNT_LOGIN, to the account server.
struct AccountLogin {
    std::int16_t loginType = 0;
    VLEngine::VLString account;
    VLEngine::VLString password;
    VLEngine::VLString serverName;
    std::int32_t clientVersion = 0;
    VLEngine::VLString appName;
    bool isNotWap = true;
    VLEngine::VLString channelId;
    VLEngine::VLString deviceId;

    static void fields(auto& r, const auto& field) {
        field(r.loginType, r.account, r.password, r.serverName, r.clientVersion, r.appName, r.isNotWap,
              r.channelId, r.deviceId);
    }
};

// _MSG_LOGINBACK, from the account server: where the game server is, and the key to it.
struct LoginGrant {
    std::uint32_t accountId = 0;
    std::uint32_t key = 0;
    std::int32_t port = 0;
    VLEngine::VLString host;
    std::uint8_t remark1 = 0;  // 1 for an account that is new
    std::uint8_t remark2 = 0;
    VLEngine::VLString channelSession;
    VLEngine::VLString loginServerName;
    VLEngine::VLString displayServerName;
    VLEngine::VLString sdkId;

    static void fields(auto& r, const auto& field) {
        field(r.accountId, r.key, r.port, r.host, r.remark1, r.remark2, r.channelSession, r.loginServerName,
              r.displayServerName, r.sdkId);
    }
};

// _MSG_FASTGAME, from the account server: an account that it has made for a trial.
struct TrialGrant {
    VLEngine::VLString account;
    VLEngine::VLString password;
    VLEngine::VLString unused;
    VLEngine::VLString serverName;
    std::uint32_t accountId = 0;
    std::uint32_t key = 0;
    std::int32_t port = 0;
    VLEngine::VLString host;
    std::uint8_t remark1 = 0;
    std::uint8_t remark2 = 0;
    std::uint8_t line = 0;

    static void fields(auto& r, const auto& field) {
        field(r.account, r.password, r.unused, r.serverName, r.accountId, r.key, r.port, r.host, r.remark1,
              r.remark2, r.line);
    }
};

// AccountCommand::Register.
struct Registration {
    VLEngine::VLString account;
    VLEngine::VLString password;
    VLEngine::VLString confirmation;
    VLEngine::VLString appName;
    std::int32_t channelId = 0;
    bool isNotWap = true;
    VLEngine::VLString deviceId;

    static void fields(auto& r, const auto& field) {
        field(r.account, r.password, r.confirmation, r.appName, r.channelId, r.isNotWap, r.deviceId);
    }
};

// _MSG_SERVER_LIST, to the account server.
struct ServerListRequest {
    std::int32_t storedVersion = 0;
    std::int32_t clientVersion = 0;
    VLEngine::VLString appName;
    std::int32_t channelId = 0;

    static void fields(auto& r, const auto& field) {
        field(r.storedVersion, r.clientVersion, r.appName, r.channelId);
    }
};

enum class ServerStatus : std::uint8_t { Closed, Free, Busy, Full };

struct __NEWSERVER_INFO__ {
    VLEngine::VLString displayName;
    VLEngine::VLString loginName;
    ServerStatus status = ServerStatus::Closed;
    std::uint8_t lineCount = 0;

    static void fields(auto& r, const auto& field) {
        field(r.displayName, r.loginName, r.status, r.lineCount);
    }
};

// _MSG_SERVER_LIST, from the account server. A list comes in pages, newest server first.
struct ServerListPage {
    std::int32_t version = 0;
    std::int32_t total = 0;
    std::int32_t first = 0;
    std::vector<__NEWSERVER_INFO__> servers;

    static void fields(auto& r, const auto& field) {
        field(r.version, r.total, r.first, counted<std::uint8_t>(r.servers));
    }
};

// _MSG_CONNECT, to the game server.
struct GameLogin {
    std::uint32_t accountId = 0;
    std::uint32_t key = 0;
    std::uint8_t line = 0;
    std::uint8_t deviceClass = 0;
    VLEngine::VLString appName;
    std::int32_t clientVersion = 0;
    std::int32_t scriptVersion = 0;

    static void fields(auto& r, const auto& field) {
        field(r.accountId, r.key, r.line, r.deviceClass, r.appName, r.clientVersion, r.scriptVersion);
    }
};

// _MSG_NEW_ROLE, both ways: the client asks with an empty name, and the game server proposes one.
struct NewRoleName {
    std::uint8_t kind = 0;
    std::uint8_t sex = 0;
    VLEngine::VLString name;

    static void fields(auto& r, const auto& field) { field(r.kind, r.sex, r.name); }
};

// _MSG_REGISTER, to the game server: creates the player's role.
struct _CreateRolePackData {
    VLEngine::VLString name;
    std::uint32_t look = 0;
    std::uint8_t profession = 0;
    std::uint8_t sex = 0;
    std::int32_t reserved1 = 0;
    std::int32_t reserved2 = 0;
    VLEngine::VLString reserved3;
    std::uint8_t reserved4 = 0;

    static void fields(auto& r, const auto& field) {
        field(r.name, r.look, r.profession, r.sex, r.reserved1, r.reserved2, r.reserved3, r.reserved4);
    }
};
