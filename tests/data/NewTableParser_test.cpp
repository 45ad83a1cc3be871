/*
 * Checks the tables that fights use: rows of several files joined into one skill, lists gathered
 * by key, defaults for absent rows, and random cool times. Each test writes small table files and
 * then calls tables(), which builds the parsers on first use. A file changed after that is picked
 * up by a further Init, or by purging the singleton and starting again. Some lookups also depend
 * on state held by NewBattleMessage and GameCommonMsgRecive, which the tests set first.
 */
#include "Data/NewTableParser.h"

#include "Battle/State/NewBattleMessage.h"
#include "Data/TableParser.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "World.h"

#include <gtest/gtest.h>

class BattleTables : public testing::Test, protected World {
protected:
    // As the game starts.
    static NewTableParser& tables() {
        // TableParser is created before NewTableParser fills itself with Init. Later calls only
        // return the instance, so a test that rewrites a table has to call Init itself.
        if (!NewTableParser::hasSingleton()) {
            TableParser::getSingleton();
            NewTableParser::getSingleton()->Init();
        }
        return *NewTableParser::getSingleton();
    }
};

TEST_F(BattleTables, SkillsAreJoinedFromFourTables) {
    const std::string tools = "|3|1|9|8|7|6|5|4|3";  // three announced, one there
    writeTable("magic_fight",
               "77|2|3|400|1|2|3|4|5|6|7|8|9|10|11|12|13|14|15|16|17|21|0|23|24|25|26|27|28" + tools);
    // The second row for 77 is too short and must not replace the first: hurtEx1 stays 1.5, which
    // is 1500 thousandths.
    writeTable("hurtforfightEx", "77|1500|2|3|4|5000|6|7|8|9000|10\n77|1\n");
    writeTable("magic_fightEx_Pause", "77|1|2|0\n");
    // The third column, 77, leads to the rows of the three fight tables. The later row for 500 is
    // ignored, and 501 points to 78, for which those tables have no row.
    writeTable("magictype", "500|火焰|77|1|2|3|4|说明|5|6|7|8|9|10\n500|later\n501|alone|78\n");

    const stuMagictype* skill = tables().getMagictype(500);
    ASSERT_TRUE(skill);
    EXPECT_EQ(skill->name, "火焰");
    EXPECT_EQ(skill->type, 77);
    EXPECT_EQ(skill->cool_down, 6);
    EXPECT_EQ(skill->finalHurtStyle, 8);
    EXPECT_EQ(skill->extraValue, 9);
    EXPECT_EQ(skill->toolDeathSkill, 10);
    EXPECT_EQ(skill->attackStyle, 2);
    EXPECT_EQ(skill->jumpTime, 16);
    EXPECT_EQ(skill->fps, 17);
    EXPECT_EQ(skill->fightSound, 27);
    EXPECT_EQ(skill->turnFlip, 28);
    EXPECT_EQ(skill->toolVanishOnHit, 1);
    EXPECT_FLOAT_EQ(skill->hurtEx1, 1.5F);
    EXPECT_EQ(skill->toolOwnGround, 10);
    EXPECT_EQ(skill->pauseDetectTimes, 4);
    ASSERT_EQ(skill->vecToolInfo.size(), 1U);
    EXPECT_EQ(skill->getToolInfoByIndex(0).toolDelayTime, 6);
    // An index past the end or below zero gives an entry of zeros, so callers need no range check.
    EXPECT_EQ(skill->getToolInfoByIndex(1).toolId, 0);
    ASSERT_EQ(skill->anis.size(), 1U);
    EXPECT_EQ(skill->getAniInfoByIndex(0).aniId, 26);
    EXPECT_EQ(skill->getAniInfoByIndex(-1).aniId, 0);

    const stuMagictype alone = TableParser::getSingleton()->getMagicTypeByKey(501);
    EXPECT_EQ(alone.name, "alone");
    EXPECT_EQ(alone.attackStyle, 1);
    EXPECT_EQ(alone.pauseDetectTimes, 0);
    // For an unknown skill TableParser returns a record with default values, while NewTableParser
    // returns null.
    EXPECT_EQ(TableParser::getSingleton()->getMagicTypeByKey(502).hurtStyle, 1);
    EXPECT_EQ(tables().getMagictype(502), nullptr);
}

TEST_F(BattleTables, AStartWithNothingNewDoublesNothingAndMovesNothing) {
    // Of two triggers with one key the first counts, and the blank line must not make a row with
    // key 0. Effects with one key are gathered into a list instead.
    writeTable("u_buff_trigger", "1|100\n1|200\n\n");
    writeTable("u_buff_effect", "1|1411|3|10|a|1\n1|1421|3|20|b|2\n");
    writeTable("u_scene_dyn_effect", "5|0|8001|bird.wav|500|1000|3|4\n");
    const auto* trigger = tables().getBuffTrigger(1);
    const auto* effects = tables().getBuffEffectList(1);
    const auto* scenery = tables().getSceneDynEffect(5, 0);
    ASSERT_TRUE(trigger && effects && scenery);
    EXPECT_EQ(trigger->chance, 100U);
    EXPECT_EQ(effects->size(), 2U);
    EXPECT_EQ(effects->at(1).param, "b");
    EXPECT_EQ(scenery->at(0).column, 3);
    EXPECT_EQ(tables().getSceneDynEffect(5, 1), nullptr);
    EXPECT_EQ(tables().getBuffTrigger(0), nullptr);

    tables().Init();
    // Equal pointers show that the records stayed where they were, and the size of 2 that the rows
    // were not added a second time.
    EXPECT_EQ(tables().getBuffTrigger(1), trigger);
    EXPECT_EQ(tables().getBuffEffectList(1), effects);
    EXPECT_EQ(effects->size(), 2U);

    writeTable("u_buff_effect", "1|1411|3|99|a|1\n");
    tables().Init();
    // A changed file gives a new list under the same key. The old list must stay alive, since its
    // pointer is still read here.
    EXPECT_EQ(tables().getBuffEffectList(1)->at(0).value, 99U);
    EXPECT_EQ(effects->at(0).value, 10U);  // for fights that began before
}

TEST_F(BattleTables, MissingValuesFallBack) {
    EXPECT_FLOAT_EQ(tables().getHurtTandiTime(EHurtTangdiGroupType::Monster, 7), 0.8F);
    EXPECT_EQ(tables().getCfgBuffEffectPos(7, 0), nullptr);
    EXPECT_FLOAT_EQ(tables().getNumScale(ShowDamage), 1);

    writeTable("hurt_tangdi", "0|0|500\n3|7|1200\n");
    writeTable("u_buff_effect_pos", "0|1|1000|-500|0|0\n0|2|2000|0|0|0\n7|0|3000|0|0|0\n");
    writeTable("num_scale", "0|1500|1\n0|500|3\n");
    tables().Init();
    // Times are in thousandths, so 1200 becomes 1.2. The row 0|0|500 is a new default, but it
    // takes effect only once the singleton has been purged.
    EXPECT_FLOAT_EQ(tables().getHurtTandiTime(EHurtTangdiGroupType::Monster, 7), 1.2F);
    EXPECT_FLOAT_EQ(tables().getHurtTandiTime(EHurtTangdiGroupType::Monster, 8), 0.8F)
        << "the default is kept";
    NewTableParser::purgeSingleton();
    tables().Init();
    EXPECT_FLOAT_EQ(tables().getHurtTandiTime(EHurtTangdiGroupType::Monster, 8), 0.5F);
    // The arguments 3, 4 and 5 meet the second columns 0, 1 and 2. Key 7 has a row of its own, so
    // its lack of column 1 gives null; key 8 has none and uses the rows of key 0.
    EXPECT_FLOAT_EQ(tables().getCfgBuffEffectPos(7, 3)->pos.scale, 3);
    EXPECT_EQ(tables().getCfgBuffEffectPos(7, 4), nullptr);
    EXPECT_FLOAT_EQ(tables().getCfgBuffEffectPos(8, 4)->pos.spacing, -0.5F);
    EXPECT_FLOAT_EQ(tables().getCfgBuffEffectPos(8, 5)->pos.scale, 2);

    // Setting 2 has no row and gives 1. Settings 0 and 4 act like 1; tried after 2, they show that
    // they do not just leave the previous scale in place.
    for (const auto& [setting, scale] : {std::pair{1, 1.5F}, {3, 0.5F}, {2, 1.0F}, {0, 1.5F}, {4, 1.5F}}) {
        NewBattleMessage::getSingleton()->setNumScale(setting);
        EXPECT_FLOAT_EQ(tables().getNumScale(ShowDamage), scale) << setting;
    }
    GameCommonMsgRecive::getSingleton()->setMapInfo({.beautyDamageRate = 250, .beautyDamageScale = 1500});
    EXPECT_FLOAT_EQ(tables().getBeautyDamageRate(1), 0.25F);
    EXPECT_FLOAT_EQ(tables().getBeautyDmgScale(1), 1.5F);
}

TEST(RandomCoolTime, OnlySkillsOfTheHeroesDiffer) {
    for (const int skill : {101005000, 101010000, 106005001, 109009999, 5001, -1})
        for (int i = 0; i < 30; ++i) EXPECT_EQ(NewTableParser::randomCoolTime(skill), 0) << skill;
    std::set<int> drawn;
    // Odd and even rounds draw for the two ends of the hero range. If the 19 values from -9 to 9
    // are about equally likely, 2000 draws practically cannot miss either end.
    for (int i = 0; i < 2000; ++i)
        drawn.insert(NewTableParser::randomCoolTime(i % 2 ? 101005001 : 110009999));
    EXPECT_EQ(*drawn.begin(), -9);
    EXPECT_EQ(*drawn.rbegin(), 9);
}
