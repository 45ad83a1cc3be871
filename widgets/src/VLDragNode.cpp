#include "VLDragNode.h"

#include "DelegateCall.h"
#include "VLAnimationHelp.h"
#include "VLBaseScene.h"
#include "VLScrollBox.h"
#include "engine/Actions.h"

#include <iterator>

namespace VLEngine {

namespace {

constexpr float kLongPress = 0.5F;  // seconds
constexpr float kTremble = 10;      // points that a resting finger may stray
constexpr float kGrowSeconds = 0.2F;
constexpr float kCarriedScale = 1.5F;
constexpr engine::Point kLift{-10, 10};

struct FrameFiles {
    const char* picture;
    const char* description;
};

// By frame type.
constexpr FrameFiles kFrames[] = {{"kernal/frame.png", "kernal/frame.ini"},
                                  {"kernal/Tip.png", "kernal/Tip.ini"},
                                  {"kernal/Form.png", "kernal/Form.ini"},
                                  {"kernal/FormSelect.png", "kernal/Form.ini"},
                                  {"kernal/Gold-frame.png", "kernal/Gold-frame.ini"},
                                  {"kernal/input-field.png", "kernal/input-field.ini"},
                                  {"kernal/Regional-frame.png", "kernal/Regional-frame.ini"},
                                  {"kernal/Tip3.png", "kernal/Tip3.ini"},
                                  {"kernal/redwindowstip.png", "kernal/redwindowstip.ini"},
                                  {},
                                  {"kernal/Promptbox.png", "kernal/Promptbox.ini"},
                                  {"kernal/Tip2.png", "kernal/Tip2.ini"},
                                  {"kernal/Tip4.png", "kernal/Tip4.ini"}};

// The innermost panel under the finger is asked first, and keeps the press to itself.
engine::Weak<VLDragNode> pressedNode;

// The scroll boxes around a panel have seen the press too. They must forget the finger, or they would jump to
// it when the drag ends before it is lifted.
void takeFingerFromScrollBoxes(engine::Node* parent) {
    engine::TouchSet taken;
    for (; parent; parent = parent->getParent())
        if (auto* box = dynamic_cast<VLScrollBox*>(parent)) box->touchesCancelled(taken);
}

}  // namespace

VLRuntimeClass VLDragNode::classVLDragNode("VLDragNode", sizeof(VLDragNode), &VLNode::classVLNode);

void VLDragNode::setFrameWithFile(const char* picture, const char* description) {
    frame_ = VLPoint9Atlas::atlas(picture, description);
    placeFrame();
}

void VLDragNode::setFrameType(unsigned char type) {
    if (type >= std::size(kFrames) || !kFrames[type].picture) return;
    const char* picture = VLAnimationHelp::getRealUIResourcePath(kFrames[type].picture);
    const char* description = VLAnimationHelp::getRealUIResourcePath(kFrames[type].description);
    if (picture && description) setFrameWithFile(picture, description);
}

void VLDragNode::setContentSize(engine::Size size) {
    VLNode::setContentSize(size);
    placeFrame();
}

void VLDragNode::placeFrame() {
    if (!frame_) return;
    const engine::Size pixels = sizeInPixels();
    frame_->setRect({0, pixels.height}, pixels);
}

void VLDragNode::draw() {
    VLNode::draw();
    if (frameVisible_ && frame_) frame_->draw();
}

void VLDragNode::touchesBegan(engine::TouchSet& touches) {
    if (!finger_) letGo();  // where touches were off when it left
    const engine::Touch* touch = touches.first();
    if (!touch || !isShown()) return;
    if (state_ == State::Dragging) {
        touches.clear();
        return;
    }
    const bool isOtherPressed = pressedNode && pressedNode->finger_;
    const engine::Point place = touch->locationInWorld();
    if (isOtherPressed || isClipped(place) || (validRect_ && !validRect_->contains(place))) return;
    if (!engine::Rect({}, storedContentSize()).contains(touch->locationIn(*this))) return;

    pressedNode = this;
    state_ = State::Pressed;
    finger_ = touches.first();
    fingerPlace_ = place;
    pressOrigin_ = toWorld({});
    schedule({this, &VLDragNode::anchorTouchStatus}, kLongPress);
}

void VLDragNode::touchesMoved(engine::TouchSet& touches) {
    if (state_ == State::Pressed && isMovedByList()) endPress();
    if (state_ != State::Dragging || !touches.contains(finger_.get())) return;
    const engine::Point place = finger_->locationInWorld();
    setPosition(getPosition() + (place - fingerPlace_));
    fingerPlace_ = place;
    touches.clear();
}

void VLDragNode::touchesEnded(engine::TouchSet& touches) {
    // An empty set may mean this finger: a button in the panel takes it when it clicks.
    if (!touches.isEmpty() && !touches.contains(finger_.get())) return;
    if (state_ == State::Dragging) touches.clear();  // a drop is no tap on what lies below
    letGo();
}

// The list around it follows the finger, so a finger that only trembles moves it a little, too.
bool VLDragNode::isMovedByList() const {
    return engine::distance(toWorld({}), pressOrigin_) > kTremble;
}

void VLDragNode::letGo() {
    if (state_ == State::Dragging) drop();
    if (state_ == State::Pressed) endPress();
}

void VLDragNode::endPress() {
    unschedule({this, &VLDragNode::anchorTouchStatus});
    state_ = State::Idle;
    finger_ = nullptr;
    if (pressedNode.get() == this) pressedNode = nullptr;
}

void VLDragNode::anchorTouchStatus() {
    unschedule({this, &VLDragNode::anchorTouchStatus});
    if (!finger_ || isMovedByList()) {
        endPress();
        return;
    }
    takeFingerFromScrollBoxes(getParent());
    const int tag = getTag();
    home_ = {dynamic_cast<VLNode*>(getParent()), getPosition(), tag, getZOrder()};
    const VLBaseScene* scene = VLBaseScene::getRunningScene();
    if (home_.parent && scene && scene->getUINode()) {
        const engine::Size size = storedContentSize();
        const engine::Point anchor = getAnchorPoint();
        const engine::Point place = toWorld({size.width * anchor.x, size.height * anchor.y});
        // The list has already moved it that far with the finger.
        fingerPlace_ += toWorld({}) - pressOrigin_;
        state_ = State::Idle;  // leaving the stage is no end of the drag
        removeFromParentAndCleanup(true);
        scene->getUINode()->addChild(this, kTopZOrder, kTopZOrder);
        setPosition(place + kLift);
    }
    state_ = State::Dragging;
    runAction(engine::scaleTo(kGrowSeconds, kCarriedScale));
    tell(delegate_, &VLDragNodeDelegate::onNodeBeginDrag, this);
    scriptBegan_(tag);
}

void VLDragNode::drop() {
    const engine::Ref<VLDragNode> alive = this;
    const engine::Point place = getPosition();
    endPress();
    returnHome();
    tell(delegate_, &VLDragNodeDelegate::onNodeEndDrag, this, place);
    scriptEnded_(getTag(), static_cast<int>(place.x), static_cast<int>(place.y));
}

void VLDragNode::returnHome() {
    const engine::Ref<VLDragNode> alive = this;
    const Home home = std::exchange(home_, {});
    stopAllActions();  // it may still be growing
    setScale(1);
    setPosition(home.position);
    setTag(home.tag);
    if (!home.parent) return;
    removeFromParentAndCleanup(true);
    home.parent->addChild(this, home.zOrder);
}

void VLDragNode::setIsTouchEnabled(bool enabled) {
    VLNode::setIsTouchEnabled(enabled);
    if (!enabled) letGo();
}

void VLDragNode::onExit() {
    VLNode::onExit();
    if (state_ == State::Idle) return;
    const bool isCarried = state_ == State::Dragging;
    endPress();
    if (!isCarried) return;
    // When it leaves alone, somebody removes it or gives it another parent, and doesn't want it back.
    if (getParent() && getParent()->isRunning()) home_.parent = nullptr;
    returnHome();
}

}  // namespace VLEngine
