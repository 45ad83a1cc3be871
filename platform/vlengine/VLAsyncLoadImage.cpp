/*
 * Loads images in the background and joins requests for the same path into one load. load() notes
 * the callback under the path, the worker decodes, and deliver() makes the texture and calls those
 * who wait. Preloaded textures are simply held by a list until it is cleared.
 */
#include "vlengine/VLAsyncLoadImage.h"

#include "engine/Async.h"
#include "engine/Director.h"
#include "engine/Singleton.h"
#include "engine/TextureCache.h"

#include <map>
#include <string>
#include <vector>

namespace VLEngine {

namespace {

// Who waits for an image, by its path. A crowd in the same outfit asks for it many times in one frame.
struct PendingImages : engine::Object, engine::Singleton<PendingImages, engine::SingletonGroup::Library> {
    // A path is in here exactly while its image is being loaded.
    std::map<std::string, std::vector<VLAsyncLoadImage::LoadedCallback>> callbacks;
};

struct PreloadedImages : engine::Object, engine::Singleton<PreloadedImages, engine::SingletonGroup::Library> {
    std::vector<engine::Ref<engine::Texture>> textures;
};

void deliver(const std::string& path, std::optional<engine::Image> image) {
    // Taken out before the callbacks run: one of them may ask for the same path again, which must
    // start a new load and not change the list being walked.
    const auto waiting = PendingImages::getSingleton()->callbacks.extract(path);
    if (!waiting) return;
    engine::Ref<engine::Texture> texture;
    if (image) texture = engine::director()->textures().addDecodedImage(path.c_str(), std::move(*image));
    for (const auto& loaded : waiting.mapped()) loaded(texture);
}

}  // namespace

void VLAsyncLoadImage::load(const char* fullPath, const LoadedCallback& loaded) {
    if (const engine::Ref<engine::Texture> known = engine::director()->textures().find(fullPath))
        return engine::runAsync([] {}, [known, loaded] { loaded(known); });

    const std::string path = fullPath ? fullPath : "";
    auto& waiting = PendingImages::getSingleton()->callbacks[path];
    waiting.push_back(loaded);
    // Three requests before the image is there cause one load and three callbacks.
    if (waiting.size() > 1) return;
    engine::runAsync([path] { return engine::Image::load(path.c_str()); },
                     [path](std::optional<engine::Image> image) { deliver(path, std::move(image)); });
}

void VLPreLoadImage::addImage(const char* fullPath) {
    if (engine::Texture* texture = engine::director()->textures().addImage(fullPath))
        PreloadedImages::getSingleton()->textures.emplace_back(texture);
}

void VLPreLoadImage::clearImages() {
    // Drops the references with their holder. The textures themselves are left to the texture
    // cache.
    PreloadedImages::purgeSingleton();
}

}  // namespace VLEngine
