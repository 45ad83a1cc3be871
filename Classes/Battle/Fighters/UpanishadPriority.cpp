/*
 * Ranks upanishads for sorting by cutting the level off the skill id and finding the range that
 * holds the rest.
 */
#include "Battle/Fighters/UpanishadPriority.h"

#include <algorithm>
#include <iterator>

namespace {

struct Group {
    unsigned last;  // skill, without its level
    int priority;
};

// Each begins after the one before.
constexpr Group kGroups[] = {{400000, 0}, {400010, 4}, {400020, 1}, {400030, 2}, {400040, 5},
                             {400050, 6}, {400150, 4}, {400160, 3}, {400180, 4}};

}  // namespace

int upanishadPriorityOf(unsigned skillId) {
    constexpr unsigned kLevels = 1000;
    // Needs kGroups in ascending order. 400015003 becomes 400015; the first group that doesn't end
    // before it is 400020, so the priority is 1.
    const auto* group = std::ranges::lower_bound(kGroups, skillId / kLevels, {}, &Group::last);
    return group == std::end(kGroups) ? 0 : group->priority;
}

bool UpanishadPrioritySort(unsigned int first, unsigned int second) {
    return upanishadPriorityOf(first) < upanishadPriorityOf(second);
}
