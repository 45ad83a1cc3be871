/*
 * Checks what a fight does when the server reports that a fighter leaves. On most maps the living
 * are taken out with the next tick and the dead stay, while the result of the fight is settled at
 * once.
 */
#include "Battle/Control/NBManager.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "support/BattleBench.h"

namespace {

class LeavingFighters : public test::BattleBench {
protected:
    static void leave(unsigned id) {
        receive(makeMessage(_MSG_ACTION, __SRV_ACTION_INFO__{.idUser = id, .usAction = actionLeaveMap}));
    }
};

TEST_F(LeavingFighters, TheLivingGoWithTheNextTickAndTheDeadStay) {
    enter();
    NBRole* hero = add(heroRecord());
    // The pet's talent goes with it: the hero's value drops from 0.5 to 0 at once, while the pet
    // itself is there until the tick.
    add(petRecord(heroRecord()))->setJianShangBiTalentEud(true);
    add(playerRecord(kRivalId, 1))->setStatusDeath();
    hero->setJianShangBi(0.5F);

    leave(kPetId);
    leave(kRivalId);
    // The test adds no monster, so this id must simply be passed over.
    leave(kMonsterId);
    EXPECT_EQ(hero->getJianShangBi(), 0);
    EXPECT_NE(fighterById(kPetId), nullptr);
    stage.wait(0.1F);
    EXPECT_EQ(fighterById(kPetId), nullptr);
    EXPECT_NE(fighterById(kRivalId), nullptr);
}

TEST_F(LeavingFighters, TheLastLivingPlayerLosesTheCopy) {
    enter();
    add(heroRecord());
    add(playerRecord(kRivalId, 1))->setCurLife(0);  // he is still falling
    leave(kRivalId);
    stage.wait(0.1F);
    EXPECT_FALSE(battle().getIsFinishFight());
    // No frame follows: the fight has to be over as soon as the message is handled.
    leave(kHeroId);
    EXPECT_TRUE(battle().getIsFinishFight());
}

TEST_F(LeavingFighters, GoAtOnceOnAChainMap) {
    enter(MAPTYPE_THROUGH_MAP);
    add(heroRecord());
    ASSERT_EQ(getMapLayer()->getSameCampNBRoles(1, 0, {}).size(), 1U);
    EXPECT_TRUE(getMapLayer()->getSameCampNBRoles(1, 100, {}).empty());
    // Here the fighter is gone without a tick, so nothing may rely on him afterwards.
    leave(kHeroId);
    EXPECT_EQ(battleManager()->getSelf(), nullptr);
}

}  // namespace
