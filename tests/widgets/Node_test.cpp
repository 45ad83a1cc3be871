/*
 * Checks what a base node promises to the widgets built on it: which children it takes, how it
 * tells its kind, when its timers stop, and how it keeps script bytes, names its place and draws
 * its background. The tests share no state. Each makes its stage before any node, and those that
 * count ticks or read pixels let time pass on it first.
 */
#include "VLNode.h"

#include "VLBaseScene.h"
#include "VLButton.h"
#include "VLOpacityNode.h"
#include "VLWindow.h"
#include "support/Stage.h"

#include <array>

namespace {

using engine::Color;
using engine::Point;
using VLEngine::VLNode;

class Ticker : public VLNode {
public:
    void onTick() { ++ticks; }
    int ticks = 0;
};

// The three forms of addChild must all turn a plain engine node away, and the child list stays
// null until a widget is added.
TEST(Node, HasOnlyWidgetsAsChildren) {
    const test::Stage stage;
    auto* node = VLNode::node();
    engine::Node* plain = engine::Node::node();
    node->addChild(plain);
    node->addChild(plain, 1);
    node->addChild(plain, 1, 2);
    EXPECT_EQ(node->getChildren(), nullptr);

    node->addChild(VLNode::node());
    EXPECT_EQ(node->getChildren()->count(), 1);
    EXPECT_EQ(node->getChildByTag(-1), nullptr) << "no tag is no name";
}

TEST(Node, KindsFollowTheirRecords) {
    const test::Stage stage;
    auto* button = VLEngine::VLButton::button();
    // The argument is the address of a class record, and a base's record matches too. The opacity
    // node answers with the record of VLNode.
    EXPECT_TRUE(button->isKindOfClass(&VLEngine::VLButton::classVLButton));
    EXPECT_TRUE(button->isKindOfClass(&VLNode::classVLNode));
    EXPECT_FALSE(button->isKindOfClass(&VLEngine::VLWindow::classVLWindow));
    EXPECT_EQ(VLEngine::VLOpacityNode::node()->getRuntimeClass(), &VLNode::classVLNode);
}

// The references keep all three nodes alive, so their counts can be read afterwards. A node that
// nobody adds may tick once at most, unless undoCleanupIfNotBeAdded was called on it.
TEST(Node, StopsWhenNobodyAddsIt) {
    test::Stage stage;
    const engine::Ref<Ticker> forgotten = engine::make<Ticker>();
    const engine::Ref<Ticker> spared = engine::make<Ticker>();
    const engine::Ref<Ticker> added = engine::make<Ticker>();
    spared->undoCleanupIfNotBeAdded();
    for (Ticker* ticker : {forgotten.get(), spared.get(), added.get()})
        ticker->schedule({ticker, &Ticker::onTick});
    stage.show(added);
    stage.wait(0.1F);
    EXPECT_LE(forgotten->ticks, 1);
    EXPECT_GT(spared->ticks, 3);
    EXPECT_GT(added->ticks, 3);
}

TEST(Node, KeepsItsOwnScriptContent) {
    const test::Stage stage;
    auto* node = VLNode::node();
    std::array<std::byte, 4> record{std::byte{1}, std::byte{2}, std::byte{3}, std::byte{4}};
    // The node copies the bytes, so the later 9 doesn't reach it. It then takes a part of its own
    // storage, which leaves {1, 2}, and an empty span changes nothing.
    node->setScriptContent(record);
    record[0] = std::byte{9};
    node->setScriptContent(node->getScriptContent().first(2));
    node->setScriptContent({});
    ASSERT_EQ(node->getScriptContent().size(), 2U);
    EXPECT_EQ(node->getScriptContent()[0], std::byte{1});
}

TEST(Node, NamesItsPlaceByTags) {
    test::Stage stage;
    auto* scene = VLEngine::VLBaseScene::scene();
    VLNode* node = scene->getUINode();
    for (const int tag : {1015, 3, 12}) {
        auto* child = VLNode::node();
        node->addChild(child, 0, tag);
        // Steps down, so each child becomes the parent of the next and the tags form one path.
        node = child;
    }
    EXPECT_EQ(VLNode::getUIlist(node), "") << "before the first scene of this kind";
    stage.show(scene);
    EXPECT_EQ(VLNode::getUIlist(node), "1015-3-12");
    EXPECT_EQ(VLNode::getUIlist(nullptr), "");
}

TEST(Node, FillsItsBackground) {
    test::Stage stage;
    auto* node = VLEngine::VLOpacityNode::node();
    node->setContentSize({100, 100});
    node->setPosition(50, 50);
    node->setBackgroundColor({255, 0, 0, 255});
    stage.show(node);
    // The square covers 50 to 150, so x 60 lies inside and x 40 outside.
    EXPECT_EQ(stage.colorAt({60, 60}), Color(255, 0, 0));
    EXPECT_EQ(stage.colorAt({40, 60}), Color(0, 0, 0));
    node->setOpacity(0);
    stage.wait(0.02F);
    EXPECT_EQ(stage.colorAt({60, 60}), Color(0, 0, 0));
}

}  // namespace
