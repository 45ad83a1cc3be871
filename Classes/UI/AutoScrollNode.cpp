/*
 * Scrolls layers through a clipped window in timed steps. A setter places the layers,
 * startAutoScroll() begins a step, update() moves them on from where the step began, and endStep()
 * decides whether another follows. On a reel the layers move together, and passOn() then puts the
 * one that has left behind the others; otherwise only the first layer moves and is set back. The
 * layers have to be set before the start, since no step begins without a first one. restingY_
 * links these parts: a layer is in view when its y is equal to it.
 */
#include "UI/AutoScrollNode.h"

#include "Core/LuaReCall.h"
#include "UI/Anchors.h"

#include <algorithm>
#include <optional>
#include <vector>

using VLEngine::VLNode;

namespace {

// Requests from 10 to 19 ask for a layer.
std::optional<int> layerAskedFor(int request) {
    constexpr int kAsks = 10;
    // Whole division picks out the tens: 13 / 10 is 1, so 13 asks for layer 3, while 0 and 20 ask
    // for none.
    return request / kAsks == 1 ? std::optional(request % kAsks) : std::nullopt;
}

}  // namespace

bool AutoScrollNode::initWithWidthHeight(unsigned width, unsigned height) {
    VLNode::init();
    setContentSize({static_cast<float>(width), static_cast<float>(height)});
    return true;
}

void AutoScrollNode::rest() {
    unscheduleUpdate();
    // Zero also tells startAutoScroll() that no step is under way.
    elapsed_ = 0;
}

void AutoScrollNode::replaceLayers(std::initializer_list<VLNode*> layers, int direction) {
    rest();
    // A new layer may also be an old one, which its removal must not destroy.
    const std::vector<engine::Ref<VLNode>> kept(layers.begin(), layers.end());
    // The old layers all go before a new one is added. In a single loop, a layer that moves from
    // the second place to the first would be added and then removed again.
    for (std::size_t i = 0; i < kept.size(); ++i)
        if (layers_[i]) removeChild(layers_[i].get(), true);
    for (std::size_t i = 0; i < kept.size(); ++i) {
        layers_[i] = kept[i];
        addChild(kept[i]);
    }
    direction_ = direction;
    restingY_ = 0;
}

void AutoScrollNode::setScrollNode(VLNode* layer1, VLNode* layer2, int direction) {
    replaceLayers({layer1, layer2}, direction);
    if (direction != scroll_up && direction != scroll_down) return;
    const float height = storedContentSize().height;
    // Upwards, the layers hang from their upper edges.
    const bool hangs = direction == scroll_up;
    restingY_ = hangs ? height : 0;
    // In a window 200 high, the layers stand at 200 and 0 when scrolling upwards, which puts the
    // second just below the window. Downwards they stand at 0 and 200.
    float y = restingY_;
    for (VLNode* layer : {layer1, layer2}) {
        if (layer) {
            layer->setAnchorPoint(hangs ? kUpperLeft : kLowerLeft);
            layer->setPosition(0, y);
        }
        // An empty place still takes up its height.
        y += hangs ? -height : height;
    }
}

void AutoScrollNode::setScrollNode1(VLNode* layer1, VLNode* layer2, VLNode* layer3, VLNode* layer4,
                                    int direction) {
    replaceLayers({layer1, layer2, layer3, layer4}, direction);
    stackLayers();
}

void AutoScrollNode::setScrollNodeNewFight(VLNode* layer1, VLNode* layer2, VLNode* layer3, VLNode* layer4,
                                           VLNode* layer5, VLNode* layer6, int direction) {
    replaceLayers({layer1, layer2, layer3, layer4, layer5, layer6}, direction);
    stackLayers();
}

void AutoScrollNode::stackLayers() {
    // Places are counted in heights of a layer. When scrolling upwards, the last ones wait above until the
    // first has left.
    constexpr float kPlaces[][kMaxLayers] = {{0, -1, -2, 3, 4, 5}, {0, 1, 2, 3, 4, 5}};
    // The direction is also the row in the table, so other values must not get further than this.
    if (direction_ != scroll_up && direction_ != scroll_down) return;
    for (std::size_t i = 0; i < layers_.size(); ++i) {
        VLNode* layer = layers_[i].get();
        if (!layer) continue;
        layer->setAnchorPoint(kLowerLeft);
        // With layers 100 high, upwards gives 0, -100, -200, 300, 400 and 500. Each layer counts
        // in its own height, so they join up only when the heights are equal.
        layer->setPosition(0, kPlaces[direction_][i] * layer->getContentSize().height);
    }
}

void AutoScrollNode::SetOrderMap(int layer1, int layer2, int layer3, int layer4, int layer5, int layer6) {
    layersByNumber_.clear();
    const std::array numbers{layer1, layer2, layer3, layer4, layer5, layer6};
    // Empty places get no number. When a number is given twice, emplace() keeps the first layer.
    for (std::size_t i = 0; i < numbers.size(); ++i)
        if (layers_[i]) layersByNumber_.emplace(numbers[i], layers_[i]);
}

void AutoScrollNode::startAutoScroll(int type, int steps) {
    const bool isReel = type == Interrupted;
    maxSteps_ = steps;
    // Started again in the middle of a step, it only goes on.
    if (std::exchange(isReel_, isReel) == isReel && elapsed_ > 0)
        scheduleUpdate();
    else
        beginStep();
}

void AutoScrollNode::beginStep() {
    rest();
    const VLNode* first = layers_[0].get();
    if (!first) return;
    const float height = first->getContentSize().height;
    // A layer 300 high in a window of 200 goes 500, far enough to come in from below the lower
    // edge and leave completely at the top.
    way_ = height + storedContentSize().height;
    // A reel moves by the height of the first layer. In other directions the way is 0, so the
    // steps take their time but nothing moves.
    if (isReel_) way_ = direction_ == scroll_up ? height : direction_ == scroll_down ? -height : 0;
    // update() works from these starts instead of adding to the last position, so rounding errors
    // don't pile up from frame to frame.
    std::ranges::transform(layers_, startsOfStep_.begin(),
                           [](const auto& layer) { return layer ? layer->getPosition().y : 0; });
    scheduleUpdate();
}

void AutoScrollNode::update(float seconds) {
    elapsed_ += seconds;
    // Capped at exactly 1, so a late frame doesn't carry the layers too far and the comparison
    // below can be exact. A duration of 0 gives 1 at once, without a division.
    const float progress = elapsed_ < stepSeconds_ ? elapsed_ / stepSeconds_ : 1;
    const std::size_t moving = isReel_ ? layers_.size() : 1;
    for (std::size_t i = 0; i < moving; ++i)
        if (layers_[i])
            layers_[i]->setPosition(layers_[i]->getPosition().x, startsOfStep_[i] + way_ * progress);
    if (progress == 1) endStep();
}

void AutoScrollNode::endStep() {
    rest();
    if (isReel_) {
        const int tag = passOn();
        // Can be judged only after passOn() has put the next layer at restingY_. When the request
        // is met, the reel stays at rest.
        if (meetsStopRequest()) return;
        stepEnded_(tag);
    }
    // The count is 1 after the first step, so a limit of 0 doesn't match it.
    if (++steps_ == maxSteps_) return;
    if (!isReel_ && layers_[0]) layers_[0]->setPosition(0, 0);
    beginStep();
}

bool AutoScrollNode::hasLeft(const VLNode& layer) const {
    const float y = layer.getPosition().y;
    return direction_ == scroll_up ? y > restingY_ : direction_ == scroll_down && y < restingY_;
}

// The layer that has left goes behind the others, and the next one is in view.
int AutoScrollNode::passOn() {
    // After the first step upwards, the layers that wait above count as having left too. The
    // search goes by place, so it finds the first layer before them.
    const auto left =
        std::ranges::find_if(layers_, [this](const auto& layer) { return layer && hasLeft(*layer.get()); });
    if (left == layers_.end()) return layers_[0] ? layers_[0]->getTag() : kNoTag;

    const float height = (*left)->getContentSize().height;
    const float toNext = direction_ == scroll_up ? -height : height;
    float y = restingY_;
    const auto place = [&](const engine::Weak<VLNode>& layer) {
        if (!layer) return;
        layer->setPosition(0, y);
        y += toNext;
    };
    // If the third of four layers has left, the order becomes 4, 1, 2, 3. Setting the places
    // afresh also gives the exact y that isInView() compares with.
    std::for_each(left + 1, layers_.end(), place);
    std::for_each(layers_.begin(), left, place);
    if (y == restingY_) y += toNext;  // alone, it has to come in again
    place(*left);
    return (*left)->getTag();
}

bool AutoScrollNode::meetsStopRequest() {
    LuaReCall* mailbox = LuaReCall::getSingleton();
    const int place = layerAskedFor(mailbox->getnID()).value_or(0);
    // No request becomes place 0, which the range check turns away, as it does 7 to 9. Only then
    // is the place used as an index.
    if (place >= 1 && place <= kMaxLayers && isInView(layers_[static_cast<std::size_t>(place - 1)].get())) {
        mailbox->setnID(0);
        return true;
    }
    const auto number = layerAskedFor(stopRequest_);
    const auto asked = number ? layersByNumber_.find(*number) : layersByNumber_.end();
    // A request that isn't met yet is kept and looked at again after the next step.
    if (asked == layersByNumber_.end() || !isInView(asked->second.get())) return false;
    stopRequest_ = 0;
    return true;
}

void AutoScrollNode::visit() {
    if (!getIsVisible()) return;
    // Done before drawing on each visit, so visibility set on a layer from elsewhere doesn't last
    // while this is switched on.
    if (hidesOutside_) showOnlyThoseIn({{}, storedContentSize()}, storedChildren());
    visitClipped(storedContentSize());
}
