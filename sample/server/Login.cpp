// The account server, and the game server's door.
#include "server/Server.h"
#include "server/Town.h"

#include <random>

namespace sample {

namespace {

void logIn(Session& session, Message& request) {
    Server& server = session.server();
    request.readShort();
    const VLEngine::VLString name = request.readString();
    const VLEngine::VLString password = request.readString();
    const VLEngine::VLString serverName = request.readString();

    Account* account = server.accounts().find(name);
    if (!account) account = &server.accounts().add(name, password);
    if (account->password != password.str()) {
        constexpr int kRefusal = 100;
        return session.send(makeMessage(_MSG_CONNECT_EX).writeByte(kRefusal).writeString("帐号或密码错误"));
    }
    account->key = std::random_device()();
    server.log("{} logged in", account->name);
    session.send(makeMessage(_MSG_LOGINBACK, account->id, account->key)
                     .writeInt(server.port(Service::Game))
                     .writeString("127.0.0.1")
                     .writeByte(0)
                     .writeByte(0)
                     .writeString("s")
                     .writeString(serverName)
                     .writeString(serverName)
                     .writeString(""));
}

void admit(Session& session, Message& request) {
    Account* account = session.server().accounts().find(request.readUInt());
    if (!account || account->key != request.readUInt()) return session.close();
    session.setAccount(*account);
    if (account->hero) sendHero(session);
}

const Area kLogin([](Server& server) {
    server.on(Service::Account, _MSG_ACCOUNT_LOGIN, logIn);
    server.on(Service::Game, _MSG_CONNECT, admit);
});

}  // namespace

}  // namespace sample
