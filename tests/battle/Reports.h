/*
 * Gives battle tests a common way to speak for the other players: it builds hits and throws,
 * reports kills, and makes a hero whose actions are shared. The attacks are only built here; a
 * test either receives them or sends them itself.
 */
#pragma once

#include "Battle/Control/NBManager.h"
#include "Protocol/Interact.h"
#include "support/BattleBench.h"

namespace test {

// A battle in which other players report what they do.
class Reports : public test::BattleBench {
protected:
    static __stAttackInfo__ hitOn(unsigned target, std::int64_t damage, unsigned attacker = kRivalId) {
        return {.idAttacker = attacker,
                .usPosX = 1,
                .idMagic = kSwing,
                .vecTargets = {{.idRole = target, .value = SplitAmount::of(damage)}},
                .idAttackerOwner = attacker};
    }
    static __stAttackInfo__ throwOf(unsigned target) {
        constexpr unsigned kHeavyBlow = 101'004'001;
        // The thrower must be someone else: the rival throws the hero, and the hero throws whoever
        // else is named.
        __stAttackInfo__ hit = hitOn(target, 1, target == kHeroId ? kRivalId : kHeroId);
        hit.idMagic = kHeavyBlow;
        return hit;
    }
    static void kill(std::vector<std::uint32_t> victims) {
        receive(makeMessage(Interact::Kill, __stKillInfo__{kMapId, kRivalId, std::move(victims), kRivalId}));
    }
    static bool shows(NBManager::ChildTag tag) { return battleManager()->getChildByTag(tag) != nullptr; }
    static Record sharingHero() {
        Record hero = heroRecord();
        // Without this the hero fights alone and leaves out most of his hit reports.
        hero.ucMulti = 1;
        return hero;
    }
};

}  // namespace test
