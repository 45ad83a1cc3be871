/*
 * Picks one of two looks and leaves the whole animation to StampBanner, which calls onEnded when
 * it is over. A victory has an opening before the stamps, while a defeat starts stamping at once.
 */
#include "Battle/Results/NB_3V3_PVP_ResultNode.h"

#include "Battle/State/NewBattleMessage.h"
#include "Core/Send.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/BattleMaps.h"

namespace {

constexpr StampBanner::Look kWonLook{.stamps = StampBanner::kVictoryStamps,
                                     .spacing = 40,
                                     .background = StampBanner::kVictoryBackground,
                                     .hasOpening = true};
constexpr StampBanner::Look kLostLook{.stamps = {"3.4/3v3/new34043.png", "3.4/3v3/new34044.png",
                                                 "3.4/3v3/new34045.png", "3.4/3v3/new34046.png"},
                                      .spacing = 40,
                                      .background = "3.4/3v3/new34041.png"};

}  // namespace

NB_3V3_PVP_ResultNode* NB_3V3_PVP_ResultNode::newBattle_3V3_PVP_ResultNode(bool won) {
    return engine::make<NB_3V3_PVP_ResultNode>(won ? kWonLook : kLostLook);
}

void NB_3V3_PVP_ResultNode::onEnded() {
    // On other maps the banner ends without a message. The fighter's id is read now and not when
    // the banner was made, so it is the one held at the end.
    if (isOn(k3v3Maps))
        send(makeMessage(SwornPvpCommand::BoutShown, NewBattleMessage::getSingleton()->getOutFighterId()));
}
