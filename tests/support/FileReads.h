#pragma once

#include "engine/FileReads.h"

#include <map>
#include <mutex>
#include <string>

namespace test {

// Counts how often the library reads each file while this object lives. An image or a sound is decoded each
// time that it is read.
class FileReads {
public:
    FileReads() {
        engine::setFileReadListener([this](const char* path) {
            const std::scoped_lock lock(mutex_);
            ++counts_[path];
        });
    }
    ~FileReads() { engine::setFileReadListener(nullptr); }

    // By full path.
    std::map<std::string, int> counts() const {
        const std::scoped_lock lock(mutex_);
        return counts_;
    }

private:
    mutable std::mutex mutex_;
    std::map<std::string, int> counts_;
};

}  // namespace test
