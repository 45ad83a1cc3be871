#include "server/Session.h"

#include "server/Server.h"

namespace sample {

void Session::send(const Message& message) {
    if (const auto frame =
            VLEngine::encodeFrame(static_cast<std::uint16_t>(message.getId()), message.fields()))
        socket_.send(*frame);
    if (server_.onSent) server_.onSent(*this, message);
}

void Session::after(double seconds, std::function<void(Session&)> task) {
    server_.after(seconds, [self = weak_from_this(), task = std::move(task)] {
        if (const auto session = self.lock()) task(*session);
    });
}

}  // namespace sample
