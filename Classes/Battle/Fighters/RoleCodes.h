#pragma once

#include <cstdint>

// The numbers that describe a fighter's state. Scripts and servers know them by value.

enum RoleStatus : int { StatusStand, StatusMove, StatusAttack, StatusHurt, StatusDead };

enum HurtStatus : std::uint8_t { HurtNone, HurtFlinching, HurtThrown, HurtLying };

// How well a fighter is protected. With any protection, a living fighter doesn't react to hits.
enum RoleProperty : int {
    PropertyNone,
    PropertySteadfast,   // takes full damage
    PropertyInvincible,  // can't be hit
    PropertyArmored,     // takes a damage of 1
};

// Bits that come from the decimal digits of the record's nIdentity.
enum RoleFeature : int {
    FeatureInvincibleAfterGetUp = 1,
    FeatureNeverFalls = 2,
    FeatureAlwaysSteadfast = 4,
    FeatureHitWhileLying = 8,
};

// A clone is the role of something that a fighter throws or summons.
enum class RoleKind {
    Other = 0,
    Player = 1,
    PlayerClone = 3,
    Monster = 4,
    MonsterClone = 12,
    Pet = 16,
    PetClone = 32
};

// Says what a queued action is.
enum ActionTag : int {
    TagNormalHurt = 1001,
    TagBackHurt,
    TagDownHurt,
    TagBezierDownHurt,
    TagBezierFlyHurt,
    TagLargeBackHurt,
    TagMultiFlyHurt,
    TagSmallBezierDownHurt,
    TagLying,
    TagNormalAttack,
    TagSkillAttack,
    TagToolAction,
    TagDoubleBezierDownHurt,
    TagShapeshift,
    TagGatheringHurt,
};

constexpr bool isAttackTag(int tag) {
    return tag == TagNormalAttack || tag == TagSkillAttack || tag == TagToolAction;
}
