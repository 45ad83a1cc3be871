#include "Protocol/BattleCommands.h"
#include "Protocol/Interact.h"
#include "server/Battle.h"

// Two players against each other, both steered by hand.
namespace sample {

namespace {

// Begins when both clients have said that they are ready. Whoever leaves has lost.
class Match : public Battle {
public:
    using Battle::Battle;

    void noteReady(const Session& player) {
        if (ready_.insert(player.hero().id()).second && ready_.size() == players().size())
            sendToAll(makeMessage(Interact::BeginBattle));
    }

protected:
    // The players join the two camps in turn. The first one runs the AI.
    void addPlayers(Cell left, Cell right) {
        for (const Session* player : players()) {
            const std::size_t place = lineup.fighters.size();
            const bool isLeft = place % 2 == 0;
            Fighter fighter = heroFighter(player->hero(), cellInParty(isLeft ? left : right, place / 2),
                                          isLeft ? kCamp1 : kCamp2);
            fighter.ucMulti = 1;
            fighter.ucControlAi = place == 0;
            lineup.fighters.push_back(fighter);
        }
    }

private:
    void onPlayerLeft(std::uint32_t id) override { awardOpponentOf(id); }

    std::set<std::uint32_t> ready_;
};

// One against one, each with a companion.
class Duel : public Match {
public:
    Duel() : Match(battleMap(1000900, MAPTYPE_REHEARSE_MAP, 1009, "演武场")) { echoesKills = true; }

private:
    void prepare() override {
        addPlayers({9, 14}, {15, 14});
        for (Fighter& fighter : lineup.fighters) giveCompanion(fighter);
    }
    void onFallen(std::uint32_t id) override {
        if (kPlayerIds.contains(id)) awardAfterBanner(id);
    }
};

// Each camp has two towers before its base. The fallen come back until a base falls.
class CampWar : public Match {
public:
    CampWar() : Match(battleMap(1001000, MAPTYPE_CAMP_WAR, 1010, "两军对垒")) {}

private:
    struct Post {
        BossType type;
        const char* name;
        Cell cell;
    };
    static constexpr Post kPosts[] = {
        {kCamp1Base, "红方大营", {4, 17}},        {kCamp1InnerTower, "红方内塔", {10, 15}},
        {kCamp1OuterTower, "红方外塔", {16, 19}}, {kCamp2OuterTower, "蓝方外塔", {31, 19}},
        {kCamp2InnerTower, "蓝方内塔", {37, 15}}, {kCamp2Base, "蓝方大营", {43, 17}},
        {kSupplyMonster, "运粮兵", {23, 14}}};

    void prepare() override {
        addPlayers({20, kMiddleRow}, {27, kMiddleRow});
        for (const Post& post : kPosts) lineup.addMonster(typeOf(post), post.cell);
    }

    static MonsterType typeOf(const Post& post) {
        constexpr int kTowerLook = 300005;
        MonsterType type = bandit();
        type.idType += post.type * 1000;
        type.szName = post.name;
        type.ucBossType = post.type;
        if (post.type == kSupplyMonster) {
            // A pick-up is reported as this much damage, which must also fell it on the other client.
            type.nMaxLife = 1000;
            return type;
        }
        type.nLookface = kTowerLook;
        type.nMaxLife = 10'000;
        type.nSpeed = 0;
        type.dwMonsterAI = 0;
        type.vecMagics.clear();
        return type;
    }

    // The HUD is built from the fighters that stand on the map when its load ends.
    void sendEarly() override {
        std::vector posts = std::exchange(lineup.monsters, {});
        sendLineup();
        lineup.monsters = std::move(posts);
        sendToAll(makeMessage(MonsterCommand::Create, counted<std::uint8_t>(lineup.monsters)));
    }

    // A hero who arrived before his controls only leads when he is told so again.
    void begin() override {
        sendToAll(makeMessage(Interact::LeaderOn, leader()));
        openBlock(0);
    }

    void onFallen(std::uint32_t id) override {
        constexpr int kReviveSeconds = 5;
        if (kPlayerIds.contains(id)) return reviveLater(id, kReviveSeconds);
        const std::size_t post = id - kFirstMonsterId;
        if (post < std::size(kPosts) && isBaseType(kPosts[post].type))
            awardCamps(kPosts[post].type == kCamp1Base ? kCamp2 : kCamp1);
    }
};

const Area kDuels([](Server& server) {
    offerBattle<Duel>(server, {"对战", "单挑"}, server.options().partySize);
    offerBattle<CampWar>(server, {"对战", "两军对垒"}, server.options().partySize);
    server.on(Interact::BeginBattle, [](Session& player, Message&) {
        if (auto* match = battleOf<Match>(player)) match->noteReady(player);
    });
});

}  // namespace

}  // namespace sample
