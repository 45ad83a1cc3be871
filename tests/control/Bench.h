/*
 * Sets up battles for the tests of the controls and the hud: a hero with three skills, a start
 * that runs to the first frame, and short ways to the manager, the hud and the hero.
 */
#pragma once

#include "Battle/Control/NBManager.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Widgets.h"
#include "support/BattleBench.h"

#include <gmock/gmock.h>

namespace test {

// A battle in which the hero has the swordsman's skills.
class ControlBench : public BattleBench {
protected:
    static constexpr unsigned kDash = 101'005'001;   // slot 2: 10 mana, 4 seconds
    static constexpr unsigned kWhirl = 101'007'001;  // slot 4: 20 mana, 8 seconds
    static constexpr unsigned kUltimate = 101'009'001;

    static Record swordsman() {
        Record record = heroRecord();
        record.vecMagics = {kDash, kWhirl, kUltimate};
        return record;
    }
    void fight(std::uint32_t kind = MAPTYPE_COPYMAP, std::uint32_t templateId = 1,
               const Record& record = swordsman()) {
        // The hero joins after the map is entered and before the battle starts. Tests then begin
        // one frame into the battle.
        enter(kind, templateId);
        add(record);
        start();
        stage.wait(Stage::kFrameSeconds);
    }

    // Looked up at each call, so after another fight() these give the current objects.
    static NBManager& manager() { return *battleManager(); }
    static BattleHeroFace& hud() { return *battleHud(); }
    static NBRole& hero() { return *heroFighter(); }
    static VLEngine::VLNode* child(int tag) { return manager().getChildByTag(tag); }
    static bool shows(VLEngine::VLNode* widget) { return widget && widget->isShown(); }
};

}  // namespace test
