/*
 * Checks how language and configuration files turn into key and text pairs. The case table feeds
 * single strings to readTextEntries, while the fixture's tests write files into folder_ and ask
 * the LanguageTextParser singleton for values. Files are written before the singleton is first
 * fetched; a later change is looked for after reloadSrvCfg.
 */
#include "Data/LanguageTextParser.h"

#include "Data/TableParser.h"
#include "World.h"

#include <gtest/gtest.h>

namespace {

// Gives a braced list of pairs the type TextMap, so that the cases can spell their expected maps
// in place.
TextMap entries(std::initializer_list<std::pair<const std::string, std::string>> all) {
    return TextMap(all);
}

}  // namespace

TEST(TextEntries, Lines) {
    const struct {
        const char* text;
        TextMap entries;
    } cases[] = {
        {R"("a"="b")", entries({{"a", "b"}})},
        {"text \"a\"   =\t\"b\" // comment\r\n", entries({{"a", "b"}})},
        {R"("a" = "http://b")", entries({{"a", "http://b"}})},
        {R"(// "a" = "b")", {}},
        {R"("a" = "")", entries({{"a", ""}})},
        {R"("a" = b)", {}},
        {R"("a" "b")", {}},
        {R"("a" = "b)", {}},
        {"\"a\" = \"b\"\n\"a\" = \"c\"", entries({{"a", "c"}})},
        {"/* \"a\" = \"1\"\n\"b\" = \"2\"\n*/ \"c\" = \"3\"\n\"d\" = \"4\"",
         entries({{"c", "3"}, {"d", "4"}})},
        {R"(/* comment */ "a" = "b")", entries({{"a", "b"}})},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(readTextEntries(text), expected) << text;
}

class LanguageTexts : public testing::Test, protected World {};

TEST_F(LanguageTexts, MissingKeysStandForThemselves) {
    folder_.write("common/zh-cn.ini", R"("str1" = "你好")");
    const auto* texts = LanguageTextParser::getSingleton();
    EXPECT_STREQ(texts->valueOfKey("str1"), "你好");
    const char* missing = "str2";
    // EXPECT_EQ on two char pointers compares addresses: a missing key must come back as the very
    // pointer passed in, not as a copy.
    EXPECT_EQ(texts->valueOfKey(missing), missing);
    EXPECT_EQ(texts->valueOfKeyForUpdate(missing), missing);
    EXPECT_STREQ(texts->valueOfKey(nullptr), "");
}

TEST_F(LanguageTexts, AnUpdateCanReplaceTheServerConfiguration) {
    folder_.write("common/srv.ini", R"("VorLanAddr" = "old")");
    auto* texts = LanguageTextParser::getSingleton();
    EXPECT_STREQ(texts->valueOfKeyForUpdate("VorLanAddr"), "old");

    folder_.write("newSrv.ini", R"("VorLanAddr" = "new")");
    texts->reloadSrvCfg();
    EXPECT_STREQ(texts->valueOfKeyForUpdate("VorLanAddr"), "new");

    // With both configuration files gone, a reload must keep the value it had; otherwise the
    // lookup would give the key itself.
    std::filesystem::remove_all(folder_ / "common");
    std::filesystem::remove(folder_ / "newSrv.ini");
    texts->reloadSrvCfg();
    EXPECT_STREQ(texts->valueOfKeyForUpdate("VorLanAddr"), "new");
}

TEST_F(LanguageTexts, TablesStayReadableWithOtherServers) {
    folder_.write("common/srv.ini", R"("TableKey" = "0x5A"
                                       "VorLanPort" = "7002"
                                       "StatisticsUrl" = "shipped")");
    folder_.write("common/newSrv.ini", R"("VorLanAddr" = "other"
                                          "StatisticsUrl" = "replaced")");
    writeTable("tally", "1|10\n");
    EXPECT_EQ(TableParser::getSingleton()->getTallyByKey(1).nNeedExp, 10);
    const auto* texts = LanguageTextParser::getSingleton();
    // The second file stands in for srv.ini and is not merged with it, so VorLanPort falls back to
    // its own key. The tally row is still readable, though the second file names no TableKey.
    EXPECT_STREQ(texts->valueOfKeyForUpdate("StatisticsUrl"), "replaced");
    EXPECT_STREQ(texts->valueOfKeyForUpdate("VorLanPort"), "VorLanPort") << "the port of another server";
}
