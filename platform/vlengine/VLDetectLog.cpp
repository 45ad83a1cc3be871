#include "vlengine/VLDetectLog.h"

#include <fmt/format.h>

namespace VLEngine {

VLDetectLog& VLDetectLog::getSingleton() {
    static VLDetectLog log;
    return log;
}

VLDetectLogObject::VLDetectLogObject(const char* file, const char* function, int line) {
    VLDetectLog::getSingleton().pushLog(fmt::format("{}:{} {}", file, line, function));
}

}  // namespace VLEngine
