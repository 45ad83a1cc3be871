/*
 * Builds the hero's and the opponent's sides of the HUD and passes new life, mana and skill states
 * on to them. Each init() adds the portraits, buttons and gauges of its layout first and sets the
 * maxima afterwards, because the numbers are written on labels that must exist by then. Building
 * stops at the first part that fails, and init() then returns false.
 */
#include "Battle/Hud/BattleHeroFace.h"

#include "Battle/Hud/HudWidgets.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Protocol/HeroRecords.h"
#include "VLImage.h"
#include "VLLabel.h"

using namespace VLEngine;

namespace {

constexpr const char* kGaugeFrameImage = "blood/new00716.png";
constexpr int kNumberZOrder = 500;

engine::Size gaugeFrameSize() {
    return getNodeContentSize(VLImage::imageWithFile(uiImagePath(kGaugeFrameImage)));
}

// Adds a frame, the bar in it, and the number on the bar. False when an image is missing.
bool addGauge(VLNode* hud, HudGauge& gauge, const Placement& placement, float fontSize, bool isMirrored) {
    // The frame goes in before the bar at the same place, so the bar is drawn over it. The number
    // is a child of the bar and moves with it.
    VLImage* frame = addImage(hud, kGaugeFrameImage, placement);
    VLImage* bar = addImage(hud, gauge.image, placement);
    if (!frame || !bar) return false;
    frame->setFlipX(isMirrored);
    bar->setFlipX(isMirrored);
    gauge.bar = bar;
    gauge.number = addLabel(bar, "", fontSize, {.position = middleOf(bar), .zOrder = kNumberZOrder});
    return true;
}

}  // namespace

BattleHeroFace* BattleHeroFace::newBattleHeroFace(int heroMaxHp, int heroMaxMp, unsigned bossLayerLife) {
    return engine::make<BattleHeroFace>(heroMaxHp, heroMaxMp, bossLayerLife);
}

BattleHeroFace* BattleHeroFace::newBattleHeroFace(int heroMaxHp, int heroMaxMp, int playerMaxHp,
                                                  int playerMaxMp) {
    return engine::make<BattleHeroFace>(heroMaxHp, heroMaxMp, playerMaxHp, playerMaxMp);
}

bool BattleHeroFace::init(int heroMaxHp, int heroMaxMp, unsigned bossLayerLife) {
    if (!VLNode::init() || !addHeroSide(false) || !addBossBars(bossLayerLife)) return false;
    // addBossBars() has already given the first boss its life, so only the hero's maxima are set
    // here.
    setDefaultSum(heroMaxHp, heroMaxMp, kUnchangedBoss);
    return true;
}

bool BattleHeroFace::init(int heroMaxHp, int heroMaxMp, int playerMaxHp, int playerMaxMp) {
    if (!VLNode::init() || !addHeroSide(true) || !addOpponentSide()) return false;
    setDefaultSum(heroMaxHp, heroMaxMp, kUnchangedBoss);
    setPlayDefaultSum(playerMaxHp, playerMaxMp);
    return true;
}

bool BattleHeroFace::addHeroSide(bool twoSided) {
    const float top = screenSize().height;
    hero_.portrait = addImage(this, "instance/new00605.png",
                              {.position = {0, top}, .anchor = kUpperLeft, .tag = kHeroPortraitTag});
    if (!hero_.portrait) return false;
    // Without hero data the portrait keeps its first image until setHeroLookFace() is called.
    if (const __SRV_USER_INFO__* hero = heroInfo()) hero_.showPortrait(static_cast<int>(hero->dwLookFace));

    const auto [left, portraitHeight] = getNodeContentSize(hero_.portrait.get());
    // Gauges start at the portrait's right edge and are stacked by the frame's height. With a
    // height of 20, mana has its lower edge at top - 40 and life at top - 22, so life is above
    // mana and they overlap by 2.
    const float row = gaugeFrameSize().height;
    // The buttons need the portrait's height because the leave button hangs below it. The skill
    // line is added only in the two-sided layout.
    return addButtons(twoSided, portraitHeight) &&
           addGauge(this, hero_.mana, {.position = {left, top - 2 * row}, .anchor = kLowerLeft}, 10, false) &&
           addGauge(this, hero_.life, {.position = {left, top - row - 2}, .anchor = kLowerLeft}, 12, false) &&
           (!twoSided || addSkillLine(hero_, left + 2));
}

bool BattleHeroFace::addOpponentSide() {
    const auto [right, top] = screenSize();
    VLImage* portrait =
        addImage(this, "instance/new00607.png",
                 {.position = {right, top}, .anchor = kUpperRight, .tag = kOpponentPortraitTag});
    if (!portrait) return false;
    portrait->setFlipX(true);
    opponent_.portrait = portrait;

    // Both gauges end 44 points from the right edge, beside the portrait: on a screen 480 wide, a
    // frame of 100 starts at 336.
    const float left = right - 44 - gaugeFrameSize().width;
    return addGauge(this, opponent_.mana, {.position = {left, top - 22}, .anchor = kUpperLeft}, 12, true) &&
           addGauge(this, opponent_.life, {.position = {left, top - 2}, .anchor = kUpperLeft}, 12, true) &&
           addSkillLine(opponent_, left + 4);
}

bool BattleHeroFace::addSkillLine(FighterSide& side, float x) {
    // The skill's label and the power-down image share this place. The image stays hidden until
    // setHeroPowerDown() or setPlayerPowerDown() shows it.
    const Placement placement{.position = {x, screenSize().height - 70}, .anchor = kUpperLeft};
    side.skill = addLabel(this, " ", 12, placement);
    side.powerDown = addImage(this, "5.0/img/new50005.png", placement);
    setShown(side.powerDown.get(), false);
    return side.powerDown.get() != nullptr;
}

void BattleHeroFace::setHeroHp(int life) {
    // Damage can take life below zero; the gauge then shows 0.
    hero_.life.show(std::max(life, 0));
}

void BattleHeroFace::setHeroMp(int mana) {
    hero_.mana.show(mana);
}

void BattleHeroFace::setPlayerHp(int life) {
    // Without a positive max there is nothing to measure the bar against, so the call does
    // nothing.
    if (opponent_.life.max > 0) opponent_.life.show(life);
}

void BattleHeroFace::setPlayerMp(int mana) {
    if (opponent_.mana.max > 0) opponent_.mana.show(mana);
}

void BattleHeroFace::setHeroMaxMp(int maxMp) {
    hero_.mana.max = maxMp;
    // Shows the new max as the current mana. The bar keeps its length until the next setHeroMp().
    hero_.mana.showNumber(maxMp);
}

void BattleHeroFace::setDefaultSum(int maxHp, int maxMp, unsigned bossMaxLife) {
    // A max of 0 is stored but not written on the label, while a negative one changes neither. So
    // (500, -1) sets life to 500 and leaves mana as it was.
    if (maxHp >= 0) hero_.life.max = maxHp;
    if (maxMp >= 0) hero_.mana.max = maxMp;
    if (maxHp > 0) hero_.life.showNumber(maxHp);
    if (maxMp > 0) hero_.mana.showNumber(maxMp);
    setBossMaxLife(bossMaxLife, 1);
}

void BattleHeroFace::SetHeroMpLableVisable(bool visible) {
    // Hides just the number; the bar under it stays.
    setShown(hero_.mana.number.get(), visible);
}

void BattleHeroFace::SetPlayMpLableVisable(bool visible) {
    setShown(opponent_.mana.number.get(), visible);
}

void BattleHeroFace::setHeroPowerDown(bool shown) {
    setShown(hero_.powerDown.get(), shown);
}

void BattleHeroFace::setPlayerPowerDown(bool shown) {
    setShown(opponent_.powerDown.get(), shown);
}
