/*
 * Checks the life bar of a boss, whose life is split into layers drawn one over the other. The
 * fixture puts one bar on a stage. The tests either set a life directly or report a hit and let
 * stage time pass, then read the pieces by tag and shownLife(), which lags behind the true life
 * while the bar drains.
 */
#include "Battle/Hud/BossBar.h"

#include "support/Stage.h"

namespace {

constexpr int kLowerLayer = 1;
constexpr int kTopLayer = 2;
constexpr int kTrail = 5;
constexpr int kLongTrail = 111;

class BossBarTest : public testing::Test {
protected:
    BossBarTest() { stage.show(bar); }

    float shareOf(int piece) {
        return bar->getChildByTag(piece)->getContentSize().width / bar->getContentSize().width;
    }
    bool shows(int piece) { return bar->getChildByTag(piece) && bar->getChildByTag(piece)->isShown(); }

    test::Stage stage;
    // Declared after the stage, so this reference is released first.
    engine::Ref<BossBar> bar = BossBar::newBossBar(BossBar::Rank::First, 3000);
};

TEST_F(BossBarTest, DrawsTheTopLayerOverTheOneBeneath) {
    // 535 of 3000 is one full layer of 428 and 107 more, a quarter of the next. 2996 is 7 * 428,
    // so the top share is 0 and the layer beneath is what shows.
    const struct {
        unsigned maxLife, life;
        float topShare;
        bool hasLowerLayer;
    } cases[] = {
        {70, 70, 7.0F / 9, true},  // a multiple of 7 gets layers of 9
        {3000, 2996, 0, true},     // exactly seven layers of 428
        {3000, 535, 0.25F, true}, {3000, 107, 0.25F, false}, {5, 3, 0, true},  // a layer holds at least 1
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.life);
        bar->setMaxLife(each.maxLife);
        bar->setLife(each.life);
        bar->redraw(each.life);
        EXPECT_NEAR(shareOf(kTopLayer), each.topShare, 0.001);
        EXPECT_EQ(shows(kLowerLayer), each.hasLowerLayer);
    }
}

TEST_F(BossBarTest, TheTrailFollowsAHitAndStopsAtTheTrueLife) {
    bar->setMaxLife(1000);
    // The new life comes first, then the life before the hit.
    bar->hit(5, 1000);
    stage.wait(0.15F);
    EXPECT_GE(bar->shownLife(), 999U) << "the drain waits for the chunk";
    stage.wait(1);
    EXPECT_TRUE(shows(kTrail) && shows(kLongTrail));
    stage.wait(2);
    EXPECT_EQ(bar->shownLife(), 5U);
    EXPECT_FALSE(shows(kTrail) || shows(kLongTrail));
    EXPECT_TRUE(bar->getIsVisible() && bar->plate()->getIsVisible());

    bar->hit(0, 5);
    stage.wait(1);
    EXPECT_FALSE(bar->getIsVisible() || bar->plate()->getIsVisible());
}

TEST_F(BossBarTest, LifeThatRisesDuringTheDrainThrowsNoChunk) {
    // Above 2147483647, so the life has to stay unsigned on its whole way.
    bar->setMaxLife(4'000'000'000);
    bar->hit(1000, 4'000'000'000);
    stage.wait(0.5F);
    const auto pieces = bar->getChildren()->count();
    // The drain is still under way here, so it only gets a new end: 2000 instead of 1000.
    bar->hit(2000, 1000);
    EXPECT_EQ(bar->getChildren()->count(), pieces);
    stage.wait(3);
    EXPECT_EQ(bar->shownLife(), 2000U);
}

}  // namespace
