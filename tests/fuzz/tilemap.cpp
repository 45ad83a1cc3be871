/*
 * Parses the input as a tile map and frames each of its tile sets on one blank picture. Input that
 * is no map ends the run early.
 */
#include "vlengine/VLTileGround.h"
#include "vlengine/VLTileMap.h"

#include <cstddef>
#include <cstdint>
#include <string_view>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace VLEngine;
    const auto map = VLTileMap::parse({reinterpret_cast<const char*>(data), size});
    if (!map) return 0;
    // The buffer must hold width times height times four bytes, 25,600 here, so it changes
    // together with the size.
    const engine::Image picture{.width = 80, .height = 80, .rgba = std::vector<std::uint8_t>(80 * 80 * 4)};
    for (const VLTileMap::TileSet& set : map->tileSets) VLTileGround::frameTiles(*map, set, picture);
    return 0;
}
