/*
 * Checks VLString and cutText on the edges of their input: empty parts, numbers with text around
 * them, positions outside the text, and characters of several bytes. Each test compares results
 * directly and shares nothing with the others.
 */
#include "vlengine/VLString.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

using VLEngine::VLString;

namespace {

std::vector<std::string> parts(const VLString& text, const char* separator, bool keepEmpty = true) {
    std::vector<std::string> all;
    for (const auto& [number, part] : text.split(separator, keepEmpty)) {
        // Numbers count the parts that are returned, from 0. In "|a||" without empty parts, "a"
        // has number 0 although it stands second.
        EXPECT_EQ(number, static_cast<int>(all.size()));
        all.push_back(part.str());
    }
    return all;
}

}  // namespace

TEST(VLString, SplitsIntoNumberedParts) {
    using Parts = std::vector<std::string>;
    EXPECT_EQ(parts("4-2,,0,x", ","), (Parts{"4-2", "", "0", "x"}));
    // Three separators make four parts, with the empty ones at both ends included.
    EXPECT_EQ(parts("|a||", "|"), (Parts{"", "a", "", ""}));
    EXPECT_EQ(parts("|a||", "|", false), (Parts{"a"}));
    EXPECT_EQ(parts("a, b", ", "), (Parts{"a", "b"}));
    EXPECT_EQ(parts("a", "|"), (Parts{"a"}));
    // An empty text has no parts at all, not one empty part.
    EXPECT_EQ(parts("", "|"), Parts());
}

TEST(VLString, ReadsNumbersLikeTheTablesHoldThem) {
    const struct {
        const char* text;
        std::int64_t number;
    } cases[] = {
        {"", 0},
        {"abc", 0},
        {" \t42 7", 42},
        {"-15px", -15},
        {"+3", 3},
        {"- 3", 0},
        {"3903002048", 3903002048},
        {"9223372036854775807", INT64_MAX},
        {"-9223372036854775808", INT64_MIN},
    };
    for (const auto& [text, number] : cases) {
        EXPECT_EQ(VLString(text).toInt64(), number) << text;
        // The int keeps the low 32 bits: 3903002048 becomes -391965248, and INT64_MAX becomes -1.
        EXPECT_EQ(VLString(text).toInt(), static_cast<int>(number)) << text;
    }
    EXPECT_FLOAT_EQ(VLString(" -1.25x").toFloat(), -1.25F);
    // The C library's strtof would accept this word, but here only digits make a number.
    EXPECT_EQ(VLString("nan").toFloat(), 0);

    EXPECT_TRUE(VLString("-12").isNumeric());
    // Stricter than toInt64(), which skips leading blanks and stops at the first other character:
    // here the whole text has to be a number.
    for (const char* text : {"", "-", "1.5", "12a", " 1"}) EXPECT_FALSE(VLString(text).isNumeric()) << text;
}

TEST(VLString, StaysInsideTheText) {
    const VLString text = VLString("ab") + 12 + "cd";
    EXPECT_EQ(text, "ab12cd");
    EXPECT_EQ(text.substr(4, 100), "cd");
    EXPECT_EQ(text.substr(6), "");
    EXPECT_EQ(text.substr(-1, 2), "");
    // The text has six characters, so index 6 is the terminator and may still be read.
    EXPECT_EQ(text[6], '\0');
    EXPECT_EQ(text.find("d", 99), VLString::kNotFound);
    EXPECT_EQ(VLString("a/b/c").findlast("/"), 3);
    EXPECT_EQ(VLString("\ra\r\nb\n").removeCRLF(), "ab");
    EXPECT_EQ(VLString(static_cast<const char*>(nullptr)), "");
}

TEST(VLString, IsCutAtWholeCharacters) {
    // The limit counts bytes. "a" takes one and each character after it three, so 6 would split
    // the second one and the cut moves back to 4.
    EXPECT_EQ(VLEngine::cutText("a你好", 6), "a你");
    EXPECT_EQ(VLEngine::cutText("a你好", 7), "a你好");
    EXPECT_EQ(VLEngine::cutText("你好", 2), "");
    // Bytes that only continue a character, with no beginning before them. There is no whole
    // character to go back to, so the cut stays at the limit.
    EXPECT_EQ(VLEngine::cutText("\x80\x80\x80\x80\x80\x80", 5).size(), 5U);
}
