#pragma once

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Text.h"
#include "engine/Texture.h"

#include <optional>

namespace VLEngine {

enum class VLTileTransform { None = 0, FlipVertical = 1, FlipHorizontal = 2, FlipBoth = 3 };

// A textured rectangle, or a text, in a viewport. Everything is in pixels: the position is the tile's
// top-left corner, measured from the viewport's top-left corner, y down; the drawn size is the source
// rectangle's.
class VLTile {
public:
    VLTile() = default;
    explicit VLTile(engine::Texture* texture) { setTexture(texture); }

    // Shows the whole texture until a source rectangle is set.
    void setTexture(engine::Texture* texture);
    engine::Texture* getTexture() const { return texture_; }
    // Shows a text in place of a texture.
    void setText(engine::Text* text);
    engine::Text* getText() const { return text_; }
    // The picture's or the text's size.
    engine::Size pictureSize() const;

    // Beyond the picture, the edge's pixels are repeated.
    void setSourceRect(const engine::Rect& pixels) { source_ = pixels; }
    engine::Rect getSourceRect() const;
    void setPosition(engine::Point pixels) { position_ = pixels; }
    engine::Point getPosition() const { return position_; }
    void setViewportSize(engine::Size pixels) { viewport_ = pixels; }
    void setColor(engine::Color color) { color_ = color; }
    engine::Color getColor() const { return color_; }
    void setTransform(VLTileTransform transform) { transform_ = transform; }
    VLTileTransform getTransform() const { return transform_; }
    // Stretches the drawn rectangle; the source stays.
    void setScale(engine::Point scale) { scale_ = scale; }

    void draw() const;

private:
    engine::Ref<engine::Texture> texture_;
    engine::Ref<engine::Text> text_;
    std::optional<engine::Rect> source_;
    engine::Point position_;
    engine::Size viewport_;
    engine::Color color_ = engine::kWhite;
    engine::Point scale_{1, 1};
    VLTileTransform transform_ = VLTileTransform::None;
};

}  // namespace VLEngine
