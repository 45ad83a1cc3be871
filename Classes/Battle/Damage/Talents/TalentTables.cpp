/*
 * Empties the talent tables between bouts, takes out what a leaving fighter brought, and joins or
 * sums entries for the callers.
 */
#include "Battle/Damage/Talents/TalentTables.h"

#include "Battle/Damage/Common.h"

#include <algorithm>

void TalentTables::clearForNextBout() {
    TalentTables next;
    // What isn't moved over is lost, so a table that should outlast a bout needs a line here.
    next.supports = std::move(supports);
    next.wildfires = std::move(wildfires);
    *this = std::move(next);
}

void TalentTables::removeFighter(std::uint32_t owner, std::uint32_t fighter) {
    // A fighter that brought no block talent leaves the owner's bonus in place.
    if (blockBonusPets.erase(fighter) != 0) blockBonuses.erase(owner);
    skillAttackBonuses.erase(fighter);
    baMenJinSuo.erase(fighter);
    // The weakening ends with the first of the owner's fighters to leave, whichever has brought it.
    if (weakenings.erase(owner) != 0) petGuards.erase(fighter);

    // The entry stays with pet 0 instead of being erased, so that supportTime() can still end a
    // running support.
    if (const auto support = supports.find(owner);
        support != supports.end() && support->second.pet == fighter)
        support->second.pet = 0;

    if (const auto entry = extraDamages.find(owner); entry != extraDamages.end()) {
        auto& strikes = entry->second;
        const auto own = std::ranges::find(strikes, fighter, &_TalentExtraDamage_::petId);
        if (own != strikes.end()) strikes.erase(own);
        if (strikes.empty()) extraDamages.erase(entry);
    }
}

void TalentTables::disableJiaShang(std::uint32_t owner) {
    jiaShang.erase(owner);
}

float TalentTables::burningSecondsOf(std::uint32_t pet) const {
    const auto* talent = findIn(burningTalents, pet);
    if (!talent) return 0;
    const auto* wildfire = findIn(wildfires, pet);
    // With a duration of 5 and 2 extra seconds this gives 7; a wildfire without a burning talent
    // has already returned 0.
    return talent->duration + (wildfire ? wildfire->extraSeconds : 0);
}

std::int64_t TalentTables::skillAttackBonusOf(std::uint32_t owner) const {
    std::int64_t sum = 0;
    for (const auto& [pet, entry] : skillAttackBonuses)
        if (entry.owner == owner) sum += entry.bonus;
    return sum;
}
