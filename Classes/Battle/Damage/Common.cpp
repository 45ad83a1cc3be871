/*
 * Small helpers over the battle's state, the tables and a fighter's life.
 */
#include "Battle/Damage/Common.h"

#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "Scenes/GameCommonMsgRecive.h"

bool isHeroWatching() {
    return GameCommonMsgRecive::getSingleton()->getIsSworn_friends_pvpTribeWarMap() &&
           !battle().IsOnBattleFighting();
}

bool countDown(std::optional<float>& secondsLeft, float seconds) {
    // An empty time never runs out, and resetting it below makes the end be reported only once.
    if (!secondsLeft) return false;
    *secondsLeft -= seconds;
    if (*secondsLeft > 0) return false;
    secondsLeft.reset();
    return true;
}

stuMagicDynExpand expansionRow(std::uint32_t key) {
    return TableParser::getSingleton()->getMagicDynExpandByKey(static_cast<int>(key));
}

Damage withinUpperLimit(Damage damage) {
    // A limit of 0 or less means that there is none.
    const Damage limit = battle().getDmgUpperLimit();
    return limit > 0 ? std::min(damage, limit) : damage;
}

std::int64_t missingLife(const NBRole& role) {
    // Widened first, as an unsigned difference would wrap if the life were above the max.
    return std::int64_t{role.getInfo().nMaxLife} - role.getCurLife();
}

void setLifeAndBar(NBRole& role, std::int64_t life) {
    // Read before the change, because the bar is given both the new and the old life.
    const std::uint32_t before = role.getCurLife();
    role.setCurLife(std::min(saturate<std::uint32_t>(life), role.getInfo().nMaxLife));
    battle().setPlayerBloodbar(role.getInfo(), role.getCurLife(), before);
}

__stChgEudStatus__ statusChange(std::uint32_t status, std::int64_t first, std::int64_t second) {
    return {status, static_cast<std::uint32_t>(first), static_cast<std::uint32_t>(second)};
}
