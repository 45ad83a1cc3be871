#pragma once

#include "vlengine/VLString.h"

#include <vector>

// Rows of the tables on skills, monsters and pets.

// An animation that a skill plays.
struct AnimationInfo {
    int layerId = 0;
    int groupId = 0;
    int aniId = 0;
};

// Something that a skill throws.
struct ToolInfo {
    int toolId = 0;         // the skill that it carries out, at any level
    int toolOffsetX = 0;    // where it starts: map pixels in front of its thrower
    int toolOffsetY = 0;    // and below the thrower's position
    int toolDelayTime = 0;  // milliseconds
};

// The skill record is joined from four tables; skills of one type share the rows of the other three. Each of
// these is the part that such a row gives.

// How far a hit throws its target, and for how long: 1 to 4 in ordinary hit tests, 5 to 8 in the last one. 1
// and 5 are seconds. The others depend on the hurtStyle: most are map pixels, and some are milliseconds. When
// all are 0, the row of stuHurtForFight holds.
struct SkillHurt {
    float hurtEx1 = 0;
    int hurtEx2 = 0;
    int hurtEx3 = 0;
    int hurtEx4 = 0;
    float hurtEx5 = 0;
    int hurtEx6 = 0;
    int hurtEx7 = 0;
    int hurtEx8 = 0;
    float hurtEx9 = 0;      // how much longer a monster reels, in seconds
    int toolOwnGround = 0;  // 1: a tool with this skill stands where it starts, not on its thrower's line
};

// How hits hold up the skill, and what may hit those whom it knocks down.
struct SkillPause {
    int pauseStyle = 0;    // 1: after more than pauseDetectTimes hit tests, hits hold the skill up for longer
    int downHitStyle = 0;  // 1: monsters and pets that it knocks down can be hit by skills while they bounce
    int pauseDetectTimes = 0;
};

// How a skill runs. Times are in milliseconds and places in map pixels.
struct SkillFight {
    int attackStyle = 1;  // how it is cast: an AttackStyle of Battle/Fighters/RoleHelpers.h
    int hurtStyle = 1;  // how its targets react, from 1 to 15: the table in Battle/Fighters/HurtReaction.cpp
    int costTime = 0;   // how long the cast lasts; its hit tests are spread evenly over this time
    int detectTimes = 0;  // the number of hit tests; 0 for a skill that hits nobody itself
    // 1 makes a timed skill: its animations repeat for costTime. Any other skill lasts one pass of them.
    // After a death skill, the caster also stays on the map for so long.
    int delayTime = 0;

    // Unused: where a skill hits is drawn into its animation (Battle/Fighters/HitAreas.h).
    int detectX = 0;
    int detectY = 0;
    int detectW = 0;
    int detectH = 0;
    // How far above and below the attacker's ground line a target may stand. With 0, only one on the same
    // line is hit.
    int detectZ = 0;

    int moveStyle = 0;        // how the caster or its tool moves: a MoveStyle of RoleHelpers.h, or 0
    int movePosX = 0;         // how far it moves forward
    int movePosY = 0;         // how high; for MoveStraightFlight, the angle in degrees
    int flyStatus = 0;        // for MoveLevel: 0 comes down on the way, any other flies level and then falls
    int invincible = 0;       // 1: until the skill ends, hits hurt the caster but don't interrupt it
    int supportDistance = 0;  // how far the player can steer the caster in each frame

    int jumpStyle = 0;  // 1: the caster jumps up first, and comes down after the cast
    int jumpPosY = 0;   // how high it jumps, in map cells
    int jumpTime = 0;   // of the way up, and of the way down

    int fps = 0;                        // unused: all fighters play at one rate
    int toolCount = 0;                  // how many entries of vecToolInfo the table row announces
    int toolVanishOnHit = 0;            // on a tool's own skill: 1 removes the tool at its first hit
    std::vector<ToolInfo> vecToolInfo;  // what the skill throws, or places as shields
    int fightSound = 0;                 // the number of a file in common/fightSoundEffect/; 0 for none
    int turnFlip = 0;                   // 1: steering during the cast also turns the caster around
};

struct __stuHurtForFightEx__ : SkillHurt {
    int id = 0;
};

struct __stuMagicForFightExPause__ : SkillPause {
    int id = 0;
};

struct __stuMagicForFight__ : SkillFight {
    int type = 0;
    int layerId1 = 0;
    int groupId1 = 0;
    int aniId1 = 0;
    int layerId2 = 0;
    int groupId2 = 0;
    int aniId2 = 0;
};
using stuMagicForFight = __stuMagicForFight__;

// A skill.
struct __stuMagictype__ : SkillFight, SkillHurt, SkillPause {
    int id = 0;
    VLEngine::VLString name;
    int type = 0;  // the skill without its level
    int level = 0;
    int damage = 0;         // added to each hit
    int power = 0;          // thousandths of the attack
    int faction_photo = 0;  // the image of its button
    VLEngine::VLString description;
    int use_mp = 0;
    int cool_down = 0;       // milliseconds
    int position = 0;        // the slot of its button, from 2 to 6
    int finalHurtStyle = 0;  // on the last tick, when not 0
    int extraValue = 0;      // what it means depends on the skill
    int toolDeathSkill = 0;  // on a tool's own skill: the one that it casts at its end
    std::vector<AnimationInfo> anis;

    // Zeros outside the list.
    AnimationInfo getAniInfoByIndex(int index) const;
    ToolInfo getToolInfoByIndex(int index) const;
};
using stuMagictype = __stuMagictype__;

// What learning a skill costs.
struct stuMagicStudy {
    int id = 0;
    int need_level = 0;
    int need_profession = 0;
    int money = 0;
    int godexp = 0;
    int cost_soul = 0;
};

// What a fight costs.
struct stuFightCost {
    int id = 0;
    int N1 = 0;
    int N2 = 0;
    int N3 = 0;
    int N4 = 0;
};

// The skills that a monster type uses one after another.
struct stuMonsterComboMagic {
    unsigned id = 0;
    int count = 0;
    unsigned magic1 = 0;
    unsigned magic2 = 0;
    unsigned magic3 = 0;
    unsigned magic4 = 0;
    unsigned magic5 = 0;
    unsigned magic6 = 0;
    unsigned magic7 = 0;
    unsigned magic8 = 0;
};

// The skills of a monster type, up to the first 0.
struct stuMonsterMagic {
    unsigned id = 0;
    unsigned magic1 = 0;
    unsigned magic2 = 0;
    unsigned magic3 = 0;
    unsigned magic4 = 0;
    unsigned magic5 = 0;
    unsigned magic6 = 0;
    unsigned magic7 = 0;
    unsigned magic8 = 0;
};

// Further parameters of a skill or of a family of skills. The texts are numbers joined by "-".
struct stuMagicDynExpand {
    unsigned id = 0;
    int type = 0;
    int param1 = 0;
    int param2 = 0;
    int param3 = 0;
    int param4 = 0;
    int param5 = 0;
    int param6 = 0;
    VLEngine::VLString strParam1;
    VLEngine::VLString strParam2;
};

// A stage that a fighter can pass into: its look and its skills.
struct stuMagicFightStage {
    int id = 0;
    VLEngine::VLString text;
    int lookface = 0;
    int magic1 = 0;
    int magic2 = 0;
    int magic3 = 0;
};

// A skill of pets. What the parameters mean depends on the skill.
struct stuEudMagicInfo {
    unsigned id = 0;
    int param1 = 0;
    int param2 = 0;
    int param3 = 0;
    int param4 = 0;
};

// The experience that a pet level takes.
struct stuEudLevExp {
    unsigned id = 0;
    int type = 0;
    int level = 0;
    int exp = 0;
};
