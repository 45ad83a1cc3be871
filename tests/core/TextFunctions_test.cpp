/*
 * Tests the text helpers against exact results, mostly at the edges: null and empty text,
 * multi-byte characters, cut-off UTF-8 and negative limits. The wrapped results use an underscore
 * as the line break, which is also what getFileInfo puts in place of a newline.
 */
#include "Core/TextFunctions.h"

#include "Core/LuaReCall.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

TEST(TextFunctions, WrapLinesInColumns) {
    struct Case {
        const char* text;
        const char* wrapped;
    };
    // A code such as *2 takes up no room and is repeated on each new line. The last two texts end
    // in the middle of a UTF-8 character and must come back unchanged.
    const Case cases[] = {
        {"", ""},
        {"abcdefg", "abc_de_fg"},
        {"ab_cdefg", "ab_cde_fg"},
        {"*2abcdefg", "*2abc_*2de_*2fg"},
        {"一二三四五六七", "一二三_四五六_七"},
        {"ab一二三四", "ab一_二三四"},
        {"一ab二三", "一ab二_三"},
        {"*3一二三*四", "*3一二三_*3*四"},
        {"é𠀀é𠀀", "é𠀀é_𠀀"},
        {"\xE4", "\xE4"},
        {"ab\xE4\xBD", "ab\xE4\xBD"},
    };
    for (const auto& [text, wrapped] : cases) {
        EXPECT_STREQ(getStringLine(text, 3), wrapped) << text;
        EXPECT_EQ(LuaReCall::getSingleton()->getText(), wrapped);
    }
    EXPECT_STREQ(getStringLine(nullptr, 3), "");
    // A negative width still leaves one character on each line.
    EXPECT_EQ(wrapText("一二", -1), "一_二");
}

TEST(TextFunctions, FindAndCut) {
    EXPECT_EQ(strIndexOf("abac", "ac"), 2);
    EXPECT_EQ(strIndexOf("abc", "x"), -1);
    EXPECT_EQ(strIndexOf("abc", ""), -1);
    EXPECT_EQ(strIndexOf("", ""), -1);
    EXPECT_EQ(strIndexOf(nullptr, "a"), -1);

    EXPECT_EQ(cutDownText(2, "abc"), "ab");
    // The limit counts bytes: five would end inside the second character, which takes bytes 4 to
    // 6, so only the first three stay.
    EXPECT_EQ(cutDownText(5, "中文字"), "中");
    EXPECT_EQ(cutDownText(-1, "abc"), "");
    EXPECT_EQ(cutDownText(1, nullptr), "");
}

TEST(TextFunctions, Split) {
    std::vector<VLEngine::VLString> parts{"kept"};
    // Parts are appended, so "kept" survives. Three separators meet between b and c over the first
    // two calls, yet only one empty part comes of them.
    splitString("|a||b|", "|", parts);
    splitString("||c", "|", parts);
    splitString("", "|", parts);
    splitString("d", "", parts);
    splitString(nullptr, nullptr, parts);
    EXPECT_THAT(parts, ElementsAre("kept", "a", "", "b", "", "c"));
}

TEST(TextFunctions, CleanWhatPlayersType) {
    EXPECT_EQ(removeChildStr("aaa", "aa"), "a");
    EXPECT_EQ(removeChildStr("aaa", ""), "aaa");
    EXPECT_EQ(removeLegitimacyStr("*李(明\n!\"'`"), "李明");
    EXPECT_FALSE(checkCharIsLegitimacy(nullptr));
    EXPECT_FALSE(checkCharIsLegitimacy("李!明"));
    EXPECT_FALSE(checkCharIsLegitimacy("'李明"));
    // An apostrophe is refused at the start only, an exclamation mark in the middle too.
    EXPECT_TRUE(checkCharIsLegitimacy("李'明"));
    EXPECT_TRUE(checkCharIsLegitimacy(""));
}

TEST(TextFunctions, ReadOnlyFilesOfTheWritableFolder) {
    const test::Stage stage;
    stage.folder().write("files/notes.txt", "一\n二");
    // This file exists, so the empty results below come from its place outside the files folder.
    stage.folder().write("secret", "no");
    EXPECT_EQ(getFileInfo("notes.txt"), "一_二");
    EXPECT_EQ(getFileInfo("../secret"), "");
    EXPECT_EQ(getFileInfo((stage.folder() / "secret").c_str()), "");
    EXPECT_EQ(getFileInfo(nullptr), "");
}

TEST(TextFunctions, RatioOfExperience) {
    // The result fits a first number that counts units of 100 million: 150 million of 300 million
    // is 0.5.
    EXPECT_FLOAT_EQ(getExpPercent(1, 50'000'000, 3, 0), 0.5F);
}

}  // namespace
