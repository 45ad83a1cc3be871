/*
 * Checks what a Lua script gets from the table lookups of the parser singleton. Where a test needs
 * rows, it writes them through World first, then lets a script look them up and assert on the
 * fields; calls that must fail are judged by their error message. One parser serves successive
 * lookups, so the test that goes through many tables purges it after each write to have the new
 * rows read.
 */
#include "Data/TableParser.h"
#include "World.h"
#include "support/BuildPaths.h"
#include "support/ScriptTest.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using testing::HasSubstr;

// The script API of the tables.
class TableScripts : public test::ScriptTest, protected World {};

TEST_F(TableScripts, RowsAreCopies) {
    // Both rows stop short of the later columns, so price must read 0. The row with key 0 answers
    // the lookup by -1, hence sort 3, and 5.9 loses its fraction and finds row 5. No row has key
    // 6, which still gives a record, with an empty name.
    writeTable("itemtype", "5|1|木剑|7\n0|3\n");
    // Changes to one record must reach neither the second one nor a later lookup. The 300 records
    // dropped at the end are then collected, which exercises their release too.
    run(R"(
        tables = TableParser:getSingleton()
        local item, other = tables:getItemInfoByKey(5), tables:getItemInfoByKey(5)
        assert(item.id == 5 and item.name:value() == '木剑' and item.icon == 7 and item.price == 0)
        item.price, item.name = 9, VLString('铁剑')
        assert(item.price == 9 and item.name:value() == '铁剑')
        assert(other.price == 0 and tables:getItemInfoByKey(5).name:value() == '木剑')
        assert(tables:getItemInfoByKey(-1).sort == 3 and tables:getItemInfoByKey(5.9).id == 5)
        assert(tables:getItemInfoByKey(6).name:value() == '')
        for i = 1, 300 do tables:getItemInfoByKey(5) end
        collectgarbage())");
    // A name is assigned as a VLString, as in the script above; a bare Lua text is refused.
    EXPECT_THAT(errorOf("tables:getItemInfoByKey(5).name = 'text'"),
                HasSubstr("invalid type in variable assignment"));
    EXPECT_THAT(errorOf("tables:getItemInfoByKey()"), HasSubstr("error in function 'getItemInfoByKey'"));
    // The dot instead of the colon lets the call pass nil as its own self.
    EXPECT_THAT(errorOf("TableParser.getTallyByKey(nil, 1)"),
                HasSubstr("invalid 'self' in function 'getTallyByKey'"));
    EXPECT_THAT(errorOf("stuItemtype()"), HasSubstr("non-callable"));
}

// The sample's tables have the names of the fields as their headings. Each gets one row here, with 1 in its
// first column, 2 in the second and so on.
TEST_F(TableScripts, EveryColumnReachesTheFieldOfItsHeading) {
    // Nearly all lookups take key 1, the value in the first column. The two with 10002 and 20003
    // must find the single row by those keys instead.
    const struct {
        std::string table;
        const char* call;
    } cases[] = {
        {"itemtype", "getItemInfoByKey(1)"},
        {"tally", "getTallyByKey(1)"},
        {"u_equip_gem", "getBOS(1)"},
        {"u_equipment_star", "getEquipmentStarByKey(1)"},
        {"u_equip_addition", "getEquipAdditionByKey(1)"},
        {"u_item_equip_suit", "getSuitKey(1)"},
        {"u_itemtype_attr_range", "getMountsAttrRangeByKey(1)"},
        {"u_mountsequip", "getMountsEquipInfoByKey(1)"},
        {"u_smeltmaterial_type", "getSmeltmaterialByKey(1)"},
        {"magic_study", "getMagicStudyByKey(1)"},
        {"magic_fightEx", "getFightCostByKey(1)"},
        {"u_monstertype_combo", "getMonsterComboMagic(1)"},
        {"u_eudemon_levexp", "getEudLevExp(1)"},
        {"u_treasure_formula", "getTreasureFormula(1)"},
        {"treasure_formula_sky", "getTianBaoFormula(1)"},
        {"mibao_formula", "getMysticalFormulaByKey(1)"},
        {"u_treasure_formula_holy", "getShengBaoFormulaByKey(1)"},
        {"formula_type", "getFormulaTypeByKey(1)"},
        {"u_magiccard_qualityup", "getMagiccardQualityupByKey(10002)"},
        {"u_magiccard_levelup", "getMagiccardLevelupByKey(1)"},
        {"u_magiccard_elements", "getMagiccardElementsByKey(20003)"},
        {"help", "getHelp(1)"},
        {"u_goods_new", "getGoods(1)"},
        {"special_goods", "getSpecialGoods(1)"},
        {"instance_template", "getInstanceTemplate(1)"},
    };
    for (const auto& [table, call] : cases) {
        std::string row = "1";
        // Gives 1|2|3 and so on up to 30. A heading may have fewer names, but past 30 the fields
        // would have no number to match.
        for (int column = 2; column <= 30; ++column) row += "|" + std::to_string(column);
        writeTable(table, row);
        // Must come after the write and before the script, whose getSingleton call then gets a
        // parser that has not yet read the table.
        TableParser::purgeSingleton();
        // The placeholders take the folder, the table, the call and the table again; a brace of
        // Lua's own would have to be doubled for fmt. The final check on column keeps a heading
        // without names from passing with nothing compared.
        run(fmt::format(R"(
            local lines = io.lines('{}/sample/resources/common/table/{}.table')
            local heading
            repeat heading = lines() until heading:sub(1, 1) ~= '#'
            local column = 0
            for name in heading:gmatch('[%w_]+') do
                column = column + 1
                local field = TableParser:getSingleton():{}[name]
                -- A text or a boxed number lies in its record, which must not end before it.
                collectgarbage()
                if type(field) == 'userdata' then field = tonumber(field:value()) end
                assert(name == 'unused' or field == column, '{} ' .. name)
            end
            assert(column > 2))",
                        test::sourceFolder, table, call, table));
        writeTable(table, "");
    }
}

// No table is written, so the scripts write to the records of missing rows. One field stops at its
// limits, 3000000000 becoming 2147483647, while the two scrollId fields treat -1 differently: one
// gives 0, the other wraps to 4294967295.
TEST_F(TableScripts, SomeNumbersAreWrittenWithTheOtherSign) {
    run(R"(
        local tables = TableParser:getSingleton()
        local gem, treasure, mystical = tables:getBOS(1), tables:getTreasureFormula(1), tables:getMysticalFormulaByKey(1)
        gem.id, gem.gem_itemtype, treasure.scrollId, mystical.scrollId = -1, 3000000000, -1, -1
        assert(gem.id == 0 and gem.gem_itemtype == 2147483647)
        assert(treasure.scrollId == 0 and mystical.scrollId == 4294967295)
        local level = tables:getEudLevExp(1)
        level.id = uint(7)
        assert(level.id:value() == 7))");
}

TEST_F(TableScripts, SkillsHandOutTheirLists) {
    // The bars place 1|12|13 in columns 22 to 24 and 1|0|90|1|2|3 in columns 30 to 35. Each list
    // gets one entry, so index 1 and index -1 must give zeroed ones.
    writeTable("magic_fight",
               "7" + std::string(21, '|') + "1|12|13" + std::string(6, '|') + "1|0|90|1|2|3\n");
    // The 7 in the third column leads from skill 500 to the row above.
    writeTable("magictype", "500|火焰|7\n");
    writeTable("luacfg", "1|limit|50\n");
    run(R"(
        local tables = TableParser:getSingleton()
        local skill = tables:getMagicTypeByKey(500)
        assert(skill:getToolInfoByIndex(0).toolId == 90 and skill:getToolInfoByIndex(1).toolId == 0)
        assert(skill:getAniInfoByIndex(0).groupId == 12 and skill:getAniInfoByIndex(-1).groupId == 0)
        local missing = tables:getMagicTypeByKey(501)
        assert(missing.attackStyle == 1 and missing.id == 0)
        missing.vecToolInfo = skill.vecToolInfo
        assert(missing:getToolInfoByIndex(0).toolDelayTime == 3)
        assert(tables:getLuacfgByKey('limit') == '50' and tables:getLuacfgByKey('none') == '0')
        assert(tables:getFaceiconByKey(3000000000) == 3000000000 and not tables:isBatchOpenType(1))
        assert(tables:getFootEffectOffsetByKey(1).x == 0)
        TableParser:purgeSingleton()
        assert(tables:getLuacfgByKey('limit') == '50'))");
}
