/*
 * Runs the sample server and the clients in lockstep and judges their logs at the end. The
 * constructor hooks into the server to record its log and each message received. A frame advances
 * the server, waits until both ends of every link have counted the same bytes, and only then runs
 * the players. TearDown searches the collected logs for complaints, which fail the test unless
 * they are tolerated.
 */
#include "support/Journey.h"

#include "Protocol/SentMessages.h"
#include "support/BuildPaths.h"
#include "support/Device.h"
#include "support/Stage.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <iostream>
#include <sstream>
#include <stdexcept>

namespace test {

namespace {

constexpr const char* kComplaints[] = {"missing image:",      "missing animation:", "missing layout:",
                                       "missing text:",       "stack traceback:",   "was cut short",
                                       "SentMessages.h lacks"};

sample::Options inTest(sample::Options options) {
    options.sampleFolder = std::string(buildFolder) + "/sample";
    options.isInTest = true;
    return options;
}

}  // namespace

Journey::Journey(sample::Options options)
    : server(inTest(std::move(options))), player(*this, "sample", false) {
    server.onLog = [this](const std::string& line) { serverLog_.append(line) += '\n'; };
    server.onReceived = [this](sample::Session&, const sample::Message& message) {
        // Kept as a copy with its read position untouched, which sent() relies on.
        sent_.push_back(message);
        // The server itself names the message that answers its question, and the sample's server names this
        // one.
        const auto id = static_cast<MessageId>(message.getId());
        if (id != _MSG_GENERAL && !isSentByLibrary(id))
            server.log("Protocol/SentMessages.h lacks message {}", message.getId());
    };
}

void Journey::TearDown() {
    // The logs are gathered before others_ is cleared, as they go with the players. Complaints are
    // reported before HasFailure() is asked, so that they too bring out the full logs.
    std::string log = serverLog_ + player.log();
    for (Player& other : others_) log += other.log();
    reportComplaints(log);
    if (HasFailure()) std::cout << "The logs of server and clients:\n" << log;
    others_.clear();
    player.quit();
}

void Journey::reportComplaints(const std::string& log) const {
    std::istringstream lines(log);
    std::string complaints;
    std::string previous;
    // For "a.lua:3: oops" followed by "stack traceback:", the entry is both lines joined, so
    // tolerating "oops" silences the traceback as well.
    for (std::string line; std::getline(lines, line); previous = line) {
        // A script's error stands in the line before its traceback.
        const std::string entry = line.starts_with("stack traceback:") ? previous + " " + line : line;
        const auto isInEntry = [&](std::string_view part) { return entry.find(part) != std::string::npos; };
        if (std::ranges::any_of(kComplaints, isInEntry) && std::ranges::none_of(tolerated_, isInEntry))
            complaints.append(entry) += '\n';
    }
    if (!complaints.empty()) ADD_FAILURE() << complaints;
}

Player& Journey::other(std::size_t place) {
    constexpr std::array kAccounts = {"second", "third", "fourth", "fifth", "sixth"};
    constexpr std::uint32_t kLook = 111010;
    sample::Accounts& accounts = server.accounts();
    // Players are made in order up to the one asked for: other(2) also creates places 0 and 1. A
    // place above 4 makes at() throw. The deque keeps references given out earlier valid while it
    // grows.
    while (others_.size() <= place) {
        const char* account = kAccounts.at(others_.size());
        // The server has the second account from the start.
        if (!accounts.find(account))
            sample::Accounts::addHero(accounts.add(account, account), account, kLook, 1);
        others_.emplace_back(*this, account, true);
    }
    return others_[place];
}

std::vector<Player*> Journey::runningPlayers() {
    std::vector<Player*> players;
    if (player.isRunning()) players.push_back(&player);
    for (Player& other : others_)
        if (other.isRunning()) players.push_back(&other);
    return players;
}

void Journey::runFrame() {
    // What the server sends here reaches the players in this same frame; what they send in answer
    // is settled in the next.
    server.advance(Stage::kFrameSeconds);
    settleNetwork();
    for (Player* each : runningPlayers()) each->runFrame();
}

void Journey::runSlowFrame(int length) {
    Device::current().stretchNextFrame(length);
    // The server gets the extra time here and the last frame in runFrame(): for a length of 5,
    // four frames and then one.
    server.advance(Stage::kFrameSeconds * static_cast<float>(length - 1));
    runFrame();
}

void Journey::wait(float seconds) {
    // Rounds to the nearest number of frames, so half a frame or more counts as one.
    for (long frames = std::lround(seconds / Stage::kFrameSeconds); frames > 0; --frames) runFrame();
}

void Journey::settleNetwork() {
    // The limit is for a link that hangs, not for a busy machine.
    const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    for (server.poll(); !isNetworkSettled(); server.poll(1))
        if (std::chrono::steady_clock::now() > limit)
            throw std::runtime_error("The network does not settle.");
}

// Each open link of a client has its session and the other way round, and both have counted the same bytes.
bool Journey::isNetworkSettled() {
    // Counts the matched links. Comparing this with the number of sessions at the end finds
    // sessions whose client has gone: two links and three sessions are not settled.
    std::size_t count = 0;
    for (Player* each : runningPlayers()) {
        for (const VLEngine::Connection::Traffic& link : each->links()) {
            if (!server.listensOn(link.serverPort)) continue;
            // The client's local port identifies its session. Bytes are compared in both
            // directions, so data still on its way in either keeps the network unsettled.
            const auto isInStep = [&](const std::shared_ptr<sample::Session>& session) {
                const sample::Socket& socket = session->socket();
                return socket.peerPort() == link.localPort && socket.bytesReceived() == link.bytesQueued &&
                       socket.bytesSent() == link.bytesReceived;
            };
            if (std::ranges::none_of(server.sessions(), isInStep)) return false;
            ++count;
        }
    }
    return count == server.sessions().size();
}

std::vector<sample::Message> Journey::sent(MessageId id) const {
    std::vector<sample::Message> found = sent_;
    std::erase_if(found, [&](const sample::Message& message) { return message.getId() != id; });
    return found;
}

std::vector<sample::Message> Journey::sent(MessageId id, std::uint16_t subCommand) const {
    std::vector<sample::Message> found;
    // The messages are copies, so reading the sub-command leaves sent_ as it was. The results
    // continue with the field after it. A message too short for a sub-command is left out.
    for (sample::Message& message : sent(id))
        if (message.readUShort() == subCommand && !message.hasFailed()) found.push_back(message);
    return found;
}

}  // namespace test
