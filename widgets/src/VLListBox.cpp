/*
 * Stacks items downwards from the top of the box and turns a short touch into a selection. The
 * array holds the order, and positions and tags are shifted along with it whenever an item comes
 * or goes. A touch starts as a possible tap, loses that once the list has scrolled too far, and at
 * its end either selects through tapAt or is left to VLScrollBox. Listeners may change the list
 * during a call, so items in use are held by references.
 */
#include "VLListBox.h"

#include "DelegateCall.h"

#include <algorithm>
#include <cmath>

namespace VLEngine {

namespace {

// Points.
constexpr float kLongestTapMove = 10;
// Added to the content's height, so merely reaching the end isn't reported.
constexpr float kPullBeyondEnd = 20;

}  // namespace

VLRuntimeClass VLListBox::classVLListBox("VLListBox", sizeof(VLListBox), &VLScrollBox::classVLScrollBox);

bool VLListBox::initWithWidthHeight(unsigned width, unsigned height) {
    items_->removeAll();
    selected_ = nullptr;
    setScrollHorizontal(false);
    return VLScrollBox::initWithWidthHeight(width, height);
}

void VLListBox::addItem(VLNode* item) {
    insertItemAtIndex(item, itemCount());
}

void VLListBox::insertItemAtIndex(VLNode* item, unsigned index) {
    if (!item || index > itemCount()) return;
    const int place = static_cast<int>(index);
    const auto* above = items_->at<VLNode>(place - 1);
    // The top edge of the new item is the bottom edge of the one above, or the top of the box. In
    // a box 100 high, items of 30 and 40 start at 100 and 70, and the next at 30.
    const float top =
        above ? above->getPosition().y - above->getContentSize().height : static_cast<float>(getHeight());
    // Has to come before the insertion, while index still names the first item that must make
    // room.
    moveItems(index, item->getContentSize().height, 1);
    items_->insertAt(place, item);
    // Anchored at the top left, so that an item's y is its top edge, on which all the arithmetic
    // here relies.
    item->setAnchorPoint({0, 1});
    item->setPosition(0, top);
    item->setTag(place);
    addChild(item);
    resetContentSize();
}

void VLListBox::removeItem(VLNode* item) {
    // A negative index, for an item that isn't in the list, becomes a huge unsigned number and is
    // turned away there.
    removeItemAtIndex(static_cast<unsigned>(items_->indexOf(item)));
}

void VLListBox::removeItemAtIndex(unsigned index) {
    if (index >= itemCount()) return;
    // Holds the item until it has been taken off the node as well.
    const engine::Ref<VLNode> item = items_->at<VLNode>(static_cast<int>(index));
    // A negative height moves the following items up into the gap.
    moveItems(index + 1, -item->getContentSize().height, -1);
    items_->removeAt(static_cast<int>(index));
    if (selected_.get() == item) selected_ = nullptr;
    removeChild(item, true);
    resetContentSize();
}

void VLListBox::removeAllItems() {
    items_->removeAll();
    selected_ = nullptr;
    removeAllChildrenWithCleanup(true);
}

void VLListBox::moveItems(unsigned from, float down, int tagChange) {
    for (unsigned i = from; i < itemCount(); ++i) {
        auto* item = items_->at<VLNode>(static_cast<int>(i));
        item->setPosition(item->getPosition().x, item->getPosition().y - down);
        // Shifted rather than set to the index, so a tag that was changed by hand keeps its
        // distance.
        item->setTag(item->getTag() + tagChange);
    }
}

void VLListBox::resetContentSize() {
    const engine::Size box = storedContentSize();
    const auto* last = static_cast<VLNode*>(items_->last());
    const float bottom = last ? last->getPosition().y - last->getContentSize().height : 0;
    // Grows only by what lies below the box: if the last item ends at -20 in a box of 100, the
    // content is 120 high.
    setContentSize({box.width, box.height + std::max(-bottom, 0.0F)});
}

void VLListBox::setSelectItem(unsigned index) {
    selected_ = nullptr;
    if (index < itemCount()) select(items_->at<VLNode>(static_cast<int>(index)));
}

void VLListBox::select(VLNode* item) {
    engine::keepForThisFrame(this);
    engine::keepForThisFrame(item);
    selected_ = item;
    // Taken before the calls, so delegate and script hear the same index even if the delegate
    // changes the list.
    const auto index = static_cast<unsigned>(items_->indexOf(item));
    tell(delegate_, &VLListBoxDelegate::onListBoxItemSelected, this, item, index);
    scriptSelected_(getTag(), item->getTag(), static_cast<int>(index));
}

void VLListBox::touchesBegan(engine::TouchSet& touches) {
    VLScrollBox::touchesBegan(touches);
    if (!draggingFinger(touches)) return;
    maybeTap_ = true;
    mayReportEnd_ = true;
    offsetAtPress_ = shownOffset();
}

void VLListBox::touchesMoved(engine::TouchSet& touches) {
    if (!draggingFinger(touches)) return;
    VLScrollBox::touchesMoved(touches);
    const engine::Point way = shownOffset() - offsetAtPress_;
    // Measures how far the list has scrolled, not the finger's path. Scrolling back doesn't make
    // it a tap again.
    if (std::max(std::abs(way.x), std::abs(way.y)) > kLongestTapMove) maybeTap_ = false;
    // With a box of 100 and content of 120, the end is at offset 20 and the report comes beyond
    // 40.
    if (shownOffset().y + storedContentSize().height > getContentSize().height + kPullBeyondEnd)
        reportScrollToEnd();
}

void VLListBox::reportScrollToEnd() {
    // Cleared before the listeners are called and set again by the next press, so one drag reports
    // once.
    if (!std::exchange(mayReportEnd_, false)) return;
    scriptScrolledToEnd_(getTag());
    tell(delegate_, &VLListBoxDelegate::onListBoxScrollToEnd, this);
}

bool VLListBox::hasListener() const {
    return delegate_ || scriptSelected_ || scriptUnselected_;
}

void VLListBox::touchesEnded(engine::TouchSet& touches) {
    const engine::Touch* finger = draggingFinger(touches);
    // Without anyone to hear of selections, a tap is just the end of a drag and selects nothing.
    if (!finger || !maybeTap_ || items_->isEmpty() || !hasListener()) {
        VLScrollBox::touchesEnded(touches);
        return;
    }
    endDrag();
    // What a tap has pulled stays, but it may also have stopped the list on its way back from further out.
    if (std::abs(getOffset().y - relocateOffset(getOffset()).y) > kLongestTapMove) setOffset(getOffset());
    tapAt(finger->locationIn(*this));
}

void VLListBox::tapAt(engine::Point place) {
    const engine::Ref<VLNode> item = itemAt(place);
    if (!item) return;
    // Tapping the selected item again reports it as unselected and then as selected. The reference
    // keeps the old item for the script if the delegate removes it.
    if (const engine::Ref<VLNode> old = selected_.get()) {
        const auto index = static_cast<unsigned>(items_->indexOf(old));
        tell(delegate_, &VLListBoxDelegate::onListBoxItemUnSelected, this, old.get(), index);
        scriptUnselected_(getTag(), old->getTag(), static_cast<int>(index));
    }
    // The listener may have removed it.
    if (items_->contains(item)) select(item);
}

VLNode* VLListBox::itemAt(engine::Point place) const {
    // Undoes the scrolling: a touch at 50 with offset 20 lies at 30 in the content.
    const engine::Point inContent = place - engine::Point{0, shownOffset().y};
    for (const engine::Ref<engine::Object>& object : *items_) {
        auto* item = static_cast<VLNode*>(object.get());
        const float height = item->getContentSize().height;
        // A row spans the width of the box, so a tap beside a narrow item still hits it.
        const engine::Rect row{0, item->getPosition().y - height, storedContentSize().width, height};
        if (row.contains(inContent)) return item;
    }
    return nullptr;
}

}  // namespace VLEngine
