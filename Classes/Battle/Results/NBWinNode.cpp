/*
 * Chooses the look of the victory banner and decides what follows when it has ended. onEnded()
 * tests the kind of map from top to bottom and takes the first match; on other maps nothing more
 * happens. Depending on the map, the next step is a script, the win info or a request to leave.
 */
#include "Battle/Results/NBWinNode.h"

#include "Battle/State/NewBattleMessage.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

namespace {

constexpr StampBanner::Look kPlainLook{.stamps = StampBanner::kVictoryStamps, .spacing = 40};
constexpr StampBanner::Look kOpeningLook{
    .stamps = {"img/new00667.png", "img/new00668.png", "img/new00669.png", "img/new00670.png"},
    .spacing = 30,
    .background = StampBanner::kVictoryBackground,
    .hasOpening = true};

constexpr MapSet kAwardAfterBannerMaps =
    kArenaMaps | kEscortOrTreasureMaps | kWorldBossMaps |
    kinds(MAPTYPE_SINGLE_TREE_MAP | MAPTYPE_INNER_DEMON_MAP | MAPTYPE_REHEARSE_MAP | MAPTYPE_SCRIPTED_DUEL |
          MAPTYPE_MINI_BOSS_MAP);

}  // namespace

NBWinNode* NBWinNode::newBattleWinNode(bool withOpening) {
    return engine::make<NBWinNode>(withOpening ? kOpeningLook : kPlainLook);
}

void NBWinNode::onEnded() {
    if (isOn(kinds(MAPTYPE_COPYMAP)))
        finishCopy();
    else if (isOn(kinds(MAPTYPE_NEWBIE_COPY)))
        callScript("OpenAnimation_LeaveMap");
    else if (isOn(kAwardAfterBannerMaps))
        NewBattleMessage::getSingleton()->showWinInfo();
    else if (isOn(kHundredBattlesMaps))
        NewBattleMessage::getSingleton()->sendLeaveCopyMapMessage();
}

void finishCopy() {
    constexpr int kPlotAtEnd = 2;
    // Set before the script call, so that the plot script can find it.
    LuaReCall::getSingleton()->setnID(kPlotAtEnd);
    // A result other than 0 ends the chain here, and the same goes for the reward script. The
    // message to leave is sent only when both return 0.
    if (callScript("PlotDailog_showPlotDailog") != 0) return;
    if (callScript("BattleRewards_showBattleRewardsWnd") != 0) return;
    NewBattleMessage::getSingleton()->sendLeaveCopyMapMessage();
}
