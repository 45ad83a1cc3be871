/*
 * Turns quads and triangles from world points into pixels and gathers them into runs, so that
 * neighbours with the same page, blend mode and clip go to SDL in one call. Drawing first joins
 * the run, then adds corners to triangles_; another page, blend mode or clip flushes what was
 * gathered, which keeps the order of painting. beginFrame() sets up the projection and the clips,
 * endFrame() sends the last run and presents.
 */
#include "engine/SdlRenderer.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace engine {

namespace {

// The compiler checks that the sizes agree but not the order: Color must keep its bytes as r, g,
// b, a.
SDL_Color toSdl(Color color) {
    return std::bit_cast<SDL_Color>(color);
}

SDL_FPoint toSdl(Point point) {
    return {point.x, point.y};
}

// Far outside of every surface; scripts clip with any number.
constexpr float kFarthest = 1 << 20;

SDL_Rect toPixels(const Rect& rect) {
    const auto round = [](float value) {
        return static_cast<int>(std::lround(std::clamp(value, -kFarthest, kFarthest)));
    };
    // Edges are rounded, not sizes, so neighbours still meet: 0 to 10.4 and 10.4 to 20.8 become 10
    // and 11 pixels wide and share the edge at 10.
    const int left = round(rect.left());
    const int top = round(rect.bottom());
    return {left, top, round(rect.right()) - left, round(rect.top()) - top};
}

// What lies in the middle between two pixels goes the same way on all edges, despite rounding
// errors: else an image would now and then be a pixel wider than it is.
Edges toWholePixels(Edges place) {
    constexpr float kHair = 1 / 256.0F;
    // A float of this size has no fraction, so adding it rounds, several times quicker than std::floor.
    constexpr float kNoFraction = 3 << 22;
    // Floats from 2^23 to 2^24 lie exactly 1 apart, and kNoFraction is in the middle of them,
    // which leaves room for about four million pixels either way. 10.5 and 10.498 both become 11.
    // Relaxed float maths could cancel the two steps and lose the rounding.
    return (place + kHair + kNoFraction) - kNoFraction;
}

float fraction(float value) {
    return std::clamp(value, 0.0F, 1.0F);
}

struct Span {
    float from;
    float to;
};

// The software renderer copies whole pixels of the image and cuts fractions down, so what is a hair too
// small would lose a pixel.
Span wholePixels(Span uv, float pixels) {
    constexpr float kHair = 1 / 128.0F;
    // On a page 256 pixels wide, 0.25 to 0.5 is pixels 64 to 128. The hair keeps 63.999 at 64 and
    // 128.001 at 128, where plain floor and ceil would take in one pixel more.
    const float low = std::floor(std::min(uv.from, uv.to) * pixels + kHair);
    const float high = std::ceil(std::max(uv.from, uv.to) * pixels - kHair);
    if (uv.from <= uv.to) return {fraction((low + kHair) / pixels), fraction((high + kHair) / pixels)};
    return {fraction((high + kHair) / pixels), fraction((low - kHair) / pixels)};
}

}  // namespace

// clips_ starts with one empty rectangle, so back() is valid at once and nothing is drawn before
// the first beginFrame().
SdlRenderer::SdlRenderer(SDL_Renderer* renderer)
    : renderer_(renderer, SDL_DestroyRenderer), pages_(renderer_), clips_(1) {
    SDL_RendererInfo info;
    SDL_GetRendererInfo(renderer, &info);
    isSoftware_ = (info.flags & SDL_RENDERER_SOFTWARE) != 0;
    fitProjection();
}

void SdlRenderer::setWorldSize(Size points) {
    worldSize_ = points;
    fitProjection();
}

void SdlRenderer::fitProjection() {
    int width = 0;
    int height = 0;
    SDL_GetRendererOutputSize(renderer_.get(), &width, &height);
    surfaceSize_ = {static_cast<float>(width), static_cast<float>(height)};
    if (worldSize_.width <= 0 || worldSize_.height <= 0) worldSize_ = surfaceSize_;
    // World y points up, surface y down. With 800 x 600 points on 1600 x 1200 pixels the scales
    // are 2 and -2, so point (0, 0) lands on pixel (0, 1200) and (800, 600) on (1600, 0).
    projection_ =
        Transform::translation({0, surfaceSize_.height}) *
        Transform::scaling(surfaceSize_.width / worldSize_.width, -surfaceSize_.height / worldSize_.height);
    projectionScale_ = alongAxes(projection_.a, projection_.d);
    projectionOffset_ = alongAxes(projection_.tx, projection_.ty);
}

void SdlRenderer::beginFrame(Color background) {
    fitProjection();
    clips_.assign(1, toPixels({{}, surfaceSize_}));
    useTopClip();
    callsThisFrame_ = 0;
    if (!fillsPixels()) return;
    SDL_RenderSetClipRect(renderer_.get(), nullptr);
    SDL_SetRenderDrawColor(renderer_.get(), background.r, background.g, background.b, background.a);
    SDL_RenderClear(renderer_.get());
}

void SdlRenderer::endFrame() {
    // Must come before the count is taken, as it may add a call.
    flush();
    run_ = {};
    drawCalls_ = callsThisFrame_;
    SDL_RenderPresent(renderer_.get());
}

void SdlRenderer::pushClip(const Rect& world) {
    const SDL_Rect pixels = toPixels(projection_.apply(world));
    SDL_Rect visible{};
    // An empty clip is pushed too, so that each popClip() still matches its pushClip().
    if (!SDL_IntersectRect(&clips_.back(), &pixels, &visible)) visible = {};
    clips_.push_back(visible);
    useTopClip();
}

void SdlRenderer::popClip() {
    if (clips_.size() > 1) clips_.pop_back();
    useTopClip();
}

void SdlRenderer::useTopClip() {
    const SDL_Rect& top = clips_.back();
    clipStart_ = alongAxes(top.x, top.y);
    clipEnd_ = clipStart_ + alongAxes(top.w, top.h);
    clipHasChanged_ = true;
}

void SdlRenderer::drawTriangles(Texture* texture, std::span<const Vertex> vertices,
                                std::span<const int> indices, BlendMode blend) {
    if (SDL_RectEmpty(&clips_.back())) return;
    const PlacedTexture* placed = joinRun(texture, blend);
    const Transform toSurface = projection_ * transform();
    const auto corner = [&](std::size_t i) {
        const Vertex& vertex = vertices[indices[i]];
        const Edges uv = placed ? placed->onPage(alongAxes(vertex.uv.x, vertex.uv.y)) : Edges{};
        return SDL_Vertex{
            toSdl(toSurface.apply(vertex.position)), toSdl(vertex.color), {uv[kLeft], uv[kTop]}};
    };
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        if (isSoftware_)
            triangles_.addInPieces(corner(i), corner(i + 1), corner(i + 2), Triangles::kLargestTriangle,
                                   clips_.back());
        else
            triangles_.add(corner(i), corner(i + 1), corner(i + 2));
    }
}

// Nearly everything on the screen passes through here. The benchmark spritesInATree tells what a change
// costs.
void SdlRenderer::drawQuad(Texture* texture, const Rect& rect, const Rect& uvRect, Color color,
                           BlendMode blend) {
    if (color.a == 0) return;
    const Transform& toWorld = transform();
    if (toWorld.b != 0 || toWorld.c != 0) return drawTurnedQuad(texture, rect, uvRect, color, blend);

    // The flip makes up for the negative y scale: with 2 pixels a point and a surface 1200 high, y
    // from 100 to 150 becomes 1000 to 900, and 900 has to be the top edge.
    const Edges inWorld =
        flippedY(edgesOf(rect)) * alongAxes(toWorld.a, toWorld.d) + alongAxes(toWorld.tx, toWorld.ty);
    const Edges place = inWorld * projectionScale_ + projectionOffset_;
    // A quad outside the clip is squeezed onto its border: 810 to 850 against a clip ending at 800
    // gives 800 to 800. Leaving before joinRun() keeps it from breaking the run.
    if (isFlat(clamped(place, clipStart_, clipEnd_))) return;

    const PlacedTexture* placed = joinRun(texture, blend);
    const Edges uv = placed ? placed->onPage(edgesOf(uvRect)) : Edges{};
    if (isSoftware_) return addSoftwareQuad(toWholePixels(place), uv, color);
    triangles_.addQuad(toWholePixels(place), uv, color);
}

void SdlRenderer::addSoftwareQuad(Edges place, Edges uv, Color color) {
    // The library knows a rectangle only by its first corner at the top left.
    if (place[kLeft] > place[kRight]) {
        // Place and image are flipped together, so a mirrored quad still shows mirrored.
        place = flippedX(place);
        uv = flippedX(uv);
    }
    if (place[kTop] > place[kBottom]) {
        place = flippedY(place);
        uv = flippedY(uv);
    }
    Span u{uv[kLeft], uv[kRight]};
    Span v{uv[kTop], uv[kBottom]};
    if (run_.page) {
        u = wholePixels(u, static_cast<float>(run_.page->width()));
        v = wholePixels(v, static_cast<float>(run_.page->height()));
    }
    const SDL_Vertex topLeft{{place[kLeft], place[kTop]}, toSdl(color), {u.from, v.from}};
    const SDL_Vertex topRight{{place[kRight], place[kTop]}, toSdl(color), {u.to, v.from}};
    const SDL_Vertex bottomRight{{place[kRight], place[kBottom]}, toSdl(color), {u.to, v.to}};
    const SDL_Vertex bottomLeft{{place[kLeft], place[kBottom]}, toSdl(color), {u.from, v.to}};
    triangles_.addInPieces(topLeft, topRight, bottomRight, Triangles::kLargestRectangle, clips_.back());
    triangles_.addInPieces(topLeft, bottomRight, bottomLeft, Triangles::kLargestRectangle, clips_.back());
}

void SdlRenderer::drawTurnedQuad(Texture* texture, const Rect& rect, const Rect& uvRect, Color color,
                                 BlendMode blend) {
    // Here y counts up but v counts down the image, so the upper corners take uvRect's bottom().
    const Vertex corners[] = {{{rect.left(), rect.top()}, color, {uvRect.left(), uvRect.bottom()}},
                              {{rect.right(), rect.top()}, color, {uvRect.right(), uvRect.bottom()}},
                              {{rect.right(), rect.bottom()}, color, {uvRect.right(), uvRect.top()}},
                              {{rect.left(), rect.bottom()}, color, {uvRect.left(), uvRect.top()}}};
    constexpr int kTwoTriangles[] = {0, 1, 2, 0, 2, 3};
    drawTriangles(texture, corners, kTwoTriangles, blend);
}

inline const PlacedTexture* SdlRenderer::joinRun(Texture* texture, BlendMode blend) {
    const PlacedTexture* placed = texture ? TexturePages::placeOf(*texture) : nullptr;
    // addToRun() sets isInRun and flush() clears it, so the flag stands for a matching page. Plain
    // colours have no such flag and take the longer way each time.
    if (placed && placed->isInRun && blend == run_.blend && !clipHasChanged_) [[likely]]
        return placed;
    return addToRun(texture, blend);
}

const PlacedTexture* SdlRenderer::addToRun(Texture* texture, BlendMode blend) {
    PlacedTexture* placed = texture ? &pages_.place(*texture) : nullptr;
    const TexturePage* page = placed ? placed->page.get() : nullptr;
    const SDL_Rect& clip = clips_.back();
    // The clip's value counts, not the change: a push and a pop with nothing drawn between them
    // end no run.
    if (run_.page.get() != page || run_.blend != blend || !SDL_RectEquals(&run_.clip, &clip)) {
        flush();
        run_ = {placed ? placed->page : nullptr, blend, clip};
    }
    clipHasChanged_ = false;
    if (placed && !std::exchange(placed->isInRun, true)) runTextures_.emplace_back(texture);
    return placed;
}

void SdlRenderer::flush() {
    if (!triangles_.isEmpty()) {
        ++callsThisFrame_;
        if (fillsPixels()) drawRun();
    }
    triangles_.clear();
    // A texture may have lost its place since it joined, hence the check. With the flag left set,
    // joinRun() would take the texture for a member of the next run.
    for (const Texture* texture : runTextures_)
        if (PlacedTexture* placed = TexturePages::placeOf(*texture)) placed->isInRun = false;
    runTextures_.clear();
}

void SdlRenderer::drawRun() {
    for (Texture* texture : runTextures_) TexturePages::upload(*texture);
    SDL_Texture* page = run_.page ? run_.page->texture() : nullptr;
    // A null page means plain colours to the draw call, so a page without an SDL texture must not
    // get that far.
    if (run_.page && !page) return;

    const SDL_BlendMode blend = run_.blend == BlendMode::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    // SDL takes the blend mode of textured geometry from the texture and that of plain geometry
    // from the renderer.
    if (page) SDL_SetTextureBlendMode(page, blend);
    SDL_SetRenderDrawBlendMode(renderer_.get(), blend);
    SDL_RenderSetClipRect(renderer_.get(), &run_.clip);
    triangles_.draw(renderer_.get(), page);
}

Image SdlRenderer::readPixels() {
    Image image = Image::blank(static_cast<int>(surfaceSize_.width), static_cast<int>(surfaceSize_.height));
    SDL_RenderReadPixels(renderer_.get(), nullptr, SDL_PIXELFORMAT_RGBA32, image.rgba.data(), image.pitch());
    return image;
}

}  // namespace engine
