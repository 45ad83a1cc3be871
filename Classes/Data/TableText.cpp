#include "Data/TableText.h"

#include <cstdlib>

void scramble(std::string& text, std::uint8_t key) {
    for (char& byte : text) byte = static_cast<char>(static_cast<std::uint8_t>(byte) ^ key);
}

std::uint8_t tableKey(const TextMap& settings) {
    return static_cast<std::uint8_t>(std::strtol(valueOr(settings, "TableKey", "0"), nullptr, 0));
}

void TableRow::read(std::string_view line) {
    columns_.clear();
    if (line.empty()) return;
    // Columns are short, so looking at each byte is quicker than a search for each separator.
    std::size_t start = 0;
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (line[i] != '|') continue;
        columns_.push_back(line.substr(start, i - start));
        start = i + 1;
    }
    columns_.push_back(line.substr(start));
}
