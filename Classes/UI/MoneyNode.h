#pragma once

#include "VLNode.h"

#include <cstdint>

// Shows how much money the hero has, of either kind.
class MoneyNode : public VLEngine::VLNode {
public:
    // Takes, in design units, the gap between the two panels, their width together, and their height. Returns
    // null without the picture of the coins.
    static MoneyNode* newMoneyNode(int gap, int width, int height) {
        return engine::make<MoneyNode>(gap, width, height);
    }
    bool init(int gap, int width, int height);

    // A timer calls this every second. The argument is ignored.
    void refreshMoney(float seconds = 0);

    // Writes large amounts in ten thousands and hundred millions; a rest that is small beside them is left
    // out.
    static VLEngine::VLString amountText(std::uint32_t amount);

private:
    bool addPanel(int tag, float x, engine::Size size, float coinX);
    void showAmount(int panel, std::uint32_t amount);
};
