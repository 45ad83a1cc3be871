#pragma once

#include "vlengine/VLString.h"

#include <cstddef>
#include <string>
#include <string_view>

// The whole file; empty when it can't be read.
std::string readText(const char* path);

// What follows in a longer line is dropped.
inline constexpr std::size_t kLongestLine = 1024;

// Calls visit(line) for each line, without its end. The last line end starts no further line.
template <class Visit>
void forEachLine(std::string_view text, Visit&& visit) {
    while (!text.empty()) {
        const std::size_t end = text.find('\n');
        std::string_view line = text.substr(0, end);
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
        if (line.ends_with('\r')) line.remove_suffix(1);
        visit(VLEngine::cutText(line, kLongestLine));
    }
}
