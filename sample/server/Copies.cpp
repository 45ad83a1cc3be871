/*
 * Sets up battles against monsters and offers them as menu options. Each class fills the inherited
 * lineup in prepare and answers deaths in onFallen, while Battle runs the rest. The larger battle
 * opens its next block itself when several heroes share it. The area at the end ties each option
 * to a class, a party size and a map, so that one class serves several options.
 */
#include "server/Battle.h"

#include "server/Npcs.h"

// Battles against monsters, alone and side by side.
namespace sample {

namespace {

constexpr Cell kEntrance{5, kMiddleRow};

// One block with a few monsters.
class Skirmish : public Battle {
public:
    explicit Skirmish(MapInfo map) : Battle(std::move(map)) {}

private:
    void prepare() override {
        // Takes in only the first player, so this class suits options with a party of one.
        lineup.fighters = {heroFighter(players().front()->hero(), kEntrance)};
        lineup.addMonster(wolf(), {16, 15});
        lineup.addMonster(wolf(), {19, 20});
        lineup.addMonster(bandit(), {21, kMiddleRow});
    }

    // Clients know no loss on a chain of maps, so a hero who falls there comes back to life.
    void onFallen(std::uint32_t id) override {
        constexpr int kReviveSeconds = 5;
        // The test of the id keeps fallen monsters from being revived as well.
        if (map().kind == MAPTYPE_THROUGH_MAP && kPlayerIds.contains(id)) reviveLater(id, kReviveSeconds);
    }
};

// Three blocks, with two bosses in the last. Each hero has a military aid.
class Stronghold : public Battle {
public:
    enum Health { Fit, Wounded };
    Stronghold(MapInfo map, Health health)
        : Battle(std::move(map), {.step = 24, .width = 24, .last = kLastBlock}), health_(health) {}

private:
    static constexpr std::uint8_t kLastBlock = 2;

    void prepare() override {
        for (const Session* player : players()) addHero(player->hero());

        lineup.addMonster(wolf(), {16, 15});
        lineup.addMonster(wolf(), {19, 20});
        lineup.addMonster(bandit(), {21, kMiddleRow});
        // Cell and block number have to agree. With blocks of 24 columns, 40 to 44 lie in block 1,
        // and 66 to 68 in block 2.
        lineup.addMonster(bandit(), {40, 15}, 1);
        lineup.addMonster(wolf(), {42, 18}, 1);
        lineup.addMonster(bandit(), {44, 20}, 1);

        MonsterType deputy = chieftain();
        // The deputy is a changed copy of the chieftain. As his name and life differ, he needs a
        // type id of his own.
        deputy.idType += 1000;
        deputy.szName = "二当家";
        deputy.nMaxLife = 6000;
        lineup.addMonster(chieftain(), {66, 16}, kLastBlock);
        lineup.addMonster(deputy, {68, 20}, kLastBlock);
    }

    void addHero(const Character& hero) {
        // Counts the heroes added before this one, so it has to be read before the push below. The
        // first hero gets 0, and with it the control of the AI; the number also sets his cell and
        // his aid's id.
        const auto place = static_cast<std::uint32_t>(lineup.fighters.size());
        Fighter fighter = heroFighter(hero, cellInParty(kEntrance, place));
        fighter.ucMulti = isShared_ = players().size() > 1;
        fighter.ucControlAi = place == 0;
        if (health_ == Wounded) fighter.nCurrLife = 200;
        lineup.aids.push_back(giveAid(fighter, kFirstAidId + place));
        lineup.fighters.push_back(fighter);
    }

    // A client that fights alone opens the blocks itself.
    void onFallen(std::uint32_t) override {
        // Monsters of other blocks count as done, so only the open block matters. When its third
        // monster falls, block 0 is cleared and block 1 opens.
        const bool isCleared =
            std::ranges::all_of(lineup.monsters, [this](const __ST_MONSTERINFO__& monster) {
                return monster.ucCutIndex != block_ || hasFallen(monster.idRole);
            });
        // The number goes up before the block opens, so later deaths are judged by the new block.
        // After the last block it stays as it is.
        if (isShared_ && isCleared && block_ < kLastBlock) openBlock(++block_);
    }

    Health health_;
    // The open block of a shared battle. It stays 0 for a hero who fights alone.
    std::uint8_t block_ = 0;
    bool isShared_ = false;
};

const Area kCopies([](Server& server) {
    const MapInfo stronghold = battleMap(1000300, MAPTYPE_COPYMAP, 1003, "黑风寨");
    offerBattle<Skirmish>(server, {"副本", "初战"}, 1,
                          battleMap(1000200, MAPTYPE_COPYMAP, 1002, "镇外山道", 1002));
    offerBattle<Stronghold>(server, {"副本", "黑风寨"}, 1, stronghold, Stronghold::Fit);
    offerBattle<Stronghold>(server, {"副本", "带伤上阵"}, 1, stronghold, Stronghold::Wounded);
    offerBattle<Skirmish>(server, {"副本", "过关斩将"}, 1,
                          battleMap(1000301, MAPTYPE_THROUGH_MAP, 1013, "过关斩将"));
    offerBattle<Stronghold>(server, {"副本", "双人闯寨"}, server.options().partySize,
                            battleMap(1000800, MAPTYPE_COPYMAP, 1008, "黑风寨"), Stronghold::Fit);
    offerFirst(server, kCaptain, "副本");
});

}  // namespace

}  // namespace sample
