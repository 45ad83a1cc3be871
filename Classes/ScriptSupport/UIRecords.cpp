/*
 * Reads and writes the records of a layout file through the field lists of their types. A type
 * number is the record's index in the variant plus kFirstType, so both directions follow the
 * variant's order, and a new type must go at its end.
 */
#include "ScriptSupport/UIRecords.h"

#include "ScriptSupport/FieldStreams.h"

#include <utility>

using namespace VLEngine;

namespace {

constexpr int kFirstType = 2;

template <std::size_t... Index>
std::vector<UIRecord> oneOfEachType(std::index_sequence<Index...>) {
    std::vector<UIRecord> records{UIRecord(std::in_place_index<Index>)...};
    for (UIRecord& record : records)
        std::visit([&](UIBaseType& base) { base.kind = static_cast<std::uint8_t>(typeOf(record)); }, record);
    return records;
}

}  // namespace

int typeOf(const UIRecord& record) {
    return kFirstType + static_cast<int>(record.index());
}

const UIBaseType& baseOf(const UIRecord& record) {
    return std::visit([](const UIBaseType& base) -> const UIBaseType& { return base; }, record);
}

const std::vector<UIRecord>& emptyUIRecords() {
    static const std::vector<UIRecord> records =
        oneOfEachType(std::make_index_sequence<std::variant_size_v<UIRecord>>());
    return records;
}

std::vector<UIRecord> readUIRecords(VLInputStream& file) {
    std::vector<UIRecord> records;
    for (int count = file.readByte(); count > 0; --count) {
        // A type of 0 or 1 gives a negative difference, which turns into a huge unsigned index, so
        // the one comparison below turns away numbers on both sides.
        const auto index = static_cast<std::size_t>(file.readByte() - kFirstType);
        // Other types have no body, but count.
        if (index >= emptyUIRecords().size()) continue;
        // The copy fixes the variant's type at run time; the fields are then read over it.
        UIRecord record = emptyUIRecords()[index];
        std::visit([&](auto& fields) { forEachField(fields, ReadField{file}); }, record);
        if (file.hasFailed()) break;
        records.push_back(std::move(record));
    }
    return records;
}

void writeUIRecords(std::span<const UIRecord> records, VLOutputStream& file) {
    file.writeByte(static_cast<int>(records.size()));
    for (const UIRecord& record : records) {
        file.writeByte(typeOf(record));
        std::visit([&](const auto& fields) { forEachField(fields, WriteField{file}); }, record);
    }
}
