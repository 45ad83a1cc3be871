/*
 * Lays a button and a draggable place for an item over each other and keeps them the same size.
 * The hset methods dress the button and then let the slot take its size, which setContentSize()
 * passes on to the item's place. Icon, text and glow are children of that place and move with it;
 * count and level are children of the icon, so they need a successful setDragImg() first. Children
 * are placed by the size of the moment and do not follow a later change, so the slot should be
 * sized before it is filled.
 */
#include "UI/DragButton.h"

#include "DesignUnits.h"
#include "Protocol/IdRange.h"
#include "UI/Build.h"
#include "UI/Icons.h"
#include "VLAnimationNode.h"
#include "VLImage.h"
#include "VLLabel.h"

#include <string>

using VLEngine::VLButton;
using VLEngine::VLDragNode;
using VLEngine::VLImage;
using VLEngine::VLLabel;

namespace {

// Widgets, counts and level digits have no member of their own and are found again by these tags.
enum Tag { kItemTag = -1, kButtonTag = -2, kIconTag = -3, kNodeTag = -4, kLevelTag = 1000, kCountTag = 1001 };
// In the item's place the text lies above the pictures; on the icon the level lies above the
// count.
enum Layer { kPictures = 100, kText = 1024, kCount = 1025, kLevel = 1026 };

// No part stays no part; only a given rectangle is converted.
VLEngine::PicturePart inPoints(const VLEngine::PicturePart& part) {
    return part ? VLEngine::PicturePart(setRealRect(*part)) : std::nullopt;
}

VLLabel* label(const char* text, float designSize) {
    return VLLabel::labelWithStringFont(text, getDefaultFontName(), getFontSize(designSize));
}

}  // namespace

DragButton::DragButton() = default;
DragButton::~DragButton() = default;

bool DragButton::init() {
    if (!VLNode::init()) return false;
    button_ = VLButton::button();
    button_->setTag(kButtonTag);
    addChild(button_);
    item_ = VLDragNode::node();
    item_->setTag(kItemTag);
    item_->setAnchorPoint(kCenterAnchor);
    item_->setDragEnabled(true);
    addChild(item_);
    setContentSize({});
    return true;
}

void DragButton::setContentSize(engine::Size size) {
    VLNode::setContentSize(size);
    // The button is made before the item's place, so a set item_ means that both exist. Until then
    // only the node itself is sized.
    if (!item_) return;
    button_->setContentSize(size);
    item_->setContentSize(size);
    item_->setPosition(getContentSize().middle());
}

void DragButton::setTag(int tag) {
    VLNode::setTag(tag);
    // Overwrites a tag from setChildDragNodeTag(), so that one has to be set after this.
    if (item_) item_->setTag(tag);
}

void DragButton::hsetTitle(const char* text, const char* font, float size, Color color) {
    button_->setTitle(text, font, size, color);
    setDragNodeSize();
}

void DragButton::hsetTitle(const char* file, const PicturePart& part) {
    button_->setTitle(file, part);
    setDragNodeSize();
}

void DragButton::hsetBackgroundImage(const char* file, const PicturePart& part) {
    button_->setBackgroundImage(file, inPoints(part));
    setDragNodeSize();
}

void DragButton::hsetSelectedImage(const char* file, const PicturePart& part) {
    button_->setSelectedImage(file, inPoints(part));
    setDragNodeSize();
}

void DragButton::setClickedSelector(const VLEngine::VLEvent<VLButton>::Native& callback) {
    button_->setSelectorOnButtonClicked(callback);
}

void DragButton::setDragNodeDelegate(const engine::Weak<VLEngine::VLDragNodeDelegate>& delegate) {
    item_->setDelegate(delegate);
}

// The node must not be null; the callers test that. Its anchor is changed to the centre.
void DragButton::addToItem(VLNode* node, int zOrder) {
    node->setAnchorPoint(kCenterAnchor);
    node->setPosition(item_->getContentSize().middle());
    item_->addChild(node, zOrder);
}

void DragButton::setDragImg(const char* file, const PicturePart& part) {
    // An icon in use gets a new picture instead of being replaced, and this method leaves its
    // count and level alone. It is centred again because the slot may have changed its size.
    if (icon_) {
        icon_->setImage(file, inPoints(part));
        icon_->setPosition(item_->getContentSize().middle());
        return;
    }
    icon_ = VLImage::imageWithFile(file, inPoints(part));
    if (!icon_) return;
    icon_->setTag(kIconTag);
    addToItem(icon_, kPictures);
}

void DragButton::setDragImgIsVisible(bool visible) {
    setShown(icon_, visible);
}

bool DragButton::getDragImgIsVisible() const {
    return icon_ && icon_->getIsVisible();
}

void DragButton::setCount(int count) {
    if (!icon_) return;
    // The old number goes first, so a count of 1 or less just clears it.
    icon_->removeChildByTag(kCountTag, true);
    if (count <= 1) return;
    VLLabel* number = label(std::to_string(count).c_str(), 10);
    number->setAnchorPoint(kLowerRight);
    // Measured by the slot's width but placed on the icon: in a slot 50 wide the number's right
    // edge is at 40.
    number->setPosition(getContentSize().width * 4 / 5, 0);
    icon_->addChild(number, kCount, kCountTag);
}

// Level 0 clears the icon and 2 to 9 put one digit on it. Levels 10 to 12 replace only the old
// level and keep the count. Other levels change nothing.
void DragButton::setIconLev(int level) {
    const char* digits = uiImagePath("img/new00074.png");
    if (!icon_ || !digits) return;
    constexpr IdRange kOneDigitLevels{2, 9};
    constexpr IdRange kTwoDigitLevels{10, 12};
    if (level == 0 || kOneDigitLevels.contains(level)) {
        icon_->removeAllChildrenWithCleanup(true);
        if (level != 0) addLevelDigit(digits, level, 0);
    } else if (kTwoDigitLevels.contains(level)) {
        while (icon_->getChildByTag(kLevelTag)) icon_->removeChildByTag(kLevelTag, true);
        // Level 12 puts a 2 to the right of the middle and a 1 to the left. The tens digit is
        // fixed, so a wider range would need it worked out. Both digits share one tag, which is
        // why the removal is a loop.
        constexpr float kOffset = 4;
        addLevelDigit(digits, level % 10, kOffset);
        addLevelDigit(digits, 1, -kOffset);
    }
}

// The sheet holds the digits side by side from 0, each 10 wide, so 7 is cut out from 70 to 80. The
// offset is in design units.
void DragButton::addLevelDigit(const char* digits, int digit, float offset) {
    constexpr engine::Size kDigit{10, 12};
    VLImage* image = VLImage::imageWithFile(
        digits, setRealRect({static_cast<float>(digit) * kDigit.width, 0, kDigit.width, kDigit.height}));
    if (!image) return;
    image->setAnchorPoint(kCenterAnchor);
    image->setPosition(icon_->getContentSize().middle() + setPoint({offset, 0}));
    icon_->addChild(image, kLevel, kLevelTag);
}

void DragButton::setQualityNode(int quality) {
    if (quality_) quality_->removeSelfFromParentAndCleanup();
    quality_ = getQualityNode(quality);
    if (!quality_) return;
    addToItem(quality_, kPictures);
    const bool standsLow = quality == 5 || quality == 6;
    const engine::Size slot = item_->getContentSize();
    // Replaces the middle place from addToItem(): in a slot 80 high, these two glows stand at 20
    // less two design units.
    if (standsLow) quality_->setPosition(slot.width / 2, slot.height / 4 - setPoint({0, 2}).y);
}

void DragButton::setText(const char* text) {
    if (!text) return;
    if (text_) {
        text_->setText(text);
    } else {
        text_ = label(text, 9);
        if (!text_) return;
        text_->setAnchorPoint(kCenterAnchor);
        item_->addChild(text_, kText);
    }
    // The text's centre lies one full text size in from the upper right corner: a text 10 wide in
    // a slot 50 wide is centred at 40 and ends at 45. The place depends on the text's size, so it
    // is worked out anew for each text.
    const engine::Size slot = item_->getContentSize();
    const engine::Size shown = text_->getContentSize();
    text_->setPosition(slot.width - shown.width, slot.height - shown.height);
}

void DragButton::setDragNode(VLNode* node) {
    const engine::Ref<VLNode> kept = node;  // It may be the node that it replaces.
    item_->removeChildByTag(kNodeTag, true);
    if (!node) return;
    // The widget loses its own tag here, as the next call finds it by this one.
    node->setTag(kNodeTag);
    addToItem(node, kPictures);
}

void DragButton::removeDragNodeChild() {
    item_->removeAllChildrenWithCleanup(true);
    // The members must be cleared with the children. Otherwise setDragImg() and setText() would go
    // on changing nodes that are no longer in the slot.
    icon_ = nullptr;
    text_ = nullptr;
    quality_ = nullptr;
}

void DragButton::setDragNodeIsVisible(bool visible) {
    item_->setIsVisible(visible);
    item_->setDragEnabled(visible);
    // The glow goes even when the item is being shown, so setQualityNode() has to come after this
    // call.
    if (quality_) quality_->removeSelfFromParentAndCleanup();
    quality_ = nullptr;
}

void DragButton::setDragNodeSize() {
    button_->setPosition(0, 0);
    setContentSize(button_->getContentSize());
}
