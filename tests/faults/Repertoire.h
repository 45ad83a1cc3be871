#pragma once

#include "faults/Specimen.h"
#include "server/Server.h"
#include "vlengine/Connection.h"

#include <functional>

// The messages of a sound server, which a faulty one then spoils.
namespace test {

// A player without a game, who costs no time. He stands in the town and does what the test asks.
class StandIn {
public:
    StandIn(sample::Server& server, const char* account);

    sample::Session& session() const { return *session_; }
    void send(Message message) const;
    // Says that the battle's map has loaded and that he is ready to fight.
    void reportReady() const;

private:
    VLEngine::Connection link_;
    std::shared_ptr<sample::Session> session_;
};

// One option of an NPC's dialogue.
struct Option {
    std::uint32_t mapId;  // where the NPC stands
    sample::Server::EventHandler deed;
    bool isBattle = false;
    bool needsPartner = false;
};

// What two stand-ins find out when they try all that the sample server offers.
struct Rehearsal {
    std::vector<Option> options;
    std::vector<Message> messages;
};
Rehearsal rehearse(const sample::Options& serverOptions);

// Brings the player to the town where the option is offered.
void travelTo(sample::Session& player, const Option& option);

// What the game understands but the sample server never sends, or only passes on from another client.
std::vector<Message> handWrittenMessages();
// Those of them that are read only while a certain window is open.
std::vector<Message> handWrittenWindowContents();

// A widget script for any one of the widgets that are in the scene now.
Message anyWidgetScript(Endurance& chance);

}  // namespace test
