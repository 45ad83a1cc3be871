/*
 * Builds the window from the arena reward held at that moment, and gives up before the base class
 * is initialised when there is none.
 */
#include "Battle/Results/SinglePVPReward.h"

#include "Battle/Hud/HudWidgets.h"
#include "Battle/Results/BattleRewardProcessor.h"
#include "UI/ParsedNode.h"

bool SinglePVPReward::init() {
    const st_ArenaReward* reward = BattleRewardProcessor::getSingleton()->getArenaReward();
    if (!reward || !MessageWindow::init()) return false;
    setWindowType(WIN_YES);
    const auto [x, y] = middleOf(this);
    // Any result other than 0 takes the first picture.
    addImage(this, reward->ucResult != 0 ? "img/img2512.png" : "img/img2513.png", {.position = {x, y + 30}});
    addWidget(this, getItemTextNode(reward->strText.c_str()), {.position = {x, y - 10}});
    return true;
}
