#pragma once

#include "engine/Ref.h"

namespace VLEngine {
class VLImage;
class VLLabel;
}  // namespace VLEngine

// A bar of life or mana with its number, "value/max".
struct HudGauge {
    // Ignores a value above the max.
    void show(int value) const;
    void showNumber(int value) const;

    const char* image = nullptr;
    int max = 1;
    engine::Weak<VLEngine::VLImage> bar{};
    engine::Weak<VLEngine::VLLabel> number{};
};

// What the HUD shows of the hero, or of the opponent. Widgets that the layout lacks are null.
struct FighterSide {
    // A negative max stays as it is.
    void setMaxima(int maxLife, int maxMana);
    void showPortrait(int lookface) const;
    void showSkillName(const char* name) const;
    // Negative seconds hide the skill.
    void showSkillSeconds(int seconds) const;

    HudGauge life{.image = "blood/new00712.png"};
    HudGauge mana{.image = "blood/new00715.png"};
    engine::Weak<VLEngine::VLImage> portrait;
    engine::Weak<VLEngine::VLLabel> skill;
    engine::Weak<VLEngine::VLImage> powerDown;
};
