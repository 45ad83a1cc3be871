/*
 * Computes with points, upright rectangles, colours and affine transforms, and returns new values
 * without changing its operands. New rectangles are built from their lowest and highest corners,
 * found with min and max. Transforms are chained with operator* and undone by inverse().
 */
#include "engine/Geometry.h"

#include <cmath>

namespace engine {

float distance(Point a, Point b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

Rect Rect::intersection(const Rect& other) const {
    // Without this, rectangles that lie apart would give a negative size. Spans of 0 to 10 and 6
    // to 20 give 6 to 10.
    if (!intersects(other)) return {};
    const Point low{std::max(left(), other.left()), std::max(bottom(), other.bottom())};
    const Point high{std::min(right(), other.right()), std::min(top(), other.top())};
    return {low, {high.x - low.x, high.y - low.y}};
}

Rect Rect::between(Point corner, Point oppositeCorner) {
    const Point low{std::min(corner.x, oppositeCorner.x), std::min(corner.y, oppositeCorner.y)};
    const Point high{std::max(corner.x, oppositeCorner.x), std::max(corner.y, oppositeCorner.y)};
    return {low, {high.x - low.x, high.y - low.y}};
}

Rect Rect::united(const Rect& other) const {
    // An empty rectangle still has an origin, which would stretch the result: Rect{} would pull it
    // to (0, 0).
    if (isEmpty()) return other;
    if (other.isEmpty()) return *this;
    return between({std::min(left(), other.left()), std::min(bottom(), other.bottom())},
                   {std::max(right(), other.right()), std::max(top(), other.top())});
}

Color pictureTint(Color color) {
    if (color.a == 0) return {0, 0, 0, 0};
    const auto undoFade = [&](int channel) {
        // (128, 128, 128, 128) gives 128 * 255 / 128 = 255 per channel, and (255, 255, 255, 128)
        // gives 508, cut to 255. Both become white with alpha 128.
        return static_cast<std::uint8_t>(std::min(255, channel * 255 / color.a));
    };
    return {undoFade(color.r), undoFade(color.g), undoFade(color.b), color.a};
}

Rect Transform::apply(const Rect& rect) const {
    const Point corners[] = {apply(rect.origin), apply(Point{rect.right(), rect.bottom()}),
                             apply(Point{rect.left(), rect.top()}), apply(Point{rect.right(), rect.top()})};
    Point low = corners[0];
    Point high = corners[0];
    for (const Point corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low, {high.x - low.x, high.y - low.y}};
}

// scaling(2, 2) * translation({3, 0}) takes x = 1 to 4 and then to 8; the other order would give
// 5.
Transform Transform::operator*(const Transform& inner) const {
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
}

Transform Transform::inverse() const {
    const float determinant = a * d - b * c;
    // Also keeps the division below from dividing by 0. Scaling by 2 and then moving by (6, 0) has
    // determinant 4; its inverse scales by 0.5 and moves by -3.
    if (determinant == 0) return {};
    const float factor = 1 / determinant;
    return {d * factor,
            -b * factor,
            -c * factor,
            a * factor,
            (c * ty - d * tx) * factor,
            (b * tx - a * ty) * factor};
}

}  // namespace engine
