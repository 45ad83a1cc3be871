#include "engine/Node.h"

#include "engine/ActionManager.h"
#include "engine/Director.h"
#include "engine/Renderer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

// Visits the children from an index on, up to this z order, and returns the index of the next one. It goes by
// index, since drawing may change the list.
int visitChildren(const Array& children, int next, int maxZOrder) {
    for (; next < children.count(); ++next) {
        const Ref<Node> child = static_cast<Node*>(children.begin()[next].get());
        if (child->getZOrder() > maxZOrder) break;
        child->visit();
    }
    return next;
}

}  // namespace

Node::Node() = default;

// Timers and actions look at the node weakly, so they end by themselves.
Node::~Node() {
    if (!children_) return;
    for (const Ref<Object>& child : *children_) static_cast<Node*>(child.get())->parent_ = nullptr;
}

void Node::setPosition(Point position) {
    position_ = position;
    changeTransform();
}

void Node::setAnchorPoint(Point anchor) {
    anchor_ = anchor;
    changeTransform();
}

void Node::setContentSize(Size size) {
    contentSize_ = size;
    changeTransform();
}

void Node::setIsRelativeAnchorPoint(bool relative) {
    anchorShifts_ = relative;
    changeTransform();
}

void Node::setScale(float factorX, float factorY) {
    scaleX_ = factorX;
    scaleY_ = factorY;
    changeTransform();
}

void Node::setRotation(float degrees) {
    rotation_ = degrees;
    changeTransform();
}

Node* Node::getChildByTag(int tag) {
    if (!children_) return nullptr;
    for (const Ref<Object>& item : *children_) {
        auto* child = static_cast<Node*>(item.get());
        if (child->tag_ == tag) return child;
    }
    return nullptr;
}

void Node::addChild(Node* child) {
    if (child) addChild(child, child->zOrder_, child->tag_);
}

void Node::addChild(Node* child, int zOrder) {
    if (child) addChild(child, zOrder, child->tag_);
}

void Node::addChild(Node* child, int zOrder, int tag) {
    if (!child) return;
    // Scripts can ask for a cycle, or for a tree so deep that a visit would overflow the stack; both are
    // refused.
    constexpr int kMaxDepth = 200;
    int depth = 0;
    for (const Node* node = this; node; node = node->parent_)
        if (node == child || ++depth >= kMaxDepth) return;
    const Ref<Node> held = child;
    if (child->parent_) {
        keepForThisFrame(this);  // the child may remove its new parent as it leaves the old one
        child->parent_->detachChild(child, false);
    }
    // A widget may pass its tag on to its parts, and would overwrite the ones that they have got since.
    if (child->tag_ != tag) child->setTag(tag);
    child->parent_ = this;
    insertChild(child, zOrder);
    if (onStage_) child->onEnter();
}

void Node::reorderChild(Node* child, int zOrder) {
    if (!child || child->parent_ != this) return;
    const Ref<Node> held = child;
    children_->remove(child);
    insertChild(child, zOrder);
}

void Node::insertChild(Node* child, int zOrder) {
    if (!children_) children_ = Array::array();
    child->zOrder_ = zOrder;
    const auto above = std::upper_bound(
        children_->begin(), children_->end(), zOrder,
        [](int z, const Ref<Object>& item) { return z < static_cast<Node*>(item.get())->zOrder_; });
    children_->insertAt(static_cast<int>(above - children_->begin()), child);
}

void Node::removeChild(Node* child, bool cleanup) {
    detachChild(child, cleanup);
}

void Node::removeChildByTag(int tag, bool cleanup) {
    removeChild(getChildByTag(tag), cleanup);
}

void Node::removeFromParentAndCleanup(bool cleanup) {
    if (parent_) parent_->detachChild(this, cleanup);
}

void Node::removeAllChildrenWithCleanup(bool cleanup) {
    if (!children_) return;
    // From the back, where taking one off the list is cheap. Children may add or remove others as they leave.
    const auto leaving = children_->snapshot();
    for (auto child = leaving.rbegin(); child != leaving.rend(); ++child)
        detachChild(static_cast<Node*>(child->get()), cleanup);
}

void Node::detachChild(Node* child, bool cleanup) {
    if (!child || child->parent_ != this) return;
    const Ref<Node> held = child;
    child->leaveStage();
    if (cleanup) child->cleanup();
    // Its own callbacks may have moved it already.
    if (child->parent_ != this) return;
    child->parent_ = nullptr;
    children_->remove(child);
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAll();
    if (!children_) return;
    for (const Ref<Object>& child : children_->snapshot()) static_cast<Node*>(child.get())->cleanup();
}

void Node::onEnter() {
    if (std::exchange(onStage_, true)) return;
    resumeTimersAndActions();
    if (!children_) return;
    for (const Ref<Object>& item : children_->snapshot()) {
        auto* child = static_cast<Node*>(item.get());
        if (onStage_ && child->parent_ == this && !child->onStage_) child->onEnter();
    }
}

void Node::onExit() {
    if (!std::exchange(onStage_, false)) return;
    pauseTimersAndActions();
    if (!children_) return;
    for (const Ref<Object>& item : children_->snapshot()) {
        auto* child = static_cast<Node*>(item.get());
        if (child->parent_ == this) child->leaveStage();
    }
}

// Whoever hears that a node leaves may remove it once more.
void Node::leaveStage() {
    if (!onStage_ || std::exchange(isLeaving_, true)) return;
    onExit();
    isLeaving_ = false;
}

void Node::visit() {
    if (!visible_) return;
    const TransformScope scope(director()->renderer(), nodeToParent());
    const int next = children_ ? visitChildren(*children_, 0, -1) : 0;
    draw();
    if (children_) visitChildren(*children_, next, kTopZOrder);
}

const Transform& Node::nodeToParent() const {
    if (transformIsCurrent_) return transform_;
    transformIsCurrent_ = true;
    float cosine = 1;
    float sine = 0;
    if (rotation_ != 0) {
        const float radians = -rotation_ * std::numbers::pi_v<float> / 180;
        cosine = std::cos(radians);
        sine = std::sin(radians);
    }
    const Point anchor{anchor_.x * contentSize_.width, anchor_.y * contentSize_.height};
    transform_ = {cosine * scaleX_, sine * scaleX_, -sine * scaleY_, cosine * scaleY_, 0, 0};
    // The anchor stays in place when the node turns or grows, also when it does not shift it.
    const Point place = position_ - transform_.apply(anchor) + (anchorShifts_ ? Point{} : anchor);
    transform_.tx = place.x;
    transform_.ty = place.y;
    return transform_;
}

Transform Node::nodeToWorld() const {
    Transform transform = nodeToParent();
    for (const Node* node = parent_; node; node = node->parent_) transform = node->nodeToParent() * transform;
    return transform;
}

Rect Node::boundingBox() const {
    return nodeToParent().apply(Rect{{}, contentSize_});
}

void Node::runAction(Action* action) {
    director()->actions().run(action, this, !onStage_);
}

void Node::stopAllActions() {
    director()->actions().stopAll(this);
}

void Node::stopAction(Action* action) {
    if (action && action->target() == this) director()->actions().stop(action);
}

void Node::stopActionByTag(int tag) {
    director()->actions().stopByTag(tag, this);
}

Action* Node::getActionByTag(int tag) const {
    return director()->actions().getByTag(tag, this);
}

void Node::schedule(const TickCallback& callback, float interval) {
    director()->scheduler().schedule(callback, interval);
}

void Node::unschedule(const TickCallback& callback) {
    director()->scheduler().unschedule(callback);
}

void Node::unscheduleAll() {
    director()->scheduler().unscheduleAll(this);
}

void Node::scheduleUpdate() {
    director()->scheduler().scheduleUpdate(this);
}

void Node::unscheduleUpdate() {
    director()->scheduler().unscheduleUpdate(this);
}

void Node::pauseTimersAndActions() {
    director()->scheduler().pauseTarget(this);
    director()->actions().pauseTarget(this);
}

void Node::resumeTimersAndActions() {
    director()->scheduler().resumeTarget(this);
    director()->actions().resumeTarget(this);
}

}  // namespace engine
