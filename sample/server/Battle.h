#pragma once

#include "Protocol/BattleReports.h"
#include "Protocol/MapKinds.h"
#include "Protocol/UserInfoCommands.h"
#include "server/Fighters.h"
#include "server/Npcs.h"

#include <map>
#include <set>

namespace sample {

// What the sample's scripts are told, in the first byte of USERINFO_SWORN_EVENT_BEGIN; see battle.lua.
enum class BattleEvent : std::uint8_t { Start, Pair, FighterOut, FinalResult, Notice };

Message makeEvent(BattleEvent event, const auto&... fields) {
    return makeMessage(USERINFO_SWORN_EVENT_BEGIN, event, fields...);
}

// Everybody who takes part in a battle.
struct Lineup {
    std::vector<MonsterType> monsterTypes;
    std::vector<__ST_MONSTERINFO__> monsters;
    std::vector<__U_ARENA_AI__> arenaAis;
    std::vector<Fighter> fighters;  // players before their pets
    std::vector<Fighter> aids;

    // Monsters get their ids in this order, from kFirstMonsterId.
    __ST_MONSTERINFO__& addMonster(const MonsterType& type, Cell cell, std::uint8_t block = 0);
    // Null for an unknown one.
    Fighter* findFighter(std::uint32_t id);
};

// In cells. The default is one block.
struct Blocks {
    std::uint16_t step = 0;
    std::uint16_t width = 46;
    std::uint8_t last = 0;
};

// One running battle. The clients compute the fight; the server only introduces the fighters, relays reports
// and counts the fallen. Each kind of battle is a subclass, and an option of the captain:
//
//     const Area kDuels([](Server& server) { offerBattle<Duel>(server, {"对战", "单挑"}, 2); });
class Battle : public std::enable_shared_from_this<Battle> {
public:
    explicit Battle(MapInfo map, Blocks blocks = {}) : map_(std::move(map)), blocks_(blocks) {}
    virtual ~Battle() = default;

    // Takes the players to the battle's map.
    void enter(const std::vector<Session*>& players);
    // The server's handlers call these.
    void noteLoaded(Session& player);
    void noteHits(const __stAttackInfo__& report);
    virtual void noteCast(const __struSkillInfo__& cast) {}
    void noteKills(Session& reporter, const __stKillInfo__& report);
    void noteLeft(Session& player);
    // Passes a report on to the other players.
    void relay(const Session& sender, const Message& message) const;
    // False for an order to a fighter that the sender's client no longer runs.
    bool mayReport(const Session& sender, std::uint32_t fighter) const;
    // A client in the background runs nothing, so another one then leads.
    void noteAway(const Session& player);
    void noteBack(const Session& player);

    const MapInfo& map() const { return map_; }
    // Those who are still here, in the order in which they asked.
    const std::vector<Session*>& players() const { return players_; }
    void sendToAll(const Message& message) const;

protected:
    // Fills the lineup, once the players are known.
    virtual void prepare() = 0;
    // Runs right behind the map's message, for what a client must have when its load ends.
    virtual void sendEarly() {}
    // Runs when all clients have loaded the map.
    virtual void begin();
    // Runs once for each death, however many clients report it.
    virtual void onFallen(std::uint32_t id) {}
    // The player is no longer one of players(), and the others have been told.
    virtual void onPlayerLeft(std::uint32_t id) {}

    void sendLineup() const;
    void openBlock(std::uint8_t index) const;
    bool hasFallen(std::uint32_t id) const { return fallen_.contains(id); }
    // The player whose client runs the shared AI.
    std::uint32_t leader() const { return leader_; }
    // Tells all clients of a death that none of them has reported.
    void announceKill(std::uint32_t id);
    // Takes a fallen player off the map and, after a count-down, puts him back.
    void reviveLater(std::uint32_t id, int seconds);
    // Pays the winner, and opens a window whose button leaves the battle.
    static void sendAward(Session& player, BattleAward::Result result, const char* text);
    // Sends the awards of a battle between camps, once.
    void awardCamps(std::uint8_t winningCamp);
    void awardOpponentOf(std::uint32_t id);
    // Awards the opponents of the fighter whose death has decided the battle, late enough not to cover the
    // banner. The first death counts, also when a player leaves in the meantime.
    void awardAfterBanner(std::uint32_t fallen);
    // Runs the task later, unless everybody has left by then.
    void after(double seconds, std::function<void()> task);

    Lineup lineup;
    // Whether a kill report also goes back to its sender, whose client otherwise sees no end.
    bool echoesKills = false;

private:
    // How long players who have loaded the map wait for the others.
    static constexpr double kMaxWaitSeconds = 30;
    void sendHomeTheAbsent();
    // Ends the part of a player who has left.
    void takeOut(std::uint32_t id);
    // Hands the shared AI over when the leader is away or has left.
    void findLeader();

    MapInfo map_;
    Blocks blocks_;
    std::vector<Session*> players_;
    std::set<std::uint32_t> loading_;
    std::vector<std::uint32_t> leftEarly_;  // before the battle began
    std::set<std::uint32_t> fallen_;
    std::set<std::uint32_t> away_;
    std::map<std::uint32_t, std::int64_t> damageToMonsters_;
    std::set<std::uint32_t> formerLeaders_;
    std::uint32_t leader_ = 0;
    std::uint32_t loser_ = 0;
    bool hasBegun_ = false;
    bool isAwarded_ = false;
};

// The player's battle; null when he is in none.
Battle* currentBattle(Session& player);
// Also null when it is of another kind.
template <class Kind>
Kind* battleOf(Session& player) {
    return dynamic_cast<Kind*>(currentBattle(player));
}

// Adds an option to an NPC's dialogue. Who chooses it waits until so many players have.
void offerBattle(Server& server, std::vector<std::string> path, std::size_t playerCount,
                 std::function<std::shared_ptr<Battle>()> make, std::uint32_t npcId = kCaptain);
template <class Kind>
void offerBattle(Server& server, std::vector<std::string> path, std::size_t playerCount = 1,
                 auto... arguments) {
    offerBattle(server, std::move(path), playerCount, [=] { return std::make_shared<Kind>(arguments...); });
}

// A battle map with the sample's music and the companions' plain damage.
MapInfo battleMap(std::uint32_t mapId, std::uint32_t kind, std::uint32_t templateId, const char* name,
                  std::uint32_t fileId = 1003);

}  // namespace sample
