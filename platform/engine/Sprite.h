#pragma once

#include "engine/Node.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"

namespace engine {

// A texture with what is needed to draw it. Also used as a plain record by nodes that draw it their own way.
class Sprite : public Node {
public:
    // Null without a texture.
    static Sprite* spriteWithTexture(Texture* texture);
    static Sprite* spriteWithFile(const char* fullPath);

    bool initWithTexture(Texture* texture);

    Texture* getTexture() const { return texture_; }
    void setTexture(Texture* texture);
    // Pixels of the texture, from its top left.
    void setTextureRect(const Rect& pixels);
    // Fractions of the texture, flips applied.
    const Rect& uvRect() const { return uvRect_; }

    void setColor(Color color) { color_ = {color.r, color.g, color.b, color_.a}; }
    Color getColor() const { return color_; }
    void setOpacity(std::uint8_t opacity) { color_.a = opacity; }
    std::uint8_t getOpacity() const { return color_.a; }
    void setFlipX(bool flip);
    void setFlipY(bool flip);
    void setBlendMode(BlendMode blend) { blend_ = blend; }
    BlendMode getBlendMode() const { return blend_; }

    void draw() override;

private:
    void updateUvRect();

    Ref<Texture> texture_;
    Rect textureRect_;
    Rect uvRect_;
    Color color_ = kWhite;
    bool flipX_ = false;
    bool flipY_ = false;
    BlendMode blend_ = BlendMode::Alpha;
};

}  // namespace engine
