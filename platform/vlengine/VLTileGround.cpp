#include "vlengine/VLTileGround.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace VLEngine {

namespace {

constexpr int kFrame = 1;
constexpr int kBytesPerPixel = 4;

}  // namespace

std::optional<engine::Image> VLTileGround::frameTiles(const VLTileMap& map, const VLTileMap::TileSet& set,
                                                      const engine::Image& picture) {
    const int tileRows = (set.count - 1) / set.columns + 1;
    if (set.columns > picture.width / map.cellWidth || tileRows > picture.height / map.cellHeight)
        return std::nullopt;
    const int framedWidth = map.cellWidth + 2 * kFrame;
    const int framedHeight = map.cellHeight + 2 * kFrame;
    engine::Image framed{.width = set.columns * framedWidth, .height = tileRows * framedHeight, .rgba = {}};
    if (framed.width > engine::Image::kLargestSide || framed.height > engine::Image::kLargestSide)
        return std::nullopt;
    framed.rgba.resize(static_cast<std::size_t>(framed.width) * static_cast<std::size_t>(framed.height) *
                       kBytesPerPixel);

    // Where a pixel of the framed tiles comes from, along one side of the picture.
    const auto source = [](int at, int framedSize, int size) {
        return at / framedSize * size + std::clamp(at % framedSize - kFrame, 0, size - 1);
    };
    auto* pixel = framed.rgba.data();
    for (int y = 0; y < framed.height; ++y) {
        const auto* line =
            picture.rgba.data() + static_cast<std::size_t>(source(y, framedHeight, map.cellHeight)) *
                                      static_cast<std::size_t>(picture.width) * kBytesPerPixel;
        for (int x = 0; x < framed.width; ++x, pixel += kBytesPerPixel)
            std::memcpy(pixel, line + source(x, framedWidth, map.cellWidth) * kBytesPerPixel, kBytesPerPixel);
    }
    return framed;
}

void VLTileGround::setPictures(std::vector<engine::Image> framed) {
    pictures_.clear();
    for (engine::Image& picture : framed)
        pictures_.emplace_back(
            engine::make<engine::Texture>(&engine::Texture::initWithImage, std::move(picture)));
}

void VLTileGround::reload() {
    for (const auto& picture : pictures_) picture->setDeviceTexture(nullptr);
}

void VLTileGround::draw(engine::Renderer& renderer, const VLTileMap& map, const engine::Rect& visible,
                        float pixelsPerPoint) {
    const float width = static_cast<float>(map.cellWidth);
    const float height = static_cast<float>(map.cellHeight);
    const int firstColumn = std::max(0, static_cast<int>(std::floor(visible.left() / width)));
    const int lastColumn = std::min(map.columns, static_cast<int>(std::ceil(visible.right() / width)));
    const int firstRow = std::max(0, static_cast<int>(std::floor(visible.bottom() / height)));
    const int lastRow = std::min(map.rows, static_cast<int>(std::ceil(visible.top() / height)));

    for (std::size_t i = 0; i < pictures_.size(); ++i) {
        const VLTileMap::TileSet& set = map.tileSets[i];
        const engine::Size picture = pictures_[i]->pixelSize();
        vertices_.clear();
        indices_.clear();
        for (int row = firstRow; row < lastRow; ++row) {
            for (int column = firstColumn; column < lastColumn; ++column) {
                const unsigned tile = map.at(map.ground, column, row) - set.firstId;
                if (tile >= static_cast<unsigned>(set.count)) continue;
                const int tileColumn = static_cast<int>(tile) % set.columns;
                const int tileRow = static_cast<int>(tile) / set.columns;
                const engine::Rect rect(static_cast<float>(column) * width,
                                        static_cast<float>(map.rows - row - 1) * height, width, height);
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
    const int first = static_cast<int>(vertices_.size());
    vertices_.push_back({{rect.left(), rect.top()}, engine::kWhite, {uv.left(), uv.bottom()}});
    vertices_.push_back({{rect.right(), rect.top()}, engine::kWhite, {uv.right(), uv.bottom()}});
    vertices_.push_back({{rect.left(), rect.bottom()}, engine::kWhite, {uv.left(), uv.top()}});
    vertices_.push_back({{rect.right(), rect.bottom()}, engine::kWhite, {uv.right(), uv.top()}});
    for (const int corner : {0, 1, 2, 1, 3, 2}) indices_.push_back(first + corner);
}

}  // namespace VLEngine
