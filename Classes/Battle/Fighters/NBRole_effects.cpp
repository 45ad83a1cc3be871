// What a fighter shows on and above itself: blood, its life bar, marks, buffs, and the cells that it blocks.
#include "Battle/Damage/Buffs/BeautySkillManager.h"
#include "Battle/Fighters/FloatingEffects.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Sound.h"
#include "Core/Upcalls.h"
#include "Data/NewTableParser.h"
#include "DesignUnits.h"
#include "MapObjects/TitleHelper.h"
#include "Scenes/DecorateRole.h"
#include "UI/Build.h"
#include "VLAnimationNode.h"
#include "VLImage.h"
#include "VLTintTo.h"
#include "engine/Actions.h"
#include "engine/Audio.h"
#include "vlengine/AssetPaths.h"
#include "vlengine/VLMainScene.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace VLEngine;

namespace {

// Stun and wooziness share the animation but have separate title tags, so either can be shown or
// removed without the other.
constexpr int kStunAnimation = 9999999;
constexpr int kHuangZhongBurst = 609409;
constexpr int kHuangZhongMark = 8826;
constexpr float kHuangZhongBurstSeconds = 0.5F;

constexpr const char* kLifeBarImage = "kernal/red-mid.png";
constexpr int kLifeBarTag = 1;
constexpr engine::Point kBuildingBarScale{0.2F, 1};
constexpr engine::Point kFighterBarScale{0.1F, 0.2F};

// At this number addBuffEffect drops a random shown effect to make room.
constexpr std::size_t kMaxBuffEffects = 8;

// Angles are in degrees. The drops fan out evenly from the first angle plus a random part of the fan.
struct BloodSpray {
    engine::Color color;
    int drops;
    int firstAngle;
};
constexpr BloodSpray kBloodSprays[] = {
    {{255, 0, 0, 0}, 2, -18}, {{255, 100, 0, 0}, 3, -60}, {{255, 0, 50, 0}, 4, -25}};
// Both the width of the fan and the range of its random start, in degrees.
constexpr int kSprayFan = 30;
constexpr int kDropImages = 4;
constexpr int kMinDropWay = 60;  // design units
constexpr int kDropWaySpread = 30;
constexpr float kDropSeconds = 0.2F;
constexpr float kDropGrowth = 1.6F;

int bloodBurstOf(int attackerLookface) {
    constexpr std::pair<int, int> kBursts[] = {
        {111010, 1138}, {121010, 1139}, {131010, 1140}, {141010, 1141}};
    constexpr int kPlainBurst = 1111;
    for (const auto& [lookface, burst] : kBursts)
        if (lookface == attackerLookface) return burst;
    return kPlainBurst;
}

// Null when the animation is missing.
VLAnimationNode* effectNode(int animationId, std::uint8_t direction) {
    VLAnimation* animation = effectAnimation(animationId);
    if (!animation) return nullptr;
    // Mirrored for a fighter who faces left, so the artwork is taken to face right.
    animation->setTransMirror(direction == kFacingLeft);
    VLAnimationNode* node = VLAnimationNode::nodeWithAnimation(animation);
    node->setAnchorPoint(kCenterAnchor);
    return node;
}

// Replaces the title's child with this tag. The title's origin is above the role's head.
void showInTitle(NBRole& role, VLAnimationNode* node, TitleTag tag, float belowTitle) {
    // The old child goes even when the new node is null, so a missing animation leaves the place
    // empty rather than showing a stale effect.
    role.getTitleNode()->removeChildByTag(tag, true);
    if (!node) return;
    node->setPosition({role.getFrameRect().size.width / 2, -belowTitle});
    role.getTitleNode()->addChild(node, 0, tag);
}

// Hangs the effect from a point so many design units above the role's middle.
void showOnBody(NBRole& role, VLAnimationNode* node, TitleTag tag, float aboveMiddle = 20) {
    // With a frame 100 high, an effect 40 high, the default 20 and a scale of 1, the centre lies
    // 70 - 20 = 50 below the title. The effect's upper edge is then at 30, which is 20 above the
    // body's middle.
    const float effectHeight = node ? node->getAnimation()->getFrameRect().size.height : 0;
    showInTitle(role, node, tag,
                (role.getFrameRect().size.height + effectHeight) / 2 - aboveMiddle * uiScale().y);
}

}  // namespace

void NBRole::doBloodEffect(std::uint8_t direction, int attackerLookface) {
    NewBattleMessage* battle = NewBattleMessage::getSingleton();
    if (battle->getCloseLightEffect()) return;
    // One roll picks both the spray and its angle. A roll of 47 gives the third spray (47 % 3 = 2)
    // and a start of 17 - 25 = -8. Its four drops are 30 / 4 = 7 degrees apart in whole numbers:
    // -1, 6, 13 and 20.
    const int roll = std::rand();
    const BloodSpray& spray = kBloodSprays[roll % std::ssize(kBloodSprays)];
    int angle = roll % kSprayFan + spray.firstAngle;
    for (int drop = 0; drop < spray.drops; ++drop) {
        angle += kSprayFan / spray.drops;
        setBloodEffect(static_cast<float>(angle), spray.color);
    }
    // The angles are worked out for one side. For a blow to the left the whole particle node is
    // flipped, drops included.
    setParticleFlipX(direction == kFacingLeft);
    showBloodBurst(direction, attackerLookface);
    if (!Info.isMonster()) battle->playHitSound();
}

// Adds one drop that flies off, grows, takes on the color and removes itself. Without its image
// the drop is left out.
void NBRole::setBloodEffect(float angle, engine::Color color) {
    const int roll = std::rand();
    const std::string name = fmt::format("common/ani/effectImg/qilang{}.pn", roll % kDropImages + 1);
    const VLString* path = findAsset(name);
    VLImage* drop = path ? VLImage::imageWithFile(path->c_str()) : nullptr;
    if (!drop) return;
    const engine::Size source = getParticleNode()->getContentSize();
    drop->setAnchorPoint(kMiddleLeft);
    // The rotation is the flight angle with its sign reversed, written as a positive number: -18
    // becomes 18, and 20 becomes 340.
    drop->setRotation(angle < 0 ? -angle : 360 - angle);
    drop->setPosition({source.width, source.height / 2});
    getParticleNode()->addChild(drop);

    const float radians = angle * std::numbers::pi_v<float> / 180;
    // Gives 60 to 89 design units. The roll that chose the image is used again.
    const float way = static_cast<float>(roll % kDropWaySpread + kMinDropWay) * uiScale().x;
    // Flight, growth and tint run side by side for the same time. The removal follows them, so
    // drops don't pile up in the particle node.
    drop->runAction(engine::sequence(
        {engine::spawn(
             {engine::moveBy(kDropSeconds, engine::Point{std::cos(radians), std::sin(radians)} * way),
              engine::scaleTo(kDropSeconds, kDropGrowth), VLTintTo::actionWithDuration(kDropSeconds, color)}),
         engine::callFunc({drop, &VLNode::removeSelfFromParentAndCleanup})}));
    // The particle node is never on the stage, where actions would start by themselves.
    drop->onEnter();
}

// A burst that is still in its first half plays on.
void NBRole::showBloodBurst(std::uint8_t direction, int attackerLookface) {
    if (const auto* old = childOf<VLAnimationNode>(getTitleNode(), kBloodTitleTag)) {
        const VLAnimation* playing = old->getAnimation();
        // Of 10 frames, a burst at frame 5 stays and one at frame 6 is replaced. Quick hits thus
        // don't restart the burst over and over.
        if (playing && playing->getCurrentFrameIndex() <= playing->getFrameCount() / 2) return;
    }
    VLAnimationNode* burst = effectNode(bloodBurstOf(attackerLookface), direction);
    if (!burst) return;
    burst->getAnimation()->setAutoremoveOnComplete(true);
    // The animation's end calls onBloodEffectComplete, which takes the node out of the title.
    burst->getAnimation()->setSelectorOnComplete({this, &NBRole::onBloodEffectComplete});
    // The giant's burst hangs 50 design units below its middle, where others have it 20 above.
    showOnBody(*this, burst, kBloodTitleTag, Info.nLookface == kGiantLookface ? -50 : 20);
}

void NBRole::onBloodEffectComplete() {
    getTitleNode()->removeChildByTag(kBloodTitleTag, true);
}

// Registers a building with the battle, then builds the life bar. The title helper is made once
// and kept, so a repeated call just sets a new bar.
void NBRole::createTitleHp(int bossType, std::uint32_t id, bool notBuilding) {
    if (!notBuilding)
        NewBattleMessage::getSingleton()->setAllBuliding(static_cast<unsigned char>(bossType), id);
    if (!TitleHp) {
        TitleHp = engine::make<TitleHelper>();
        TitleHp->blindTitle(getTitleNode());
    }
    VLImage* bar = VLImage::imageWithFile(uiImagePath(kLifeBarImage));
    if (!bar) return;
    const engine::Point scale = notBuilding ? kFighterBarScale : kBuildingBarScale;
    bar->setAnchorPoint(kLowerLeft);
    bar->setScale(scale.x, scale.y);

    // A black box of the full bar's scaled size lies behind the image. When updataTitleHp crops
    // the image, the black shows how much life is lost.
    VLNode* frame = VLNode::node();
    frame->setBackgroundColor({0, 0, 0, 255});
    frame->setContentSize({bar->getContentSize().width * scale.x, bar->getContentSize().height * scale.y});
    frame->addChild(bar, 0, kLifeBarTag);
    TitleHp->setTitle(frame, kMarkTitle);
    // Has to be set before the update, which works on lifeBar_ and does nothing without it.
    lifeBar_ = bar;
    updataTitleHp();
}

// Crops the bar to the share of life left. With 30 of 120 life the share is 0.25, and of an image
// 200 wide 50 remain. A maximum of 0 gives an empty bar, and life above the maximum a full one.
void NBRole::updataTitleHp() {
    VLImage* bar = lifeBar_.get();
    const char* image = bar ? uiImagePath(kLifeBarImage) : nullptr;
    // Puts the whole image back first, so that the size read below is the full one. Otherwise each
    // update would crop what the last one had left.
    if (!image || !bar->setImage(image)) return;
    const float share =
        Info.nMaxLife == 0 ? 0 : static_cast<float>(CurLife) / static_cast<float>(Info.nMaxLife);
    const engine::Size full = bar->getContentSize();
    bar->setImage(image, engine::Rect(0, 0, full.width * std::min(share, 1.0F), full.height));
}

void NBRole::SettileArrowsVisable() {
    if (marks_.hasMarker()) return;
    const VLAnimation* body = getAnimation();
    // The body's height is passed on for placing the marker, or no value when there is no
    // animation to measure.
    marks_.showMarker(body ? std::optional(body->getFrameRectInPixels().size.height) : std::nullopt);
}

// Locks skills and movement for the given time. A new call replaces the time still left rather
// than adding to it, and a time of 0 or less changes nothing.
void NBRole::AddXuanYunTitleEffect(float seconds) {
    if (seconds <= 0) return;
    conditions_.IsLockSkillAndMove = true;
    conditions_.LockSkillAndMoveCurTime = seconds;
    if (isHero()) stopMove();
    showOnBody(*this, effectNode(kStunAnimation, place_.Direction), kStunTitleTag);
}

// Unlike the stun above, it takes no duration and stops the walk of any fighter, not just the
// hero's.
void NBRole::AddWoozyTitleEffect() {
    stopMove();
    conditions_.IsWoozy = true;
    showOnBody(*this, effectNode(kStunAnimation, place_.Direction), kWoozyTitleTag);
}

// Takes away the picture alone. IsWoozy stays as it is.
void NBRole::RemoveWoozyTitleEffect() {
    getTitleNode()->removeChildByTag(kWoozyTitleTag, true);
}

// Shows two things: a short burst that stays at the spot on the map, and a mark that hangs in the
// title and moves with the fighter.
void NBRole::doHuangZhongEffect() {
    if (!getMainScene() || !IsAlive()) return;
    if (VLAnimationNode* burst = effectNode(kHuangZhongBurst, place_.Direction)) {
        burst->getAnimation()->setFPS(kFighterFps);
        burst->getAnimation()->setAutoremoveOnComplete(true);
        burst->setPosition(footInMapNode(*this) - engine::Point{0, 10 * uiScale().y});
        getMainScene()->addChild(burst, 0, kFloatingEffectTag);
        burst->runAction(
            engine::sequence({engine::delay(kHuangZhongBurstSeconds),
                              engine::callFunc({burst, &VLNode::removeSelfFromParentAndCleanup})}));
    }
    stopMove();
    conditions_.HasHuangZhongMark = true;
    // The frame's height leads from the title down to the feet, and the mark sits 50 design units
    // lower.
    showInTitle(*this, effectNode(kHuangZhongMark, place_.Direction), kHuangZhongTitleTag,
                getFrameRect().size.height + 50 * uiScale().y);
}

void NBRole::addBeautyEffect(DecorateRole* decoration) {
    if (!decoration) return;
    // The decoration is registered even without an animation. It then has no completion callback
    // to take it away.
    BeautySkillManager::getSingleton()->addDecorateRole(Info.idRole, decoration);
    VLAnimation* animation = decoration->getAnimation();
    if (!animation) return;
    animation->setAutoremoveOnComplete(true);
    animation->setSelectorOnComplete({this, &NBRole::removeBeautyEffect});
}

void NBRole::removeBeautyEffect() {
    BeautySkillManager::getSingleton()->removeDecorateRole(Info.idRole);
}

void NBRole::addBuffEffect(std::uint32_t effectId) {
    // A buff that is already shown isn't added again, so its animation plays on without a restart.
    if (effectId == 0 || hasBuffEffect(effectId)) return;
    if (BuffEffects.size() >= kMaxBuffEffects)
        delBuffEffect(std::next(BuffEffects.begin(), randomBelow(std::ssize(BuffEffects)))->first);

    // Buffs at the feet take no place in the rows. With three shown, one of them at the feet, the
    // new one gets place 2, counted from 0. The room was made before, so a dropped effect no
    // longer counts.
    const auto inRows =
        std::ranges::count_if(BuffEffects, [](const auto& shown) { return !isFootBuff(*shown.second); });
    const _stuBuffEffectPos_* place = NewTableParser::getSingleton()->getCfgBuffEffectPos(
        static_cast<unsigned>(Info.nLookface), static_cast<unsigned>(inRows));
    VLAnimation* animation = place ? effectAnimation(static_cast<int>(effectId)) : nullptr;
    // Without a configured place for this look, or without the animation, the buff isn't shown and
    // isn't remembered.
    if (!animation) return;
    addBuffAnimation(animation, &place->pos);
    BuffEffects[effectId] = animation;
}

void NBRole::delBuffEffect(std::uint32_t effectId) {
    // Taking the entry out yields the animation to remove. An unknown id yields an empty handle,
    // and nothing happens.
    if (const auto removed = BuffEffects.extract(effectId)) removeBuffAnimation(removed.mapped());
}

void NBRole::playFightMusicEffect(int number) const {
    if (number == 0 || !getEffectMusicEnable()) return;
    const std::string name = fmt::format("common/fightSoundEffect/{}.wav", number);
    if (const VLString* path = findAsset(name))
        engine::Audio::audio().playEffect(path->c_str());
    else
        reportMissingFile(name.c_str());
}

void NBRole::showActionForBeginnerLevel(int lookface, unsigned skillId) {
    // The look is changed before the skill runs, so the skill starts with the new one. It isn't
    // changed back here.
    Info.nLookface = lookface;
    runSkill(skillId, false);
}

// Blocks the cells around and behind the role and remembers their masks, so that delDynMask can
// lift the same ones.
void NBRole::addDynMask() {
    VLMainScene* map = getMainScene();
    const _stuSceneDynMask_* reach = NewTableParser::getSingleton()->getSceneDynMask(Info.idType);
    if (!map || !map->getMap() || !reach) return;
    DynMasks.clear();
    DynMaskDepth = static_cast<float>(reach->reachY) * map->getCellSize().height;
    const int lastColumn = std::min(Info.usPosX + reach->reachX, map->getMap()->columns - 1);
    // At column 10 with a reach of 2, columns 8 to 12 are taken, cut off at the map's edges. At
    // row 20 with a reach of 3 the rows are 17 to 19, so the role's own row stays free.
    for (int column = std::max(0, Info.usPosX - reach->reachX); column <= lastColumn; ++column) {
        for (int row = std::max(0, Info.usPosY - reach->reachY); row < Info.usPosY; ++row) {
            const int mask = map->getDynamicMaskIndex(column, row);
            // A cell with an index of 0 or below has no mask to switch.
            if (mask <= 0) continue;
            map->setDynamicMask(mask, true);
            DynMasks.push_back(mask);
        }
    }
}

void NBRole::delDynMask() {
    VLMainScene* map = getMainScene();
    if (!map) return;
    // The list is emptied as it is taken, so a second call lifts nothing. Without a map the
    // function has already returned, and the list is kept.
    for (const int mask : std::exchange(DynMasks, {})) map->setDynamicMask(mask, false);
}
