/*
 * Fills the town with a crowd that is the same in every run, since looks, places and extras all
 * follow from the player's number.
 */
#pragma once

#include "Protocol/HeroRecords.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "server/Town.h"
#include "support/Player.h"

namespace test {

// Lets 50 players appear around the hero, in five looks, some with wings, a mount, a badge or a tribe.
inline void crowdTheTown(Player& player) {
    player.script("getMapLayer():showPlayer(50)");
    // 37 and 50 have no common factor, so the 50 players get 50 different columns from 200 to
    // 2160. Player 3 has look 141010 and level 6, and stands at (640, 1500), because 3 * 37 % 50
    // is 11.
    for (std::uint16_t i = 0; i < 50; ++i)
        player.session().send(makeMessage(
            _MSG_PLAYER, __SRV_PLAYER_INFO__{.nID = 2'000'000U + i,
                                             .dwLookFace = 111010U + i % 5 * 10'000,
                                             .usLevel = static_cast<std::uint16_t>(2 * i),
                                             .usPosX = static_cast<std::uint16_t>(200 + i * 37 % 50 * 40),
                                             .usPosY = static_cast<std::uint16_t>(1200 + i % 6 * 100),
                                             .strName = "路人" + VLEngine::VLString(i),
                                             .wingsAniId = i % 4 == 0 ? sample::kWings : 0,
                                             .dwVipLevel = i % 4U,
                                             .szTribeName = i % 3 == 0 ? "江东水军" : "无",
                                             .idHorsePhoto = i % 7 == 0 ? sample::kMount : 0}));
    // Sending does not place anybody yet; the map's own count tells when the messages have been
    // handled.
    player.waitUntil("all have come", [] { return getMapLayer()->getPlayerCount() >= 50; });
}

}  // namespace test
