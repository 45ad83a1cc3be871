/*
 * Draws the ground layer of a tile map from pictures in which a border surrounds each tile.
 * frameTiles() builds such a picture from the plain one, setMap() makes textures of the framed
 * pictures, and draw() turns the visible cells into one list of triangles per tile set. Until
 * setMap() has given a map, draw() does nothing. The entries of pictures_ follow the order of the
 * map's tile sets, and frameTiles() and draw() must agree on the border's width, or the texture
 * coordinates miss the tiles.
 */
#include "vlengine/VLTileGround.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>

namespace VLEngine {

namespace {

// Pixels added on each side of a tile, so that a tile of 32 takes 34 in the framed picture.
// frameTiles() copies a single pixel to the left and to the right, so a wider frame would need
// more copying there.
constexpr int kFrame = 1;
constexpr int kBytesPerPixel = 4;

}  // namespace

std::optional<engine::Image> VLTileGround::frameTiles(const VLTileMap& map, const VLTileMap::TileSet& set,
                                                      const engine::Image& picture) {
    // Rounds up for a last row that isn't full: 10 tiles in 4 columns make 9 / 4 + 1 = 3 rows.
    const int tileRows = (set.count - 1) / set.columns + 1;
    if (set.columns > picture.width / map.cellWidth || tileRows > picture.height / map.cellHeight)
        return std::nullopt;
    const int framedWidth = map.cellWidth + 2 * kFrame;
    const int framedHeight = map.cellHeight + 2 * kFrame;
    engine::Image framed{.width = set.columns * framedWidth, .height = tileRows * framedHeight, .rgba = {}};
    // Checked before the pixels are allocated: the frames can push a picture that was within the
    // limit beyond it.
    if (framed.width > engine::Image::kLargestSide || framed.height > engine::Image::kLargestSide)
        return std::nullopt;
    framed.rgba.resize(static_cast<std::size_t>(framed.width) * static_cast<std::size_t>(framed.height) *
                       kBytesPerPixel);

    const auto tileBytes = static_cast<std::size_t>(map.cellWidth) * kBytesPerPixel;
    for (int y = 0; y < framed.height; ++y) {
        // The clamp repeats a tile's first and last line in its frame. With cells 32 high, y = 34
        // opens the second row of tiles and gives 32 + 0, and y = 67 closes it with 32 + 31 = 63.
        const int sourceY =
            y / framedHeight * map.cellHeight + std::clamp(y % framedHeight - kFrame, 0, map.cellHeight - 1);
        for (int column = 0; column < set.columns; ++column) {
            const std::uint8_t* from = picture.pixel(column * map.cellWidth, sourceY);
            std::uint8_t* to = framed.pixel(column * framedWidth + kFrame, y);
            // The pixel before the tile's line repeats the line's first pixel, the one after it
            // the last.
            std::memcpy(to - kBytesPerPixel, from, kBytesPerPixel);
            std::memcpy(to, from, tileBytes);
            std::memcpy(to + tileBytes, from + tileBytes - kBytesPerPixel, kBytesPerPixel);
        }
    }
    return framed;
}

void VLTileGround::setMap(std::shared_ptr<const VLTileMap> map,
                          const std::vector<std::shared_ptr<Tiles>>& tiles) {
    map_ = std::move(map);
    pictures_.clear();
    // Sets that share their Tiles must share the texture too: the framed image is given away at
    // the first of them and can't serve a second time.
    std::map<const Tiles*, engine::Texture*> made;
    for (std::size_t set = 0; set < tiles.size(); ++set) {
        engine::Texture*& texture = made[tiles[set].get()];
        if (!texture) {
            texture = engine::make<engine::Texture>(&engine::Texture::initWithFileImage,
                                                    tiles[set]->file.c_str(), std::move(tiles[set]->framed));
            // Called later, so it holds the map and the set's index instead of this object. A file
            // that can't be loaded gives nothing.
            texture->setReadImage([map = map_, set](const char* file) {
                const auto picture = engine::Image::load(file);
                return picture ? frameTiles(*map, map->tileSets[set], *picture) : std::nullopt;
            });
        }
        pictures_.emplace_back(texture);
    }
}

void VLTileGround::reload() {
    for (const auto& picture : pictures_) picture->setDeviceTexture(nullptr);
}

void VLTileGround::draw(engine::Renderer& renderer, const engine::Rect& visible, float pixelsPerPoint) {
    if (!map_) return;
    const VLTileMap& map = *map_;
    const float width = static_cast<float>(map.cellWidth);
    const float height = static_cast<float>(map.cellHeight);
    const int firstColumn = std::max(0, static_cast<int>(std::floor(visible.left() / width)));
    const int lastColumn = std::min(map.columns, static_cast<int>(std::ceil(visible.right() / width)));
    // Rows count from the top while y goes up, so the upper edge gives the first row. With 10 rows
    // of 32 pixels and a view from y 40 to 100, the rows run from 10 - 4 = 6 up to, but not
    // including, 10 - 1 = 9.
    const int firstRow = std::max(0, map.rows - static_cast<int>(std::ceil(visible.top() / height)));
    const int lastRow =
        std::min(map.rows, map.rows - static_cast<int>(std::floor(visible.bottom() / height)));

    for (std::size_t i = 0; i < pictures_.size(); ++i) {
        const VLTileMap::TileSet& set = map.tileSets[i];
        const engine::Size picture = pictures_[i]->pixelSize();
        vertices_.clear();
        indices_.clear();
        for (int row = firstRow; row < lastRow; ++row) {
            for (int column = firstColumn; column < lastColumn; ++column) {
                // One unsigned comparison rejects ids on both sides of the set. With a first id of
                // 17, number 20 is tile 3, while an empty cell's 0 wraps round to 4294967279,
                // beyond any count.
                const unsigned tile = map.at(map.ground, column, row) - set.firstId;
                if (tile >= static_cast<unsigned>(set.count)) continue;
                const int tileColumn = static_cast<int>(tile) % set.columns;
                const int tileRow = static_cast<int>(tile) / set.columns;
                const engine::Rect rect(static_cast<float>(column) * width,
                                        static_cast<float>(map.rows - row - 1) * height, width, height);
                // Skips the frames: tile 5 in 4 columns of 32-pixel tiles lies in column 1, row 1,
                // and starts at 1 * 34 + 1 = 35 both ways.
                const engine::Rect source(static_cast<float>(tileColumn) * (width + 2 * kFrame) + kFrame,
                                          static_cast<float>(tileRow) * (height + 2 * kFrame) + kFrame, width,
                                          height);
                addTile(rect * (1 / pixelsPerPoint),
                        {source.left() / picture.width, source.bottom() / picture.height,
                         source.size.width / picture.width, source.size.height / picture.height});
            }
        }
        renderer.drawTriangles(pictures_[i], vertices_, indices_);
    }
}

void VLTileGround::addTile(const engine::Rect& rect, const engine::Rect& uv) {
    // Corners are shared by two triangles, and indices count from the start of the list: the third
    // tile begins at vertex 8 and adds 8, 9, 10 and 9, 11, 10. The v axis runs down the picture,
    // so uv.bottom(), the smaller value, belongs to the upper corners.
    const int first = static_cast<int>(vertices_.size());
    vertices_.push_back({{rect.left(), rect.top()}, engine::kWhite, {uv.left(), uv.bottom()}});
    vertices_.push_back({{rect.right(), rect.top()}, engine::kWhite, {uv.right(), uv.bottom()}});
    vertices_.push_back({{rect.left(), rect.bottom()}, engine::kWhite, {uv.left(), uv.top()}});
    vertices_.push_back({{rect.right(), rect.bottom()}, engine::kWhite, {uv.right(), uv.top()}});
    for (const int corner : {0, 1, 2, 1, 3, 2}) indices_.push_back(first + corner);
}

}  // namespace VLEngine
