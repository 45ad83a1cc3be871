#include "engine/Image.h"

#include <SDL.h>
#include <SDL_image.h>

#include <cstring>
#include <memory>
#include <mutex>

namespace engine {

namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// The library keeps an error text for each thread, which a thread that it did not start has to free itself.
struct ThreadEnd {
    ~ThreadEnd() { SDL_TLSCleanup(); }
};

// Workers decode side by side, and the library's own preparation is not made for that.
void prepareThread() {
    thread_local const ThreadEnd atThreadEnd;
    static std::once_flag once;
    std::call_once(once, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP); });
}

}  // namespace

Image Image::blank(int width, int height) {
    return {width, height, std::vector<std::uint8_t>(4 * static_cast<std::size_t>(width) * height)};
}

std::optional<Image> Image::load(const char* path) {
    prepareThread();
    Surface surface(IMG_Load_RW(SDL_RWFromFile(path, "rb"), 1));
    if (!surface || surface->w > kLargestSide || surface->h > kLargestSide) return {};
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) return {};

    Image image = blank(surface->w, surface->h);
    for (int y = 0; y < image.height; ++y) {
        const auto* row = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
        std::memcpy(image.pixel(0, y), row, image.pitch());
    }
    return image;
}

Color Image::at(int x, int y) const {
    if (x < 0 || y < 0 || x >= width || y >= height) return {0, 0, 0, 0};
    const std::uint8_t* bytes = pixel(x, y);
    return {bytes[0], bytes[1], bytes[2], bytes[3]};
}

bool Image::savePng(const char* path) const {
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(rgba.data()), width,
                                                             height, 32, pitch(), SDL_PIXELFORMAT_RGBA32));
    return surface && IMG_SavePNG(surface.get(), path) == 0;
}

}  // namespace engine
