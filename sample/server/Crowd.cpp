// Who sees whom in the towns: players, the residents who stand in for more players, and NPCs.
#include "server/Npcs.h"
#include "server/Town.h"

#include <cstdlib>

namespace sample {

namespace {

// Clients report pixels, and are told hundredths of cells.
constexpr int kPixelsInACell = 40;
constexpr int kPartsOfACell = 100;
// Clients forget whoever is more than 32 cells away, so he is sent again when he comes this near.
constexpr int kSightCells = 28;
constexpr double kStrollSeconds = 6;

using PlayerInfo = __SRV_PLAYER_INFO__;

// Whether the others on the map know of this player.
struct Presence {
    // Set by arrive and cleared by leave. While it is false, the player's walks are ignored and
    // neighboursOf leaves him out.
    bool isInTown = false;
};

// The result has 16 bits, which is enough for columns and rows up to 655.
std::uint16_t inParts(int cells) {
    return static_cast<std::uint16_t>(cells * kPartsOfACell);
}

// The hero's cell is kept in whole cells, so the place sent here is the cell's corner, even if he
// stands further inside.
PlayerInfo recordOf(const Character& hero) {
    const __SRV_USER_INFO__& info = hero.info;
    return {.nID = hero.id(),
            .dwLookFace = info.dwLookFace,
            .usLevel = info.ucLevel,
            .usPosX = inParts(hero.cell.column),
            .usPosY = inParts(hero.cell.row),
            .strName = info.strName,
            .ucProfession = info.ucProfession,
            .wingsAniId = info.wingsAniId,
            .dwVipLevel = info.ucVipLevel,
            .szTribeName = info.szTribeName,
            .idHorsePhoto = info.idHorsePhoto};
}

// Places are in hundredths of a cell, as in the records of real players. The first entry is the
// rider whom stroll moves, so he has to stay in front.
const std::vector<PlayerInfo> kResidents = {
    {.nID = 1'900'001,
     .dwLookFace = 131010,
     .usLevel = 75,
     .usPosX = inParts(25),
     .usPosY = inParts(14),
     .strName = "云中客",
     .nTitlePhoto = 10'000'001,
     .wingsAniId = kWings,
     .dwVipLevel = 3,
     .szTribeName = "无",
     .nFightCapacityRank = 1,
     .idHorsePhoto = kMount},
    {.nID = 1'900'002,
     .dwLookFace = 141010,
     .usLevel = 28,
     .usPosX = inParts(3),
     .usPosY = inParts(15),
     .strName = "小乔",
     .dwVipLevel = 1,
     .szTribeName = "江东水军",
     .ucSynWarRank = 1},
    {.nID = 1'900'003,
     .dwLookFace = 151010,
     .usLevel = 55,
     .usPosX = inParts(38),
     .usPosY = inParts(15),
     .strName = "燕人老张",
     .nTitlePhoto = 1201,
     .szTribeName = "无",
     .szSwornTitle = "桃园",
     .szSwornFontSize = "三弟"},
};

// Leaves out the player himself and those on the same map who haven't arrived or have already
// left.
std::vector<Session*> neighboursOf(Session& session) {
    std::vector<Session*> players = session.server().playersOn(session.hero().map.mapId);
    std::erase_if(players,
                  [&](Session* other) { return other == &session || !other->state<Presence>().isInTown; });
    return players;
}

// Works both ways, so one call for each pair is enough.
void introduce(Session& a, Session& b) {
    a.send(makeMessage(_MSG_PLAYER, recordOf(b.hero())));
    b.send(makeMessage(_MSG_PLAYER, recordOf(a.hero())));
}

// Sends the residents and NPCs of the hero's map whose column is wanted.
void sendTownsfolk(Session& session, const std::function<bool(int column)>& isWanted) {
    const std::uint32_t map = session.hero().map.mapId;
    for (const PlayerInfo& resident : kResidents)
        if (map == kTown.mapId && isWanted(resident.usPosX / kPartsOfACell))
            session.send(makeMessage(_MSG_PLAYER, resident));
    // An NPC's record holds whole columns, unlike a resident's, so nothing is divided here.
    for (const Npc& npc : allNpcs(session.server()))
        if (map == npc.mapId && isWanted(npc.record.usPosX))
            session.send(makeMessage(_MSG_NPCINFO, npc.record));
}

void arrive(Session& session) {
    // Other maps leave the flag false, and with it walk and leave do nothing there.
    if (!(session.hero().map.kind & MAPTYPE_BATTLE_DISABLE)) return;
    session.state<Presence>().isInTown = true;
    sendTownsfolk(session, [](int) { return true; });
    for (Session* other : neighboursOf(session)) introduce(session, *other);
}

void leave(Session& session) {
    // Reads and clears the flag in one step, so a second call tells nobody again. The hero must
    // still be on the old map here, because neighboursOf looks for players by his map.
    if (!std::exchange(session.state<Presence>().isInTown, false)) return;
    const __SRV_ACTION_INFO__ action{.idUser = session.hero().id(), .usAction = actionLeaveMap};
    for (Session* other : neighboursOf(session)) other->send(makeMessage(_MSG_ACTION, action));
}

void walk(Session& session, Message& message) {
    auto report = readRecord<WalkReport>(message);
    if (!report || !session.state<Presence>().isInTown) return;
    Cell& cell = session.hero().cell;
    // Kept before the cell is overwritten, since the test below compares the old column with the
    // new one.
    const int from = cell.column;
    cell = {static_cast<std::uint16_t>(report->x / kPixelsInACell),
            static_cast<std::uint16_t>(report->y / kPixelsInACell)};
    // True only for the step that crosses the limit, so nobody is sent again at every step.
    // Walking from column 10 to 12 brings in an NPC at 40: he was 30 columns away and is now 28.
    // Rows don't count.
    const auto comesIntoSight = [&](int column) {
        return std::abs(column - from) > kSightCells && std::abs(column - cell.column) <= kSightCells;
    };
    sendTownsfolk(session, comesIntoSight);

    // Replaces the id that the client wrote, so that it can't move another player.
    report->id = session.hero().info.nID;
    // A place of 820 pixels becomes 2050, which is 20 and a half cells. The product is reckoned as
    // an int, so it may exceed 16 bits before the division.
    report->x = static_cast<std::int16_t>(report->x * kPartsOfACell / kPixelsInACell);
    report->y = static_cast<std::int16_t>(report->y * kPartsOfACell / kPixelsInACell);
    for (Session* other : neighboursOf(session)) {
        // The introduction goes before the step, so that the other client knows the walker when it
        // is told to move him. It already shows his new cell.
        if (comesIntoSight(other->hero().cell.column)) introduce(session, *other);
        other->send(makeMessage(_MSG_WALK, *report));
    }
}

// The rider goes up and down in front of the pavilion, where he hides nobody.
void stroll(Server& server, int column) {
    constexpr int kWestEnd = 24;
    constexpr int kEastEnd = 34;
    constexpr int kRow = 16;
    const PlayerInfo& rider = kResidents.front();
    const WalkReport step{.id = static_cast<std::int32_t>(rider.nID),
                          .x = static_cast<std::int16_t>(inParts(column)),
                          .y = static_cast<std::int16_t>(inParts(kRow))};
    for (Session* player : server.playersOn(kTown.mapId)) player->send(makeMessage(_MSG_WALK, step));
    // Each call sets the timer for the next, so one call keeps the rider moving. He starts at
    // column 25, which isn't the west end, so he goes to 24 first, then to 34 and back.
    server.after(kStrollSeconds,
                 [&server, column] { stroll(server, column == kWestEnd ? kEastEnd : kWestEnd); });
}

const Area kCrowd([](Server& server) {
    server.on(Event::MapEntered, arrive);
    server.on(Event::MapLeft, leave);
    server.on(_MSG_WALK, walk);
    // In a test the first call is left out, so the timer never starts and the rider stays where
    // his record puts him.
    if (!server.options().isInTest) stroll(server, kResidents.front().usPosX / kPartsOfACell);
});

}  // namespace

}  // namespace sample
