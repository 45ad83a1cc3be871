#pragma once

#include "engine/Ref.h"

#include <cstdint>
#include <vector>

class BattleHeroFace;
class NBManager;
class NBRole;

// The short ways into the running battle. Each gives null when there is none.
NBManager* battleManager();
BattleHeroFace* battleHud();
NBRole* heroFighter();
NBRole* fighterById(unsigned id);

// False without a battle, and while its controller holds the fighters still.
bool isFightRunning();
// The hero's fighter id.
unsigned heroId();
// The id that reports give for the current map.
unsigned currentMapId();
// Converts a coordinate of the map to the pixels that reports carry.
std::uint16_t scaledForWire(float mapPoints);
// The fighters on the map, in its order. The list stays valid whatever happens to them during a loop.
std::vector<engine::Ref<NBRole>> battleRoles();
// Starts or restarts the timers of companions, buffs, their triggers and reports, and talents.
void startBuffAndTalentTimers();
// Forgets all that a battle has left behind, apart from its fighters, who leave with their map.
void clearBattle();

// Scripts call the rest under the same names.

// Starts the count-down, or with 1 and more the fight at once, and restarts the ticks of buffs and talents.
void beginBattle(int skipCountDown);
// Scripts call it; a battle ends by its kills or by the server.
inline void endBattle() {}
// False makes the fighters wait after the next block has opened, until it is called with true.
void beginBossBattle(bool started);
// Makes the hero cast the show skill of his profession.
void RolerunSkill();
// The hero's x; 0 without his fighter.
float RolePosition();
