#pragma once

#include "engine/Edges.h"
#include "engine/Texture.h"

#include <SDL.h>

#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace engine {

// Hands out pieces of a length, and joins those that come back.
class FreeSpans {
public:
    explicit FreeSpans(int length) : length_(length), spans_{{0, length}} {}

    // Returns where the piece starts.
    std::optional<int> take(int length);
    void giveBack(int start, int length);
    bool isAllFree() const { return !spans_.empty() && spans_.begin()->second == length_; }

private:
    int length_;
    std::map<int, int> spans_;  // lengths by start
};

// One texture of the graphics card, on whose shelves images of about the same height lie side by side.
class TexturePage {
public:
    TexturePage(std::weak_ptr<SDL_Renderer> renderer, int width, int height, bool isSmooth);
    ~TexturePage();
    TexturePage(const TexturePage&) = delete;
    TexturePage& operator=(const TexturePage&) = delete;

    // Returns how many pages exist, for tests that look for leaks.
    static std::size_t liveCount() { return liveCount_; }

    std::optional<SDL_Rect> takeArea(int width, int height);
    void giveBack(const SDL_Rect& area);

    int width() const { return width_; }
    int height() const { return height_; }
    // Made on first use; null when the graphics card refuses it.
    SDL_Texture* texture();

private:
    struct Shelf {
        int height;
        FreeSpans columns;
    };
    std::optional<SDL_Rect> takeFromShelves(int width, int height, int maxShelfHeight);

    static std::size_t liveCount_;

    std::weak_ptr<SDL_Renderer> renderer_;
    int width_;
    int height_;
    bool isSmooth_;
    SDL_Texture* texture_ = nullptr;
    FreeSpans rows_;
    std::map<int, Shelf> shelves_;  // by their top
};

// Where a texture lies on its page. A page lives as long as something lies on it.
struct PlacedTexture : DeviceTexture {
    ~PlacedTexture() override { page->giveBack(area); }

    // Turns fractions of the texture into fractions of the page. A texture ends at its edges: beyond them
    // lies its neighbour, and one vertex outside the page would make the library refuse the whole run.
    Edges onPage(Edges uv) const { return clamped(origin + uv * extent, origin, origin + extent); }

    std::shared_ptr<TexturePage> page;
    SDL_Rect area{};  // with the border
    int border = 0;
    Edges origin{};
    Edges extent{};
    int generation = 0;
    bool isSmooth = true;
    bool isUploaded = false;
    bool isInRun = false;  // the renderer holds the texture for its next draw call
};

// Packs the renderer's textures into a few large pages, so that a whole crowd is drawn in one call. Very
// large images, and those that are not smoothed, get a page of their own.
class TexturePages {
public:
    explicit TexturePages(const std::shared_ptr<SDL_Renderer>& renderer);

    PlacedTexture& place(Texture& texture);
    // Where the texture was last placed, or null.
    static PlacedTexture* placeOf(const Texture& texture) {
        return static_cast<PlacedTexture*>(texture.deviceTexture());
    }
    // Brings the pixels of a placed texture to its page, as far as they aren't there yet.
    static void upload(Texture& texture);
    // After the graphics card has lost its memory, every texture is placed and uploaded again.
    void forgetAll();

private:
    std::unique_ptr<PlacedTexture> findRoom(const Texture& texture);

    std::weak_ptr<SDL_Renderer> renderer_;
    int side_;
    int generation_;
    std::vector<std::weak_ptr<TexturePage>> pages_;
};

}  // namespace engine
