/*
 * Times a director step with 10000 moving nodes in 100 groups against the bare arithmetic for as
 * many movers. Mover changes its position in update, while BareMover does the same and also works
 * out its transform in the world. Both advance by the same frame time, 1/60 of a second, so each
 * step moves them by 0.05 across and about 0.033 up.
 */
#include "Compare.h"

#include "engine/Director.h"
#include "engine/Scene.h"
#include "engine/View.h"

#include <memory>
#include <vector>

namespace {

using namespace engine;

constexpr int kNodes = 10000;
constexpr int kNodesInAGroup = 100;
constexpr float kFrame = 1.0F / 60;
constexpr Point kSpeed{3, 2};

class Mover : public Node {
public:
    void update(float seconds) override { setPosition(getPosition() + kSpeed * seconds); }
};

// What a moving node has to compute, and no more.
class BareMover {
public:
    virtual ~BareMover() = default;
    virtual void move(float seconds, const Transform& parent) {
        position_ += kSpeed * seconds;
        const Point anchor{anchor_.x * size_.width, anchor_.y * size_.height};
        // The anchor is a share of the size, so it is turned into a length and scaled before it is
        // taken off the position.
        const Transform own{
            scale_, 0, 0, scale_, position_.x - scale_ * anchor.x, position_.y - scale_ * anchor.y};
        inWorld_ = parent * own;
        benchmark::DoNotOptimize(inWorld_);
    }

private:
    Point position_;
    Point anchor_;
    Size size_;
    float scale_ = 1;
    Transform inWorld_;
};

void movingNodes(benchmark::State& state) {
    director()->setView(View::open(ViewKind::Offscreen, 8, 8));
    Scene* scene = Scene::scene();
    std::vector<std::unique_ptr<BareMover>> bare;
    for (int i = 0; i < kNodes; ++i) {
        if (i % kNodesInAGroup == 0) scene->addChild(Node::node());
        Mover* mover = make<Mover>();
        mover->scheduleUpdate();
        // Mover 250 goes into group 2, which was added at mover 200.
        scene->getChildren()->at<Node>(i / kNodesInAGroup)->addChild(mover);
        bare.push_back(std::make_unique<BareMover>());
    }
    // Only a bare pointer holds the scene here, so the director gets it before the pool is
    // drained.
    director()->startScene(scene);
    drainAutoreleasePool();
    const Transform parent;
    bench::compare(
        state, [] { director()->step(kFrame); },
        [&] {
            for (const auto& mover : bare) mover->move(kFrame, parent);
        },
        3);
    purgeDirector();
}
BENCHMARK(movingNodes)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
