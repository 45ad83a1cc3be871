/*
 * Checks how hit areas are read from a file of 32-bit numbers and how two animations are tested
 * against each other with them. The file tests build their bytes in memory and look at the table
 * they give. The collision tests write such a file into the stage's folder and load it into the
 * shared detection object, which has to happen before that object is asked.
 */
#include "Battle/Fighters/NBCollisionDetection.h"

#include "Protocol/FighterRecords.h"
#include "support/Stage.h"
#include "vlengine/VLAnimation.h"
#include "vlengine/VLAnimationFrames.h"

#include <gmock/gmock.h>

using namespace VLEngine;

namespace {

using Words = std::vector<std::int32_t>;

// A number becomes four bytes, the lowest first, on a machine of either byte order: 258 gives 2,
// 1, 0, 0.
std::string fileOf(const Words& words) {
    std::string file;
    for (const std::int32_t word : words)
        for (int shift = 0; shift < 32; shift += 8) file += static_cast<char>(word >> shift);
    return file;
}

HitAreaTable read(const std::string& file) {
    return readPlistArea(std::as_bytes(std::span(file)));
}

// Its box begins at x = 100 and is 300 wide.
VLAnimation* animation(int id, std::size_t frameCount, float height = 1024) {
    auto frames = std::make_shared<VLAnimationFrames>();
    frames->box = {300, height};
    frames->foot = {150, height};
    frames->frames.resize(frameCount);
    auto* result =
        engine::make<VLAnimation>(&VLAnimation::initWithFrames, frames, 1, id, EnumFrameAnchorFoot);
    result->setPosition(engine::Point{250, 0});
    return result;
}

class Collisions : public testing::Test {
protected:
    static constexpr int kAttack = 1;
    static constexpr int kBody = 2;

    // The attack has 9 frames and the body one. Only the listed frame of the attack has an area.
    NBCollisionDetection& withAreas(int attackFrame, int attackType, int bodyType) {
        // The number of animations comes first. An animation is its id, its frame count and its
        // frames; a frame is a value, an area count and five numbers per area, the type first.
        Words words{2, kAttack, 9};
        for (int frame = 1; frame <= 9; ++frame) {
            const Words areas = frame == attackFrame ? Words{0, 1, attackType, 10, 100, 20, 30} : Words{0, 0};
            words.insert(words.end(), areas.begin(), areas.end());
        }
        words.insert(words.end(), {kBody, 1, 0, 1, bodyType, 0, 100, 150, 30});
        stage_.folder().write("common/plistArea/total", fileOf(words));
        NBCollisionDetection::getSingleton()->loadActionInfo();
        return *NBCollisionDetection::getSingleton();
    }

    test::Stage stage_;
};

}  // namespace

// The second entry for 7 replaces both frames of the first. A frame count of -1 leaves 8 without
// frames and takes up no more words, so what follows is still read in step.
TEST(HitAreaFile, ALaterAnimationReplacesOneWithItsId) {
    const HitAreaTable table = read(fileOf({3, 7, 2, 0, 0, 0, 0, 8, -1, 7, 1, 99, 1, 2, -3, 4, 5, 6}));
    ASSERT_EQ(table.at(7).size(), 1U);
    EXPECT_EQ(table.at(7)[0].value, 99);
    EXPECT_THAT(table.at(7)[0].areas, testing::ElementsAre(testing::FieldsAre(2, -3, 4, 5, 6)));
    EXPECT_TRUE(table.at(8).empty());
}

TEST(HitAreaFile, ADamagedFileKeepsWhatIsComplete) {
    // The counts promise more than follows: 7 is complete, while 8 breaks off inside its first
    // frame and gets no entry.
    const std::string file = fileOf({INT32_MAX, 7, 1, 0, 0, 8, INT32_MAX, 0, INT32_MAX, 1, 2, 3});
    EXPECT_THAT(read(file), testing::ElementsAre(testing::Key(7)));
    // 19 bytes hold four whole numbers and three bytes of the fifth, which is the area count of
    // 7's frame.
    EXPECT_TRUE(read(file.substr(0, 19)).empty());
    EXPECT_TRUE(read("").empty());
}

// Index 3 finds the area of listed frame 4 but not that of frame 3, and index 7 that of frame 9.
// Type 0 counts for the attacker, 1 for the body and 2 for both.
TEST_F(Collisions, TheAttackRunsAheadOfItsAnimationAndTypesKeepToTheirSide) {
    const struct {
        unsigned char index;
        int frame, attackType, bodyType;
        bool hits;
    } cases[] = {
        {0, 1, 0, 1, false}, {1, 1, 0, 1, true},  {3, 4, 0, 1, true},  {3, 3, 0, 1, false},
        {7, 9, 0, 1, true},  {1, 1, 1, 1, false}, {1, 1, 0, 0, false}, {1, 1, 2, 2, true},
    };
    for (const auto& c : cases) {
        VLAnimation* attack = animation(kAttack, 9);
        attack->setCurrentFrameIndex(c.index);
        EXPECT_EQ(
            withAreas(c.frame, c.attackType, c.bodyType).isCollision(attack, 1, 0, animation(kBody, 1), 1, 0),
            c.hits)
            << "case " << &c - cases;
    }
}

TEST_F(Collisions, AreasAreMirroredLiftedAndScaledWithTheirFrame) {
    NBCollisionDetection& areas = withAreas(1, 0, 1);
    const auto attackRect = [&](std::uint8_t direction, float lift, float height) {
        VLAnimation* attack = animation(kAttack, 9, height);
        attack->setCurrentFrameIndex(1);
        const bool hits = areas.isCollision(attack, direction, lift, animation(kBody, 1, height), 1, 0);
        return hits ? areas.getHitRects()[0] : engine::Rect();
    };
    // The area 10, 100, 20, 30 is doubled at this height: 20 from the box's left edge at 100, and
    // 40 by 60 in size. Mirrored, it lies 20 from the right edge at 400, so it begins at 400 - 20
    // - 40 = 340.
    EXPECT_EQ(attackRect(kFacingRight, 0, 1024), engine::Rect(120, 824, 40, 60));
    EXPECT_EQ(attackRect(kFacingLeft, 0, 1024), engine::Rect(340, 824, 40, 60));
    EXPECT_EQ(attackRect(kFacingRight, 50, 1024), engine::Rect(120, 874, 40, 60));
    // Both areas are 60 high and start level, so a lift of 60 leaves them merely touching, which
    // is no hit.
    EXPECT_EQ(attackRect(kFacingRight, 60, 1024), engine::Rect());
    EXPECT_EQ(attackRect(kFacingRight, 0, 2048), engine::Rect(120, 926, 80, 120));
}
