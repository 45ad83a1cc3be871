#include "engine/TextureCache.h"

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/View.h"

namespace engine {

Texture* TextureCache::find(const char* fullPath) const {
    const auto found = textures_.find(std::string_view(fullPath ? fullPath : ""));
    return found == textures_.end() ? nullptr : found->second.get();
}

Texture* TextureCache::addImage(const char* fullPath) {
    if (Texture* known = find(fullPath)) return known;
    Texture* texture = make<Texture>(&Texture::initWithFile, fullPath);
    if (texture) textures_.emplace(fullPath, texture);
    return texture;
}

Texture* TextureCache::addDecodedImage(const char* fullPath, Image image) {
    if (Texture* known = find(fullPath)) return known;
    Texture* texture = make<Texture>(&Texture::initWithFileImage, fullPath, std::move(image));
    if (texture) textures_.emplace(fullPath, texture);
    return texture;
}

void TextureCache::reloadAll() {
    // Also those that stand in no cache, such as the glyphs.
    if (View* view = director()->view()) view->renderer().forgetTextures();
}

void TextureCache::removeUnused() {
    std::erase_if(textures_, [](const auto& entry) { return entry.second->retainCount() == 1; });
}

}  // namespace engine
