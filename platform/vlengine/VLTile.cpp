/*
 * Draws one tile, showing either a text or a texture; setting one clears the other. draw() takes
 * the source rectangle, sets up a transform for place, scale and mirroring, and draws in pixels.
 * Where the source reaches beyond a texture, stretches() fills the rest with the picture's border.
 */
#include "vlengine/VLTile.h"

#include "engine/Director.h"
#include "engine/Renderer.h"

#include <algorithm>
#include <array>

namespace VLEngine {

namespace {

using engine::Rect;
using engine::Transform;

// A stretch of the source rectangle along one axis, and the pixels of the picture that fill it.
struct Stretch {
    float from;
    float to;
    float pictureFrom;
    float pictureTo;

    bool isEmpty() const { return from >= to; }
};

// The part inside the picture, and before and after it the outermost half pixels drawn out: a whole one would
// be smoothed with its neighbour.
std::array<Stretch, 3> stretches(float from, float to, float length) {
    // For -2 to 12 in a picture of 10, the cuts are 0 and 10: two pixels of border, the picture,
    // two pixels of border. For 12 to 15 both cuts are 12, and only the last stretch is left.
    // Needs from <= to, which draw() ensures by leaving early on an empty source.
    const float low = std::clamp(0.0F, from, to);
    const float high = std::clamp(length, from, to);
    return {{{from, low, 0, 0.5F}, {low, high, low, high}, {high, to, length - 0.5F, length}}};
}

Transform mirror(VLTileTransform code, engine::Size size) {
    const bool horizontal = code == VLTileTransform::FlipHorizontal || code == VLTileTransform::FlipBoth;
    const bool vertical = code == VLTileTransform::FlipVertical || code == VLTileTransform::FlipBoth;
    // Flipping alone would throw the tile to the other side of its origin, so it is moved back by
    // its size. At a width of 32, x = 0 lands on 32 and 32 on 0; vertically the tile spans -height
    // to 0, hence the minus.
    return Transform::translation({horizontal ? size.width : 0, vertical ? -size.height : 0}) *
           Transform::scaling(horizontal ? -1.0F : 1.0F, vertical ? -1.0F : 1.0F);
}

void drawPicture(engine::Renderer& renderer, engine::Texture* texture, const Rect& source,
                 engine::Color color) {
    const engine::Size picture = texture->pixelSize();
    for (const Stretch& y : stretches(source.bottom(), source.top(), picture.height)) {
        for (const Stretch& x : stretches(source.left(), source.right(), picture.width)) {
            if (x.isEmpty() || y.isEmpty()) continue;
            // Source y runs down and the drawing space's y runs up, so the place is negated: 0 to
            // 10 of a source that begins at 0 lies at -10 to 0.
            const Rect place(x.from - source.left(), source.bottom() - y.to, x.to - x.from, y.to - y.from);
            const Rect uv(x.pictureFrom / picture.width, y.pictureFrom / picture.height,
                          (x.pictureTo - x.pictureFrom) / picture.width,
                          (y.pictureTo - y.pictureFrom) / picture.height);
            renderer.drawQuad(texture, place, uv, color);
        }
    }
}

}  // namespace

engine::Size VLTile::pictureSize() const {
    if (text_) return text_->pixelSize();
    return texture_ ? texture_->pixelSize() : engine::Size{};
}

Rect VLTile::getSourceRect() const {
    // Without a source rectangle of its own the tile shows the whole picture, at the size it has
    // now.
    return source_.value_or(Rect{{}, pictureSize()});
}

void VLTile::setTexture(engine::Texture* texture) {
    texture_ = texture;
    text_ = nullptr;
}

void VLTile::setText(engine::Text* text) {
    text_ = text;
    texture_ = nullptr;
}

void VLTile::draw() const {
    const Rect source = getSourceRect();
    if (source.isEmpty()) return;

    // From here on in pixels, with the tile's top left as origin.
    engine::Renderer& renderer = engine::director()->renderer();
    const float pointsPerPixel = 1 / engine::director()->contentScaleFactor();
    // The position counts down from the viewport's top: y = 20 in a height of 320 is placed at
    // 300. Mirroring stands last in the product, next to the tile's own unscaled pixels, so it can
    // use the source's size.
    const engine::TransformScope place(
        renderer, Transform::scaling(pointsPerPixel, pointsPerPixel) *
                      Transform::translation({position_.x, viewport_.height - position_.y}) *
                      Transform::scaling(scale_.x, scale_.y) * mirror(transform_, source.size));
    if (text_) text_->draw(renderer, {}, source, color_);
    if (texture_) drawPicture(renderer, texture_, source, engine::pictureTint(color_));
}

}  // namespace VLEngine
