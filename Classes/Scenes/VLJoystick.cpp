/*
 * Turns the movement of one finger into angles for a callback. A touch in the zone claims the
 * joystick, the first move starts a timer and the reports, and the end of the touch resets
 * everything and calls the second callback. Depending on a setting of the hero, the pad either
 * stays at its resting place or jumps to the finger and hides afterwards. Angles are measured from
 * center_, which moves with the pad.
 */
#include "Scenes/VLJoystick.h"

#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "UI/Build.h"
#include "engine/Director.h"

#include <cmath>
#include <numbers>

using namespace VLEngine;
using engine::Point;

namespace {

constexpr int kPadTag = 2013;
constexpr int kArrowTag = 555;
constexpr const char* kArrowImage = "img/new00717.png";
constexpr float kArrowRadius = 25;  // design units
constexpr float kPadMargin = 10;    // design units
constexpr float kUpdateSeconds = 0.3F;

bool followsFinger() {
    return Hero::getSingleton()->getKeyboardType();
}

}  // namespace

VLJoystick* VLJoystick::getJoystickWithImage(const char* background, const char* pad) {
    auto* joystick = engine::make<VLJoystick>();
    joystick->initWithImage(background, pad);
    return joystick;
}

bool VLJoystick::initWithImage(const char* background, const char* pad) {
    pad_ = VLImage::imageWithFile(pad);
    if (!pad_) return false;
    const engine::Size window = engine::director()->windowSize();
    initWithContentSize({window.width / 2, window.height});

    // Must follow initWithContentSize, which puts the centre in the middle of the node.
    center_ = restingCenter();
    pad_->setAnchorPoint(kCenterAnchor);
    pad_->setPosition(center_);
    addChild(pad_.get(), 0, kPadTag);
    return true;
}

bool VLJoystick::initWithContentSize(engine::Size size) {
    VLNode::init();
    setContentSize(size);
    setAnchorPoint(kLowerLeft);
    setPosition({});
    center_ = size.middle();
    setIsTouchEnabled(true);
    return true;
}

float VLJoystick::getDir(Point p, Point q) {
    // From q (100, 100) to p (100, 150) this is atan2(50, 0), a quarter turn or about 1.57.
    return std::atan2(p.y - q.y, p.x - q.x);
}

float VLJoystick::getAngle(Point p, Point q) {
    // The absolute values drop left, right, up and down: offsets of (3, 4) and (-3, 4) both give
    // about 53 degrees.
    return std::atan2(std::abs(q.y - p.y), std::abs(q.x - p.x)) * 180 / std::numbers::pi_v<float>;
}

Point VLJoystick::getDirectionMove(float angle) const {
    return center_ + Point{std::cos(angle), std::sin(angle)} * (kArrowRadius * uiScale().x);
}

Point VLJoystick::restingCenter() const {
    return pad_->getContentSize().middle() + uiScale() * kPadMargin;
}

bool VLJoystick::isInZone(const engine::Touch& touch) const {
    const engine::Size window = engine::director()->windowSize();
    const Point point = touch.locationIn(*this);
    return point.x <= window.width / 2 && point.y <= window.height * 2 / 3;
}

void VLJoystick::touchesBegan(engine::TouchSet& touches) {
    // While one finger steers, further touches are ignored.
    if (finger_ || !pad_ || !getIsVisible()) return;
    const auto touch = std::ranges::find_if(touches, [&](const auto& each) { return isInZone(*each); });
    if (touch == touches.end()) return;

    finger_ = *touch;
    touchPoint_ = finger_->locationIn(*this);
    if (followsFinger()) {
        center_ = touchPoint_;
        pad_->setPosition(center_);
    }
    pad_->setIsVisible(true);
    Hero::getSingleton()->setIsKeyboard(true);
}

void VLJoystick::touchesMoved(engine::TouchSet& touches) {
    // A finger that leaves the zone keeps its last touchPoint_, so the timer goes on reporting the
    // last angle.
    if (!finger_ || !touches.contains(finger_.get()) || !isInZone(*finger_.get())) return;
    touchPoint_ = finger_->locationIn(*this);
    // The timer starts with the first move only; the direct call below reports each move without
    // waiting for it.
    if (!std::exchange(isUpdateScheduled_, true)) schedule({this, &VLJoystick::updatePos}, kUpdateSeconds);
    updatePos(0);
}

void VLJoystick::touchesEnded(engine::TouchSet& touches) {
    if (!finger_ || !touches.contains(finger_.get())) return;
    // Needs finger_, so it must come before clearData, which forgets it.
    touches.remove(finger_.get());
    clearData();
}

void VLJoystick::updatePos(float seconds) {
    // A window that opened in the meantime has swallowed the end of the touch.
    if (!finger_) return clearData();
    const float angle = getDir(touchPoint_, center_);
    VLNode* arrow = getChildByTag(kArrowTag);
    if (!arrow) arrow = addImage(this, kArrowImage, {.tag = kArrowTag});
    if (arrow) arrow->setPosition(getDirectionMove(angle));
    moved_(this, angle);
}

void VLJoystick::resetData() {
    // isUpdateScheduled_ stays set, so later moves of the same finger still report but do not
    // restart the timer before clearData.
    unschedule({this, &VLJoystick::updatePos});
}

void VLJoystick::clearData() {
    finger_ = nullptr;
    isUpdateScheduled_ = false;
    resetData();
    // Only center_ returns to rest here. The hidden pad is placed anew by the next touch.
    if (pad_ && followsFinger()) {
        center_ = restingCenter();
        pad_->setIsVisible(false);
    }
    removeChildByTag(kArrowTag, true);
    // Comes last, when the state is already reset, and also runs when no finger was down.
    ended_();
}
