/*
 * Provides the far end of a TCP connection on this machine, for one client at a time. LoopbackPeer
 * listens from its construction on, so a client can connect before accept() is called; sending and
 * receiving need an accepted client. stepUntil keeps the game running on the calling thread while
 * a test waits for a condition.
 */
#include "support/LoopbackPeer.h"

#include "engine/Director.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <stdexcept>
#include <thread>
#include <utility>

namespace test {

namespace {

// Only a failing test waits for so long; a busy machine may need some of it.
constexpr std::chrono::seconds kPatience{30};

void closeSocket(int& socket) {
    // The exchange leaves -1 behind, so closing twice does nothing the second time.
    if (socket >= 0) ::close(std::exchange(socket, -1));
}

// Blocking calls on the socket then fail instead of holding up the test.
void limitWaiting(int socket) {
    const timeval limit{.tv_sec = kPatience.count(), .tv_usec = 0};
    setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
}

// Gives the port, which is a free one.
std::uint16_t bindToFreePort(int socket) {
    // The port stays 0, which lets the system choose one; getsockname then tells which.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* name = reinterpret_cast<sockaddr*>(&address);
    if (bind(socket, name, size) != 0 || getsockname(socket, name, &size) != 0)
        throw std::runtime_error("no free port");
    return ntohs(address.sin_port);
}

}  // namespace

// The socket is bound but never listens, so connections are refused while the number stays taken.
// It must be declared before number_, which is computed from it.
ClosedPort::ClosedPort() : socket_(socket(AF_INET, SOCK_STREAM, 0)), number_(bindToFreePort(socket_)) {}

ClosedPort::~ClosedPort() {
    closeSocket(socket_);
}

LoopbackPeer::LoopbackPeer() : listener_(socket(AF_INET, SOCK_STREAM, 0)), port_(bindToFreePort(listener_)) {
    if (listen(listener_, 1) != 0) throw std::runtime_error("cannot listen");
    limitWaiting(listener_);
}

LoopbackPeer::~LoopbackPeer() {
    closeSocket(client_);
    closeSocket(listener_);
}

bool LoopbackPeer::accept() {
    closeSocket(client_);
    client_ = ::accept(listener_, nullptr, nullptr);
    if (client_ >= 0) limitWaiting(client_);
    return client_ >= 0;
}

void LoopbackPeer::send(std::string_view bytes) const {
    while (!bytes.empty()) {
        // One call may take only part of the bytes, hence the loop. MSG_NOSIGNAL turns a closed
        // connection into an error instead of a SIGPIPE.
        const ssize_t sent = ::send(client_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) return;
        bytes.remove_prefix(static_cast<std::size_t>(sent));
    }
}

std::string LoopbackPeer::receive(std::size_t count) const {
    std::string bytes(count, '\0');
    // Waits for the full count, but a closed connection or the time limit can cut it short: 3 of 4
    // bytes give a string of length 3.
    const ssize_t received = recv(client_, bytes.data(), count, MSG_WAITALL);
    bytes.resize(received > 0 ? static_cast<std::size_t>(received) : 0);
    return bytes;
}

void LoopbackPeer::closeClient() {
    closeSocket(client_);
}

bool stepUntil(const std::function<bool()>& condition) {
    const auto end = std::chrono::steady_clock::now() + kPatience;
    // The condition is checked first, so one that already holds costs no step.
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        engine::director()->step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

}  // namespace test
