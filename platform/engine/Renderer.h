#pragma once

#include "engine/Geometry.h"

#include <span>

namespace engine {

class Texture;

enum class BlendMode { Alpha, Add };

struct Vertex {
    Point position;
    Color color;
    Point uv;  // fractions of the texture, from its top left; held at its edges
};

// Draws textured, coloured triangles; the only code that calls the library's drawing. Positions go through
// the current transform into world points, y up. Long runs with the same texture, blend mode and clip are
// passed on in one call.
class Renderer {
public:
    virtual ~Renderer() = default;

    // The part of the world, from its origin, that is stretched over the surface.
    virtual void setWorldSize(Size points) = 0;

    // TransformScope changes it.
    const Transform& transform() const { return *transform_; }

    // No texture draws plain colours.
    virtual void drawTriangles(Texture* texture, std::span<const Vertex> vertices,
                               std::span<const int> indices, BlendMode blend = BlendMode::Alpha) = 0;
    // uvRect's origin belongs to the top-left corner; a negative size mirrors. The edges of an upright quad
    // are rounded to whole pixels of the surface, so that neighbours meet without a gap.
    virtual void drawQuad(Texture* texture, const Rect& rect, const Rect& uvRect, Color color,
                          BlendMode blend = BlendMode::Alpha) = 0;

    // World points. A clip is cut with the one below it; an empty one hides everything.
    virtual void pushClip(const Rect& world) = 0;
    virtual void popClip() = 0;

    // The graphics card lost its memory: every texture is made anew when it is next drawn.
    virtual void forgetTextures() = 0;

    virtual void beginFrame(Color background) = 0;
    virtual void endFrame() = 0;

    // Draw calls of the last frame, for benchmarks and tests.
    virtual int drawCalls() const = 0;

    // Switched off, frames are put together and counted but fill no pixels, which spares tests and benchmarks
    // the driver's time.
    void setFillsPixels(bool fills) { fillsPixels_ = fills; }
    bool fillsPixels() const { return fillsPixels_; }

private:
    friend class TransformScope;
    static constexpr Transform kWorld{};

    bool fillsPixels_ = true;
    const Transform* transform_ = &kWorld;
};

// Sets a transform until the end of the block.
class TransformScope {
public:
    TransformScope(Renderer& renderer, const Transform& inner)
        : renderer_(renderer), outer_(renderer.transform()), combined_(outer_ * inner) {
        renderer.transform_ = &combined_;
    }
    ~TransformScope() { renderer_.transform_ = &outer_; }
    TransformScope(const TransformScope&) = delete;
    TransformScope& operator=(const TransformScope&) = delete;

private:
    Renderer& renderer_;
    const Transform& outer_;
    const Transform combined_;
};

}  // namespace engine
