/*
 * Updates the widgets that show one fighter's life, mana, portrait and skill. The maxima have to
 * be set before the values, since a gauge ignores a value above its max and scales its bar by it.
 * Widgets are checked before use, so a layout may lack some of them.
 */
#include "Battle/Hud/FighterSide.h"

#include "Battle/Hud/HudWidgets.h"
#include "DesignUnits.h"
#include "UI/Icons.h"
#include "VLImage.h"
#include "VLLabel.h"

using namespace VLEngine;

void HudGauge::show(int value) const {
    if (!bar || value > max) return;
    showStretch(bar.get(), image, 0, shareOf(value, max));
    showNumber(value);
}

void HudGauge::showNumber(int value) const {
    if (number) number->setText((VLString(value) + "/" + max).c_str());
}

void FighterSide::setMaxima(int maxLife, int maxMana) {
    if (maxMana >= 0) mana.max = maxMana;
    if (maxLife < 0) return;
    life.max = maxLife;
    // Only the number changes here; the bar waits for the next show().
    life.showNumber(maxLife);
}

void FighterSide::showPortrait(int lookface) const {
    const VLString* file = portrait ? getInstanceFaceImgPath(lookface) : nullptr;
    if (!file) return;
    const VLTileTransform mirror = portrait->getTransform();  // a new image would forget it
    portrait->setImage(file->c_str());
    portrait->setTransform(mirror);
}

void FighterSide::showSkillName(const char* name) const {
    if (skill) skill->setText(name);
}

void FighterSide::showSkillSeconds(int seconds) const {
    constexpr int kSecondsTag = 1;
    if (!skill) return;
    skill->setIsVisible(seconds >= 0);
    if (seconds < 0) return;
    // Each call adds a new label, so the previous number has to go first or the two would overlap.
    skill->removeChildByTag(kSecondsTag, true);
    const auto [width, height] = getNodeContentSize(skill.get());
    addLabel(skill.get(), VLString(seconds).c_str(), 12,
             {.position = {width + 3, height / 2}, .anchor = kMiddleLeft, .tag = kSecondsTag});
}
