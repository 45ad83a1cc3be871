#pragma once

#include "VLNode.h"

#include <cstdint>

// How much money the hero has, of either kind.
class MoneyNode : public VLEngine::VLNode {
public:
    // Design units: the gap between the two panels, their width together, and their height. Null without the
    // picture of the coins.
    static MoneyNode* newMoneyNode(int gap, int width, int height) {
        return engine::make<MoneyNode>(gap, width, height);
    }
    bool init(int gap, int width, int height);

    // Happens by itself every second. The time counts for nothing.
    void refreshMoney(float seconds = 0);

    // Large amounts in ten thousands and hundred millions; a rest that is small beside them is left out.
    static VLEngine::VLString amountText(std::uint32_t amount);

private:
    bool addPanel(int tag, float x, engine::Size size, float coinX);
    void showAmount(int panel, std::uint32_t amount);
};
