#pragma once

#include "Battle/Battle.h"
#include "Battle/Damage/DamageTerms.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Battle/Timers.h"
#include "Data/SkillRecords.h"
#include "Protocol/SkillIds.h"

#include <algorithm>
#include <optional>

// What the sources of the damage model, the buffs and the talents all need. Other areas don't include this.

inline NewBattleMessage& battle() {
    return *NewBattleMessage::getSingleton();
}

// Whether the hero sits out the running bout of a 3v3.
bool isHeroWatching();

// Counts a running time down, and returns true when it has just run out; it is then empty.
bool countDown(std::optional<float>& secondsLeft, float seconds);

// A skill's row of further parameters; all zeros when it has none.
stuMagicDynExpand expansionRow(std::uint32_t key);

// Cuts the damage of one strike to the limit that the scripts have set.
Damage withinUpperLimit(Damage damage);
std::int64_t missingLife(const NBRole& role);
// Sets the life, within 0 and the max life, and shows it in the HUD.
void setLifeAndBar(NBRole& role, std::int64_t life);

__stChgEudStatus__ statusChange(std::uint32_t status, std::int64_t first = 0, std::int64_t second = 0);

// The value under a key of a map; null when there is none.
auto* findIn(auto& map, const auto& key) {
    const auto entry = map.find(key);
    return entry == map.end() ? nullptr : &entry->second;
}

bool isListed(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != list.end();
}
