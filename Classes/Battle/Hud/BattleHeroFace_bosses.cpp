/*
 * Creates the two boss bars of the one-sided layout and passes calls on to them by number. The
 * setters find their bar through bossBar(), and a null from it makes the call do nothing, so
 * callers needn't know which layout is in use.
 */
#include "Battle/Hud/BattleHeroFace.h"

#include "Battle/Hud/BossBar.h"
#include "Battle/Hud/HudWidgets.h"
#include "DesignUnits.h"

bool BattleHeroFace::addBossBars(unsigned firstLayerLife) {
    BossBar* first = BossBar::newBossBar(BossBar::Rank::First, firstLayerLife);
    // The second boss starts with a life of 1 and hidden. setDefaultSum2() gives it its life and
    // showBossHp2() shows it.
    BossBar* second = BossBar::newBossBar(BossBar::Rank::Second, 1);
    if (!first || !second) return false;
    bossBars_ = {first, second};

    const auto [right, top] = screenSize();
    const float barHeight = getNodeContentSize(first).height;
    addWidget(this, first, {.position = {right, top}, .anchor = kUpperRight});
    addWidget(this, first->plate(), {.position = {right, top - barHeight}, .anchor = kUpperRight});

    // The order from the top is first bar, first plate, second bar, second plate. With bars 20
    // high and a plate of 30, this point is at top - 68.5: the second bar stands on it and its
    // plate hangs from it.
    const engine::Point below{right, top - 2 * barHeight - getNodeContentSize(first->plate()).height + 1.5F};
    addWidget(this, second, {.position = below, .anchor = kLowerRight});
    addWidget(this, second->plate(), {.position = below, .anchor = kUpperRight, .tag = kSecondBossPlateTag});
    second->showWithPlate(false);
    return true;
}

BossBar* BattleHeroFace::bossBar(int bar) const {
    // The check keeps at() within the array. In the two-sided layout the entries were never
    // filled, so they give null.
    return bar == 1 || bar == 2 ? bossBars_.at(bar - 1).get() : nullptr;
}

void BattleHeroFace::showBossHp(bool visible) {
    if (BossBar* boss = bossBar(1)) boss->showWithPlate(visible);
}

void BattleHeroFace::showBossHp2(bool visible) {
    if (BossBar* boss = bossBar(2)) boss->showWithPlate(visible);
}

void BattleHeroFace::setBossName(const char* name) {
    if (BossBar* boss = bossBar(1)) boss->setName(name);
}

void BattleHeroFace::setBossName2(const char* name) {
    if (BossBar* boss = bossBar(2)) boss->setName(name);
}

void BattleHeroFace::setBossLevel(unsigned short level) {
    if (BossBar* boss = bossBar(1)) boss->setLevel(level);
}

void BattleHeroFace::setBossLevel2(unsigned short level) {
    if (BossBar* boss = bossBar(2)) boss->setLevel(level);
}

void BattleHeroFace::setBossMaxLife(unsigned life, int bar) {
    BossBar* boss = bossBar(bar);
    if (boss && life != kUnchangedBoss) boss->setMaxLife(life);
}

void BattleHeroFace::setBossCurHp(unsigned life, int bar) {
    // Here every number other than 1 means the second bar; setBossHp() and BossHpAniStart() ignore
    // numbers other than 1 and 2.
    if (BossBar* boss = bossBar(bar == 1 ? 1 : 2)) boss->setLife(life);
}

void BattleHeroFace::setBossHp(unsigned shownLife, int bar) {
    if (BossBar* boss = bossBar(bar)) boss->redraw(shownLife);
}

void BattleHeroFace::BossHpAniStart(unsigned newLife, unsigned oldLife, int bar) {
    if (BossBar* boss = bossBar(bar)) boss->hit(newLife, oldLife);
}
