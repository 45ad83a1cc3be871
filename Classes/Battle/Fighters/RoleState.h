#pragma once

#include "Battle/Fighters/RoleCodes.h"
#include "Data/SkillRecords.h"
#include "Protocol/FighterRecords.h"
#include "engine/Geometry.h"

#include <cstdint>
#include <map>
#include <optional>

// The state of an NBRole, grouped by what it serves. Positions are map points, y down.

// What sort of fighter it is, as worked out from its record.
struct RoleTraits {
    RoleKind Kind = RoleKind::Other;
    int Feature = 0;  // bits of RoleFeature
    bool IsBuilding = false;
    bool IsFixedObject = false;    // has no AI and no hurt reaction
    bool IsSupplyMonster = false;  // a neutral monster of a camp war, with an AI of its own
    bool IsNoCollision = false;    // hits pass through it
    // A shield. It deals no damage, and touches fighters of both camps to fire its companion's buff triggers.
    bool IsCanAttackFriend = false;
    bool IsUpdateMp = false;              // set by scripts: a player other than the hero gains mana by hits
    std::uint32_t MilitaryAidRoleId = 0;  // the fighter id of the aid whose form the role has; 0 in its own
    std::uint32_t MilitaryAidTypeId = 0;  // the type of that aid
    int BeautyOwnerId = 0;                // on a companion's role and its tools: her owner's fighter id
};

struct RolePlace {
    std::uint8_t Direction = kFacingRight;
    float Rotation = 0;       // degrees, of something thrown that turns; nothing draws it
    float Speed = 0;          // the record's nSpeed
    float JoystickAngle = 0;  // radians
    // The y on which the role stands and by which it is sorted. It stays down while the role is lifted.
    float PosZ = 0;
    engine::Point GroundPos;  // where the role last stood with an empty action queue
    // Of another player, whose client reports his walks.
    bool FollowsReports = false;
    std::optional<engine::Point> NextDestination;
    // As of the last reports to the server: where the team leader's client saw the role, and where its player
    // wanted it to go.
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
    int LockSkillAndMoveProb = 0;         // its chance, of 10,000
    float LockSkillAndMoveTotalTime = 0;  // seconds
    // A remote caster glides to its reported position in steps of this size.
    engine::Point SkillMovePos;
    int SkillPosTimerState = 0;
    bool IsSkillPosTimerOn = false;
    // Whether it has glided since it last stood. That takes PosZ along, also up into a leap.
    bool HasGlided = false;
};

struct RoleDetection {
    int DetectCount = 0;         // hit tests that the skill has done
    float DetectTotalTime = 0;   // the seconds over which they are spread
    float DetectElapsed = 0;     // seconds since the skill began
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
    bool IsDeathCounted = false;
    float HurtTangdiTime = -1;  // seconds to lie; when negative, the global time applies
};

// States that timers end.
struct RoleConditions {
    int Property = PropertyNone;        // a RoleProperty: how well hits are kept off
    bool IsPropertyTimed = false;       // a timer ends that protection
    bool KeepPropertyOnReset = false;   // it outlasts the skill that gave it
    bool IsLockSkillAndMove = false;    // stunned
    float LockSkillAndMoveCurTime = 0;  // seconds that are left of the stun
    bool IsFrozen = false;              // only on the hero, when another client has frozen him
    bool IsPauseAi = false;
    bool IsBuffBurning = false;
    // Whose fire it is. That matters only when he has a wildfire: life that this fighter steals then hurts
    // it instead.
    std::uint32_t BuffBurningSendId = 0;
    bool IsWoozy = false;
    bool HasHuangZhongMark = false;  // shown while it is weakened by Huang Zhong
};

// What the damage formula reads and writes beside the fighter's record.
struct RoleBonuses {
    // What scripts have added to an attribute, by CombatAttribute.
    std::map<std::uint32_t, int> StatusAttributes;
    std::map<std::uint32_t, bool> UpanishadFlags;  // true once the skill has fired

    // The god weapon strikes after a hit of the role, at most once in about six seconds.
    int GodWeaponTimes = 0;          // seconds since its last strike
    bool GodWeaponTimeOut = false;   // the next hit lets it strike
    bool GodWeaponCanClear = false;  // it has just struck, so the seconds start again

    // Frenzy and damage immunity: upanishads that fire when the role has little life left.
    float KuangBaoValue = 0;   // added to the factor of the damage it deals; 0.2 is 20 % more
    float MianshangValue = 0;  // the share of the damage to it that is left out
    // Insight, an upanishad: of the role's hits, only critical ones can be blocked or parried.
    bool HaveHuiXin = false;

    // Sword qi, an upanishad: a further strike that may follow a hit.
    int JianqiCount = 0;         // stays 0, since nobody counts the strikes
    int MaxJianqiCount = 0;      // 0 for a role without sword qi; any other number allows it
    int JianqiOdds = 0;          // the chance of a strike, in thousandths
    float JianqiDamageRate = 0;  // the strike's damage, as a share of the role's skill attack

    // What the talents of pets do for their owner. "Eud" marks the flags of the pet's own role.
    bool JianShangBiTalentEud = false;  // the pet gives its owner JianShangBi, until it leaves
    float JianShangBi = 0;  // on the owner: the share of other players' hits that he and his pets are spared
    bool AddSkillTalentEud = false;  // the pet raises its owner's skill attack; TalentTables has the amount
    float TalentAddSkill = 0;        // unused
    bool EudJiaShang = false;        // the pet has the JiaShang talent, which raises the damage of one hit
    bool TalentJiaShang = true;      // the role's next hit may use that talent

    // BaMenJinSuo, the lock of eight gates: a strike that may follow a skill.
    int BaMenJinSuoProb = 0;      // added to its chance, in thousandths
    float HylbJianBaoJiRate = 0;  // on whoever it has hit: the share of his critical hits that fail

    int CritCount = 0;  // critical hits in a row, for the companion's buff triggers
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
