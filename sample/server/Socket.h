#pragma once

#include "vlengine/Frame.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace sample {

// The server's end of one TCP link. No call blocks.
class Socket {
public:
    Socket(int descriptor, std::uint16_t peerPort) : descriptor_(descriptor), peerPort_(peerPort) {}
    ~Socket() { close(); }
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;

    void send(std::span<const std::byte> bytes);
    // Sends what is still waiting and takes in what has arrived. Closes when the peer has.
    void transfer();
    std::optional<VLEngine::Frame> nextFrame() { return frames_.next(); }
    void close();

    bool isOpen() const { return descriptor_ >= 0; }
    int descriptor() const { return descriptor_; }
    std::uint16_t peerPort() const { return peerPort_; }
    std::size_t bytesSent() const { return bytesSent_; }
    std::size_t bytesReceived() const { return bytesReceived_; }

private:
    void flush();

    int descriptor_;
    std::uint16_t peerPort_;
    std::vector<std::byte> waiting_;
    VLEngine::FrameReader frames_;
    std::size_t bytesSent_ = 0;
    std::size_t bytesReceived_ = 0;
};

// Listens on a free port of the loopback address.
class Listener {
public:
    struct Accepted {
        int descriptor;
        std::uint16_t peerPort;
    };

    Listener();
    ~Listener() { close(); }
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    std::optional<Accepted> accept();
    // Clients are refused from now on.
    void close();

    int descriptor() const { return descriptor_; }
    std::uint16_t port() const { return port_; }

private:
    int descriptor_;
    std::uint16_t port_ = 0;
};

}  // namespace sample
