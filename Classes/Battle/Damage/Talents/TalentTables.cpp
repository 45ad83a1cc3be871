#include "Battle/Damage/Talents/TalentTables.h"

#include "engine/NotBuilt.h"

void TalentTables::clearForNextBout() {
    NOT_BUILT("clearForNextBout");
}
void TalentTables::removeFighter(std::uint32_t owner, std::uint32_t fighter) {
    NOT_BUILT("removeFighter");
}
void TalentTables::disableJiaShang(std::uint32_t owner) {
    NOT_BUILT("disableJiaShang");
}
std::int64_t TalentTables::skillAttackBonusOf(std::uint32_t owner) const {
    return NOT_BUILT("skillAttackBonusOf");
}
