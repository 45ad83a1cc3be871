#pragma once

#include "Data/TextEntries.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

// What a builder gives: the file's content, or what is wrong with the source.
struct Built {
    std::string content;
    std::string error;
};

// A kind of readable file, and the file of the client that comes from it. Files of no kind are copied.
struct FileKind {
    std::string_view extension;
    std::string_view builtExtension;
    // Settings are those of the world's server configuration, common/srv.ini.
    Built (*build)(std::string_view source, const TextMap& settings);
};

Built buildTable(std::string_view source, const TextMap& settings);
Built buildPlainTable(std::string_view source, const TextMap& settings);
Built buildSound(std::string_view source, const TextMap& settings);
Built buildLayout(std::string_view source, const TextMap& settings);

inline constexpr FileKind kFileKinds[] = {
    {".table", ".ini", buildTable},  {".plaintable", ".ini", buildPlainTable},
    {".notes", ".mp3", buildSound},  {".fightnotes", ".wav", buildSound},
    {".layout", ".ui", buildLayout},
};
