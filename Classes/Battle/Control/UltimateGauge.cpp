/*
 * Shows how far the ultimate is charged and switches to a ready look when it is full. showCharge
 * does the work: it derives the missing percentage, setReady sets the dial, mask and touches to
 * match, and createDaZhaoCoolAni adds the effect. The parts are found by tag.
 */
#include "Battle/Control/UltimateGauge.h"

#include "Battle/Control/SkillButton.h"
#include "Battle/Hud/HudWidgets.h"
#include "VLProgressTimer.h"
#include "VLProgressTo.h"

#include <algorithm>

using namespace VLEngine;

namespace {

constexpr int kButtonTag = 5006;
constexpr int kMaskTag = 5006;  // in the button
constexpr int kDialTag = 6006;
constexpr int kReadyEffectTag = 2223;
constexpr int kReadyEffect = 1060;
constexpr int kReadyButtonZOrder = 50;

}  // namespace

bool UltimateGauge::init(SkillButton* button) {
    VLProgressTimer* dial = VLProgressTimer::progressWithFile(uiImagePath("2.0/fight/new01017.pn"));
    if (!dial || !initWithFile(uiImagePath("2.0/fight/new01016.pn"))) return false;
    addWidget(this, dial, {.position = middleOf(this), .tag = kDialTag});
    addWidget(this, button, {.position = middleOf(this), .tag = kButtonTag});
    return addImage(button, "img/new00602.pn", {.position = middleOf(button), .tag = kMaskTag}) != nullptr;
}

SkillButton* UltimateGauge::button() {
    return childOf<SkillButton>(this, kButtonTag);
}

// The dial covers the part that is still to be charged.
void UltimateGauge::showCharge(int charge, float seconds) {
    auto* dial = childOf<VLProgressTimer>(this, kDialTag);
    if (!dial) return;
    // The charge counts tenths of a percent: 750 leaves 25. At 990 exactly 1 is missing, which
    // isn't ready yet; 991 leaves 0.9 and is. A negative charge counts as empty.
    const float missingPercent = 100 - static_cast<float>(std::max(charge, 0)) / 10;
    // An earlier sweep would go on moving the dial towards its old value.
    dial->stopAllActions();
    setReady(missingPercent < 1);
    if (isReady_) return createDaZhaoCoolAni();
    // Starts from what the dial shows now, so a sweep cut short goes on without a jump.
    if (seconds > 0)
        dial->runAction(VLProgressFromTo::actionWithDuration(seconds, dial->getPercentage(), missingPercent));
    else
        dial->setPercentage(missingPercent);
}

void UltimateGauge::setReady(bool ready) {
    isReady_ = ready;
    setShown(getChildByTag(kDialTag), !ready);
    // Has to go, or createDaZhaoCoolAni would take the next full charge for one already shown.
    if (!ready) removeChildByTag(kReadyEffectTag, true);
    SkillButton* skill = button();
    if (!skill) return;
    setShown(skill->getChildByTag(kMaskTag), !ready);
    if (skill->getIsTouchEnabled() != ready) skill->setIsTouchEnabled(ready);
}

void UltimateGauge::createDaZhaoCoolAni() {
    // showCharge may come again while the gauge is full; the running effect is kept.
    if (getChildByTag(kReadyEffectTag)) return;
    addEffect(this, kReadyEffect, kReadyEffectTag);
    if (SkillButton* skill = button()) reorderChild(skill, kReadyButtonZOrder);
}
