/*
 * Renders SVG text with librsvg onto cairo surfaces and keeps the results in a cache folder, named
 * by a hash of what went into them. Single images are first collected in a map; finish() then
 * shares them out among threads, and each job renders its file unless the cache has it, and copies
 * it into place. Sheets are made at once in the calling thread: the drawings are rendered,
 * cropped, arranged in rows and painted into one image, with a text list of the parts beside it in
 * the cache. Later calls for the same drawings read that list back.
 */
#include "Drawings.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <fstream>
#include <memory>
#include <thread>
#include <utility>

namespace fs = std::filesystem;

namespace {

constexpr int kSheetWidth = 1024;
constexpr int kSheetGap = 2;

template <auto Free>
struct FreeWith {
    // The release function is part of the type, so the pointer needs no room for a deleter. A
    // unique_ptr doesn't call it for null.
    void operator()(auto* object) const { Free(object); }
};
using Surface = std::unique_ptr<cairo_surface_t, FreeWith<cairo_surface_destroy>>;
using Canvas = std::unique_ptr<cairo_t, FreeWith<cairo_destroy>>;
template <class T>
using GlibObject = std::unique_ptr<T, FreeWith<g_object_unref>>;

Surface blank(double width, double height) {
    // Rounds to whole pixels but keeps at least one: 0.4 gives 1, and 12.5 gives 13.
    const auto pixels = [](double length) { return std::max(1, static_cast<int>(std::lround(length))); };
    return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels(width), pixels(height)));
}

// Null for a drawing that is broken or has no size.
Surface render(const std::string& drawing, double scale) {
    const GlibObject<RsvgHandle> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.data()), drawing.size(), nullptr));
    double width = 0;
    double height = 0;
    if (!handle || !rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height)) return nullptr;
    Surface surface = blank(width * scale, height * scale);
    const Canvas canvas(cairo_create(surface.get()));
    // The canvas does the scaling, so the viewport below stays in the drawing's own size. At 0.5 a
    // drawing of 100 by 40 fills a surface of 50 by 20.
    cairo_scale(canvas.get(), scale, scale);
    const RsvgRectangle whole{0, 0, width, height};
    return rsvg_handle_render_document(handle.get(), canvas.get(), &whole, nullptr) ? std::move(surface)
                                                                                    : nullptr;
}

bool savePng(const Surface& surface, const fs::path& path) {
    // Null counts as a failure, so a caller can pass on what render() returned without a check.
    return surface && cairo_surface_write_to_png(surface.get(), path.c_str()) == CAIRO_STATUS_SUCCESS;
}

bool convertToJpeg(const fs::path& path) {
    // The image is wholly in memory before the save starts, which lets the JPEG replace the PNG at
    // the same path.
    const GlibObject<GdkPixbuf> image(gdk_pixbuf_new_from_file(path.c_str(), nullptr));
    return image && gdk_pixbuf_save(image.get(), path.c_str(), "jpeg", nullptr, "quality", "92", nullptr);
}

// The smallest rectangle around all pixels that show.
Drawings::SheetPart visiblePart(const Surface& surface) {
    const int width = cairo_image_surface_get_width(surface.get());
    const int height = cairo_image_surface_get_height(surface.get());
    const auto* pixels = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface.get()));
    // The bounds start inside out, so that the first visible pixel sets them.
    int left = width - 1, top = height - 1, right = 0, bottom = 0;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Colours are stored multiplied by their alpha, so a fully transparent pixel is 0 as a
            // whole. One pointer can run through the rows, since rows of 4-byte pixels have no
            // padding.
            if (*pixels++ == 0) continue;
            left = x < left ? x : left;
            right = x > right ? x : right;
            top = y < top ? y : top;
            bottom = y;
        }
    }
    // An empty drawing of 100 by 40 leaves left at 99 and right at 0, and gets one pixel from its
    // middle, at 50, 20.
    if (right < left) return {.width = 1, .height = 1, .left = width / 2, .top = height / 2};
    // Both edges belong to the part, hence the 1: columns 10 to 19 are 10 wide.
    return {.width = right - left + 1, .height = bottom - top + 1, .left = left, .top = top};
}

// Fills rows from left to right, and returns the height of the sheet.
int arrange(std::vector<Drawings::SheetPart>& parts) {
    // Parts of 600 by 30 and 500 by 20: the first lies at 0, 0 and moves x to 602. As 602 + 500 is
    // more than 1024, the second goes to 0, 32, and the height is 52.
    int x = 0, y = 0, rowHeight = 0;
    for (Drawings::SheetPart& part : parts) {
        if (x + part.width > kSheetWidth) {
            x = 0;
            // Adds the height of the row that ends and sets it to 0 for the next one, in one step.
            y += std::exchange(rowHeight, 0) + kSheetGap;
        }
        part.x = x;
        part.y = y;
        x += part.width + kSheetGap;
        rowHeight = std::max(rowHeight, part.height);
    }
    return y + rowHeight;
}

bool renderSheet(std::span<const std::string> drawings, const fs::path& image, const fs::path& list) {
    std::vector<Surface> surfaces;
    std::vector<Drawings::SheetPart> parts;
    for (const std::string& drawing : drawings) {
        // One broken drawing gives up the whole sheet, before any file is written.
        if (!surfaces.emplace_back(render(drawing, 1))) return false;
        parts.push_back(visiblePart(surfaces.back()));
    }
    const int height = arrange(parts);
    // A part wider than kSheetWidth widens the sheet. Without drawings the sheet is a single
    // pixel, as blank() raises the height from 0 to 1.
    int width = 1;
    for (const Drawings::SheetPart& part : parts) width = std::max(width, part.x + part.width);

    const Surface sheet = blank(width, height);
    const Canvas canvas(cairo_create(sheet.get()));
    std::string lines;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const auto [x, y, partWidth, partHeight, left, top] = parts[i];
        // Shifts the drawing so that the corner of its visible part meets x, y: with x 602 and
        // left 10 it starts at 592. The rectangle then keeps its margins off the neighbours.
        cairo_set_source_surface(canvas.get(), surfaces[i].get(), x - left, y - top);
        cairo_rectangle(canvas.get(), x, y, partWidth, partHeight);
        cairo_fill(canvas.get());
        lines += fmt::format("{} {} {} {} {} {}\n", x, y, partWidth, partHeight, left, top);
    }
    // The list comes after the image, because writeSheet() takes the list as the sign that both
    // are there.
    return savePng(sheet, image) && std::ofstream(list) << lines;
}

std::string digestOf(const std::string& text) {
    return fmt::format("{:016x}", std::hash<std::string>()(text));
}

void copyOver(const fs::path& from, const fs::path& to) {
    // The error is ignored; if the folder really is missing, copy_file below throws.
    std::error_code madeByAnotherThread;
    fs::create_directories(to.parent_path(), madeByAnotherThread);
    fs::copy_file(from, to, fs::copy_options::overwrite_existing);
}

}  // namespace

Drawings::Drawings(fs::path cache) : cache_(std::move(cache)) {
    fs::create_directories(cache_);
}

void Drawings::add(const fs::path& image, std::string drawing, double scale) {
    jobs_[image] = {std::move(drawing), scale};
}

bool Drawings::finish() {
    // A vector lets the threads pick jobs by number, which a map can't.
    const std::vector jobs(jobs_.begin(), jobs_.end());
    std::atomic<std::size_t> next = 0;
    std::atomic<bool> complete = true;
    const auto work = [&] {
        // The atomic counter gives each index to one thread only. A broken drawing doesn't end the
        // loop, so one run names all of them.
        for (std::size_t i = next++; i < jobs.size(); i = next++) {
            if (write(jobs[i].first, jobs[i].second)) continue;
            fmt::print(stderr, "error: the drawing for {} is broken\n", jobs[i].first.string());
            complete = false;
        }
    };
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1U, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back(work);
    // Destroying a jthread joins it, so this waits for the work to end. It has to come before the
    // result is read.
    workers.clear();
    return complete;
}

bool Drawings::write(const fs::path& image, const Job& job) const {
    const bool isJpeg = image.extension().string().starts_with(".jp");
    // Scale and format are part of the key, so the half-size copy and the JPEG of a drawing don't
    // take the place of its PNG.
    const fs::path cached = cache_ / digestOf(fmt::format("{} {} {}", job.drawing, job.scale, isJpeg));
    if (!fs::exists(cached)) {
        // Two threads may render the same drawing for two names.
        const fs::path unfinished = cache_ / (digestOf(image.string()) + ".part");
        if (!savePng(render(job.drawing, job.scale), unfinished) || (isJpeg && !convertToJpeg(unfinished)))
            return false;
        // The cached name appears only once the file is complete. The unfinished name comes from
        // the image's path, which is unique among the jobs, so two threads don't write to the same
        // one.
        fs::rename(unfinished, cached);
    }
    copyOver(cached, image);
    return true;
}

std::optional<std::vector<Drawings::SheetPart>> Drawings::writeSheet(const fs::path& image,
                                                                     std::span<const std::string> drawings) {
    const fs::path cached = cache_ / digestOf(fmt::format("{}", fmt::join(drawings, "")));
    const fs::path list = cached.string() + ".parts";
    if (!fs::exists(list) && !renderSheet(drawings, cached, list)) return std::nullopt;
    copyOver(cached, image);

    // Fresh and cached sheets both take their numbers from the list, which has a line for each
    // drawing in the order given.
    std::vector<SheetPart> parts(drawings.size());
    std::ifstream lines(list);
    for (SheetPart& part : parts)
        lines >> part.x >> part.y >> part.width >> part.height >> part.left >> part.top;
    return parts;
}
