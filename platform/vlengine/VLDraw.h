#pragma once

#include "engine/Geometry.h"
#include "engine/Texture.h"

#include <span>

namespace VLEngine {

// Simple shapes in the drawing node's space, in points.
class VLDraw {
public:
    static void drawLine(engine::Point from, engine::Point to, float width, engine::Color color);
    // The outline, 2 points wide.
    static void drawPolygon(std::span<const engine::Point> corners, engine::Color color);
    // Filled.
    static void drawRecttangle(const engine::Rect& rect, engine::Color color);
    static void drawTextureAtPoint(engine::Texture* texture, engine::Point lowerLeft, engine::Color color);

    // World pixels, y up. Cut with the clip below it.
    static void pushScissor(const engine::Rect& worldPixels);
    static void popScissor();
};

}  // namespace VLEngine
