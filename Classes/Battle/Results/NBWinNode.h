#pragma once

#include "Battle/Results/StampBanner.h"

// The banner of a won battle. When it ends, the rewards follow or the battle is left.
class NBWinNode : public StampBanner {
public:
    static NBWinNode* newBattleWinNode(bool withOpening);

protected:
    void onEnded() override;
};

// Lets the scripts show the story and then the rewards of a won copy. When they show neither, it is left.
void finishCopy();
