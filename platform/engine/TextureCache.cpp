/*
 * Maps full paths to shared textures. Each add method first asks find() and loads only what is
 * unknown, and add() stores the result. A counter that rises with each hit and each new entry
 * serves as the clock by which removeUnused() tells old textures from recent ones.
 */
#include "engine/TextureCache.h"

#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/View.h"

#include <algorithm>
#include <vector>

namespace engine {

Texture* TextureCache::find(const char* fullPath) {
    const auto found = textures_.find(std::string_view(fullPath ? fullPath : ""));
    if (found == textures_.end()) return nullptr;
    found->second.lastNeeded = ++clock_;
    return found->second.texture;
}

Texture* TextureCache::addImage(const char* fullPath) {
    if (Texture* known = find(fullPath)) return known;
    return add(fullPath, make<Texture>(&Texture::initWithFile, fullPath));
}

Texture* TextureCache::addUndecodedImage(const char* fullPath) {
    if (Texture* known = find(fullPath)) return known;
    return add(fullPath, make<Texture>(&Texture::initWithUndecodedFile, fullPath));
}

Texture* TextureCache::addDecodedImage(const char* fullPath, Image image) {
    if (Texture* known = find(fullPath)) return known;
    return add(fullPath, make<Texture>(&Texture::initWithFileImage, fullPath, std::move(image)));
}

Texture* TextureCache::add(const char* fullPath, Texture* texture) {
    // A failed load isn't stored, so the next request tries the file again.
    if (texture) textures_.emplace(fullPath, Entry{texture, ++clock_});
    return texture;
}

void TextureCache::reloadAll() {
    // Also those that stand in no cache, such as the glyphs.
    if (View* view = director()->view()) view->renderer().forgetTextures();
}

void TextureCache::removeUnused(std::size_t bytesToKeep) {
    std::vector<decltype(textures_)::iterator> unused;
    for (auto entry = textures_.begin(); entry != textures_.end(); ++entry) {
        // A count of 1 is the cache's own reference.
        if (entry->second.texture->retainCount() == 1)
            unused.push_back(entry);
        else
            entry->second.lastNeeded = clock_;
    }
    std::ranges::sort(unused, std::greater(), [](auto entry) { return entry->second.lastNeeded; });
    std::size_t bytes = 0;
    for (const auto entry : unused) {
        // Newest first, dropped ones are summed too: with 100 bytes to keep, sizes 60, 50 and 30
        // add up to 60, 110 and 140, so only the first stays.
        bytes += bytesOf(*entry->second.texture);
        if (bytes > bytesToKeep) textures_.erase(entry);
    }
}

std::size_t TextureCache::bytesOf(const Texture& texture) {
    constexpr std::size_t kBytesPerPixel = 4;
    return static_cast<std::size_t>(texture.pixelSize().width * texture.pixelSize().height) * kBytesPerPixel;
}

}  // namespace engine
