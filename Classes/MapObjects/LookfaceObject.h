#pragma once

#include "MapObjects/RoleType.h"
#include "engine/Object.h"

using RoleProfession = int;
using RoleRace = int;

// The frame file of the players' bodies.
constexpr int role_ani_group_id = 101'000;

// What the digits of a look ("lookface") say. Its hundred thousands tell the kind: 1 and 2 are players of
// either sex, 5 NPCs, 7 and 8 looks with a frame file of their own.
class LookfaceObject : public engine::Object {
public:
    // Players have a second set of bodies, the alternative one.
    bool init(int lookface, bool alternative);

    int getLookface() const { return lookface_; }
    bool isNpcLook() const;
    RoleType getRoleType() const { return roleType_; }
    void setRoleType(RoleType type) { roleType_ = type; }
    int getRoleSex() const { return sex_; }
    int getHairImageId() const { return hairImageId_; }
    void setHairImageId(int id) { hairImageId_ = id; }
    RoleProfession getRoleProfession() const { return profession_; }
    void setRoleProfession(RoleProfession profession) { profession_ = profession; }
    int getAnimationGroupId() const { return animationGroupId_; }
    unsigned char getAnimationIndex() const { return animationIndex_; }
    void setAnimationIndex(unsigned char index) { animationIndex_ = index; }
    RoleRace getRoleRace() const { return race_; }
    void setRoleRace(RoleRace race) { race_ = race; }

private:
    int lookface_ = 0;
    RoleType roleType_ = RoleTypeNone;
    int sex_ = 0;
    int hairImageId_ = 0;
    RoleProfession profession_ = 0;
    int animationGroupId_ = 0;
    unsigned char animationIndex_ = 0;
    RoleRace race_ = 0;
};
