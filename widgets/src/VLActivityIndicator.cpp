/*
 * Covers the running scene with a dimmed, animated node until its timer or a caller closes it.
 * show() and showEX() both lead to showWithText(), which attaches the node, restarts the timer and
 * sets the text; close() undoes that and clears the flags. As showWithText() checks a flag of its
 * own, whichever call reaches it first decides the text and the duration until the next close().
 */
#include "VLActivityIndicator.h"

#include "DesignUnits.h"
#include "PictureTile.h"
#include "engine/Director.h"
#include "engine/Scene.h"
#include "vlengine/VLAnimationFactory.h"

#include <limits>

namespace VLEngine {

namespace {

constexpr int kAnimationFile = 1157;
constexpr unsigned kAnimationId = 1157;
constexpr float kAnimationRise = 30;  // points above the centre
constexpr engine::Color kDim{0, 0, 0, 100};
constexpr float kFontSize = 15;  // design units

}  // namespace

void VLActivityIndicator::purgeSingleton() {
    // Closing first takes the node off its scene and stops its timer while the instance can still
    // be reached.
    if (hasSingleton()) getSingleton()->close();
    engine::Singleton<VLActivityIndicator>::purgeSingleton();
}

bool VLActivityIndicator::init() {
    // ready_ is set only at the very end, so after a failure init() can be called again, and after
    // a success further calls return false.
    if (ready_) return false;
    VLNode::init();
    setBackgroundColor(kDim);
    animation_ = VLAnimationFactory::getSingleton()->generateAnimationFormPlist(kAnimationFile, kAnimationId,
                                                                                EnumFrameAnchorCenter);
    if (!animation_) return false;
    animation_->startup();
    ready_ = true;
    return true;
}

void VLActivityIndicator::show(float seconds) {
    // The flag is set before showAble_ is looked at, so a call made while showing is disabled
    // counts too: repeating it later does nothing until close().
    if (std::exchange(shown_, true)) return;
    if (showAble_) showWithText(nullptr, seconds);
}

void VLActivityIndicator::showEX(float seconds) {
    if (std::exchange(shownEX_, true)) return;
    if (showAble_) showWithText(nullptr, seconds);
}

void VLActivityIndicator::showWithText(const char* text, float seconds) {
    if (std::exchange(shownWithText_, true)) return;
    removeFromParentAndCleanup(true);
    engine::Scene* scene = engine::director()->runningScene();
    if (!scene) return;

    setIsTouchEnabled(true);
    scene->addChild(this, kTopZOrder);
    unschedule({this, &VLActivityIndicator::close});  // start afresh
    schedule({this, &VLActivityIndicator::close}, seconds);
    showText(text);
}

void VLActivityIndicator::showText(const char* text) {
    if (!label_) {
        // This text is replaced before the label is ever added. The label is made once and kept by
        // its reference, so taking it off its parent doesn't destroy it.
        label_ = VLLabel::labelWithStringFont("waiting", kUsualFont, getRealValue(kFontSize));
        label_->setAnchorPoint({0.5F, 0.5F});
        label_->setPosition(engine::director()->windowSize().middle());
    }
    // Comes before the check for an empty text, so that a text from an earlier showing goes away,
    // and the label has no parent when it is added again.
    label_->removeFromParentAndCleanup(true);
    if (!text || !*text) return;
    label_->setText(text);
    addChild(label_, 0);
}

void VLActivityIndicator::close() {
    if (!shown_ && !shownEX_ && !shownWithText_) return;
    shown_ = shownEX_ = shownWithText_ = false;
    // The timer would otherwise go on firing after the node is gone from the scene.
    unschedule({this, &VLActivityIndicator::close});
    setIsTouchEnabled(false);
    removeFromParentAndCleanup(true);
}

void VLActivityIndicator::registerWithTouchDispatcher() {
    engine::director()->touches().addTargeted(this, std::numeric_limits<int>::min(), true);
}

void VLActivityIndicator::draw() {
    VLNode::draw();
    if (!animation_) return;
    const engine::Size size = storedContentSize();
    // The animation's y counts downwards, so subtracting raises it: in a node of 480 by 320 points
    // it stands at (240, 130). drawEx() gets the node's size in pixels.
    animation_->setPosition(size.middle() - engine::Point{0, kAnimationRise});
    animation_->drawEx(size * engine::director()->contentScaleFactor());
}

}  // namespace VLEngine
