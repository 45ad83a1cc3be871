/*
 * Keeps a layer registered for touches exactly as its touch flag and its entering or leaving the
 * stage demand.
 */
#include "engine/Layer.h"

#include "engine/Director.h"

namespace engine {

Layer::Layer() {
    Node::setContentSize(director()->windowSize());
    Node::setAnchorPoint({0.5F, 0.5F});
    setIsRelativeAnchorPoint(false);
}

Layer::~Layer() = default;

void Layer::setIsTouchEnabled(bool enabled) {
    if (touchEnabled_ == enabled) return;
    touchEnabled_ = enabled;
    // Off the stage only the flag changes; onEnter() acts on it later.
    if (!isRunning()) return;
    if (enabled)
        registerWithTouchDispatcher();
    else
        director()->touches().remove(this);
}

void Layer::registerWithTouchDispatcher() {
    director()->touches().addStandard(this, 0);
}

void Layer::onEnter() {
    // Comes before Node::onEnter(), so a parent registers ahead of its children.
    if (touchEnabled_) registerWithTouchDispatcher();
    Node::onEnter();
}

void Layer::onExit() {
    if (touchEnabled_) director()->touches().remove(this);
    Node::onExit();
}

}  // namespace engine
