#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

struct Point {
    float x = 0;
    float y = 0;

    friend bool operator==(const Point&, const Point&) = default;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, float factor) { return {a.x * factor, a.y * factor}; }
    Point& operator+=(Point other) { return *this = *this + other; }
};

float distance(Point a, Point b);

struct Size {
    float width = 0;
    float height = 0;

    Point middle() const { return {width / 2, height / 2}; }

    friend bool operator==(const Size&, const Size&) = default;
    friend Size operator*(Size size, float factor) { return {size.width * factor, size.height * factor}; }
};

// The origin is the corner with the smallest x and y; the far edges do not belong to the rectangle.
struct Rect {
    Point origin;
    Size size;

    Rect() = default;
    Rect(Point rectOrigin, Size rectSize) : origin(rectOrigin), size(rectSize) {}
    Rect(float x, float y, float width, float height) : origin{x, y}, size{width, height} {}

    static Rect between(Point corner, Point oppositeCorner);

    float left() const { return origin.x; }
    float right() const { return origin.x + size.width; }
    float bottom() const { return origin.y; }
    float top() const { return origin.y + size.height; }
    bool isEmpty() const { return size.width <= 0 || size.height <= 0; }

    bool contains(Point point) const {
        return point.x >= left() && point.x < right() && point.y >= bottom() && point.y < top();
    }
    // Rectangles that only share an edge do not intersect.
    bool intersects(const Rect& other) const {
        return left() < other.right() && other.left() < right() && bottom() < other.top() &&
               other.bottom() < top();
    }
    // Empty when they do not intersect.
    Rect intersection(const Rect& other) const;
    // The smallest one around both; an empty one adds nothing.
    Rect united(const Rect& other) const;

    friend bool operator==(const Rect&, const Rect&) = default;
    friend Rect operator*(const Rect& rect, float factor) {
        return {rect.origin * factor, rect.size * factor};
    }
};

struct Color {
    std::uint8_t r = 0;
    std::uint8_t g = 0;
    std::uint8_t b = 0;
    std::uint8_t a = 255;

    friend bool operator==(const Color&, const Color&) = default;
};

inline constexpr Color kWhite{255, 255, 255, 255};

// Pictures are given colours both as a premultiplied fade, (o, o, o, o), and as (255, 255, 255, a).
// This form draws both as a fade of the same strength.
Color pictureTint(Color color);

// x' = a x + c y + tx, y' = b x + d y + ty
struct Transform {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    static Transform translation(Point offset) { return {1, 0, 0, 1, offset.x, offset.y}; }
    static Transform scaling(float x, float y) { return {x, 0, 0, y, 0, 0}; }

    Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // The smallest upright rectangle around the transformed one.
    Rect apply(const Rect& rect) const;
    // First inner, then this one.
    Transform operator*(const Transform& inner) const;
    // The identity for a transform that cannot be undone (a scale of 0).
    Transform inverse() const;
};

}  // namespace engine
