#pragma once

#include "Protocol/Fields.h"
#include "server/Accounts.h"
#include "server/Socket.h"

#include <deque>
#include <functional>
#include <memory>

namespace sample {

class Server;
using Message = VLEngine::VLDataTransStream;

// The three servers that a client talks to, each on a port of its own.
enum class Service { Update, Account, Game };

// One client's link to one of the three servers. What areas keep in it ends with the link.
class Session : public AreaStates, public std::enable_shared_from_this<Session> {
public:
    Session(Server& server, Service service, Listener::Accepted link)
        : server_(server), service_(service), socket_(link.descriptor, link.peerPort) {}

    void send(const Message& message);
    // The client receives everything this much later and in the same order, as over a slow link.
    void setDelay(double seconds) { delay_ = seconds; }
    // Sends what has waited for long enough. The server calls it while its time passes.
    void sendDelayed();
    void close() { socket_.close(); }
    // Runs the task later, unless the session has ended by then.
    void after(double seconds, std::function<void(Session&)> task);

    Server& server() const { return server_; }
    Service service() const { return service_; }
    Socket& socket() { return socket_; }

    // Null until the game server has accepted the client's key.
    Account* account() const { return account_; }
    void setAccount(Account& account) { account_ = &account; }
    // Whether a hero plays on this link. The handlers of Server::on() run only then.
    bool isPlaying() const { return account_ && account_->hero; }
    Character& hero() const { return *account_->hero; }

private:
    struct DelayedFrame {
        double time;  // of send()
        std::vector<std::byte> bytes;
    };

    Server& server_;
    Service service_;
    Socket socket_;
    std::deque<DelayedFrame> delayed_;
    double delay_ = 0;
    Account* account_ = nullptr;
};

}  // namespace sample
