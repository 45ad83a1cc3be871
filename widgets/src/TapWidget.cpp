/*
 * Follows one finger from press to release and calls onTap() if it ends on the widget and the
 * widget has stayed within its slack. The press stores the finger and the widget's place in the
 * world; later events compare against that place.
 */
#include "TapWidget.h"

#include <cmath>

namespace VLEngine {

bool TapWidget::isTappedBy(const engine::Touch& finger) const {
    return engine::Rect({}, storedContentSize()).contains(finger.locationIn(*this));
}

bool TapWidget::wasMoved() const {
    const engine::Point way = toWorld({}) - placeAtPress_;
    return std::abs(way.x) > slack_ || std::abs(way.y) > slack_;
}

void TapWidget::touchesBegan(engine::TouchSet& touches) {
    engine::Touch* touch = touches.first();
    if (finger_ || !touch || !isShown() || isClipped(touch->locationInWorld()) || !isTappedBy(*touch)) return;
    finger_ = touch;
    placeAtPress_ = toWorld({});
}

void TapWidget::touchesMoved(engine::TouchSet& touches) {
    // Forgetting the finger makes this final: a widget that slides back into place still gets no
    // tap.
    if (wasMoved()) finger_ = nullptr;
}

void TapWidget::touchesEnded(engine::TouchSet& touches) {
    // An empty set says that a widget above has taken the finger.
    if (!touches.isEmpty() && !touches.contains(finger_.get())) return;
    const engine::Ref<engine::Touch> finger = std::exchange(finger_, nullptr).get();
    if (touches.isEmpty() || wasMoved() || !isTappedBy(*finger)) return;
    onTap();
    // Marks the finger as taken, for widgets that get the same set afterwards.
    touches.clear();
}

}  // namespace VLEngine
