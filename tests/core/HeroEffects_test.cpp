/*
 * Checks which glow a hero's rank puts under its figure, and that an effect played on the map is
 * placed correctly and removes itself when its time is up.
 */
#include "MapObjects/HeroEffects.h"

#include "Core/Upcalls.h"
#include "VLAnimationNode.h"
#include "core/Animations.h"
#include "support/DrawnMap.h"

namespace {

TEST(HeroEffects, GlowsGoWithTheRank) {
    const test::Stage stage;
    reloadAniConfig();
    // The glows need files of their own, or there would be no animation whose group id could be
    // compared.
    for (int glow = 1046; glow <= 1050; ++glow) test::writeAnimation(stage.folder(), glow);
    const std::pair<int, int> cases[] = {{1, 1050},  {2, 1049},  {3, 1048},  {4, 1047}, {10, 1047},
                                         {11, 1046}, {20, 1046}, {21, 1046}, {0, 1046}};
    auto* figure = VLEngine::VLAnimationNode::node();
    for (const auto& [rank, glow] : cases) {
        setHeroFootAnimation(rank, figure);
        ASSERT_TRUE(figure->getFootAnimation()) << rank;
        EXPECT_EQ(figure->getFootAnimation()->getGroupId(), glow) << rank;
    }
    // A missing figure must be accepted without a crash.
    setHeroFootAnimation(1, nullptr);
}

TEST(HeroEffects, PlayOnTheMapForAWhile) {
    test::Stage stage;
    reloadAniConfig();
    auto* map = test::DrawnMap::on(stage, {"....", "....", "....", "...."});
    playEffect(*map, 30012, {60, 100}, 0.5F);
    playEffect(*map, 1, {60, 100}, 0.5F);
    // Of the two effects requested, one node appears on the map.
    ASSERT_EQ(map->getChildren()->count(), 1);
    const auto* effect = map->getChildren()->at<VLEngine::VLNode>(0);
    EXPECT_EQ(effect->getPosition(),
              engine::Point(60, map->getMapSize().height - 100 + effect->getContentSize().height));
    // Runs past the effect's 0.5 seconds, after which its node must be gone from the map.
    stage.wait(0.6F);
    EXPECT_EQ(map->getChildren()->count(), 0);
}

}  // namespace
