/*
 * Holds loaded animations by id, each with a count of uses. The preload methods try reuse first
 * and load only what is missing, while the updata methods go through countOut, which drops an
 * entry with its last use. Counting in and out walk the same animations of a skill, so each
 * counted preload needs one matching updata call.
 */
#include "Battle/State/AnimationCache.h"

#include "Data/TableParser.h"
#include "MapObjects/VLLookfaceParser.h"
#include "Protocol/GameKinds.h"
#include "vlengine/VLAnimationFactory.h"

using namespace VLEngine;

namespace {

// Calls visit(animation, isOwn) for the skill's own animations, and then for those of what it throws.
void forEachAnimation(unsigned skillId, const auto& visit) {
    const TableParser& tables = *TableParser::getSingleton();
    const stuMagictype skill = tables.getMagicTypeByKey(static_cast<int>(skillId));
    for (const AnimationInfo& animation : skill.anis) visit(animation, true);
    // Goes one level deep: what a thrown thing throws in turn isn't visited.
    for (const ToolInfo& tool : skill.vecToolInfo)
        for (const AnimationInfo& animation : tables.getMagicTypeByKey(tool.toolId).anis)
            visit(animation, false);
}

unsigned hurtAnimationId(int lookface) {
    return VLLookfaceParser::getSingleton()->getAnimationIdByLookfaceAndIndex(lookface, dirAction_BeiJi);
}

}  // namespace

AnimationCache::AnimationCache() = default;
AnimationCache::~AnimationCache() = default;

void AnimationCache::preloadSkill(unsigned skillId, bool countUse, bool smallMemory) {
    forEachAnimation(skillId, [&](const AnimationInfo& animation, bool isOwn) {
        // reuse comes first even with little memory, so that an own animation that is already
        // loaded is still counted.
        if (reuse(animation.aniId, countUse) || (isOwn && smallMemory)) return;
        store(animation.aniId,
              VLAnimationFactory::getSingleton()->generateAnimationById(animation.groupId, animation.aniId));
    });
}

void AnimationCache::preloadHurtNBAnimation(int lookface, bool countUse) {
    const unsigned id = hurtAnimationId(lookface);
    if (!reuse(id, countUse))
        store(id,
              VLLookfaceParser::getSingleton()->getAnimationByLookfaceAndIndex(lookface, dirAction_BeiJi));
}

bool AnimationCache::updataSingleSkill(unsigned skillId) {
    // Collected with |=, which evaluates its right side each time, so an early release doesn't
    // keep the later animations from being counted out.
    bool released = false;
    forEachAnimation(skillId,
                     [&](const AnimationInfo& animation, bool) { released |= countOut(animation.aniId); });
    return released;
}

bool AnimationCache::updataHurtAnimation(int lookface) {
    return countOut(hurtAnimationId(lookface));
}

void AnimationCache::clear() {
    // Drops the entries whatever their counts. A fighter counted out afterwards finds nothing and
    // releases nothing.
    entries_.clear();
}

int AnimationCache::useCount(unsigned animationId) const {
    const auto found = entries_.find(animationId);
    return found == entries_.end() ? 0 : found->second.uses;
}

bool AnimationCache::reuse(unsigned animationId, bool countUse) {
    const auto found = entries_.find(animationId);
    if (found == entries_.end()) return false;
    if (countUse) ++found->second.uses;
    return true;
}

void AnimationCache::store(unsigned animationId, VLAnimation* animation) {
    // A new entry starts with one use, even when the caller doesn't count. A failed load leaves no
    // entry, so the next preload tries again.
    if (animation) entries_[animationId] = {animation, 1};
}

bool AnimationCache::countOut(unsigned animationId) {
    const auto found = entries_.find(animationId);
    // With two uses the first call leaves 1 and returns false, and the second reaches 0 and erases
    // the entry. An id that was never stored, such as an own animation skipped for lack of memory,
    // also returns false.
    if (found == entries_.end() || --found->second.uses > 0) return false;
    entries_.erase(found);
    return true;
}
