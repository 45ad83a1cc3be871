/*
 * Builds the layered animations and the combined action that one cast of a skill plays.
 * getSkillAction() gets its layers from getSkillAnimations(), wraps them in a cast step and runs
 * it beside a move from SkillMotion, which has separate moves for a caster and for a thrown tool.
 * A skill with jumpStyle 1 gets a jump around the cast in place of that move. NBAnimation::get()
 * is separate from this: it reads the layers of a look's action from text.
 */
#include "Battle/Fighters/SkillHelper.h"

#include "Battle/Actions/ActionTrees.h"
#include "Battle/Fighters/RoleHelpers.h"
#include "Battle/State/NewBattleMessage.h"
#include "Data/TableParser.h"
#include "MapObjects/VLLookfaceParser.h"
#include "vlengine/VLMainScene.h"

#include <cstdlib>
#include <string_view>

using namespace act;

namespace {

constexpr float kInstantSeconds = 0.01F;

// The motion of one cast. Any other than a timed skill lasts one pass of its animations.
class SkillMotion {
public:
    // Facing left mirrors x, so table rows are written for the other direction. The row is kept by
    // reference and must outlive this object.
    SkillMotion(const stuMagictype& skill, std::uint8_t direction)
        : skill_(skill),
          seconds_(toSeconds(skill.costTime)),
          x_(toPoints(skill.movePosX) * (direction == kFacingLeft ? -1.0F : 1.0F)),
          y_(toPoints(skill.movePosY)) {}

    // Decides two things: whether the layers loop for costTime, and whether slide() lasts costTime
    // or goes by the frames.
    bool isTimed() const { return skill_.delayTime == 1; }

    Step ofCaster() const {
        switch (skill_.moveStyle) {
            case MoveLevel:
                // The slide takes back the lift while it travels: with x 100 and y 40 the moves
                // are (0, -40) and (100, 40), which add up to (100, 0). With a flyStatus other
                // than 0 the height is kept during the slide and fall() follows.
                if (skill_.flyStatus == 0) return sequence({lift(), slide({x_, y_})});
                return sequence({lift(), slide({x_, 0}), spawn({fall(y_)})});
            case MoveRising:
                return sequence({slide({x_, -y_}), spawn({fall(y_)})});
            case MoveLeaping:
                return x_ != 0 ? leap() : spawn({jumpUp(seconds_, y_), jumpDown(seconds_, y_)});
            case MoveStraightFlight:
                return slide({x_, 0});
            // MoveThrown ends up here too: it moves the tool and not the caster.
            default:
                return nullptr;
        }
    }

    Step ofTool() const {
        switch (skill_.moveStyle) {
            case MoveLevel:
            case MoveStraightFlight:
                return slide({x_, 0});
            case MoveRising:
            case MoveThrown:
                return leap();
            case MoveLeaping:
                return sequence({lift(), fall(y_), slide({x_, 0})});
            default:
                return nullptr;
        }
    }

private:
    Step slide(engine::Point offset) const {
        return isTimed() ? act::moveBy(seconds_, offset) : moveWithFrames(offset);
    }
    Step lift() const { return moveBy(kInstantSeconds, {0, -y_}); }
    Step leap() const { return arc(seconds_, {x_, 0}, y_); }

    const stuMagictype& skill_;
    float seconds_;
    float x_;
    float y_;
};

}  // namespace

LayerAnimations SkillHelper::getSkillAnimations(const stuMagictype& skill, std::uint32_t roleId, int lookface,
                                                bool isTool) {
    // To save memory, the effect layer is left out for fighters other than heroes. Tools keep
    // theirs.
    const bool dropsEffects =
        NewBattleMessage::getSingleton()->isSmallMemory() && !isTool && !isHeroFighterId(roleId);
    LayerAnimations layers;
    for (const AnimationInfo& info : skill.anis) {
        if (dropsEffects && info.layerId == kEffectLayer) continue;
        // The table can replace a group and animation for this look. A keyId of 0 means that there
        // is no replacement. The layer id is the skill's own in both cases.
        const __stuAniAreaShift__ shift = TableParser::getSingleton()->getAniAreaShiftByKey(
            static_cast<unsigned>(info.groupId), static_cast<unsigned>(info.aniId),
            static_cast<unsigned>(lookface));
        layers.push_back(shift.keyId > 0 ? LayerAnimation{info.layerId, shift.groupId, shift.aniId}
                                         : LayerAnimation{info.layerId, info.groupId, info.aniId});
    }
    return layers;
}

NBActionInterval* SkillHelper::getSkillAction(const stuMagictype& skill, const VLEngine::VLMainScene* map,
                                              std::uint32_t roleId, int lookface, std::uint8_t direction,
                                              bool isTool) {
    if (skill.id == 0) return nullptr;
    const SkillMotion motion(skill, direction);
    const LayerAnimations layers = getSkillAnimations(skill, roleId, lookface, isTool);
    // Looping layers have no end of their own, so the delay gives a timed cast its length.
    const Step cast = motion.isTimed()
                          ? spawn({delay(toSeconds(skill.costTime)), playLayers(layers, Looping)})
                          : spawn({playLayers(layers, Once)});
    if (skill.jumpStyle != 1) return spawn({cast, isTool ? motion.ofTool() : motion.ofCaster()});

    // jumpPosY counts map cells: 3 with cells 32 high gives 96. Without a map the height is 0, but
    // both halves of the jump still take jumpTime.
    const float height = map ? static_cast<float>(skill.jumpPosY) * map->getCellSize().height : 0;
    const float seconds = toSeconds(skill.jumpTime);
    return sequence({spawn({jumpUp(seconds, height)}), cast, spawn({jumpDown(seconds, height)})});
}

LayerAnimations NBAnimation::get(int lookface, int action) {
    constexpr int kSecondLayerOffset = 10'000;
    const VLEngine::VLString text =
        VLLookfaceParser::getSingleton()->getActionString(static_cast<unsigned>(lookface), action);
    const std::string_view ids = text.c_str();
    const std::size_t separator = ids.find('_');
    // The text must have one underscore and more than three characters; anything else counts as no
    // action.
    if (ids.size() <= 3 || separator == std::string_view::npos || separator != ids.rfind('_')) return {};
    // atoi stops at the underscore, so "12_345" gives group 12 and animation 345, and the second
    // layer gets 10012 and 10345.
    const int group = std::atoi(text.c_str());
    const int animation = std::atoi(text.c_str() + separator + 1);
    return {{1, group, animation}, {2, group + kSecondLayerOffset, animation + kSecondLayerOffset}};
}
