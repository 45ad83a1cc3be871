/*
 * Wraps non-blocking TCP descriptors on Linux: one end accepts connections on the loopback
 * address, the other buffers traffic both ways. Outgoing bytes queue in order and leave as far as
 * the kernel takes them, at once or on a later transfer. Incoming bytes go to the frame reader,
 * from which callers draw whole frames. A descriptor of -1 means closed, and the open checks and
 * repeated closing rest on that.
 */
#include "server/Socket.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <utility>

namespace sample {

namespace {

constexpr int kSocketFlags = SOCK_NONBLOCK | SOCK_CLOEXEC;

void closeOnce(int& descriptor) {
    // The variable becomes -1 before the call, so closing again, as the destructors do, can't hit
    // a number the kernel has since given to another descriptor.
    if (descriptor >= 0) ::close(std::exchange(descriptor, -1));
}

sockaddr* generic(sockaddr_in& address) {
    return reinterpret_cast<sockaddr*>(&address);
}

}  // namespace

void Socket::send(std::span<const std::byte> bytes) {
    if (!isOpen()) return;
    waiting_.insert(waiting_.end(), bytes.begin(), bytes.end());
    // Counts bytes when they are queued, so the total includes those still waiting.
    bytesSent_ += bytes.size();
    flush();
}

void Socket::flush() {
    if (waiting_.empty()) return;
    // Without MSG_NOSIGNAL, writing to a connection the peer has closed would raise SIGPIPE, which
    // ends the process by default.
    const ssize_t count = ::send(descriptor_, waiting_.data(), waiting_.size(), MSG_NOSIGNAL);
    // The kernel may take only a part: of 10 bytes with 4 taken, the last 6 stay in front for the
    // next flush. On an error nothing is removed.
    if (count > 0) waiting_.erase(waiting_.begin(), waiting_.begin() + count);
}

void Socket::transfer() {
    flush();
    std::array<std::byte, 16 * 1024> block;
    while (isOpen()) {
        const ssize_t count = recv(descriptor_, block.data(), block.size(), 0);
        if (count < 0 && errno == EAGAIN) return;
        // A count of 0 is the peer's orderly end.
        if (count <= 0 || frames_.hasFailed()) return close();
        frames_.add(std::span(block).first(static_cast<std::size_t>(count)));
        bytesReceived_ += static_cast<std::size_t>(count);
    }
}

void Socket::close() {
    closeOnce(descriptor_);
}

Listener::Listener() : descriptor_(socket(AF_INET, SOCK_STREAM | kSocketFlags, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(descriptor_, generic(address), size) != 0 || listen(descriptor_, SOMAXCONN) != 0 ||
        getsockname(descriptor_, generic(address), &size) != 0) {
        std::perror("The sample server can't listen");
        std::exit(EXIT_FAILURE);
    }
    port_ = ntohs(address.sin_port);
}

std::optional<Listener::Accepted> Listener::accept() {
    sockaddr_in peer{};
    socklen_t size = sizeof peer;
    // On Linux an accepted descriptor doesn't inherit the listener's non-blocking flag, so the
    // flags are given again.
    const int descriptor = accept4(descriptor_, generic(peer), &size, kSocketFlags);
    if (descriptor < 0) return std::nullopt;
    const int on = 1;
    setsockopt(descriptor, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    return Accepted{descriptor, ntohs(peer.sin_port)};
}

void Listener::close() {
    closeOnce(descriptor_);
}

}  // namespace sample
