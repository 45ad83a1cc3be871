#pragma once

#include "Protocol/ChatRecords.h"
#include "server/Server.h"

namespace sample {

// Sends a line or a notice in the server's own name.
void tell(Session& session, TalkType type, const std::string& text);

}  // namespace sample
