/*
 * Casts companions' skills on behalf of their owners. addBeautySkill stores one timed skill per
 * owner, and a timer lets each count its time; a skill that is due calls back into
 * beautyTryRunSkill. Its overloads find the owner or the skill and end in the one with a position,
 * which casts through an invisible role and shows an animation. That role is looked up on the map
 * by the owner's id, while decorations_ holds one decoration per owner.
 */
#include "Battle/Damage/Buffs/BeautySkillManager.h"

#include "Battle/Damage/Buffs/BeautyBattleRole.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/Common.h"
#include "Data/NewTableParser.h"
#include "Data/TableParser.h"
#include "MapObjects/LookfaceParser.h"
#include "Scenes/DecorateRole.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"

using namespace VLEngine;

namespace {

constexpr float kCheckSeconds = 0.2F;

// Each client casts for its hero. The party leader's casts for the rest, except for players who duel by hand.
bool isCastHere(std::uint32_t ownerId) {
    if (ownerId == heroId()) return true;
    return NBRole::isTeamLeader() && !(battle().isHandPvP() && kPlayerIds.contains(ownerId));
}

BeautyBattleRole* addCompanion(MapLayer& map, const NBRole& owner, std::uint32_t ownerId) {
    // Without an id of its own, the companion's hits are credited to the owner.
    __stPlayFighterInfo__ info = owner.getInfo();
    info.idRole = 0;

    auto* companion = engine::make<BeautyBattleRole>();
    companion->initWithFighterInfo(info);
    companion->setFlag(RoleTypeCompanion);
    // With idRole at 0, the tag and the owner id below are what ties the companion to its owner.
    companion->setTag(static_cast<int>(ownerId));
    companion->setIsVisibled(false);
    companion->setBeautyOwnerId(static_cast<int>(ownerId));
    map.addElement(companion);
    return companion;
}

void showCompanion(NBRole& owner, engine::Point position, const __stuMagictype__& skill) {
    const stuMagicDynExpand row = TableParser::getSingleton()->getMagicDynExpandByKey(skill.type);
    // A skill without a row has no animation to show, but it has been cast all the same.
    if (row.id == 0) return;
    VLAnimation* animation = LookfaceParser::getSingleton()->getAnimationByIndex(row.param1, row.param1);
    if (!animation) return;

    // The animation is mirrored when the owner faces left.
    animation->setTransMirror(!owner.facesRight());
    auto* decoration = engine::make<DecorateRole>();
    decoration->setPosition(position);
    decoration->setAnimation(animation);
    owner.addBeautyEffect(decoration);
}

}  // namespace

void BeautySkillManager::addBeautySkill(const __stPlayFighterInfo__& owner, std::uint32_t skillId,
                                        bool talent) {
    const __stuMagictype__* skill = NewTableParser::getSingleton()->getMagictype(skillId);
    if (!skill) return;
    // The first timed skill of an owner wins: for a second one try_emplace inserts nothing, and
    // its conditions aren't registered either. Talents skip the timer and only register
    // conditions. The id is passed twice, as the key and as the skill's owner.
    if (!talent && !timedSkills_.try_emplace(owner.idRole, owner.idRole, *skill).second) return;
    BuffTriggerManager::getSingleton()->addConditionTypes(owner.idRole, skillId);
}

const BeautyNormalSkill* BeautySkillManager::geBeautyNormalSkill(std::uint32_t ownerId) const {
    return findIn(timedSkills_, ownerId);
}

void BeautySkillManager::startRunSkillCheck() {
    // Casts fall on these ticks, so a cool-down of 500 ms is met at about 600. The count then
    // restarts at zero, and the delay isn't made up.
    restartTimer({this, &BeautySkillManager::onRunSkillCheckTimer}, kCheckSeconds);
}

void BeautySkillManager::stopRunSkillCheck() {
    stopTimer({this, &BeautySkillManager::onRunSkillCheckTimer});
}

void BeautySkillManager::clearDatas() {
    timedSkills_.clear();
    decorations_.clear();
    stopRunSkillCheck();
}

void BeautySkillManager::onRunSkillCheckTimer(float seconds) {
    // No time is counted here, so cool-downs stand still while the fight is paused or the hero
    // only watches.
    if (!isFightRunning() || isHeroWatching()) return;
    // The owner is checked first, so a skill that another client casts gathers no time on this
    // one. Buffs that wait for a skill's use are triggered only after a cast that went through.
    for (auto& [ownerId, skill] : timedSkills_)
        if (isCastHere(ownerId) && skill.tryRunSkill(seconds))
            BuffTriggerManager::getSingleton()->tryTriggerBuffs(ownerId, CondiUseSkill);
}

bool BeautySkillManager::beautyTryRunSkill(NBRole* owner, std::uint32_t ownerId, engine::Point position,
                                           const __stuMagictype__& skill, bool remote) {
    MapLayer* map = getMapLayer();
    // For a timed skill, false means that it stays due and is tried again on the next tick, for
    // instance once the owner no longer reels.
    if (!map || !owner || !owner->IsAlive() || owner->isReeling()) return false;

    BeautyBattleRole* companion = getBeautyRoleById(ownerId);
    // Made on the first cast and reused afterwards.
    if (!companion) companion = addCompanion(*map, *owner, ownerId);
    // Place and direction are set on each cast, because the owner may have moved since the last
    // one.
    companion->setPosZ(owner->getPosZ());
    companion->setPosition(position);
    companion->setDirection(owner->getDirection());
    companion->runSkill(skill, remote);
    showCompanion(*owner, position, skill);
    return true;
}

bool BeautySkillManager::beautyTryRunSkill(NBRole* owner, std::uint32_t skillId, bool remote) {
    const __stuMagictype__* skill = NewTableParser::getSingleton()->getMagictype(skillId);
    // The null checks come first, since the call reads the owner's id and position and the skill's
    // row.
    return owner && skill &&
           beautyTryRunSkill(owner, owner->getInfo().idRole, owner->getPosition(), *skill, remote);
}

bool BeautySkillManager::beautyTryRunSkill(std::uint32_t ownerId, const __stuMagictype__& skill,
                                           bool remote) {
    NBRole* owner = fighterById(ownerId);
    return owner && beautyTryRunSkill(owner, ownerId, owner->getPosition(), skill, remote);
}

BeautyBattleRole* BeautySkillManager::getBeautyRoleById(std::uint32_t ownerId) const {
    MapLayer* map = getMapLayer();
    // A role of another type under this id gives null as well, just like no companion at all.
    return map ? dynamic_cast<BeautyBattleRole*>(map->getCompanion(static_cast<int>(ownerId))) : nullptr;
}

void BeautySkillManager::addDecorateRole(std::uint32_t ownerId, DecorateRole* decoration) {
    MapLayer* map = getMapLayer();
    if (!map || !decoration) return;
    // Takes the owner's old decoration off the map; overwriting the entry alone would leave it
    // there with nothing to find it by.
    removeDecorateRole(ownerId);
    map->addElement(decoration);
    decorations_[ownerId] = decoration;
}

void BeautySkillManager::removeDecorateRole(std::uint32_t ownerId) {
    // extract() takes the entry out of the table but keeps its decoration until the method ends,
    // so it can still be handed to the map. An unknown owner gives an empty entry, and without a
    // map the entry is dropped all the same.
    const auto entry = decorations_.extract(ownerId);
    MapLayer* map = getMapLayer();
    if (map && entry && entry.mapped()) map->removeElement(entry.mapped().get());
}
