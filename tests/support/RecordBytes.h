#pragma once

#include "Protocol/Fields.h"
#include "support/Bytes.h"

#include <gtest/gtest.h>

// Wire records from literal bytes, in which each field has a value of its own.
namespace test {

// Also checks that all bytes are used, that they are written back the same, and that the record is refused
// when more than the optional bytes at its end are missing.
template <class Record>
Record read(std::string_view bytes, int optionalBytes = 0) {
    auto message = messageFromHex(_MSG_INTERACT, bytes);
    const Record record = readRecord<Record>(message).value();
    EXPECT_FALSE(message.hasMore());
    EXPECT_EQ(hexOf(makeMessage(_MSG_INTERACT, record)), hex(bytes));
    const auto fields = message.fields();
    VLEngine::VLDataTransStream cut(_MSG_INTERACT, {fields.begin(), fields.end() - optionalBytes - 1});
    EXPECT_FALSE(readRecord<Record>(cut));
    return record;
}

inline std::int64_t numberOf(const VLEngine::VLString& text) {
    return text.c_str()[0];
}
std::int64_t numberOf(auto value) {
    return static_cast<std::int64_t>(value);
}

// Whether the values are first, first + 1 and so on. A text counts as its first byte.
bool countUp(std::int64_t first, const auto&... values) {
    return ((numberOf(values) == first++) && ...);
}

}  // namespace test
