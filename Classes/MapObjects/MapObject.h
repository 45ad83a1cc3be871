#pragma once

#include "MapObjects/LookfaceObject.h"
#include "MapObjects/TitleHelper.h"
#include "VLRole.h"
#include "vlengine/VLTile.h"

#include <optional>

class Pet;

// A character on the town map: a role that has a look, faces left or right, casts a shadow and wears titles.
class MapObject : public VLEngine::VLRole {
public:
    // Servers know these numbers. Fighters count their directions differently.
    static constexpr unsigned char kFacingRight = 1;
    static constexpr unsigned char kFacingLeft = 3;

    // Null when the look has no animation, not even the fallback one.
    static MapObject* newMapObject(int lookface) {
        return engine::make<MapObject>(&MapObject::initWithLookfaceObject, lookface);
    }
    MapObject();
    ~MapObject() override;
    // Copies only what a plain role has.
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;

    // Builds the object from its server record; a plain map object has none.
    virtual bool init() { return false; }
    // Scripts call these two, but there are no shared images to release and no default animation to set.
    void releaseStatic() {}
    void setDefRoleAni() {}

    bool initWithLookfaceObject(int lookface);
    bool updateLookfaceObject(int lookface) { return initWithLookfaceObject(lookface); }
    // Only shows the look's standing animation.
    bool initWithLookfaceObjectEx(int lookface);
    int getGroupId() const { return look_ ? look_->getAnimationGroupId() : 0; }

    // These mirror the new animation when the object faces left.
    void setAnimation(VLEngine::VLAnimation* animation) override;
    void setWingsAnimation(VLEngine::VLAnimation* animation) override;
    void setHorseAnimation(VLEngine::VLAnimation* animation) override;
    void setSuperWeaponAnimation(VLEngine::VLAnimation* animation) override;
    // Loads the image of a part in the background. An id below 1 hides the part.
    void setEquipment(unsigned char place, int imageId) override;

    void setDirect(unsigned char direction);
    unsigned char getDirect() const { return direction_; }
    void turnTowards(engine::Point target);
    // Called when the direction has changed.
    virtual void changeDir() {}
    // Called when the mount or the weapon has changed.
    virtual void upDataStatus() {}

    // The position that the server knows.
    const engine::Point& getcurPos() const { return curPos_; }
    void setcurPos(const engine::Point& position) { curPos_ = position; }
    Pet* getShowPet() const;
    void setShowPet(Pet* pet);

    // TitleHelper explains these.
    void setTitle(VLEngine::VLNode* title, int slot) { titles().setTitle(title, slot); }
    void addTitle(VLEngine::VLNode* title, int slot) { titles().addTitle(title, slot); }
    void addMoveTitle(VLEngine::VLNode* title) { titles().addMoveTitle(title); }
    void removeTitle(int slot) { titles().removeTitle(slot); }
    void removeAllTitle() { titles().removeAllTitle(); }
    void setTitlePos(int slot, const engine::Point& offset) { titles().setTitlePos(slot, offset); }

    using VLRole::setPosition;
    void setPosition(engine::Point position) override;
    void draw() override;

protected:
    static constexpr const char* kShadowImage = "img/img2547.png";

    // Null before the first look.
    LookfaceObject* look() const { return look_; }
    // Replaces the shadow with an image of the user interface, lifted by so many pixels.
    void setFootImage(const char* image, float lift);

    template <class Copy>
    engine::Ref<engine::Object> copyAs(engine::CopyZone* zone) {
        if (engine::objectIn<VLRole>(zone)) return VLRole::copyWithZone(zone);
        engine::CopyZone fresh{engine::make<Copy>(&MapObject::initEmpty)};
        return VLRole::copyWithZone(&fresh);
    }
    // For engine::make(), when the record and the look come later or never.
    bool initEmpty() { return true; }

private:
    TitleHelper& titles();
    void face(VLEngine::VLAnimation* animation) const;
    template <unsigned char Place>
    void onPartLoaded(engine::Texture* texture);

    engine::Ref<TitleHelper> titleHelper_;
    engine::Ref<LookfaceObject> look_;
    engine::Weak<MapObject> showPet_;
    engine::Point curPos_;
    std::optional<VLEngine::VLTile> footImage_;
    engine::Point footImageCenter_;  // pixels from the image's top left
    unsigned char direction_ = kFacingRight;
};
