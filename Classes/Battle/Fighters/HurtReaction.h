#pragma once

#include "Battle/Actions/ActionTrees.h"
#include "Battle/Fighters/RoleState.h"

#include <optional>

struct stuHurtForFight;

// Builds the motion with which a fighter takes one hit, from where it is now. The hurting skill gives times
// and distances; where it gives none, the global hurt table does.
class HurtReaction {
public:
    enum class Fall { WhenDead, Normal, AfterFlight };

    // What a skill's hurtStyle stands for.
    struct Style {
        act::Step (HurtReaction::*build)();
        std::optional<HurtStatus> status;
        ActionTag tag;
        Fall fall;
    };
    static constexpr int kMultiFlyStyle = 7;
    static constexpr int kNotRigidityStyle = 14;
    // Null outside of 1 to 15.
    static const Style* findStyle(int style);

    HurtReaction(NBRole& role, RoleHurt& hurt, bool lastTick);

private:
    // Seconds and up to three distances in pixels; what they mean depends on the style.
    struct Values {
        float seconds = 0;
        float second = 0;
        float third = 0;
        float fourth = 0;
    };
    enum class Shake { Normal, NotRigidity, Back, Down, NotFly, Gathering, Count };

    act::Step doNormalHurt();
    act::Step doBackHurt();
    act::Step doDownHurt();
    act::Step doBezierDownHurt();
    act::Step doBezierFlyHurt();
    act::Step doLargeBackHurt();
    act::Step doMultiFlyHurt();
    act::Step doSmallBezierDownHurt();
    act::Step doDoubleBezierDownHurt();
    act::Step doPolyHurt();
    act::Step doChooseFlyHurt();
    act::Step doNotFlyHurt();
    act::Step doBackDownHurt();
    act::Step doNotRigidityHurt();
    act::Step doGatheringHurt();

    Values tickValues() const;
    // The tick's values, or the fallback when the first so many of them are all 0.
    Values valuesOr(int tested, const Values& fallback) const;
    // Points, in the direction that the role doesn't face.
    float backward(float pixels) const;
    // Each call turns the shake of its kind round for the next one.
    float nextShakeStep(Shake kind) const;
    std::vector<act::Step> shakeMoves(float step, int count) const;
    act::Step play(int action, act::Passes passes) const;
    act::Step flinch(Shake kind);
    act::Step flight(const Values& fallback) const;
    act::Step pushBack() const;

    NBRole& role_;
    RoleHurt& hurt_;
    const stuMagictype& skill_;
    const stuHurtForFight& global_;
    bool lastTick_;
    engine::Point position_;
    float lift_;  // above the ground
};
