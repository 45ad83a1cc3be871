#pragma once

#include "faults/Collection.h"
#include "server/Server.h"

#include <deque>
#include <optional>
#include <set>

namespace test {

// Stands between the game's connection and its handlers. It passes on what the sample server sends, spoils
// some of that, and adds messages of its own. All the while it watches the game:
//
// - Once a handler has read past the end of a message, nothing in the game may change.
// - No frame may take more than some seconds of processor time, or some hundred megabytes.
//
// After any failure, a crash too, it prints the last messages.
class FaultyLink {
public:
    struct Faults {
        std::size_t spoilsOneIn = 0;  // of the server's own messages; 0 for none
        int extraInAFrame = 0;
        int extraInALoad = 0;  // right behind each message that starts to load a map
        // Whether an extra message may take the player to another map or server.
        bool leadsAway = false;
        std::vector<Kind> kinds{};  // of the extra messages; empty for all
    };

    FaultyLink(sample::Server& server, Collection& collection, Endurance& chance);
    ~FaultyLink();

    // Takes over the messages of a game that has just started.
    void attach();
    void setFaults(const Faults& faults);
    // Delivers these messages unchanged at the next chance: in the next load if that has faults, or else in
    // the next frames.
    void queue(const std::vector<Message>& messages);
    bool hasQueue() const { return !queue_.empty(); }
    // Adds a line to what is printed after a failure.
    void note(std::string line);

    // The kinds of which a handler has read a whole message.
    const std::set<Kind>& understood() const { return understood_; }
    long deliveries() const { return deliveries_; }

private:
    using GameState = std::map<std::string, std::size_t>;

    void deliverForThisFrame();
    void passOn(const Message& message);
    void addExtra();
    Message withOwnAddresses(const Message& message) const;
    Layout deliver(const char* how, const Message& message);
    void noteRead(const VLEngine::FieldBuffer& buffer, VLEngine::FieldBuffer::Step step, std::size_t size);
    void checkMemory();

    sample::Server& server_;
    Collection& collection_;
    Endurance& chance_;
    Faults faults_;
    std::deque<Message> queue_;
    // What the server has sent last, which fits the game's state best.
    std::deque<Specimen> recent_;

    // These belong to the message that is being delivered.
    const Message* delivered_ = nullptr;
    Layout layout_;
    std::optional<GameState> stateAtFailure_;

    std::size_t allocatedBytes_ = 0;
    std::set<Kind> understood_;
    std::set<Kind> halfRead_;  // each is reported once
    long deliveries_ = 0;
};

}  // namespace test
