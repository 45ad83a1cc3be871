#pragma once

#include <cstdint>
#include <functional>

namespace VLEngine {

// What an archive may ask of the disk.
struct ArchiveLimits {
    std::int64_t entries = 100'000;
    std::int64_t entryBytes = std::int64_t{256} << 20;
    std::int64_t totalBytes = std::int64_t{4} << 30;
};

// Unpacks a zip archive on the calling thread. One with links, with names that leave the folder or beyond the
// limits is refused as a whole, before anything is written. goOn gets the percentage and may end the work.
bool unpackArchive(const char* archive, const char* folder, const ArchiveLimits& limits = {},
                   const std::function<bool(int percent)>& goOn = {});

}  // namespace VLEngine
