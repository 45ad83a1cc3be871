/*
 * Plays a count-down on one image node by changing its picture and scale at each timer tick.
 * starCountdown() starts the ticks; updateCountdown() then shrinks, holds and replaces the image
 * until no steps are left, and calls the callback from setTimerOut().
 */
#include "Battle/Hud/BattleCountdown.h"

#include "Battle/Hud/HudWidgets.h"
#include "DesignUnits.h"
#include "VLImage.h"

#include <array>

using namespace VLEngine;

namespace {

// By the steps that are left.
constexpr std::array kImages{BattleCountdown::kFightImage, "img/img7014.png", "img/img7015.png",
                             "img/img7016.png"};

constexpr float kShrunkScale = 0.8F;
constexpr float kHoldPerTick = 0.03F;
constexpr float kHoldEnd = 1.6F;

}  // namespace

bool BattleCountdown::init() {
    if (!VLNode::init()) return false;
    setNodeContentSize(this, {170, 80});
    // The last image belongs to step 3, where stepsLeft_ starts.
    image_ = addImage(this, kImages.back(), {.position = middleOf(this)});
    return true;
}

void BattleCountdown::starCountdown() {
    schedule({this, &BattleCountdown::updateCountdown}, 0.01F);
}

void BattleCountdown::setChangeImg(int step) {
    showImage(image_.get(), kImages.at(step));
}

void BattleCountdown::scaleImage(float scale) {
    scale_ = scale;
    if (image_) image_->setScale(scale);
}

void BattleCountdown::updateCountdown() {
    // The scale goes 3.5, 2.5, 1.5, 0.5; the next tick sets it to 1 and begins the hold.
    if (scale_ < kShrunkScale) {
        scaleImage(1);
        isHolding_ = true;
        return;
    }
    if (!isHolding_) return scaleImage(scale_ - 1);

    // The image itself stays at 1 while scale_ grows to 1.6, which takes about 20 ticks.
    scale_ += kHoldPerTick;
    if (scale_ < kHoldEnd) return;
    if (stepsLeft_ == 0) {
        // Unscheduled first, so the callback runs once.
        unschedule({this, &BattleCountdown::updateCountdown});
        timedOut_();
        return;
    }
    setChangeImg(--stepsLeft_);
    scaleImage(kFirstScale);
    isHolding_ = false;
}
