/*
 * Counts milliseconds and casts through BeautySkillManager when the interval is over.
 */
#include "Battle/Damage/Buffs/BeautyNormalSkill.h"

#include "Battle/Damage/Buffs/BeautySkillManager.h"
#include "Core/Saturate.h"
#include "Data/SkillRecords.h"

bool BeautyNormalSkill::tryRunSkill(float seconds) {
    elapsed_ = saturate<std::uint32_t>(seconds * 1000.0 + elapsed_);
    if (skill_->cool_down <= 0) return false;

    const auto interval = static_cast<std::uint32_t>(skill_->cool_down);
    // With a cool-down of 8000, the first cast is due at 4000 and later ones 8000 after the last.
    if (elapsed_ < (first_ ? interval / 2 : interval)) return false;
    if (!BeautySkillManager::getSingleton()->beautyTryRunSkill(ownerId_, *skill_, false)) return false;
    first_ = false;
    elapsed_ = 0;
    return true;
}
