#include "Data/TableText.h"

#include <algorithm>
#include <cstdlib>

void scramble(std::string& text, std::uint8_t key) {
    for (char& byte : text) byte = static_cast<char>(static_cast<std::uint8_t>(byte) ^ key);
}

std::uint8_t tableKey(const TextMap& settings) {
    return static_cast<std::uint8_t>(std::strtol(valueOr(settings, "TableKey", "0"), nullptr, 0));
}

TableRow::TableRow(std::string_view line) {
    if (line.empty()) return;
    columns_.reserve(static_cast<std::size_t>(std::count(line.begin(), line.end(), '|')) + 1);
    std::size_t start = 0;
    for (std::size_t end = line.find('|'); end != std::string_view::npos; end = line.find('|', start)) {
        columns_.push_back(line.substr(start, end - start));
        start = end + 1;
    }
    columns_.push_back(line.substr(start));
}
