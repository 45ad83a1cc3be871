#pragma once

#include <cstdint>
#include <type_traits>

// For tables of attributes: stores a number from the server in a field of a record. A narrower field keeps
// the low bits.
template <auto Field, class Record>
void storeField(Record& record, std::uint32_t value) {
    record.*Field = static_cast<std::remove_reference_t<decltype(record.*Field)>>(value);
}

template <class Record>
using StoreField = void (*)(Record&, std::uint32_t);
