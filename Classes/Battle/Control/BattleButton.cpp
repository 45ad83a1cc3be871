#include "Battle/Control/BattleButton.h"

#include "engine/Touch.h"

void BattleButton::block() {
    isBlocked_ = true;
    setIsTouchEnabled(false);
}

void BattleButton::setIsTouchEnabled(bool enabled) {
    VLButton::setIsTouchEnabled(enabled && !isBlocked_);
    letGo();
}

void BattleButton::onExit() {
    letGo();
    VLButton::onExit();
}

void BattleButton::letGo() {
    pressingFinger_ = nullptr;
    setScale(pressStyle().restScale);
    unschedule({this, &BattleButton::updataAttackStatus});
}

// The other thumb may come down on the joystick in the same event, so every touch is looked at, and the
// button takes only its own finger out of the event.
void BattleButton::touchesBegan(engine::TouchSet& touches) {
    if (pressingFinger_ || !getIsTouchEnabled() || !isShown()) return;
    for (const engine::Ref<engine::Touch>& touch : touches.snapshot()) {
        if (isClipped(touch->locationInWorld()) || !isMeantBy(*touch)) continue;
        // The press begins before the click, which may switch the button off and so end it.
        pressingFinger_ = touch;
        touches.remove(touch);
        setScale(pressStyle().pressedScale);
        schedule({this, &BattleButton::updataAttackStatus}, pressStyle().interval);
        notifyClicked();
        return;
    }
}

void BattleButton::touchesMoved(engine::TouchSet& touches) {
    if (touches.contains(pressingFinger_.get()) && !isOnButton(*pressingFinger_.get())) letGo();
}

void BattleButton::touchesEnded(engine::TouchSet& touches) {
    const engine::Touch* finger = pressingFinger_.get();
    if (!touches.contains(finger)) return;
    if (isOnButton(*finger)) touches.remove(finger);
    letGo();
}
