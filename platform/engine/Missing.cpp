#include "engine/Missing.h"

#include "engine/Log.h"

#include <fmt/format.h>

#include <set>
#include <string>

namespace engine {

void logMissing(const char* kind, std::string_view name) {
    // Servers choose some of the names, so the list must not grow without end.
    constexpr std::size_t kMaxLines = 1000;
    static std::set<std::string> logged;
    if (logged.size() >= kMaxLines) return;
    const auto [line, isNew] = logged.insert(fmt::format("missing {}: {:.200}", kind, name));
    if (isNew) log("%s", line->c_str());
}

}  // namespace engine
