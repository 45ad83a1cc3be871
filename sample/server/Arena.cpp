#include "Protocol/BattleCommands.h"
#include "server/Battle.h"

// One player against a rival whom his own client runs. Each has a pet and an aid.
namespace sample {

namespace {

constexpr std::uint32_t kRivalId = 1'800'001;
constexpr std::uint32_t kSwordsman = 111010;
constexpr std::uint32_t kHeroAi = 21;
constexpr std::uint32_t kRivalAi = 22;
constexpr std::int32_t kSeconds = 90;

// In the arena the AI runs both players. In the temple the player steers, and a script runs the rival.
class Arena : public Battle {
public:
    Arena(std::uint32_t kind, const char* name) : Battle(battleMap(1000400, kind, 1004, name)) {}

private:
    void prepare() override {
        Fighter hero = heroFighter(players().front()->hero(), {8, kMiddleRow});
        Fighter rival = playerFighter(kRivalId, "擂主", kSwordsman, {18, kMiddleRow}, kCamp2);
        rival.ucControlAi = 0;
        rival.nAtk = rival.nSkillAtk = rival.nAtk / 2;
        hero.dwMonsterAI = kHeroAi;
        rival.dwMonsterAI = kRivalAi;
        lineup.arenaAis = {playerAi(kHeroAi, static_cast<std::uint32_t>(hero.nLookface)),
                           playerAi(kRivalAi, kSwordsman)};
        lineup.aids = {giveAid(hero, kFirstAidId), giveAid(rival, kFirstAidId + 1)};
        lineup.fighters = {hero, rival, petOf(hero, kFirstPetId), petOf(rival, kFirstPetId + 1)};
    }

    // The client does nothing when its clock reaches zero.
    void begin() override {
        Battle::begin();
        sendToAll(makeMessage(CalendarCommand::ArenaTime, kSeconds, std::uint8_t{1}));
        after(kSeconds, [this] {
            if (!std::exchange(isOver_, true))
                sendAward(*players().front(), BattleAward::BrokenOff, "时辰已到，不分胜负。");
        });
    }

    void onFallen(std::uint32_t id) override {
        const Fighter* fallen = lineup.findFighter(id);
        if (!fallen) return;
        const bool isCampDown = std::ranges::all_of(lineup.fighters, [&](const Fighter& fighter) {
            return fighter.ucCamp != fallen->ucCamp || hasFallen(fighter.idRole);
        });
        if (isCampDown && !std::exchange(isOver_, true)) awardAfterBanner(id);
    }

    bool isOver_ = false;
};

const Area kArena([](Server& server) {
    offerBattle<Arena>(server, {"擂台", "竞技场"}, 1, MAPTYPE_ARENA, "竞技场");
    offerBattle<Arena>(server, {"擂台", "决斗神殿"}, 1, MAPTYPE_DUEL, "决斗神殿");
});

}  // namespace

}  // namespace sample
