#include "engine/Async.h"
#include "engine/FileUtility.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLMainScene.h"

#include <filesystem>

namespace VLEngine {

struct VLMainScene::LoadedMap {
    VLTileMap map;
    std::vector<engine::Image> pictures;
    std::string error;  // empty when all went well
};

// Runs on a worker.
VLMainScene::LoadedMap VLMainScene::loadMap(const std::string& fullPath) {
    const std::filesystem::path file = fullPath;
    const std::string name = file.filename();
    const auto bytes = engine::readAll(fullPath.c_str());
    auto map = bytes ? VLTileMap::parse({reinterpret_cast<const char*>(bytes->data()), bytes->size()})
                     : std::nullopt;
    if (!map) return {.map = {}, .pictures = {}, .error = name + " is no map"};

    LoadedMap loaded{.map = std::move(*map), .pictures = {}, .error = {}};
    for (const VLTileMap::TileSet& set : loaded.map.tileSets) {
        // Pictures lie beside the folder of the maps or in it.
        const std::filesystem::path folder = file.parent_path();
        const auto path =
            engine::pathInside(folder.parent_path().native(), (folder.filename() / set.picture).native());
        const auto picture = path ? engine::Image::load(path->c_str()) : std::nullopt;
        auto framed = picture ? VLTileGround::frameTiles(loaded.map, set, *picture) : std::nullopt;
        if (!framed) {
            loaded.error = name + " has no picture " + set.picture;
            break;
        }
        loaded.pictures.push_back(std::move(*framed));
    }
    return loaded;
}

bool VLMainScene::launchMap(const char* fullPath) {
    if (!VLFile::isFileExists(fullPath)) return false;
    const int launch = ++launches_;
    engine::runAsync([path = std::string(fullPath)] { return loadMap(path); },
                     [scene = engine::Weak<VLMainScene>(this), launch](LoadedMap loaded) {
                         const engine::Ref<VLMainScene> alive = scene.get();
                         if (alive && alive->launches_ == launch) alive->finishLaunch(std::move(loaded));
                     });
    return true;
}

void VLMainScene::finishLaunch(LoadedMap loaded) {
    if (!loaded.error.empty()) {
        didLaunchingError(loaded.error.c_str());
        return;
    }
    map_ = std::move(loaded.map);
    ground_.setPictures(std::move(loaded.pictures));
    activeDynamicMasks_.clear();
    setMapCenter(center_);
    didFinishLaunching();
}

}  // namespace VLEngine
