#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace test {

// The other side of a connection: a server on a free port of this machine that does as the test says. Each
// call waits for the client half a minute at most.
class LoopbackPeer {
public:
    LoopbackPeer();
    ~LoopbackPeer();
    LoopbackPeer(const LoopbackPeer&) = delete;
    LoopbackPeer& operator=(const LoopbackPeer&) = delete;

    std::uint16_t port() const { return port_; }

    // Takes the next client; false when none comes.
    bool accept();
    void send(std::string_view bytes) const;
    // That many bytes, or fewer when the client closes.
    std::string receive(std::size_t count) const;
    void closeClient();

private:
    int listener_;
    int client_ = -1;
    std::uint16_t port_;
};

// A port that refuses connections. Nobody else can open it meanwhile.
class ClosedPort {
public:
    ClosedPort();
    ~ClosedPort();
    ClosedPort(const ClosedPort&) = delete;
    ClosedPort& operator=(const ClosedPort&) = delete;

    std::uint16_t number() const { return number_; }

private:
    int socket_;
    std::uint16_t number_;
};

// Runs frames until the condition holds. False after half a minute.
bool stepUntil(const std::function<bool()>& condition);

}  // namespace test
