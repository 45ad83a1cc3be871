#include "engine/SdlRenderer.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine {

namespace {

SDL_Color toSdl(Color color) {
    return {color.r, color.g, color.b, color.a};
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
    const int left = round(rect.left());
    const int top = round(rect.bottom());
    return {left, top, round(rect.right()) - left, round(rect.top()) - top};
}

// The software renderer makes room for all of a rectangle, seen or not, and loses count of the pixels in a
// large triangle. Pixels a side.
constexpr float kLargestRectangle = 4096;
constexpr float kLargestTriangle = 256;

// To a whole pixel. What lies in the middle between two goes the same way on all edges, despite rounding
// errors: else an image would now and then be a pixel wider than it is.
Point toPixel(Point place) {
    constexpr float kHalf = 0.5F + 1 / 256.0F;
    return {std::floor(place.x + kHalf), std::floor(place.y + kHalf)};
}

// A texture ends at its edges: beyond them lies its neighbour on the page, and one vertex outside the page
// would make the library refuse the whole run.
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
    const float low = std::floor(std::min(uv.from, uv.to) * pixels + kHair);
    const float high = std::ceil(std::max(uv.from, uv.to) * pixels - kHair);
    if (uv.from <= uv.to) return {fraction((low + kHair) / pixels), fraction((high + kHair) / pixels)};
    return {fraction((high + kHair) / pixels), fraction((low - kHair) / pixels)};
}

}  // namespace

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
    projection_ =
        Transform::translation({0, surfaceSize_.height}) *
        Transform::scaling(surfaceSize_.width / worldSize_.width, -surfaceSize_.height / worldSize_.height);
}

void SdlRenderer::beginFrame(Color background) {
    fitProjection();
    setTransform({});
    clips_.assign(1, toPixels({{}, surfaceSize_}));
    callsThisFrame_ = 0;
    if (!fillsPixels()) return;
    SDL_RenderSetClipRect(renderer_.get(), nullptr);
    SDL_SetRenderDrawColor(renderer_.get(), background.r, background.g, background.b, background.a);
    SDL_RenderClear(renderer_.get());
}

void SdlRenderer::endFrame() {
    flush();
    run_ = {};
    drawCalls_ = callsThisFrame_;
    SDL_RenderPresent(renderer_.get());
}

void SdlRenderer::pushClip(const Rect& world) {
    const SDL_Rect pixels = toPixels(projection_.apply(world));
    SDL_Rect visible{};
    if (!SDL_IntersectRect(&clips_.back(), &pixels, &visible)) visible = {};
    clips_.push_back(visible);
}

void SdlRenderer::popClip() {
    if (clips_.size() > 1) clips_.pop_back();
}

void SdlRenderer::drawTriangles(Texture* texture, std::span<const Vertex> vertices,
                                std::span<const int> indices, BlendMode blend) {
    if (isHidden()) return;
    const PlacedTexture* placed = joinRun(texture, blend);
    const Transform toSurface = projection_ * transform();
    const int first = static_cast<int>(vertices_.size());
    for (const Vertex& vertex : vertices) {
        const SDL_FPoint uv =
            placed ? placed->onPage(fraction(vertex.uv.x), fraction(vertex.uv.y)) : SDL_FPoint{};
        vertices_.push_back({toSdl(toSurface.apply(vertex.position)), toSdl(vertex.color), uv});
    }
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
        addTriangle(first + indices[i], first + indices[i + 1], first + indices[i + 2], kLargestTriangle);
}

void SdlRenderer::drawQuad(Texture* texture, const Rect& rect, const Rect& uvRect, Color color,
                           BlendMode blend) {
    if (isHidden() || color.a == 0) return;

    const Transform toSurface = projection_ * transform();
    Point topLeft = toSurface.apply(Point{rect.left(), rect.top()});
    Point bottomRight = toSurface.apply(Point{rect.right(), rect.bottom()});
    Point topRight = toSurface.apply(Point{rect.right(), rect.top()});
    Point bottomLeft = toSurface.apply(Point{rect.left(), rect.bottom()});
    Span u{uvRect.left(), uvRect.right()};
    Span v{uvRect.bottom(), uvRect.top()};

    const bool upright = toSurface.b == 0 && toSurface.c == 0;
    if (upright) {
        // The library knows a rectangle only by its first corner at the top left.
        if (topLeft.x > bottomRight.x) {
            std::swap(topLeft.x, bottomRight.x);
            std::swap(u.from, u.to);
        }
        if (topLeft.y > bottomRight.y) {
            std::swap(topLeft.y, bottomRight.y);
            std::swap(v.from, v.to);
        }
        if (!reachesClip(topLeft, bottomRight)) return;
        topLeft = toPixel(topLeft);
        bottomRight = toPixel(bottomRight);
        topRight = {bottomRight.x, topLeft.y};
        bottomLeft = {topLeft.x, bottomRight.y};
    }

    if (const PlacedTexture* placed = joinRun(texture, blend)) {
        const SDL_FPoint from = placed->onPage(fraction(u.from), fraction(v.from));
        const SDL_FPoint to = placed->onPage(fraction(u.to), fraction(v.to));
        u = {from.x, to.x};
        v = {from.y, to.y};
        if (isSoftware_ && upright) {
            u = wholePixels(u, static_cast<float>(placed->page->width()));
            v = wholePixels(v, static_cast<float>(placed->page->height()));
        }
    }
    const SDL_Color shade = toSdl(color);
    const int first = static_cast<int>(vertices_.size());
    vertices_.insert(vertices_.end(), {{toSdl(topLeft), shade, {u.from, v.from}},
                                       {toSdl(topRight), shade, {u.to, v.from}},
                                       {toSdl(bottomRight), shade, {u.to, v.to}},
                                       {toSdl(bottomLeft), shade, {u.from, v.to}}});
    const float largest = upright ? kLargestRectangle : kLargestTriangle;
    addTriangle(first, first + 1, first + 2, largest);
    addTriangle(first, first + 2, first + 3, largest);
}

void SdlRenderer::addTriangle(int a, int b, int c, float largestSide) {
    if (isSoftware_) {
        if (!isSeen(a, b, c)) return;
        const float longest = std::max({sideBetween(a, b), sideBetween(b, c), sideBetween(c, a)});
        if (longest > largestSide) {
            if (longest == sideBetween(b, c)) return halve(b, c, a);
            if (longest == sideBetween(c, a)) return halve(c, a, b);
            return halve(a, b, c);
        }
    }
    indices_.insert(indices_.end(), {a, b, c});
}

// A triangle without a place, as when somebody divided by 0, isn't seen either.
bool SdlRenderer::isSeen(int a, int b, int c) const {
    const SDL_FPoint corners[] = {vertices_[a].position, vertices_[b].position, vertices_[c].position};
    const SDL_Rect& clip = clips_.back();
    const auto reaches = [&](auto isInside) { return std::ranges::any_of(corners, isInside); };
    return std::ranges::all_of(corners,
                               [](SDL_FPoint corner) { return std::isfinite(corner.x + corner.y); }) &&
           reaches([&](SDL_FPoint corner) { return corner.x > clip.x; }) &&
           reaches([&](SDL_FPoint corner) { return corner.x < clip.x + clip.w; }) &&
           reaches([&](SDL_FPoint corner) { return corner.y > clip.y; }) &&
           reaches([&](SDL_FPoint corner) { return corner.y < clip.y + clip.h; });
}

float SdlRenderer::sideBetween(int a, int b) const {
    const SDL_FPoint from = vertices_[a].position;
    const SDL_FPoint to = vertices_[b].position;
    return std::max(std::abs(from.x - to.x), std::abs(from.y - to.y));
}

// Cuts through the middle of the side from a to b.
void SdlRenderer::halve(int a, int b, int c) {
    const SDL_Vertex from = vertices_[a];
    const SDL_Vertex to = vertices_[b];
    const int middle = static_cast<int>(vertices_.size());
    vertices_.push_back(
        {{std::midpoint(from.position.x, to.position.x), std::midpoint(from.position.y, to.position.y)},
         {std::midpoint(from.color.r, to.color.r), std::midpoint(from.color.g, to.color.g),
          std::midpoint(from.color.b, to.color.b), std::midpoint(from.color.a, to.color.a)},
         {std::midpoint(from.tex_coord.x, to.tex_coord.x), std::midpoint(from.tex_coord.y, to.tex_coord.y)}});
    addTriangle(a, middle, c, kLargestTriangle);
    addTriangle(middle, b, c, kLargestTriangle);
}

bool SdlRenderer::reachesClip(Point topLeft, Point bottomRight) const {
    const SDL_Rect& clip = clips_.back();
    return bottomRight.x > clip.x && topLeft.x < clip.x + clip.w && bottomRight.y > clip.y &&
           topLeft.y < clip.y + clip.h;
}

const PlacedTexture* SdlRenderer::joinRun(Texture* texture, BlendMode blend) {
    const PlacedTexture* placed = texture ? &pages_.place(*texture) : nullptr;
    const TexturePage* page = placed ? placed->page.get() : nullptr;
    const SDL_Rect& clip = clips_.back();
    if (run_.page.get() != page || run_.blend != blend || !SDL_RectEquals(&run_.clip, &clip)) {
        flush();
        run_ = {placed ? placed->page : nullptr, blend, clip};
    }
    if (texture && (runTextures_.empty() || runTextures_.back().get() != texture))
        runTextures_.emplace_back(texture);
    return placed;
}

void SdlRenderer::flush() {
    if (!indices_.empty()) {
        ++callsThisFrame_;
        if (fillsPixels()) drawRun();
    }
    vertices_.clear();
    indices_.clear();
    runTextures_.clear();
}

void SdlRenderer::drawRun() {
    for (Texture* texture : runTextures_) TexturePages::upload(*texture);
    SDL_Texture* page = run_.page ? run_.page->texture() : nullptr;
    if (run_.page && !page) return;

    const SDL_BlendMode blend = run_.blend == BlendMode::Add ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    if (page) SDL_SetTextureBlendMode(page, blend);
    SDL_SetRenderDrawBlendMode(renderer_.get(), blend);
    SDL_RenderSetClipRect(renderer_.get(), &run_.clip);
    SDL_RenderGeometry(renderer_.get(), page, vertices_.data(), static_cast<int>(vertices_.size()),
                       indices_.data(), static_cast<int>(indices_.size()));
}

Image SdlRenderer::readPixels() {
    Image image = Image::blank(static_cast<int>(surfaceSize_.width), static_cast<int>(surfaceSize_.height));
    SDL_RenderReadPixels(renderer_.get(), nullptr, SDL_PIXELFORMAT_RGBA32, image.rgba.data(), image.pitch());
    return image;
}

}  // namespace engine
