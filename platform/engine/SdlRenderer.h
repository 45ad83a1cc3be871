#pragma once

#include "engine/Renderer.h"
#include "engine/TexturePages.h"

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

    bool isHidden() const { return SDL_RectEmpty(&clips_.back()); }
    bool reachesClip(Point topLeft, Point bottomRight) const;
    // Returns the place of the texture; null without one.
    const PlacedTexture* joinRun(Texture* texture, BlendMode blend);
    void addTriangle(int a, int b, int c, float largestSide);
    bool isSeen(int a, int b, int c) const;
    float sideBetween(int a, int b) const;
    void halve(int a, int b, int c);
    void flush();
    void drawRun();
    void fitProjection();

    std::shared_ptr<SDL_Renderer> renderer_;
    bool isSoftware_ = false;
    TexturePages pages_;
    Size worldSize_;
    Size surfaceSize_;
    Transform projection_;  // from world points to the surface's pixels, y down
    std::vector<SDL_Rect> clips_;
    Run run_;
    // Held until the run is drawn, so that nothing else takes their place on the page before.
    std::vector<Ref<Texture>> runTextures_;
    std::vector<SDL_Vertex> vertices_;
    std::vector<int> indices_;
    int callsThisFrame_ = 0;
    int drawCalls_ = 0;
};

}  // namespace engine
