#pragma once

#include "engine/Geometry.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace VLEngine {

// A tile map as its file describes it: plain data that a worker reads. Orthogonal, at most 255 cells a side.
// Layers: "ground" (tiles to draw), "mask" (not 0 blocks a cell), "object" (not 0 hides who stands behind it)
// and "dynamic" (numbers of masks that can be switched on and off).
class VLTileMap {
public:
    static constexpr int kLargestSide = 255;

    struct TileSet {
        int firstId = 1;
        int tileWidth = 0;
        int tileHeight = 0;
        int columns = 0;
        std::string picture;  // relative to the map's folder, checked to lie in the resource folder
    };

    static std::optional<VLTileMap> parse(std::string_view xml);

    // Cells.
    engine::Size getMapSize() const { return {static_cast<float>(columns), static_cast<float>(rows)}; }
    // Pixels.
    engine::Size getTileSize() const {
        return {static_cast<float>(cellWidth), static_cast<float>(cellHeight)};
    }

    bool isInside(int column, int row) const {
        return column >= 0 && row >= 0 && column < columns && row < rows;
    }
    // 0 outside the map or for a layer that the file doesn't have.
    int at(const std::vector<std::uint32_t>& layer, int column, int row) const;

    int columns = 0;
    int rows = 0;
    int cellWidth = 0;
    int cellHeight = 0;
    std::vector<TileSet> tileSets;
    std::vector<std::uint32_t> ground;
    std::vector<std::uint32_t> mask;
    std::vector<std::uint32_t> object;
    std::vector<std::uint32_t> dynamic;
};

}  // namespace VLEngine
