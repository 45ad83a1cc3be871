#pragma once

#include "Battle/Battle.h"
#include "Battle/Damage/DamageTerms.h"
#include "Battle/Timers.h"
#include "Data/SkillRecords.h"
#include "engine/Director.h"

#include <cstdint>

class NBRole;
struct __stMapBlockInfo__;
namespace VLEngine {
class VLAnimation;
}

// What the sources of NBRole share.

// Fighters play all of their animations at this rate.
constexpr float kFighterFps = 30;
// A protected fighter changes its opacity this often.
constexpr float kBlinkSeconds = 0.1F;

// A skill's moveStyle. SkillHelper has the motions, which differ between a caster and its tools.
enum MoveStyle : int { MoveLevel = 1, MoveRising, MoveLeaping, MoveThrown, MoveStraightFlight };

// A skill's attackStyle.
enum AttackStyle : int {
    AttackNormal = 1,
    AttackSkill,
    AttackTool,
    AttackWithStatus,
    AttackShapeshift,
    AttackShield
};

// The children of a role's title node.
enum TitleTag : int {
    kBloodTitleTag = 1000,
    kStunTitleTag = 1400,
    kWoozyTitleTag = 1402,
    kHuangZhongTitleTag = 1403
};

inline float toSeconds(auto milliseconds) {
    return static_cast<float>(milliseconds) / 1000;
}
// Tables give distances in pixels.
inline float toPoints(auto pixels) {
    return static_cast<float>(pixels) / engine::director()->contentScaleFactor();
}

// Takes the next number of the C library's generator, from 0 to below the count. A count below 1 counts as 1.
int randomBelow(std::int64_t count);

// Both return a row with id 0 when the table has none.
stuMagictype skillRow(std::int64_t id);
stuMagicDynExpand expansionRow(int key, int fallbackKey);

bool isHeroFighterId(std::uint32_t id);
const __stMapBlockInfo__& fightBlock();

// A new animation for an action of the role's look, at the fighters' frame rate; null when there is none.
VLEngine::VLAnimation* lookAnimation(const NBRole& role, int action);
// An effect whose frame file has the same id; null when it is missing.
VLEngine::VLAnimation* effectAnimation(int id);
// Shows the ice of a frozen fighter.
void showFrozen(NBRole& role);

// Null when the role's AI has no target, or the target has left.
NBRole* attackTargetOf(const NBRole& role);
// The automatic hero keeps this many rows away from an enemy that is about to strike.
constexpr float kDangerRows = 3;
bool isInDangerRows(const NBRole& hero, const NBRole& enemy);

// This look is so tall that effects stand lower on it.
constexpr int kGiantLookface = 410001;
// Where the role stands for the children of its map, whose y counts upward. The role must be on a map.
engine::Point footInMapNode(const NBRole& role);
