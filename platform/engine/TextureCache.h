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
    // Adds an image that a worker has decoded.
    Texture* addDecodedImage(const char* fullPath, Image image);
    Texture* find(const char* fullPath) const;

    // After the graphics card lost its memory: every texture is made anew when it is next drawn.
    void reloadAll();
    // Forgets textures that nobody else holds.
    void removeUnused();

private:
    std::map<std::string, Ref<Texture>, std::less<>> textures_;
};

}  // namespace engine
