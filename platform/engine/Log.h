#pragma once

#include <functional>
#include <string_view>

namespace engine {

// One line to the engine's log, printf-style.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// Where lines go instead of standard error; none for the default. Tests listen here. Workers log too, one
// line at a time; what listens must not log itself.
void setLogSink(std::function<void(std::string_view line)> sink);

}  // namespace engine
