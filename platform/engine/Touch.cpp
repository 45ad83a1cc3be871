/*
 * Converts a touch's place from the view to the world and to a node when asked, so the answer
 * follows the latest moveTo(), and searches a set for single touches.
 */
#include "engine/Touch.h"

#include "engine/Director.h"
#include "engine/Node.h"

#include <algorithm>

namespace engine {

Point Touch::locationInWorld() const {
    return director()->viewToWorld(location_);
}

Point Touch::locationIn(const Node& node) const {
    return node.toNode(locationInWorld());
}

bool TouchSet::contains(const Touch* touch) const {
    return std::any_of(begin(), end(), [&](const Ref<Touch>& held) { return held == touch; });
}

void TouchSet::remove(const Touch* touch) {
    std::erase_if(touches_, [&](const Ref<Touch>& held) { return held == touch; });
}

}  // namespace engine
