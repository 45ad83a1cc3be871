#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/Object.h"
#include "engine/Singleton.h"
#include "vlengine/VLString.h"

namespace VLEngine {
class VLDataTransStream;
}

// What a battle in a copy paid out.
struct st_BattleReward {
    struct Item {
        VLEngine::VLString strTip;
        int nCount = 0;
        unsigned idIcon = 0;
    };

    std::uint8_t ucStarCount = 0;
    std::uint8_t ucBarValue1 = 0;
    std::uint8_t ucBarValue2 = 0;
    std::vector<VLEngine::VLString> strText;  // marked up
    std::vector<Item> stItems;
};

// What a duel paid out.
struct st_ArenaReward {
    std::uint8_t ucResult = 0;  // 0 for a loss
    VLEngine::VLString strText;
};

// Holds the rewards that the native reward windows show. In today's game the scripts show all rewards: nobody
// stores one here, and no message id is known for the reply.
class BattleRewardProcessor : public engine::Object, public engine::Singleton<BattleRewardProcessor> {
public:
    // Null without a reward.
    const st_BattleReward* getReward() const { return m_pReward ? &*m_pReward : nullptr; }
    const st_ArenaReward* getArenaReward() const { return m_pArenaReward ? &*m_pArenaReward : nullptr; }
    void setReward(st_BattleReward reward) { m_pReward = std::move(reward); }
    void setArenaReward(st_ArenaReward reward) { m_pArenaReward = std::move(reward); }
    void clearReward() { m_pReward.reset(); }
    void clearArenaReward() { m_pArenaReward.reset(); }

    // Asks what passing a stage would pay.
    void sendLookOutPassReward(unsigned char kind, int stage);
    // Shows the answer, and then hands the message to the scripts.
    void processBattleRewardMsg(VLEngine::VLDataTransStream& message);

private:
    std::optional<st_BattleReward> m_pReward;
    std::optional<st_ArenaReward> m_pArenaReward;
};
