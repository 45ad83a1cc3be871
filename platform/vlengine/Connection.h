#pragma once

#include "vlengine/Frame.h"

#include <cstddef>
#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace VLEngine {

// One TCP link. A worker connects, sends and receives; its owner asks for what has happened since.
class Connection {
public:
    struct Connected {};
    struct Ended {
        std::string reason;
    };
    // Connected once, then messages, then Ended once; a link that never stood only ends.
    using Event = std::variant<Connected, Frame, Ended>;

    Connection(const std::string& host, std::uint16_t port);
    // Closes the link once everything has been sent.
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    void send(std::vector<std::byte> bytes);
    std::deque<Event> takeEvents();

    // How far a link has come. Tests compare it with their server's counts to know that nothing is under way.
    struct Traffic {
        std::uint16_t serverPort = 0;
        std::uint16_t localPort = 0;  // 0 while it connects
        std::size_t bytesQueued = 0;
        std::size_t bytesReceived = 0;
    };
    // Lists the links that have an owner and have not ended.
    static std::vector<Traffic> openLinks();

private:
    class Link;
    std::shared_ptr<Link> link_;
    std::uint16_t port_;
    std::size_t bytesQueued_ = 0;
};

}  // namespace VLEngine
