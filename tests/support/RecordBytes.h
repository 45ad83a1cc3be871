#pragma once

#include "Protocol/Fields.h"
#include "support/Bytes.h"

#include <gtest/gtest.h>

// Wire records from literal bytes, in which each field has a value of its own.
namespace test {

// Also checks that all bytes are used, that they are written back the same, and that a cut one is refused.
template <class Record>
Record read(std::string_view bytes) {
    auto message = messageFromHex(_MSG_INTERACT, bytes);
    const Record record = readRecord<Record>(message).value();
    EXPECT_FALSE(message.hasMore());
    EXPECT_EQ(hexOf(makeMessage(_MSG_INTERACT, record)), hex(bytes));
    auto cut = messageFromHex(_MSG_INTERACT, bytes.substr(0, bytes.size() - 2));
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
