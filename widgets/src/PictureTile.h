#pragma once

#include "vlengine/VLTile.h"

#include <optional>

namespace VLEngine {

// For texts whose font nobody has chosen.
inline constexpr const char* kUsualFont = "MarkerFelt-Wide";

// Which part of a picture to show, in points; none means all of it.
using PicturePart = std::optional<engine::Rect>;

// Nothing when the picture can't be loaded. The path is a full one, or null.
std::optional<VLTile> pictureTile(const char* file, const PicturePart& part = {});

// Nothing for a text without a picture. The font size is in pixels.
std::optional<VLTile> textTile(const char* text, const char* font, float size, engine::Color color);

// The size of what the tile shows, in points.
engine::Size tileSize(const VLTile& tile);
// A missing tile has no size.
engine::Size tileSize(const std::optional<VLTile>& tile);

// Draws the tile with its lower left corner at this point of the widget. Nothing happens without a tile.
void drawTileAt(std::optional<VLTile>& tile, engine::Point lowerLeft, engine::Color color);

}  // namespace VLEngine
