/*
 * Runs the three services in one loop that its owner drives. poll() accepts links, cuts what they
 * have sent into messages, passes each to a registered handler and then drops closed sessions.
 * advance() is the only place where the clock moves; it runs due tasks and sends frames that have
 * waited long enough. The areas collected before the program starts fill in the handlers when a
 * Server is constructed.
 */
#include "server/Server.h"

#include <poll.h>

#include <algorithm>

namespace sample {

namespace {

constexpr Service kServices[] = {Service::Update, Service::Account, Service::Game};

// Made on first use, since the areas register before the program starts.
std::vector<void (*)(Server&)>& areas() {
    static std::vector<void (*)(Server&)> all;
    return all;
}

// Calls a copy, since a handler may register another in its own place. Returns false without a handler.
bool call(const auto& handlers, const auto& key, Session& session, auto& message) {
    const auto found = handlers.find(key);
    if (found == handlers.end()) return false;
    const auto handler = found->second;
    handler(session, message);
    return true;
}

}  // namespace

Area::Area(void (*setUp)(Server&)) {
    areas().push_back(setUp);
}

Server::Server(Options options) : options_(std::move(options)) {
    // Runs once for every new server, after its members exist. The order between source files
    // isn't fixed, so one area can't count on another having been set up.
    for (const auto setUp : areas()) setUp(*this);
}

void Server::on(Service service, MessageId id, Handler handler) {
    entryHandlers_[{service, id}] = std::move(handler);
}

void Server::on(MessageId id, Handler handler) {
    messageHandlers_[id] = std::move(handler);
}

void Server::on(MessageId id, std::uint16_t subCommand, Handler handler) {
    subCommandHandlers_[{id, subCommand}] = std::move(handler);
}

void Server::onByte(MessageId id, std::uint8_t subCommand, Handler handler) {
    byteCommandHandlers_[{id, subCommand}] = std::move(handler);
}

void Server::raise(Event event, Session& session) {
    // Handlers run in the order of their registration. One that is added for the same event
    // meanwhile still gets its turn, since it goes in before the end of the range.
    for (auto [entry, end] = eventHandlers_.equal_range(event); entry != end; ++entry) entry->second(session);
}

void Server::poll(int timeoutMs) {
    // Only shortens the wait: the result isn't looked at, and every listener and session is tried
    // afterwards.
    std::vector<pollfd> watched;
    for (const Listener& listener : listeners_) watched.push_back({listener.descriptor(), POLLIN, 0});
    for (const auto& session : sessions_) watched.push_back({session->socket().descriptor(), POLLIN, 0});
    ::poll(watched.data(), watched.size(), timeoutMs);

    // Comes before serving, so that a new client's first messages can be handled in the same
    // round.
    acceptClients();
    // Handlers must not add or remove sessions during this loop. A closed one stays in the list
    // until dropClosedSessions().
    for (const auto& session : sessions_) serve(*session);
    dropClosedSessions();
}

void Server::acceptClients() {
    for (const Service service : kServices)
        while (const auto link = listener(service).accept())
            sessions_.push_back(std::make_shared<Session>(*this, service, *link));
}

void Server::serve(Session& session) {
    session.socket().transfer();
    while (auto frame = session.socket().nextFrame()) {
        Message message(frame->id, std::move(frame->fields));
        if (onReceived) onReceived(session, message);
        dispatch(session, message);
        if (message.hasFailed()) log("The client's message {} was cut short", message.getId());
    }
}

void Server::dispatch(Session& session, Message& message) {
    // A handler for this service and message takes it even when a hero is playing, and the player
    // handlers then don't see it.
    if (call(entryHandlers_, std::pair(session.service(), message.getId()), session, message)) return;
    if (session.isPlaying()) dispatchToPlayerHandler(session, message);
}

// Tries the narrowest handler first: action or 16-bit sub-command, then one-byte sub-command, then
// the whole message. A message that none of them takes is dropped without a word.
void Server::dispatchToPlayerHandler(Session& session, Message& message) {
    const int id = message.getId();
    if (id == _MSG_ACTION) {
        const auto action = readRecord<__SRV_ACTION_INFO__>(message);
        if (action && call(actionHandlers_, int{action->usAction}, session, *action)) return;
    } else if (call(subCommandHandlers_, std::pair(id, int{message.readUShort()}), session, message)) {
        return;
    }
    // Each try has moved the reading position. Without going back, the one-byte sub-command would
    // be read from behind the 16-bit one.
    message.setPosition(0);
    if (call(byteCommandHandlers_, std::pair(id, int{message.readByte()}), session, message)) return;
    // The general handler reads the message from its very start, sub-command included.
    message.setPosition(0);
    call(messageHandlers_, id, session, message);
}

void Server::dropClosedSessions() {
    const auto isOpen = [](const auto& session) { return session->socket().isOpen(); };
    const auto closed = std::stable_partition(sessions_.begin(), sessions_.end(), isOpen);
    // These copies keep the sessions alive for the events below, although the list no longer holds
    // them.
    const std::vector ended(closed, sessions_.end());
    sessions_.erase(closed, sessions_.end());
    for (const auto& session : ended) {
        // A link without a hero ends without events.
        if (!session->isPlaying()) continue;
        log("{} left the game", session->hero().name());
        raise(Event::MapLeft, *session);
        raise(Event::Disconnected, *session);
    }
}

void Server::advance(double seconds) {
    // The clock jumps to the end of the step before any task runs. With now_ at 10, advance(5)
    // runs a task due at 12 while now() gives 15, and a task that it adds for 3 seconds later is
    // due at 18. Each task leaves the map before it runs, so it may add others.
    now_ += seconds;
    while (!tasks_.empty() && tasks_.begin()->first <= now_) tasks_.extract(tasks_.begin()).mapped()();
    for (const auto& session : sessions_) session->sendDelayed();
}

bool Server::listensOn(std::uint16_t port) const {
    return std::ranges::count(listeners_, port, &Listener::port) > 0;
}

std::string Server::clientSettings() {
    return fmt::format(R"("VorUpdateServerIP" = "127.0.0.1"
"VorUpdateIP" = "{}"
"VorLanAddr" = "127.0.0.1"
"VorLanPort" = "{}"
)",
                       port(Service::Update), port(Service::Account));
}

std::vector<Session*> Server::players() const {
    std::vector<Session*> playing;
    for (const auto& session : sessions_)
        if (session->isPlaying() && session->socket().isOpen()) playing.push_back(session.get());
    return playing;
}

std::vector<Session*> Server::playersOn(std::uint32_t mapId) const {
    std::vector<Session*> playing = players();
    std::erase_if(playing, [&](const Session* session) { return session->hero().map.mapId != mapId; });
    return playing;
}

Session* Server::player(std::uint32_t heroId) const {
    for (Session* session : players())
        if (session->hero().id() == heroId) return session;
    return nullptr;
}

// Reads only the sender's hero, so it also works for a sender whose link has closed, as during
// Event::MapLeft.
void Server::sendToOthers(const Session& sender, const Message& message) const {
    for (Session* other : playersOn(sender.hero().map.mapId))
        if (other != &sender) other->send(message);
}

}  // namespace sample
