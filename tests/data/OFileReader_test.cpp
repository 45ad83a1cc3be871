/*
 * Checks the reading of packed records from bytes in memory: numbers of different widths, lines of
 * mixed fields, and input that stops too soon.
 */
#include "Data/OFileReader.h"

#include <gtest/gtest.h>

#include <span>
#include <string_view>

using namespace std::string_view_literals;

namespace {

OFileReader reader(std::string_view file) {
    return OFileReader(std::as_bytes(std::span(file)));
}

}  // namespace

TEST(PackedRecords, Numbers) {
    // The sv suffix keeps the zero bytes that a plain C string would end at. Short numbers are
    // signed: the low six bits of 0x20 give -32, and 0x41 0x00 gives 1 * 256 + 0 = 256.
    const struct {
        std::string_view packed;
        int value;
    } cases[] = {
        {"\x3F"sv, -1},
        {"\x20"sv, -32},
        {"\x1F"sv, 31},
        {"\x41\x00"sv, 256},
        {"\x7F\xFF"sv, -1},
        {"\x80\x01\x00\x00"sv, 65536},
        {"\xC0\x80\x00\x00\x00"sv, -2147483648},
    };
    for (const auto& [packed, value] : cases) {
        OFileReader file = reader("\x01\x05" + std::string(packed));
        ASSERT_TRUE(file.hasMoreLine());
        EXPECT_EQ(file.readInt(), value);
    }
}

TEST(PackedRecords, LinesOfNumbersAndTexts) {
    // The 7 is the length of the first line in bytes. Reading past a line's end gives -1 or an
    // empty text and does not reach into the next line.
    OFileReader file = reader(
        "\x02\x07\xC0\x03"sv
        "abc\x41\x00\x01\x05"sv);
    EXPECT_EQ(file.getLineCount(), 2);
    ASSERT_TRUE(file.hasMoreLine());
    EXPECT_EQ(file.readString(), "abc");
    EXPECT_EQ(file.readInt(), 256);
    EXPECT_EQ(file.readInt(), -1);
    ASSERT_TRUE(file.hasMoreLine());
    EXPECT_EQ(file.readString(), "5");
    EXPECT_EQ(file.readString(), "");
    EXPECT_FALSE(file.hasMoreLine());
}

TEST(PackedRecords, ACutFileEndsEarly) {
    EXPECT_FALSE(OFileReader("missing").hasMoreLine());
    // Announces 31 lines but holds only part of one.
    OFileReader file = reader(
        "\x1F\x1F\x01\xFF\xFF"sv
        "ab"sv);
    ASSERT_TRUE(file.hasMoreLine());
    EXPECT_EQ(file.readInt(), 1);
    EXPECT_EQ(file.readString(), "");
    EXPECT_FALSE(file.hasMoreLine());
}
