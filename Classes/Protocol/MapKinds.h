#pragma once

#include "Protocol/IdRange.h"

#include <cstdint>

// A map's kind is a word of these bits. Code asks for them through a MapSet.
// tolua_begin
enum MapKind : std::uint32_t {
    MAPTYPE_BATTLE_DISABLE = 1U << 4,     // a town
    MAPTYPE_CALLBOSS_MAP = 1U << 11,      // a summoned boss
    MAPTYPE_NEWBIE_COPY = 1U << 12,       // the opening battle
    MAPTYPE_INNER_DEMON_MAP = 1U << 13,   // a duel against the arena AI
    MAPTYPE_FATTY_MAP = 1U << 14,         // monsters against the clock
    MAPTYPE_REHEARSE_MAP = 1U << 15,      // a practice duel by hand
    MAPTYPE_BOSS_MAP = 1U << 17,          // the world boss
    MAPTYPE_TRIBE_BOSS_MAP = 1U << 18,    // a tribe's boss
    MAPTYPE_MINI_BOSS_MAP = 1U << 19,     // a small boss
    MAPTYPE_SINGLE_TREE_MAP = 1U << 20,   // a boss whose AI runs on every client
    MAPTYPE_COPYMAP = 1U << 21,           // a copy, alone or shared
    MAPTYPE_PVP_WAR_MAP = 1U << 22,       // a war duel by hand
    MAPTYPE_MIBAO_BATTLE_MAP = 1U << 23,  // a duel that a script runs
    MAPTYPE_DUEL = 1U << 24,              // a duel that the temple script runs
    MAPTYPE_ARENA = 1U << 25,             // the AI runs both sides
    MAPTYPE_SYN_CAMPAIGN_WAR = 1U << 26,  // a guild war duel by hand
    MAPTYPE_THROUGH_MAP = 1U << 27,       // a chain of maps
    MAPTYPE_ESCORT_MAP = 1U << 28,        // a duel that a script runs
    MAPTYPE_ESCORT_MAP_1 = 1U << 29,      // a duel that a script runs
    MAPTYPE_YANWUFIELD_MAP = 1U << 30,    // the AI runs both sides
    MAPTYPE_YIQIDQFIELD_MAP = 1U << 31,   // a chain of maps
    // tolua_end

    // Scripts have no names for the rest.
    MAPTYPE_TEAM_3V3 = 1U << 0,        // three against three, in bouts
    MAPTYPE_SWORN_COPY = 1U << 1,      // a copy for sworn friends
    MAPTYPE_CAMP_WAR = 1U << 3,        // two camps with buildings
    MAPTYPE_LIVE_DUEL = 7U << 7,       // two players by hand; the three bits are always tested together
    MAPTYPE_SCRIPTED_DUEL = 1U << 10,  // a duel that a script runs on every client
};                                     // tolua_export

// Maps that are told apart by their template id.
// tolua_begin
enum MapTemplate : std::uint32_t {
    MAPNEWTYPEID_SNATCH = 9000900,  // like the arena
    MAPNEWTYPEID_LOOT = 9001000,    // like the arena
    // tolua_end
    MAPNEWTYPEID_NO_DEFEAT_HINT = 2'300'000,  // no advice after a loss
    MAPNEWTYPEID_CITY_GUARD_LAST = 9'310'000,
    MAPNEWTYPEID_TOURNAMENT = 10'100'100,  // a duel by hand, without banner
};                                         // tolua_export

// A boss with relief troops.
constexpr IdRange MAPNEWTYPEID_CITY_GUARD{9'300'300, MAPNEWTYPEID_CITY_GUARD_LAST};
// All pets fight at once.
constexpr IdRange MAPNEWTYPEID_PET_SCUFFLE[] = {{10'000'101, 10'000'102}, {10'000'201, 10'000'202}};
// Pets fight in waves; in the singles, a wave is one pet.
constexpr IdRange MAPNEWTYPEID_PET_BOUTS[] = {{10'000'103, 10'000'107}, {10'000'203, 10'000'207}};
constexpr IdRange MAPNEWTYPEID_PET_SINGLES[] = {{10'000'103, 10'000'104}, {10'000'203, 10'000'204}};
// Duels by hand, without banner.
constexpr IdRange MAPNEWTYPEID_PEAK_DUEL{10'200'100, 10'200'300};
// A copy that is left by _MSG_HUNDRED_BATTLES.
constexpr IdRange MAPNEWTYPEID_HUNDRED_BATTLES{100'000'100, 100'999'999};

// Towns that are told apart by their map id. Each sets a flag of GameCommonMsgRecive.
constexpr IdRange MAPID_PVP_LOBBY{1'080'500, 1'080'599};
constexpr std::uint32_t MAPID_CROSS_SERVER_DRILL = 2'205'000;
constexpr std::uint32_t MAPID_PEAK_LOBBY = 10'200'400;
constexpr IdRange MAPID_3V3_LOBBY{2'202'100, 2'202'199};
constexpr IdRange MAPID_TRIBE_WAR_LOBBIES[] = {{2'200'300, 2'201'099}, MAPID_3V3_LOBBY};

// Copies by the id that scripts set, which getCurMapID() gives.
constexpr std::uint32_t COPYID_AUTO_FIGHT_GUIDE = 20'220'011;
constexpr IdRange COPYID_STORY{20'110'001, 20'110'009};
