/*
 * Makes maps and animations for tests out of characters and plain colours, without any drawn
 * resources. write() derives a picture of two tiles and the four layers of a map file from the
 * same lines of text. load() writes these into the stage's folder, launches the map and waits for
 * it, and on() does so for a new map. paintedAnimation() builds its frames in memory, with the
 * same paint() that colours the tiles.
 */
#include "support/DrawnMap.h"

#include "engine/Async.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <iterator>

namespace test {

using namespace VLEngine;

namespace {

// Fills a strip over the full height of the image. The strip has to lie within the image's width,
// as nothing is clipped here.
void paint(engine::Image& image, int left, int width, engine::Color color) {
    for (int y = 0; y < image.height; ++y)
        for (int x = left; x < left + width; ++x) {
            std::uint8_t* pixel = image.pixel(x, y);
            pixel[0] = color.r;
            pixel[1] = color.g;
            pixel[2] = color.b;
            pixel[3] = color.a;
        }
}

// One layer of a map file: what the function makes of each character.
std::string layerText(const char* name, const std::vector<std::string>& lines, int (*number)(char)) {
    // Cells follow each other row by row without line breaks, each with a comma after it: the
    // ground layer turns ".#" into "1,2,".
    std::string csv;
    for (const std::string& line : lines)
        for (const char cell : line) fmt::format_to(std::back_inserter(csv), "{},", number(cell));
    return fmt::format("<layer name=\"{}\"><data encoding=\"csv\">{}</data></layer>\n", name, csv);
}

}  // namespace

std::string DrawnMap::write(const TemporaryFolder& folder, const char* name,
                            const std::vector<std::string>& lines) {
    constexpr int kSide = static_cast<int>(kCell);
    // Tile numbers start at 1 from the left, so 1 is ground and 2 is wall, as the ground layer
    // uses them; 0 leaves a cell empty.
    engine::Image tiles = engine::Image::blank(2 * kSide, kSide);
    paint(tiles, 0, kSide, kGround);
    paint(tiles, kSide, kSide, kWall);
    // The width is taken from the first line, so there has to be one, and the others must be
    // equally long. Each character goes through all four layers: '#' gives ground 2 and mask 1,
    // 'o' gives ground 1 and object 1, and '3' gives ground 1 and dynamic 3.
    const std::string map = folder.write(
        std::string("maps/") + name,
        fmt::format(
            "<map orientation=\"orthogonal\" width=\"{}\" height=\"{}\" tilewidth=\"{}\" tileheight=\"{}\">\n"
            "<tileset firstgid=\"1\" tilewidth=\"{}\" tileheight=\"{}\" columns=\"2\" tilecount=\"2\">"
            "<image source=\"tiles.png\"/></tileset>\n{}{}{}{}</map>",
            lines.front().size(), lines.size(), kSide, kSide, kSide, kSide,
            layerText("ground", lines, [](char cell) { return cell == '#' ? 2 : 1; }),
            layerText("mask", lines, [](char cell) { return cell == '#' ? 1 : 0; }),
            layerText("object", lines, [](char cell) { return cell == 'o' ? 1 : 0; }),
            layerText("dynamic", lines, [](char cell) { return std::isdigit(cell) ? cell - '0' : 0; })));
    // The picture has the same name for every map, so maps written to one folder share it.
    tiles.savePng((folder / "maps/tiles.png").c_str());
    return map;
}

DrawnMap* DrawnMap::on(Stage& stage, const std::vector<std::string>& lines) {
    auto* map = engine::make<DrawnMap>();
    map->load(stage, lines);
    return map;
}

void DrawnMap::load(Stage& stage, const std::vector<std::string>& lines) {
    // A map that is loaded again already has its parent and must not be shown twice.
    if (!getParent()) stage.show(this);
    setHaveDynMask(true);
    launchMap(write(stage.folder(), "test.tmx", lines).c_str());
    // Launching leaves work to the workers. Waiting for them and then running one frame lets the
    // map take up the results before the test goes on.
    engine::finishAsyncWork();
    stage.nextFrame();
}

VLAnimation* paintedAnimation(engine::Size size, const std::vector<engine::Color>& colors,
                              EnumFrameAnchor anchor) {
    // The strips are painted in whole pixels while the frames below use the size as given, so
    // width and height should be whole numbers.
    const int width = static_cast<int>(size.width);
    engine::Image sheet =
        engine::Image::blank(width * static_cast<int>(colors.size()), static_cast<int>(size.height));
    auto frames = std::make_shared<VLAnimationFrames>();
    for (std::size_t i = 0; i < colors.size(); ++i)
        paint(sheet, static_cast<int>(i) * width, width, colors[i]);
    // All frames share one texture and differ in their source: with three colours of 20 × 30 the
    // sheet is 60 × 30, and the third frame starts at x = 40.
    const engine::Ref<engine::Texture> picture =
        engine::make<engine::Texture>(&engine::Texture::initWithImage, sheet);
    for (std::size_t i = 0; i < colors.size(); ++i)
        frames->frames.push_back({{.picture = picture,
                                   .source = {static_cast<float>(i) * size.width, 0, size.width, size.height},
                                   .offset = {},
                                   .place = 0}});
    frames->box = size;
    // Heights count downwards here, so the full height is the lower edge: a box of 20 × 30 has its
    // foot at (10, 30).
    frames->foot = {size.width / 2, size.height};
    frames->cover = {{}, size};
    return engine::make<VLAnimation>(&VLAnimation::initWithFrames,
                                     std::shared_ptr<const VLAnimationFrames>(frames), 1, 1, anchor);
}

}  // namespace test
