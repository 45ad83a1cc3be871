#pragma once

#include "engine/Edges.h"

#include <SDL.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <utility>
#include <vector>

namespace engine {

// The triangles of one draw call, three vertices each. There are no indices: SDL would check each one, and
// then copy the vertices into this very order.
class Triangles {
public:
    // The software renderer makes room for all of a rectangle, seen or not, and loses count of the pixels in
    // a large triangle. Pixels a side.
    static constexpr float kLargestRectangle = 4096;
    static constexpr float kLargestTriangle = 256;

    void add(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c);
    // For the software renderer: cuts a triangle that has a side of more than maxSide pixels into small ones,
    // and adds those that reach the clip.
    void addInPieces(const SDL_Vertex& a, const SDL_Vertex& b, const SDL_Vertex& c, float maxSide,
                     const SDL_Rect& clip);

    // Adds two triangles.
    void addQuad(Edges place, Edges uv, Color color) {
        const std::size_t first = append(kQuadVertices);
        SDL_FPoint* positions = &positions_[first];
        SDL_FPoint* uvs = &uvs_[first];
        std::fill_n(&colors_[first], kQuadVertices, std::bit_cast<std::uint32_t>(color));
        writeCorners(place, positions);
        writeCorners(uv, uvs);
    }

    bool isEmpty() const { return count_ == 0; }
    void draw(SDL_Renderer* renderer, SDL_Texture* texture) const;
    void clear() { count_ = 0; }

private:
    static constexpr std::size_t kQuadVertices = 6;

    // Writes two corners at a time: top left and top right, bottom right and top left, bottom right and
    // bottom left.
    static void writeCorners(Edges edges, SDL_FPoint* corners) {
        const auto write = [&](int first, Edges pair) { std::memcpy(corners + first, &pair, sizeof pair); };
        write(0, Edges{edges[kLeft], edges[kTop], edges[kRight], edges[kTop]});
        write(2, Edges{edges[kRight], edges[kBottom], edges[kLeft], edges[kTop]});
        write(4, Edges{edges[kRight], edges[kBottom], edges[kLeft], edges[kBottom]});
    }

    // Returns the index of the first new vertex. The lists never shrink, so that nothing is cleared before it
    // is written.
    std::size_t append(std::size_t count) {
        if (count_ + count > capacity_) grow();
        return std::exchange(count_, count_ + count);
    }
    void grow();

    std::vector<SDL_FPoint> positions_;
    std::vector<std::uint32_t> colors_;  // the bytes of an SDL_Color, which copy quicker as one number
    std::vector<SDL_FPoint> uvs_;
    std::size_t count_ = 0;
    std::size_t capacity_ = 0;
};

}  // namespace engine
