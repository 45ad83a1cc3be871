/*
 * Moves heroes between maps in two steps. A change of map raises the leaving event, records the
 * new map and sends it to the client; entering a town adds the message that places the hero. The
 * arrival events wait until the client confirms that it has entered. The per-session visit state
 * links the two steps and tells first times from later ones.
 */
#include "server/Town.h"

#include "Protocol/UserInfoCommands.h"

namespace sample {

namespace {

struct Visit {
    bool hasMap = false;
    bool isArriving = false;
    bool hasSeenTown = false;
};

void confirmArrival(Session& session, const __SRV_ACTION_INFO__&) {
    // Taking the flag down while reading it makes each change of map count once: a repeated or
    // unasked confirmation raises nothing.
    if (!std::exchange(session.state<Visit>().isArriving, false)) return;
    Server& server = session.server();
    server.raise(Event::MapEntered, session);
    // Comes after MapEntered, and only on the session's first confirmed arrival.
    if (!std::exchange(session.state<Visit>().hasSeenTown, true)) server.raise(Event::FirstTown, session);
}

const Area kTownArea([](Server& server) {
    server.on(actionEnterMap, [](Session& session, const __SRV_ACTION_INFO__&) { enterTown(session); });
    server.on(actionEnterMapOK, confirmArrival);
});

}  // namespace

void sendHero(Session& session) {
    session.send(makeMessage(USERINFO_HERO, session.hero().info));
}

void changeMap(Session& session, const MapInfo& map) {
    // The first map has none before it, so nothing is left then. The event precedes the assignment
    // below, so its handlers still find the old map in the hero.
    if (std::exchange(session.state<Visit>().hasMap, true)) session.server().raise(Event::MapLeft, session);
    session.state<Visit>().isArriving = true;
    session.hero().map = map;
    session.send(makeMessage(_MSG_MAPINFO, map));
    session.server().log("{} entered map {}", session.hero().name(), map.fileId);
}

void enterTown(Session& session, const MapInfo& town, Cell cell) {
    constexpr std::uint16_t kFacingRight = 1;
    changeMap(session, town);
    session.hero().cell = cell;
    session.send(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = session.hero().id(),
                                                              .usPosX = cell.column,
                                                              .usPosY = cell.row,
                                                              .usDir = kFacingRight,
                                                              .usAction = actionEnterMap}));
}

void enterTown(Session& session, const MapInfo& town) {
    constexpr Cell kSquare{12, 12};
    constexpr std::uint32_t kPlaces = 3;
    constexpr std::uint32_t kColumnsBetween = 2;
    // Spreads heroes over three cells of one row by account number: account 1 gets column 12,
    // account 2 column 10, account 3 column 8, and account 4 column 12 again.
    const std::uint32_t place = (session.account()->id - 1) % kPlaces;
    enterTown(session, town,
              {static_cast<std::uint16_t>(kSquare.column - place * kColumnsBetween), kSquare.row});
}

void rideHorse(Session& session, bool rides) {
    std::int32_t& mount = session.hero().info.idHorsePhoto;
    // The reference writes into the hero's own record, so a record sent later agrees with the
    // number announced here.
    mount = rides ? kMount : 0;
    announceAttribute(session, USERATTRIB_HORSE, static_cast<std::uint32_t>(mount));
}

void announceAttribute(Session& session, UserAttribute attribute, std::uint32_t value) {
    const UserAttributes change{.id = session.hero().info.nID,
                                .numbers = {{static_cast<std::uint32_t>(attribute), value}}};
    session.send(makeMessage(_MSG_USERATTRIB, change));
    // The others need a message of their own, since this call leaves out the session itself.
    session.server().sendToOthers(session, makeMessage(_MSG_USERATTRIB, change));
}

}  // namespace sample
