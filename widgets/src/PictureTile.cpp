/*
 * Turns image files and rendered texts into tiles, and measures and draws those tiles for widgets.
 * Tiles hold pixels while the part to cut, the sizes and the drawing position are in points, so
 * the content scale factor is applied on the way in and divided out on the way back. A failed load
 * travels on as an empty optional, which measures as zero and draws nothing.
 */
#include "PictureTile.h"

#include "engine/Director.h"
#include "engine/TextureCache.h"

namespace VLEngine {

std::optional<VLTile> pictureTile(const char* file, const PicturePart& part) {
    engine::Texture* texture = engine::director()->textures().addImage(file);
    if (!texture) return std::nullopt;
    texture->setSmooth(true);

    VLTile tile(texture);
    if (part) {
        const float scale = engine::director()->contentScaleFactor();
        // At a scale factor of 2, a part at (10, 5) of 20 by 8 points becomes pixels from (20,
        // 10), 40 by 16 in size.
        tile.setSourceRect({part->origin * scale, part->size * scale});
    } else {
        tile.setSourceRect({{}, texture->pixelSize()});
    }
    tile.setViewportSize(tile.getSourceRect().size);
    return tile;
}

std::optional<VLTile> textTile(const char* text, const char* font, float size, engine::Color color) {
    engine::Text* picture = text ? engine::Text::text(text, font ? font : "", size) : nullptr;
    if (!picture) return std::nullopt;
    VLTile tile;
    tile.setText(picture);
    tile.setSourceRect({{}, picture->pixelSize()});
    tile.setViewportSize(picture->pixelSize());
    tile.setColor(color);
    return tile;
}

engine::Size tileSize(const VLTile& tile) {
    return tile.getSourceRect().size * (1 / engine::director()->contentScaleFactor());
}

engine::Size tileSize(const std::optional<VLTile>& tile) {
    return tile ? tileSize(*tile) : engine::Size{};
}

void drawTileAt(std::optional<VLTile>& tile, engine::Point lowerLeft, engine::Color color) {
    if (!tile) return;
    const float scale = engine::director()->contentScaleFactor();
    // The tile counts y the other way, hence the minus: at a factor of 2, (3, 4) becomes (6, -8).
    tile->setPosition({lowerLeft.x * scale, -lowerLeft.y * scale});
    tile->setColor(color);
    tile->draw();
}

}  // namespace VLEngine
