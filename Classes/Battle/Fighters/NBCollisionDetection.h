#pragma once

#include "Battle/Fighters/HitAreas.h"
#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/Singleton.h"

#include <cstdint>
#include <vector>

class NBRole;
namespace VLEngine {
class VLAnimation;
}

// Tells whether an attack touches a fighter, by the rectangles that belong to each frame of their animations.
class NBCollisionDetection : public engine::Object,
                             public engine::Singleton<NBCollisionDetection, engine::SingletonGroup::Data> {
public:
    NBCollisionDetection() { loadActionInfo(); }

    // Reads the hit-area file. Without one, nothing ever collides.
    void loadActionInfo();
    // Always returns false: all areas are read at once, so there is nothing to preload.
    bool preLoadAreaData(int animationId) const { return false; }

    // Frames count from 1. A missing animation or frame has no areas.
    const std::vector<__STU_AREA__>& getArea(unsigned animationId, int frameNumber) const;
    bool getArea(unsigned animationId, int frameNumber, __STU_FRAME__& frame) const;
    // Takes the index of the current frame as its number.
    const std::vector<__STU_AREA__>& getArea(const VLEngine::VLAnimation* animation) const;

    bool isCollision(const engine::Rect& pixels, const VLEngine::VLAnimation* animation) const;
    // The lift is the height above the ground line.
    bool isCollision(const VLEngine::VLAnimation* attack, std::uint8_t attackDirection, float attackLift,
                     const VLEngine::VLAnimation* body, std::uint8_t bodyDirection, float bodyLift);
    // A target whose art is missing has no body areas. If the battle can't end before it falls, it is hit
    // where it stands.
    bool isCollision(const NBRole* attacker, const NBRole* target);

    // The attack's and the body's rectangle of the last collision; empty before the first one.
    const std::vector<engine::Rect>& getHitRects() const { return vecHitRects; }

private:
    const __STU_FRAME__* findFrame(unsigned animationId, int frameNumber) const;
    const std::vector<__STU_AREA__>& areasOfAttack(const VLEngine::VLAnimation& attack) const;
    bool lacksNeededBody(const NBRole& role) const;
    bool reachesPlaceOf(const VLEngine::VLAnimation& attack, std::uint8_t direction,
                        const NBRole& target) const;

    HitAreaTable areas_;
    std::vector<engine::Rect> vecHitRects;
};
