#include "Data/TableText.h"
#include "FileKinds.h"

#include <fmt/format.h>

namespace {

std::string_view trimmed(std::string_view text) {
    const std::size_t first = text.find_first_not_of(" \t");
    return first == std::string_view::npos ? ""
                                           : text.substr(first, text.find_last_not_of(" \t") + 1 - first);
}

// A table's first row names the columns. Blanks around columns, empty lines and lines that start with # are
// for the reader only.
Built checkedRows(std::string_view source) {
    Built table;
    std::size_t columns = 0;
    int lineNumber = 0;
    forEachLine(source, [&](std::string_view line) {
        ++lineNumber;
        if (trimmed(line).empty() || line.starts_with('#')) return;
        const TableRow row(line);
        if (columns == 0) {
            columns = row.size();
            return;
        }
        if (row.size() != columns)
            table.error =
                fmt::format("line {} has {} columns, the heading {}", lineNumber, row.size(), columns);
        if (line.size() == kLongestLine) table.error = fmt::format("line {} is too long", lineNumber);
        for (std::size_t i = 0; i < row.size(); ++i) {
            if (i > 0) table.content += '|';
            table.content += trimmed(row[i]);
        }
        table.content += '\n';
    });
    return table;
}

}  // namespace

Built buildTable(std::string_view source, const TextMap& settings) {
    Built table = checkedRows(source);
    scramble(table.content, tableKey(settings));
    return table;
}

// The quest table is not scrambled, and its reader skips one line.
Built buildPlainTable(std::string_view source, const TextMap& settings) {
    Built table = checkedRows(source);
    table.content.insert(0, "heading\n");
    return table;
}
