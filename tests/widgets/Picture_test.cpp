/*
 * Draws pictures and labels on a white background and judges them by the pixels on the stage. The
 * fixture writes a small two-coloured picture into the stage's folder, and the tests load it,
 * change opacity, tint, mirror or text, wait for a frame and read the result. Pictures are checked
 * at one point; labels are checked by the darkest pixel of the whole stage, since the exact shape
 * of the glyphs is not known.
 */
#include "VLButton.h"
#include "VLFade.h"
#include "VLImage.h"
#include "VLLabel.h"
#include "VLShake.h"
#include "engine/Director.h"
#include "support/Stage.h"

#include <algorithm>
#include <string>

namespace {

using engine::Color;
using engine::Point;
using VLEngine::VLButton;
using VLEngine::VLImage;
using VLEngine::VLLabel;
using VLEngine::VLNode;

constexpr Color kRed{255, 0, 0};
constexpr Color kBlue{0, 0, 255};

// White behind everything, and a picture that is red on its left half and blue on its right.
class PictureTest : public testing::Test {
protected:
    PictureTest() {
        background->setBackgroundColor(engine::kWhite);
        stage.show(background);
        engine::Image image = engine::Image::blank(40, 20);
        for (int y = 0; y < image.height; ++y) {
            for (int x = 0; x < image.width; ++x) {
                const Color color = x < 20 ? kRed : kBlue;
                const std::uint8_t bytes[] = {color.r, color.g, color.b, color.a};
                std::ranges::copy(bytes, image.pixel(x, y));
            }
        }
        image.savePng(file.c_str());
    }

    // The centre of the whole picture is the border between its colours, so this looks five points
    // to the left: red as it is, blue when mirrored.
    Color colorOf(const VLNode& node) { return stage.colorAt(test::Stage::centerOf(node) - Point{5, 0}); }
    // Blending rounds, so each channel may be off by two. Alpha is not compared.
    static bool isNear(Color a, Color b) {
        const auto distance = [](int x, int y) { return std::abs(x - y); };
        return distance(a.r, b.r) <= 2 && distance(a.g, b.g) <= 2 && distance(a.b, b.b) <= 2;
    }

    test::Stage stage;
    VLNode* background = VLNode::node();
    // Needs the stage's folder, so it must be declared after the stage: members are initialised in
    // the order of their declaration.
    std::string file = stage.folder() / "picture.png";
};

TEST_F(PictureTest, FadesWithoutDarkening) {
    auto* image = VLImage::imageWithFile(file.c_str());
    ASSERT_TRUE(image);
    background->addChild(image);
    stage.wait(0.02F);
    EXPECT_EQ(colorOf(*image), kRed);

    // Half-opaque red over white keeps red at 255 and leaves 255 - 128 = 127 of green and blue.
    image->setOpacity(128);
    stage.wait(0.02F);
    EXPECT_TRUE(isNear(colorOf(*image), {255, 127, 127}));
    // The alpha of the colour takes the place of the opacity. If the two were multiplied, green
    // and blue would rise to about 191.
    image->setColor({255, 255, 255, 128});
    stage.wait(0.02F);
    EXPECT_TRUE(isNear(colorOf(*image), {255, 127, 127}));

    image->runAction(VLEngine::VLFadeOut::create(0.2F));
    stage.wait(0.3F);
    EXPECT_EQ(colorOf(*image), engine::kWhite);
}

TEST_F(PictureTest, ShowsPartsAndMirrors) {
    auto* image = VLImage::imageWithFile(file.c_str(), engine::Rect(20, 0, 20, 20));
    ASSERT_TRUE(image);
    EXPECT_EQ(image->getContentSize(), engine::Size(20, 20));
    background->addChild(image);
    stage.wait(0.02F);
    EXPECT_EQ(colorOf(*image), kBlue);

    image->setImage(file.c_str());
    image->setFlipX(true);
    stage.wait(0.02F);
    EXPECT_EQ(colorOf(*image), kBlue);
    // The second mirror replaces the first, so the left half is red again.
    image->setFlipY(true);
    stage.wait(0.02F);
    EXPECT_EQ(colorOf(*image), kRed) << "one mirror at a time";

    // A file that can't be loaded also takes the old picture away, and the white behind it shows.
    EXPECT_FALSE(image->setImage("missing.png"));
    stage.wait(0.02F);
    EXPECT_EQ(colorOf(*image), engine::kWhite);
}

// The tint passes from the panel through the picture, where red 255 becomes 128, but the label
// below keeps its own colour. The label is hidden so that it can't cover the pixel that is read.
TEST_F(PictureTest, ATintReachesPicturesButNotTexts) {
    auto* panel = VLNode::node();
    auto* image = VLImage::imageWithFile(file.c_str());
    auto* label = VLLabel::labelWithStringFont("文", "宋体", 20);
    label->setColor({1, 2, 3, 255});
    background->addChild(panel);
    panel->addChild(image);
    image->addChild(label);
    panel->setColor({128, 128, 128, 255});
    label->setIsVisible(false);
    stage.wait(0.02F);
    EXPECT_TRUE(isNear(colorOf(*image), {128, 0, 0}));
    EXPECT_EQ(label->getColor(), Color(1, 2, 3));
}

// The darkest and the brightest of the drawn pixels' sums of channels.
std::pair<int, int> range(const engine::Image& picture) {
    // Starts from the opposite extremes, so the first pixel replaces both. A white stage gives 765
    // for each; alpha is skipped.
    int darkest = 3 * 255;
    int brightest = 0;
    for (std::size_t i = 0; i < picture.rgba.size(); i += 4) {
        const int sum = picture.rgba[i] + picture.rgba[i + 1] + picture.rgba[i + 2];
        darkest = std::min(darkest, sum);
        brightest = std::max(brightest, sum);
    }
    return {darkest, brightest};
}

TEST_F(PictureTest, ALabelShowsItsPresentText) {
    auto* label = VLLabel::labelWithStringFont("", "宋体", 30);
    label->setColor(kRed);
    background->addChild(label);
    EXPECT_EQ(label->getContentSize(), engine::Size());
    stage.wait(0.02F);
    EXPECT_EQ(range(stage.picture()).first, 3 * 255);

    label->setText("三国");
    stage.wait(0.02F);
    EXPECT_GT(label->getContentSize().width, 50);
    // Pure red text has a sum of 255, so a sum below 150 can only come from something darker than
    // the text.
    EXPECT_LT(range(stage.picture()).first, 3 * 50) << "its shadow";

    label->setText("");
    stage.wait(0.02F);
    EXPECT_EQ(label->getContentSize(), engine::Size());
    EXPECT_EQ(range(stage.picture()).first, 3 * 255);
}

TEST_F(PictureTest, TheAlphaOfItsColorDimsALabel) {
    auto* label = VLLabel::labelWithStringFont("三国", "宋体", 30);
    // A transparent colour here keeps the shadow out of the measurement. Red at alpha 128 over
    // white then gives 255 + 127 + 127 = 509.
    label->setDoubleRenderWithColor({0, 0, 0, 0});
    label->setColor({255, 0, 0, 128});
    background->addChild(label);
    stage.wait(0.02F);
    EXPECT_NEAR(range(stage.picture()).first, 255 + 127 + 127, 6);
}

TEST_F(PictureTest, AFadedLabelIsNoDarkerThanItsText) {
    auto* label = VLLabel::labelWithStringFont("三国", "宋体", 30);
    label->setStrokeWithColor({0, 0, 0, 255}, 1);
    background->addChild(label);
    // Black at 40 of 255 over white leaves 215 a channel, 645 in all. Two such layers, faded one
    // by one and laid over each other, would give about 544 and fail the limit of 600.
    label->setOpacity(40);
    stage.wait(0.02F);
    EXPECT_GT(range(stage.picture()).first, 3 * 200);
    label->setOpacity(255);
    stage.wait(0.02F);
    EXPECT_LT(range(stage.picture()).first, 3 * 50);
}

// Thirty waits of 0.02 make 0.6 seconds, so the shake of one second is stopped midway. The node
// must then stand exactly at its old place, not at the last offset.
TEST_F(PictureTest, ShakesAroundItsPlace) {
    auto* node = VLNode::node();
    node->setPosition(100, 100);
    background->addChild(node);
    node->runAction(VLShake::create(1, 10));
    float furthest = 0;
    for (int frame = 0; frame < 30; ++frame) {
        stage.wait(0.02F);
        const Point offset = node->getPosition() - Point{100, 100};
        furthest = std::max({furthest, std::abs(offset.x), std::abs(offset.y)});
    }
    EXPECT_GT(furthest, 1);
    EXPECT_LE(furthest, 10);
    node->stopAllActions();
    EXPECT_EQ(node->getPosition(), Point(100, 100));
}

}  // namespace
