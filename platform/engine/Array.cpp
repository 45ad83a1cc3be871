/*
 * Changes the list before the references it gives up are dropped, so an object that ends during a
 * removal finds its entry already gone.
 */
#include "engine/Array.h"

#include <algorithm>

namespace engine {

int Array::indexOf(const Object* object) const {
    const auto found = std::find_if(items_.begin(), items_.end(),
                                    [&](const Ref<Object>& item) { return item.get() == object; });
    return found == items_.end() ? kNotFound : static_cast<int>(found - items_.begin());
}

// With 3 entries, index -1 inserts at the front and 9 at the end.
void Array::insertAt(int index, Object* object) {
    items_.insert(items_.begin() + std::clamp(index, 0, count()), Ref<Object>(object));
}

// kNotFound is -1 and stops here, so remove() of an absent object changes nothing.
void Array::removeAt(int index) {
    if (index < 0 || index >= count()) return;
    // The object may end here, and its destructor may ask for this array.
    const Ref<Object> removed = items_[static_cast<std::size_t>(index)];
    items_.erase(items_.begin() + index);
}

void Array::removeAll() {
    const auto removed = std::exchange(items_, {});
}

}  // namespace engine
