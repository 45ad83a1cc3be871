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
    int toolId = 0;  // the skill that it carries out
    int toolOffsetX = 0;
    int toolOffsetY = 0;
    int toolDelayTime = 0;  // milliseconds
};

// The skill record is joined from four tables; skills of one type share the rows of the other three. Each of
// these is the part that such a row gives.

// What a skill does to whoever it hits: 1 to 4 on ordinary ticks, 5 to 8 on the last one.
struct SkillHurt {
    float hurtEx1 = 0;
    int hurtEx2 = 0;
    int hurtEx3 = 0;
    int hurtEx4 = 0;
    float hurtEx5 = 0;
    int hurtEx6 = 0;
    int hurtEx7 = 0;
    int hurtEx8 = 0;
    float hurtEx9 = 0;  // a monster's extra stun time
    int toolOwnGround = 0;
};

struct SkillPause {
    int pauseStyle = 0;
    int downHitStyle = 0;
    int pauseDetectTimes = 0;
};

// How a skill runs: times in milliseconds, places in map pixels.
struct SkillFight {
    int attackStyle = 1;
    int hurtStyle = 1;
    int costTime = 0;
    int detectTimes = 0;
    int delayTime = 0;
    int detectX = 0;
    int detectY = 0;
    int detectW = 0;
    int detectH = 0;
    int detectZ = 0;
    int moveStyle = 0;
    int movePosX = 0;
    int movePosY = 0;
    int flyStatus = 0;
    int invincible = 0;
    int supportDistance = 0;
    int jumpStyle = 0;
    int jumpPosY = 0;
    int jumpTime = 0;
    int fps = 0;
    int toolCount = 0;
    int toolVanishOnHit = 0;
    std::vector<ToolInfo> vecToolInfo;
    int fightSound = 0;
    int turnFlip = 0;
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
    int type = 0;
    int level = 0;
    int damage = 0;
    int power = 0;  // thousandths
    int faction_photo = 0;
    VLEngine::VLString description;
    int use_mp = 0;
    int cool_down = 0;  // milliseconds
    int position = 0;
    int finalHurtStyle = 0;  // on the last tick, when not 0
    int extraValue = 0;      // what it means depends on the skill
    int toolDeathSkill = 0;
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
