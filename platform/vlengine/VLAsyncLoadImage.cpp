#include "vlengine/VLAsyncLoadImage.h"

#include "engine/Async.h"
#include "engine/Director.h"
#include "engine/Singleton.h"
#include "engine/TextureCache.h"

#include <string>
#include <vector>

namespace VLEngine {

void VLAsyncLoadImage::load(const char* fullPath, const LoadedCallback& loaded) {
    using engine::Image;
    const std::string path = fullPath ? fullPath : "";
    const engine::Ref<engine::Texture> known = engine::director()->textures().find(fullPath);
    const bool isKnown = known;
    engine::runAsync([path, isKnown] { return isKnown ? std::nullopt : Image::load(path.c_str()); },
                     [path, known, loaded](std::optional<Image> image) {
                         if (!loaded) return;
                         engine::Texture* texture = known;
                         if (image)
                             texture = engine::director()->textures().addDecodedImage(path.c_str(),
                                                                                      std::move(*image));
                         loaded(texture);
                     });
}

namespace {

struct PreloadedImages : engine::Object, engine::Singleton<PreloadedImages, engine::SingletonGroup::Library> {
    std::vector<engine::Ref<engine::Texture>> textures;
};

}  // namespace

void VLPreLoadImage::addImage(const char* fullPath) {
    if (engine::Texture* texture = engine::director()->textures().addImage(fullPath))
        PreloadedImages::getSingleton()->textures.emplace_back(texture);
}

void VLPreLoadImage::clearImages() {
    PreloadedImages::purgeSingleton();
}

}  // namespace VLEngine
