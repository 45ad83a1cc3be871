#pragma once

#include "Data/ItemRecords.h"
#include "Protocol/HeroRecords.h"

#include <optional>
#include <vector>

// The hero and the partners, as the roles who wear items.

// The hero's id first, then those of the partners. Every list and row of role pages has this order.
std::vector<int> partyIds();
bool isOwnHero(unsigned role);
// A partner's record, or the hero's in the same form; nothing for other ids.
std::optional<_Parter_Data> partyMember(unsigned role);
// Empty for an id that isn't in the party.
VLEngine::VLString partyMemberName(unsigned role);

// The look that a role's wings have taken.
struct WingsFantasy {
    bool isSet = false;
    stuItemtype type;
    std::int64_t bonus = 0;  // in thousandths; the hero's own addition counts for the partners too
};
WingsFantasy wingsFantasyOf(unsigned role);
