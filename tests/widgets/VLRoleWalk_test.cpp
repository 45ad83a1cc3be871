/*
 * Lets a role find its way over small maps drawn as text and checks where it ends and what it
 * reports. In the strings '#' is a wall and '.' is open ground, one character for each cell. A tap
 * goes from the stage to the map, which sends the role to the tapped point; the stage then runs
 * until the walk should be over. The role notes whether a step ever stood in a wall, so the way is
 * checked as well as its end. The last test repeats this on random maps.
 */
#include "VLRole.h"

#include "support/DrawnMap.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

namespace {

using engine::Point;
using test::DrawnMap;
using test::Stage;
using namespace VLEngine;

// Keeps its steps, and whether one led into a wall.
class Walker : public VLRole {
public:
    void willSetPosition(Point position) override {
        steps.push_back(position);
        // Stays set once any step has been in a wall, so one check at the end covers the whole
        // walk.
        crossedWall = crossedWall || !isValidOfPos(position);
    }
    bool isValidOfCell(VLAStart* finder, int column, int row) override {
        // Counts how many cells the search looks at, then answers as the base class does.
        ++askedCells;
        return VLRole::isValidOfCell(finder, column, row);
    }
    void beginMove() override { events += "begin "; }
    void endMove() override { events += "end "; }

    std::vector<Point> steps;
    std::string events;
    bool crossedWall = false;
    int askedCells = 0;
};

// A player taps on the map, and a role walks there.
class Town : public DrawnMap {
public:
    void onTouchAtMap(const Point& mapPoint) override { hero->moveToPosition(mapPoint); }
    engine::Ref<Walker> hero = engine::make<Walker>();
};

class RoleWalk : public testing::Test {
protected:
    void enter(const std::vector<std::string>& lines, int column, int row) {
        town->load(stage, lines);
        // The role is placed after it has joined the map, on the middle of its cell.
        town->addElement(hero, 1);
        hero->setPosition(DrawnMap::middleOf(column, row));
    }
    // Taps the middle of a cell.
    void tapCell(int column, int row) {
        stage.tap(town->mapPointToScreenPoint(DrawnMap::middleOf(column, row)));
    }

    Stage stage;
    engine::Ref<Town> town = engine::make<Town>();
    engine::Ref<Walker> hero = town->hero;
};

TEST_F(RoleWalk, LeadsAroundWallsToTheTappedPoint) {
    // The role starts in a pocket that is open only to the left, so it must first walk away from
    // its target. The target lies off the middle of its cell and has to be met exactly.
    enter({"..........",  //
           "..#####...",  //
           "......#...",  //
           "..#####...",  //
           ".........."},
          5, 2);
    const Point target{8.3F * DrawnMap::kCell, 2.7F * DrawnMap::kCell};
    stage.tap(town->mapPointToScreenPoint(target));
    EXPECT_TRUE(hero->getIsWalk());
    EXPECT_EQ(hero->events, "begin ");
    stage.wait(5);
    EXPECT_EQ(hero->getPosition(), target);
    EXPECT_FALSE(hero->crossedWall);
    EXPECT_FALSE(hero->getIsWalk());
    EXPECT_EQ(hero->events, "begin end ");
}

TEST_F(RoleWalk, EndsAsNearAsItCan) {
    enter({".....#",  //
           ".....#",  //
           ".....#"},
          1, 0);
    // Each case starts where the one before ended, so their order matters. A tap on the wall ends
    // beside it in the row the role came from: from (1, 0) a tap on (5, 2) leads to (4, 0), and
    // from (0, 2) a tap on (5, 1) leads to (4, 2).
    const struct {
        int tappedColumn, tappedRow, column, row;
    } cases[] = {{5, 2, 4, 0}, {5, 0, 4, 0}, {0, 2, 0, 2}, {5, 1, 4, 2}};
    for (const auto& [tappedColumn, tappedRow, column, row] : cases) {
        tapCell(tappedColumn, tappedRow);
        stage.wait(3);
        EXPECT_EQ(hero->getPosition(), DrawnMap::middleOf(column, row)) << tappedColumn << ',' << tappedRow;
    }
}

TEST_F(RoleWalk, LeadsTowardsPlacesFarOffTheMapWithoutAPause) {
    enter({"......"}, 0, 0);
    // A huge coordinate and one that is no number both lead to the last cell. Fewer than 100 asked
    // cells show that the search keeps to the map and doesn't run through all the cells up to the
    // target.
    for (const Point target : {Point{1e7F, 20}, Point{std::nanf(""), 20}}) {
        hero->askedCells = 0;
        hero->moveToPosition(target);
        EXPECT_EQ(hero->getDestination(), DrawnMap::middleOf(5, 0));
        EXPECT_LT(hero->askedCells, 100);
    }
}

TEST_F(RoleWalk, FollowsTheLastTapThatLeadsSomewhere) {
    enter({"......#.",  //
           "......#."},
          0, 0);
    tapCell(5, 0);
    stage.wait(0.1F);
    // The second tap redirects the walk without a new begin or end. The third leads nowhere, as
    // the wall cuts off column 7 in both rows, so it must leave the second one in force.
    tapCell(5, 1);
    tapCell(7, 0);  // behind the wall
    stage.wait(3);
    EXPECT_EQ(hero->getPosition(), DrawnMap::middleOf(5, 1));
    EXPECT_EQ(hero->events, "begin end ") << "one walk, redirected";
}

TEST_F(RoleWalk, StopsAtOnce) {
    enter({"........"}, 0, 0);
    tapCell(7, 0);
    stage.wait(0.1F);
    const Point stopped = hero->getPosition();
    // Stopping makes the current place the destination, so nothing is left to walk to. A stop
    // while standing reports an end as well, hence the second "end ".
    hero->stopMove();
    EXPECT_EQ(hero->getDestination(), stopped);
    stage.wait(1);
    EXPECT_EQ(hero->getPosition(), stopped);
    hero->stopMove();
    EXPECT_EQ(hero->events, "begin end end ") << "also told when it stood";
}

TEST_F(RoleWalk, EndsOnceWhenItsFirstStepEndsIt) {
    enter({"..."}, 1, 0);
    // The role already stands at its target, so the walk is over before this call returns. The
    // wait shows that no second end follows.
    hero->moveToPosition(hero->getPosition());
    EXPECT_FALSE(hero->getIsWalk());
    stage.wait(0.2F);
    EXPECT_EQ(hero->events, "begin end ");
}

TEST_F(RoleWalk, ReachesACornerWhereEveryFullStepLeadsIntoAWall) {
    enter({".#",  //
           "##"},
          0, 0);
    // The corner lies inside the only open cell, close to the walls on both sides. From (28.5, 33)
    // it is about 12 points away, and a full step past it would land in a wall, so the last one
    // must be shortened.
    const Point corner{39.5F, 38};
    hero->setPosition(corner - Point{11, 5});
    hero->moveToPosition(corner);
    stage.wait(0.2F);
    EXPECT_EQ(hero->getPosition(), corner);
    EXPECT_FALSE(hero->getIsWalk());
}

TEST_F(RoleWalk, TakesThirtyStepsASecond) {
    // Forty cells are enough for the role to be still on its way after two seconds.
    enter({std::string(40, '.')}, 0, 0);
    hero->setMoveInterval(4);
    EXPECT_EQ(hero->getMoveInterval(), 4);
    hero->moveToPosition(DrawnMap::middleOf(39, 0));
    const float start = hero->getPosition().x;
    stage.wait(2);
    // On a large display with small pixels a step is twice as long.
    EXPECT_NEAR(hero->getPosition().x - start, 2 * 30 * 8, 8);
}

TEST_F(RoleWalk, GoesOnAfterLeavingAndComingBack) {
    enter({"........"}, 0, 0);
    tapCell(7, 0);
    stage.wait(0.1F);
    // Leaving the map ends the walk. The fixture still holds the role, so it can come back and
    // must obey a new tap.
    town->removeElement(hero);
    stage.wait(1);
    EXPECT_FALSE(hero->getIsWalk());
    town->addElement(hero, 1);
    tapCell(7, 0);
    stage.wait(3);
    EXPECT_EQ(hero->getPosition(), DrawnMap::middleOf(7, 0));
}

TEST_F(RoleWalk, MayEndWithItsRoleWhenItBegins) {
    struct Leaver : VLRole {
        void beginMove() override { getMainScene()->removeElement(this); }
    };
    enter({"......"}, 0, 0);
    auto* leaver = engine::make<Leaver>();
    town->addElement(leaver, 2);
    // With the map as the only holder, the removal in beginMove destroys the role inside its own
    // moveToPosition. The pointer can't be used after that call, so the test asks the map by tag.
    stage.wait(0.02F);  // only the map holds it now
    leaver->moveToPosition(DrawnMap::middleOf(5, 0));
    EXPECT_EQ(town->getElementByTag(2), nullptr);
}

TEST_F(RoleWalk, LeadsOutOfAWall) {
    // The role starts inside the wall, on column 3, and must still be able to walk out of it.
    enter({"..##.."}, 3, 0);
    tapCell(5, 0);
    stage.wait(2);
    EXPECT_EQ(hero->getPosition(), DrawnMap::middleOf(5, 0));
}

// Wherever a way leads, the role must get there: no corner may catch it.
TEST(RoleWalkOnAnyMap, Arrives) {
    // Drawing takes most of the time, so there is little to see.
    Stage stage({40, 30});
    const engine::Ref<Town> town = engine::make<Town>();
    const engine::Ref<Walker> hero = town->hero;
    // A fixed seed gives the same maps and points in every run, so a failing round and walk can be
    // repeated.
    std::mt19937 random(7);
    const auto randomPoint = [&] {
        return Point{static_cast<float>(random() % 480), static_cast<float>(random() % 320)};
    };
    for (int round = 0; round < 20; ++round) {
        std::vector<std::string> lines(8, std::string(12, '.'));
        for (std::string& line : lines)
            for (char& cell : line)
                if (random() % 4 == 0) cell = '#';
        town->load(stage, lines);
        town->addElement(hero, 1);
        for (int walk = 0; walk < 6; ++walk) {
            // The start is drawn again until it is off the walls; the target may be anything. If
            // no way leads there, no walk begins and the round goes on with the next.
            Point start = randomPoint();
            while (!hero->isValidOfPos(start)) start = randomPoint();
            hero->setPosition(start);
            hero->moveToPosition(randomPoint());
            if (!hero->getIsWalk()) continue;
            // Asked of the role, since it may aim at another point than the one it was given.
            const Point destination = hero->getDestination();
            // Waits until the walk ends, but for ten seconds at most, so a role caught at a corner
            // fails the check below instead of hanging the test.
            for (int tenths = 0; hero->getIsWalk() && tenths < 100; ++tenths) stage.wait(0.1F);
            ASSERT_EQ(hero->getPosition(), destination) << "round " << round << " walk " << walk;
        }
    }
    // One role makes all the walks, so this covers every round.
    EXPECT_FALSE(hero->crossedWall);
}

}  // namespace
