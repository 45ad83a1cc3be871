/*
 * Feeds whole, cut-off, oversized and foreign files to the image decoder and checks which ones it
 * accepts. The good samples come from the corpus of the fuzz tests, and the bad ones are made from
 * them or written out here.
 */
#include "engine/Image.h"

#include "support/BuildPaths.h"
#include "support/Files.h"

#include <gtest/gtest.h>

#include <string>

using namespace std::string_literals;

namespace {

std::string stored(const char* name) {
    return test::contentOf(std::string(test::sourceFolder) + "/tests/fuzz/corpus/images/" + name);
}

bool decodes(const std::string& file) {
    return engine::Image::decode(std::as_bytes(std::span(file))).has_value();
}

TEST(Image, OnlyWholePngAndJpegFilesOfASensibleSizeAreDecoded) {
    const std::string png = stored("small.png");
    const std::string jpeg = stored("small.jpg");
    EXPECT_TRUE(decodes(png));
    EXPECT_TRUE(decodes(jpeg));

    const test::TemporaryFolder folder;
    ASSERT_TRUE(
        engine::Image::blank(engine::Image::kLargestSide + 1, 1).savePng((folder / "wide.png").c_str()));
    // A PNG's signature and header take 33 bytes, and the chunk after them promises four bytes
    // that never come. The s suffix keeps the zero bytes, at which a plain literal would be cut
    // off.
    for (const std::string& file :
         {png.substr(0, 33) + "\0\0\0\4gAMA"s, jpeg.substr(0, jpeg.size() - 20),
          test::contentOf(folder / "wide.png"), "FORM\0\0\0\x6cILBMBMHD"s, R"(<svg width="1" height="1"/>)"s})
        EXPECT_FALSE(decodes(file)) << file.substr(0, 4);
}

}  // namespace
