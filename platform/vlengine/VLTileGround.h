#pragma once

#include "engine/Geometry.h"
#include "engine/Image.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"
#include "vlengine/VLTileMap.h"

#include <memory>
#include <optional>
#include <vector>

namespace VLEngine {

// Draws the ground of a tile map.
class VLTileGround {
public:
    // The tiles of a set, each framed by a copy of its own edge pixels: when the map is drawn larger than the
    // tiles are, the mixed pixels at an edge then show nothing of the neighbour in the picture. Nothing when
    // the picture has fewer tiles than the set. For workers.
    static std::optional<engine::Image> frameTiles(const VLTileMap& map, const VLTileMap::TileSet& set,
                                                   const engine::Image& picture);

    // Takes one framed image for each set of the map; sets may share one.
    void setPictures(const std::vector<std::shared_ptr<engine::Image>>& framed);
    // Uploads the tiles again after the graphics card has lost its memory.
    void reload();

    // The cells that the rectangle touches; it is in pixels of the map, y down. The renderer's space is the
    // map's, in points, y up.
    void draw(engine::Renderer& renderer, const VLTileMap& map, const engine::Rect& visible,
              float pixelsPerPoint);

private:
    void addTile(const engine::Rect& rect, const engine::Rect& uv);

    std::vector<engine::Ref<engine::Texture>> pictures_;
    std::vector<engine::Vertex> vertices_;
    std::vector<int> indices_;
};

}  // namespace VLEngine
