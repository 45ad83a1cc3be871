#pragma once

#include "Protocol/MapSet.h"

// The families of battle maps that several areas ask for. A list that decides only one thing is built from
// these, beside the code that asks.

constexpr MapSet kHundredBattlesMaps = templates(MAPNEWTYPEID_HUNDRED_BATTLES);
// Copies that are fought alone or shared. The opening battle is not one of them.
constexpr MapSet kCopyMaps = kinds(MAPTYPE_COPYMAP | MAPTYPE_SWORN_COPY) | kHundredBattlesMaps;
constexpr MapSet kChainMaps = kinds(MAPTYPE_THROUGH_MAP | MAPTYPE_YIQIDQFIELD_MAP);
constexpr MapSet kCityGuardMaps = templates(MAPNEWTYPEID_CITY_GUARD);
constexpr MapSet kWorldBossMaps = kinds(MAPTYPE_BOSS_MAP);
constexpr MapSet kCallBossMaps = kinds(MAPTYPE_CALLBOSS_MAP);
// The HUD ranks the players by their share of the damage here.
constexpr MapSet kDamageShareMaps = kCallBossMaps | kCityGuardMaps;

// The arena AI runs both players.
constexpr MapSet kArenaMaps = kinds(MAPTYPE_ARENA | MAPTYPE_YANWUFIELD_MAP) | templates(MAPNEWTYPEID_SNATCH) |
                              templates(MAPNEWTYPEID_LOOT);
constexpr MapSet kEscortOrTreasureMaps =
    kinds(MAPTYPE_ESCORT_MAP | MAPTYPE_ESCORT_MAP_1 | MAPTYPE_MIBAO_BATTLE_MAP);
// The hero is steered by hand, and a script or the arena AI runs his opponent.
constexpr MapSet kAiDuelMaps =
    kEscortOrTreasureMaps | kinds(MAPTYPE_DUEL | MAPTYPE_INNER_DEMON_MAP | MAPTYPE_SCRIPTED_DUEL);
// No other client replays what the fighters do here.
constexpr MapSet kUnsharedMaps = kArenaMaps | kEscortOrTreasureMaps |
                                 kinds(MAPTYPE_THROUGH_MAP | MAPTYPE_DUEL | MAPTYPE_SINGLE_TREE_MAP |
                                       MAPTYPE_FATTY_MAP | MAPTYPE_INNER_DEMON_MAP | MAPTYPE_BOSS_MAP);

constexpr MapSet kLiveDuelMaps =
    kinds(MAPTYPE_LIVE_DUEL) | templates(MAPNEWTYPEID_TOURNAMENT) | templates(MAPNEWTYPEID_PEAK_DUEL);
// One player against another, both steered by hand.
constexpr MapSet kHandDuelMaps =
    kLiveDuelMaps | kinds(MAPTYPE_REHEARSE_MAP | MAPTYPE_PVP_WAR_MAP | MAPTYPE_SYN_CAMPAIGN_WAR);
constexpr MapSet k3v3Maps = kinds(MAPTYPE_TEAM_3V3);
constexpr MapSet kCampWarMaps = kinds(MAPTYPE_CAMP_WAR);
constexpr MapSet kHandPvpMaps = kHandDuelMaps | k3v3Maps;
// The server lets all clients begin together.
constexpr MapSet kSynchronisedMaps = kHandDuelMaps | kCampWarMaps;

constexpr MapSet kPetScuffleMaps = templates(MAPNEWTYPEID_PET_SCUFFLE);
constexpr MapSet kPetBoutMaps = templates(MAPNEWTYPEID_PET_BOUTS);
constexpr MapSet kPetSinglesMaps = templates(MAPNEWTYPEID_PET_SINGLES);
constexpr MapSet kPetPvpMaps = kPetScuffleMaps | kPetBoutMaps;

// What the player must do within the time limit of a chain's map; the server calls it the through type.
constexpr int kThroughKill = 2;
constexpr int kThroughSurvive = 3;
