/*
 * Keeps the hero's mana, combo and ultimate charge moving and shows them. Each hit feeds the
 * combo's energy and redraws the count, each hit taken drains it, and at zero the bar, the count
 * and the attack counter are all reset. The ultimate's charge is gathered from hits, lost life and
 * kills through one method that stores it before the gauge is drawn. Sums are made in 64 bits and
 * then limited, so large amounts can't overflow.
 */
#include "Battle/Control/NBManager.h"

#include "Battle/Control/UltimateGauge.h"
#include "Battle/Hud/HudWidgets.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "engine/Array.h"

#include <algorithm>
#include <limits>

using namespace VLEngine;

namespace {

constexpr int kManaPerSecond = 3;
constexpr int kGuideCharge = 1100;
constexpr float kChargeSeconds = 0.3F;

constexpr const char* kComboFillImage = "2.0/fight/new01015.png";
constexpr int kComboFillTag = 2222;  // in the bar
constexpr int kComboWordTag = 1;     // in the count
constexpr float kPopScale = 1.3F;

}  // namespace

void NBManager::updataMp() {
    // Does nothing at full mana. Otherwise it adds 3 but stops at the maximum: 98 of 100 becomes
    // 100.
    if (curMp_ != maxMp_)
        setHeroFaceMp(
            static_cast<int>(std::min<std::int64_t>(maxMp_, std::int64_t{curMp_} + kManaPerSecond)));
}

void NBManager::doDoubleHit(unsigned count) {
    if (isOn(kCampWarMaps)) return;
    // The first hit creates the bar with one hit's energy, and later hits add to it. If the energy
    // is still 0 after that, the combo has just been ended and no count is drawn.
    if (!getChildByTag(kComboBarTag))
        addComboBar();
    else if (!changeComboEnergy(costs_.comboPerHit))
        return;
    VLNode* number = getDoubleHitImage(count);
    addWidget(this, number,
              {.position = comboPosition(number, 0), .anchor = kMiddleLeft, .tag = kComboCountTag});
}

// At the right edge, or beside the aid chooser.
engine::Point NBManager::comboPosition(VLNode* widget, float belowCount) const {
    const auto [right, height] = screenSize();
    // Subtracting the width puts a widget anchored at its left edge flush with the right side. On
    // a screen 480 points wide, an 84 point count starts at 396. With aids on offer it moves 60
    // points left and 30 up.
    const engine::Point position{right - getNodeContentSize(widget).width, height * 2 / 3 - belowCount};
    return aidChooser_.isOffered ? position + engine::Point{-60, 30} : position;
}

void NBManager::addComboBar() {
    // Set outright, so nothing is carried over from an earlier combo.
    combo_.energy = costs_.comboPerHit;
    VLImage* bar = VLImage::imageWithFile(uiImagePath("2.0/fight/new01014.png"));
    VLImage* fill =
        addImage(bar, kComboFillImage, {.position = {30, 8}, .anchor = kLowerLeft, .tag = kComboFillTag});
    if (!bar || !fill) return;
    // It starts as a sliver, whatever its energy.
    showStretch(fill, kComboFillImage, 0, shareOf(1, getNodeContentSize(fill).width));
    addWidget(this, bar, {.position = comboPosition(bar, 20), .anchor = kMiddleLeft, .tag = kComboBarTag});
}

// Returns false when the energy is used up, which ends the combo.
bool NBManager::changeComboEnergy(int change) {
    // Limited to 0 and the maximum, so a loss larger than what is left ends the combo: 20 - 30
    // gives 0.
    combo_.energy = static_cast<int>(
        std::clamp<std::int64_t>(std::int64_t{combo_.energy} + change, 0, Combo::kMaxEnergy));
    if (combo_.energy > 0) {
        showStretch(childOf<VLImage>(getChildByTag(kComboBarTag), kComboFillTag), kComboFillImage, 0,
                    shareOf(combo_.energy, Combo::kMaxEnergy));
        return true;
    }
    removeDoubleHit();
    removeChildByTag(kComboBarTag, true);
    // The attack counter must start again too, or the next combo would continue the old count.
    NewBattleMessage::getSingleton()->setAttackTimes(0);
    return false;
}

void NBManager::beHitToAddDoubleHitMp() {
    changeComboEnergy(-costs_.comboLossPerHitTaken);
}

void NBManager::removeDoubleHit() {
    // Arms the enlargement again. Without this the next count would stay at its normal size.
    combo_.popGrowing = true;
    removeChildByTag(kComboCountTag, true);
}

VLNode* NBManager::getDoubleHitImage(unsigned count) {
    constexpr engine::Size kDigitSize{34, 40};
    constexpr float kAdvance = 24;  // the digits overlap
    VLNode* number = VLNode::node();
    float x = 0;
    for (const char digit : std::to_string(count)) {
        // The digits lie side by side in one image, each 34 points wide, so 7 is cut out at 7 * 34
        // = 238.
        addImagePart(number, "img/new00534.png",
                     {{static_cast<float>(digit - '0') * kDigitSize.width, 0}, kDigitSize},
                     {.position = {x, 0}, .anchor = kLowerLeft});
        x += kAdvance;
    }
    // The word sits behind the digits. For 12 the digits stand at 0 and 24, the word at 52, and
    // the whole is 108 points wide.
    addImage(number, "img/new00533.png",
             {.position = {x + 4, 0}, .anchor = kLowerLeft, .zOrder = -500, .tag = kComboWordTag});
    setNodeContentSize(number, {x + 60, kDigitSize.height});
    schedule({this, &NBManager::updataDoubleEffect}, 0.05F);
    return number;
}

// The digits are larger for one tick.
void NBManager::updataDoubleEffect() {
    // The first tick reads true and enlarges; the second reads false, restores the size and stops
    // the schedule. It is stopped before the check for the count, so it ends even if the count has
    // been removed.
    const bool grows = std::exchange(combo_.popGrowing, false);
    if (!grows) unschedule({this, &NBManager::updataDoubleEffect});
    VLNode* number = getChildByTag(kComboCountTag);
    if (!number || !number->getChildren()) return;
    for (const engine::Ref<engine::Object>& child : *number->getChildren()) {
        auto& part = static_cast<VLNode&>(*child);
        if (part.getTag() != kComboWordTag) part.setScale(grows ? kPopScale : 1);
    }
}

void NBManager::setDaZhaoCool(int hits, int lifeLost, bool owned) {
    // A call without a hit charges nothing, but a hit that cost no life still counts.
    if (hits < 1 || lifeLost < 0) return;
    // Hits of the hero's own side charge by number alone; hits taken charge by the life lost plus
    // an amount for each hit.
    chargeUltimate(owned ? std::int64_t{hits} * costs_.gaugePerOwnedHit
                         : std::int64_t{lifeLost} * costs_.gaugePerLifeLost +
                               std::int64_t{hits} * costs_.gaugePerHitTaken);
}

void NBManager::setDaZhaoCoolByKill(int kills) {
    chargeUltimate(std::int64_t{kills} * costs_.gaugePerKill);
}

// The charge outlasts the battle, so NewBattleMessage keeps it.
void NBManager::chargeUltimate(std::int64_t amount) {
    NewBattleMessage& battle = *NewBattleMessage::getSingleton();
    // The charge can't fall below 0 or outgrow an int, and it is stored even when there is no
    // gauge to show it.
    const auto charge = static_cast<int>(
        std::clamp<std::int64_t>(battle.getCurDaZhaoCool() + amount, 0, std::numeric_limits<int>::max()));
    battle.setCurDaZhaoCool(charge);
    if (UltimateGauge* gauge = ultimate()) gauge->showCharge(charge, kChargeSeconds);
}

void NBManager::createDaZhaoGuide() {
    // Replaces the stored charge rather than adding to it.
    NewBattleMessage::getSingleton()->setCurDaZhaoCool(kGuideCharge);
    if (UltimateGauge* gauge = ultimate()) gauge->showCharge(kGuideCharge);
}
