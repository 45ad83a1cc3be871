/*
 * Unpacks a zip archive in two passes. The first checks each entry against the limits and the
 * target folder and builds a sorted list; the second creates folders and writes files from that
 * list. Since a stated size may be wrong, the second pass counts the real bytes again. A failure
 * or a stop during the second pass leaves the files that were already unpacked.
 */
#include "vlengine/Archive.h"

#include "engine/FileUtility.h"

#include <sys/stat.h>
#include <zip.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <filesystem>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <system_error>
#include <vector>

namespace VLEngine {

namespace {

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;
using ArchiveFile = std::unique_ptr<zip_file_t, decltype(&zip_fclose)>;

struct Entry {
    zip_uint64_t index;
    std::string path;
    bool isFolder;
    std::int64_t size;
};

bool isLink(zip_t* archive, zip_uint64_t index) {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
    // Archives made on Unix keep the file mode in the upper 16 bits: octal 120777 is a link,
    // 100644 a plain file. Other systems give these bits another meaning.
    return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

// Nothing when the entry must not be unpacked.
std::optional<Entry> checkedEntry(zip_t* archive, zip_uint64_t index, const char* folder,
                                  const ArchiveLimits& limits) {
    zip_stat_t about;
    if (zip_stat_index(archive, index, 0, &about) != 0 || !(about.valid & ZIP_STAT_SIZE)) return std::nullopt;
    // Compared unsigned, before the size is narrowed to a signed number below. A size equal to the
    // limit passes.
    if (about.size > static_cast<zip_uint64_t>(limits.entryBytes) || isLink(archive, index))
        return std::nullopt;
    const std::string name = about.name;
    const auto path = engine::pathInside(folder, name);
    if (!path) return std::nullopt;
    // Zip marks a folder by a slash at the end of its name.
    return Entry{index, *path, name.ends_with('/'), static_cast<std::int64_t>(about.size)};
}

std::optional<std::vector<Entry>> checkedEntries(zip_t* archive, const char* folder,
                                                 const ArchiveLimits& limits) {
    const zip_int64_t count = zip_get_num_entries(archive, 0);
    if (count < 0 || count > limits.entries) return std::nullopt;
    std::vector<Entry> entries;
    std::int64_t total = 0;
    for (zip_int64_t i = 0; i < count; ++i) {
        auto entry = checkedEntry(archive, static_cast<zip_uint64_t>(i), folder, limits);
        // Checked after each addition, so the sum exceeds the limit by one entry at most before
        // the work ends.
        if (!entry || (total += entry->size) > limits.totalBytes) return std::nullopt;
        entries.push_back(std::move(*entry));
    }
    // A file is written under its name with ".part" first, so an entry of that very name must come after it.
    std::ranges::stable_sort(entries, {}, &Entry::path);
    return entries;
}

// onBlock gets the size of each block written and may end the work.
bool unpackFile(zip_t* archive, const Entry& entry, const std::function<bool(std::int64_t)>& onBlock) {
    const ArchiveFile packed(zip_fopen_index(archive, entry.index, 0), &zip_fclose);
    if (!packed) return false;
    engine::NewFile file(entry.path.c_str());
    std::array<std::byte, 64 * 1024> block;
    std::int64_t written = 0;
    zip_int64_t count = 0;
    while ((count = zip_fread(packed.get(), block.data(), block.size())) > 0) {
        written += count;
        // The size that the archive states is no more than a promise.
        if (written > entry.size) return false;
        if (!file.write(std::span(block).first(static_cast<std::size_t>(count))) || !onBlock(count))
            return false;
    }
    // zip_fread() gives 0 at the end and a negative count on failure, so both leave the loop. A
    // file shorter than stated fails too.
    return count == 0 && written == entry.size && file.finish();
}

}  // namespace

bool unpackArchive(const char* archivePath, const char* folder, const ArchiveLimits& limits,
                   const std::function<bool(int percent)>& goOn) {
    if (!archivePath || !folder) return false;
    const Archive archive(zip_open(archivePath, ZIP_RDONLY, nullptr), &zip_discard);
    if (!archive) return false;
    const auto entries = checkedEntries(archive.get(), folder, limits);
    if (!entries) return false;

    std::int64_t total = 0;
    for (const Entry& entry : *entries) total += entry.size;
    std::int64_t done = 0;
    const auto onBlock = [&](std::int64_t size) {
        done += size;
        // No division by 0: a block is reported only if its entry states at least that many bytes.
        // For the same reason done never passes total, so 1 MiB of 3 gives 33 and the last block
        // 100.
        return !goOn || goOn(static_cast<int>(done * 100 / total));
    };

    std::error_code error;
    std::filesystem::create_directories(folder, error);
    for (const Entry& entry : *entries) {
        const std::filesystem::path path = entry.path;
        // An archive need not list its folders, so each file's parent is created as well.
        std::filesystem::create_directories(entry.isFolder ? path : path.parent_path(), error);
        if (error || (!entry.isFolder && !unpackFile(archive.get(), entry, onBlock))) return false;
    }
    // With no entries the loop checks nothing, so this tells whether the folder could be made.
    return std::filesystem::is_directory(folder, error);
}

}  // namespace VLEngine
