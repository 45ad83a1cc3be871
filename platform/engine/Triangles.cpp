/*
 * Gathers the vertices of one draw call in three parallel lists and hands them to SDL together.
 * Large triangles are halved again and again, and their pieces end in the same lists as whole
 * ones. Only the first count_ entries are current, so the lists' own size says nothing about what
 * will be drawn.
 */
#include "engine/Triangles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

namespace engine {

namespace {

// A triangle without a place, as when somebody divided by 0, isn't seen either.
bool isSeen(const std::array<SDL_FPoint, 3>& corners, const SDL_Rect& clip) {
    const auto reaches = [&](auto isInside) { return std::ranges::any_of(corners, isInside); };
    // One sum tests both coordinates, since infinity and NaN survive the addition. The rest
    // compares the bounding box with the clip, so a triangle that merely touches an edge is out.
    return std::ranges::all_of(corners,
                               [](SDL_FPoint corner) { return std::isfinite(corner.x + corner.y); }) &&
           reaches([&](SDL_FPoint corner) { return corner.x > clip.x; }) &&
           reaches([&](SDL_FPoint corner) { return corner.x < clip.x + clip.w; }) &&
           reaches([&](SDL_FPoint corner) { return corner.y > clip.y; }) &&
           reaches([&](SDL_FPoint corner) { return corner.y < clip.y + clip.h; });
}

// The larger of the two distances, not the length: 300 across and 400 down count as 400.
float sideBetween(const SDL_Vertex& a, const SDL_Vertex& b) {
    return std::max(std::abs(a.position.x - b.position.x), std::abs(a.position.y - b.position.y));
}

SDL_Vertex middleOf(const SDL_Vertex& a, const SDL_Vertex& b) {
    using std::midpoint;
    // midpoint() rounds whole numbers towards its first argument, so color channels of 0 and 255
    // give 127, but 255 and 0 give 128.
    return {{midpoint(a.position.x, b.position.x), midpoint(a.position.y, b.position.y)},
            {midpoint(a.color.r, b.color.r), midpoint(a.color.g, b.color.g), midpoint(a.color.b, b.color.b),
             midpoint(a.color.a, b.color.a)},
            {midpoint(a.tex_coord.x, b.tex_coord.x), midpoint(a.tex_coord.y, b.tex_coord.y)}};
}

}  // namespace

void Triangles::add(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c) {
    for (const SDL_Vertex* vertex : {&a, &b, &c}) {
        const std::size_t index = append(1);
        positions_[index] = vertex->position;
        colors_[index] = std::bit_cast<std::uint32_t>(vertex->color);
        uvs_[index] = vertex->tex_coord;
    }
}

void Triangles::addInPieces(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c, float maxSide,
                            const SDL_Rect& clip) {
    if (!isSeen({a.position, b.position, c.position}, clip)) return;
    const float longest = std::max({sideBetween(a, b), sideBetween(b, c), sideBetween(c, a)});
    if (longest <= maxSide) return add(a, b, c);

    const auto halve = [&](const SDL_Vertex& from, const SDL_Vertex& to, const SDL_Vertex& opposite) {
        const SDL_Vertex middle = middleOf(from, to);
        // Pieces are held to kLargestTriangle, not to maxSide: with a maxSide of 4096, a side of
        // 4000 stays whole, but one of 5000 is halved five times, to 156.25.
        addInPieces(from, middle, opposite, kLargestTriangle, clip);
        addInPieces(middle, to, opposite, kLargestTriangle, clip);
    };
    if (longest == sideBetween(b, c)) return halve(b, c, a);
    if (longest == sideBetween(c, a)) return halve(c, a, b);
    halve(a, b, c);
}

void Triangles::draw(SDL_Renderer* renderer, SDL_Texture* texture) const {
    // Something must have been added before, since front() needs an element. Without indices SDL
    // takes the vertices in threes.
    SDL_RenderGeometryRaw(renderer, texture, &positions_.front().x, sizeof(SDL_FPoint),
                          reinterpret_cast<const SDL_Color*>(colors_.data()), sizeof(SDL_Color),
                          &uvs_.front().x, sizeof(SDL_FPoint), static_cast<int>(count_), nullptr, 0, 0);
}

void Triangles::grow() {
    // Leaves room for a whole quad, the most that append() is asked for at once. Full lists grow
    // from 0 to 6, 18 and 42.
    capacity_ = 2 * count_ + kQuadVertices;
    positions_.resize(capacity_);
    colors_.resize(capacity_);
    uvs_.resize(capacity_);
}

}  // namespace engine
