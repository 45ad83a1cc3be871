/*
 * Finds each texture a place on a page and copies its pixels there. A page is cut into horizontal
 * shelves, and FreeSpans tracks both the free rows of the page and the free columns of each shelf.
 * place() must come before upload(), which does nothing for a texture without a place. The place
 * belongs to the texture as its device texture; destroying it returns the area to the page. A
 * generation number marks which places are still good after the card's memory is lost.
 */
#include "engine/TexturePages.h"

#include "engine/Log.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

// The longest side of a shared page; the constructor lowers it to what the card allows.
constexpr int kPageSide = 4096;
// An image's outermost pixels are repeated around it, so that smoothing never reaches a neighbour.
constexpr int kBorder = 1;

// Counts through all renderers, since a texture may outlive the one that placed it.
int nextGeneration() {
    // The first number handed out is 1, so the 0 of a fresh PlacedTexture matches no generation.
    static int generation = 0;
    return ++generation;
}

// Copies an area that may reach one pixel beyond the image, whose edge is then repeated.
Image copyWithEdges(const Image& source, const SDL_Rect& area) {
    constexpr std::size_t kPixelBytes = 4;
    Image copy = Image::blank(area.w, area.h);
    // Only columns from left up to right exist in the image. For an image 10 wide and an area from
    // -1 with width 12, they are 0 and 10: columns 0 and 11 of the copy repeat pixels 0 and 9, and
    // the ten real pixels start at column 1.
    const int left = std::max(area.x, 0);
    const int right = std::min(area.x + area.w, source.width);
    for (int y = 0; y < area.h; ++y) {
        const int row = std::clamp(area.y + y, 0, source.height - 1);
        std::memcpy(copy.pixel(0, y), source.pixel(left, row), kPixelBytes);
        std::memcpy(copy.pixel(area.w - 1, y), source.pixel(right - 1, row), kPixelBytes);
        std::memcpy(copy.pixel(left - area.x, y), source.pixel(left, row), kPixelBytes * (right - left));
    }
    return copy;
}

}  // namespace

std::optional<int> FreeSpans::take(int length) {
    // Takes the first span that is long enough, by position. From a single span of 100 at 0, a
    // piece of 30 starts at 0 and leaves 70 at 30.
    const auto span = std::ranges::find_if(spans_, [&](const auto& entry) { return entry.second >= length; });
    if (span == spans_.end()) return std::nullopt;
    const auto [start, available] = *span;
    spans_.erase(span);
    if (available > length) spans_.emplace(start + length, available - length);
    return start;
}

void FreeSpans::giveBack(int start, int length) {
    // Joins the span behind first, then the one before. With 0 to 10 and 30 to 100 free, giving
    // back 20 at 10 first makes 90 at 10, then 100 at 0. Without joining, isAllFree() would never
    // see the full length again.
    if (const auto next = spans_.extract(start + length)) length += next.mapped();
    const auto span = spans_.emplace(start, length).first;
    if (span == spans_.begin()) return;
    auto& [previousStart, previousLength] = *std::prev(span);
    if (previousStart + previousLength != start) return;
    previousLength += length;
    spans_.erase(span);
}

std::size_t TexturePage::liveCount_ = 0;

TexturePage::TexturePage(std::weak_ptr<SDL_Renderer> renderer, int width, int height, bool isSmooth)
    : renderer_(std::move(renderer)), width_(width), height_(height), isSmooth_(isSmooth), rows_(height) {
    ++liveCount_;
}

// A renderer that is destroyed takes its textures along.
TexturePage::~TexturePage() {
    --liveCount_;
    if (texture_ && !renderer_.expired()) SDL_DestroyTexture(texture_);
}

std::optional<SDL_Rect> TexturePage::takeArea(int width, int height) {
    // How high a shelf may be without wasting too much: for a height of 40 it is 40 + 10 + 8 = 58.
    const int fittingHeight = height + height / 4 + 8;
    if (const auto area = takeFromShelves(width, height, fittingHeight)) return area;
    // A new shelf gets exactly the height asked for, and is tried at once by the next line.
    if (const auto top = rows_.take(height)) shelves_.emplace(*top, Shelf{height, FreeSpans(width_)});
    if (const auto area = takeFromShelves(width, height, fittingHeight)) return area;
    // A shelf that is much too high still costs less than another page.
    return takeFromShelves(width, height, height_);
}

std::optional<SDL_Rect> TexturePage::takeFromShelves(int width, int height, int maxShelfHeight) {
    for (auto& [top, shelf] : shelves_) {
        if (shelf.height < height || shelf.height > maxShelfHeight) continue;
        if (const auto left = shelf.columns.take(width)) return SDL_Rect{*left, top, width, height};
    }
    return std::nullopt;
}

void TexturePage::giveBack(const SDL_Rect& area) {
    // The area must be one that takeArea() returned, since its y is the key of its shelf.
    Shelf& shelf = shelves_.at(area.y);
    shelf.columns.giveBack(area.x, area.w);
    if (!shelf.columns.isAllFree()) return;
    // An empty shelf returns its rows, so that a shelf of another height can stand there. This
    // comes before the erase, which destroys the shelf that is read here.
    rows_.giveBack(area.y, shelf.height);
    shelves_.erase(area.y);
}

SDL_Texture* TexturePage::texture() {
    if (texture_) return texture_;
    texture_ = SDL_CreateTexture(renderer_.lock().get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                 width_, height_);
    // This binds the texture behind the back of SDL's queue, so it is done only here: the upload that follows
    // makes SDL forget what it believes to be bound.
    if (texture_) SDL_SetTextureScaleMode(texture_, isSmooth_ ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    return texture_;
}

TexturePages::TexturePages(const std::shared_ptr<SDL_Renderer>& renderer)
    : renderer_(renderer), side_(kPageSide), generation_(nextGeneration()) {
    SDL_RendererInfo info;
    SDL_GetRendererInfo(renderer.get(), &info);
    // A limit of 0 says nothing and is passed over.
    for (const int max : {info.max_texture_width, info.max_texture_height})
        if (max > 0) side_ = std::min(side_, max);
}

PlacedTexture& TexturePages::place(Texture& texture) {
    PlacedTexture* known = placeOf(texture);
    // A place is used again only if it is of this generation and the smoothing hasn't changed,
    // since smoothing belongs to the whole page.
    if (known && known->generation == generation_ && known->isSmooth == texture.isSmooth()) return *known;

    auto room = findRoom(texture);
    const auto width = static_cast<float>(room->page->width());
    const auto height = static_cast<float>(room->page->height());
    // The origin skips the border: an area at x 100 with border 1 on a page 4096 wide starts at
    // 101 / 4096.
    room->origin = alongAxes(static_cast<float>(room->area.x + room->border) / width,
                             static_cast<float>(room->area.y + room->border) / height);
    room->extent = alongAxes(texture.pixelSize().width / width, texture.pixelSize().height / height);
    room->generation = generation_;
    room->isSmooth = texture.isSmooth();
    PlacedTexture& placed = *room;
    // Destroys the old place, if there is one, which gives its area back. The reference stays
    // good, as only the pointer to the new place moves.
    texture.setDeviceTexture(std::move(room));
    return placed;
}

std::unique_ptr<PlacedTexture> TexturePages::findRoom(const Texture& texture) {
    const auto width = static_cast<int>(texture.pixelSize().width);
    const auto height = static_cast<int>(texture.pixelSize().height);
    auto room = std::make_unique<PlacedTexture>();
    const auto takeFrom = [&](std::shared_ptr<TexturePage> page) {
        const auto area = page->takeArea(width + 2 * room->border, height + 2 * room->border);
        room->page = std::move(page);
        room->area = area.value_or(SDL_Rect{});
        return area.has_value();
    };
    // With a side of 4096, a smooth image 2048 long still shares a page and one of 2049 doesn't. A
    // page of its own needs no border and isn't listed in pages_, so nothing else is put on it.
    if (!texture.isSmooth() || std::max(width, height) > side_ / 2) {
        takeFrom(std::make_shared<TexturePage>(renderer_, width, height, texture.isSmooth()));
        return room;
    }

    room->border = kBorder;
    // The list doesn't keep pages alive. Dead ones go first, so that each lock() below gives a
    // page.
    std::erase_if(pages_, [](const auto& page) { return page.expired(); });
    for (const auto& page : pages_)
        if (takeFrom(page.lock())) return room;
    takeFrom(std::make_shared<TexturePage>(renderer_, side_, side_, true));
    pages_.push_back(room->page);
    return room;
}

void TexturePages::upload(Texture& texture) {
    PlacedTexture* device = placeOf(texture);
    if (!device) return;
    PlacedTexture& placed = *device;
    Rect changed = texture.takeChangedArea();
    // The first upload to a place takes the whole texture, whatever was changed before.
    if (!std::exchange(placed.isUploaded, true)) changed = {{}, texture.pixelSize()};
    SDL_Texture* page = placed.page->texture();
    if (changed.isEmpty() || !page) return;

    const int border = placed.border;
    // Still in the image's own pixels: a whole image of 10 by 10 with border 1 gives -1, -1, 12,
    // 12.
    SDL_Rect area{static_cast<int>(changed.left()) - border, static_cast<int>(changed.bottom()) - border,
                  static_cast<int>(changed.size.width) + 2 * border,
                  static_cast<int>(changed.size.height) + 2 * border};
    // The file may have gone, or changed its size, since it was first read.
    const Image& source = texture.source();
    const bool isIntact =
        Size{static_cast<float>(source.width), static_cast<float>(source.height)} == texture.pixelSize();
    if (!isIntact) log("picture lost: %s", texture.path().c_str());
    const Image pixels = isIntact ? copyWithEdges(source, area) : Image::blank(area.w, area.h);
    // Only after the copy, since source refers to the texture's own pixels.
    texture.releaseSource();

    // Now in the page's pixels: -1 becomes the left end of the placed area, border included.
    area.x += placed.area.x + border;
    area.y += placed.area.y + border;
    SDL_UpdateTexture(page, &area, pixels.rgba.data(), pixels.pitch());
}

void TexturePages::forgetAll() {
    // Every earlier place now fails the check in place(). The old pages live on until the last
    // texture on them is placed anew or destroyed.
    generation_ = nextGeneration();
    pages_.clear();
}

}  // namespace engine
