#pragma once

#include <string_view>

namespace engine {

// Logs "missing <kind>: <name>" the first time that this resource is asked for in vain.
void logMissing(const char* kind, std::string_view name);

}  // namespace engine
