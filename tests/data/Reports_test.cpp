/*
 * Checks the packets that TableParser sends about the client's files, as the test server receives
 * them. One test covers the digests of listed files, the other the reports of missing tables. Each
 * packet is read field by field in the order it was written, and hasHeardAll then shows that
 * nothing more was sent.
 */
#include "Battle/State/NewBattleMessage.h"
#include "Data/TableParser.h"
#include "World.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "support/GameServer.h"

#include <gtest/gtest.h>

using namespace VLEngine;

// What the game server hears about the client's files.
class Reports : public testing::Test, protected World {
protected:
    // Drops the director with any scene a test started. This runs before server_ and World are
    // destroyed.
    ~Reports() override { engine::purgeDirector(); }

    test::GameServer server_;
};

TEST_F(Reports, DigestsGoInPacketsOfSix) {
    std::string files;
    for (int i = 1; i <= 13; ++i) files += "missing.txt\n";
    writeTable("itemtypeEx", files);
    TableParser::getSingleton()->sendCheckMD5Info();

    // Counts on across the packets, from 1 to 13, because entries are numbered by their place in
    // the whole list.
    int number = 0;
    for (const int count : {6, 6, 1}) {
        VLDataTransStream packet = server_.receive();
        EXPECT_EQ(packet.getId(), 2600);
        EXPECT_EQ(packet.readShort(), 3);
        ASSERT_EQ(packet.readByte(), count);
        for (int i = 0; i < count; ++i) {
            EXPECT_EQ(packet.readInt(), ++number);
            EXPECT_EQ(packet.readString(), "");
        }
        EXPECT_FALSE(packet.hasMore() || packet.hasFailed());
    }
    EXPECT_TRUE(server_.hasHeardAll());

    // An empty list sends no packet at all, not one with a count of 0. The purge makes the parser
    // read the new file.
    writeTable("itemtypeEx", "");
    TableParser::purgeSingleton();
    TableParser::getSingleton()->sendCheckMD5Info();
    EXPECT_TRUE(server_.hasHeardAll());
}

TEST_F(Reports, MissingFilesAreNamedFiveTimesAtMostAndOnlyInTheGame) {
    TableParser::getSingleton();
    EXPECT_TRUE(server_.hasHeardAll());

    engine::Scene* scene = engine::Scene::scene();
    // A running scene with tag 2 is what turns the reports on; the load before it stayed silent.
    scene->setTag(2);
    engine::director()->startScene(scene);
    TableParser::purgeSingleton();
    TableParser::getSingleton();
    // The names arrive in this order, so changing the order of loading changes which five are
    // reported.
    for (const char* name :
         {"magic_fight_dynExpand", "magic_fight", "magic_fightEx_Pause", "hurtforfightEx", "itemtype"}) {
        VLDataTransStream report = server_.receive();
        EXPECT_EQ(report.getId(), 1022);
        EXPECT_EQ(report.readShort(), 20);
        EXPECT_EQ(report.readInt(), 1600);
        report.readInt();     // resource version
        report.readShort();   // hero's level
        report.readString();  // application
        EXPECT_EQ(report.readString(), std::string("common/table/") + name + ".ini");
        EXPECT_FALSE(report.hasMore() || report.hasFailed());
    }
    EXPECT_TRUE(server_.hasHeardAll());
}
