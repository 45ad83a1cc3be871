/*
 * Keeps a map's elements in drawing order and moves them. setPosition() also derives the sort key
 * from y, and VLSortArray::sort() later puts smaller keys first.
 */
#include "vlengine/VLSceneElement.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"

#include <algorithm>

namespace VLEngine {

void VLSortArray::remove(const VLSceneElement* element) {
    const auto found = std::find(elements_.begin(), elements_.end(), element);
    if (found == elements_.end()) return;
    // The element may end here, and its destructor may look at this array.
    const engine::Ref<VLSceneElement> removed = *found;
    elements_.erase(found);
}

void VLSortArray::sort() {
    const auto isBehind = [](const engine::Ref<VLSceneElement>& a, const engine::Ref<VLSceneElement>& b) {
        return a->getSortKey() < b->getSortKey();
    };
    // Checking takes a single pass, and the sort is skipped when no element has overtaken another.
    if (!std::is_sorted(elements_.begin(), elements_.end(), isBehind))
        std::stable_sort(elements_.begin(), elements_.end(), isBehind);
}

// The map, the started state and the click callback are left at their defaults.
engine::Ref<engine::Object> VLSceneElement::copyWithZone(engine::CopyZone* zone) {
    auto* copy = engine::objectIn<VLSceneElement>(zone);
    if (!copy) return nullptr;
    copy->position_ = position_;
    copy->frameRect_ = frameRect_;
    copy->flag_ = flag_;
    copy->visible_ = visible_;
    // Named with the base class, so that a subclass's override of the setter does not run on the
    // half-filled copy.
    copy->VLSortObject::setSortKey(getSortKey());
    copy->VLSortObject::setTag(getTag());
    return copy;
}

void VLSceneElement::setPosition(engine::Point position) {
    // Uses the old position, so it must come before the assignment. Moving from (10, 20) to (15,
    // 50) shifts the rectangle by (5, 30).
    frameRect_.origin += position - position_;
    position_ = position;
    // The fraction is dropped: 12.2 and 12.9 share the key 12 and keep their order.
    setSortKey(static_cast<int>(position.y));
}

void VLSceneElement::setPosition(int x, int y) {
    setPosition(engine::Point{static_cast<float>(x), static_cast<float>(y)});
}

engine::Rect VLSceneElement::getFrameRectInPixels() const {
    return getFrameRect() * engine::director()->contentScaleFactor();
}

void VLSceneElement::cleanup() {
    started_ = false;
    engine::director()->scheduler().unscheduleAll(this);
}

}  // namespace VLEngine
