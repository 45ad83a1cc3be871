/*
 * Runs actions and particle effects on a stage and compares opacity, position, size or pixels
 * after set stretches of time. The fades and the shake are sampled frame by frame, the script
 * steps leave notes that the script itself then checks, and the particle tests watch how many
 * particles exist and whether one is drawn. Actions are also tried as copies and reversed, because
 * they must carry their settings along.
 */
#include "VLCallFuncLua.h"
#include "VLFade.h"
#include "VLOpacityNode.h"
#include "VLParticleNode.h"
#include "VLShake.h"
#include "engine/Actions.h"
#include "support/Stage.h"
#include "support/WidgetScriptTest.h"

#include <algorithm>
#include <cmath>

namespace {

using engine::Point;
using namespace VLEngine;

constexpr const char* kPetals = "common/particle/petals.plist";

// The Ref takes hold of the copy before the temporary returned by copyWithZone() goes. A copy that
// is not an action would give null.
engine::Ref<engine::Action> copyOf(engine::Action* action) {
    return dynamic_cast<engine::Action*>(action->copyWithZone(nullptr).get());
}

TEST(Fade, RunsFromItsStartToItsEnd) {
    test::Stage stage;
    auto* node = VLOpacityNode::node();
    stage.show(node);
    struct Fade {
        engine::Ref<engine::Action> action;
        int start;
        int end;
    };
    // The fades run one after another on the same node, so each must begin at its own start value
    // and not at the opacity the last one left.
    for (const Fade& fade : {Fade{VLFadeIn::create(0.2F), 0, 255},
                             {VLFadeTo::create(0.2F, 200), 0, 200},  // whatever it was before
                             {VLFadeIn::create(0.2F)->reverse(), 255, 0},
                             {copyOf(VLFadeTo::create(0.2F, 100)), 0, 100},
                             {copyOf(VLFadeOut::create(0.2F)), 255, 0}}) {
        node->runAction(fade.action);
        stage.wait(1.0F / 60);
        EXPECT_EQ(node->getBackgroundColor().a, fade.start);
        stage.wait(0.1F);
        // Half of the 0.2 s has passed. From 0 to 255 the midpoint is 127, and the tolerance of 2
        // absorbs rounding and the extra frame.
        EXPECT_NEAR(node->getBackgroundColor().a, (fade.start + fade.end) / 2, 2);
        stage.wait(0.2F);
        EXPECT_EQ(node->getBackgroundColor().a, fade.end);
    }
}

TEST(FallOffShake, DiesAway) {
    test::Stage stage;
    auto* node = VLNode::node();
    stage.show(node);
    node->runAction(VLFallOffShake::createWithStrength(1, 60, 0));
    float furthest = 0;
    // The shake lasts 1 s, or 60 frames, with a strength of 60, so the allowed distance shrinks by
    // 1 per frame: with 15 frames left x must stay within 15. The vertical strength is 0, hence y
    // stays put.
    for (int framesLeft = 60; framesLeft > 0; --framesLeft) {
        stage.wait(1.0F / 60);
        EXPECT_LE(std::abs(node->getPosition().x), static_cast<float>(framesLeft));
        EXPECT_EQ(node->getPosition().y, 0);
        furthest = std::max(furthest, std::abs(node->getPosition().x));
    }
    // Without this a node that did not move at all would pass the checks in the loop.
    EXPECT_GT(furthest, 10);
}

using ScriptStep = test::WidgetScriptTest;

TEST_F(ScriptStep, IsCalledOnceInItsTurn) {
    run("step = note 'step'");
    auto* node = VLNode::node();
    stage.show(node);
    // A handle of 0 stands for no handler, and that step must let the sequence go on. The move in
    // the middle takes 0.2 s, so nothing is noted at 0.1 s and exactly one note is there at 0.4 s.
    node->runAction(engine::sequence({VLCallFuncLua::createWithLuaHandle(0), engine::moveTo(0.2F, {}),
                                      VLCallFuncLua::createWithLuaHandle(handlerOf("step"))}));
    stage.wait(0.1F);
    run("expect ''");
    stage.wait(0.3F);
    run("expect 'step'");
}

TEST_F(ScriptStep, ItsCopyOutlivesIt) {
    run("step = note 'step'");
    const engine::Ref<engine::Action> copy = copyOf(VLCallFuncLua::createWithLuaHandle(handlerOf("step")));
    auto* node = VLNode::node();
    stage.show(node);
    // The original was neither run nor kept. The wait gives it time to go, so the copy has to hold
    // the script's handler by itself.
    stage.wait(0.1F);
    node->runAction(copy);
    stage.wait(0.1F);
    run("expect 'step'");
}

TEST(ParticleNode, PlaysOnlyItsPresentSystem) {
    test::Stage stage;
    auto* node = VLParticleNode::nodeWithFileName("missing.plist", {1, 1});
    stage.show(node);
    // Showing a node whose file was missing must work without a particle system.
    node->setIsVisible(true);
    // The node here is a throwaway; the Ref keeps its particle system for later use.
    const engine::Ref<engine::ParticleSystem> first =
        VLParticleNode::nodeWithFileName(kPetals, {1, 1})->getParticle();
    const engine::Ref<engine::ParticleSystem> second =
        VLParticleNode::nodeWithFileName(kPetals, {1, 1})->getParticle();
    stage.wait(0.1F);

    node->setParticle(first, {0.5F, 0.25F});
    // The size follows the given scale: 340 / 0.5 and 95 / 0.25 mean 680 by 380 at full scale. The
    // system sits in the middle, at (170, 47.5).
    EXPECT_EQ(node->getContentSize(), engine::Size(340, 95));
    EXPECT_EQ(first->getPosition(), Point(170, 47.5F));
    stage.wait(0.5F);
    const int born = first->particleCount();
    EXPECT_GT(born, 0);

    node->setParticle(second, {1, 1});
    stage.wait(0.5F);
    // An unchanged count shows that the replaced system no longer runs.
    EXPECT_EQ(first->particleCount(), born);
    EXPECT_GT(second->particleCount(), 0);
    node->setParticle(nullptr, {1, 1});
    EXPECT_EQ(node->getContentSize(), engine::Size(1, 1));
}

TEST(ParticleMeteor, ShowsAtTheFootOfItsWidget) {
    test::Stage stage;
    // One white particle of constant size 20 that lives 9 s, so the picture is steady. At 60
    // births per second it appears well within the 0.1 s the check waits.
    stage.folder().write("glow.plist", R"(<plist><dict>
        <key>duration</key><string>-1</string> <key>life</key><string>9</string>
        <key>maximum</key><string>1</string> <key>perSecond</key><string>60</string>
        <key>startSize</key><string>20</string> <key>endSize</key><string>20</string>
        <key>startColor</key><string>1 1 1 1</string> <key>endColor</key><string>1 1 1 1</string>
        </dict></plist>)");
    auto* node = VLNode::node();
    node->setContentSize({200, 100});
    node->setPosition(100, 100);
    stage.show(node);
    const auto isShown = [&](const char* description) {
        node->createParticleMeteor("common/particle/petal.png", description);
        stage.wait(0.1F);
        // The middle of the widget's lower edge: it starts at (100, 100) and is 200 wide. Anything
        // but black there means the particle is drawn.
        return stage.colorAt({200, 100}) != engine::Color(0, 0, 0);
    };
    EXPECT_FALSE(isShown("missing.plist"));
    EXPECT_TRUE(isShown("glow.plist"));
    EXPECT_TRUE(isShown("glow.plist")) << "in place of the first";
}

}  // namespace
