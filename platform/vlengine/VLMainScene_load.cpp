#include "engine/Async.h"
#include "engine/FileUtility.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLMainScene.h"
#include "vlengine/VLMessageCenter.h"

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
    std::shared_ptr<VLTileGround::Tiles> framed(const VLTileMap& map, const VLTileMap::TileSet& set) {
        // Images lie beside the folder of the maps or in it.
        const auto path =
            engine::pathInside(folder_.parent_path().native(), (folder_.filename() / set.picture).native());
        if (!path) return nullptr;
        auto& result = framed_[{*path, set.columns, set.count}];
        if (result) return result;
        auto& image = decoded_[*path];
        if (!image) image = engine::Image::load(path->c_str());
        if (auto tiles = image ? VLTileGround::frameTiles(map, set, *image) : std::nullopt)
            result = std::make_shared<VLTileGround::Tiles>(*path, std::move(*tiles));
        return result;
    }

private:
    std::filesystem::path folder_;
    std::map<std::string, std::optional<engine::Image>> decoded_;
    std::map<std::tuple<std::string, int, int>, std::shared_ptr<VLTileGround::Tiles>> framed_;
};

}  // namespace

// The images of a map, or why there are none.
struct VLMainScene::LoadedImages {
    std::vector<std::shared_ptr<VLTileGround::Tiles>> framed;
    std::string error;
};

// Runs on a worker.
VLMainScene::LoadedImages VLMainScene::loadImages(const std::filesystem::path& file, const VLTileMap* map) {
    const std::string name = file.filename();
    if (!map) return {.framed = {}, .error = name + " is no map"};
    LoadedImages loaded;
    TileImages images(file.parent_path());
    for (const VLTileMap::TileSet& set : map->tileSets) {
        if (loaded.framed.emplace_back(images.framed(*map, set))) continue;
        loaded.error = name + " has no picture " + set.picture;
        break;
    }
    return loaded;
}

bool VLMainScene::launchMap(const char* fullPath) {
    if (!VLFile::isFileExists(fullPath)) return false;
    const auto bytes = engine::readAll(fullPath);
    auto read = bytes ? VLTileMap::parse({reinterpret_cast<const char*>(bytes->data()), bytes->size()})
                      : std::nullopt;
    const auto map = read ? std::make_shared<const VLTileMap>(std::move(*read)) : nullptr;
    // Reading the cells takes a moment, loading the images much longer. Who arrives during the load already
    // stands and walks on the new cells.
    if (map) {
        map_ = map;
        activeDynamicMasks_.clear();
        press_ = {};
    }

    const int launch = ++launches_;
    engine::runAsync([path = std::filesystem::path(fullPath), map] { return loadImages(path, map.get()); },
                     [scene = engine::Weak<VLMainScene>(this), launch](const LoadedImages& loaded) {
                         // Messages that came with the map belong to it, however long their handlers take.
                         VLMessageCenter::getSingleton()->afterReceived([=] {
                             const engine::Ref<VLMainScene> alive = scene.get();
                             if (alive && alive->launches_ == launch) alive->finishLaunch(loaded);
                         });
                     });
    return true;
}

void VLMainScene::finishLaunch(const LoadedImages& loaded) {
    if (!loaded.error.empty()) {
        didLaunchingError(loaded.error.c_str());
        return;
    }
    ground_.setMap(map_, loaded.framed);
    setMapCenter(center_);
    didFinishLaunching();
}

}  // namespace VLEngine
