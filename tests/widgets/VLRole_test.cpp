/*
 * Tests how a role keeps its body, wings, mount, buffs, titles and equipment together, and how the
 * role and animation nodes size and draw what they hold. The tests place a role by its foot with y
 * growing downwards, then compare positions, or pixels read from the stage, whose y grows upwards.
 * stage.wait() drives the clock at 60 updates a second and also lets go of objects that no one
 * holds, so many tests wait before they look. GroupDisplay is a fixture that writes its own frame
 * files and counts the callbacks of a looping group of layers.
 */
#include "VLRole.h"

#include "VLAnimationNode.h"
#include "VLRoleNode.h"
#include "support/DrawnMap.h"
#include "vlengine/VLAnimationFactory.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

using engine::Color;
using engine::Point;
using engine::Rect;
using engine::Size;
using test::DrawnMap;
using test::paintedAnimation;
using test::Stage;
using namespace VLEngine;

// Plain, distinct colours let a single pixel tell which animation was drawn there.
constexpr Color kRed{200, 0, 0};
constexpr Color kGreen{0, 200, 0};
constexpr Color kBlue{0, 0, 200};

// Design units are half as large as points on this display.
constexpr float kScale = 2;

// Moves one role through its states in sequence, so each step builds on the mirror flag, mount and
// position left by the one before. The body is 40 by 100 with its foot at (300, 200), which puts
// its frame at x = 300 - 20 = 280 and y = 200 - 100 = 100.
TEST(VLRole, LayersStandTogether) {
    Stage stage;
    const engine::Ref<VLRole> role = VLRole::roleWithAnimation(paintedAnimation({40, 100}, {kRed}));
    const engine::Ref<VLAnimation> body = role->getAnimation();
    role->setWingsAnimation(paintedAnimation({80, 60}, {kBlue}));
    role->setPrestigeAnimation(paintedAnimation({80, 60}, {kBlue}));
    role->setPosition(300, 200);
    EXPECT_EQ(role->getFrameRect(), (Rect{280, 100, 40, 100}));
    EXPECT_EQ(role->getWingsAnimation()->getPosition(), (Point{300, 200}));

    // A mount lifts the wings by 20 units, so from y = 210 to 210 - 40 = 170. The prestige layer
    // rises by 5 units on top of its own offset: 210 + 3 - 10 = 203.
    role->setHorseAnimation(paintedAnimation({100, 60}, {kGreen}));
    role->setPrestigeOffsetPos({7, 3});
    role->setPosition(300, 210);
    EXPECT_EQ(role->getWingsAnimation()->getPosition(), (Point{300, 210 - 20 * kScale}));
    EXPECT_EQ(role->getPrestigeAnimation()->getPosition(), (Point{307, 213 - 5 * kScale}));
    // Mirroring the body turns the sideways offset around: 300 - 7 = 293 instead of 307. The
    // position is set again because that is what lays the layers out anew.
    body->setTransMirror(true);
    role->setPosition(300, 210);
    EXPECT_EQ(role->getPrestigeAnimation()->getPosition().x, 293);
    // Taking the mount away also resets the prestige offset to zero, so a caller has to set it
    // again for the next mount.
    role->setHorseAnimation(nullptr);
    EXPECT_EQ(role->getPrestigeOffsetPos(), Point());

    // The body is still mirrored here, so the new layer starts on the left, at 300 - 100 = 200 and
    // 210 - 200 = 10.
    role->setDragonSaberAnimation(paintedAnimation({10, 10}, {kBlue}));
    EXPECT_EQ(role->getDragonSaberAnimation()->getPosition(), (Point{300 - 50 * kScale, 210 - 100 * kScale}));
    // From now on the layer's own mirror flag decides its side, whatever the body's flag says:
    // unmirrored it moves to 300 + 100 = 400.
    role->getDragonSaberAnimation()->setTransMirror(false);
    role->setPosition(300, 210);
    EXPECT_EQ(role->getDragonSaberAnimation()->getPosition().x, 300 + 50 * kScale);

    stage.wait(0.02F);  // only the role holds the wings now
    // A setter that let go of the old animation before taking the new one would destroy it here,
    // as both are the same object.
    role->setWingsAnimation(role->getWingsAnimation());
    EXPECT_TRUE(role->getWingsAnimation()->isStarted()) << "the same one again";
    role->setAnimation(body);
    EXPECT_TRUE(body->isStarted()) << "the same one again";
    role->clearAllAnimation();
    EXPECT_EQ(role->getWingsAnimation(), nullptr);
    // Clearing takes the added layers away but leaves the body, which a role needs for its frame.
    EXPECT_EQ(role->getAnimation(), body);
}

// On foot the titles begin at the left edge of the body, 100 - 40 / 2 = 80, and 2 units (4 points)
// above its head. The particle node sits at half the body's height.
TEST(VLRole, TitlesStandAboveItsHeadOrAboveTheRider) {
    Stage stage;
    DrawnMap* map = DrawnMap::on(stage, std::vector<std::string>(10, "........"));
    const engine::Ref<VLRole> role = VLRole::roleWithAnimation(paintedAnimation({40, 100}, {kRed}));
    map->addElement(role, 1);
    role->setPosition(100, 300);
    const float foot = map->getMapSize().height - 300;  // titles are nodes: y up
    stage.wait(0.02F);
    EXPECT_EQ(role->getTitleNode()->getPosition(), (Point{80, foot + 100 + 2 * kScale}));
    EXPECT_EQ(role->getParticleNode()->getPosition(), (Point{100, foot + 50}));
    // With a mount the titles' height no longer follows the body: it is a fixed 110 units, so 220
    // points above the foot.
    role->setHorseAnimation(paintedAnimation({100, 60}, {kGreen}));
    stage.wait(0.02F);
    EXPECT_EQ(role->getTitleNode()->getPosition(), (Point{80, foot + 110 * kScale}));
}

// The model is held by nobody and ends during the first wait, so the role has to hold the copied
// texture itself. The texture is opaque white over the whole 40 by 100 body, and (20, 50) is its
// middle.
TEST(VLRole, KeepsEquipmentThatItCopiedFromARoleThatIsGone) {
    Stage stage({200, 200});
    VLRole* role = VLRole::roleWithAnimation(paintedAnimation({40, 100}, {kRed}));
    engine::Image armour = engine::Image::blank(40, 100);
    std::ranges::fill(armour.rgba, 255);
    VLRole* model = VLRole::role();
    model->setPlaceTexture(0, engine::make<engine::Texture>(&engine::Texture::initWithImage, armour));
    model->setPlaceTexture(30, nullptr);  // there is no such place
    role->copyEquipmentFromTheRole(model);
    stage.show(VLRoleNode::nodeWithRole(role));
    stage.wait(0.02F);
    EXPECT_EQ(stage.colorAt({20, 50}), engine::kWhite);

    role->clearEquipments();
    stage.wait(0.02F);
    // The reference pixel at x = 150 lies outside the 40 points of the role. Comparing with it
    // also fails the test if the red body showed through once the equipment is gone.
    EXPECT_EQ(stage.colorAt({20, 50}), stage.colorAt({150, 50})) << "nothing to see";
}

// Expected places count in spacings of 10 * 2 = 20 points from the role's x. With five buffs the
// first four stand at 90, 110, 70 and 130 on y = 500 - 120 = 380, and the fifth alone at 100 on y
// = 500 - 160 = 340.
TEST(VLRole, BuffsStandInRowsOfFour) {
    Stage stage;
    constexpr int kUnderFeet = 8828;
    const _stuEffectPos_ place{.scale = 0.5F, .spacing = 10, .firstRow = -60, .secondRow = -80};
    constexpr float kSpacing = 10 * kScale;
    const struct {
        int buffs;
        std::vector<float> besideInSpacings;
    } cases[] = {{1, {0}},
                 {2, {-0.5F, 0.5F}},
                 {3, {0, -1, 1}},
                 {5, {-0.5F, 0.5F, -1.5F, 1.5F, 0}},
                 {6, {-0.5F, 0.5F, -1.5F, 1.5F, -0.5F, 0.5F}}};
    // There is no wait inside the loop, so the raw pointers stay usable even after the role lets
    // an animation go.
    for (const auto& [buffs, beside] : cases) {
        VLRole* role = VLRole::role();
        role->setPosition(100, 500);
        std::vector<VLAnimation*> animations;
        for (int i = 0; i < buffs; ++i) {
            animations.push_back(paintedAnimation({10, 10}, {kRed}));
            role->addBuffAnimation(animations.back(), &place);
        }
        // Built by hand with one empty frame, because this animation has to carry the number
        // kUnderFeet.
        auto frames = std::make_shared<VLAnimationFrames>();
        frames->frames.emplace_back();
        auto* underFeet = engine::make<VLAnimation>(&VLAnimation::initWithFrames,
                                                    std::shared_ptr<const VLAnimationFrames>(frames),
                                                    kUnderFeet, 1, EnumFrameAnchorFoot);
        // This one stands at 500 + 80 = 580 and takes no place in the rows: the others keep the
        // positions that their own number gives them. The null after it is ignored and shifts
        // nothing either.
        role->addBuffAnimation(underFeet, &place);
        role->addBuffAnimation(nullptr, &place);
        EXPECT_EQ(underFeet->getPosition(), (Point{100, 500 + 40 * kScale}));
        for (std::size_t i = 0; i < beside.size(); ++i)
            EXPECT_EQ(animations[i]->getPosition(),
                      (Point{100 + beside[i] * kSpacing, 500 - (i < 4 ? 60 : 80) * kScale}))
                << i << " of " << buffs;
        role->removeBuffAnimation(underFeet);
        EXPECT_FALSE(underFeet->isStarted());
    }
}

// Leaving the map stops the body, wings and buffs together, and coming back has to start them all
// again without a new call to the setters.
TEST(VLRole, PlaysOnWhenItComesBackToItsMap) {
    Stage stage;
    DrawnMap* map = DrawnMap::on(stage, {"..."});
    const engine::Ref<VLRole> role = VLRole::roleWithAnimation(paintedAnimation({40, 100}, {kRed}));
    VLAnimation* wings = paintedAnimation({80, 60}, {kBlue});
    VLAnimation* buff = paintedAnimation({10, 10}, {kGreen});
    const _stuEffectPos_ place;
    role->setWingsAnimation(wings);
    role->addBuffAnimation(buff, &place);
    map->addElement(role, 1);
    map->removeElement(role);
    for (const VLAnimation* animation : {role->getAnimation(), wings, buff})
        EXPECT_FALSE(animation->isStarted());
    map->addElement(role, 1);
    for (const VLAnimation* animation : {role->getAnimation(), wings, buff})
        EXPECT_TRUE(animation->isStarted());
}

// Plays a group of two layers from frame files, and counts what it hears.
class GroupDisplay : public testing::Test, public engine::Object {
protected:
    // The files and the configuration must be in place before the first setAnimationForDisplay,
    // which reads them. The 5 picks 5.plist and the 1 the key inside it, which holds four frames.
    // The object is an engine::Object as well as a fixture so that it can receive the selectors.
    GroupDisplay() {
        // write() creates the file and returns its path, and savePng then fills it with the image.
        engine::Image::blank(8, 8).savePng(stage.folder().write("ani/img/dot.png", "").c_str());
        std::string frames;
        for (int i = 0; i < 4; ++i)
            frames += "<key>" + std::to_string(i) + "</key><string>dot.png 0 0 8 8 0 0</string>";
        stage.folder().write("ani/plist/5.plist", "<plist><dict><key>1</key><dict><key>frames</key><dict>" +
                                                      frames + "</dict></dict></dict></plist>");
        VLAnimationFactory::getSingleton()->setConfigFile(stage.folder().write("config.ini", "ani").c_str());
        role->setAnimationForDisplay(3, 5, 1, EnumFrameAnchorFoot);
        role->setAnimationForDisplay(1, 5, 1, EnumFrameAnchorCenter);
        role->setDisplayFps(10);
        role->setSelectorOnDisplayBegin({this, &GroupDisplay::onBegin});
        role->setSelectorOnDisplayEnd({this, &GroupDisplay::onEnd});
        role->startup();
        role->setDisplayUseAnimationGroup(true);
    }

    void onBegin(VLRole* shown) {
        ++begins;
        if (clearsAtBegin) shown->clearAnimationGroup();
    }
    void onEnd(VLRole* shown) {
        ++ends;
        if (clearsAtEnd) shown->clearAnimationGroup();
    }

    // Declared before the role, so the stage is there for the constructor and outlives the role.
    Stage stage;
    engine::Ref<VLRole> role = VLRole::role();
    int begins = 0;
    int ends = 0;
    bool clearsAtBegin = false;
    bool clearsAtEnd = false;
};

TEST_F(GroupDisplay, RunsOnTheRolesClock) {
    EXPECT_EQ(role->getFramesCount(), 4);
    stage.wait(0.25F);
    EXPECT_EQ(role->getDisplayFrameIndex(), 2U);
    EXPECT_EQ(begins, 15);
    EXPECT_EQ(ends, 0);
    stage.wait(0.2F);
    EXPECT_EQ(role->getDisplayFrameIndex(), 0U);
    EXPECT_GT(ends, 1) << "at every update from the first pass on";
    role->setDisplayUseAnimationGroup(false);
    begins = 0;
    stage.wait(0.1F);
    EXPECT_EQ(begins, 0);
}

// Ten updates pass per case, and a held update sends no begin callback: the counts 0, 2 and 4
// leave 9, 8 and 6 calls. A count of 0 still holds for one update.
TEST_F(GroupDisplay, HoldsItsFrameForAsManyUpdatesAsSet) {
    for (const auto& [count, updates] : {std::pair{0, 1}, {2, 2}, {4, 4}}) {
        begins = 0;
        role->setFrameHoldCount(count);
        role->setCurrentFramePauseOneTime();
        stage.wait(10.0F / 60);
        EXPECT_EQ(begins, 10 - updates) << count;
    }
}

// The callback clears the group while the role is in the middle of playing it. The rest of that
// update must not touch the group, so no end callback follows, and later updates find nothing to
// play.
TEST_F(GroupDisplay, SurvivesItsBeginCallback) {
    clearsAtBegin = true;
    stage.wait(1);
    EXPECT_EQ(begins, 1);
    EXPECT_EQ(ends, 0);
}

// The first end comes after 0.4 s, and without the clearing it would be repeated at every update
// until the wait is over.
TEST_F(GroupDisplay, SurvivesItsEndCallback) {
    clearsAtEnd = true;
    stage.wait(1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(role->getAnimationWithLayerId(1), nullptr);
}

// A copy gets a body animation of its own, with the same frame and colour, but no wings. The title
// node is the very same object in both roles, so a change to it shows on both.
TEST(VLRole, ACopySharesItsTitles) {
    Stage stage;
    const engine::Ref<VLRole> role = VLRole::roleWithAnimation(paintedAnimation({40, 100}, {kRed}));
    role->setWingsAnimation(paintedAnimation({80, 60}, {kBlue}));
    role->setColor(kGreen);
    engine::Ref<engine::Object> object = role->copyWithZone(nullptr);
    const auto* copy = dynamic_cast<VLRole*>(object.get());
    ASSERT_TRUE(copy);
    EXPECT_NE(copy->getAnimation(), role->getAnimation());
    EXPECT_EQ(copy->getFrameRect(), role->getFrameRect());
    EXPECT_EQ(copy->getWingsAnimation(), nullptr);
    EXPECT_EQ(copy->getColor(), kGreen);
    EXPECT_EQ(copy->getTitleNode(), role->getTitleNode());

    // The titles' timers go on when the copy ends.
    role->getTitleNode()->onEnter();
    stage.wait(0.02F);
    // The copy's end must not stop the shared node, which the first role still uses. The waits
    // around it let go of temporary holds, so that the copy really ends here.
    object = nullptr;
    stage.wait(0.02F);
    EXPECT_TRUE(role->getTitleNode()->isRunning());
}

// The role's size wins over the 7 by 7 set by hand. At (50, 50) a 40 by 100 role covers x 50 to 90
// and y 50 to 150, so the two corners lie one point inside and (92, 100) two points outside.
TEST(VLRoleNode, FitsItsRole) {
    Stage stage({200, 200});
    VLRole* role = VLRole::roleWithAnimation(paintedAnimation({40, 100}, {kRed}));
    VLRoleNode* node = VLRoleNode::nodeWithRole(role);
    node->setPosition(50, 50);
    node->setContentSize({7, 7});
    stage.show(node);
    EXPECT_EQ(node->getContentSize(), (Size{40, 100}));
    for (const Point corner : {Point{51, 51}, Point{89, 149}}) EXPECT_EQ(stage.colorAt(corner), kRed);
    EXPECT_NE(stage.colorAt({92, 100}), kRed);

    node->setRole(role);
    EXPECT_TRUE(role->isStarted()) << "the same one again";
    // The node takes the new size at the next update, not at this call. It then covers x 50 to 110
    // and y 50 to 70, with (109, 69) just inside the upper right corner.
    role->setAnimation(paintedAnimation({60, 20}, {kBlue}));
    stage.wait(0.02F);
    EXPECT_EQ(node->getContentSize(), (Size{60, 20}));
    EXPECT_EQ(stage.colorAt({109, 69}), kBlue);
    role->setIsVisibled(false);
    stage.wait(0.02F);
    EXPECT_NE(stage.colorAt({109, 69}), kBlue);
}

// The node replaces x by half its width, 20. A role that was nowhere keeps its y as a distance
// below the lower edge: 100 + 30 = 130. One that comes from a node or a map holds a y with another
// meaning, so it is dropped and the role stands on the edge at 100. The anchor makes no
// difference.
TEST(VLRoleNode, ItsRoleStandsOnTheLowerEdgeOrBelowIt) {
    Stage stage;
    DrawnMap* map = DrawnMap::on(stage, std::vector<std::string>(10, "........"));
    for (const EnumFrameAnchor anchor : {EnumFrameAnchorFoot, EnumFrameAnchorCenter}) {
        VLRole* role = VLRole::roleWithAnimation(paintedAnimation({40, 100}, {kRed}, anchor));
        role->setPosition(500, 30);
        VLRoleNode* node = VLRoleNode::nodeWithRole(role);
        EXPECT_EQ(role->getPosition(), (Point{20, 130}));
        node->setRole(role);
        EXPECT_EQ(role->getPosition(), (Point{20, 100})) << "it was in this node";
        map->addElement(role, 1);
        role->setPosition(500, 30);
        VLRoleNode::nodeWithRole(role);
        EXPECT_EQ(role->getPosition(), (Point{20, 100})) << "it was on a map";
    }
}

// The red animation covers x 100 to 140 and y 100 to 160. The wider blue one shares its foot and
// centre, so it spans x 80 to 160 and y 100 to 120 and shows only at the sides.
TEST(VLAnimationNode, DrawsItsLayersBehind) {
    Stage stage({200, 200});
    VLAnimationNode* node = VLAnimationNode::nodeWithAnimation(paintedAnimation({40, 60}, {kRed}));
    node->setBackAnimation(paintedAnimation({80, 20}, {kBlue}));
    node->setPosition(100, 100);
    stage.show(node);
    EXPECT_EQ(stage.colorAt({101, 101}), kRed);
    EXPECT_EQ(stage.colorAt({139, 159}), kRed);
    EXPECT_EQ(stage.colorAt({90, 110}), kBlue) << "wider than the animation, at its foot";
    node->setBackAnimation(node->getBackAnimation());  // which only the node holds
    // The position counts from the node's upper left corner, y down. The foot moves to the upper
    // edge, y = 160 on the stage, and the layer now covers y 160 to 180.
    node->resetBackAnimationPosition({20, 0});
    stage.wait(0.02F);
    EXPECT_EQ(stage.colorAt({90, 170}), kBlue);
}

}  // namespace
