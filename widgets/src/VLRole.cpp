/*
 * Covers a role's life from creation and copying to its end, and the drawing of both displays.
 * startup() sets layers and buffs going and schedules updateAniGroup(), whose displayFrame_
 * drawGroup() later hands to every animation of the group. draw() needs a map and a started role,
 * and passes the map's size in pixels to drawEx(), which works without a map too. Titles and
 * particles are nodes that the role places and visits itself on each drawing.
 */
#include "VLRole.h"

#include "DesignUnits.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "vlengine/VLMainScene.h"

namespace VLEngine {

namespace {

constexpr int kDefaultMoveInterval = 6;

// The titles' place, in design units above the frame rectangle's foot or top.
constexpr float kTitleAboveRole = 2;
constexpr float kTitleAboveRider = 110;
constexpr float kTitleWithoutMap = 25;

}  // namespace

VLRole* VLRole::roleWithAnimation(VLAnimation* animation) {
    VLRole* role = VLRole::role();
    role->setAnimation(animation);
    return role;
}

VLRole::VLRole() : titleNode_(engine::Node::node()), particleNode_(engine::Node::node()) {
    particleNode_->setAnchorPoint({0.5F, 0.5F});
    particleNode_->setContentSize({2, 2});
    VLRole::setMoveInterval(kDefaultMoveInterval);
}

VLRole::~VLRole() {
    cleanupAnimations();
    // The role draws these nodes through visit(), so it also ends them itself.
    particleNode_->onExit();
    particleNode_->cleanup();
    // A copy of the role may still show the titles.
    if (titleNode_->retainCount() == 1) {
        titleNode_->onExit();
        titleNode_->cleanup();
    }
}

engine::Ref<engine::Object> VLRole::copyWithZone(engine::CopyZone* zone) {
    auto* copy = engine::objectIn<VLRole>(zone);
    if (!copy) copy = role();
    // Puts the copy into a zone, so that the base class fills this object, just as this method
    // fills one that a subclass hands over.
    engine::CopyZone copyZone{copy};
    VLSceneElement::copyWithZone(&copyZone);

    copy->moveInterval_ = moveInterval_;
    copy->diagonalInterval_ = diagonalInterval_;
    copy->destination_ = destination_;
    copy->equipment_ = equipment_;
    copy->titleNode_ = titleNode_;
    copy->mirrored_ = mirrored_;
    copy->color_ = color_;

    const auto copyOf = [](VLAnimation* animation) {
        // The local reference keeps the new copy alive until the returned one holds it. A missing
        // layer stays null.
        const engine::Ref<engine::Object> object = animation ? animation->copyWithZone(nullptr) : nullptr;
        return engine::Ref<VLAnimation>(static_cast<VLAnimation*>(object.get()));
    };
    copy->setAnimation(copyOf(getAnimation()));
    copy->setHorseAnimation(copyOf(getHorseAnimation()));
    copy->setSuperWeaponAnimation(copyOf(getSuperWeaponAnimation()));
    copy->setWidgetAnimation(copyOf(getWidgetAnimation()));
    for (const auto& [layerId, animation] : group_) {
        const auto copied = copyOf(animation);
        // Started at once, because VLRole::startup() starts only layers and buffs, not the group.
        copied->startup();
        copy->group_[layerId] = copied;
    }
    copy->usesGroup_ = usesGroup_;
    // Needs the filled group; with an empty one it leaves the frame rectangle alone.
    copy->animationGroupSetFrameRect();
    return copy;
}

void VLRole::startup() {
    // A repeated call goes to the base class only, so the update isn't scheduled twice and the
    // clock isn't set back.
    if (!isStarted()) {
        for (const auto& animation : layers_)
            if (animation) animation->startup();
        for (const auto& buff : buffs_) buff->startup();
        resetAnimation();
        animationGroupSetFrameRect();
        displayTime_ = 0;
        engine::director()->scheduler().schedule({this, &VLRole::updateAniGroup}, 0);
    }
    VLSceneElement::startup();
}

void VLRole::cleanup() {
    if (isStarted()) cleanupAnimations();
    // All timers stop here, and a walk with them.
    VLSceneElement::cleanup();
    forgetPath();
    setIsWalk(false);
    // VLRoleNode registers itself here and calls cleanup() when it lets go of the role, so the
    // role can't call a node that is gone.
    onAnimationChange_ = nullptr;
}

void VLRole::cleanupAnimations() {
    for (const auto& animation : layers_)
        if (animation) animation->cleanup();
    for (const auto& buff : buffs_) buff->cleanup();
    cleanupAniGroup();
}

void VLRole::draw() {
    const VLMainScene* map = getMainScene();
    if (map && isStarted()) drawEx(map->getMapSize() * engine::director()->contentScaleFactor());
}

void VLRole::drawEx(engine::Size targetPixels) {
    // Buffs come first and so lie beneath the figure in both displays.
    for (const auto& buff : buffs_) buff->drawEx(targetPixels, &equipment_);
    if (usesGroup_)
        drawGroup(targetPixels);
    else
        drawLayers(targetPixels);
}

void VLRole::drawLayers(engine::Size targetPixels) {
    const auto drawLayer = [&](Layer which) {
        if (!layer(which)) return;
        layer(which)->setColor(color_);
        layer(which)->drawEx(targetPixels, &equipment_);
    };
    drawLayer(Wings);
    // Particles lie over the wings but under all the other layers.
    drawParticles();
    for (const Layer which : {Prestige, Horse, Body, SuperWeapon, DragonSaber, Widget}) drawLayer(which);

    // A rider's titles stand at a fixed height, those of a role on foot follow its frame: at scale
    // 1, a frame 80 high puts them 82 above the foot.
    if (getHorseAnimation())
        drawTitles(kTitleAboveRider * uiScale().y, kTitleWithoutMap * uiScale().y);
    else
        drawTitlePos();
}

void VLRole::drawParticles() {
    const float height = getFrameRect().size.height;
    if (const VLMainScene* map = getMainScene())
        particleNode_->setPosition(
            {getPosition().x, map->getMapSize().height - getPosition().y + height / 2});
    else
        particleNode_->setPosition({0, height + kTitleWithoutMap * uiScale().y});
    particleNode_->visit();
}

void VLRole::drawTitlePos() {
    const float scale = uiScale().y;
    drawTitles(getFrameRect().size.height + kTitleAboveRole * scale, kTitleWithoutMap * scale);
}

void VLRole::drawGroup(engine::Size targetPixels) {
    // Drawn before the animations, which may therefore cover the titles; in the layered display
    // the titles come last.
    drawTitles(getFrameRect().size.height, 0);
    for (const auto& [layerId, animation] : group_) {
        animation->setTransMirror(mirrored_);
        animation->setCurrentFrameIndex(static_cast<unsigned char>(displayFrame_));
        animation->setColor(color_);
        animation->drawEx(targetPixels);
    }
}

void VLRole::drawTitles(float aboveFoot, float aboveFrameWithoutMap) {
    const engine::Size size = getFrameRect().size;
    // With neither a body nor a group, the node keeps its former size.
    if (getAnimation() || firstOfGroup()) titleNode_->setContentSize(size);
    // The map's y grows downward, the node's upward: on a map 1000 high, a role at (400, 300) with
    // a frame 60 wide and titles 82 above its foot gives (370, 782).
    if (const VLMainScene* map = getMainScene())
        titleNode_->setPosition(
            {getPosition().x - size.width / 2, map->getMapSize().height - getPosition().y + aboveFoot});
    else
        titleNode_->setPosition({0, size.height + aboveFrameWithoutMap});
    titleNode_->visit();
}

}  // namespace VLEngine
