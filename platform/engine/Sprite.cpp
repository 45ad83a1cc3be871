/*
 * Keeps a rectangle of a texture's pixels and turns it into the node's size in points and the
 * fractions the renderer wants. Changes of texture, rectangle or flip go through updateUvRect(),
 * so draw() finds ready values.
 */
#include "engine/Sprite.h"

#include "engine/Director.h"
#include "engine/TextureCache.h"

namespace engine {

Sprite* Sprite::spriteWithTexture(Texture* texture) {
    return make<Sprite>(&Sprite::initWithTexture, texture);
}

Sprite* Sprite::spriteWithFile(const char* fullPath) {
    return spriteWithTexture(director()->textures().addImage(fullPath));
}

bool Sprite::initWithTexture(Texture* texture) {
    if (!texture) return false;
    texture_ = texture;
    setAnchorPoint({0.5F, 0.5F});
    // Needs texture_ to be set already, else updateUvRect() would return without working out the
    // fractions.
    setTextureRect({{}, texture->pixelSize()});
    return true;
}

void Sprite::setTexture(Texture* texture) {
    // The pixel rectangle and the node's size stay as they were.
    texture_ = texture;
    updateUvRect();
}

void Sprite::setTextureRect(const Rect& pixels) {
    textureRect_ = pixels;
    setContentSize(pixels.size * (1 / director()->contentScaleFactor()));
    updateUvRect();
}

void Sprite::setFlipX(bool flip) {
    flipX_ = flip;
    updateUvRect();
}

void Sprite::setFlipY(bool flip) {
    flipY_ = flip;
    updateUvRect();
}

void Sprite::updateUvRect() {
    if (!texture_) return;
    const Size picture = texture_->pixelSize();
    Rect uv(textureRect_.left() / picture.width, textureRect_.bottom() / picture.height,
            textureRect_.size.width / picture.width, textureRect_.size.height / picture.height);
    // A flip starts at the far edge and runs backwards: 0.25 with width 0.5 becomes 0.75 with
    // width -0.5.
    if (flipX_) uv = {uv.right(), uv.bottom(), -uv.size.width, uv.size.height};
    if (flipY_) uv = {uv.left(), uv.top(), uv.size.width, -uv.size.height};
    uvRect_ = uv;
}

void Sprite::draw() {
    if (!texture_) return;
    director()->renderer().drawQuad(texture_, {{}, storedContentSize()}, uvRect_, color_, blend_);
}

}  // namespace engine
