#pragma once

#include "server/Server.h"

namespace sample {

// Has the hero walk to an NPC, also to one in the other town, and talk.
void sendRouteTo(Session& session, std::uint32_t npcId);

}  // namespace sample
