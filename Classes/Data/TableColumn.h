#pragma once

#include "Data/TableText.h"

#include <cstdint>
#include <span>
#include <string_view>
#include <variant>

// How a column's text becomes a field. Numbers keep their low 32 bits, since ids go up to 2^32.
template <class Value>
Value fromColumn(std::string_view text) {
    return static_cast<Value>(VLEngine::VLString(text).toInt());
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

// One column of a table: its position in the row, the field that it fills, and how when not as fromColumn
// does.
template <class Record>
class Column {
public:
    // The field may belong to a base of the record.
    template <class Owner, class Value>
    constexpr Column(int position, Value Owner::*field,
                     Value (*convert)(std::string_view) = &fromColumn<Value>)
        : position_(static_cast<std::size_t>(position)), field_(Field<Value>{field, convert}) {}

    void read(const TableRow& row, Record& record) const {
        std::visit([&](const auto& field) { record.*field.member = field.convert(row[position_]); }, field_);
    }

private:
    template <class Value>
    struct Field {
        Value Record::*member;
        Value (*convert)(std::string_view);
    };

    std::size_t position_;
    std::variant<Field<int>, Field<unsigned>, Field<std::uint8_t>, Field<float>, Field<VLEngine::VLString>>
        field_;
};

template <class Record, std::size_t Count>
Record readRecord(const TableRow& row, const Column<Record> (&columns)[Count]) {
    Record record;
    for (const Column<Record>& column : columns) column.read(row, record);
    return record;
}
