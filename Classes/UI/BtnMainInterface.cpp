/*
 * Builds a button from a picture, a caption and a waiting time, each of them optional within
 * limits. While the countdown runs, it stands in for the caption, which is hidden. At its end
 * timeOverCallBack() changes the picture, brings the caption back, lights the ring and lets the
 * button be touched. The name in picture_ is kept from the start, because the picture of the open
 * entry is derived from it.
 */
#include "UI/BtnMainInterface.h"

#include "DesignUnits.h"
#include "UI/Build.h"
#include "UI/CountDownNode.h"
#include "UI/Panels.h"
#include "VLAnimationNode.h"
#include "VLLabel.h"
#include "vlengine/VLAnimationFactory.h"

using VLEngine::VLAnimation;
using VLEngine::VLAnimationNode;
using VLEngine::VLLabel;
using VLEngine::VLString;

namespace {

constexpr int kRingTag = 1;

// The image of an open entry lacks the last digit: "5001.png" becomes "500.png".
VLString pictureWhenOpen(const VLString& whenWaiting) {
    constexpr int kEnding = 5;
    // A shorter name, such as an empty one, has no ending to cut off.
    if (whenWaiting.length() < kEnding) return whenWaiting;
    return whenWaiting.substr(0, whenWaiting.length() - kEnding) + ".png";
}

}  // namespace

// Defined here, where the label and the countdown are complete types; the header only declares
// them.
BtnMainInterface::BtnMainInterface() = default;
BtnMainInterface::~BtnMainInterface() = default;

BtnMainInterface* BtnMainInterface::getMainInterfaceButton(const char* picture, const char* caption,
                                                           int seconds) {
    auto* button =
        engine::make<BtnMainInterface>(&BtnMainInterface::initWithPathTextTime, picture, caption, seconds);
    if (button) button->setTouchForce(true);
    return button;
}

bool BtnMainInterface::initWithPathTextTime(const char* picture, const char* caption, int seconds) {
    const VLString text = caption;
    // Without a picture, only a caption that is empty but not null gets through, and it makes a
    // bare button.
    if (!picture && (!caption || !text.isEmpty())) return false;
    if (!VLButton::init()) return false;
    if (picture) {
        // Keeps the name that was asked for, even when the plain image is shown in its place.
        picture_ = picture;
        const char* file = uiImagePath(picture);
        if (!file) file = uiImagePath("MainInterfaceImg/5000.png");
        if (!file) return false;
        setTitle(file);
    }
    // The caption has to exist before the countdown is added, since addCountDown() hides it.
    if (!text.isEmpty()) addCaption(caption);
    if (seconds > 0) addCountDown(seconds);
    return true;
}

void BtnMainInterface::addCaption(const char* text) {
    caption_ = VLLabel::labelWithStringFont(text, getDefaultFontName(), getFontSize(12));
    addCentered(this, caption_);
}

void BtnMainInterface::addCountDown(int seconds) {
    setShown(caption_, false);
    countDown_ = CountDownNode::newCountDownNode(DisplayTimeType_Hour_Minute_Second, 8);
    countDown_->setTimeoutSelector({this, &BtnMainInterface::timeOverCallBack});
    countDown_->setTime(static_cast<unsigned>(seconds), 1);
    // The middle of its upper edge is placed at y 0, so the countdown hangs below the button.
    countDown_->setAnchorPoint(kUpperMiddle);
    countDown_->setPosition(getContentSize().width / 2, 0);
    addChild(countDown_);
}

void BtnMainInterface::timeOverCallBack() {
    // If the picture of the open entry is missing, the present one stays, and the rest of the
    // change still takes place.
    const char* open = uiImagePath(pictureWhenOpen(picture_).c_str());
    if (open) setTitle(open);
    countDown_->removeSelfFromParentAndCleanup();
    // From here on getTimeCount() returns 0.
    countDown_ = nullptr;
    setShown(caption_, true);
    setApertureVisible(true);
    setIsTouchEnabled(true);
}

void BtnMainInterface::setText(const char* text) {
    if (caption_) caption_->setText(text);
}

int BtnMainInterface::getTimeCount() const {
    return countDown_ ? countDown_->getTime() : 0;
}

void BtnMainInterface::setApertureVisible(bool visible) {
    // Stores the new state and compares the old one with it, so a repeated call doesn't add a
    // second ring.
    if (std::exchange(shines_, visible) == visible) return;
    if (!visible) {
        removeChildByTag(kRingTag, true);
        return;
    }
    constexpr int kRing = 1018;
    VLAnimation* ring = VLEngine::VLAnimationFactory::getSingleton()->generateAnimationFormPlist(
        kRing, kRing, VLEngine::EnumFrameAnchorCenter);
    if (!ring) return;
    ring->setFPS(10);
    VLAnimationNode* node = VLAnimationNode::nodeWithAnimation(ring);
    node->setAnchorPoint(kCenterAnchor);
    node->setPosition(getContentSize().middle());
    addChild(node, 0, kRingTag);
}
