#include "Protocol/BattleMaps.h"
#include "Protocol/Interact.h"
#include "server/Battle.h"

// Passes each client's reports on to the others in its battle.
namespace sample {

namespace {

// Clients report map pixels, and expect hundredths of a cell.
void convertPlaces(auto&... pixels) {
    constexpr int kCellPixels = 40;
    ((pixels = static_cast<std::uint16_t>(pixels * 100 / kCellPixels)), ...);
}

void relayUnchanged(Battle& battle, Session& sender, Message& message) {
    battle.relay(sender, message);
}

void relayAttack(Battle& battle, Session& sender, Message& message) {
    // Also from a client that leads no longer: it has applied the hit, of a blow that began before.
    const auto report = readRecord<__stAttackInfo__>(message);
    if (!report) return;
    battle.relay(sender, message);
    battle.noteHits(*report);
}

void relayKill(Battle& battle, Session& sender, Message& message) {
    if (const auto report = readRecord<__stKillInfo__>(message)) battle.noteKills(sender, *report);
}

void relayCast(Battle& battle, Session& sender, Message& message) {
    auto cast = readRecord<__struSkillInfo__>(message);
    if (!cast || !battle.mayReport(sender, cast->idRole)) return;
    convertPlaces(cast->usPosX, cast->usPosY);
    battle.relay(sender, makeMessage(Interact::Skill, *cast));
    battle.noteCast(*cast);
}

void relayWalks(Battle& battle, Session& sender, Message& message) {
    auto report = readRecord<FightWalks>(message);
    if (!report) return;
    std::erase_if(report->walks,
                  [&](const __FightWalk__& walk) { return !battle.mayReport(sender, walk.idRole); });
    for (__FightWalk__& walk : report->walks)
        convertPlaces(walk.usStartX, walk.usStartY, walk.usEndX, walk.usEndY);
    battle.relay(sender, makeMessage(_MSG_FIGHT_WALK, *report));
}

// Only in copies: in a duel, the receiver would take the end of an aid for its owner's death.
void relayAidForm(Battle& battle, Session& sender, Message& message) {
    std::int32_t aid = 0;
    std::uint8_t use = 0;
    std::int32_t unused = 0;
    if (readFields(message, aid, use, unused) &&
        kCopyMaps.contains(battle.map().kind, battle.map().templateId))
        battle.relay(sender, makeMessage(Interact::MilitaryAid, sender.hero().id(), aid, use, unused));
}

void noteAway(Battle& battle, Session& sender, Message&) {
    battle.noteAway(sender);
}

void noteBack(Battle& battle, Session& sender, Message&) {
    battle.noteBack(sender);
}

Server::Handler inBattle(void (*handler)(Battle&, Session&, Message&)) {
    return [handler](Session& sender, Message& message) {
        if (Battle* battle = currentBattle(sender)) handler(*battle, sender, message);
    };
}

const Area kBattleRelay([](Server& server) {
    for (const Interact report :
         {Interact::SkillMove, Interact::ChangeStatus, Interact::RemoveStatus, Interact::BuffTime})
        server.on(report, inBattle(relayUnchanged));
    server.on(Interact::Attack, inBattle(relayAttack));
    server.on(Interact::Kill, inBattle(relayKill));
    server.on(Interact::Skill, inBattle(relayCast));
    server.on(Interact::MilitaryAid, inBattle(relayAidForm));
    server.on(Interact::EnterBackground, inBattle(noteAway));
    server.on(Interact::ChangeAi, inBattle(noteBack));
    server.on(_MSG_FIGHT_WALK, inBattle(relayWalks));
    // The sample keeps no count of the skills that a hero uses.
    server.on(Interact::UserMagic, [](Session&, Message&) {});
});

}  // namespace

}  // namespace sample
