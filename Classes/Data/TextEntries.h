#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

using TextMap = std::map<std::string, std::string, std::less<>>;

// The entries of a text file, one "key" = "value" a line, with // and /* */ comments. What stands outside the
// quotes does not matter, and a later entry replaces an earlier one.
TextMap readTextEntries(std::string_view text);

const char* valueOr(const TextMap& entries, const char* key, const char* missing);
