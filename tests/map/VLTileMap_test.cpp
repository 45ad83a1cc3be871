/*
 * Parses a small map from text and checks its layers, then spoils one detail at a time and expects
 * each result to be refused.
 */
#include "vlengine/VLTileMap.h"

#include <gtest/gtest.h>

#include <string>

namespace {

using VLEngine::VLTileMap;

// Changes the first occurrence only. If the part isn't found, replace throws, so a misspelt part
// can't pass as an unchanged map.
std::string replaced(std::string text, const std::string& part, const std::string& by) {
    return text.replace(text.find(part), part.size(), by);
}

const std::string kMap = R"(<?xml version="1.0"?>
<map orientation="orthogonal" width="3" height="2" tilewidth="40" tileheight="40">
 <tileset firstgid="1" tilewidth="40" tileheight="40" columns="4" tilecount="8"><image source="../img/a.png"/></tileset>
 <layer name="ground"><data encoding="csv">1,2,3,
4,5,2147483654</data></layer>
 <layer name="mask"><data encoding="csv">0,0,0, 0,0,7</data></layer>
 <layer name="notes"><data encoding="base64">AAAA</data></layer>
</map>)";

TEST(VLTileMap, ReadsItsLayers) {
    const auto map = VLTileMap::parse(kMap);
    ASSERT_TRUE(map);
    EXPECT_EQ(map->getMapSize(), (engine::Size{3, 2}));
    EXPECT_EQ(map->at(map->ground, 0, 1), 4U);
    // 2147483654 is 2^31 + 6. The top bit marks a flipped tile and is removed, which leaves tile
    // 6.
    EXPECT_EQ(map->at(map->ground, 2, 1), 6U) << "a turned tile";
    EXPECT_EQ(map->at(map->mask, 2, 1), 7U);
    // Column 3 is outside, and a layer that the map lacks reads as 0 too.
    EXPECT_EQ(map->at(map->mask, 3, 1), 0U);
    EXPECT_EQ(map->at(map->dynamic, 0, 0), 0U);
    EXPECT_EQ(map->tileSets.at(0).picture, "../img/a.png");
}

TEST(VLTileMap, RefusesWhatItCannotShow) {
    // The map needs six ground cells, so five and seven both fail. Base64 is refused for the
    // ground, though the unused notes layer may have it.
    const std::string broken[] = {
        "",
        "<map",
        "<map/>",
        replaced(kMap, "orthogonal", "isometric"),
        replaced(kMap, "width=\"3\"", "width=\"256\""),
        replaced(kMap, "height=\"2\"", "height=\"-2\""),
        replaced(kMap, "tilewidth=\"40\"", "tilewidth=\"0\""),
        replaced(kMap, "columns=\"4\"", "columns=\"0\""),
        replaced(kMap, "firstgid=\"1\"", "firstgid=\"0\""),
        replaced(kMap, "1,2,3,", "1,2,"),
        replaced(kMap, "1,2,3,", "1,2,3,4,"),
        replaced(kMap, "1,2,3,", "1,2,x,"),
        replaced(kMap, "csv", "base64"),
    };
    for (const std::string& xml : broken) EXPECT_FALSE(VLTileMap::parse(xml)) << xml;
}

}  // namespace
