/*
 * Makes a scroll box come to rest on pages and reports turns to a delegate and to scripts.
 * touchesBegan() stores the place of the finger and the offset; touchesEnded() picks an edge with
 * edgeOfPage(), sets it as offset, and reportPageChange() compares that with the stored one.
 * notices_ holds pages still to be announced, which setOffset() and touchesMoved() use up through
 * announce(). firstTime_ holds a flag for each page, which a reported turn clears.
 */
#include "VLPageScrollBox.h"

#include "DelegateCall.h"

#include <cmath>

namespace VLEngine {

namespace {

// The share of a page by which the player must pull to get to the next one.
constexpr float kEnough = 0.25F;

// Picks the edge by the direction of the pull. With pages of 320, going forward from offset 410
// shows 90 / 320 = 0.28 of the next page and goes on to 640, while 400 shows exactly 0.25 and
// falls back to 320. Going back, 580 shows 0.81 and returns to 640, while 550 shows 0.72 and goes
// to 320.
float edgeOfPage(float offset, float pageLength, bool isMovingBack) {
    // A length below 1 would be truncated to 0, and fmod by 0 gives NaN.
    if (pageLength < 1) return offset;
    // How much of the next page shows, in whole points.
    const float remainder = std::fmod(std::trunc(offset), std::trunc(pageLength));
    if (remainder == 0 || offset < 0) return std::max(offset, 0.0F);
    const float page = std::trunc(offset / pageLength);
    const float shown = remainder / pageLength;
    const bool staysOrGoesOn = isMovingBack ? shown >= 1 - kEnough : shown > kEnough;
    return pageLength * (staysOrGoesOn ? page + 1 : page);
}

}  // namespace

VLRuntimeClass VLPageScrollBox::classVLPageScrollBox("VLPageScrollBox", sizeof(VLPageScrollBox),
                                                     &VLScrollBox::classVLScrollBox);

bool VLPageScrollBox::initWithWidthHeight(unsigned width, unsigned height) {
    firstTime_.clear();
    pageSize_ = {static_cast<float>(width), static_cast<float>(height)};
    return VLScrollBox::initWithWidthHeight(width, height);
}

// The conversion to int rounds towards zero, so an offset less than one page before the start
// still counts as page 0. In a box that scrolls both ways only the horizontal offset counts.
int VLPageScrollBox::pageAt(engine::Point offset) const {
    const float length = getScrollHorizontal() ? pageSize_.width : pageSize_.height;
    const float way = getScrollHorizontal() ? offset.x : offset.y;
    return length >= 1 ? static_cast<int>(way / length) : 0;
}

int VLPageScrollBox::getPageIndex() const {
    // Half a page is added to turn rounding down into rounding to the nearest. With pages of 320,
    // offset 150 gives 310 and page 0, offset 170 gives 330 and page 1.
    return pageAt(getOffset() + pageSize_.middle());
}

int VLPageScrollBox::getPageCount() {
    return getChildren() ? getChildren()->count() : 0;
}

bool VLPageScrollBox::isPageFirstTimeSelected(unsigned page) const {
    // A page without a flag counts as not yet seen.
    return page >= firstTime_.size() || firstTime_[page];
}

void VLPageScrollBox::setPageIndexSelected(unsigned page, bool firstTime) {
    if (page < firstTime_.size()) firstTime_[page] = firstTime;
}

void VLPageScrollBox::addChild(VLNode* page, int zOrder, int tag) {
    VLScrollBox::addChild(page, zOrder, tag);
    const auto count = static_cast<std::size_t>(getPageCount());
    if (firstTime_.size() < count) firstTime_.resize(count, true);
    if (count == 1) firstTime_[0] = false;
}

void VLPageScrollBox::removeChild(engine::Node* page, bool cleanup) {
    if (!page || !getChildren() || !getChildren()->contains(page)) return;
    // Flags are found by where the page lies, not by the order of the children. Erasing one moves
    // the flags of later pages down by one.
    const auto index = static_cast<std::size_t>(pageAt(page->getPosition()));
    if (index < firstTime_.size()) firstTime_.erase(firstTime_.begin() + static_cast<std::ptrdiff_t>(index));
    VLScrollBox::removeChild(page, cleanup);
}

void VLPageScrollBox::removeAllChildrenWithCleanup(bool cleanup) {
    VLScrollBox::removeAllChildrenWithCleanup(cleanup);
    firstTime_.clear();
}

void VLPageScrollBox::setOffset(engine::Point offset) {
    VLScrollBox::setOffset(offset);
    announce(getPageIndex());
}

void VLPageScrollBox::announce(int page) {
    // Without a delegate the notice stays in the set. With one it is erased before the call, so a
    // delegate that sets the offset again can't cause a second announcement.
    if (!delegate_ || notices_.erase(static_cast<unsigned>(page)) == 0) return;
    engine::keepForThisFrame(this);
    tell(delegate_, &VLPageScrollBoxDelegate::onPageScrollBoxScrollToNotice, this, page);
}

void VLPageScrollBox::touchesBegan(engine::TouchSet& touches) {
    VLScrollBox::touchesBegan(touches);
    const engine::Touch* finger = draggingFinger(touches);
    if (!finger) return;
    fingerAtPress_ = finger->locationIn(*this);
    offsetAtPress_ = getOffset();
}

void VLPageScrollBox::touchesMoved(engine::TouchSet& touches) {
    if (!draggingFinger(touches)) return;
    VLScrollBox::touchesMoved(touches);
    // During a drag the page after the nearest one is announced as well, before it becomes the
    // nearest itself.
    announce(getPageIndex() + 1);
}

void VLPageScrollBox::touchesEnded(engine::TouchSet& touches) {
    const engine::Touch* finger = draggingFinger(touches);
    if (!finger) {
        VLScrollBox::touchesEnded(touches);
        return;
    }
    endDrag();
    const engine::Point place = finger->locationIn(*this);
    const engine::Point offset = getOffset();
    engine::Point target;
    // A finger that moves right, or down in the line below, pulls the content back towards earlier
    // pages.
    if (getScrollHorizontal()) target.x = edgeOfPage(offset.x, pageSize_.width, place.x > fingerAtPress_.x);
    if (getScrollVertical()) target.y = edgeOfPage(offset.y, pageSize_.height, place.y < fingerAtPress_.y);
    setOffset(target);
    // This compares the present offset with the one at the press, so the target must be set first.
    reportPageChange();
}

engine::Point VLPageScrollBox::offsetAfterClick() const {
    const bool isTurning = getOffset() != shownOffset();
    // A click while the pages still move keeps the offset they are heading for. Otherwise the
    // offset goes back to that of the press, which undoes a slight pull.
    return isTurning ? getOffset() : offsetAtPress_;
}

// Where its width is no multiple of the pages, the content ends a little beyond the last page's edge. The way
// between the two is no change of page.
void VLPageScrollBox::reportPageChange() {
    const engine::Point way = getOffset() - offsetAtPress_;
    const engine::Size least = pageSize_ * kEnough;
    if (way.x > least.width || way.y > least.height) {
        tell(delegate_, &VLPageScrollBoxDelegate::onPageScrollBoxScrollToNext, this);
        scriptNext_(getTag());
    } else if (way.x < -least.width || way.y < -least.height) {
        tell(delegate_, &VLPageScrollBoxDelegate::onPageScrollBoxScrollToPrevious, this);
        scriptPrevious_(getTag());
    } else {
        return;
    }
    // The flag is cleared after the callbacks, so on a first visit they still get true from
    // isPageFirstTimeSelected().
    setPageIndexSelected(static_cast<unsigned>(getPageIndex()), false);
}

}  // namespace VLEngine
