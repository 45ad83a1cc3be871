// The update server.
#include "server/Server.h"

namespace sample {

namespace {

constexpr int kResourceVersion = 100;

void answerUpdateRequest(Session& session, Message& request) {
    constexpr int kResourceUpdate = 1;
    const std::string accountServer = fmt::format("127.0.0.1_{}", session.server().port(Service::Account));
    session.send(makeMessage(_MSG_UPDATE)
                     .writeByte(kResourceUpdate)
                     .writeString("")
                     .writeInt(kResourceVersion)
                     .writeByte(0)
                     .writeString("")
                     .writeByte(0)
                     .writeString(accountServer)
                     .writeString("")
                     .writeInt(0));
}

const Area kUpdate([](Server& server) { server.on(Service::Update, _MSG_UPDATE, answerUpdateRequest); });

}  // namespace

}  // namespace sample
