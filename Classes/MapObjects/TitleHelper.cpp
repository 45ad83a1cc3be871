/*
 * Restacks the titles over a figure after one is set, added, moved or removed. A pass sorts the
 * children of the title node by tag: slots with a stored offset go to that offset, rising titles
 * are left to their timer, and the rest are handed to TitleStack in ascending order. That order
 * matters, because a title beside the name reads the position the name has just been given. Rising
 * titles take a second path: they get tags from a range of their own, and a scheduler timer lifts
 * them and takes them away.
 */
#include "MapObjects/TitleHelper.h"

#include "DesignUnits.h"
#include "Protocol/IdRange.h"
#include "UI/Build.h"
#include "VLAnimationNode.h"
#include "VLLabel.h"
#include "engine/Director.h"

#include <cmath>
#include <set>

using namespace VLEngine;
using engine::Node;
using engine::Point;

namespace {

constexpr IdRange kOffsetSlots{1000, 2000};
// Tags 2001 to 2050 mark rising titles, so at most 50 of them exist at once.
constexpr int kFirstRisingTag = 2001;
constexpr int kLastRisingTag = 2050;
constexpr float kRiseSeconds = 0.1F;
constexpr float kRiseStep = 10;    // design units
constexpr float kRiseHeight = 50;  // design units

float widthOf(const Node* title) {
    return title->getContentSize().width;
}
float heightOf(const Node* title) {
    return title->getContentSize().height;
}
float yOf(const Node* title) {
    return title->getPosition().y;
}

// A lone space counts as blank, just as it does in swornTitle().
bool isBlankSwornTitle(Node* title) {
    const auto* label = childOf<VLLabel>(title, kSwornLabelTag);
    if (!label) return false;
    const std::string_view text = label->getText();
    return text.empty() || text == " ";
}

// One pass over the titles, from the lowest slot up. Most are stacked; some stand beside or above another
// one, and stay where they are when that one is missing.
class TitleStack {
public:
    // The lift is fixed here for the whole pass, so a sworn title must be added or removed before
    // this object is made. At scale 1 the lift is 8, at scale 1.5 it is 12.
    explicit TitleStack(Node& carrier)
        : carrier_(carrier),
          middle_(carrier.getContentSize().width / 2),
          lift_(carrier.getChildByTag(kSwornTitle) ? std::trunc(8 * scale_) : 0) {}

    // Only stack() raises height_. A title placed with put() takes no room in the pile, and the
    // ones stacked after it ignore it.
    void place(int slot) {
        title_ = carrier_.getChildByTag(slot);
        if (!title_) return;
        const Node* name = carrier_.getChildByTag(kNameTitle);
        const Node* tribe = carrier_.getChildByTag(kTribeTitle);
        switch (slot) {
            case kPhotoTitle:
                return tribe ? putAboveTribe(tribe, 10 * scale_) : stack(10 * scale_ + lift_);
            case kVipTitle:
                // The right edge meets the left edge of the centred name: with the middle at 50
                // and a name 40 wide, this title ends at x = 30.
                if (name) put(kMiddleRight, -widthOf(name) / 2, yOf(name));
                return;
            case kHonorTitle:
                if (name) put(kLowerMiddle, 0, lift_ + yOf(name));
                return;
            case kTribeTitle:
                return stack(lift_);
            case kTribeFlagTitle:
                if (tribe) put(kMiddleRight, -widthOf(tribe) / 2, yOf(tribe) - frameMargin(tribe));
                return;
            case kServerTitle:
                if (name) placeServer(name);
                return;
            case kCrossServerTitle:
                return placeCrossServerRank(name, tribe);
            case kSwornTitle:
                if (name) put(kLowerMiddle, 0, yOf(name) + 6 * scale_);
                return;
            default:
                return stack(0);
        }
    }

private:
    void put(Point anchor, float besideMiddle, float y) {
        title_->setAnchorPoint(anchor);
        title_->setPosition({middle_ + besideMiddle, y});
    }
    // The gap shifts this title alone and is not added to height_. At scale 1, a first title 20
    // high is centred at 0 and leaves height_ at 27, where the next one is centred.
    void stack(float gap) {
        put(kCenterAnchor, 0, height_ + gap);
        height_ = std::trunc(height_ + heightOf(title_) + 2 * scale_ + 5);
    }
    // The animated frame around a tribe's name has empty room at its edges.
    float frameMargin(const Node* tribe) const {
        return dynamic_cast<const VLAnimationNode*>(tribe) ? 10 * scale_ : 0;
    }
    void putAboveTribe(const Node* tribe, float gap) {
        put(kCenterAnchor, 0, heightOf(tribe) + yOf(tribe) + gap - frameMargin(tribe));
    }
    void placeServer(const Node* name) {
        const Node* vip = carrier_.getChildByTag(kVipTitle);
        put(kMiddleRight, -(widthOf(name) + (vip ? widthOf(vip) : 0)) / 2, lift_ + yOf(vip ? vip : name));
    }
    // The base is the tribe title if there is one, else name and photo together, else the top of
    // the pile. At scale 1 without a lift, a name 20 high at y = 0 and a photo 30 high give 20 + 0
    // + 15 + 15 = 50.
    void placeCrossServerRank(const Node* name, const Node* tribe) {
        const Node* photo = carrier_.getChildByTag(kPhotoTitle);
        if (tribe) return putAboveTribe(tribe, photo ? heightOf(photo) / 2 + 10 * scale_ : 20 * scale_);
        const float below = name && photo ? heightOf(name) + yOf(name) + heightOf(photo) / 2 : height_;
        put(kCenterAnchor, 0, below + 15 * scale_ + lift_);
    }

    Node& carrier_;
    // Must stay declared before lift_, whose initialiser reads it: members are initialised in the
    // order of their declaration.
    const float scale_ = uiScale().x;
    const float middle_;
    const float lift_;  // the room that a sworn title takes above the name
    float height_ = 0;
    Node* title_ = nullptr;
};

}  // namespace

void TitleHelper::setTitle(VLNode* title, int slot) {
    if (!title || !carrier_) return;
    const engine::Ref<VLNode> alive = title;  // It may be the title that it replaces.
    carrier_->removeChildByTag(slot, true);
    title->setAnchorPoint(kCenterAnchor);
    // A slot from 1000 to 2000 keeps this position until an offset is stored for it.
    placeAtOffset(*title, {});
    // The slot is the drawing order as well as the tag, so a higher slot is drawn over a lower
    // one.
    carrier_->addChild(title, slot, slot);
    ajustTitlePos();
}

void TitleHelper::addTitle(VLNode* title, int slot) {
    if (!title || !carrier_) return;
    title->setAnchorPoint(kCenterAnchor);
    title->setTag(slot);
    carrier_->addChild(title);
    ajustTitlePos();
}

void TitleHelper::removeTitle(int slot) {
    if (!carrier_) return;
    carrier_->removeChildByTag(slot, true);
    ajustTitlePos();
}

// Stored offsets stay for later titles. If the timer is still running, its next tick finds rising_
// empty and stops it.
void TitleHelper::removeAllTitle() {
    if (carrier_) carrier_->removeAllChildrenWithCleanup(true);
    rising_.clear();
}

// The offset is kept even when the slot is empty, and ajustTitlePos() applies it once a title
// arrives in a slot from 1000 to 2000.
void TitleHelper::setTitlePos(int slot, const Point& offset) {
    offsets_[slot] = offset;
    if (Node* title = carrier_ ? carrier_->getChildByTag(slot) : nullptr) placeAtOffset(*title, offset);
    ajustTitlePos();
}

// Needs a bound node. With a node 60 wide and scale 2, the offset {5, 10} gives {40, 20}.
void TitleHelper::placeAtOffset(Node& title, Point offset) const {
    title.setPosition(Point{widthOf(carrier_) / 2, 0} + offset * uiScale().x);
}

void TitleHelper::ajustTitlePos() {
    if (!carrier_ || !carrier_->getChildren()) return;
    // Has to happen before TitleStack is made, or the blank title would still lift the others.
    if (isBlankSwornTitle(carrier_->getChildByTag(kSwornTitle)))
        carrier_->removeChildByTag(kSwornTitle, true);

    std::multiset<int> stacked;
    for (const auto& child : *carrier_->getChildren()) {
        auto& title = static_cast<Node&>(*child);
        const int slot = title.getTag();
        if (kOffsetSlots.contains(slot)) {
            if (offsets_.contains(slot)) placeAtOffset(title, offsets_[slot]);
        } else if (slot < kFirstRisingTag || slot > kLastRisingTag) {
            stacked.insert(slot);
        }
    }
    TitleStack stack(*carrier_);
    for (const int slot : stacked) stack.place(slot);
}

// Tags are used in turn. When all are taken, the first title makes room.
int TitleHelper::freeRisingTag() const {
    // Counting on from the highest tag leaves gaps alone until 2050 is in use; after that the
    // lowest gap is taken.
    if (!rising_.empty() && rising_.rbegin()->first < kLastRisingTag) return rising_.rbegin()->first + 1;
    for (int tag = kFirstRisingTag; tag <= kLastRisingTag; ++tag)
        if (!rising_.contains(tag)) return tag;
    return kFirstRisingTag;
}

void TitleHelper::addMoveTitle(VLNode* title) {
    if (!title || !carrier_) return;
    const int tag = freeRisingTag();
    carrier_->removeChildByTag(tag, true);
    title->setAnchorPoint(kCenterAnchor);
    placeAtOffset(*title, {});
    carrier_->addChild(title, 1, tag);
    rising_[tag] = title;

    // Drops the running timer first, so that one timer serves all rising titles.
    cleanup();
    engine::director()->scheduler().schedule({this, &TitleHelper::onTimer}, kRiseSeconds);
}

// A title starts at 0 and gains 10 per tick. The fifth tick brings it to 50, and the sixth removes
// it. An entry whose title has already gone is simply erased.
void TitleHelper::onTimer(float seconds) {
    for (auto entry = rising_.begin(); entry != rising_.end();) {
        VLNode* title = entry->second.get();
        if (title && getNodePostion(title).y < kRiseHeight) {
            setNodePostion(title, getNodePostion(title) + Point{0, kRiseStep});
            ++entry;
            continue;
        }
        if (title) title->removeSelfFromParentAndCleanup();
        entry = rising_.erase(entry);
    }
    if (rising_.empty()) cleanup();
}

void TitleHelper::cleanup() {
    engine::director()->scheduler().unscheduleAll(this);
}
