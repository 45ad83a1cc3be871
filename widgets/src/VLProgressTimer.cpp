/*
 * Turns a percentage into an outline over a sprite's picture and draws it as triangles.
 * setPercentage() calls updateProgress(), which gets the corners from outlineOf() in fractions of
 * the picture and stores them in outline_ as vertices with place, colour and texture coordinates.
 * draw() only uses what is stored, so a new anchor point or sprite colour takes effect when the
 * percentage next changes.
 */
#include "VLProgressTimer.h"

#include "engine/Director.h"
#include "engine/TextureCache.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <numbers>

namespace VLEngine {

namespace {

using engine::Point;

constexpr float kFullTurn = 2 * std::numbers::pi_v<float>;

// Outlines are in fractions of the picture, from its top left.

// How many steps lead from here to the picture's edge.
float stepsToEdge(float from, float step) {
    // Without movement on this axis its edge is never reached. The huge number lets the other axis
    // win in the std::min of pie().
    if (step == 0) return std::numeric_limits<float>::max();
    return step > 0 ? (1 - from) / step : from / -step;
}

// The outline runs from the centre to the edge above it, past the corners already swept, to where
// the hand meets the edge. A clockwise quarter around the middle gives (0.5, 0.5), (0.5, 0), (1,
// 0) and (1, 0.5): the first corner lies at 45 degrees, the next at 135, beyond the end.
std::vector<Point> pie(Point centre, float part, bool clockwise) {
    const float side = clockwise ? 1.0F : -1.0F;
    const float end = part * kFullTurn;
    const auto angleTo = [&](Point place) {
        // Measures from 12 o'clock in the direction of the sweep, hence x before y. As y runs
        // down, it is subtracted from the centre's. Negative angles move up by a full turn to
        // compare with end.
        const float angle = std::atan2(side * (place.x - centre.x), centre.y - place.y);
        return angle < 0 ? angle + kFullTurn : angle;
    };

    std::vector<Point> outline{centre, {centre.x, 0}};
    // The corners must come in the order in which the hand passes them, or the outline would cross
    // itself; the other direction needs them reversed.
    std::array<Point, 4> corners{{{1, 0}, {1, 1}, {0, 1}, {0, 0}}};
    if (!clockwise) std::ranges::reverse(corners);
    std::ranges::copy_if(corners, std::back_inserter(outline),
                         [&](Point corner) { return angleTo(corner) < end; });

    const Point step{side * std::sin(end), -std::cos(end)};
    outline.push_back(centre + step * std::min(stepsToEdge(centre.x, step.x), stepsToEdge(centre.y, step.y)));
    return outline;
}

std::vector<Point> bar(const engine::Rect& shown) {
    // Goes around the rectangle from its origin. As fractions run down from the picture's top,
    // bottom() is the upper edge here.
    return {shown.origin,
            {shown.right(), shown.bottom()},
            {shown.right(), shown.top()},
            {shown.left(), shown.top()}};
}

std::vector<Point> outlineOf(VLProgressTimerType type, Point centre, float part) {
    switch (type) {
        case VLProgressTimerType::RadialCounterClockwise:
            return pie(centre, part, false);
        case VLProgressTimerType::RadialClockwise:
            return pie(centre, part, true);
        case VLProgressTimerType::BarLeftToRight:
            return bar({0, 0, part, 1});
        case VLProgressTimerType::BarRightToLeft:
            // A part of 0.3 covers 0.7 to 1, so the right edge stays fixed while the left one
            // moves.
            return bar({1 - part, 0, part, 1});
        case VLProgressTimerType::BarBottomToTop:
            return bar({0, 1 - part, 1, part});
        case VLProgressTimerType::BarTopToBottom:
            return bar({0, 0, 1, part});
    }
    return {};
}

}  // namespace

VLRuntimeClass VLProgressTimer::classVLProgressTimer("VLProgressTimer", sizeof(VLProgressTimer),
                                                     &VLNode::classVLNode);

bool VLProgressTimer::initWithFile(const char* file) {
    return initWithTexture(engine::director()->textures().addImage(file));
}

bool VLProgressTimer::initWithTexture(engine::Texture* texture) {
    engine::Sprite* sprite = engine::Sprite::spriteWithTexture(texture);
    if (!sprite || !VLNode::init()) return false;
    setAnchorPoint({0.5F, 0.5F});
    setSprite(sprite);
    return true;
}

void VLProgressTimer::setType(VLProgressTimerType type) {
    if (type == type_) return;
    type_ = type;
    outline_.clear();
}

void VLProgressTimer::setSprite(engine::Sprite* sprite) {
    // Null is ignored, so a sprite once set is never taken away; updateProgress() relies on having
    // one.
    if (!sprite || sprite == sprite_) return;
    sprite_ = sprite;
    setContentSize(sprite->getContentSize());
    outline_.clear();
}

void VLProgressTimer::setPercentage(float percentage) {
    // The comparison comes before the clamping, so 150 on a full timer builds the outline again at
    // 100.
    if (percentage == percentage_) return;
    percentage_ = std::clamp(percentage, 0.0F, 100.0F);
    updateProgress();
}

void VLProgressTimer::updateProgress() {
    const engine::Size size = sprite_->getContentSize();
    const engine::Rect uv = sprite_->uvRect();
    outline_.clear();
    for (const Point place : outlineOf(type_, getAnchorPoint(), percentage_ / 100))
        outline_.push_back({{place.x * size.width, (1 - place.y) * size.height},
                            sprite_->getColor(),
                            {uv.left() + place.x * uv.size.width, uv.bottom() + place.y * uv.size.height}});
}

void VLProgressTimer::draw() {
    // All outlines are seen whole from their first corner.
    std::vector<int> triangles;
    // Four corners give the triangles 0, 1, 2 and 0, 2, 3. An empty outline gives none.
    for (int corner = 2; corner < static_cast<int>(outline_.size()); ++corner)
        triangles.insert(triangles.end(), {0, corner - 1, corner});
    if (!triangles.empty())
        engine::director()->renderer().drawTriangles(sprite_->getTexture(), outline_, triangles,
                                                     sprite_->getBlendMode());
}

}  // namespace VLEngine
