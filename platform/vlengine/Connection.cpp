#include "vlengine/Connection.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

#include <array>
#include <asio/buffer.hpp>
#include <asio/connect.hpp>
#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <atomic>
#include <chrono>
#include <mutex>
#include <system_error>
#include <thread>
#include <utility>

namespace VLEngine {

namespace {

using asio::ip::tcp;
using std::chrono::seconds;

constexpr seconds kConnectLimit{10};
// How long a closed link may take to send its last messages.
constexpr seconds kCloseLimit{10};
// With so much waiting for the owner, the link stops reading and the sender has to wait.
constexpr std::size_t kMaxWaitingBytes = 4 << 20;

// A player who leaves the network's reach hears of it after half a minute; the system alone would wait for a
// quarter of an hour.
void endWhenSilent(int socket) {
    const auto set = [socket](int level, int option, int value) {
        setsockopt(socket, level, option, &value, sizeof value);
    };
    set(SOL_SOCKET, SO_KEEPALIVE, 1);
    set(IPPROTO_TCP, TCP_KEEPIDLE, 10);
    set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, 30'000);
}

// One worker serves all links, until the process ends: what it uses of the library ends with the process too.
// Its queue is never destroyed, since a look-up of a name can't be broken off and nobody should wait for it.
class Network {
public:
    ~Network() {
        context.stop();
        worker_.join();
    }

    asio::io_context& context = *new asio::io_context(1);

private:
    std::thread worker_{[this] {
        const auto stayForMore = asio::make_work_guard(context);
        context.run();
    }};
};

asio::io_context& network() {
    static Network network;
    return network.context;
}

std::vector<const Connection*>& allConnections() {
    static auto* connections = new std::vector<const Connection*>;  // outlives connections in other statics
    return *connections;
}

}  // namespace

// Lives until its last operation has ended. Only the worker touches it, except for the events and the counts.
class Connection::Link : public std::enable_shared_from_this<Link> {
public:
    void connect(const std::string& host, std::uint16_t port) {
        // The system takes an empty name for this machine.
        if (host.empty()) return end("no address");
        endAfter(kConnectLimit);
        resolver_.async_resolve(host, std::to_string(port), tcp::resolver::numeric_service,
                                [self = shared_from_this()](std::error_code error, const auto& endpoints) {
                                    self->onResolved(error, endpoints);
                                });
    }

    void send(std::vector<std::byte> bytes) {
        if (!connected_ || closing_) return;
        waiting_.insert(waiting_.end(), bytes.begin(), bytes.end());
        if (sending_.empty()) sendWaiting();
    }

    void close() {
        closing_ = true;
        takeEvents();  // a link that was full reads on, to hear the peer close
        if (!connected_ || ended_) return end("closed");
        endAfter(kCloseLimit);
        if (sending_.empty()) sendWaiting();
    }

    std::deque<Event> takeEvents() {
        const std::scoped_lock lock(mutex_);
        waitingBytes_ = 0;
        if (std::exchange(isFull_, false))
            asio::post(network(), [self = shared_from_this()] { self->receive(); });
        return std::exchange(events_, {});
    }

    // The worker changes each of these after it has reported the event behind it.
    std::atomic<std::uint16_t> localPort = 0;
    std::atomic<std::size_t> bytesReceived = 0;
    std::atomic<bool> isOver = false;

private:
    void endAfter(seconds limit) {
        limit_.expires_after(limit);
        limit_.async_wait([self = shared_from_this()](std::error_code error) {
            // It may have run out just before it was lifted or moved.
            if (!error && self->limit_.expiry() <= std::chrono::steady_clock::now()) self->end("timed out");
        });
    }

    void onResolved(std::error_code error, const tcp::resolver::results_type& endpoints) {
        if (ended_) return;
        if (error) return end(error.message());
        asio::async_connect(socket_, endpoints,
                            [self = shared_from_this()](std::error_code failure, const tcp::endpoint&) {
                                self->onConnected(failure);
                            });
    }

    void onConnected(std::error_code error) {
        if (ended_) return;
        if (error) return end(error.message());
        limit_.expires_at(std::chrono::steady_clock::time_point::max());
        // Small messages must not wait for more.
        socket_.set_option(tcp::no_delay(true), error);
        endWhenSilent(socket_.native_handle());
        connected_ = true;
        report(Connected{});
        localPort = socket_.local_endpoint(error).port();
        receive();
    }

    void receive() {
        socket_.async_read_some(asio::buffer(block_),
                                [self = shared_from_this()](std::error_code error, std::size_t count) {
                                    self->onReceived(error, count);
                                });
    }

    void onReceived(std::error_code error, std::size_t count) {
        if (ended_) return;
        if (error) return end(error.message());
        frames_.add(std::span(block_).first(count));
        while (auto frame = frames_.next()) report(std::move(*frame));
        if (frames_.hasFailed()) return end("a message of impossible length");
        bytesReceived += count;
        const std::scoped_lock lock(mutex_);
        isFull_ = waitingBytes_ > kMaxWaitingBytes && !closing_;
        if (!isFull_) receive();
    }

    void sendWaiting() {
        sending_ = std::exchange(waiting_, {});
        if (sending_.empty()) return finishSending();
        asio::async_write(socket_, asio::buffer(sending_),
                          [self = shared_from_this()](std::error_code error, std::size_t) {
                              if (self->ended_) return;
                              if (error) return self->end(error.message());
                              self->sendWaiting();
                          });
    }

    // Receiving goes on until the peer closes too: with unread bytes the system would cut the link at once,
    // and our last messages with it.
    void finishSending() {
        std::error_code error;
        if (closing_) socket_.shutdown(tcp::socket::shutdown_send, error);
    }

    void end(std::string reason) {
        if (std::exchange(ended_, true)) return;
        report(Ended{std::move(reason)});
        isOver = true;
        std::error_code error;
        socket_.close(error);
        resolver_.cancel();
        limit_.cancel();
    }

    void report(Event event) {
        if (closing_) return;
        const std::scoped_lock lock(mutex_);
        const auto* frame = std::get_if<Frame>(&event);
        waitingBytes_ += sizeof event + (frame ? frame->fields.size() : 0);
        events_.push_back(std::move(event));
    }

    tcp::resolver resolver_{network()};
    tcp::socket socket_{network()};
    asio::steady_timer limit_{network()};
    bool connected_ = false;
    bool closing_ = false;
    bool ended_ = false;

    std::array<std::byte, 16 * 1024> block_;
    FrameReader frames_;
    std::vector<std::byte> sending_;
    std::vector<std::byte> waiting_;

    std::mutex mutex_;
    std::deque<Event> events_;
    std::size_t waitingBytes_ = 0;
    bool isFull_ = false;
};

Connection::Connection(const std::string& host, std::uint16_t port)
    : link_(std::make_shared<Link>()), port_(port) {
    allConnections().push_back(this);
    asio::post(network(), [link = link_, host, port] { link->connect(host, port); });
}

Connection::~Connection() {
    std::erase(allConnections(), this);
    asio::post(network(), [link = link_] { link->close(); });
}

void Connection::send(std::vector<std::byte> bytes) {
    bytesQueued_ += bytes.size();
    asio::post(network(),
               [link = link_, bytes = std::move(bytes)]() mutable { link->send(std::move(bytes)); });
}

std::deque<Connection::Event> Connection::takeEvents() {
    return link_->takeEvents();
}

std::vector<Connection::Traffic> Connection::openLinks() {
    std::vector<Traffic> links;
    for (const Connection* connection : allConnections()) {
        const Link& link = *connection->link_;
        if (!link.isOver)
            links.push_back(
                {connection->port_, link.localPort, connection->bytesQueued_, link.bytesReceived});
    }
    return links;
}

}  // namespace VLEngine
