/*
 * Formats each line in full, then passes it under a shared mutex to the chosen function or
 * standard error.
 */
#include "engine/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <string>

namespace engine {

namespace {

struct Sink {
    std::mutex mutex;
    std::function<void(std::string_view)> function;
};

// Made at first use, so static initializers may log too.
Sink& sink() {
    static Sink instance;
    return instance;
}

}  // namespace

void log(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    va_list forLength;
    // Measuring uses up a list, so it gets a copy.
    va_copy(forLength, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, forLength);
    va_end(forLength);
    std::string line(length > 0 ? static_cast<std::size_t>(length) : 0, '\0');
    // For "abc", length is 3 and the limit 4, with the closing zero.
    std::vsnprintf(line.data(), line.size() + 1, format, arguments);
    va_end(arguments);

    const std::scoped_lock lock(sink().mutex);
    if (sink().function)
        sink().function(line);
    else
        std::fprintf(stderr, "%s\n", line.c_str());
}

void setLogSink(std::function<void(std::string_view line)> function) {
    // Waits for a line in progress, so the old function is no longer running when it is replaced.
    const std::scoped_lock lock(sink().mutex);
    sink().function = std::move(function);
}

}  // namespace engine
