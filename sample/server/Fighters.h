#pragma once

#include "Protocol/AiRecords.h"
#include "Protocol/FighterRecords.h"
#include "Protocol/RoleIds.h"
#include "server/Accounts.h"

// The sample's fighters, from which each battle puts its lineup together.
namespace sample {

using Fighter = __stPlayFighterInfo__;
using MonsterType = __ST_MONSTERTYPEINFO__;

// The row in the middle of the battle maps' ground.
constexpr std::uint16_t kMiddleRow = 17;

// Where the fighter at this place of a party stands, when the first one stands in the given cell.
Cell cellInParty(Cell first, std::size_t place);
constexpr std::uint32_t kFirstMonsterId = kMonsterIds.first;
constexpr std::uint32_t kFirstAidId = kAidIds.first;
constexpr std::uint32_t kFirstPetId = 1'000'000'001;
constexpr int kPlayerMana = 200;

// A player with the skills of his look. He fights alone and runs the AI, until the caller says otherwise.
Fighter playerFighter(std::uint32_t id, std::string_view name, std::uint32_t look, Cell cell,
                      std::uint8_t camp = kCamp1);
Fighter heroFighter(const Character& hero, Cell cell, std::uint8_t camp = kCamp1);
// Stands behind its owner.
Fighter petOf(const Fighter& owner, std::uint32_t id);
// Gives the owner the general's form, and returns the aid's own record.
Fighter giveAid(Fighter& owner, std::uint32_t aidId);
// Every six seconds, camp 1's companion freezes the enemy, and camp 2's raises her owner's attack.
void giveCompanion(Fighter& player);

MonsterType wolf();
MonsterType bandit();
// A boss, of the copy's boss type.
MonsterType chieftain();
// The rules of all these monsters, of pets and of aids.
std::vector<__U_MONSTER_AI__> monsterAis();
// Rules for auto-fight and for the arena, which use the slot skills of this look.
__U_ARENA_AI__ playerAi(std::uint32_t id, std::uint32_t look);

}  // namespace sample
