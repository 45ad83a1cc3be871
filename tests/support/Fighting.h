#pragma once

#include "support/Player.h"

#include <map>
#include <set>

// What a player does and sees in a battle.
namespace test {

// The controller's widgets, as Player finds them.
inline constexpr const char* kJoystick = "256-2020-2013";
inline constexpr const char* kAttackButton = "256-2011";
inline constexpr const char* kStartWindow = "256-2013";
inline constexpr const char* kGoSign = "256-2014";
inline constexpr const char* kWinBanner = "256-2016";
inline constexpr const char* kLostWindow = "256-2017";
inline constexpr const char* kAutoFightButton = "256-2018-1008";

// Chooses a battle in the captain's dialogue.
void askForBattle(Player& player, std::initializer_list<std::string> options);
// Waits until the count-down is over and the fighters act.
void waitForFight(Player& player);
void waitForTown(Player& player);

// Pushes the joystick in a direction of the screen for a while.
void steer(Player& player, engine::Point direction, float seconds);
// Walks up to the target, or without one to the nearest enemy, and strikes at it until the condition holds.
// The test fails when it doesn't in time.
void fightUntil(Player& player, const std::string& what, const std::function<bool()>& condition,
                float seconds = 90, unsigned target = 0);

// The life of each living fighter on this player's map, by id.
std::map<unsigned, unsigned> livesSeenBy(Player& player);
// In map pixels; (0, 0) for a fighter that is not there.
engine::Point placeSeenBy(Player& player, unsigned fighter);
int blockOf(Player& player);
bool leadsBattle(Player& player);

// Expects two clients of one battle to show the same fighters, lives, camps, forms, block and bout, once the
// reports that are under way have arrived.
void expectSameBattle(Player& one, Player& other);
// Watches both for a while, and expects no buff to differ for longer than the time between two reports.
// Returns all that were seen, each as "fighter kind key".
std::set<std::string> expectSameBuffs(Player& one, Player& other, float seconds);

}  // namespace test
