#include "engine/Async.h"
#include "engine/FileUtility.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLMainScene.h"

#include <filesystem>
#include <map>
#include <tuple>

namespace VLEngine {

namespace {

// Decodes and frames each image once, however many tile sets of a map name it.
class TileImages {
public:
    explicit TileImages(std::filesystem::path mapFolder) : folder_(std::move(mapFolder)) {}

    // Null when the image is missing or too small.
    std::shared_ptr<engine::Image> framed(const VLTileMap& map, const VLTileMap::TileSet& set) {
        // Images lie beside the folder of the maps or in it.
        const auto path =
            engine::pathInside(folder_.parent_path().native(), (folder_.filename() / set.picture).native());
        if (!path) return nullptr;
        auto& result = framed_[{*path, set.columns, set.count}];
        if (result) return result;
        auto& image = decoded_[*path];
        if (!image) image = engine::Image::load(path->c_str());
        if (auto tiles = image ? VLTileGround::frameTiles(map, set, *image) : std::nullopt)
            result = std::make_shared<engine::Image>(std::move(*tiles));
        return result;
    }

private:
    std::filesystem::path folder_;
    std::map<std::string, std::optional<engine::Image>> decoded_;
    std::map<std::tuple<std::string, int, int>, std::shared_ptr<engine::Image>> framed_;
};

}  // namespace

struct VLMainScene::LoadedMap {
    VLTileMap map;
    std::vector<std::shared_ptr<engine::Image>> pictures;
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
    TileImages images(file.parent_path());
    for (const VLTileMap::TileSet& set : loaded.map.tileSets) {
        if (loaded.pictures.emplace_back(images.framed(loaded.map, set))) continue;
        loaded.error = name + " has no picture " + set.picture;
        break;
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
    ground_.setPictures(loaded.pictures);
    activeDynamicMasks_.clear();
    setMapCenter(center_);
    didFinishLaunching();
}

}  // namespace VLEngine
