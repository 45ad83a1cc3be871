/*
 * Queues each encoded frame with its time of sending and gives it to the socket once the delay is
 * over, either at once in send() or later from Server::advance().
 */
#include "server/Session.h"

#include "server/Server.h"

namespace sample {

void Session::send(const Message& message) {
    if (const auto frame =
            VLEngine::encodeFrame(static_cast<std::uint16_t>(message.getId()), message.fields()))
        delayed_.push_back({server_.now(), *frame});
    sendDelayed();
    if (server_.onSent) server_.onSent(*this, message);
}

void Session::sendDelayed() {
    for (; !delayed_.empty() && delayed_.front().time + delay_ <= server_.now(); delayed_.pop_front())
        socket_.send(delayed_.front().bytes);
}

void Session::after(double seconds, std::function<void(Session&)> task) {
    // Holds the session weakly, since a shared pointer would keep it alive until the task is due.
    server_.after(seconds, [self = weak_from_this(), task = std::move(task)] {
        if (const auto session = self.lock()) task(*session);
    });
}

}  // namespace sample
