#pragma once

#include "Protocol/ActionCodes.h"
#include "server/Session.h"

#include <fmt/format.h>

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace sample {

struct Options {
    std::string sampleFolder{};  // where the build has put the sample's resources and packages
    bool offersUpdate = false;   // the update server has a package
    bool isInTest = false;       // nothing is slowed down for a player to watch
    std::size_t partySize = 2;   // how many players it takes for a shared copy, a duel and a war of camps
};

// What happens to a player, for every area that wants to hear of it.
enum class Event {
    FirstTown,   // the first map of a login has loaded: the time to send items, partners and the like
    MapEntered,  // the client has taken its place in a town
    MapLeft,     // hero().map still is the old one; also before Disconnected
    Disconnected,
};

// Update, account and game server in one, on one thread. Its time passes only in advance(), so that a test
// can keep it in step with its clients. Each area registers its handlers from a source of its own:
//
//     const Area kItems([](Server& server) {
//         server.on(ITEMACT_DROP, dropItem);
//         server.on(Event::FirstTown, sendItems);
//     });
class Server : public AreaStates {
public:
    using Handler = std::function<void(Session&, Message&)>;
    using ActionHandler = std::function<void(Session&, const __SRV_ACTION_INFO__&)>;
    using EventHandler = std::function<void(Session&)>;

    explicit Server(Options options);

    // A later handler for the same message takes the earlier one's place, which lets tests answer otherwise.

    // For the messages of the way in, which need no hero.
    void on(Service service, MessageId id, Handler handler);
    // For the messages of players. A handler for the sub-command goes first; the 16-bit sub-command has been
    // read when it runs.
    void on(MessageId id, Handler handler);
    void on(MessageId id, std::uint16_t subCommand, Handler handler);
    void on(SubCommand auto command, Handler handler) {
        static_assert(sizeof command == sizeof(std::uint16_t));
        on(messageOf(command), static_cast<std::uint16_t>(command), std::move(handler));
    }
    // For the few messages whose sub-command is one byte.
    void onByte(MessageId id, std::uint8_t subCommand, Handler handler);
    void on(ActionCode action, ActionHandler handler) { actionHandlers_[action] = std::move(handler); }
    // Events have any number of handlers.
    void on(Event event, EventHandler handler) { eventHandlers_.emplace(event, std::move(handler)); }
    void raise(Event event, Session& session);

    // Accepts clients and handles what they have sent. With nothing to do, it waits up to the timeout.
    void poll(int timeoutMs = 0);
    // Handles a message as if the session's client had sent it.
    void dispatch(Session& session, Message& message);
    // Lets time pass, and runs the tasks that have become due.
    void advance(double seconds);
    void after(double seconds, std::function<void()> task) {
        tasks_.emplace(now_ + seconds, std::move(task));
    }
    double now() const { return now_; }

    const Options& options() const { return options_; }
    Accounts& accounts() { return accounts_; }
    Listener& listener(Service service) { return listeners_.at(static_cast<std::size_t>(service)); }
    std::uint16_t port(Service service) { return listener(service).port(); }
    bool listensOn(std::uint16_t port) const;
    // The content of a "newSrv.ini" that leads a client here.
    std::string clientSettings();

    const std::vector<std::shared_ptr<Session>>& sessions() const { return sessions_; }
    std::vector<Session*> players() const;
    std::vector<Session*> playersOn(std::uint32_t mapId) const;
    // Null while nobody plays this hero.
    Session* player(std::uint32_t heroId) const;
    // To the other players on the sender's map.
    void sendToOthers(const Session& sender, const Message& message) const;

    // Reports one thing that has happened, such as "Arin entered map 1001".
    template <class... Values>
    void log(fmt::format_string<Values...> format, Values&&... values) {
        if (onLog) onLog(fmt::format(format, std::forward<Values>(values)...));
    }

    // For whoever runs the server.
    std::function<void(const std::string& line)> onLog;
    std::function<void(Session&, const Message&)> onReceived;
    std::function<void(Session&, const Message&)> onSent;

private:
    void acceptClients();
    void serve(Session& session);
    void dispatchToPlayerHandler(Session& session, Message& message);
    void dropClosedSessions();

    Options options_;
    Accounts accounts_;
    std::array<Listener, 3> listeners_;
    std::vector<std::shared_ptr<Session>> sessions_;

    std::map<std::pair<Service, int>, Handler> entryHandlers_;
    std::map<int, Handler> messageHandlers_;
    std::map<std::pair<int, int>, Handler> subCommandHandlers_;
    std::map<std::pair<int, int>, Handler> byteCommandHandlers_;
    std::map<int, ActionHandler> actionHandlers_;
    std::multimap<Event, EventHandler> eventHandlers_;

    std::multimap<double, std::function<void()>> tasks_;
    double now_ = 0;
};

// Has its function called for each new server.
struct Area {
    explicit Area(void (*setUp)(Server&));
};

}  // namespace sample
