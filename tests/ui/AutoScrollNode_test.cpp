/*
 * Checks a scrolling window by looking at its pixels. The fixture fills a node with layers of one
 * plain color apiece, starts it for single steps or lets it turn by itself, and tells from the
 * color at a given height which layer is there. Timing rests on kStep, the length of one step:
 * waits of half a step catch the layers in motion, longer ones can find them at rest.
 */
#include "UI/AutoScrollNode.h"

#include "Core/LuaReCall.h"
#include "support/Stage.h"

#include <algorithm>
#include <array>
#include <string>

namespace {

using engine::Color;
using VLEngine::VLNode;

constexpr std::array kColors{Color{255, 0, 0},   Color{0, 255, 0},   Color{0, 0, 255},
                             Color{255, 255, 0}, Color{255, 0, 255}, Color{0, 255, 255}};
constexpr float kStep = 0.1F;  // seconds

VLNode* coloredLayer(Color color) {
    VLNode* layer = VLNode::node();
    layer->setContentSize({100, 50});
    layer->setBackgroundColor(color);
    return layer;
}

// A window of 100 by 50 at (10, 100), onto layers as large as itself.
class AutoScroll : public testing::Test {
protected:
    // Slots past the given count stay null, and the count picks the setter. The step count starts
    // over with the new node.
    void fill(int layers, int direction) {
        if (node) node->removeSelfFromParentAndCleanup();
        node = AutoScrollNode::newAutoScrollNode(100, 50);
        node->setPosition(10, 100);
        node->setDuratio(kStep);
        steps = 0;
        std::array<VLNode*, kColors.size()> all{};
        for (std::size_t i = 0; i < static_cast<std::size_t>(layers); ++i) all[i] = coloredLayer(kColors[i]);
        if (layers <= 2)
            node->setScrollNode(all[0], all[1], direction);
        else if (layers <= 4)
            node->setScrollNode1(all[0], all[1], all[2], all[3], direction);
        else
            node->setScrollNodeNewFight(all[0], all[1], all[2], all[3], all[4], all[5], direction);
        stage.show(node);
    }
    void makeStep(int type) {
        node->startAutoScroll(type, ++steps);
        // A little longer than a step, so that the layer is at rest when it is looked at.
        stage.wait(kStep + 0.05F);
    }
    // The layer at a height in the window, from 1; 0 for none.
    int layerAt(float y) {
        const auto* found = std::ranges::find(kColors, stage.colorAt({60, 100 + y}));
        return found == kColors.end() ? 0 : static_cast<int>(found - kColors.begin()) + 1;
    }

    test::Stage stage;
    engine::Ref<AutoScrollNode> node;
    int steps = 0;
};

TEST_F(AutoScroll, AReelShowsItsLayersInTurn) {
    struct Case {
        int layers;
        int direction;
        const char* seen;
    };
    // The first digit is read before any step. A single layer has a null partner, so the window
    // shows it and nothing by turns; in direction 7 it stays.
    const Case cases[] = {
        {6, scroll_up, "12345612"}, {6, scroll_down, "12345612"},
        {4, scroll_up, "123412"},   {4, scroll_down, "123412"},
        {2, scroll_up, "12121"},    {2, scroll_down, "12121"},
        {1, scroll_up, "1010"},     {1, 7, "111"},
    };
    for (const auto& [layers, direction, expected] : cases) {
        fill(layers, direction);
        std::string seen;
        while (seen.size() < std::string_view(expected).size()) {
            seen += std::to_string(layerAt(25));
            makeStep(Interrupted);
        }
        EXPECT_EQ(seen, expected) << layers << " layers, direction " << direction;
    }
}

TEST_F(AutoScroll, AReelStopsWhereItIsAsked) {
    fill(4, scroll_down);
    node->SetOrderMap(5, 5, 8, 9, 0, 0);
    node->startAutoScroll(Interrupted, 0);
    stage.wait(kStep / 2);
    // Half of a 50-point step has passed: layer 1 has sunk by 25 and layer 2 fills the upper half.
    EXPECT_EQ(layerAt(5), 1);
    EXPECT_EQ(layerAt(45), 2) << "between two steps, two layers are in the window";

    node->Setflag(18);
    stage.wait(1);
    EXPECT_EQ(layerAt(25), 3);
    LuaReCall::getSingleton()->setnID(12);
    node->startAutoScroll(Interrupted, 0);
    stage.wait(1);
    EXPECT_EQ(layerAt(25), 2);
    EXPECT_EQ(LuaReCall::getSingleton()->getnID(), 0);
    // Both requests were met, so it goes on now.
    node->startAutoScroll(Interrupted, 0);
    // One and a half steps on from layer 2, layer 3 is leaving and layer 4 is coming in at the
    // top.
    stage.wait(kStep * 1.5F);
    EXPECT_EQ(layerAt(45), 4);
}

TEST_F(AutoScroll, AReelIsStartedAndFilledWhileItTurns) {
    fill(4, scroll_up);
    while (steps < 3) makeStep(Interrupted);
    EXPECT_EQ(layerAt(25), 4);
    // Starts step 4, which makeStep() starts again under the same number while it is still under
    // way.
    node->startAutoScroll(Interrupted, steps + 1);
    stage.wait(kStep / 2);
    makeStep(Interrupted);
    EXPECT_EQ(layerAt(25), 1) << "none is left out";

    node->startAutoScroll(Interrupted, 0);
    stage.wait(kStep / 2);
    node->setScrollNode(coloredLayer(kColors[5]), nullptr, scroll_up);
    stage.wait(1);
    EXPECT_EQ(layerAt(25), 6) << "it waits to be started again";
}

TEST_F(AutoScroll, CreditsRiseThroughTheWindow) {
    fill(2, scroll_up);
    EXPECT_EQ(layerAt(25), 1);
    node->startAutoScroll(Uninterrupted, 2);
    // The layer leaves at the top in the first 0.1 seconds. In the next 0.04 it climbs 20 of its
    // 50 points, so it covers height 10 but not 45.
    stage.wait(kStep + 0.04F);
    EXPECT_EQ(layerAt(10), 1) << "it comes in again from below";
    EXPECT_EQ(layerAt(45), 0);
    stage.wait(1);
    EXPECT_EQ(layerAt(25), 0) << "the second rise was the last";
}

}  // namespace
