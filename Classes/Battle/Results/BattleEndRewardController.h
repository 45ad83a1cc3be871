#pragma once

#include "UI/SmallWindow.h"

struct st_BattleReward;

// Shows the reward that BattleRewardProcessor holds: stars, two bars, texts and items. Closing the window
// drops the reward.
class BattleEndRewardController : public SmallWindow {
public:
    // Null without a reward or its layout.
    static BattleEndRewardController* newBattleEndRewardController() {
        return engine::make<BattleEndRewardController>();
    }
    bool init() override;
    // Called once, when the window closes; after the OK button, the window has that button's tag.
    void setReturnSelector(const engine::Callback<BattleEndRewardController*>& callback) {
        returned_ = callback;
    }
    void onEnter() override;
    void onExit() override;

private:
    void showRating(VLNode* layout, const st_BattleReward& reward);
    void showTexts(VLNode* layout, const st_BattleReward& reward);
    void showItems(VLNode* layout, const st_BattleReward& reward);
    void onClickItem(VLNode* button);
    void onClickOk(VLNode* button);

    engine::Callback<BattleEndRewardController*> returned_;
};
