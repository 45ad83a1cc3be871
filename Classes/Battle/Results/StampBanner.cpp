/*
 * A timer drives the banner. init either plays the opening and waits for its callback, or goes
 * straight to initImg, which adds the first stamp and starts the ticks. step shrinks the falling
 * stamp until landStamp fixes it and adds the next one. After the last step the timer stops, the
 * banner leaves its parent and onEnded runs.
 */
#include "Battle/Results/StampBanner.h"

#include "Battle/Hud/HudWidgets.h"
#include "UI/Palette.h"
#include "VLAnimationNode.h"
#include "VLImage.h"

using namespace VLEngine;

namespace {

constexpr int kOpeningEffect = 1001;
constexpr int kOpeningTag = 3999;
constexpr int kFallingStampTag = 1;
constexpr int kLandedStampTag = 2;  // plus its step

// A step takes four ticks. The steps after the last stamp only wait.
constexpr float kTickInterval = 0.05F;
constexpr float kShrinkPerTick = 0.3F;
// 15 steps of 4 ticks of 0.05 seconds make the three seconds. The first four steps land the stamps
// and the other eleven hold the picture.
constexpr int kLastStep = 15;

}  // namespace

bool StampBanner::init(const Look& look) {
    if (!VLNode::init()) return false;
    look_ = look;
    if (look.hasOpening) {
        setBackgroundColor(Palette::windowBlack());
        // When the effect can't be played, no callback would come, so the stamps start at once
        // below.
        if (VLNode* opening =
                playEffectOnce(this, kOpeningEffect, kOpeningTag, 15, {this, &StampBanner::onKnifeEffect})) {
            opening->setScale(2);
            return true;
        }
    }
    initImg();
    return true;
}

void StampBanner::onKnifeEffect() {
    removeChildByTag(kOpeningTag, true);
    initImg();
}

void StampBanner::initImg() {
    if (look_.background) addImage(this, look_.background, {.position = middleOf(this)});
    addStamp(0);
    schedule({this, &StampBanner::step}, kTickInterval);
}

// The stamps stand in a row, in turn above and below the middle.
void StampBanner::addStamp(int index) {
    // Indices 0 to 3 give the factors -3, -1, 1 and 3. With a spacing of 40 the stamps stand at
    // -120, -40, 40 and 120 from the middle.
    const engine::Point offset{static_cast<float>(2 * index - 3) * look_.spacing,
                               index % 2 == 0 ? 10.0F : -10.0F};
    VLImage* stamp = addImage(this, look_.stamps.at(index),
                              {.position = middleOf(this) + offset, .tag = kFallingStampTag});
    if (stamp) stamp->setScale(kFirstScale);
}

void StampBanner::landStamp() {
    ++m_nStampStep;
    m_fStampScale = kFirstScale;
    if (VLNode* stamp = getChildByTag(kFallingStampTag)) {
        // The falling tag must be free before the next stamp takes it, or step would go on
        // shrinking the landed one.
        stamp->setTag(kLandedStampTag + m_nStampStep);
        stamp->setScale(1);
    }
    if (m_nStampStep < std::ssize(look_.stamps)) addStamp(m_nStampStep);
}

void StampBanner::step() {
    m_fStampScale -= kShrinkPerTick;
    // From 2 the scale goes to 1.7, 1.4 and 1.1, and the fourth tick gives 0.8, which lands the
    // stamp. The steps are counted even when an image is missing, so the length stays the same.
    if (m_fStampScale > 1) {
        if (VLNode* stamp = getChildByTag(kFallingStampTag)) stamp->setScale(m_fStampScale);
        return;
    }
    landStamp();
    if (m_nStampStep < kLastStep) return;
    unschedule({this, &StampBanner::step});
    if (!getParent()) return;
    removeSelfFromParentAndCleanup();
    onEnded();
}
