/*
 * Remembers where resources were found, in a map that lives in a singleton, and asks VLPath only
 * for names not yet in it.
 */
#include "vlengine/AssetPaths.h"

#include "engine/Object.h"
#include "engine/Singleton.h"
#include "vlengine/VLPath.h"

#include <map>
#include <string>

namespace VLEngine {

namespace {

// Servers choose some of the names, and one file has many spellings.
constexpr std::size_t kMaxPaths = 10'000;

struct AssetPaths : engine::Object, engine::Singleton<AssetPaths, engine::SingletonGroup::Library> {
    // std::less<> allows a search by string_view without building a string.
    std::map<std::string, const VLString*, std::less<>> byName;
};

}  // namespace

const VLString* findAsset(std::string_view relativePath) {
    auto& paths = AssetPaths::getSingleton()->byName;
    if (const auto known = paths.find(relativePath); known != paths.end()) return known->second;
    const std::string name(relativePath);
    const VLString* path = VLPath::getResourceFile(nullptr, name.c_str());
    // A full map takes no more names; further ones are simply looked up each time.
    if (path && paths.size() < kMaxPaths) paths.emplace(name, path);
    return path;
}

void forgetAssetPaths() {
    AssetPaths::purgeSingleton();
}

}  // namespace VLEngine
