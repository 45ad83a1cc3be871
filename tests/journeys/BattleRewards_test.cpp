/*
 * Shows the reward windows without a battle by filling the reward processor directly. A test
 * stores a reward, has the window built from it and adds that to the scene; the stage's awards
 * instead go through the processor as a message. Pictures check the layout, and taps check the
 * item details and the closing.
 */
#include "Battle/Results/BattleEndRewardController.h"
#include "Battle/Results/BattleRewardProcessor.h"
#include "Battle/Results/SinglePVPReward.h"
#include "Core/SceneFunctions.h"
#include "support/Journey.h"
#include "vlengine/VLDataTransStream.h"

namespace {

// Nothing in the game opens these windows, so the tests do, in front of a plain wall.
class BattleRewards : public test::Journey {
protected:
    static constexpr unsigned kIcon = 1501;

    BattleRewards() {
        player.logIn();
        VLEngine::VLNode* wall = VLEngine::VLNode::node();
        wall->setBackgroundColor({70, 80, 80, 255});
        runningUINode()->addChild(wall);
    }
    static BattleRewardProcessor& rewards() { return *BattleRewardProcessor::getSingleton(); }
};

TEST_F(BattleRewards, ACopysRewardShowsItsRatingTextsAndItems) {
    // Without a stored reward there is no window but null, so `setReward` has to come first.
    EXPECT_FALSE(BattleEndRewardController::newBattleEndRewardController());
    rewards().setReward(
        {2, 3, 1, {"*5经验 1200", "*5铜钱 300"}, {{"疗伤的良药", 5, kIcon}, {"一把好剑", 1, kIcon}}});
    runningUINode()->addChild(BattleEndRewardController::newBattleEndRewardController());
    wait(0.1F);
    EXPECT_TRUE(player.looksLike("battle_reward"));
    // Items count from 0, so 1 is the sword.
    player.tapWidget("2025-2025-1");
    player.waitFor("一把好剑");
    player.tap(engine::Point{20, 20});
    player.tap("确定");
    // Confirming also drops the stored reward.
    EXPECT_FALSE(rewards().getReward());

    // An empty reward is still a reward: the window opens and says that there are no items.
    rewards().setReward({});
    runningUINode()->addChild(BattleEndRewardController::newBattleEndRewardController());
    player.waitFor("没有获得物品");
    EXPECT_TRUE(player.seesWidget("2026"));
}

TEST_F(BattleRewards, AStagesAwardsFillAtMostFourPages) {
    VLEngine::VLDataTransStream reply(1);
    // The byte 40 is the number of awards and must match the pairs of name and icon that the loop
    // writes.
    reply.writeShort(1).writeInt(0).writeByte(40);
    for (int i = 1; i <= 40; ++i) reply.writeString("奖品" + std::to_string(i)).writeInt(kIcon);
    rewards().processBattleRewardMsg(reply);
    wait(0.1F);
    EXPECT_TRUE(player.looksLike("battle_pass_reward"));
}

TEST_F(BattleRewards, ADuelsRewardShowsItsResult) {
    EXPECT_FALSE(SinglePVPReward::newSinglePVPReward());
    rewards().setArenaReward({1, "*5声望 50"});
    runningUINode()->addChild(SinglePVPReward::newSinglePVPReward());
    wait(0.1F);
    EXPECT_TRUE(player.looksLike("battle_duel_reward"));
    player.tap("确定");
    EXPECT_FALSE(player.sees("声望"));
}

}  // namespace
