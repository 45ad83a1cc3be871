#pragma once

#include "EffectPos.h"
#include "engine/Node.h"
#include "engine/ScriptHandler.h"
#include "vlengine/VLAStart.h"
#include "vlengine/VLAnimation.h"
#include "vlengine/VLSceneElement.h"

#include <array>
#include <map>
#include <optional>
#include <vector>

namespace VLEngine {

class VLRole;

using RoleCallback = engine::Callback<VLRole*>;

// A figure on a map: a stack of animations, titles above it, and the way it walks over the map's cells.
//
// It has two displays. The layered one draws the body with wings, horse, weapon and so on, dressed with 30
// equipment textures. The group display plays several animations in lock-step on the role's own clock; battle
// actions use it.
class VLRole : public VLSceneElement, public VLAStartDelegate {
public:
    static VLRole* role() { return engine::make<VLRole>(); }
    static VLRole* roleWithAnimation(VLAnimation* animation);

    VLRole();
    ~VLRole() override;
    // Copies of the body, horse, super weapon, widget and group animations; the title node is shared.
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;

    void startup() override;
    void cleanup() override;
    using VLSceneElement::setPosition;
    void setPosition(engine::Point position) override;

    // Draws the role on its map.
    void draw() override;
    // Draws it into a target of this size in pixels, with or without a map.
    void drawEx(engine::Size targetPixels);
    // Only the effects or the titles, for subclasses that draw the figure themselves.
    void drawParticles();
    void drawTitlePos();

    // Layers. Null takes one away.
    VLAnimation* getAnimation() const { return layer(Body); }
    virtual void setAnimation(VLAnimation* animation);
    VLAnimation* getWingsAnimation() const { return layer(Wings); }
    virtual void setWingsAnimation(VLAnimation* animation);
    VLAnimation* getPrestigeAnimation() const { return layer(Prestige); }
    virtual void setPrestigeAnimation(VLAnimation* animation);
    VLAnimation* getHorseAnimation() const { return layer(Horse); }
    virtual void setHorseAnimation(VLAnimation* animation);
    VLAnimation* getSuperWeaponAnimation() const { return layer(SuperWeapon); }
    virtual void setSuperWeaponAnimation(VLAnimation* animation);
    VLAnimation* getDragonSaberAnimation() const { return layer(DragonSaber); }
    virtual void setDragonSaberAnimation(VLAnimation* animation);
    VLAnimation* getWidgetAnimation() const { return layer(Widget); }
    virtual void setWidgetAnimation(VLAnimation* animation);
    // Plays the body's animation at the role's place.
    void resetAnimation();
    // All layers but the body, and the buffs.
    void clearAllAnimation();
    // Called with the role after the body or an animation of the group was replaced.
    void setSelectorOnAnimationChange(const RoleCallback& callback) { onAnimationChange_ = callback; }
    // How far the aura stands from a mounted role; mirrored with the body.
    void setPrestigeOffsetPos(engine::Point offset) { prestigeOffset_ = offset; }
    const engine::Point& getPrestigeOffsetPos() const { return prestigeOffset_; }

    // The frame box of the animation that gives the role its size.
    engine::Rect getSourceFrameRect() const;
    engine::Rect getSourceFrameRectInPixels() const;

    // Mirrors the group's animations; layers have mirrors of their own.
    virtual void setTransMirror(bool mirrored) { mirrored_ = mirrored; }
    virtual bool getTransMirror() const { return mirrored_; }
    virtual void setColor(engine::Color color) { color_ = color; }
    virtual const engine::Color& getColor() const { return color_; }

    // Equipment. Places from 30 on are ignored.
    void setPlaceTexture(unsigned char place, engine::Texture* texture);
    // Undresses the role: every place shows nothing.
    virtual void clearEquipments();
    void copyEquipmentFromTheRole(const VLRole* role);
    // Map objects load the picture of the item here.
    virtual void setEquipment(unsigned char place, int id) {}

    // Titles and life bar, placed above the role; effects, placed at its middle.
    engine::Node* getTitleNode() const { return titleNode_; }
    engine::Node* getParticleNode() const { return particleNode_; }
    void setParticleFlipX(bool flip);

    // Buffs stand in rows of four around the role. A later position record holds for all.
    void addBuffAnimation(VLAnimation* animation, const _stuEffectPos_* position);
    void removeBuffAnimation(VLAnimation* animation);
    void resetBuffAniPos(engine::Point rolePosition);
    // These buffs lie under the feet, and take no place in a row.
    static bool isFootBuff(const VLAnimation& buff);

    // Group display. Animations have layer ids and are drawn in their order; the first one counts the frames.
    void setDisplayUseAnimationGroup(bool use);
    bool getDisplayUseAnimationGroup() const { return usesGroup_; }
    void setDisplayFps(float framesPerSecond) { displayFps_ = framesPerSecond; }
    float getDisplayFps() const { return displayFps_; }
    void setAnimationForDisplay(int layerId, int fileId, int animationId, EnumFrameAnchor anchor);
    VLAnimation* getAnimationWithLayerId(int layerId) const;
    void removeAnimationWithLayerId(int layerId);
    void clearAnimationGroup();
    void cleanupAniGroup();
    // The role covers what its group covers.
    void animationGroupSetFrameRect();
    void updateAniGroup(float seconds);
    // 0 while the group is not shown.
    int getFramesCount() const;
    // Seconds since the group display was switched.
    float getDisplayTime() const { return displayTime_; }
    unsigned getDisplayFrameIndex() const { return displayFrame_; }
    // Holds the current frame: of the body for one more frame, of the group for as many updates as set.
    void setCurrentFramePauseOneTime();
    void setFrameHoldCount(int updates) { frameHoldCount_ = updates; }

    // On every update of the group, and on every one from the end of the first pass on.
    void setSelectorOnDisplayBegin(const RoleCallback& callback) { onDisplayBegin_ = callback; }
    void setSelectorOnDisplayEnd(const RoleCallback& callback) { onDisplayEnd_ = callback; }
    const RoleCallback& getSelectorOnDisplayBegin() const { return onDisplayBegin_; }
    const RoleCallback& getSelectorOnDisplayEnd() const { return onDisplayEnd_; }
    void luaSetSelectorOnDisplayBegin(int handler) { scriptOnDisplayBegin_.set(handler); }
    void luaSetSelectorOnDisplayEnd(int handler) { scriptOnDisplayEnd_.set(handler); }

    // Walks to a point of the map, or as near as it can get. Also redirects a walk; without a way, nothing
    // changes.
    virtual void moveToPosition(engine::Point target);
    virtual void stopMove();
    // Drops the path where the role stands; a walk then ends at its next step.
    void forgetPath();
    virtual bool getIsWalk() const { return walks_; }
    virtual void setIsWalk(bool walks) { walks_ = walks; }
    const engine::Point& getDestination() const { return destination_; }
    void setDestination(engine::Point destination) { destination_ = destination; }
    // Length of a step, 30 of them a second. Doubled on large displays with small pixels.
    void setMoveInterval(int step);
    int getMoveInterval() const;
    // A number that scripts manage themselves: called with the role's tag and 0 at the start of a walk, 1 at
    // its end.
    void luaSetSelectorOnMove(int handler) { moveHandler_ = handler; }

    // Hooks: before each step of a walk, at its start, and at its end.
    virtual void willSetPosition(engine::Point position) {}
    virtual void beginMove() {}
    virtual void endMove() {}

    // Whether the role may enter a cell. False without a map.
    bool isValidOfCell(VLAStart* finder, int column, int row) override;
    bool isValidOfPos(engine::Point position);
    // In cells, with fractions.
    engine::Point cellOfPos(engine::Point position) const;
    bool isPosInCell(engine::Point position, int column, int row) const;
    // The first cell that may be entered on the way from one cell along its column, then along the row.
    std::optional<engine::Point> getNearValidCell(engine::Point from, engine::Point to);

private:
    // In drawing order.
    enum Layer { Wings, Prestige, Horse, Body, SuperWeapon, DragonSaber, Widget, LayerCount };

    VLAnimation* layer(Layer layer) const { return layers_[layer]; }
    // Starts the new animation at the role's position.
    void replaceLayer(Layer layer, VLAnimation* animation);
    void placePrestige(engine::Point rolePosition);
    void placeDragonSaber(engine::Point rolePosition);
    void cleanupAnimations();

    void drawLayers(engine::Size targetPixels);
    void drawGroup(engine::Size targetPixels);
    void drawTitles(float aboveFoot, float aboveFrameWithoutMap);

    VLAnimation* firstOfGroup() const { return group_.empty() ? nullptr : group_.begin()->second.get(); }

    void updatePos(float seconds);
    engine::Point wayPoint() const;
    void nearToPos(engine::Point target);
    // Nothing while walls are in the way.
    std::optional<engine::Point> nextStep(engine::Point target);
    bool canStepTo(engine::Point position);
    void moveEnded();
    void callMoveHandler(int event) const;

    std::array<engine::Ref<VLAnimation>, LayerCount> layers_;
    VLPlaceTextures equipment_;
    engine::Ref<engine::Node> titleNode_;
    engine::Ref<engine::Node> particleNode_;
    engine::Point prestigeOffset_;
    engine::Color color_ = engine::kWhite;
    RoleCallback onAnimationChange_;

    std::vector<engine::Ref<VLAnimation>> buffs_;
    const _stuEffectPos_* buffPosition_ = nullptr;

    std::map<int, engine::Ref<VLAnimation>> group_;
    RoleCallback onDisplayBegin_;
    RoleCallback onDisplayEnd_;
    engine::ScriptHandler scriptOnDisplayBegin_;
    engine::ScriptHandler scriptOnDisplayEnd_;
    float displayFps_ = 20;
    float displayTime_ = 0;
    unsigned displayFrame_ = 0;
    int frameHoldCount_ = 0;
    bool holdsFrame_ = false;
    bool usesGroup_ = false;
    bool mirrored_ = false;

    VLAStart finder_;
    const VLPathNode* pathNode_ = nullptr;
    engine::Point destination_;
    int moveInterval_ = 0;
    int diagonalInterval_ = 0;
    int moveHandler_ = 0;
    bool walks_ = false;
};

}  // namespace VLEngine
