#pragma once

#include "support/Player.h"

#include <functional>
#include <string>
#include <vector>

namespace test {

// A window or a battle, and the shortest way there from a town in which no window is open.
struct Destination {
    std::string name;
    // The path of a widget that is shown once the player is there; empty for a battle.
    std::string widget;
    // Starts the way, and doesn't wait for its end.
    std::function<void(Player&)> setOut;

    bool isReached(Player& player) const;
};

// Every window of the town, also those that nothing in the game opens. A new window belongs here.
const std::vector<Destination>& allWindows();
// Every battle that one player can fight alone.
const std::vector<Destination>& allBattles();

}  // namespace test
