/*
 * Makes a texture from a blank image of one by one pixel and hands the same singleton to whoever
 * asks.
 */
#include "vlengine/VLTexture2D.h"

#include "engine/Singleton.h"

namespace VLEngine {

namespace {

class EmptyTexture : public engine::Texture,
                     public engine::Singleton<EmptyTexture, engine::SingletonGroup::Library> {
public:
    EmptyTexture() { initWithImage(engine::Image::blank(1, 1)); }
};

}  // namespace

engine::Texture* VLTexture2D::emptyTexture() {
    return EmptyTexture::getSingleton();
}

}  // namespace VLEngine
