/*
 * Brings players together for a battle and follows it to the awards. offerBattle() collects those
 * who chose the same option and calls enter(), and when the last client has loaded the map,
 * noteLoaded() calls begin(). Reported kills and those worked out from damage meet in fallen_, so
 * that onFallen() runs once for a death. The Participation of its players keeps a battle alive,
 * while timers hold only a weak pointer. One player at a time is the leader, and findLeader()
 * picks another when he is away or gone.
 */
#include "server/Battle.h"

#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "server/Inventory.h"
#include "server/Npcs.h"
#include "server/Town.h"

namespace sample {

namespace {

// Kept in the session's state, one for each player, so he can wait for only one option at a time.
struct Participation {
    std::shared_ptr<Battle> battle;
    // The option for which the player waits; empty when there is none.
    std::vector<std::string> waitsFor;
};

Message leavesMap(std::uint32_t id) {
    return makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = id, .usAction = actionLeaveMap});
}

void leaveMap(Session& player) {
    // Clearing the session's pointer first makes a second call harmless, and the local copy keeps
    // the battle alive until noteLeft() returns, even when the last player goes.
    if (const auto battle = std::exchange(player.state<Participation>().battle, nullptr))
        battle->noteLeft(player);
}

void sendAutoFightRules(Session& player, Message&) {
    const std::vector rules = {playerAi(1, player.hero().info.dwLookFace)};
    player.send(makeMessage(_MSG_AUTO_FIGHT_AI, counted<std::uint8_t>(rules)));
}

const Area kBattles([](Server& server) {
    server.on(CopyCommand::MapLoaded, [](Session& player, Message&) {
        if (Battle* battle = currentBattle(player)) battle->noteLoaded(player);
    });
    server.on(CopyCommand::Score, [](Session& player, Message& message) {
        player.server().log("{} scored {}", player.hero().name(), message.readInt());
    });
    server.on(CopyCommand::Leave, [](Session& player, Message&) {
        if (currentBattle(player)) enterTown(player);
    });
    server.on(AutoFightCommand::AskRules, sendAutoFightRules);
    server.on(Event::MapLeft, leaveMap);
});

}  // namespace

__ST_MONSTERINFO__& Lineup::addMonster(const MonsterType& type, Cell cell, std::uint8_t block) {
    // A type is listed once, however many monsters share it; the first entry with an id stays.
    if (std::ranges::count(monsterTypes, type.idType, &MonsterType::idType) == 0)
        monsterTypes.push_back(type);
    // Taken before the append, so the first monster gets kFirstMonsterId itself. The returned
    // reference points into a vector and may dangle after the next call.
    const auto id = static_cast<std::uint32_t>(kFirstMonsterId + monsters.size());
    return monsters.emplace_back(__ST_MONSTERINFO__{.idRole = id,
                                                    .idType = type.idType,
                                                    .usPosX = cell.column,
                                                    .usPosY = cell.row,
                                                    .ucDir = kFacingLeft,
                                                    .ucCutIndex = block,
                                                    .nCurrLife = type.nMaxLife,
                                                    .idSync = id});
}

Fighter* Lineup::findFighter(std::uint32_t id) {
    const auto found = std::ranges::find(fighters, id, &Fighter::idRole);
    return found == fighters.end() ? nullptr : &*found;
}

void Battle::enter(const std::vector<Session*>& players) {
    for (Session* player : players) {
        changeMap(*player, map_);
        // Set only after the map change, because leaveMap() empties this pointer when a map is
        // left.
        player->state<Participation>() = {.battle = shared_from_this(), .waitsFor = {}};
        loading_.insert(player->hero().id());
    }
    // From here on at least one player is required. prepare() reads players(), so the list must be
    // stored before it runs.
    players_ = players;
    leader_ = players.front()->hero().id();
    prepare();
    sendEarly();
}

void Battle::noteLoaded(Session& player) {
    loading_.erase(player.hero().id());
    // While somebody still loads, each call starts a timer. A timer that fires after everybody has
    // loaded finds loading_ empty and sends nobody home.
    if (!loading_.empty()) return after(kMaxWaitSeconds, [this] { sendHomeTheAbsent(); });
    // The exchange lets only the first complete load begin the battle. noteLeft() comes through
    // here as well, possibly with no player remaining.
    if (players_.empty() || std::exchange(hasBegun_, true)) return;
    begin();
    for (const std::uint32_t id : leftEarly_) takeOut(id);
}

// A game in the background loads no map.
void Battle::sendHomeTheAbsent() {
    if (loading_.size() == players_.size()) return;  // Nobody waits for them.
    // Loops over a copy, since noteLeft() erases from players_ when a player leaves the map.
    for (Session* player : std::vector(players_))
        if (loading_.contains(player->hero().id())) enterTown(*player);
}

void Battle::begin() {
    sendLineup();
    openBlock(0);
}

// When the hits of two clients cross on the way and fell a monster only together, neither reports the kill.
void Battle::noteHits(const __stAttackInfo__& report) {
    constexpr double kSecondsForKillReport = 0.5;
    for (const AttackTarget& hit : report.vecTargets) {
        const std::uint32_t id = hit.idRole;
        const auto monster = std::ranges::find(lineup.monsters, id, &__ST_MONSTERINFO__::idRole);
        // Adds up the damage from all clients. With a life of 100, hits of 60 and 50 make 110, so
        // the kill is due; the short wait leaves a client time to report it first. Ids that are no
        // monster's are not counted.
        if (monster != lineup.monsters.end() &&
            (damageToMonsters_[id] += hit.value.joined()) >= monster->nCurrLife)
            after(kSecondsForKillReport, [this, id] { announceKill(id); });
    }
}

void Battle::announceKill(std::uint32_t id) {
    // Does nothing if the death is already known, from a report or from an earlier timer.
    if (!fallen_.insert(id).second) return;
    sendToAll(makeMessage(Interact::Kill, __stKillInfo__{.idMap = map_.mapId, .vecVictims = {id}}));
    onFallen(id);
}

void Battle::noteKills(Session& reporter, const __stKillInfo__& report) {
    const Message message = makeMessage(Interact::Kill, report);
    // Passed on even when the death is known; only onFallen() is limited to the first report.
    relay(reporter, message);
    if (echoesKills) reporter.send(message);
    for (const std::uint32_t id : report.vecVictims)
        if (fallen_.insert(id).second) onFallen(id);
}

void Battle::noteLeft(Session& player) {
    const std::uint32_t id = player.hero().id();
    // He goes from the list first, so that neither the messages below nor the choice of a leader
    // include him.
    std::erase(players_, &player);
    away_.erase(id);
    // Clients that still load the map would show him after all, and lose the award.
    if (!hasBegun_)
        leftEarly_.push_back(id);
    else
        takeOut(id);
    // Whoever still waits for this player's map to load need wait no longer.
    noteLoaded(player);
}

void Battle::takeOut(std::uint32_t id) {
    findLeader();
    sendToAll(leavesMap(id));
    onPlayerLeft(id);
}

void Battle::relay(const Session& sender, const Message& message) const {
    for (Session* player : players_)
        if (player != &sender) player->send(message);
}

bool Battle::mayReport(const Session& sender, std::uint32_t fighter) const {
    // Only orders to monsters are refused, and only from players who have lost the lead. A former
    // leader may still report for his own hero.
    return !kMonsterIds.contains(fighter) || !formerLeaders_.contains(sender.hero().id());
}

void Battle::noteAway(const Session& player) {
    away_.insert(player.hero().id());
    findLeader();
}

void Battle::noteBack(const Session& player) {
    relay(player, makeMessage(Interact::ChangeAi, player.hero().id()));
    away_.erase(player.hero().id());
    // He takes the lead only if the present leader is not here, as when everybody was away. A
    // leader who returns after a hand-over does not get it back.
    findLeader();
}

void Battle::findLeader() {
    const auto isHere = [&](const Session* player) { return !away_.contains(player->hero().id()); };
    const auto leads = [&](const Session* player) { return player->hero().id() == leader_; };
    const auto next = std::ranges::find_if(players_, isHere);
    const auto leader = std::ranges::find_if(players_, leads);
    // Nothing changes while the leader is here, or when nobody is. Otherwise the first player
    // present, in the order of players_, takes over: if A leads A, B, C and goes away, B follows.
    if (next == players_.end() || (leader != players_.end() && isHere(*leader))) return;

    sendToAll(makeMessage(Interact::LeaderOff, leader_));
    // The old id moves to the former leaders in the same step. The new one is then struck from
    // them, since he may have led before and must be able to order monsters again.
    formerLeaders_.insert(std::exchange(leader_, (*next)->hero().id()));
    formerLeaders_.erase(leader_);
    sendToAll(makeMessage(Interact::LeaderOn, leader_));
    (*next)->server().log("{} leads the battle", (*next)->hero().name());
}

void Battle::sendToAll(const Message& message) const {
    for (Session* player : players_) player->send(message);
}

void Battle::sendLineup() const {
    const std::vector ais = monsterAis();
    // Types and AIs go out before the monsters and fighters that refer to them by id.
    sendToAll(makeMessage(MonsterCommand::Types, counted<std::uint8_t>(lineup.monsterTypes)));
    sendToAll(makeMessage(_MSG_MONSTER_AI, counted<std::uint8_t>(ais)));
    sendToAll(makeMessage(_MSG_ARENA_AI, counted<std::uint8_t>(lineup.arenaAis)));
    sendToAll(makeMessage(MonsterCommand::Places, counted<std::uint8_t>(lineup.monsters)));
    for (const Fighter& fighter : lineup.fighters) sendToAll(makeMessage(_MSG_PLAY_FIGHTER, fighter));
    for (const Fighter& aid : lineup.aids) sendToAll(makeMessage(_MSG_MILITARY_AID, aid));
}

void Battle::openBlock(std::uint8_t index) const {
    // The action's fields carry other things here: the position holds step and width, the
    // direction the block's index. With the default blocks, begin() sends 0, 46, 0 and a last
    // block of 0.
    sendToAll(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.usPosX = blocks_.step,
                                                           .usPosY = blocks_.width,
                                                           .usDir = index,
                                                           .dwData = blocks_.last,
                                                           .usAction = actionMapBlock}));
}

void Battle::reviveLater(std::uint32_t id, int seconds) {
    sendToAll(leavesMap(id));
    for (Session* player : players_)
        if (player->hero().id() == id)
            player->send(makeMessage(CalendarCommand::ReviveTime, std::int32_t{seconds}));
    after(seconds, [this, id] {
        const bool isHere =
            std::ranges::any_of(players_, [id](const Session* p) { return p->hero().id() == id; });
        // He may have left during the count-down, or the battle may have been decided.
        if (!isHere || isAwarded_) return;
        // Forgets the death, so that his next one counts again.
        fallen_.erase(id);
        Fighter& fighter = *lineup.findFighter(id);
        // Decided now rather than at his death, because the lead may have changed in between.
        fighter.ucControlAi = id == leader_;
        sendToAll(makeMessage(_MSG_PLAY_FIGHTER, fighter));
    });
}

void Battle::sendAward(Session& player, BattleAward::Result result, const char* text) {
    constexpr std::int32_t kPrize = 100;
    constexpr std::size_t kMoney = 1;  // the place among the amounts
    BattleAward award{.result = result, .text = text};
    if (result == BattleAward::Won) {
        // Only a winner is paid; the amount in the message merely shows it.
        earn(player, Currency::Money, kPrize);
        award.amounts[kMoney] = kPrize;
    }
    player.send(makeMessage(CalendarCommand::Award, award));
}

void Battle::awardCamps(std::uint8_t winningCamp) {
    if (std::exchange(isAwarded_, true)) return;
    for (Session* player : players_) {
        // Each player must have a fighter in the lineup under his hero's id, or the pointer is
        // null.
        if (lineup.findFighter(player->hero().id())->ucCamp == winningCamp)
            sendAward(*player, BattleAward::Won, "旗开得胜！");
        else
            sendAward(*player, BattleAward::Lost, "胜败乃兵家常事。");
    }
}

void Battle::awardOpponentOf(std::uint32_t id) {
    // The recorded loser goes before the argument, so 0 must not be a fighter's id. If he is of
    // kCamp1, kCamp2 wins.
    awardCamps(lineup.findFighter(loser_ != 0 ? loser_ : id)->ucCamp == kCamp1 ? kCamp2 : kCamp1);
}

void Battle::awardAfterBanner(std::uint32_t fallen) {
    constexpr double kBannerSeconds = 3;
    // If a fighter of each camp falls within the three seconds, both timers name the first as the
    // loser, and awardCamps() ignores the second timer.
    if (loser_ == 0) loser_ = fallen;
    after(kBannerSeconds, [this, fallen] { awardOpponentOf(fallen); });
}

void Battle::after(double seconds, std::function<void()> task) {
    if (players_.empty()) return;
    // Tasks capture a bare this, so they run only if the battle can be locked, and the lock holds
    // it until they end.
    players_.front()->server().after(seconds, [battle = weak_from_this(), task = std::move(task)] {
        if (const auto alive = battle.lock()) task();
    });
}

Battle* currentBattle(Session& player) {
    return player.state<Participation>().battle.get();
}

void offerBattle(Server& server, std::vector<std::string> path, std::size_t playerCount,
                 std::function<std::shared_ptr<Battle>()> make, std::uint32_t npcId) {
    addOption(server, npcId, path, [=](Session& asker) {
        // The captain's volunteers may go where they like, but a referee's must wait in his lobby.
        const auto isReady = [&](Session* p) {
            return p->state<Participation>().waitsFor == path &&
                   (npcId == kCaptain || p->hero().map.mapId == asker.hero().map.mapId);
        };
        // The asker is taken out and put back at the end, so he counts once even if he was waiting
        // already. For two players, the first finds a party of one and waits; the second finds two
        // and both enter.
        std::vector<Session*> party = asker.server().players();
        std::erase_if(party, [&](Session* p) { return p == &asker || !isReady(p); });
        party.push_back(&asker);
        if (party.size() >= playerCount) return make()->enter(party);

        asker.state<Participation>().waitsFor = path;
        asker.send(makeEvent(BattleEvent::Notice, VLEngine::VLString("已报名，正在等待另一位玩家……")));
    });
}

MapInfo battleMap(std::uint32_t mapId, std::uint32_t kind, std::uint32_t templateId, const char* name,
                  std::uint32_t fileId) {
    return {.mapId = mapId,
            .fileId = fileId,
            .kind = kind,
            .name = name,
            .music = 2,
            .templateId = templateId,
            .beautyDamageScale = 1000};
}

}  // namespace sample
