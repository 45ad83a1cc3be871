/*
 * Runs a coin through a chain of callbacks: startShow() spins and drops it, onMoveEnd() plays the
 * burst, and onHarvingEnd() sends the harvest and removes the coin. The coin belongs to the money
 * tree window, which has to be open when it is made.
 */
#include "MoneyTree/GoldTreeNode.h"

#include "Core/SceneFunctions.h"
#include "DesignUnits.h"
#include "MoneyTree/MoneyTreeProcessor.h"
#include "MoneyTree/Seeds.h"
#include "MoneyTree/TreeEffects.h"
#include "Protocol/WindowTags.h"
#include "UI/Build.h"
#include "VLImage.h"
#include "VLWindow.h"
#include "engine/Actions.h"

using namespace VLEngine;

namespace {
constexpr int kMoneyShowerTag = 10001;
}

bool GoldTreeNode::init(unsigned char field, int quality) {
    VLWindow* window = getCurentSceneWindow(kMoneyTreeWindow);
    if (!VLDragNode::init() || !window || quality < 1 || quality > kBestQuality) return false;
    VLImage* coin = VLImage::imageWithFile(uiImagePath(seedStrip(kMoneySeed)), seedPart(quality));
    if (!coin) return false;
    field_ = field;
    setDragEnabled(false);
    setContentSize(coin->getContentSize());
    addChild(coin);
    setNodePostion(this, {240, 320});
    window->addChild(this);
    return true;
}

void GoldTreeNode::startShow() {
    showEffect(*this, kCoinSpin);
    const engine::Point ground{getPosition().x, getContentSize().height / 2};
    runAction(engine::sequence({engine::delay(0.1F), engine::moveTo(0.4F, ground),
                                engine::callFunc({this, &GoldTreeNode::onMoveEnd})}));
}

void GoldTreeNode::onMoveEnd() {
    playEffectOnce(*this, kBurst, {this, &GoldTreeNode::onHarvingEnd});
}

void GoldTreeNode::onHarvingEnd() {
    VLWindow* window = getCurentSceneWindow(kMoneyTreeWindow);
    // The window is looked up again because it may have closed during the fall; then no harvest is
    // sent.
    if (!window) return;
    MoneyTreeProcessor::getSingleton()->sendHarvest(field_);
    // The shower hangs on the window, as the coin is about to go.
    if (VLNode* shower = playEffectOnce(*window, kMoneyShower)) shower->setTag(kMoneyShowerTag);
    // Must stay last, since removal can destroy this object.
    removeSelfFromParentAndCleanup();
}
