/*
 * Builds an upright bar from two caps and a middle, and lays them out again whenever its size
 * changes. setSize() limits the length and hands it to setContentSize(), which places the tiles in
 * pixels for draw(). The timed setSize() only stores a target; update() then approaches it step by
 * step and finishes through the immediate setSize().
 */
#include "VLSlider.h"

#include "DesignUnits.h"
#include "PictureTile.h"
#include "VLAnimationHelp.h"
#include "engine/Director.h"

#include <algorithm>

namespace VLEngine {

namespace {

constexpr const char* kPlainPictures[] = {"kernal/h-slider-up.png", "kernal/h-slider-mid.png",
                                          "kernal/h-slider-down.png"};
constexpr const char* kThumbPictures[] = {"3.0/down/new30105.pn", "3.0/down/new30106.pn",
                                          "3.0/down/new30107.pn"};
constexpr const char* kTrackPictures[] = {"3.0/down/new30102.pn", "3.0/down/new30103.pn",
                                          "3.0/down/new30104.pn"};
// Pixels by which the track's caps reach beyond its ends.
constexpr float kTrackOverhang = 5;

const auto& picturesOf(SliderType type) {
    if (type == SliderTypeThumb) return kThumbPictures;
    return type == SliderTypeTrack ? kTrackPictures : kPlainPictures;
}

std::optional<VLTile> loadPicture(const char* name) {
    return pictureTile(VLAnimationHelp::getRealUIResourcePath(name));
}

// How many heights of a cap the shortest bar has.
float shortestInCaps() {
    const float scale = engine::director()->contentScaleFactor();
    return scale == 1 ? uiScale().y : scale;
}

}  // namespace

VLRuntimeClass VLSlider::classVLSlider("VLSlider", sizeof(VLSlider), &VLNode::classVLNode);

bool VLSlider::initWithType(SliderType type) {
    if (!VLNode::init()) return false;
    type_ = type;
    const auto& pictures = picturesOf(type);
    for (std::size_t i = 0; i < tiles_.size(); ++i) {
        const std::optional<VLTile> tile = loadPicture(pictures[i]);
        if (!tile) return false;
        tiles_[i] = *tile;
    }
    // All types take the track's width, so that a thumb is centred on its track. Without that
    // picture the width is 0, but init succeeds.
    const std::optional<VLTile> track = loadPicture(kTrackPictures[0]);
    trackWidth_ = track ? track->pictureSize().width : 0;
    return true;
}

// The window's height is applied last and wins over the caps' minimum. Caps 20 high and a factor
// of 2 turn a length of 10 into 40.
float VLSlider::possibleLength(float length) const {
    const float shortest = tiles_[0].pictureSize().height * shortestInCaps();
    return std::min(std::max(length, shortest), engine::director()->windowSize().height);
}

void VLSlider::setSize(float length) {
    // Ends a timed change under way, whose next update() would overwrite this length.
    unscheduleUpdate();
    setContentSize({trackWidth_, possibleLength(length)});
}

void VLSlider::setSize(float length, float seconds) {
    targetLength_ = possibleLength(length);
    secondsLeft_ = seconds;
    scheduleUpdate();
}

void VLSlider::update(float seconds) {
    if (seconds >= secondsLeft_) {
        setSize(targetLength_);
        return;
    }
    const float length = storedContentSize().height;
    // Covers the same share of the way left as of the time left, which keeps the speed even: from
    // 100 to 200 in 1 s, steps of 0.25 s give 125, then 150.
    setContentSize({trackWidth_, length + (targetLength_ - length) * seconds / secondsLeft_});
    secondsLeft_ -= seconds;
}

void VLSlider::setContentSize(engine::Size size) {
    VLNode::setContentSize(size);

    auto& [top, middle, bottom] = tiles_;
    const bool isThumb = type_ == SliderTypeThumb;
    const engine::Size pixels = size * engine::director()->contentScaleFactor();
    const engine::Size cap = top.pictureSize();
    const float x = (trackWidth_ - cap.width) / 2;
    const float overhang = isThumb ? 0 : kTrackOverhang;
    // Measured downwards from the top. For a track of 200 pixels with caps of 20, the caps start
    // at -5 and 185, and the middle fills 15 to 185. A thumb's middle starts slightly higher, over
    // the top cap's edge.
    const float middleTop = cap.height - overhang - (isThumb ? uiScale().y : 0);
    const float bottomTop = pixels.height - cap.height + overhang;

    top.setPosition({x, -overhang});
    middle.setPosition({x, middleTop});
    middle.setSourceRect({{}, {middle.pictureSize().width, bottomTop - middleTop}});
    bottom.setPosition({x, bottomTop});
    for (VLTile& tile : tiles_) tile.setViewportSize(pixels);
}

void VLSlider::draw() {
    for (const VLTile& tile : tiles_) tile.draw();
}

}  // namespace VLEngine
