#pragma once

#include "Protocol/MapKinds.h"
#include "server/Server.h"

// The maps, and how a hero gets from one to another.
namespace sample {

inline const MapInfo kTown{.mapId = 1000100,
                           .fileId = 1001,
                           .kind = MAPTYPE_BATTLE_DISABLE,
                           .name = "桃源镇",
                           .music = 1,
                           .templateId = 1001,
                           .beautyDamageScale = 1000};
constexpr Cell kTownSquare{12, 12};

// Sends the hero's record, on which the client asks to enter its first map.
void sendHero(Session& session);
// Takes the hero off his map and has the client load another one. Battles begin with this.
void changeMap(Session& session, const MapInfo& map);
// Changes to a town and places the hero there.
void enterTown(Session& session, const MapInfo& town = kTown, Cell cell = kTownSquare);

}  // namespace sample
