/*
 * Checks the tree of nodes: drawing order, entering and leaving the stage, ownership, timers and
 * coordinates. Witness nodes write each callback to a list that the fixture owns, and tests
 * compare that list with the order they expect. Hooks on a Witness change the tree in the middle
 * of a callback, which is where nodes could get lost, enter twice or be destroyed too early.
 */
#include "engine/Node.h"

#include "engine/Director.h"
#include "engine/Scene.h"
#include "support/Stage.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

namespace {

using engine::director;
using engine::make;
using engine::Node;
using engine::Point;
using engine::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

// Writes down what happens to it.
class Witness : public Node {
public:
    bool initWithName(std::string name, std::vector<std::string>* events) {
        name_ = std::move(name);
        events_ = events;
        return true;
    }
    void onEnter() override {
        note("enters");
        // The base class brings in the children, so the note comes before theirs and the hook runs
        // after them.
        Node::onEnter();
        if (whenEntering) whenEntering();
    }
    void onExit() override {
        note("leaves");
        // The hook runs before the base class takes the node off the stage, so it sees the node
        // while it still belongs there.
        if (whenLeaving) whenLeaving();
        Node::onExit();
    }
    void cleanup() override {
        note("cleans up");
        Node::cleanup();
    }
    void draw() override { note("draws"); }

    std::function<void()> whenEntering;
    std::function<void()> whenLeaving;

private:
    void note(const char* what) { events_->push_back(name_ + " " + what); }

    std::string name_;
    std::vector<std::string>* events_ = nullptr;
};

class NodeTest : public testing::Test {
protected:
    Witness* witness(const char* name) { return make<Witness>(&Witness::initWithName, name, &events); }
    std::vector<std::string> takeEvents() { return std::exchange(events, {}); }

    // Declared before the stage and so destroyed after it, because nodes may still write here
    // while the stage is taken down.
    std::vector<std::string> events;
    test::Stage stage;
};

TEST_F(NodeTest, DrawsByZOrderAndThenByAge) {
    Witness* parent = witness("parent");
    Witness* reordered = witness("reordered");
    parent->addChild(reordered, -5);
    parent->addChild(witness("top"), Node::kTopZOrder);
    parent->addChild(witness("first"));
    parent->addChild(witness("second"));
    parent->addChild(witness("below"), -1);
    parent->addChild(witness("later top"), Node::kTopZOrder);
    // A reordered child counts as the youngest of its new order, so it is drawn after "second",
    // although it was added before it.
    parent->reorderChild(reordered, 0);
    // Children below 0 are drawn before their parent, and the others after it.
    parent->visit();
    EXPECT_THAT(events, ElementsAre("below draws", "parent draws", "first draws", "second draws",
                                    "reordered draws", "top draws", "later top draws"));
}

TEST_F(NodeTest, EntersAndLeavesTheStageWithItsParent) {
    Ref<Witness> parent = witness("parent");
    Ref<Witness> child = witness("child");
    parent->addChild(child, 0, 7);
    EXPECT_THAT(takeEvents(), IsEmpty());

    director()->runningScene()->addChild(parent);
    EXPECT_THAT(takeEvents(), ElementsAre("parent enters", "child enters"));
    parent->addChild(witness("late"));
    EXPECT_THAT(takeEvents(), ElementsAre("late enters"));

    // Without clean-up the child only leaves, and could be added again with its timers intact.
    parent->removeChildByTag(7, false);
    EXPECT_THAT(takeEvents(), ElementsAre("child leaves"));
    EXPECT_EQ(child->getParent(), nullptr);
    parent->removeFromParentAndCleanup(true);
    // The whole branch leaves before any of it is cleaned up, and the parent comes first both
    // times.
    EXPECT_THAT(takeEvents(),
                ElementsAre("parent leaves", "late leaves", "parent cleans up", "late cleans up"));
    // Without a parent there is nothing to do, and no callback comes twice.
    parent->removeFromParentAndCleanup(true);
    EXPECT_THAT(takeEvents(), IsEmpty());
}

TEST_F(NodeTest, ChildrenMayChangeWhileTheyEnter) {
    Ref<Witness> parent = witness("parent");
    Ref<Witness> leaver = witness("leaver");
    // Runs while the parent is still bringing in its children. The node with tag 9 goes before its
    // turn, so it must neither enter nor leave, and the newcomer must enter just once. Only the
    // newcomer remains.
    leaver->whenEntering = [&] {
        leaver->removeFromParentAndCleanup(false);
        parent->addChild(witness("newcomer"));
        parent->getChildByTag(9)->removeFromParentAndCleanup(false);
    };
    parent->addChild(leaver);
    parent->addChild(witness("removed"), 0, 9);
    director()->runningScene()->addChild(parent);
    EXPECT_THAT(events, ElementsAre("parent enters", "leaver enters", "leaver leaves", "newcomer enters"));
    EXPECT_EQ(parent->getChildren()->count(), 1);
}

// As the features do that opened a window, when they hear that it closes.
TEST_F(NodeTest, MayBeRemovedOnceMoreWhileItLeaves) {
    for (const bool leavesWithParent : {false, true}) {
        const Ref<Witness> parent = witness("parent");
        Witness* child = witness("child");
        // Captured as a plain pointer, since a Ref held by the node's own hook would keep the node
        // alive for good.
        child->whenLeaving = [child] { child->removeFromParentAndCleanup(false); };
        parent->addChild(child);
        director()->runningScene()->addChild(parent);
        takeEvents();
        if (leavesWithParent)
            parent->removeFromParentAndCleanup(false);
        else
            parent->removeChild(child, false);
        EXPECT_EQ(std::ranges::count(events, "child leaves"), 1);
        EXPECT_FALSE(child->isRunning());
        // In both cases the removal inside the hook has to take effect, even when it was the
        // parent that was being removed.
        EXPECT_EQ(child->getParent(), nullptr);
    }
}

TEST_F(NodeTest, AChildMayRemoveItsNewParentAsItLeavesTheOldOne) {
    Witness* child = witness("child");
    Node* next = witness("next");
    director()->runningScene()->addChild(child);
    director()->runningScene()->addChild(next);
    // From here on only the scene holds the two nodes, so addChild has to keep them alive itself
    // while the hook takes "next" out of the scene.
    engine::drainAutoreleasePool();
    child->whenLeaving = [next] { next->removeFromParentAndCleanup(true); };
    next->addChild(child);
    EXPECT_EQ(child->getParent(), next);
}

TEST_F(NodeTest, ReplacedSceneLeavesBeforeTheNewOneEnters) {
    Witness* leaver = witness("old");
    director()->runningScene()->addChild(leaver);
    engine::Scene* next = engine::Scene::scene();
    Witness* newcomer = witness("new");
    next->addChild(newcomer);
    // A weak reference does not keep the old scene alive, and so can tell at the end whether it is
    // gone.
    const engine::Weak<engine::Scene> old = director()->runningScene();
    leaver->whenLeaving = [&] { EXPECT_EQ(director()->runningScene(), old.get()); };
    newcomer->whenEntering = [&] { EXPECT_EQ(director()->runningScene(), newcomer->getParent()); };

    takeEvents();
    director()->replaceScene(next);
    // replaceScene only notes the new scene, and the change happens in the next frame. Code that
    // is still running in the old scene therefore keeps it until then.
    EXPECT_EQ(director()->runningScene(), old.get());
    stage.wait(1.0F / 60);
    // The old scene is cleaned up before the new one enters, and the new one is drawn in that same
    // frame.
    EXPECT_THAT(takeEvents(), ElementsAre("old leaves", "old cleans up", "new enters", "new draws"));
    EXPECT_FALSE(old);
}

TEST_F(NodeTest, NothingGoesBelowItself) {
    Node* parent = Node::node();
    Node* child = Node::node();
    parent->addChild(child);
    // A loop in the tree would make drawing and entering go round without end, so both calls have
    // to leave the tree as it was.
    child->addChild(child);
    child->addChild(parent);
    EXPECT_EQ(child->getParent(), parent);
    EXPECT_EQ(parent->getParent(), nullptr);
    // A node that never had a child has no array at all, not an empty one.
    EXPECT_EQ(child->getChildren(), nullptr);
}

TEST_F(NodeTest, ChildOutlivesItsParent) {
    Ref<Node> child = Node::node();
    Ref<Node> parent = Node::node();
    parent->addChild(child);
    // The pool lets go of both nodes, so the next line drops the last reference to the parent.
    engine::drainAutoreleasePool();
    parent = nullptr;
    EXPECT_EQ(child->getParent(), nullptr);
}

TEST_F(NodeTest, TimersStopOffTheStageAndEndWithTheNode) {
    class Counter : public Node {
    public:
        void tick(float) { ++ticks; }
        int ticks = 0;
    };
    const Ref<Counter> counter = make<Counter>();
    Ref<Node> parent = Node::node();
    parent->addChild(counter);
    counter->schedule({counter.get(), &Counter::tick});
    const auto ticksInTenFrames = [&] {
        counter->ticks = 0;
        stage.wait(10.0F / 60);
        return counter->ticks;
    };
    EXPECT_EQ(ticksInTenFrames(), 10) << "a timer needs no stage to begin";
    director()->runningScene()->addChild(parent);
    EXPECT_EQ(ticksInTenFrames(), 10);
    director()->pause();
    EXPECT_EQ(ticksInTenFrames(), 0);
    director()->resume();
    // Leaving without clean-up only holds the timer, which goes on when the branch returns.
    // Clean-up removes it for good, so the second return brings no ticks.
    parent->removeFromParentAndCleanup(false);
    EXPECT_EQ(ticksInTenFrames(), 0);
    director()->runningScene()->addChild(parent);
    EXPECT_EQ(ticksInTenFrames(), 10);
    parent->removeFromParentAndCleanup(true);
    director()->runningScene()->addChild(parent);
    EXPECT_EQ(ticksInTenFrames(), 0) << "clean-up reaches the children";
}

TEST_F(NodeTest, PlacesPoints) {
    struct Case {
        const char* what;
        std::function<void(Node&)> change;
        Point corner;    // of the node's (0, 0)
        Point opposite;  // of its (40, 20)
    };
    // y points up. A scale of (2, 3) takes (40, 20) to (80, 60), and so to (180, 110). A clockwise
    // quarter turn takes it to (20, -40), and so to (120, 10).
    const Case cases[] = {
        {"position", [](Node& node) {}, {100, 50}, {140, 70}},
        {"anchor",
         [](Node& node) {
             // The anchor lies at (20, 20) in the node and is what the position places, so the
             // corner goes to (100 - 20, 50 - 20).
             node.setAnchorPoint({0.5F, 1});
         },
         {80, 30},
         {120, 50}},
        {"scale", [](Node& node) { node.setScale(2, 3); }, {100, 50}, {180, 110}},
        {"clockwise rotation", [](Node& node) { node.setRotation(90); }, {100, 50}, {120, 10}},
        {"rotation around the anchor",
         [](Node& node) {
             // Half a turn around the middle, (20, 10), swaps the two corners: (0, 0) lands 20 to
             // the right of the position and 10 above it.
             node.setAnchorPoint({0.5F, 0.5F});
             node.setRotation(180);
         },
         {120, 60},
         {80, 40}},
        {"an anchor that does not shift",
         [](Node& node) {
             // The position now places the node's corner, but scaling still goes out from the
             // anchor at (20, 10). The corner thus moves by (-20, -10) from (100, 50) to (80, 40).
             node.setIsRelativeAnchorPoint(false);
             node.setAnchorPoint({0.5F, 0.5F});
             node.setScale(2);
         },
         {80, 40},
         {160, 80}},
    };
    for (const Case& wanted : cases) {
        SCOPED_TRACE(wanted.what);
        Node* node = Node::node();
        node->setContentSize({40, 20});
        node->setPosition({100, 50});
        wanted.change(*node);
        Node* parent = Node::node();
        parent->setPosition({1000, 0});
        parent->addChild(node);
        const auto expectAt = [](Point actual, Point expected) {
            EXPECT_NEAR(actual.x, expected.x, 1e-3);
            EXPECT_NEAR(actual.y, expected.y, 1e-3);
        };
        expectAt(node->toWorld({0, 0}), wanted.corner + Point{1000, 0});
        expectAt(node->toWorld({40, 20}), wanted.opposite + Point{1000, 0});
        // There and back again has to give the same point, whatever the node's scale and rotation.
        expectAt(node->toNode(node->toWorld({7, 3})), {7, 3});
    }
}

// A scroll box answers its content's size and children.
TEST_F(NodeTest, OwnDrawingIgnoresWhatSubclassesAnswer) {
    class Disguised : public Node {
    public:
        const engine::Size& getContentSize() const override { return disguise; }
        engine::Array* getChildren() override { return nullptr; }
        engine::Size disguise{1000, 1000};
    };
    Disguised* node = make<Disguised>();
    node->addChild(witness("child"));
    node->setContentSize({10, 10});
    node->setAnchorPoint({1, 1});
    // The anchor has to use the real size of 10. With the size that getContentSize answers, this
    // would be -1000.
    EXPECT_EQ(node->toWorld({}), (Point{-10, -10}));
    // getChildren answers null here, yet drawing and clean-up have to reach the child.
    node->visit();
    node->cleanup();
    EXPECT_THAT(events, ElementsAre("child draws", "child cleans up"));
}

TEST(NodeTree, DoesNotGrowDeepEnoughToOverflowTheStack) {
    const engine::Ref<engine::Node> root = engine::Node::node();
    engine::Node* deepest = root;
    for (int i = 0; i < 3500; ++i) {
        engine::Node* next = engine::Node::node();
        deepest->addChild(next);
        // A node that is too deep is refused and stays without a parent, which is what the test
        // waits for. If all 3500 are taken, the test fails, because drawing and entering go down
        // the tree by recursion and need stack for each level.
        if (!next->getParent()) return;
        deepest = next;
    }
    FAIL();
}

}  // namespace
