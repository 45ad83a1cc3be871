/*
 * Shows a slot's button and keeps its marks as tagged children, so the children themselves are the
 * record of what is on. NBManager adds and removes marks as the slot's state changes. Where
 * buttons overlap, isMeantBy settles which of them a touch belongs to.
 */
#include "Battle/Control/SkillButton.h"

#include "Battle/Control/ControllerState.h"
#include "Battle/Hud/HudWidgets.h"
#include "VLAnimationNode.h"
#include "VLImage.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr const char* kCoolDownImage = "img/new00602.png";
constexpr const char* kNoManaImage = "img/new00640.png";
constexpr const char* kLockImage = "3.3/brother//new33021.png";
constexpr int kReadyFlashEffect = 1045;

}  // namespace

bool SkillButton::init(int slot) {
    // Must come first: pressStyle() below reads the slot, and so do the tags of all marks.
    slot_ = slot;
    setScale(pressStyle().restScale);
    return BattleButton::init();
}

BattleButton::PressStyle SkillButton::pressStyle() const {
    constexpr float kInterval = 1.0F / 30;
    if (slot_ == kUltimateSlot) return {.pressedScale = 1.2F, .interval = kInterval};
    return {.restScale = 1.2F, .pressedScale = 1.4F, .interval = kInterval};
}

// The buttons are drawn larger than they are laid out, so some overlap. There the finger means the one whose
// middle is nearest, even when that one takes no touches.
bool SkillButton::isMeantBy(const engine::Touch& finger) const {
    if (!isOnButton(finger)) return false;
    const auto distanceTo = [&finger](const SkillButton& button) {
        return engine::distance(finger.locationInWorld(), button.toWorld(button.getContentSize().middle()));
    };
    return std::ranges::none_of(*getParent()->getChildren(), [&](engine::Object* sibling) {
        const auto* other = dynamic_cast<SkillButton*>(sibling);
        // The comparison is strict, so the button can't lose to itself when the loop reaches it.
        return other && other->isShown() && other->isOnButton(finger) &&
               distanceTo(*other) < distanceTo(*this);
    });
}

bool SkillButton::add(Mark mark) {
    if (has(mark)) return false;
    // Slot 3 without mana gets tag 7003.
    const int tag = tagOf(mark);
    switch (mark) {
        case Mark::CoolDown:
            return addImage(this, kCoolDownImage, {.anchor = kLowerLeft, .tag = tag}) != nullptr;
        case Mark::NoMana:
            return addImage(this, kNoManaImage, {.position = middleOf(this), .tag = tag}) != nullptr;
        case Mark::ReadyFlash:
            // The flash takes itself off when it has played, which lets it be added again later.
            return playEffectOnce(this, kReadyFlashEffect, tag, 10, {this, &SkillButton::removeReadyFlash}) !=
                   nullptr;
        case Mark::Seal:
        // Both share an image but not a tag, so lifting a lock leaves a seal in place.
        case Mark::Lock:
            return addImage(this, kLockImage, {.position = middleOf(this), .tag = tag}) != nullptr;
    }
    return false;
}

void SkillButton::showCoolDown(float share) {
    auto* mask = childOf<VLImage>(this, tagOf(Mark::CoolDown));
    if (!mask) return;
    const auto [width, height] = getContentSize();
    // Cuts the lower part out of the image: a share of 0.25 at height 80 starts at 60 and is 20
    // high. The mask's lower left anchor keeps that strip at the bottom.
    mask->setImage(uiImagePath(kCoolDownImage), engine::Rect(0, (1 - share) * height, width, share * height));
}
