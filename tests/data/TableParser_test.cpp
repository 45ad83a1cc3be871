/*
 * Checks how TableParser reads its text tables and what its lookups return. Tests write rows
 * separated by bars, fetch the singleton, which loads them, and compare records, including those
 * for absent keys and damaged rows. Tables therefore have to be written before tables() is first
 * called; a later change is seen only after purgeSingleton. Further tests cover values that depend
 * on the clock, the stage scale or the language file, and the digests of listed files.
 */
#include "Data/TableParser.h"

#include "Data/LanguageTextParser.h"
#include "Data/NewTableParser.h"
#include "World.h"
#include "engine/Clock.h"
#include "support/BuildPaths.h"
#include "support/Stage.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>

using namespace VLEngine;

class GameTables : public testing::Test, protected World {
protected:
    static TableParser& tables() { return *TableParser::getSingleton(); }
};

TEST_F(GameTables, RowsAreKeptByKey) {
    // The line end \r\n is cut off whole, the later of two rows with one key wins, and a row that
    // does not start with a number gets key 0.
    writeTable("tally", "7|x|y\r\n8|old\n8|new\n\nletters\n");
    EXPECT_EQ(tables().valueOfTable(7, TABLE::tally), "7|x|y");
    EXPECT_EQ(tables().valueOfTable(8, TABLE::tally), "8|new");
    EXPECT_EQ(tables().valueOfTable(0, TABLE::tally), "letters");
    EXPECT_EQ(tables().valueOfTable(9, TABLE::tally), "");
    EXPECT_EQ(tables().valueOfTable(7, TABLE::help), "");
    // Numbers that stand for no readable table must give an empty row, even far out of range.
    for (const unsigned none : {1U, 14U, 42U, 45U, 4000000000U})
        EXPECT_EQ(tables().valueOfTable(7, static_cast<TABLE>(none)), "");
}

TEST_F(GameTables, ColumnsBecomeFields) {
    // The key is larger than a signed 32-bit integer can hold, so it has to stay unsigned
    // throughout. Number columns skip leading blanks and stop at the first other character: "
    // 12abc" gives 12 and "x" gives 0.
    writeTable("itemtype", "3903002048|-2|白马|  12abc||x|4294967297\n5\n");
    const stuItemtype horse = tables().getItemInfoByKey(3903002048U);
    EXPECT_EQ(horse.id, 3903002048U);
    EXPECT_EQ(horse.sort, -2);
    EXPECT_EQ(horse.name, "白马");
    EXPECT_EQ(horse.icon, 12);
    EXPECT_EQ(horse.description, "");
    EXPECT_EQ(horse.monopoly, 0);
    // 4294967297 is 2^32 + 1, and only the low 32 bits are kept.
    EXPECT_EQ(horse.amount_limit, 1);
    EXPECT_EQ(horse.idPath, 0U);
    EXPECT_EQ(tables().getItemInfoByKey(5).id, 5U);
    EXPECT_EQ(tables().getItemInfoByKey(6).id, 0U);
}

TEST_F(GameTables, ABrokenFileGivesFewerRows) {
    std::string noise;
    for (int i = 0; i < 5000; ++i) noise += static_cast<char>(std::rand());
    writeTable("tally", "1|10\n" + noise);
    writeTable("magic_fight", "1|2|3|" + noise);
    writeTable("help", "1|" + std::string(3000, 'x') + "|99\n2|short|7\n");
    EXPECT_EQ(tables().getTallyByKey(1).nNeedExp, 10);
    // The rest of a line that is too long is no row of its own.
    EXPECT_EQ(tables().getHelp(1).text.length(), 1022);
    EXPECT_EQ(tables().getHelp(1).photoid, 0);
    EXPECT_EQ(tables().getHelp(2).photoid, 7);
}

TEST_F(GameTables, LoadingWritesNothingBesideThem) {
    writeTable("tally", "1|10\n");
    // The folder's time tells also of files that are gone again.
    const std::string folder = folder_ / "common/table";
    // Set back by an hour, the time changes visibly on a write even where the file system keeps
    // coarse times.
    const auto earlier = std::filesystem::last_write_time(folder) - std::chrono::hours(1);
    std::filesystem::last_write_time(folder, earlier);
    EXPECT_EQ(tables().getTallyByKey(1).nNeedExp, 10);
    EXPECT_EQ(std::filesystem::last_write_time(folder), earlier);
}

TEST_F(GameTables, ExportedItemsLieInRanges) {
    // Both ends of a range belong to it. The blank line must not become a range holding item 0,
    // and the reversed range 50 to 40 holds nothing, not even 45.
    writeTable("export_item_type", "1|100|200\n\n2|3900000000|3900000009\n3|50|40\n");
    for (const unsigned item : {100U, 200U, 3900000000U, 3900000009U})
        EXPECT_TRUE(tables().isExportItemTypeByKey(item)) << item;
    for (const unsigned item : {0U, 45U, 99U, 201U, 3900000010U})
        EXPECT_FALSE(tables().isExportItemTypeByKey(item)) << item;
}

TEST_F(GameTables, TreasuresNameTheirAttribute) {
    folder_.write("common/zh-cn.ini", R"("str9318" = "格挡")");
    for (const char* name :
         {"u_treasure_effect", "treasure_effect_sky", "mibao_effect", "u_treasure_effect_holy"})
        writeTable(name, "1|1|4745|10\n2|1|47412|10\n3|1|9|10\n");
    // The same number means different attributes in different tables: 4745 is str9318 in two of
    // them, str5012 in the third and nothing in the last, where 47412 is str9318. As the language
    // file has no str5012, that key itself comes back.
    EXPECT_EQ(tables().getTreasureEffect(1).attribute, "格挡");
    EXPECT_EQ(tables().getMysticalEffectByKey(1).attribute, "格挡");
    EXPECT_EQ(tables().getTianBaoEffect(1).attribute, "str5012");
    EXPECT_EQ(tables().getShengBaoEffectByKey(1).attribute, "");
    EXPECT_EQ(tables().getShengBaoEffectByKey(2).attribute, "格挡");
    EXPECT_EQ(tables().getTreasureEffect(3).attribute, "");
    EXPECT_EQ(tables().getTreasureEffect(3).price, 10);
}

TEST_F(GameTables, MagicCardsHaveTwoColumnsAsKey) {
    writeTable("u_magiccard_qualityup", "3|2|77|4|99|5\n");
    writeTable("u_magiccard_elements", "1|6|3|411|5|6\n2|6|3|421|7|8\n");
    // The key is the first column times 10000 plus the second: 3 * 10000 + 2. The first column
    // alone finds nothing.
    EXPECT_EQ(tables().getMagiccardQualityupByKey(30002).extra_level, 5);
    EXPECT_EQ(tables().getMagiccardQualityupByKey(3).quality, 0);
    // Here the second and third columns form the key, 6 * 10000 + 3. Both rows share it and the
    // later one wins.
    EXPECT_EQ(tables().getMagiccardElementsByKey(60003).id, 2);
}

TEST_F(GameTables, FaceIconsFallBackToTheKey) {
    writeTable("faceicon", "10|20\n11\n");
    EXPECT_EQ(tables().getFaceiconByKey(10), 20U);
    // A row without its second column gives 0; only a key with no row at all falls back to itself.
    EXPECT_EQ(tables().getFaceiconByKey(11), 0U);
    EXPECT_EQ(tables().getFaceiconByKey(12), 12U);
}

TEST_F(GameTables, FootEffectsLieInDesignUnits) {
    const test::Stage stage;  // two points for a unit
    VLPath::setFolders(folder_.path().string(), "", "");
    writeTable("foot_effect_offset", "6001|1.5|-2\n");
    // At two points for a unit, 1.5 and -2 become 3 and -4.
    EXPECT_EQ(tables().getFootEffectOffsetByKey(6001), (engine::Point{3, -4}));
    EXPECT_EQ(tables().getFootEffectOffsetByKey(6002), engine::Point());
}

TEST_F(GameTables, EventsRunBetweenTheirTimes) {
    writeTable("anniversary_gala", "5|100|200|a.png\n6|150|300|b.png\n");
    // Returns the event drawn at the given second. The clock is reset before the caller compares
    // anything, so a failed check leaves no false time behind.
    const auto eventAt = [](std::int64_t seconds) {
        engine::setTimeOfDay({seconds, 0});
        const int event = tables().getAnniversaryGalaRandKey();
        engine::resetTimeOfDay();
        return event;
    };
    // Neither the start nor the end belongs to an event: 5 begins at 101, and at 200 only 6 is
    // left.
    EXPECT_EQ(eventAt(100), 0);
    EXPECT_EQ(eventAt(101), 5);
    EXPECT_EQ(eventAt(150), 5);
    EXPECT_EQ(eventAt(200), 6);
    EXPECT_EQ(eventAt(300), 0);
    std::set<int> drawn;
    // Both events run at 160, so repeated draws must give each of them at some time.
    for (int i = 0; i < 100; ++i) drawn.insert(eventAt(160));
    EXPECT_EQ(drawn, (std::set{5, 6}));
}

TEST_F(GameTables, TablesWithParsersOfTheirOwn) {
    writeTable("hurtforfight", "1|250.5|1500|10\n2|9|9|9\n");
    writeTable("ani_area_shift", "10|2|33|4|5\n11|2|034|4|5\n12|too|short\n");
    writeTable("u_goods", "40000|1|7\n40001|1|8\n40001|2|3900000001\n30000|1|9\n40000|1|7\n");
    writeTable("luacfg", "1|limit|50\n2|short\n3|limit|60|more\n");

    // The values are thousandths, and only the first row counts.
    EXPECT_FLOAT_EQ(tables().getHurtForFight()->invincible_after_down, 0.2505F);
    EXPECT_FLOAT_EQ(tables().getHurtForFight()->hurt_tangdi, 1.5F);
    EXPECT_EQ(tables().getAniAreaShiftByKey(33, 9, 0).subKeyId, 5);
    EXPECT_EQ(tables().getAniAreaShiftByKey(9, 5, 10).aniId, 33);
    // The column 034 is read as decimal 34; taken as octal it would be 28.
    EXPECT_EQ(tables().getAniAreaShiftByKey(9, 5, 11).aniId, 34);
    EXPECT_EQ(tables().getAniAreaShiftByKey(5, 0, 0).keyId, 0);
    EXPECT_EQ(tables().getAniAreaShiftByKey(34, 0, 0).keyId, 0);
    // Rows of 40000 are listed in file order with repeats kept. For 40001 only the row with 2 in
    // its second column is listed, and 30000 appears in neither list.
    EXPECT_EQ(tables().getMoneyGoods(), (std::vector<unsigned>{7, 7}));
    EXPECT_EQ(tables().getEmoneyGoods(), std::vector<unsigned>{3900000001U});
    // The lookup goes by the second column. The later row replaces the earlier one, and its extra
    // column is ignored.
    EXPECT_STREQ(tables().getLuacfgByKey("limit"), "60");
    EXPECT_STREQ(tables().getLuacfgByKey("missing"), "0");
    EXPECT_STREQ(tables().getLuacfgByKey(nullptr), "0");
}

TEST_F(GameTables, ArenaFightersKeepTheirEntryWhenTablesAreReadAnew) {
    // Three columns describe each skill: its number, cool down and priority.
    const std::string rules = "|101|8|300|102|9|2|103|10|3|0|0|0|0|0|0";
    writeTable("u_arena_ai", "1|x|3|4" + rules + "\n2|x|3|4" + rules + "\n3|too|short\n");
    writeTable("tally", "1|10\n");
    __U_ARENA_AI__* first = tables().getArenaAiByKey(1);
    __U_ARENA_AI__* second = tables().getArenaAiByKey(2);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(first->ucRangeX, 3);
    EXPECT_EQ(first->dwSkill[1], 102U);
    EXPECT_EQ(first->nCoolDown[2], 10);
    // The priority is kept in one byte, so 300 wraps to 44.
    EXPECT_EQ(first->ucPriority[0], 300 - 256);
    EXPECT_EQ(tables().getArenaAiByKey(3), nullptr);

    writeTable("u_arena_ai", "1|x|7|4" + rules + "\n");
    writeTable("tally", "1|20\n");
    TableParser::purgeSingleton();
    EXPECT_EQ(tables().getTallyByKey(1).nNeedExp, 20);
    // Pointers handed out earlier must survive a purge. Row 1 is refreshed in place, while row 2,
    // gone from the file, is no longer found but can still be read through the old pointer with
    // its old values.
    EXPECT_EQ(tables().getArenaAiByKey(1), first);
    EXPECT_EQ(first->ucRangeX, 7);
    EXPECT_EQ(tables().getArenaAiByKey(2), nullptr);
    EXPECT_EQ(second->ucRangeX, 3);
}

TEST_F(GameTables, ListedFilesAreDigested) {
    folder_.write("common/srv.ini", "\"TableKey\" = \"0x5A\"\n\"FileDigestKey\" = \"key\"");
    folder_.write("a.txt", "");
    writeTable("itemtypeEx", "a.txt\nmissing.txt\n../outside.txt\n");
    // The result has one entry for each listed name, in order, so a file that gives no digest
    // leaves an empty text in its place.
    EXPECT_EQ(tables().getMD5Info(), (std::vector<std::string>{"3c6e0b8a9c15224a8228b9a98ca1531d", "", ""}));

    std::filesystem::remove(folder_ / "common/table/itemtypeEx.ini");
    TableParser::purgeSingleton();
    // A missing list gives the single entry "0", which differs from an empty result.
    EXPECT_EQ(tables().getMD5Info(), std::vector<std::string>{"0"});
}

// The sample's readable tables, built with its own key.
TEST(SampleTables, AreReadByTheClient) {
    // This test has no World to set up folders, so it points the shared paths at the sample's
    // resources itself and clears them at the end for the tests that follow.
    VLPath::setFolders("", "", test::sampleResources);
    const auto* tables = TableParser::getSingleton();
    EXPECT_EQ(tables->getItemInfoByKey(2510001001U).name, "白马");
    EXPECT_EQ(tables->getMagicTypeByKey(101006001).getToolInfoByIndex(0).toolId, 101069001);
    EXPECT_EQ(tables->getMD5Info().size(), 2U);
    VLPath::setFolders("", "", "");
}
