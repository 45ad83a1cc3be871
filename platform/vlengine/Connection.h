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

private:
    class Link;
    std::shared_ptr<Link> link_;
};

}  // namespace VLEngine
