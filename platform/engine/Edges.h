#pragma once

#include "engine/Geometry.h"

#include <array>
#include <bit>

namespace engine {

// The edges of an upright quad, on the surface or on a texture. The compiler computes all four with one
// instruction, and the operators work on each of them; a plain number stands for four of its kind.
using Edges [[gnu::vector_size(4 * sizeof(float))]] = float;
enum Edge { kLeft, kTop, kRight, kBottom };

// The first value for the left and right edge, and the second for the other two.
inline Edges alongAxes(float x, float y) {
    return Edges{x, y, x, y};
}

// For a rectangle whose y goes down, as on the surface and on a texture.
inline Edges edgesOf(const Rect& rect) {
    using Corner [[gnu::vector_size(2 * sizeof(float))]] = float;
    const Corner near{rect.origin.x, rect.origin.y};
    const Corner far = near + Corner{rect.size.width, rect.size.height};
    return __builtin_shufflevector(near, far, 0, 1, 2, 3);
}

inline Edges flippedX(Edges edges) {
    return Edges{edges[kRight], edges[kTop], edges[kLeft], edges[kBottom]};
}

inline Edges flippedY(Edges edges) {
    return Edges{edges[kLeft], edges[kBottom], edges[kRight], edges[kTop]};
}

// Whether the quad has no width or no height.
inline bool isFlat(Edges edges) {
    const auto meetsOpposite = edges == flippedX(flippedY(edges));
    return std::bit_cast<std::array<std::uint64_t, 2>>(meetsOpposite).front() != 0;  // left and top at once
}

// What is not a number becomes the lower bound.
inline Edges clamped(Edges edges, Edges low, Edges high) {
    const Edges raised = edges > low ? edges : low;
    return raised < high ? raised : high;
}

}  // namespace engine
