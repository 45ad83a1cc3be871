/*
 * Turns the text of a settings or language file into a map of keys and values. Lines pass through
 * a comment filter first, and readEntry then cuts the key and the value out of what is left. A
 * malformed line is skipped without an error.
 */
#include "Data/TextEntries.h"

#include "Data/TextLines.h"

#include <optional>

namespace {

bool contains(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

// Returns the text between the next two quotes, and moves the line past them.
std::optional<std::string_view> takeQuoted(std::string_view& line) {
    const std::size_t open = line.find('"');
    if (open == std::string_view::npos) return std::nullopt;
    const std::size_t close = line.find('"', open + 1);
    // The line is left as it was when either quote is missing. A backslash doesn't escape a quote.
    if (close == std::string_view::npos) return std::nullopt;
    const std::string_view quoted = line.substr(open + 1, close - open - 1);
    line.remove_prefix(close + 1);
    return quoted;
}

void readEntry(std::string_view line, TextMap& entries) {
    // Two slashes inside a value are ordinary text.
    if (contains(line.substr(0, line.find('"')), "//")) return;
    const auto key = takeQuoted(line);
    if (!key) return;
    // The key is already cut off here, so an equals sign inside it isn't mistaken for the
    // separator.
    const std::size_t equals = line.find('=');
    if (equals == std::string_view::npos) return;
    line.remove_prefix(equals);
    if (const auto value = takeQuoted(line)) entries.insert_or_assign(std::string(*key), *value);
}

}  // namespace

TextMap readTextEntries(std::string_view text) {
    TextMap entries;
    bool inComment = false;
    forEachLine(text, [&](std::string_view line) {
        inComment = (inComment || contains(line, "/*")) && !contains(line, "*/");
        if (!inComment) readEntry(line, entries);
    });
    return entries;
}

const char* valueOr(const TextMap& entries, const char* key, const char* missing) {
    const auto entry = entries.find(key);
    return entry == entries.end() ? missing : entry->second.c_str();
}
