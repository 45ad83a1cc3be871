#pragma once

#include "engine/Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace VLEngine {

// A tile map as its file describes it: plain data that a worker reads. Orthogonal, layers as CSV, at most 255
// cells a side: "ground" (tiles to draw), "mask" (not 0 blocks a cell), "object" (not 0 hides who stands
// there) and "dynamic" (numbers of masks that can be switched on and off).
class VLTileMap {
public:
    static constexpr int kLargestSide = 255;

    struct TileSet {
        unsigned firstId = 1;
        int columns = 0;
        int count = 0;
        std::string picture;  // as named in the file, relative to the map's folder
    };
    using Layer = std::vector<unsigned>;

    // Nothing for a map that breaks one of the rules above, or whose tiles are not as large as its cells.
    static std::optional<VLTileMap> parse(std::string_view xml);

    // Cells.
    engine::Size getMapSize() const { return {static_cast<float>(columns), static_cast<float>(rows)}; }

    bool isInside(int column, int row) const {
        return column >= 0 && row >= 0 && column < columns && row < rows;
    }
    // 0 outside the map or for a layer that the file doesn't have.
    unsigned at(const Layer& layer, int column, int row) const;

    int columns = 0;
    int rows = 0;
    // Pixels.
    int cellWidth = 0;
    int cellHeight = 0;
    std::vector<TileSet> tileSets;
    Layer ground;
    Layer mask;
    Layer object;
    Layer dynamic;
};

}  // namespace VLEngine
