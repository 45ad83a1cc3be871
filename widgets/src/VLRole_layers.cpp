// The animations that a role wears on each other, its equipment and its buffs.
#include "DesignUnits.h"
#include "VLRole.h"
#include "engine/Director.h"
#include "vlengine/VLTexture2D.h"

#include <algorithm>
#include <utility>

namespace VLEngine {

namespace {

// Design units from the role's position, y down.
constexpr float kWingsAboveHorse = 20;
// Holds only while a horse is being put on: the next setPosition brings the wings down to
// kWingsAboveHorse.
constexpr float kWingsAboveNewHorse = 35;
constexpr float kPrestigeAboveHorse = 5;
constexpr engine::Point kDragonSaberOffset{50, -100};
constexpr float kFootBuffOffset = 40;

constexpr int kBuffsInFirstRow = 4;

// How many spacings the k-th buff of a row stands beside the middle. Counted from 1; they alternate between
// left and right, around a first one in the middle or around a gap.
float besideMiddle(int k, bool hasMiddle) {
    // With a middle, k = 1, 2, 3, 4 gives 0, -1, 1, -2; around a gap it gives -0.5, 0.5, -1.5,
    // 1.5. Counting in half spacings lets integers serve both cases until the division at the end.
    const bool isRight = hasMiddle ? k % 2 == 1 : k % 2 == 0;
    const int halfSpacings = hasMiddle ? k / 2 * 2 : (k - 1) / 2 * 2 + 1;
    return static_cast<float>(isRight ? halfSpacings : -halfSpacings) / 2;
}

}  // namespace

// Swaps one layer and starts the new animation at the role's position; null leaves the layer
// empty. The new animation is referenced before the old one is cleaned up, so handing in the one
// already worn restarts it.
void VLRole::replaceLayer(Layer which, VLAnimation* animation) {
    const engine::Ref<VLAnimation> old = layers_[which];
    const engine::Ref<VLAnimation> next = animation;
    if (old) old->cleanup();
    layers_[which] = next;
    if (!next) return;
    next->startup();
    next->setPosition(getPosition());
}

// With null, resetAnimation returns early and the frame rect stays as it was, but the change
// callback still runs.
void VLRole::setAnimation(VLAnimation* animation) {
    displayFrame_ = 0;
    replaceLayer(Body, animation);
    resetAnimation();
    onAnimationChange_(this);
}

void VLRole::resetAnimation() {
    VLAnimation* body = getAnimation();
    if (!body) return;
    body->startup();
    body->setPosition(getPosition());
    setFrameRect(body->getFrameRect());
    titleNode_->setContentSize(getFrameRect().size);
}

void VLRole::setWingsAnimation(VLAnimation* animation) {
    replaceLayer(Wings, animation);
}

void VLRole::setPrestigeAnimation(VLAnimation* animation) {
    replaceLayer(Prestige, animation);
    placePrestige(getPosition());
}

void VLRole::setHorseAnimation(VLAnimation* animation) {
    replaceLayer(Horse, animation);
    if (!animation) {
        // placePrestige reads the offset only while there is a horse; clearing it keeps a later
        // horse from inheriting it.
        prestigeOffset_ = {};
        return;
    }
    if (VLAnimation* wings = getWingsAnimation())
        wings->setPosition(getPosition() - engine::Point{0, kWingsAboveNewHorse * uiScale().y});
    placePrestige(getPosition());
}

void VLRole::setSuperWeaponAnimation(VLAnimation* animation) {
    replaceLayer(SuperWeapon, animation);
}

void VLRole::setDragonSaberAnimation(VLAnimation* animation) {
    replaceLayer(DragonSaber, animation);
    if (!animation) return;
    // Mirrored before it is placed, since placeDragonSaber chooses the side by it: at a scale of 1
    // the saber stands 50 to the left and 100 above.
    animation->setTransMirror(true);
    placeDragonSaber(getPosition());
}

void VLRole::setWidgetAnimation(VLAnimation* animation) {
    replaceLayer(Widget, animation);
}

// On foot, the prestige lies right at the position. On a horse its offset turns with the body: an
// offset of (10, -30), a mirrored body and a scale of 1 move it by (-10, -35). Without a body the
// sideways part is dropped.
void VLRole::placePrestige(engine::Point position) {
    VLAnimation* prestige = getPrestigeAnimation();
    if (!prestige) return;
    if (getHorseAnimation()) {
        const VLAnimation* body = getAnimation();
        const float side = !body ? 0.0F : body->getTransMirror() ? -1.0F : 1.0F;
        position += {prestigeOffset_.x * side, prestigeOffset_.y - kPrestigeAboveHorse * uiScale().y};
    }
    prestige->setPosition(position);
}

void VLRole::placeDragonSaber(engine::Point position) {
    VLAnimation* saber = getDragonSaberAnimation();
    if (!saber) return;
    const float side = saber->getTransMirror() ? -1.0F : 1.0F;
    saber->setPosition(position +
                       engine::Point{kDragonSaberOffset.x * side, kDragonSaberOffset.y} * uiScale().y);
}

void VLRole::setPosition(engine::Point position) {
    VLSceneElement::setPosition(position);
    if (usesGroup_) {
        for (const auto& [layerId, animation] : group_) animation->setPosition(position);
        animationGroupSetFrameRect();
    }
    for (const Layer which : {Horse, SuperWeapon, Widget, Body})
        if (layer(which)) layer(which)->setPosition(position);
    if (VLAnimation* wings = getWingsAnimation())
        wings->setPosition(position -
                           engine::Point{0, getHorseAnimation() ? kWingsAboveHorse * uiScale().y : 0});
    placePrestige(position);
    placeDragonSaber(position);
    resetBuffAniPos(position);
    // Read after the body has moved; where there is also a group, the body's rect replaces the one
    // set for the group.
    if (const VLAnimation* body = getAnimation()) setFrameRect(body->getFrameRect());
}

engine::Rect VLRole::getSourceFrameRect() const {
    const VLAnimation* shown = getAnimation() ? getAnimation() : firstOfGroup();
    return shown ? shown->getSourceFrameRect() : engine::Rect();
}

engine::Rect VLRole::getSourceFrameRectInPixels() const {
    return getSourceFrameRect() * engine::director()->contentScaleFactor();
}

void VLRole::clearAllAnimation() {
    for (const Layer which : {Wings, Prestige, Horse, SuperWeapon, DragonSaber, Widget})
        replaceLayer(which, nullptr);
    // The list is emptied before the cleanups run, so code reached from one of them finds no
    // half-cleaned buffs in it.
    for (const auto& buff : std::exchange(buffs_, {})) buff->cleanup();
}

void VLRole::setPlaceTexture(unsigned char place, engine::Texture* texture) {
    if (place < equipment_.size()) equipment_[place] = texture;
}

void VLRole::clearEquipments() {
    equipment_.fill(VLTexture2D::emptyTexture());
}

void VLRole::copyEquipmentFromTheRole(const VLRole* role) {
    if (role) equipment_ = role->equipment_;
}

void VLRole::setParticleFlipX(bool flip) {
    particleNode_->setRotation(flip ? 180 : 0);
}

bool VLRole::isFootBuff(const VLAnimation& buff) {
    const int group = buff.getGroupId();
    return group == 8823 || group == 8828 || group == 8829;
}

// The position is kept as a pointer that later layouts read, so what it points to must outlive
// that use. Its scale goes to the older buffs too. Without a position a buff starts but is not
// arranged; without an animation the present ones are just arranged again.
void VLRole::addBuffAnimation(VLAnimation* animation, const _stuEffectPos_* position) {
    buffPosition_ = position;
    if (animation) {
        buffs_.emplace_back(animation);
        animation->startup();
    }
    if (!position) return;
    for (const auto& buff : buffs_) buff->setScale({position->scale, position->scale});
    resetBuffAniPos(getPosition());
}

void VLRole::removeBuffAnimation(VLAnimation* animation) {
    const auto found = std::find(buffs_.begin(), buffs_.end(), animation);
    if (found == buffs_.end()) return;
    (*found)->cleanup();
    buffs_.erase(found);
}

void VLRole::resetBuffAniPos(engine::Point position) {
    if (!buffPosition_) return;
    const float scale = uiScale().y;
    const auto count =
        std::count_if(buffs_.begin(), buffs_.end(), [](const auto& buff) { return !isFootBuff(*buff); });
    // Three buffs stand at 0, -1 and 1 spacings, four at -0.5, 0.5, -1.5 and 1.5. A fifth stands
    // in the middle of the second row. As a full first row is an even four, the parity of the
    // total is also that of the second row.
    const bool isOdd = count % 2 == 1;
    int k = 0;
    for (const auto& buff : buffs_) {
        if (isFootBuff(*buff)) {
            buff->setPosition(position + engine::Point{0, kFootBuffOffset * scale});
            continue;
        }
        ++k;
        const bool isFirstRow = k <= kBuffsInFirstRow;
        const float beside = isFirstRow ? besideMiddle(k, isOdd && count < kBuffsInFirstRow)
                                        : besideMiddle(k - kBuffsInFirstRow, isOdd);
        buff->setPosition(position +
                          engine::Point{beside * buffPosition_->spacing,
                                        isFirstRow ? buffPosition_->firstRow : buffPosition_->secondRow} *
                              scale);
    }
}

}  // namespace VLEngine
