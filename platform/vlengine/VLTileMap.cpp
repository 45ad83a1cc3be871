/*
 * Turns the XML text of a tile map into plain data, or into nothing as soon as a check fails.
 * parse() reads the map's own attributes first, because the cell size then checks the tile sets
 * and the number of cells checks the layers. at() relies on that: a layer is either empty or holds
 * one number per cell, row after row from the top.
 */
#include "vlengine/VLTileMap.h"

#include <pugixml.hpp>

#include <algorithm>
#include <charconv>

namespace VLEngine {

namespace {

constexpr int kLargestCell = 512;
// The highest bits of a tile's number say how it is turned, which our maps don't use.
constexpr unsigned kTileIdBits = 0x0FFFFFFF;

bool isBetween(int value, int low, int high) {
    return value >= low && value <= high;
}

// Exactly count numbers, separated by commas and blanks.
std::optional<VLTileMap::Layer> readNumbers(std::string_view csv, std::size_t count) {
    // Runs of separators count as one, so "1,,2" gives two numbers and a comma at the end does no
    // harm. A minus sign, a letter or a number too large for unsigned makes from_chars fail, and
    // one number more than count is refused before it is stored.
    VLTileMap::Layer numbers;
    numbers.reserve(count);
    const char* at = csv.data();
    const char* const end = at + csv.size();
    const auto isSeparator = [](char c) {
        return c == ',' || c == ' ' || c == '\n' || c == '\r' || c == '\t';
    };
    while (true) {
        at = std::find_if_not(at, end, isSeparator);
        if (at == end) break;
        unsigned number = 0;
        const auto [next, error] = std::from_chars(at, end, number);
        if (error != std::errc() || numbers.size() == count) return std::nullopt;
        // Drops the top four bits: 2147483653, which is 0x80000005, becomes tile 5.
        numbers.push_back(number & kTileIdBits);
        at = next;
    }
    return numbers.size() == count ? std::optional(std::move(numbers)) : std::nullopt;
}

}  // namespace

std::optional<VLTileMap> VLTileMap::parse(std::string_view xml) {
    pugi::xml_document document;
    if (!document.load_buffer(xml.data(), xml.size())) return std::nullopt;
    const pugi::xml_node root = document.child("map");

    VLTileMap map;
    // A missing attribute reads as 0, or as an empty text, so the range checks below also refuse a
    // file without a map element.
    map.columns = root.attribute("width").as_int();
    map.rows = root.attribute("height").as_int();
    map.cellWidth = root.attribute("tilewidth").as_int();
    map.cellHeight = root.attribute("tileheight").as_int();
    if (root.attribute("orientation").as_string() != std::string_view("orthogonal") ||
        !isBetween(map.columns, 1, kLargestSide) || !isBetween(map.rows, 1, kLargestSide) ||
        !isBetween(map.cellWidth, 1, kLargestCell) || !isBetween(map.cellHeight, 1, kLargestCell))
        return std::nullopt;

    for (const pugi::xml_node node : root.children("tileset")) {
        TileSet set;
        set.firstId = node.attribute("firstgid").as_uint();
        set.columns = node.attribute("columns").as_int();
        set.count = node.attribute("tilecount").as_int();
        set.picture = node.child("image").attribute("source").as_string();
        // First id 0 is refused because 0 in a layer stands for a cell without a tile.
        if (set.firstId == 0 || set.columns < 1 || set.count < 1 || set.picture.empty() ||
            node.attribute("tilewidth").as_int() != map.cellWidth ||
            node.attribute("tileheight").as_int() != map.cellHeight)
            return std::nullopt;
        map.tileSets.push_back(std::move(set));
    }

    // Pairs the names with references into map, so that filling an entry fills the map's own
    // layer.
    const struct {
        std::string_view name;
        Layer& numbers;
    } layers[] = {
        {"ground", map.ground}, {"mask", map.mask}, {"object", map.object}, {"dynamic", map.dynamic}};
    const auto cells = static_cast<std::size_t>(map.columns) * static_cast<std::size_t>(map.rows);
    for (const pugi::xml_node node : root.children("layer")) {
        const std::string_view name = node.attribute("name").as_string();
        const auto layer = std::find_if(std::begin(layers), std::end(layers),
                                        [&](const auto& known) { return known.name == name; });
        // Layers with other names are skipped unread. If a known name occurs twice, the later
        // layer replaces the earlier one.
        if (layer == std::end(layers)) continue;
        const pugi::xml_node data = node.child("data");
        if (data.attribute("encoding").as_string() != std::string_view("csv")) return std::nullopt;
        auto numbers = readNumbers(data.text().get(), cells);
        if (!numbers) return std::nullopt;
        layer->numbers = std::move(*numbers);
    }
    return map;
}

unsigned VLTileMap::at(const Layer& layer, int column, int row) const {
    if (layer.empty() || !isInside(column, row)) return 0;
    // In a map of 10 columns, column 3 of row 2 is number 2 * 10 + 3 = 23.
    return layer[static_cast<std::size_t>(row) * static_cast<std::size_t>(columns) +
                 static_cast<std::size_t>(column)];
}

}  // namespace VLEngine
