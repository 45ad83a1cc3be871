#pragma once

#include "engine/Callback.h"
#include "engine/Texture.h"
#include "vlengine/VLString.h"

namespace VLEngine {

// Decodes images on a worker; the texture, or null, arrives on the engine's thread in a later frame.
// Nothing is called when the target is gone by then.
class VLAsyncLoadImage {
public:
    using LoadedCallback = engine::Callback<engine::Texture*>;
    static void load(const char* fullPath, const LoadedCallback& loaded);
};

// Keeps images loaded that a battle will need at once.
class VLPreLoadImage {
public:
    static void addImage(const char* fullPath);
    static void clearImages();
};

}  // namespace VLEngine
