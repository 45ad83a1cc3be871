#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Turns SVG drawings into the PNG and JPEG files that the client reads. Each result is kept in a cache folder
// under the digest of its drawing, so that a build renders only what has changed.
class Drawings {
public:
    // Where a drawing lies in its sheet, and where that part begins in the drawing; all in pixels.
    struct SheetPart {
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
        int left = 0;
        int top = 0;
    };

    explicit Drawings(std::filesystem::path cache);

    // Notes an image for finish(), in place of an earlier one with this path. A name that ends in ".jp" or
    // ".jpg" gives a JPEG file.
    void add(const std::filesystem::path& image, std::string drawing, double scale = 1);
    // Renders what was added. Returns false when a drawing is broken.
    bool finish();

    // Cuts the empty margins off the drawings and packs them into one image, at once.
    std::optional<std::vector<SheetPart>> writeSheet(const std::filesystem::path& image,
                                                     std::span<const std::string> drawings);

private:
    struct Job {
        std::string drawing;
        double scale = 1;
    };
    bool write(const std::filesystem::path& image, const Job& job) const;

    std::filesystem::path cache_;
    std::map<std::filesystem::path, Job> jobs_;
};
