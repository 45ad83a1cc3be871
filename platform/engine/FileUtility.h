#pragma once

#include <cstddef>
#include <cstdio>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Dictionary;

// The whole file; nothing when it is missing or empty.
std::optional<std::vector<std::byte>> readAll(const char* path);
// Returns false on failure; the old file is then unchanged.
bool writeAll(const char* path, std::span<const std::byte> bytes);

// A file that is written piece by piece and appears under its name, in place of an older one, only when
// complete.
class NewFile {
public:
    explicit NewFile(const char* path);
    ~NewFile();  // an unfinished file leaves nothing behind
    NewFile(const NewFile&) = delete;
    NewFile& operator=(const NewFile&) = delete;

    bool write(std::span<const std::byte> bytes);
    // Gives the file its name. Returns false when any write has failed.
    bool finish();

private:
    struct Close {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    std::string path_;
    std::string unfinishedPath_;
    std::unique_ptr<std::FILE, Close> file_;
    bool complete_ = true;
};

// A property list of dictionaries and texts; null when the file is missing or no such list.
Dictionary* readPropertyList(const char* path);
Dictionary* parsePropertyList(std::string_view xml);

// The name as a path below the folder, or nothing when it is absolute or would leave the folder. Names come
// from servers, archives and scripts; "common/../srv.ini" is legal, "../srv.ini" is not.
std::optional<std::string> pathInside(std::string_view folder, std::string_view name);

}  // namespace engine
