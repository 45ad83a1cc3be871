#pragma once

#include "UI/MessageWindow.h"

// Shows the result and the reward of a duel, as BattleRewardProcessor holds them.
class SinglePVPReward : public MessageWindow {
public:
    // Null without a reward.
    static SinglePVPReward* newSinglePVPReward() { return engine::make<SinglePVPReward>(); }
    bool init() override;
};
