#include "Protocol/BattleCommands.h"
#include "Protocol/BattleResultRecords.h"
#include "server/Battle.h"
#include "server/Npcs.h"
#include "server/Town.h"

// Three against three. It is entered from a town of its own, since only that makes clients run buffs and
// talents in it.
namespace sample {

namespace {

const MapInfo kLobby{.mapId = MAPID_3V3_LOBBY.first,
                     .fileId = 1004,
                     .kind = MAPTYPE_BATTLE_DISABLE,
                     .name = "结义赛场",
                     .music = 1,
                     .templateId = 1004,
                     .beautyDamageScale = 1000};
constexpr std::uint32_t kReferee = 2020;

// Each player leads two stand-ins: the first goes offline in his bout, the second doesn't fight back. The
// winner of a bout stays on the field.
class TeamMatch : public Battle {
public:
    // The field is one screen wide, since a spectator's view follows nobody.
    TeamMatch() : Battle(battleMap(1001100, MAPTYPE_TEAM_3V3, 1011, "结义擂台"), {.width = 24}) {}

    void noteBoutShown(std::uint32_t player) {
        if (watchingBanner_.erase(player) != 0 && watchingBanner_.empty()) goOn();
    }

private:
    static constexpr std::size_t kTeamSize = 3;
    static constexpr std::size_t kUnreliablePlace = 1;
    // From the announcement of the pair; the presentation and the count-down take five seconds.
    static constexpr double kOfflineSeconds = 8;
    static constexpr double kBoutSeconds = 95;
    // A client in the background shows no banner, and the others don't wait for it.
    static constexpr double kMaxBannerSeconds = 8;

    void prepare() override {
        constexpr const char* kStandIns[2][2] = {{"周仓", "廖化"}, {"许褚", "曹洪"}};
        constexpr std::uint32_t kLooks[] = {121010, 141010};
        constexpr std::uint32_t kFirstStandInId = 2'000'001;
        for (const std::uint8_t team : {0, 1}) {
            const Cell cell{static_cast<std::uint16_t>(team == 0 ? 8 : 16), kMiddleRow};
            const auto camp = static_cast<std::uint8_t>(team + 1);
            lineup.fighters.push_back(heroFighter(players()[team]->hero(), cell, camp));
            giveCompanion(lineup.fighters.back());
            for (const std::uint32_t i : {0, 1}) {
                lineup.fighters.push_back(
                    playerFighter(kFirstStandInId + 2 * team + i, kStandIns[team][i], kLooks[i], cell, camp));
            }
        }
        for (Fighter& fighter : lineup.fighters) {
            fighter.ucMulti = 1;
            fighter.ucControlAi = 0;
        }
    }

    // Opened after the fighters, the block would free their skills before the count-down is over.
    void begin() override {
        openBlock(0);
        sendLineup();
        startBout();
    }

    bool isDecided() const { return std::ranges::count(current_, kTeamSize) > 0; }

    void goOn() {
        // Two fighters may have struck each other down. Only the first to fall has ended the bout.
        for (const std::size_t team : {0, 1})
            if (!isDecided() && hasFallen(fighterOf(team).idRole)) ++current_[team];
        if (!isDecided()) return startBout();
        for (Session* each : players()) sendResult(*each);
    }

    const Fighter& fighterOf(std::size_t team) { return lineup.fighters[team * kTeamSize + current_[team]]; }

    void startBout() {
        isBoutOpen_ = true;
        sendToAll(makeEvent(BattleEvent::Pair, fighterOf(0).idRole, fighterOf(1).idRole, ++bout_));
        for (const std::size_t team : {0, 1}) {
            const std::uint32_t id = fighterOf(team).idRole;
            if (current_[team] == kUnreliablePlace || gone_.contains(id))
                putOutLater(kOfflineSeconds, id, FighterOut::Offline);
        }
        putOutLater(kBoutSeconds, fighterOf(1).idRole, FighterOut::Beaten);
    }

    void putOutLater(double seconds, std::uint32_t id, FighterOut::Kind kind) {
        after(seconds, [this, id, kind, bout = bout_] {
            if (bout == bout_) putOut(id, kind);
        });
    }

    // Ends the running bout, if the fighter is in it.
    void putOut(std::uint32_t id, FighterOut::Kind kind) {
        if (!isBoutOpen_ || (id != fighterOf(0).idRole && id != fighterOf(1).idRole)) return;
        const std::size_t team = id == fighterOf(0).idRole ? 0 : 1;
        sendToAll(makeEvent(BattleEvent::FighterOut,
                            FighterOut{id, 0, fighterOf(team).szName, team == 0 ? "桃园" : "虎豹", kind}));
        isBoutOpen_ = false;
        ++current_[team];
        for (const Session* player : players()) watchingBanner_.insert(player->hero().id());
        after(kMaxBannerSeconds, [this, bout = bout_] {
            if (bout == bout_ && !std::exchange(watchingBanner_, {}).empty()) goOn();
        });
    }

    void onFallen(std::uint32_t id) override { putOut(id, FighterOut::Beaten); }

    void onPlayerLeft(std::uint32_t id) override {
        gone_.insert(id);
        putOut(id, FighterOut::Offline);
        noteBoutShown(id);
    }

    void sendResult(Session& player) {
        constexpr MatchResult kWon{MatchResult::kWon, 20, 15, 1230, 30, 0, 50};
        constexpr MatchResult kLost{0, 10, 15, 1180, -20, 0, 10};
        const bool hasWon = current_[lineup.findFighter(player.hero().id())->ucCamp - 1] < kTeamSize;
        player.send(makeEvent(BattleEvent::FinalResult, hasWon ? kWon : kLost));
    }

    std::array<std::size_t, 2> current_{};  // each team's fighter, by his place in it
    std::set<std::uint32_t> watchingBanner_;
    std::set<std::uint32_t> gone_;
    std::int32_t bout_ = 0;
    bool isBoutOpen_ = false;
};

const Area kTeamMatches([](Server& server) {
    addOption(server, kCaptain, {"对战", "结义赛场"}, [](Session& player) { enterTown(player, kLobby); });
    // He stands where the map is blocked for the ferryman.
    addNpc(server, {{.nID = kReferee,
                     .usPosX = 20,
                     .usPosY = 12,
                     .dwLookFace = 500001,
                     .usType = 1,
                     .szName = "裁判",
                     .dwFace = 1},
                    kLobby.mapId,
                    "三人一队，胜者留在台上。"});
    offerBattle(
        server, {"三对三"}, 2, [] { return std::make_shared<TeamMatch>(); }, kReferee);
    addOption(server, kReferee, {"送我回镇"}, [](Session& player) { enterTown(player); });

    server.on(SwornPvpCommand::BoutShown, [](Session& player, Message&) {
        if (auto* match = battleOf<TeamMatch>(player)) match->noteBoutShown(player.hero().id());
    });
    server.on(SwornPvpCommand::LeaveResult, [](Session& player, Message&) {
        if (currentBattle(player)) enterTown(player);
    });
});

}  // namespace

}  // namespace sample
