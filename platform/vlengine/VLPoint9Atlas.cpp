/*
 * Draws a picture as a grid of up to nine quads. initWithFile() reads the widths of the edges and
 * loads the texture; pieces() cuts one axis into edge, middle and edge; draw() combines the cuts
 * of both axes. Sizes are in pixels, and a transform turns them into points.
 */
#include "vlengine/VLPoint9Atlas.h"

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/TextureCache.h"

#include <algorithm>
#include <array>
#include <fstream>

namespace VLEngine {

namespace {

// A piece along one axis: where it is drawn, and its part of the picture in fractions.
struct Piece {
    float from;
    float to;
    float uvFrom;
    float uvTo;
};

// Two edges that keep their size, unless there is not room for both, and what stretches between them.
std::array<Piece, 3> pieces(float length, float pictureLength, float firstEdge, float lastEdge) {
    // With edges of 10 and 10 in a picture of 30, a length of 100 gives the cuts 10 and 90, at the
    // fractions 1/3 and 2/3. A length of 10 halves the room: both cuts fall on 5 and the middle is
    // empty. The lower bound of 1 avoids a division by zero when there are no edges.
    const float room = std::min(1.0F, length / std::max(firstEdge + lastEdge, 1.0F));
    const float first = firstEdge * room;
    const float last = length - lastEdge * room;
    const float uvFirst = firstEdge / pictureLength;
    const float uvLast = 1 - lastEdge / pictureLength;
    return {{{0, first, 0, uvFirst}, {first, last, uvFirst, uvLast}, {last, length, uvLast, 1}}};
}

}  // namespace

bool VLPoint9Atlas::initWithFile(const char* picture, const char* description) {
    if (!description) return false;
    std::ifstream file(description);
    file >> insets_.left >> insets_.right >> insets_.top >> insets_.bottom;
    texture_ = engine::director()->textures().addImage(picture);
    // The stream tests false if one of the four numbers could not be read.
    return file && texture_;
}

void VLPoint9Atlas::draw() const {
    if (!texture_ || size_.width <= 0 || size_.height <= 0) return;
    engine::Renderer& renderer = engine::director()->renderer();
    const float pointsPerPixel = 1 / engine::director()->contentScaleFactor();
    const engine::TransformScope place(renderer, engine::Transform::scaling(pointsPerPixel, pointsPerPixel) *
                                                     engine::Transform::translation(topLeft_));

    const engine::Size picture = texture_->pixelSize();
    const engine::Color color = engine::pictureTint(color_);
    for (const Piece& y : pieces(size_.height, picture.height, insets_.top, insets_.bottom)) {
        for (const Piece& x : pieces(size_.width, picture.width, insets_.left, insets_.right)) {
            if (x.from >= x.to || y.from >= y.to) continue;
            // The pieces run down from the top while y points up, so the quad's lower side is at
            // -y.to.
            renderer.drawQuad(texture_, {x.from, -y.to, x.to - x.from, y.to - y.from},
                              {x.uvFrom, y.uvFrom, x.uvTo - x.uvFrom, y.uvTo - y.uvFrom}, color);
        }
    }
}

}  // namespace VLEngine
