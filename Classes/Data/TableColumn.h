#pragma once

#include "Data/TableText.h"

#include <cstddef>
#include <string_view>
#include <type_traits>

// How a column's text becomes a field. Numbers keep their low 32 bits, since ids go up to 2^32.
template <class Value>
Value fromColumn(std::string_view text) {
    return static_cast<Value>(VLEngine::numberIn(text));
}
template <>
inline float fromColumn<float>(std::string_view text) {
    return VLEngine::VLString(text).toFloat();
}
template <>
inline VLEngine::VLString fromColumn<VLEngine::VLString>(std::string_view text) {
    return text;
}

// For columns that hold a float as a whole number of thousandths.
inline float thousandths(std::string_view text) {
    return static_cast<float>(fromColumn<int>(text)) / 1000;
}

// A list of these says how the columns of a table's rows become a record:
//     {0, into<&stuTally::nMarkLev>}, {2, into<&stuHurtForFight::hurt_tangdi, thousandths>}
template <class Record>
struct Column {
    std::size_t position;
    void (*fill)(Record& record, std::string_view text);
};

template <auto Field, class Record>
void into(Record& record, std::string_view text) {
    record.*Field = fromColumn<std::remove_reference_t<decltype(record.*Field)>>(text);
}
template <auto Field, auto Convert, class Record>
void into(Record& record, std::string_view text) {
    record.*Field = Convert(text);
}

template <class Record, std::size_t Count>
Record readRecord(const TableRow& row, const Column<Record> (&columns)[Count]) {
    Record record;
    for (const Column<Record>& column : columns) column.fill(record, row[column.position]);
    return record;
}
