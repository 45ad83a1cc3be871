#pragma once

#include "Battle/Fighters/RoleCodes.h"
#include "Data/SkillRecords.h"
#include "Protocol/FighterRecords.h"
#include "engine/Geometry.h"

#include <cstdint>
#include <map>

// The state of an NBRole, grouped by what it serves. Positions are map points, y down.

// What sort of fighter it is, as worked out from its record.
struct RoleTraits {
    RoleKind Kind = RoleKind::Other;
    int Feature = 0;
    bool IsBuilding = false;
    bool IsFixedObject = false;  // has no AI and no hurt reaction
    bool IsSupplyMonster = false;
    bool IsNoCollision = false;
    bool IsCanAttackFriend = false;
    bool IsUpdateMp = false;
    std::uint32_t MilitaryAidRoleId = 0;
    std::uint32_t MilitaryAidTypeId = 0;
    int BeautyOwnerId = 0;
};

struct RolePlace {
    std::uint8_t Direction = kFacingRight;
    float Rotation = 0;
    float Speed = 0;
    float JoystickAngle = 0;  // radians
    // The y on which the role stands and by which it is sorted. It stays down while the role is lifted.
    float PosZ = 0;
    engine::Point GroundPos;  // where the role last stood with an empty action queue
    engine::Point LastPos;
    engine::Point LastSendPos;
    int WalkAnimationId = 0;
    int StandAnimationId = 0;
};

enum class Steering { None, Left, Right };

// The skill that the role casts, or cast last.
struct RoleCast {
    stuMagictype Skill;
    bool IsRemoteSkill = false;       // another client cast it and reports its hits
    std::size_t ToolActionState = 0;  // the next tool to throw
    int ToolKind = 0;                 // 1 on a tool that vanishes when it hits
    Steering SkillMoveState = Steering::None;
    // The stun that the skill inflicts.
    int LockSkillAndMoveProb = 0;
    float LockSkillAndMoveTotalTime = 0;
    // A remote caster glides to its reported position in steps of this size.
    engine::Point SkillMovePos;
    int SkillPosTimerState = 0;
    bool IsSkillPosTimerOn = false;
};

struct RoleDetection {
    int DetectCount = 0;
    float DetectTotalTime = 0;
    float DetectElapsed = 0;
    bool IsDetectDamage = true;  // whether hits fill the ultimate gauge
    bool IsDetectResetPending = false;
};

// The last hit that the role took.
struct RoleHurt {
    stuMagictype HurtSkill;
    std::uint8_t HurtStatus = HurtNone;
    engine::Point AttackPos;
    int AttackDir = 0;
    bool IsRemoteHurt = false;
    bool IsAtRest = true;  // false while the role is being juggled
    bool IsPolyHurtSide = false;
    bool CanBeAttack = true;
    float HurtTangdiTime = -1;  // seconds to lie; when negative, the global time applies
};

// States that timers end.
struct RoleConditions {
    int Property = PropertyNone;
    bool IsPropertyTimed = false;
    bool KeepPropertyOnReset = false;
    bool IsLockSkillAndMove = false;
    float LockSkillAndMoveCurTime = 0;
    bool IsPauseAi = false;
    bool IsBuffBurning = false;
    std::uint32_t BuffBurningSendId = 0;
    bool IsWoozy = false;
    bool HasHuangZhongMark = false;
};

// What the damage formula reads and writes beside the fighter's record.
struct RoleBonuses {
    std::map<std::uint32_t, int> StatusAttributes;
    std::map<std::uint32_t, bool> UpanishadFlags;  // true once the skill has fired
    int GodWeaponTimes = 0;
    bool GodWeaponTimeOut = false;
    bool GodWeaponCanClear = false;
    float KuangBaoValue = 0;
    float MianshangValue = 0;
    bool HaveHuiXin = false;
    int JianqiCount = 0;
    int MaxJianqiCount = 0;
    int JianqiOdds = 0;
    float JianqiDamageRate = 0;
    bool JianShangBiTalentEud = false;
    bool AddSkillTalentEud = false;
    float JianShangBi = 0;
    float TalentAddSkill = 0;
    bool TalentJiaShang = true;
    bool EudJiaShang = false;
    float HylbJianBaoJiRate = 0;
    int BaMenJinSuoProb = 0;
    int CritCount = 0;
};

// Times are whole seconds of the wall clock. The AI's rules are looked up by id at each step, since messages
// replace them.
struct RoleAiMemory {
    using ReadyTimes = std::map<std::uint32_t, std::int64_t>;
    static bool isReady(const ReadyTimes& times, std::uint32_t key, std::int64_t now) {
        const auto found = times.find(key);
        return found == times.end() || found->second <= now;
    }

    std::uint32_t AttackTarget = 0;
    std::int64_t AiNextTime = 0;
    std::int64_t AiLastChaseTime = 0;
    engine::Point AiTargetPos;        // x is 0 before the first target
    ReadyTimes SkillReadyTimes;       // by skill id, for the monster AI
    ReadyTimes SkillGroupReadyTimes;  // by skill id / 1000, for the arena AI
    std::uint8_t AiAttackStep = 0;
};
