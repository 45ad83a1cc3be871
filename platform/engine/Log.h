#pragma once

#include <functional>
#include <string_view>

namespace engine {

// One line to the engine's log, printf-style.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);

// Where lines go instead of standard error; none for the default. Tests listen here.
void setLogSink(std::function<void(std::string_view line)> sink);

// A notice that needs no scene: a box on the desktop, a line in the log without a display.
void messageBox(const char* text, const char* title);

}  // namespace engine
