#pragma once

#include "VLButton.h"

// A button that acts as soon as a finger comes down on it, and grows while it is pressed.
class BattleButton : public VLEngine::VLButton {
public:
    // From now on the button takes no touch, whoever enables it.
    void block();

    void setIsTouchEnabled(bool enabled) override;
    void onExit() override;
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;
    void touchesCancelled(engine::TouchSet& touches) override { touchesEnded(touches); }

protected:
    struct PressStyle {
        float restScale = 1;
        float pressedScale = 1;
        float interval = 0;  // of updataAttackStatus(), in seconds
    };

    virtual PressStyle pressStyle() const = 0;
    // Whether a finger that comes down presses this button.
    virtual bool isMeantBy(const engine::Touch& finger) const { return isOnButton(finger); }
    // Runs at each interval while the button is pressed.
    virtual void updataAttackStatus() = 0;
    // False once the finger is lifted, even when a widget above has taken that event, and on a hidden button.
    bool isHeld() const { return pressingFinger_ && isShown(); }
    void letGo();

private:
    engine::Weak<engine::Touch> pressingFinger_;
    bool isBlocked_ = false;
};
