#include "vlengine/Archive.h"
#include "engine/FileUtility.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <span>
#include <string>

namespace {

namespace fs = std::filesystem;

// In memory: a disk would take most of the time.
struct Folder {
    ~Folder() { fs::remove_all(path); }
    std::string name = "/dev/shm/fuzz-archive-XXXXXX";
    fs::path path = mkdtemp(name.data());
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static const Folder folder;
    const fs::path archive = folder.path / "archive.zip";
    const fs::path unpacked = folder.path / "unpacked";
    engine::writeAll(archive.c_str(), std::as_bytes(std::span(data, size)));
    VLEngine::unpackArchive(archive.c_str(), unpacked.c_str(), {.entries = 20, .totalBytes = 1 << 20});
    // Whatever the names say, nothing else may have appeared beside the two.
    for (const auto& entry : fs::directory_iterator(folder.path))
        if (entry.path() != archive && entry.path() != unpacked) std::abort();
    fs::remove_all(unpacked);
    return 0;
}
