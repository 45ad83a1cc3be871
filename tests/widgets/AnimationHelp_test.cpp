/*
 * Checks how effect settings are read from a property list and how picture names become paths.
 * entry() and effect() build the text of the list, helpWith() stores it in the stage's folder and
 * hands back the singleton, and the tests look values up by effect id. The size of the stage's
 * display matters throughout: it decides the factor on offsets, the scale entry that applies and
 * the resource folder searched first.
 */
#include "VLAnimationHelp.h"
#include "support/Stage.h"

#include <string>

namespace {

using engine::Point;
using VLEngine::VLAnimationHelp;

constexpr engine::Size kSmallDisplay{480, 320};

std::string entry(const std::string& key, const std::string& text) {
    return "<key>" + key + "</key><string>" + text + "</string>";
}

std::string effect(int id, const std::string& entries) {
    return "<key>" + std::to_string(id) + "</key><dict>" + entries + "</dict>";
}

// The file is written before the singleton is fetched, so the table is in place whenever it gets
// read. The stage must outlive the use of the result, since it owns the folder.
VLAnimationHelp& helpWith(const test::Stage& stage, const std::string& effects) {
    stage.folder().write("common/ani/dat/specialAniCfg.plist", "<plist><dict>" + effects + "</dict></plist>");
    return *VLAnimationHelp::getSingleton();
}

TEST(AnimationHelp, UnpacksOffsetsWithTheirSigns) {
    // Indexed by the second digit of the packed offset. For code 3 the text is "23345678": 2 is
    // the scale type, 3 the sign code, then 345 and 678. Code 3 negates x, so the expected point
    // is (-345, 678), doubled to (-690, 1356) on the default stage. Codes without a sign of their
    // own leave both values positive.
    const Point bySignCode[] = {{345, 678},  {345, 678},   {345, -678}, {-345, 678}, {345, 678},
                                {-345, 678}, {-345, -678}, {345, 678},  {345, -678}, {345, 678}};
    std::string effects;
    for (int code = 0; code < 10; ++code)
        effects += effect(code, entry("offset", "2" + std::to_string(code) + "345678"));
    const test::Stage stage;
    VLAnimationHelp& help = helpWith(stage, effects);
    for (int code = 0; code < 10; ++code) {
        EXPECT_EQ(help.getOffSetPoint(code), bySignCode[code] * 2) << code;
        EXPECT_EQ(help.getEffectScaleType(code), 2);
    }
}

TEST(AnimationHelp, AnswersForTheDisplayAndPlainlyWhereTheTableIsSilent) {
    const test::Stage stage(kSmallDisplay);
    VLAnimationHelp& help = helpWith(
        stage, effect(1, entry("FPS", "15") + entry("offset", "3010020") + entry("isChangeDir", "1") +
                             entry("960scacle", "3_3") + entry("480scacle", "0.5_1")) +
                   effect(2, entry("isChangeDir", "2") + entry("480scacle", "2_2_2")));
    EXPECT_EQ(help.getEffectFPS(1), 15);
    // "3010020" has seven digits and reads as 03010020: scale type 0, sign code 3, x 010, y 020.
    // The small display applies no doubling.
    EXPECT_EQ(help.getOffSetPoint(1), Point(-10, 20));
    // The 480 entry wins over the 960 entry on this display.
    EXPECT_EQ(help.getEffectScaleValue(1), Point(0.5F, 1));
    EXPECT_TRUE(help.isNeedScale(1));
    EXPECT_TRUE(help.isNeedChangeDir(1));
    // Effect 2 has entries that do not count, a direction flag other than 1 and a scale of three
    // parts; effect 99 has no entry at all. Both must give the same defaults.
    for (const int plain : {2, 99}) {
        EXPECT_EQ(help.getEffectFPS(plain), 10);
        EXPECT_EQ(help.getOffSetPoint(plain), Point());
        EXPECT_FALSE(help.isNeedScale(plain));
        EXPECT_FALSE(help.isNeedChangeDir(plain));
    }

    EXPECT_EQ(help.getActionString(111010, 1), "100102_21001");
    // An unknown index or action gives an empty string.
    EXPECT_EQ(help.getActionString(111010, 7), "");
    EXPECT_EQ(help.getActionString(5, 1), "");
}

TEST(AnimationHelp, FindsPicturesForTheDisplayBeforeBareOnes) {
    const struct {
        engine::Size display;
        const char* folder;
    } cases[] = {{{960, 640}, "common/UIResource_HD/"}, {kSmallDisplay, "common/UIResource/"}};
    for (const auto& [display, folder] : cases) {
        const test::Stage stage(display);
        for (const char* file :
             {"common/UIResource_HD/a.pn", "common/UIResource/a.pn", "a.pn", "b.pn", "d.png"})
            stage.folder().write(file, "");
        // Three copies of a.pn exist, and the one in the display's own folder must win.
        EXPECT_STREQ(VLAnimationHelp::getRealUIResourcePath("a.pn"),
                     (stage.folder() / folder + "a.pn").c_str());
        // b.pn exists just in the bare folder, so the search has to fall back to it.
        EXPECT_STREQ(VLAnimationHelp::getRealUIResourcePath("b.pn"), (stage.folder() / "b.pn").c_str());
        EXPECT_EQ(VLAnimationHelp::getRealUIResourcePath("c.pn"), nullptr);
        // No d.pn exists, yet d.png does, and the shortened name must find it. c.pn has neither
        // form and gives null.
        EXPECT_STREQ(VLAnimationHelp::getRealUIResourcePath("d.pn"), (stage.folder() / "d.png").c_str());
        EXPECT_EQ(VLAnimationHelp::getRealUIResourcePath(nullptr), nullptr);
    }
}

}  // namespace
