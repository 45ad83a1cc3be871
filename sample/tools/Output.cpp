/*
 * Writes built files below one folder, and repeats whatever goes to the folder of large images for
 * the small one. Plain files are written at once, while drawings are handed to Drawings and appear
 * with finish().
 */
#include "Output.h"

#include <fstream>
#include <optional>
#include <sstream>

namespace fs = std::filesystem;

namespace {

std::optional<std::string> nameForSmallDisplays(const std::string& name) {
    constexpr std::string_view kLarge = "common/UIResource_HD/";
    if (!name.starts_with(kLarge)) return std::nullopt;
    return "common/UIResource/" + name.substr(kLarge.size());
}

// The file beside an image that stretches lists its four edges. Other files stay as they are.
std::string withHalvedEdges(std::string_view content) {
    std::istringstream edges{std::string(content)};
    std::string halved;
    // Whole numbers, rounded towards 0: "10 11 0 7" becomes "5 5 0 3 ".
    for (int edge = 0; edges >> edge;) halved += std::to_string(edge / 2) + ' ';
    // Reading stops short of the end at anything that is no number, and then the content stays as
    // it was.
    return halved.empty() || !edges.eof() ? std::string(content) : halved;
}

}  // namespace

Output::Output(fs::path folder, const fs::path& cache) : folder_(std::move(folder)), drawings_(cache) {
    fs::remove_all(folder_);
}

bool Output::writeFile(const std::string& name, std::string_view content) const {
    const fs::path path = folder_ / name;
    fs::create_directories(path.parent_path());
    // Flushed here so that a failed write shows in the result.
    if (!(std::ofstream(path, std::ios::binary) << content << std::flush)) return false;
    const auto small = nameForSmallDisplays(name);
    // Goes one level deep, as the small name doesn't start with the large folder.
    return !small || writeFile(*small, withHalvedEdges(content));
}

void Output::writeImage(const std::string& name, const std::string& drawing) {
    drawings_.add(folder_ / name, drawing);
    if (const auto small = nameForSmallDisplays(name)) drawings_.add(folder_ / *small, drawing, 0.5);
}
