// The way between the two towns, the ferryman at its end, and the steward's questions.
#include "server/Travel.h"

#include "server/Inventory.h"
#include "server/Npcs.h"
#include "server/Town.h"

#include <algorithm>

namespace sample {

namespace {

constexpr std::uint32_t kFerryman = 2010;
constexpr Cell kFerrymanCell{20, 12};

// An exit's index is its place in this list.
const struct Exit {
    const MapInfo& from;
    Cell cell;
    const MapInfo& to;
    Cell arrival;  // out of reach of the exit that leads back
} kExits[] = {{kTown, {57, 13}, kFerry, {7, 13}}, {kFerry, {2, 13}, kTown, {52, 13}}};

RouteLeg legTo(std::uint32_t mapId, Cell cell) {
    // A leg holds each coordinate in one byte, so columns and rows must stay below 256.
    return {mapId, static_cast<std::uint8_t>(cell.column), static_cast<std::uint8_t>(cell.row)};
}

// The maps block the cells round each NPC.
Cell besideNpc(const Npc& npc) {
    constexpr int kColumnsApart = 3;
    // The ferryman at column 20 is approached at column 17 of the same row. An NPC needs a column
    // of at least 3, or the unsigned result would wrap.
    return {static_cast<std::uint16_t>(npc.record.usPosX - kColumnsApart), npc.record.usPosY};
}

// Runs on every confirmed arrival, because the list holds only the exits of the hero's present
// map.
void sendExitsAndMarks(Session& session) {
    MapExits list;
    std::uint8_t index = 0;
    for (const Exit& exit : kExits) {
        const RouteLeg place = legTo(exit.from.mapId, exit.cell);
        if (place.mapId == session.hero().map.mapId)
            list.exits.push_back({index, place.column, place.row, exit.to.name});
        // Counts the skipped exits too, since takeExit() uses the number as an index into the
        // whole list. At the ferry the one exit sent is therefore number 1, not 0.
        ++index;
    }
    session.send(makeMessage(_MSG_MAPPORTAL, list));

    const std::vector<NpcMark> marks{{kSteward, kTradeMark}, {kFerryman, kQuestionMark}};
    session.send(makeMessage(_MSG_NPC_MARKS, counted<std::uint8_t>(marks)));
}

void takeExit(Session& session, const __SRV_ACTION_INFO__& action) {
    // The index comes from the client, so it is checked against the list before use.
    if (action.dwData >= std::size(kExits)) return;
    const Exit& exit = kExits[action.dwData];
    // An exit of another map is ignored, for instance when the request arrives after the hero has
    // already moved on.
    if (exit.from.mapId == session.hero().map.mapId) enterTown(session, exit.to, exit.arrival);
}

void transfer(Session& session, Message& message) {
    const std::uint32_t map = message.readUInt();
    // Goes by destination alone, from whatever map the hero is on: 1000200 puts him at the ferry's
    // arrival cell, column 7, row 13. A map to which no exit leads changes nothing.
    for (const Exit& exit : kExits)
        if (exit.to.mapId == map) return enterTown(session, exit.to, exit.arrival);
}

// The answers come back as a message of the server's choice, with these sub-commands.
enum Offer : std::int16_t { MountOffer = 1, WingsOffer };
constexpr std::uint8_t kYes = 1;
constexpr std::uint8_t kNo = 20;

// Only sends the question. The message number and sub-command in it are those under which the
// answer handlers are registered, so each reply finds its own handler.
void ask(Session& session, Offer offer, const char* text, bool isParked) {
    session.send(makeMessage(_MSG_TWICEAFFIRM, __stTwiceAffirm_Type{.strText = text,
                                                                    .sMsgID = _MSG_GENERAL,
                                                                    .sSubCmd = offer,
                                                                    .cAnswer = kYes + kNo,
                                                                    .ucParkAsButton = isParked}));
}

void answerMountOffer(Session& session, Message& message) {
    // After a no, a hero stays mounted only if he is riding now and has a horse among his items.
    // One on a borrowed horse gets off.
    const bool ridesHisOwn = session.hero().info.idHorsePhoto != 0 && findItemOfType(session.hero(), kHorse);
    rideHorse(session, message.readByte() == kYes || ridesHisOwn);
}

void answerWingsOffer(Session& session, Message& message) {
    // Any answer but yes leaves his look to the wings he wears. The offered pair is set in the
    // record without an item.
    if (message.readByte() != kYes) return showWornWings(session);
    session.hero().info.wingsAniId = kWings;
    announceAttribute(session, USERATTRIB_WINGS, kWings);
}

const Area kTravel([](Server& server) {
    server.on(Event::MapEntered, sendExitsAndMarks);
    server.on(acitonChgMap, takeExit);
    server.on(RouteCommand::Transfer, transfer);
    server.on(_MSG_GENERAL, MountOffer, answerMountOffer);
    server.on(_MSG_GENERAL, WingsOffer, answerWingsOffer);

    addNpc(server, {{.nID = kFerryman,
                     .usPosX = kFerrymanCell.column,
                     .usPosY = kFerrymanCell.row,
                     .dwLookFace = 500004,
                     .usType = 1,
                     .szName = "艄公",
                     .dwFace = 4},
                    kFerry.mapId,
                    "今日风大，不开船。"});
    addOption(server, kFerryman, {"送我回镇"}, [](Session& session) { enterTown(session); });

    addOption(server, kSteward, {"出行", "带路去渡口"},
              [](Session& session) { sendRouteTo(session, kFerryman); });
    addOption(server, kSteward, {"出行", "借马"},
              [](Session& session) { ask(session, MountOffer, "要骑上这匹马吗？", false); });
    addOption(server, kSteward, {"出行", "寄一副羽翼来"},
              [](Session& session) { ask(session, WingsOffer, "羽翼送到了，要披上吗？", true); });
});

}  // namespace

// Builds the way from at most one exit and a last leg to the NPC. From the first town to the
// ferryman that gives column 57, row 13 there, then column 17, row 12 at the ferry. On the NPC's
// own map no exit matches and only the last leg remains.
void sendRouteTo(Session& session, std::uint32_t npcId) {
    const std::vector<Npc>& npcs = allNpcs(session.server());
    const auto npc = std::ranges::find(npcs, npcId, [](const Npc& each) { return each.record.nID; });
    // An unknown NPC sends no route at all.
    if (npc == npcs.end()) return;
    Route route{{}, npcId};
    for (const Exit& exit : kExits)
        if (exit.from.mapId == session.hero().map.mapId && exit.to.mapId == npc->mapId)
            route.legs.push_back(legTo(exit.from.mapId, exit.cell));
    // Ends beside the NPC, as his own cell can't be walked on.
    route.legs.push_back(legTo(npc->mapId, besideNpc(*npc)));
    session.send(makeMessage(RouteCommand::Route, route));
}

}  // namespace sample
