#pragma once

#include "EffectPos.h"
#include "Protocol/AiRecords.h"
#include "vlengine/VLString.h"

#include <array>
#include <cstdint>

// Rows of the tables on buffs, hits, scenery and the arena.

// Puts buffs on fighters when its condition is met.
struct _stuBuffTrigger_ {
    unsigned id = 0;
    unsigned chance = 0;         // of 10,000
    unsigned effectListId = 0;   // buffs applied normally
    unsigned effectListId2 = 0;  // buffs for the other camp of a ward
    unsigned effectId = 0;       // animation on the fighter
    int targetType = 0;
    unsigned range = 0;     // 0 for the whole camp
    unsigned duration = 0;  // milliseconds
    int coolTime = 0;       // milliseconds
    int condiType = 0;
    unsigned condiValue = 0;
    unsigned maxTargets = 0;

    friend bool operator==(const _stuBuffTrigger_&, const _stuBuffTrigger_&) = default;
};

// One buff of an effect list.
struct _stuBuffEffect_ {
    unsigned listId = 0;
    int buffType = 0;
    int valueType = 0;  // 1 adds, 2 subtracts, 3 and 4 raise and lower by thousandths
    unsigned value = 0;
    VLEngine::VLString param;  // skill ids, for the one kind that has them
    unsigned effectKey = 0;    // tells buffs of one kind on one fighter apart

    friend bool operator==(const _stuBuffEffect_&, const _stuBuffEffect_&) = default;
};

// Where a look's buff animations stand, for few (0), four (1) and more of them (2).
struct _stuBuffEffectPos_ {
    unsigned id = 0;
    unsigned kindIndex = 0;
    VLEngine::_stuEffectPos_ pos;

    friend bool operator==(const _stuBuffEffectPos_&, const _stuBuffEffectPos_&) = default;
};

// A decoration of a map area, with its repeating sound.
struct _stuSceneDynEffect_ {
    unsigned templateId = 0;
    unsigned cut = 0;  // the area
    unsigned animationId = 0;
    VLEngine::VLString sound;
    int soundDelay = 0;          // milliseconds
    unsigned soundInterval = 0;  // milliseconds
    int column = 0;              // map cell
    int row = 0;

    friend bool operator==(const _stuSceneDynEffect_&, const _stuSceneDynEffect_&) = default;
};

// How far a fighter type hides the scenery, in map cells.
struct _stuSceneDynMask_ {
    unsigned id = 0;
    int reachX = 0;
    int reachY = 0;

    friend bool operator==(const _stuSceneDynMask_&, const _stuSceneDynMask_&) = default;
};

struct _stuEudTemplate_ {
    unsigned id = 0;
    unsigned grade = 0;  // a higher one has an advantage over a lower one

    friend bool operator==(const _stuEudTemplate_&, const _stuEudTemplate_&) = default;
};

// How fighters react to a hit whose skill says nothing of it: one row for the whole game.
struct stuHurtForFight {
    int hurtIndex = 0;
    float invincible_after_down = 0;  // seconds
    float hurt_tangdi = 0;            // seconds
    float hurt1_param1 = 0;
    float hurt2_param1 = 0;
    int hurt2_param2 = 0;
    int hurt2_param3 = 0;
    float hurt3_param1 = 0;
    int hurt3_param2 = 0;
    float hurt4_param1 = 0;
    int hurt4_param2 = 0;
    int hurt4_param3 = 0;
    float hurt5_param1 = 0;
    int hurt5_param2 = 0;
    int hurt5_param3 = 0;
    float hurt6_param1 = 0;
    int hurt6_param2 = 0;
    int hurt6_param3 = 0;
    float hurt7_param1 = 0;
    int hurt7_param2 = 0;
    float hurt7_param3 = 0;
    int hurt7_param4 = 0;
    float hurt8_param1 = 0;
    int hurt8_param2 = 0;
    int hurt8_param3 = 0;
};

// Sends the animations of a look to other ones. An entry counts when its first value is above 0.
struct __stuAniAreaShift__ {
    int keyId = 0;
    int groupId = 0;
    int aniId = 0;
    int areaId = 0;
    int subKeyId = 0;  // the animation whose hit areas are used
};
