#pragma once

#include "engine/Texture.h"

#include <map>
#include <string>

namespace engine {

// Shares textures by their full path.
class TextureCache {
public:
    // Null when there is no such image, or no path.
    Texture* addImage(const char* fullPath);
    // The same for an image that may never be drawn: only then is it decoded.
    Texture* addUndecodedImage(const char* fullPath);
    // Adds an image that a worker has decoded.
    Texture* addDecodedImage(const char* fullPath, Image image);
    Texture* find(const char* fullPath);

    // Forgets all of them, so that an image whose file has changed is read anew. Whoever holds one keeps it.
    void removeAll() { textures_.clear(); }
    // After the graphics card lost its memory: every texture is made anew when it is next drawn.
    void reloadAll();
    // Forgets textures that nobody else holds. Those that were needed last stay, up to this many bytes.
    void removeUnused(std::size_t bytesToKeep = 0);
    // The memory that its pixels take.
    static std::size_t bytesOf(const Texture& texture);

private:
    struct Entry {
        Ref<Texture> texture;
        std::uint64_t lastNeeded;
    };
    Texture* add(const char* fullPath, Texture* texture);

    std::map<std::string, Entry, std::less<>> textures_;
    std::uint64_t clock_ = 0;  // counts the requests
};

}  // namespace engine
