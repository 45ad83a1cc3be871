/*
 * Keeps two lists of trace entries: one shrinks again when a block ends, the other keeps what has
 * ended.
 */
#include "vlengine/VLDetectLog.h"

#include <fmt/format.h>

namespace VLEngine {

VLDetectLog& VLDetectLog::getSingleton() {
    static VLDetectLog log;
    return log;
}

void VLDetectLog::pushLog(std::string_view text) {
    entries_.emplace_back(text);
    recent_.emplace_back(text);
    // The 101st entry pushes out the oldest.
    if (recent_.size() > kRecentEntries) recent_.pop_front();
}

VLDetectLogObject::VLDetectLogObject(const char* file, const char* function, int line) {
    VLDetectLog::getSingleton().pushLog(fmt::format("{}:{} {}", file, line, function));
}

}  // namespace VLEngine
