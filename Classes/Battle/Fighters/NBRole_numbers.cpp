// The numbers and words that float up from a fighter. They are children of the map, so y counts upward here.
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/FloatingEffects.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "Data/NewTableParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/SkillIds.h"
#include "UI/Build.h"
#include "VLImage.h"
#include "engine/Actions.h"
#include "engine/Array.h"
#include "vlengine/VLMainScene.h"

#include <algorithm>
#include <cmath>
#include <string>

using namespace VLEngine;

namespace {

// So many fight here that only the numbers over the hero and the monsters are shown.
constexpr MapSet kMapsWithFewNumbers =
    kinds(MAPTYPE_BOSS_MAP | MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_CALLBOSS_MAP) | kCityGuardMaps;
// This counts everything that hangs on the map, not just floating numbers. doDamage gives up when
// the count is above it, so a map with exactly 50 children still gets one more number.
constexpr int kMaxMapChildren = 50;

// Sizes are in design units. A word stands in the margin, or before the number when there is no margin.
struct NumberStyle {
    EShowDamageType kind;
    // A strip of digit cells side by side, 0 first; addDigits cuts one cell out of it per digit.
    const char* digits;
    engine::Size digitSize;
    const char* word = nullptr;
    // Width kept free before the digits. Above zero, the word is laid inside it from the left
    // edge; at zero, the word ends where the digits begin and so lies outside the node's content
    // size.
    float margin = 0;
};
// Each digit begins this much before the end of the cell to its left, so a cell 18 wide moves the
// next digit on by 12 at a scale of 1.
constexpr float kDigitOverlap = 6;
// Stands in for any kind that has no row in the table below, so a new kind shows up even before it
// gets a style.
constexpr NumberStyle kPlainNumber{ShowDamage, "img/new00535.png", {18, 20}};
constexpr NumberStyle kNumberStyles[] = {
    {ShowCriticalDamage, "img/new00532.png", {20, 30}, "img/new00531.png", 60},
    {ShowGodWeaponDamage, "2.8/bagua/new28009.pn", {22, 32}, "2.8/bagua/new00288.png", 64},
    {ShowTalentDamage, "5.0/img/new50001.pn", {20, 24}, "7.2/new33404.png"},
    {ShowLifeGain, "5.0/img/new50002.pn", {20, 24}},
    {ShowCompanionSkillDamage, "5.0/img/PINKNO.pn", {20, 24}, "MeiRen/QCSH.png"},
    {ShowCompanionShare, "6.8/img/MEIRENSZ.pn", {20, 24}},
    {ShowLifeStrike, "5.0/img/new50001.pn", {20, 24}, "6.9/img/MLKG.png"},
    {ShowTriggeredHit, "5.0/img/new50001.pn", {20, 24}, "7.2/DJYW.png"},
};

// An ordinary number takes one of these jumps; in pixels.
struct NumberJump {
    // Distance to the right; launchJumping turns it round unless the direction is right.
    int sideways;
    int height;
    // How much higher than its start the number ends, while the height belongs to the arc in
    // between.
    int rise;
};
constexpr NumberJump kNumberJumps[] = {
    {55, 130, 120}, {80, 120, 10}, {120, 60, 50}, {160, 55, 40}, {180, 35, 20}};
constexpr float kJumpSeconds = 0.8F;

struct TextEffect {
    int kind;
    const char* image;
    float drift = 0;  // design units to the right
    // The word is followed by the number given to runTextEffect, unless that number is zero.
    bool hasNumber = false;
};
// The first seven rows have drifts from -90 to 90, each 30 apart, so words started together over
// one fighter spread out like a fan. A kind without a row shows nothing.
constexpr TextEffect kTextEffects[] = {
    {kStatusLifeGuard, "3.1/aoyi/new31007.png", 90},
    {kStatusProtection, "3.1/aoyi/new31001.png", -90},
    {kStatusKuangBao, "3.1/aoyi/new31004.png", 30},
    {kStatusMianshang, "3.1/aoyi/new31005.png", -30},
    {kStatusHuiXin, "3.1/aoyi//new31002.png"},
    {kStatusReduction, "3.1/aoyi/new31003.png", -60},
    {kStatusBonus, "3.1/aoyi/new31006.png", 60},
    {kStatusJianqi, "3.3/texiao//new33403.png", 0, true},
    {kStatusFreeze, "3.3/texiao//new33401.png", 0, true},
    {kStatusSecondFreeze, "3.3/texiao//new33401.png", 0, true},
    {kStatusSeal, "3.3/brother//new33020.png"},
};
constexpr float kTextBelowHead = 100;  // design units
constexpr float kTextNumberMargin = 50;
constexpr float kTextRise = 180;  // pixels

// In the order of NBRole::SpecialEffect.
constexpr const char* kSpecialHitImages[] = {"2.0/fight/new01069.pn", "2.0/fight/new01070.pn"};
constexpr const char* kJiaShangImage = "3.2/talent/new32031.png";
constexpr float kJiaShangDrift = 90;

// What rises does so in a quick and a slow step.
constexpr float kQuickSeconds = 0.2F;
// With the quick step this makes 0.8 seconds, the same time a jumping number takes. Status words
// use the slow step alone.
constexpr float kSlowSeconds = 0.6F;

// The reference points into constants that live as long as the program, so callers may keep it.
const NumberStyle& styleOf(EShowDamageType kind) {
    const NumberStyle* style = std::ranges::find(kNumberStyles, kind, &NumberStyle::kind);
    return style == std::end(kNumberStyles) ? kPlainNumber : *style;
}

float scaleOf(EShowDamageType kind) {
    return NewTableParser::getSingleton()->getNumScale(kind);
}

VLImage* loadImage(const char* name) {
    return VLImage::imageWithFile(uiImagePath(name));
}

// A null child is skipped, so a number whose word image can't be loaded still appears, just
// without the word.
void addAt(VLNode& parent, VLNode* child, engine::Point anchor, engine::Point position) {
    if (!child) return;
    child->setAnchorPoint(anchor);
    child->setPosition(position);
    parent.addChild(child);
}

// Truncated to whole units, and used both for cutting the strip and for spacing, so the two can't
// drift apart: 18 at a scale of 1.25 gives 22, not 22.5.
engine::Size digitSizeOf(const NumberStyle& style) {
    return {std::trunc(style.digitSize.width * uiScale().x),
            std::trunc(style.digitSize.height * uiScale().y)};
}

// Adds the digits of the value without its sign, the first one on top, and returns their size.
engine::Size addDigits(VLNode& parent, const NumberStyle& style, std::int64_t value, engine::Point start) {
    // The sign is taken off the text instead of negating the value, since the smallest 64-bit
    // value has no positive counterpart. -350 becomes "350".
    std::string digits = std::to_string(value);
    std::erase(digits, '-');
    const engine::Size cell = digitSizeOf(style);
    const float step = cell.width - std::trunc(kDigitOverlap * uiScale().x);
    const char* strip = uiImagePath(style.digits);
    // Runs from the last digit to the first, since later children are drawn over earlier ones. The
    // test comes before the decrement, so three digits give the places 2, 1 and 0, and the
    // unsigned index is never used after it wraps.
    for (std::size_t place = digits.size(); place-- > 0;) {
        // For the digit 7 in cells 18 wide, the part starts at 126.
        const engine::Rect part({static_cast<float>(digits[place] - '0') * cell.width, 0}, cell);
        addAt(parent, VLImage::imageWithFile(strip, part), kMiddleLeft,
              start + engine::Point{static_cast<float>(place) * step, 0});
    }
    // The width counts one step per digit, so the last digit reaches past it by the overlap: three
    // digits at a step of 12 give 36, while the drawing ends at 42.
    return {step * static_cast<float>(digits.size()), cell.height};
}

float figureHeight(const NBRole& role) {
    return role.getAnimation() ? role.getAnimation()->getFrameRect().size.height : 0;
}

// The place just below the role's head, moved back by half its shadow for a hit to the left.
engine::Point headOf(const NBRole& role, std::uint8_t direction) {
    constexpr float kBelowTop = 40;
    const float height = figureHeight(role);
    // For a figure 300 high, a giant's number starts 100 above the foot and that of another
    // fighter 260.
    const float above =
        std::trunc(role.getInfo().nLookface == kGiantLookface ? height / 3 : height - kBelowTop);
    return footInMapNode(role) +
           engine::Point{direction == kFacingLeft ? -role.marks().shadowHalfWidth() : 0, above};
}

// Puts the node on the role's map, and removes it after the moves.
void launch(const NBRole& role, VLNode* node, engine::Point start, std::vector<engine::IntervalAction*> moves,
            int zOrder = 0) {
    // The moves are taken by value so that the removal can be appended as the last one. Callers
    // need not keep the node or clean it up.
    node->setPosition(start);
    role.getMainScene()->addChild(node, zOrder, kFloatingEffectTag);
    moves.push_back(engine::callFunc({node, &VLNode::removeSelfFromParentAndCleanup}));
    node->runAction(engine::sequence(moves));
}

void launchRising(const NBRole& role, VLNode* node, engine::Point start) {
    // 80 pixels in 0.2 seconds, then 120 in 0.6, so the speed halves from 400 to 200 pixels a
    // second.
    launch(
        role, node, start,
        {engine::moveBy(kQuickSeconds, {0, toPoints(80)}), engine::moveBy(kSlowSeconds, {0, toPoints(120)})});
}

void launchGodWeaponNumber(const NBRole& role, VLNode* node, engine::Point start) {
    // Both moves go to fixed places counted from the start that was passed in, not from the raised
    // point where the node is first put. It therefore ends 40 pixels right of and 300 above that
    // start.
    launch(role, node, start + engine::Point{0, 20 * uiScale().y},
           {engine::moveTo(kQuickSeconds, start + engine::Point{toPoints(20), toPoints(120)}),
            engine::moveTo(kSlowSeconds, start + engine::Point{toPoints(40), toPoints(300)})});
}

void launchJumping(const NBRole& role, VLNode* node, engine::Point start, std::uint8_t direction) {
    const NumberJump& jump = kNumberJumps[randomBelow(std::ssize(kNumberJumps))];
    const auto whole = [](int pixels) { return std::trunc(toPoints(pixels)); };
    const float sideways = direction == kFacingRight ? whole(jump.sideways) : -whole(jump.sideways);
    launch(role, node, start,
           {engine::jumpBy(kJumpSeconds, {sideways, whole(jump.rise)}, whole(jump.height), 1)});
}

void launchText(const NBRole& role, VLNode* node, float aboveFoot, float drift, int zOrder = 0) {
    launch(role, node, footInMapNode(role) + engine::Point{0, aboveFoot},
           {engine::moveBy(kSlowSeconds, {std::trunc(drift * uiScale().x), toPoints(kTextRise)})}, zOrder);
}

// 250 of 2000 gives 125. A whole of zero gives 0 instead of a division by zero, and a result too
// big for an int is held at its limit.
int thousandthsOf(std::int64_t value, std::uint32_t whole) {
    return whole == 0 ? 0 : saturate<int>(static_cast<float>(value) / static_cast<float>(whole) * 1000);
}

}  // namespace

// Returns null if the digit strip has no path. The node isn't on the map yet; the caller places it
// there, as doDamage does through launch.
VLNode* NBRole::getNumberImage(std::int64_t value, EShowDamageType kind) {
    const NumberStyle& style = styleOf(kind);
    if (!uiImagePath(style.digits)) return nullptr;
    VLNode* number = VLNode::node();
    const float margin = style.margin * uiScale().x;
    const float middle = std::trunc(digitSizeOf(style).height / 2);
    const engine::Size digits = addDigits(*number, style, value, {margin, middle});
    number->setContentSize({margin + digits.width, digits.height});
    if (style.word)
        addAt(*number, loadImage(style.word), margin > 0 ? kMiddleLeft : kMiddleRight, {0, middle});
    number->setScale(scaleOf(kind));
    return number;
}

void NBRole::doDamage(std::int64_t value, std::uint8_t direction, EShowDamageType kind) {
    VLMainScene* map = getMainScene();
    if (!map || (isOn(kMapsWithFewNumbers) && !isHero() && !Info.isMonster())) return;
    // This comes before the count of the map's children, so on a crowded map the hero still gets
    // both calls and loses just the number.
    if (NBManager* manager = battleManager(); manager && isHero()) {
        manager->beHitToAddDoubleHitMp();
        manager->setDaZhaoCool(1, thousandthsOf(value, Info.nMaxLife), false);
    }
    const engine::Array* shown = map->getChildren();
    if (shown && static_cast<int>(shown->count()) > kMaxMapChildren) return;
    VLNode* number = getNumberImage(value, kind);
    if (!number) return;

    const engine::Point start = headOf(*this, direction);
    // Two kinds have a path of their own. The others, life gains included, jump to the side.
    if (kind == ShowGodWeaponDamage)
        launchGodWeaponNumber(*this, number, start);
    else if (kind == ShowCriticalDamage)
        launchRising(*this, number, start);
    else
        launchJumping(*this, number, start, direction);
}

void NBRole::runTextEffect(int kind, int number) {
    const TextEffect* effect = std::ranges::find(kTextEffects, kind, &TextEffect::kind);
    if (!getMainScene() || effect == std::end(kTextEffects)) return;
    VLImage* word = loadImage(effect->image);
    if (!word) return;

    VLNode* text = VLNode::node();
    text->setContentSize(word->getContentSize());
    // With a number, the content size is that of the digits and leaves out the word and the
    // margin; without one it is that of the word.
    if (effect->hasNumber && number != 0)
        text->setContentSize(
            addDigits(*text, styleOf(ShowGodWeaponDamage), number, {kTextNumberMargin * uiScale().x, 0}));
    // Added after the digits, so the word is drawn over them where they meet.
    addAt(*text, word, kMiddleLeft, {});
    text->setScale(scaleOf(ShowOtherDigits));
    launchText(*this, text, figureHeight(*this) - kTextBelowHead * uiScale().y, effect->drift);
}

void NBRole::doSpecialEffect(int kind) {
    if (NewBattleMessage::getSingleton()->getCloseLightEffect() || !getMainScene()) return;
    // A kind outside the array yields null and ends the call below, so the index can't leave the
    // array.
    VLImage* image =
        kind >= 0 && kind < std::ssize(kSpecialHitImages) ? loadImage(kSpecialHitImages[kind]) : nullptr;
    if (!image) return;
    image->setScale(scaleOf(ShowOtherDigits));
    launchRising(*this, image, headOf(*this, place_.Direction));
}

void NBRole::playTalentYuyinraoliang() {
    VLImage* word = getMainScene() ? loadImage(kJiaShangImage) : nullptr;
    if (!word) return;
    VLNode* text = VLNode::node();
    text->setContentSize(word->getContentSize());
    addAt(*text, word, kMiddleLeft, {});
    // Starts at the full height of the figure, unlike the status words, which begin lower, and
    // lies above the map's other children.
    launchText(*this, text, figureHeight(*this), kJiaShangDrift, engine::Node::kTopZOrder);
}
