#pragma once

#include <cstddef>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Dictionary;

// The whole file; nothing when it is missing or empty.
std::optional<std::vector<std::byte>> readAll(const char* path);
// Appears under its name only when complete. False leaves what was there.
bool writeAll(const char* path, std::span<const std::byte> bytes);

// A property list of dictionaries and texts; null when the file is missing or no such list.
Dictionary* readPropertyList(const char* path);
Dictionary* parsePropertyList(std::string_view xml);

// The name as a path below the folder, or nothing when it is absolute or would leave the folder. Names come
// from servers, archives and scripts; "common/../srv.ini" is legal, "../srv.ini" is not.
std::optional<std::string> pathInside(std::string_view folder, std::string_view name);

}  // namespace engine
