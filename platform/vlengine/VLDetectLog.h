#pragma once

#include "vlengine/VLString.h"

#include <deque>
#include <string_view>
#include <vector>

namespace VLEngine {

// The diagnostic trace: what the program was doing, innermost last. Crash reports can show it.
class VLDetectLog {
public:
    static VLDetectLog& getSingleton();

    void pushLog(std::string_view text);
    void popLog() {
        if (!entries_.empty()) entries_.pop_back();
    }
    const std::vector<VLString>& entries() const { return entries_; }
    // The last entries of all, ended ones too, oldest first.
    const std::deque<VLString>& recentEntries() const { return recent_; }

private:
    static constexpr std::size_t kRecentEntries = 100;

    std::vector<VLString> entries_;
    std::deque<VLString> recent_;
};

// An entry for as long as a block runs.
class VLDetectLogObject {
public:
    VLDetectLogObject(const char* file, const char* function, int line);
    ~VLDetectLogObject() { VLDetectLog::getSingleton().popLog(); }
    VLDetectLogObject(const VLDetectLogObject&) = delete;
    VLDetectLogObject& operator=(const VLDetectLogObject&) = delete;
};

}  // namespace VLEngine
