#pragma once

#include "engine/Geometry.h"
#include "engine/Image.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"
#include "vlengine/VLTileMap.h"

#include <memory>
#include <optional>
#include <string>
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

    // A framed image, and the file with its tiles.
    struct Tiles {
        std::string file;
        engine::Image framed;
    };
    // Draws this map from now on, with the tiles of each of its sets; sets may share them. Their pixels leave
    // main memory once the graphics card has them, and are read again when it has lost its memory.
    void setMap(std::shared_ptr<const VLTileMap> map, const std::vector<std::shared_ptr<Tiles>>& tiles);
    // Uploads the tiles again after the graphics card has lost its memory.
    void reload();

    // Draws the cells that the rectangle touches, which is in pixels. Its space and the renderer's, in
    // points, begin at the map's lower left corner, y up.
    void draw(engine::Renderer& renderer, const engine::Rect& visible, float pixelsPerPoint);

private:
    void addTile(const engine::Rect& rect, const engine::Rect& uv);

    std::shared_ptr<const VLTileMap> map_;
    std::vector<engine::Ref<engine::Texture>> pictures_;
    std::vector<engine::Vertex> vertices_;
    std::vector<int> indices_;
};

}  // namespace VLEngine
