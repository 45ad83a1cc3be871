#pragma once

#include "engine/Geometry.h"

#include <memory>
#include <span>

namespace engine {

class Texture;

enum class BlendMode { Alpha, Add };

struct Vertex {
    Point position;
    Color color;
    Point uv;  // fractions of the texture; outside 0 to 1 is not drawn
};

// Draws textured, coloured triangles; the only code that calls the library's drawing. Positions go through
// the current transform into world points, y up. Long runs with the same texture, blend mode and clip are
// passed on in one call.
class Renderer {
public:
    virtual ~Renderer() = default;

    const Transform& transform() const { return transform_; }
    void setTransform(const Transform& transform) { transform_ = transform; }

    // No texture draws plain colours.
    virtual void drawTriangles(Texture* texture, std::span<const Vertex> vertices,
                               std::span<const int> indices, BlendMode blend = BlendMode::Alpha) = 0;

    // World pixels, y up. A clip is cut with the one below it; an empty one hides everything.
    virtual void pushClip(const Rect& worldPixels) = 0;
    virtual void popClip() = 0;

    virtual void beginFrame(Color background) = 0;
    virtual void endFrame() = 0;

    // Draw calls of the last frame, for benchmarks and tests.
    virtual int drawCalls() const = 0;

    // A quad by two corners. uv runs from the picture's top left: uvRect's origin belongs to the top-left
    // corner.
    void drawQuad(Texture* texture, const Rect& rect, const Rect& uvRect, Color color,
                  BlendMode blend = BlendMode::Alpha);

private:
    Transform transform_;
};

// Sets a transform until the end of the block.
class TransformScope {
public:
    TransformScope(Renderer& renderer, const Transform& inner)
        : renderer_(renderer), outer_(renderer.transform()) {
        renderer.setTransform(outer_ * inner);
    }
    ~TransformScope() { renderer_.setTransform(outer_); }
    TransformScope(const TransformScope&) = delete;
    TransformScope& operator=(const TransformScope&) = delete;

private:
    Renderer& renderer_;
    Transform outer_;
};

}  // namespace engine
