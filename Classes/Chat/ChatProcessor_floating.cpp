/*
 * Shows short texts that rise from the middle of the screen, one after another. showChar() queues
 * a text and, if there is no layer, starts a timer whose ticks move one waiting text at a time
 * into the layer. An existing layer is the sign that the timer runs, so onMoveEnd() ends both
 * together after the last text. If a scene change takes the layer away first, onTime() stops the
 * timer once the queue is empty.
 */
#include "Chat/ChatProcessor.h"
#include "Core/SceneFunctions.h"
#include "Core/Send.h"
#include "DesignUnits.h"
#include "UI/ActionNode.h"
#include "UI/Build.h"
#include "UI/ParsedNode.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"

using namespace VLEngine;

namespace {

constexpr int kLayerTag = 5101;
// Shorter than the rise, so texts overlap in time: 2 / 0.3 allows about seven on the screen at
// once.
constexpr float kSecondsBetweenTexts = 0.3F;
constexpr float kRiseSeconds = 2;
constexpr float kRiseHeight = 150;  // design units

VLNode* existingLayer() {
    VLNode* ui = runningUINode();
    return ui ? ui->getChildByTag(kLayerTag) : nullptr;
}

VLNode* framedText(const VLString& text) {
    VLNode* words = getItemTextNode(text.c_str(), ParsedNode::kNoFrames, 14);
    const engine::Size size = words->getContentSize();
    VLDragNode* frame = VLDragNode::node();
    frame->setDragEnabled(false);
    frame->setFrameType(EnumFrameTypePromptbox);
    frame->setFrameVisibled(true);
    frame->setAnchorPoint(kCenterAnchor);
    frame->setPosition(size.width / 2 - uiScale().x, size.height / 2);
    // The frame is a child of the text and leaves the text's own size unchanged. At scale 1, a
    // text of 100 by 14 gets a frame of 112 by 34.
    frame->setContentSize({size.width + 12 * uiScale().x, size.height + 20 * uiScale().y});
    words->addChild(frame, -1);
    return words;
}

}  // namespace

void ChatProcessor::showChar(const char* text) {
    floating_.queue.emplace_back(text);
    if (existingLayer()) return;  // the running timer will show it
    engine::Scheduler& scheduler = engine::director()->scheduler();
    // A timer can outlive its layer when the scene changes, so the old one is removed before a new
    // one starts.
    scheduler.unschedule({this, &ChatProcessor::onTime});
    scheduler.schedule({this, &ChatProcessor::onTime}, kSecondsBetweenTexts);
    setShowFlutterContent();
}

// Returns the layer of the rising texts, which it makes if needed; null without a scene.
VLNode* ChatProcessor::floatingLayer() {
    if (VLNode* layer = existingLayer()) return layer;
    VLNode* ui = runningUINode();
    if (!ui) return nullptr;
    floating_.pendingEnds = 0;  // the texts of an earlier scene never report their end
    VLNode* layer = VLNode::node();
    ui->addChild(layer, 0, kLayerTag);
    return layer;
}

void ChatProcessor::onTime() {
    if (floating_.queue.empty() && !existingLayer())
        engine::director()->scheduler().unschedule({this, &ChatProcessor::onTime});
    setShowFlutterContent();
}

void ChatProcessor::setShowFlutterContent() {
    // With no scene the text stays queued for a later tick. The queue is tested first so that no
    // layer is made for nothing.
    const engine::Ref<VLNode> layer = floating_.queue.empty() ? nullptr : floatingLayer();
    if (!layer) return;
    const VLString text = std::move(floating_.queue.front());
    floating_.queue.pop_front();

    ActionNode* riser = ActionNode::newActionNode();
    // Tested after the pop, so of three waiting texts only the third reports its end.
    if (floating_.queue.empty()) {
        ++floating_.pendingEnds;
        riser->setMoveEndSelector({this, &ChatProcessor::onMoveEnd});
    }
    VLNode* words = framedText(text);
    riser->addChild(words);
    riser->setContentSize(words->getContentSize());
    riser->setAutoRemove(true);
    centerOnScreen(riser);
    layer->addChild(riser);
    // The target is relative to the current position, so the riser must be centred before this.
    riser->moveTo(riser->getPosition() + setPoint({0, kRiseHeight}), kRiseSeconds, true);
    endWaiting();
}

void ChatProcessor::onMoveEnd() {
    // If a text arrives while the last one rises, both report: the first end lowers the count from
    // 2 to 1 and returns, and the second clears up.
    if (--floating_.pendingEnds > 0 || !floating_.queue.empty()) return;
    engine::director()->scheduler().unschedule({this, &ChatProcessor::onTime});
    if (VLNode* layer = existingLayer()) layer->removeSelfFromParentAndCleanup();
}
