#pragma once

#include "server/Server.h"
#include "support/Player.h"

#include <gmock/gmock.h>

#include <deque>
#include <string>
#include <vector>

namespace test {

// A test that plays the whole game against the sample server, over real sockets:
//
//     using Town = test::Journey;
//     TEST_F(Town, TheStewardAnswers) {
//         player.logIn();
//         player.talkTo("管家");
//         EXPECT_TRUE(player.sees("客官有何吩咐？"));
//     }
//
// Time passes only in frames, for the server and all players together, and before each frame everything that
// was sent has arrived. So a journey gives the same result on a busy machine.
//
// It fails by itself on a missing file or text, a script error, and a message that was cut short.
class Journey : public testing::Test {
public:
    void runFrame();
    // Lets the time of several frames pass in one, for the first player. Drawing is most of what a frame
    // costs with the sanitizers.
    void runSlowFrame(int length);
    void wait(float seconds);

    // The other players, whose games run in processes of their own. The first is Bob; the heroes of the rest
    // are named after their accounts: "third", "fourth", "fifth" and "sixth".
    Player& other(std::size_t place = 0);

    // What clients have sent with this id since forgetSent(). With a sub-command, that has been read.
    std::vector<sample::Message> sent(MessageId id) const;
    std::vector<sample::Message> sent(MessageId id, std::uint16_t subCommand) const;
    std::vector<sample::Message> sent(SubCommand auto command) const {
        return sent(messageOf(command), static_cast<std::uint16_t>(command));
    }
    void forgetSent() { sent_.clear(); }
    bool serverSaid(const std::string& text) const { return serverLog_.find(text) != std::string::npos; }

    // Lines of the log that contain this text don't fail the test: it provokes them.
    void tolerate(std::string text) { tolerated_.push_back(std::move(text)); }

    sample::Server server;
    Player player;

protected:
    explicit Journey(sample::Options options = {});
    void TearDown() override;

private:
    std::vector<Player*> runningPlayers();
    void settleNetwork();
    bool isNetworkSettled();
    void reportComplaints(const std::string& log) const;

    std::deque<Player> others_;
    std::vector<sample::Message> sent_;
    std::string serverLog_;
    std::vector<std::string> tolerated_;
};

}  // namespace test
