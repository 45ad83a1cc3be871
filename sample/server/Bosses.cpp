#include "Protocol/BattleCommands.h"
#include "Protocol/BattleResultRecords.h"
#include "Protocol/Interact.h"
#include "server/Battle.h"

// Bosses that many players fight at once. Only one of them is real; the others are a rival's damage.
namespace sample {

namespace {

constexpr std::uint32_t kBossId = kFirstMonsterId;
constexpr Cell kEntrance{8, kMiddleRow};
constexpr Cell kLair{17, kMiddleRow};
constexpr std::uint32_t kCityGate = MAPNEWTYPEID_CITY_GUARD.first;
constexpr const char* kRivalName = "赵子龙";

class BossFight : public Battle {
public:
    BossFight(MapInfo map, const char* name, std::uint8_t bossType, std::uint32_t life)
        : Battle(std::move(map)), boss_(chieftain()) {
        boss_.szName = name;
        boss_.ucBossType = bossType;
        boss_.nMaxLife = life;
    }

    void noteDamage(std::uint32_t damage) { heroDamage_ += std::min(damage, lifeLeft()); }

    // Returns the hero and his rival, the one with more damage first.
    std::vector<_struOtherRank_> ranking() {
        std::vector<_struOtherRank_> entries{{1, hero().szName, heroDamage_}, {2, kRivalName, rivalDamage_}};
        if (rivalDamage_ > heroDamage_) {
            std::swap(entries[0].usRank, entries[1].usRank);
            std::swap(entries[0], entries[1]);
        }
        return entries;
    }

protected:
    static constexpr std::uint8_t kEventBoss = 2;

    void prepare() override {
        lineup.fighters = {heroFighter(players().front()->hero(), kEntrance)};
        lineup.addMonster(boss_, kLair);
    }
    void onFallen(std::uint32_t id) override {
        constexpr int kReviveSeconds = 5;
        constexpr double kBannerSeconds = 3.5;
        if (id == kBossId) after(kBannerSeconds, [this] { awardCamps(hero().ucCamp); });
        if (id == hero().idRole) reviveLater(id, kReviveSeconds);
    }

    const Fighter& hero() { return lineup.fighters.front(); }
    std::uint32_t heroDamage() const { return heroDamage_; }
    std::uint32_t lifeLeft() const { return boss_.nMaxLife - heroDamage_ - rivalDamage_; }
    // Returns the damage that the boss had life left for.
    std::uint32_t addRivalDamage(std::uint32_t damage) {
        damage = std::min(damage, lifeLeft());
        rivalDamage_ += damage;
        return damage;
    }

private:
    MonsterType boss_;
    std::uint32_t heroDamage_ = 0;
    std::uint32_t rivalDamage_ = 0;
};

// Begins after a waiting time. The server keeps the boss's life, and tells of the others' damage.
class WorldBoss : public BossFight {
public:
    WorldBoss()
        : BossFight(battleMap(1000500, MAPTYPE_BOSS_MAP, 1005, "虎牢关"), "混世魔王", kEventBoss, 70'000) {}

private:
    static constexpr std::int32_t kWaitingSeconds = 5;
    static constexpr std::int32_t kLimitSeconds = 120;
    static constexpr std::uint32_t kRivalDamagePerSecond = 900;

    // The waiting time locks the hero's skills, and only the opening of the block frees them again.
    void begin() override {
        sendLineup();
        sendToAll(makeMessage(CalendarCommand::BossLeaveTime, kWaitingSeconds, std::uint8_t{0}));
        sendToAll(makeMessage(CalendarCommand::ArenaTime, kLimitSeconds, std::uint8_t{1}));
        openBlock(0);
        sendToAll(makeEvent(BattleEvent::Start));
        after(kWaitingSeconds + 3, [this] { letRivalStrike(); });
    }

    void letRivalStrike() {
        if (hasFallen(kBossId) || players().empty()) return;
        sendToAll(makeMessage(CalendarCommand::BossDamage, kBossId, addRivalDamage(kRivalDamagePerSecond)));
        const _ranking_Info_ all{ranking()};
        const auto own = std::ranges::find(all.vecRank, hero().szName, &_struOtherRank_::strName);
        sendToAll(makeMessage(CalendarCommand::MyRank, _ranking_Info_{{*own}}));
        sendToAll(makeMessage(CalendarCommand::DamageRank, all));
        if (lifeLeft() > 0) return after(1, [this] { letRivalStrike(); });
        announceKill(kBossId);
    }
};

// This battle has no time limit: only the award ends it.
class SummonedBoss : public BossFight {
public:
    SummonedBoss()
        : BossFight(battleMap(1000600, MAPTYPE_CALLBOSS_MAP, 1006, "祭坛"), "黄巾力士", kEventBoss, 20'000) {}

private:
    void begin() override {
        constexpr std::int32_t kWaitingSeconds = 3;
        Battle::begin();
        sendToAll(makeMessage(CallBossCommand::Boss, kBossId, std::uint32_t{0}));
        sendToAll(makeMessage(CallBossCommand::Begin, kWaitingSeconds));
        after(kWaitingSeconds, [this] { sendToAll(makeMessage(CallBossCommand::Begin, std::int32_t{0})); });
    }
};

// The boss gets relief troops, one after another. The client ends the battle after a minute. The boss has
// more life than he can lose by then, since a client removes him without a word when it is gone.
class CityGuard : public BossFight {
public:
    CityGuard() : BossFight(battleMap(1000700, 0, kCityGate, "城门"), "攻城大将", kCopyBoss, 200'000) {}

    // Clients report no hits here, so the server lets each of the hero's skills strike the boss once.
    void noteCast(const __struSkillInfo__& cast) override {
        if (cast.idRole != hero().idRole) return;
        noteDamage(static_cast<std::uint32_t>(hero().nSkillAtk));
        sendToAll(makeMessage(CallBossCommand::Boss, kBossId, heroDamage()));
    }

private:
    // The client hides only those troops that stand on the map when its load ends.
    void sendEarly() override {
        for (const Cell cell : {Cell{21, 15}, Cell{22, 20}, Cell{23, 17}})
            lineup.addMonster(wolf(), cell).ucReliefTroop = 1;
        const std::vector troops(lineup.monsters.begin() + 1, lineup.monsters.end());
        lineup.monsters.resize(1);
        sendToAll(makeMessage(MonsterCommand::Types, counted<std::uint8_t>(lineup.monsterTypes)));
        sendToAll(makeMessage(MonsterCommand::Create, counted<std::uint8_t>(troops)));
    }

    void begin() override {
        Battle::begin();
        sendToAll(makeEvent(BattleEvent::Start));
        letDefendersStrike();
    }

    void letDefendersStrike() {
        after(2, [this] {
            addRivalDamage(1500);
            const std::vector<CityGuardLife> lives{{.idSync = kBossId, .life = lifeLeft()}};
            sendToAll(makeMessage(Interact::CityGuardLife, counted<std::uint8_t>(lives)));
            if (lifeLeft() > 0) letDefendersStrike();
        });
    }
};

void noteDamage(Session& player, Message& message) {
    std::uint32_t boss = 0;
    std::uint32_t damage = 0;
    auto* fight = battleOf<BossFight>(player);
    if (fight && readFields(message, boss, damage) && boss == kBossId) fight->noteDamage(damage);
}

void sendRanking(Session& player, Message&) {
    auto* fight = battleOf<BossFight>(player);
    if (!fight) return;
    CallBossRanking reply;
    for (const _struOtherRank_& entry : fight->ranking())
        reply.entries.push_back({entry.strName, entry.dwDamage});
    player.send(makeMessage(CallBossCommand::Ranking, reply));
}

const Area kBosses([](Server& server) {
    offerBattle<WorldBoss>(server, {"首领", "世界首领"});
    offerBattle<SummonedBoss>(server, {"首领", "召唤首领"});
    offerBattle<CityGuard>(server, {"首领", "守城"});
    server.on(CalendarCommand::BossDamage, noteDamage);
    server.on(CallBossCommand::Ranking, sendRanking);
});

}  // namespace

}  // namespace sample
