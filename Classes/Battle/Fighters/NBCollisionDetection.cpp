/*
 * Decides whether an attack touches a fighter, using areas drawn for the frames of each animation.
 * loadActionInfo fills the table that the lookups read, so it has to run before any hit can be
 * found. The test for two roles first rules out hidden, idle, invincible or too distant ones by
 * depth, then picks the attack's animation and tries it against the target's animations. AreaSpace
 * puts the areas of both sides into one space, and the first pair that overlaps is kept in
 * vecHitRects for the hurt motion.
 */
#include "Battle/Fighters/NBCollisionDetection.h"

#include "Battle/Fighters/LayerAnimation.h"
#include "Battle/Fighters/NBRole.h"
#include "Data/TableParser.h"
#include "DesignUnits.h"
#include "MapObjects/LookList.h"
#include "Protocol/BossTypes.h"
#include "engine/Director.h"
#include "engine/FileUtility.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <cmath>

using namespace VLEngine;

namespace {

// Tried first and relative to the writable folder, so a file there takes the place of the packaged
// one.
constexpr const char* kFileBehindWritableFolder = "../common/plistArea/total";
constexpr const char* kPackagedFile = "common/plistArea/total";

constexpr float kBoxHeight = 1024;
constexpr float kTallFrameOffset = 102;
// The areas were made for frames that run this much faster than the attack's animation.
constexpr double kAttackFrameRate = 1.5;

// Where the areas of one animation lie at this moment.
class AreaSpace {
public:
    // The areas belong to a box 1024 high, so a frame 2048 high doubles their size.
    AreaSpace(const VLAnimation& animation, std::uint8_t direction, float lift)
        : frame_(animation.getSourceFrameRectInPixels()),
          scale_(frame_.size.height / kBoxHeight),
          lift_(2 * lift / uiScale().y),
          isMirrored_(direction != kFacingRight) {}

    // Areas are stored in halves, hence the doubling. At scale 1 with x 50 and w 40, a frame whose
    // left edge is 200 gives 300. Mirrored, the area is measured from the right edge: with that at
    // 600 it starts at 600 - 80 - 100 = 420.
    engine::Rect rectOf(const __STU_AREA__& area) const {
        const auto pixels = [](std::int32_t halves) { return 2 * static_cast<float>(halves); };
        const float x =
            isMirrored_ ? frame_.right() - pixels(area.w) - pixels(area.x) : frame_.left() + pixels(area.x);
        // The stored y counts down from the top of the box: 300 becomes 1024 - 600 = 424. Here y
        // grows upwards, so a role in the air gets a larger value.
        const float y = kBoxHeight - pixels(area.y) + lift_ + (scale_ > 1 ? kTallFrameOffset : 0);
        return {x, y, pixels(area.w) * scale_, pixels(area.h) * scale_};
    }

private:
    engine::Rect frame_;
    float scale_;
    float lift_;
    bool isMirrored_;
};

float liftOf(const NBRole& role) {
    return role.getPosZ() - role.getPosition().y;
}

// For an attacker at depth 300, a detectZ of 80 and a content scale of 2, the reach is 40 and
// targets from 260 to 340 pass.
bool isWithinDepth(const NBRole& attacker, const NBRole& target) {
    const float attackerZ = std::trunc(attacker.getPosZ());
    const float targetZ = std::trunc(target.getPosZ());
    const float reach =
        static_cast<float>(attacker.getSkill().detectZ) / engine::director()->contentScaleFactor();
    if (targetZ < std::trunc(attackerZ - reach)) return false;
    // A scene mask stretches from its own depth towards smaller values, and the attacker has to
    // stand at or past that edge. With the mask at 400 and a depth of 120, that means 280 or more;
    // the reach doesn't count here.
    if (target.getInfo().ucBossType == kSceneMaskFighter)
        return attackerZ >= std::trunc(targetZ - target.getDynMaskDepth());
    return targetZ <= std::trunc(attackerZ + reach);
}

// The role gives its layers their frame and mirror only when it draws them, which may be a frame ago.
const VLAnimation* shownLayer(const NBRole& role, int layerId) {
    VLAnimation* layer = role.getDisplayUseAnimationGroup() ? role.getAnimationWithLayerId(layerId) : nullptr;
    if (!layer) return nullptr;
    layer->setTransMirror(role.getTransMirror());
    layer->setCurrentFrameIndex(static_cast<unsigned char>(role.getDisplayFrameIndex()));
    return layer;
}

// With a group display the attack's areas come from the weapon, or from the effect if there is no
// weapon layer. The body layer isn't used to strike.
const VLAnimation* attackAnimation(const NBRole& role) {
    if (!role.getDisplayUseAnimationGroup()) return role.getActionAnimation();
    const VLAnimation* weapon = shownLayer(role, kWeaponLayer);
    return weapon ? weapon : shownLayer(role, kEffectLayer);
}

}  // namespace

void NBCollisionDetection::loadActionInfo() {
    const std::string path = std::string(VLPath::getWritableDirectory().c_str()) + kFileBehindWritableFolder;
    auto file = engine::readAll(path.c_str());
    // Resources that were never unpacked are still in the application's own folder.
    if (const VLString* packaged = file ? nullptr : VLPath::getResourceFile(nullptr, kPackagedFile))
        file = engine::readAll(packaged->c_str());
    // Replaces the whole table. If neither file can be read it is empty, and then no attack hits.
    areas_ = file ? readPlistArea(*file) : HitAreaTable();
}

// Frame numbers start at 1, so 0 or a number past the last frame gives null. The pointer leads
// into areas_ and doesn't outlast the next loadActionInfo.
const __STU_FRAME__* NBCollisionDetection::findFrame(unsigned animationId, int frameNumber) const {
    // An animation that replaces another one for some look has the areas of that one.
    const __stuAniAreaShift__ shift = TableParser::getSingleton()->getAniAreaShiftByKey(animationId, 0, 0);
    const auto found = areas_.find(shift.keyId > 0 ? shift.subKeyId : static_cast<int>(animationId));
    if (found == areas_.end() || frameNumber < 1 || frameNumber > std::ssize(found->second)) return nullptr;
    return &found->second[static_cast<std::size_t>(frameNumber - 1)];
}

// An unknown frame gives a shared empty list, so that callers can loop over the result without a
// test.
const std::vector<__STU_AREA__>& NBCollisionDetection::getArea(unsigned animationId, int frameNumber) const {
    static const std::vector<__STU_AREA__> kNone;
    const __STU_FRAME__* frame = findFrame(animationId, frameNumber);
    return frame ? frame->areas : kNone;
}

// Leaves the caller's frame untouched when nothing is found.
bool NBCollisionDetection::getArea(unsigned animationId, int frameNumber, __STU_FRAME__& frame) const {
    const __STU_FRAME__* found = findFrame(animationId, frameNumber);
    if (found) frame = *found;
    return found != nullptr;
}

const std::vector<__STU_AREA__>& NBCollisionDetection::getArea(const VLAnimation* animation) const {
    // Frame 0 doesn't exist, so this yields the empty list.
    if (!animation) return getArea(0, 0);
    return getArea(static_cast<unsigned>(animation->getIdInGroup()), animation->getCurrentFrameIndex());
}

// Index 5 gives 7.5 and so frame 7; index 8 of 10 frames gives 12, which is held at 10. Index 0
// gives frame 0, which has no areas, so an attack can't hit on it.
const std::vector<__STU_AREA__>& NBCollisionDetection::areasOfAttack(const VLAnimation& attack) const {
    const int frame = static_cast<int>(attack.getCurrentFrameIndex() * kAttackFrameRate);
    return getArea(static_cast<unsigned>(attack.getIdInGroup()),
                   std::min<int>(frame, attack.getFrameCount()));
}

// True for a fighter that counts for victory but has no body area to hit, because its animation is
// missing or is the fallback without areas. It is hit by its place instead.
bool NBCollisionDetection::lacksNeededBody(const NBRole& role) const {
    if (!role.getInfo().countsForVictory()) return false;
    const VLAnimation* body = role.getAnimation();
    return !body || (body->getIdInGroup() == kFallbackAnimation && getArea(kFallbackAnimation, 1).empty());
}

// Compares only along x, with the position turned from points into pixels. Height plays no part,
// and the caller has already tested the depth.
bool NBCollisionDetection::reachesPlaceOf(const VLAnimation& attack, std::uint8_t direction,
                                          const NBRole& target) const {
    const AreaSpace space(attack, direction, 0);
    const float x = target.getPosition().x * engine::director()->contentScaleFactor();
    return std::ranges::any_of(areasOfAttack(attack), [&](const __STU_AREA__& area) {
        const engine::Rect rect = space.rectOf(area);
        return area.type != __STU_AREA__::kBody && rect.left() <= x && x <= rect.right();
    });
}

bool NBCollisionDetection::isCollision(const engine::Rect& pixels, const VLAnimation* animation) const {
    return animation && pixels.intersects(animation->getFrameRectInPixels());
}

bool NBCollisionDetection::isCollision(const VLAnimation* attack, std::uint8_t attackDirection,
                                       float attackLift, const VLAnimation* body, std::uint8_t bodyDirection,
                                       float bodyLift) {
    if (!attack || !body) return false;
    const auto& attackAreas = areasOfAttack(*attack);
    if (attackAreas.empty()) return false;
    // The animation counts its frames from 0 and the table from 1, hence the + 1.
    const auto& bodyAreas =
        getArea(static_cast<unsigned>(body->getIdInGroup()), body->getCurrentFrameIndex() + 1);

    const AreaSpace attackSpace(*attack, attackDirection, attackLift);
    const AreaSpace bodySpace(*body, bodyDirection, bodyLift);
    for (const __STU_AREA__& attackArea : attackAreas) {
        // Only pure body areas can't strike, and below only pure attack areas can't be struck; an
        // area of another type serves for both.
        if (attackArea.type == __STU_AREA__::kBody) continue;
        const engine::Rect attackRect = attackSpace.rectOf(attackArea);
        for (const __STU_AREA__& bodyArea : bodyAreas) {
            const engine::Rect bodyRect = bodySpace.rectOf(bodyArea);
            if (bodyArea.type == __STU_AREA__::kAttack || !attackRect.intersects(bodyRect)) continue;
            // Attack first, body second: HurtReaction::doPolyHurt relies on that order. The pair
            // stays until another overlap is found, so it has to be used before further tests.
            vecHitRects = {attackRect, bodyRect};
            return true;
        }
    }
    return false;
}

bool NBCollisionDetection::isCollision(const NBRole* attacker, const NBRole* target) {
    const auto isOnShow = [](const NBRole* role) {
        return role && role->getMainScene() && role->getIsVisibled();
    };
    if (!isOnShow(attacker) || !isOnShow(target)) return false;
    if (attacker->getActionCount() == 0 || target->getProperty() == PropertyInvincible) return false;
    // The areas know nothing of depth, so without this test fighters in distant rows would hit
    // each other.
    if (!isWithinDepth(*attacker, *target)) return false;

    const VLAnimation* attack = attackAnimation(*attacker);
    if (!attack) return false;
    if (lacksNeededBody(*target)) return reachesPlaceOf(*attack, attacker->getDirection(), *target);

    // Tried in this order until one is hit. Entries may be null, which the other overload treats
    // as no hit.
    const VLAnimation* const bodies[] = {shownLayer(*target, kBodyLayer), shownLayer(*target, kWeaponLayer),
                                         target->getActionAnimation(), target->getAnimation()};
    return std::ranges::any_of(bodies, [&](const VLAnimation* body) {
        return isCollision(attack, attacker->getDirection(), liftOf(*attacker), body, target->getDirection(),
                           liftOf(*target));
    });
}
