#pragma once

#include "Protocol/MapKinds.h"
#include "Protocol/UserAttribute.h"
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
inline const MapInfo kFerry{.mapId = 1000200,
                            .fileId = 1004,
                            .kind = MAPTYPE_BATTLE_DISABLE,
                            .name = "远山渡",
                            .music = 1,
                            .templateId = 1004,
                            .beautyDamageScale = 1000};

// The frame files of the one mount and the one pair of wings.
constexpr std::int32_t kMount = 6001;
constexpr std::uint32_t kWings = 6101;

// Sends the hero's record, on which the client asks to enter its first map.
void sendHero(Session& session);
// Takes the hero off his map and has the client load another one. Battles begin with this.
void changeMap(Session& session, const MapInfo& map);
// Changes to a town and places the hero there.
void enterTown(Session& session, const MapInfo& town, Cell cell);
// The same, to the place in the square that is this hero's own.
void enterTown(Session& session, const MapInfo& town = kTown);
// Puts the hero on his horse, or takes him off it.
void rideHorse(Session& session, bool rides);
// Tells the hero's client, and the others on his map, that a number of his record has changed.
void announceAttribute(Session& session, UserAttribute attribute, std::uint32_t value);

}  // namespace sample
