/*
 * Draws a bar of a chosen length from two stock bars, one for the value and one for the background
 * behind it. Both are set up to count in points, so that setWidth() and setValue() can give them
 * lengths directly. Either both bars exist or neither does, and the setters check for that.
 */
#include "UI/ProgressBarEx.h"

#include "DesignUnits.h"
#include "VLProgressBar.h"

#include <algorithm>
#include <cstdint>

using VLEngine::VLProgressBar;

namespace {

constexpr float kLongest = 480;  // design units
constexpr float kHeight = 14;
constexpr float kBattleHeight = 6;

float heightOf(int type) {
    return type == VLEngine::EnumProgressBarBattleTypeRed ? kBattleHeight : kHeight;
}

// Makes a bar whose value is its length in points, however long its images are.
VLProgressBar* barInPoints(int type) {
    VLProgressBar* bar = VLProgressBar::barWithType(type);
    if (bar) bar->setMaxValue(static_cast<unsigned>(bar->getFullWidth()));
    return bar;
}

}  // namespace

// Defined here because the header only declares VLProgressBar, while the references to it need the
// full type.
ProgressBarEx::ProgressBarEx() = default;
ProgressBarEx::~ProgressBarEx() = default;

bool ProgressBarEx::initWithWidth(int type, unsigned width) {
    // The result is ignored on purpose of the interface: the node exists even without images, and
    // the setters then leave the bars alone.
    init(type);
    setWidth(width);
    return true;
}

bool ProgressBarEx::init(int type) {
    VLDragNode::init();
    type_ = type;
    setNodeContentSize(this, {kLongest, heightOf(type)});
    removeAllChildrenWithCleanup(true);
    bar_ = barInPoints(type);
    background_ =
        barInPoints(type == VLEngine::EnumProgressBarBattleTypeRed ? VLEngine::EnumProgressBarTypeGay
                                                                   : VLEngine::EnumProgressBarTypeBlack);
    if (!bar_ || !background_) {
        // Drops the bar that was found as well, so that a test of one tells about both.
        bar_ = background_ = nullptr;
        return false;
    }
    background_->setValue(static_cast<unsigned>(setPoint({kLongest, 0}).x));
    // The background goes in first, which puts the value's bar in front of it.
    addChild(background_);
    addChild(bar_);
    return true;
}

// Resizes the background and the node only. The value's bar keeps its length until the next
// setValue(), so set the width and the maximum first.
void ProgressBarEx::setWidth(unsigned width) {
    if (background_ && width != 0) {
        width_ = static_cast<unsigned>(setPoint({static_cast<float>(width), 0}).x);
        background_->setValue(width_);
    }
    setContentSize({static_cast<float>(width_), setPoint({0, heightOf(type_)}).y});
}

void ProgressBarEx::setValue(unsigned value) {
    if (!bar_) return;
    // Multiplies in 64 bits, because the product can exceed 32, and takes a maximum of 0 as 1.
    // With a width of 200 and a maximum of 480, a value of 120 gives 50 points; 960 gives 400,
    // which is cut to 200.
    const std::uint64_t length = std::uint64_t{width_} * value / std::max(maximum_, 1U);
    bar_->setValue(static_cast<unsigned>(std::min<std::uint64_t>(length, width_)));
}
