#pragma once

#include "vlengine/VLString.h"

// Pieces of marked-up text that an item's own texts, the tips and the role windows share.

// The name of profession 1 to 6; empty for other numbers.
VLEngine::VLString professionName(int profession);
// Says which level an item needs; empty for none.
VLEngine::VLString levelRequirement(int level);
// Says how many scrolls of the type the hero has.
VLEngine::VLString ownedScrollsLine(unsigned type);
// Asks the scripts whether the scroll's treasure has been made, and says so; otherwise empty.
VLEngine::VLString treasureMadeLine(unsigned type);
