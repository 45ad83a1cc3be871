/*
 * Formats the text into a fixed buffer on the stack, then pushes it to the shared log and pops it
 * at once.
 */
#include "Bridge/DiagnosticLog.h"

#include "vlengine/VLDetectLog.h"

#include <array>
#include <cstdarg>
#include <cstdio>

void vlLog(const char* format, ...) {
    std::array<char, 1024> line{};
    std::va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(line.data(), line.size(), format, arguments);
    va_end(arguments);

    VLEngine::VLDetectLog& log = VLEngine::VLDetectLog::getSingleton();
    log.pushLog(line.data());
    log.popLog();
}
