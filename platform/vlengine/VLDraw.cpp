/*
 * Draws simple shapes and pictures through the director's renderer. Lines and outlines both end in
 * drawStroke(), which turns a stroke into a rectangle or two triangles; shapes without a picture
 * pass a null texture. Clips are stacked in the renderer, so each pushScissor() needs its
 * popScissor().
 */
#include "vlengine/VLDraw.h"

#include "engine/Director.h"
#include "engine/Renderer.h"

#include <array>

namespace VLEngine {

using engine::Color;
using engine::Point;
using engine::Rect;
using engine::Renderer;

namespace {

constexpr float kOutlineWidth = 2;

Renderer& renderer() {
    return engine::director()->renderer();
}

// Each end reaches beyond its point by the overhang.
void drawStroke(Point from, Point to, float width, float overhang, Color color) {
    const float length = engine::distance(from, to);
    // Without a length there is no direction, and the next line would divide by zero.
    if (length == 0) return;
    const Point along = (to - from) * (1 / length);
    // At right angles to the line and half its width long. From (0, 0) to (10, 0) with width 2 it
    // is (0, 1), so the stroke reaches from y -1 to 1.
    const Point aside = Point{-along.y, along.x} * (width / 2);
    from = from - along * overhang;
    to = to + along * overhang;
    // A level or upright stroke is a plain rectangle, given by two opposite corners.
    if (along.x == 0 || along.y == 0) {
        const Rect box = Rect::between(from + aside, to - aside);
        renderer().drawQuad(nullptr, box, {}, color);
        return;
    }
    // The corners go around the stroke, so both triangles share the diagonal from 0 to 2.
    const std::array<engine::Vertex, 4> corners{{{from + aside, color, {}},
                                                 {to + aside, color, {}},
                                                 {to - aside, color, {}},
                                                 {from - aside, color, {}}}};
    renderer().drawTriangles(nullptr, corners, std::array{0, 1, 2, 0, 2, 3});
}

}  // namespace

void VLDraw::drawLine(Point from, Point to, float width, Color color) {
    drawStroke(from, to, width, 0, color);
}

void VLDraw::drawPolygon(std::span<const Point> corners, Color color) {
    // The remainder joins the last corner to the first. The overhang of half a width fills the
    // notch where two sides meet at a right angle: a side from x 0 to 10 covers -1 to 11.
    for (std::size_t i = 0; i < corners.size(); ++i)
        drawStroke(corners[i], corners[(i + 1) % corners.size()], kOutlineWidth, kOutlineWidth / 2, color);
}

void VLDraw::drawRecttangle(const Rect& rect, Color color) {
    renderer().drawQuad(nullptr, rect, {}, color);
}

void VLDraw::drawTextureAtPoint(engine::Texture* texture, Point lowerLeft, Color color) {
    // Drawn whole and at its content size; a null texture draws nothing.
    if (texture)
        renderer().drawQuad(texture, {lowerLeft, texture->contentSize()}, {0, 0, 1, 1},
                            engine::pictureTint(color));
}

void VLDraw::pushScissor(const Rect& worldPixels) {
    // The renderer clips in points: at a scale factor of 2, 200 pixels become 100.
    const float pointsPerPixel = 1 / engine::director()->contentScaleFactor();
    renderer().pushClip({worldPixels.origin * pointsPerPixel, worldPixels.size * pointsPerPixel});
}

void VLDraw::popScissor() {
    renderer().popClip();
}

}  // namespace VLEngine
