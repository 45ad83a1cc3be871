#pragma once

#include "UI/SmallWindow.h"

struct st_AwardList;

// Shows what passing a stage would pay, six awards a page.
class PassBattleRewardController : public SmallWindow {
public:
    static PassBattleRewardController* newPassBattleRewardController() {
        return engine::make<PassBattleRewardController>();
    }
    bool init() override;
    // Shows the first twenty awards.
    void setData(const st_AwardList& list);
};
