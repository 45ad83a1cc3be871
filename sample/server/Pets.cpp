#include "server/Battle.h"

// Three pets against three, while their owners only watch.
namespace sample {

namespace {

constexpr std::uint32_t kBouts = MAPNEWTYPEID_PET_BOUTS[0].first;
constexpr std::uint32_t kScuffle = MAPNEWTYPEID_PET_SCUFFLE[0].first;
constexpr std::uint32_t kStandInId = 1'800'001;

void makeWolf(Fighter& pet) {
    const MonsterType type = wolf();
    pet.szName = type.szName;
    pet.nLookface = type.nLookface;
    pet.vecMagics = type.vecMagics;
    pet.nSpeed = 3;
}

// In bouts, one pet a side fights at a time and two wins decide. In a scuffle all fight until a side is down.
class PetMatch : public Battle {
public:
    explicit PetMatch(std::uint32_t templateId)
        : Battle(battleMap(1001200, 0, templateId, "斗兽场")), lossesToLose_(templateId == kBouts ? 2 : 3) {
        echoesKills = templateId == kScuffle;
    }

private:
    // A player who comes alone meets a stand-in.
    void prepare() override {
        constexpr Cell kLeft{8, kMiddleRow};
        constexpr Cell kRight{16, kMiddleRow};
        Fighter first = heroFighter(players()[0]->hero(), kLeft, 1);
        Fighter second = players().size() > 1 ? heroFighter(players()[1]->hero(), kRight, kCamp2)
                                              : playerFighter(kStandInId, "驯兽师", 121010, kRight, kCamp2);
        first.ucMulti = second.ucMulti = 1;
        second.ucControlAi = 0;
        lineup.fighters = {first, second};

        // The first player wins the first and the third bout.
        addPets(first, {700, 250, 900});
        addPets(second, {150, 500, 150});
    }

    // On these maps a pet strikes without looking at its target's row, so all stand in one. None flinches, or
    // whoever strikes first would cut every answer short.
    void addPets(const Fighter& owner, std::initializer_list<int> attacks) {
        constexpr int kSteadfast = 100;
        int column = owner.usPosX;
        for (const int attack : attacks) {
            Fighter pet = petOf(owner, kFirstPetId + static_cast<std::uint32_t>(lineup.fighters.size()));
            if (owner.ucCamp == kCamp2) makeWolf(pet);
            pet.nAtk = pet.nSkillAtk = attack;
            pet.nIdentity = kSteadfast;
            pet.usPosX = static_cast<std::uint16_t>(column);
            pet.usPosY = kMiddleRow;
            if (map().templateId == kScuffle) {
                // Every blow hits all three, so they have three times the life.
                pet.nCurrLife = pet.nMaxLife *= 3;
                column += owner.ucCamp == kCamp1 ? -2 : 2;
            }
            lineup.fighters.push_back(pet);
        }
    }

    void sendEarly() override { sendLineup(); }

    void begin() override {
        openBlock(0);
        sendToAll(makeEvent(BattleEvent::Start));
    }

    void onFallen(std::uint32_t id) override {
        const Fighter* pet = lineup.findFighter(id);
        if (pet && ++losses_[pet->ucCamp] == lossesToLose_) awardAfterBanner(id);
    }

    // His pets give up, or they could still win after the award.
    void onPlayerLeft(std::uint32_t id) override {
        const std::uint8_t camp = lineup.findFighter(id)->ucCamp;
        for (const Fighter& fighter : lineup.fighters)
            if (fighter.idRole != id && fighter.ucCamp == camp) announceKill(fighter.idRole);
    }

    int lossesToLose_;
    std::map<std::uint8_t, int> losses_;  // by camp
};

const Area kPets([](Server& server) {
    offerBattle<PetMatch>(server, {"斗兽", "车轮战"}, 1, kBouts);
    offerBattle<PetMatch>(server, {"斗兽", "混战"}, 1, kScuffle);
    offerBattle<PetMatch>(server, {"斗兽", "双人车轮战"}, 2, kBouts);
    offerBattle<PetMatch>(server, {"斗兽", "双人混战"}, 2, kScuffle);
});

}  // namespace

}  // namespace sample
