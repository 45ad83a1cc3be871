/*
 * Checks how numbers for items, skills, faces, levels and qualities turn into picture areas, file
 * paths, colors and animations. Tests that depend on files write small ones into the stage's
 * folder first, so what is found and what is missing is known. The functions under test answer an
 * unknown number with a null pointer, an empty text or a default, and the cases include such
 * numbers.
 */
#include "UI/Icons.h"

#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/RichText.h"
#include "VLAnimationNode.h"
#include "VLButton.h"
#include "core/Animations.h"
#include "support/Stage.h"

#include <fmt/format.h>

#include <filesystem>

namespace {

using engine::Rect;

TEST(Icons, LieWhereTheirNumbersSay) {
    const test::Stage stage;
    // These areas grow with the UI scale, so the expected ones are multiplied by it. The item and
    // skill areas further down are not scaled.
    const float scale = uiScale().x;
    // The second argument counts along a row of equal icons: icon 2 of width 28 starts at 56.
    EXPECT_EQ(ImagePointer(1616, 2), Rect(56 * scale, 0, 28 * scale, 28 * scale));
    EXPECT_EQ(ImagePointer(5003224, 1), Rect(32 * scale, 0, 32 * scale, 24 * scale));
    // Starts with an arbitrary number to show which call writes to it: the item lookup leaves the
    // 9 alone, the skill lookup replaces it.
    int sheet = 9;
    EXPECT_EQ(getItemTypeImage(5, sheet), Rect(0, 0, 42, 42));
    EXPECT_EQ(sheet, 9);
    EXPECT_EQ(getSkillTypeImage(10305, sheet), Rect(140, 0, 28, 28));
    EXPECT_EQ(sheet, 6031616);
    EXPECT_EQ(getImgIconPagth(7, true), "item/7.jpg");
    EXPECT_EQ(getImgIconPagth(7, false), "icon/7.jpg");
}

TEST(Icons, PlayersHaveTwoPortraits) {
    const test::Stage stage;
    // Empty files will do, as the lookup is for the path and the picture is not loaded here.
    for (const char* face : {"311001", "312006", "311004", "5"})
        stage.folder().write(fmt::format("faceicon/{}.jpg", face), "");
    const auto faceOf = [](unsigned look, int variant) {
        // The path is null when no portrait exists, as for 6; otherwise it is reduced to the bare
        // file name for comparison.
        const auto* path = getFaceImagePath(look, variant);
        return path ? std::filesystem::path(path->str()).stem().string() : "none";
    };
    EXPECT_EQ(faceOf(121010, 1), "311001");
    EXPECT_EQ(faceOf(171010, 0), "312006");
    EXPECT_EQ(faceOf(111011, 1), "311004");  // the table gives it the face of 111010
    EXPECT_EQ(faceOf(5, 1), "5");
    EXPECT_EQ(faceOf(6, 1), "none");
    EXPECT_EQ(getFaceImg(6), nullptr);
}

TEST(Icons, BadgesAndColorsFollowTheNumber) {
    struct Case {
        int level;
        int badge;
    };
    // The badge numbers don't rise with the level: 61 has 7, 71 has 5 and 89 has 3. Level 0 gives
    // 0, and the -1 below the scale gets the same 6 as 90 and 100.
    for (const auto& [level, badge] : {Case{0, 0},
                                       {1, 1},
                                       {19, 1},
                                       {20, 6},
                                       {21, 2},
                                       {59, 4},
                                       {61, 7},
                                       {71, 5},
                                       {89, 3},
                                       {90, 6},
                                       {100, 6},
                                       {-1, 6}})
        EXPECT_EQ(getWizardKingWithLevel(level), badge) << level;
    EXPECT_EQ(gGetItemColor(15), richTextColor(3));
    EXPECT_EQ(gGetItemColor(12), engine::kWhite);
}

TEST(Icons, GlowsAndBadgesAreAnimations) {
    const test::Stage stage;
    reloadAniConfig();
    for (const int animation : {1012, 1013, 1072, 7001, 7002, 7006, 7007})
        test::writeAnimation(stage.folder(), animation);
    // Turns a missing node into 0, so the tables below can expect "no animation" as a number.
    const auto animationOf = [](const VLEngine::VLAnimationNode* node) {
        return node ? node->getAnimation()->getGroupId() : 0;
    };
    // Level 50 has no file.
    for (const auto& [quality, glow] : {std::pair{0, 1012}, {1, 1013}, {4, 1030}, {8, 1072}, {9, 1012}})
        EXPECT_EQ(animationOf(getQualityNode(quality)), glow) << quality;
    // Here 20 still belongs to the first badge and 21 starts the second. Levels 0 and 101 lie
    // outside the range and get no node.
    for (const auto& [level, badge] :
         {std::pair{0, 0}, {1, 7001}, {20, 7001}, {21, 7002}, {50, 0}, {70, 7007}, {100, 7006}, {101, 0}})
        EXPECT_EQ(animationOf(getWizardAniNodeWithLevel(level)), badge) << level;
}

TEST(Icons, AttributesAreNamedWithoutTheirLastDigit) {
    const test::Stage stage;
    // Without its last digit 2019 becomes 201, which has a name; 2030 becomes 203, which has none
    // and gives an empty text.
    EXPECT_EQ(getAttributeNameByTypeIdOfHunter(2019), languageText("str30339"));
    EXPECT_EQ(getAttributeNameByTypeIdOfHunter(2030), "");
}

TEST(Icons, ButtonsShowAStandInForMissingOnes) {
    const test::Stage stage;
    auto* button = VLEngine::VLButton::button();
    setItemBtnTitle(1, button);
    EXPECT_EQ(getNodeContentSize(button), (engine::Size{36, 36}));
    // A node that is no button must be accepted too.
    setItemBtnTitle(1, VLEngine::VLNode::node());
}

}  // namespace
