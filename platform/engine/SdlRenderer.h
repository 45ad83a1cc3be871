#pragma once

#include "engine/Renderer.h"
#include "engine/TexturePages.h"
#include "engine/Triangles.h"

#include <SDL.h>

#include <memory>
#include <vector>

namespace engine {

// For the view only: everybody else draws through Renderer.
class SdlRenderer : public Renderer {
public:
    // Takes over the renderer.
    explicit SdlRenderer(SDL_Renderer* renderer);

    void setWorldSize(Size points) override;
    void drawTriangles(Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                       BlendMode blend) override;
    void drawQuad(Texture* texture, const Rect& rect, const Rect& uvRect, Color color,
                  BlendMode blend) override;
    void pushClip(const Rect& world) override;
    void popClip() override;
    void forgetTextures() override { pages_.forgetAll(); }
    void beginFrame(Color background) override;
    void endFrame() override;
    int drawCalls() const override { return drawCalls_; }

    Image readPixels();

private:
    // What goes out in one call.
    struct Run {
        std::shared_ptr<TexturePage> page;  // null for plain colours
        BlendMode blend = BlendMode::Alpha;
        SDL_Rect clip{};
    };

    void drawTurnedQuad(Texture* texture, const Rect& rect, const Rect& uvRect, Color color, BlendMode blend);
    void addSoftwareQuad(Edges place, Edges uv, Color color);
    void useTopClip();
    // Makes the run one that can draw the texture, and returns its place; null without a texture.
    const PlacedTexture* joinRun(Texture* texture, BlendMode blend);
    // The same for a texture, blend mode or clip that the run doesn't have yet.
    const PlacedTexture* addToRun(Texture* texture, BlendMode blend);
    void flush();
    void drawRun();
    void fitProjection();

    std::shared_ptr<SDL_Renderer> renderer_;
    bool isSoftware_ = false;
    TexturePages pages_;
    Size worldSize_;
    Size surfaceSize_;
    Transform projection_;     // from world points to the surface's pixels, y down
    Edges projectionScale_{};  // the same for the edges of a quad
    Edges projectionOffset_{};
    std::vector<SDL_Rect> clips_;
    Edges clipStart_{};           // the topmost clip's left and top, for all edges
    Edges clipEnd_{};             // its right and bottom
    bool clipHasChanged_ = true;  // since the run was last joined
    Run run_;
    // Held until the run is drawn, so that nothing else takes their place on the page before.
    std::vector<Ref<Texture>> runTextures_;
    Triangles triangles_;
    int callsThisFrame_ = 0;
    int drawCalls_ = 0;
};

}  // namespace engine
