#pragma once

#include "Battle/Control/BattleButton.h"

// The attack button. It clicks again and again while it is held.
class AttAckBtn : public BattleButton {
protected:
    PressStyle pressStyle() const override { return {.pressedScale = 1.3F, .interval = 0.09F}; }
    void updataAttackStatus() override {
        if (isHeld())
            notifyClicked();
        else
            letGo();
    }
};
