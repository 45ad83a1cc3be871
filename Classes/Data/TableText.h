#pragma once

#include "Data/TextEntries.h"
#include "Data/TextLines.h"
#include "vlengine/VLString.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Table files have every byte changed with one key, so that the same step hides a text and gives it back.
void scramble(std::string& text, std::uint8_t key);
// The key that a world's settings name. 0, which leaves files plain, when they name none.
std::uint8_t tableKey(const TextMap& settings);

// The columns of a table row, separated by "|". They point into the row's text.
class TableRow {
public:
    TableRow() = default;
    TableRow(std::string_view line) { read(line); }

    // The object can serve for many rows.
    void read(std::string_view line);

    std::size_t size() const { return columns_.size(); }
    // Empty for a column that the row lacks.
    std::string_view operator[](std::size_t column) const {
        return column < columns_.size() ? columns_[column] : std::string_view();
    }
    int number(std::size_t column) const { return static_cast<int>(VLEngine::numberIn((*this)[column])); }

private:
    std::vector<std::string_view> columns_;
};

// Calls visit(row) for each line.
template <class Visit>
void forEachRow(std::string_view text, Visit&& visit) {
    TableRow row;
    forEachLine(text, [&](std::string_view line) {
        row.read(line);
        visit(row);
    });
}
