/*
 * Passes the place of the first touch that ends to the script, cut to whole numbers in the node's
 * own coordinates.
 */
#include "UI/VLWindowPoint.h"

bool VLWindowPoint::init() {
    if (!VLNode::init()) return false;
    setIsTouchEnabled(true);
    return true;
}

void VLWindowPoint::touchesEnded(engine::TouchSet& touches) {
    const engine::Touch* touch = touches.first();
    if (!touch) return;
    const engine::Point place = touch->locationIn(*this);
    touched_(getTag(), static_cast<int>(place.x), static_cast<int>(place.y));
}
