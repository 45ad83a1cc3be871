/*
 * Links allies to a holder for a time, moves part of the damage aimed at them onto him, and
 * restores a fighter to full life when a hit would bring it low. Talents are read from table rows
 * into maps keyed by the holder's id, and links_ leads from a fighter to its holder. A trigger
 * picks allies, links them and starts the times, and the timer ends the links later. A damage
 * calculation then asks links_ whether to split the hit or to try a last stand, and the results go
 * out as reports to the other clients.
 */
#include "Battle/Damage/Talents/TalentDianWei.h"

#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/Common.h"
#include "Battle/Damage/HitOutcome.h"
#include "Battle/Damage/NewBatteHelper.h"
#include "Data/NewTableParser.h"
#include "DesignUnits.h"
#include "MapObjects/HeroEffects.h"

#include <cstdlib>

namespace {

// Ids are joined by dashes in the table, so "12-34" gives 12 and 34.
std::vector<std::uint32_t> idsIn(const VLEngine::VLString& list) {
    std::vector<std::uint32_t> ids;
    for (const auto& [index, id] : list.split("-")) ids.push_back(static_cast<std::uint32_t>(id.toInt()));
    return ids;
}

// Adds roles until there are so many, at random when not all of them fit.
void fillUp(std::vector<NBRole*>& taken, std::size_t count, std::vector<NBRole*> roles) {
    if (taken.size() >= count) return;
    // Only a group that doesn't fit is shuffled. With one role taken, a count of 3 and four
    // candidates, the room is 2, so the four are shuffled and the first two stay.
    if (const std::size_t room = count - taken.size(); roles.size() > room) {
        for (std::size_t i = 1; i < roles.size(); ++i)
            std::swap(roles[i], roles[static_cast<std::size_t>(std::rand()) % (i + 1)]);
        roles.resize(room);
    }
    taken.insert(taken.end(), roles.begin(), roles.end());
}

// A single report holds at most kMaxSent changes, so a longer list goes out in several. An empty
// list sends nothing.
void reportLinks(const std::vector<__stChgEudStatus__>& links, std::uint32_t holderId) {
    constexpr std::ptrdiff_t kMaxInReport = StatusChanges::kMaxSent;
    for (auto first = links.begin(); first != links.end();) {
        const auto last = first + std::min(kMaxInReport, links.end() - first);
        battle().sendChgEudStatusMessage({first, last}, holderId, 0);
        first = last;
    }
}

}  // namespace

void TalentDianWei::clearDatas() {
    *this = {};
}

void TalentDianWei::tryAddTalentSkill(std::uint32_t skillId, const __stPlayFighterInfo__& holder) {
    // The insertions below keep an existing entry, so a second skill of the same kind doesn't
    // change a holder's talent. Times and rates are in thousandths in the table: 2500 becomes 2.5
    // seconds.
    const stuMagicDynExpand row = expansionRow(skillId);
    if (kDianWeiLinkTalents.contains(skillId)) {
        linkTalents_.insert({holder.idRole,
                             {.linkCount = row.param1,
                              .linkTime = fromThousandths(row.param2),
                              .shareRate = fromThousandths(row.param3),
                              .coolDown = fromThousandths(row.param4),
                              .preferredTemplates = idsIn(row.strParam1),
                              .avoidedTemplates = idsIn(row.strParam2)}});
    } else if (kDianWeiReductionTalents.contains(skillId)) {
        reductions_.insert({holder.idRole,
                            {.rate = fromThousandths(row.param1),
                             .listedRate = fromThousandths(row.param2),
                             .listedTemplates = idsIn(row.strParam1)}});
    } else if (kDianWeiLastStandTalents.contains(skillId)) {
        // The life line is fixed here from the max life of this moment. The chances stay in
        // thousandths, since the roll takes them that way.
        lastStands_.insert({holder.idRole,
                            {.lifeLine = saturate<std::uint32_t>(lifeLine(holder.nMaxLife, row.param1)),
                             .chances = {row.param2, row.param3, row.param4},
                             .buffs = idsIn(row.strParam1)}});
    }
}

void TalentDianWei::onTalentCheckTimer(float seconds) {
    for (auto& [holderId, talent] : linkTalents_) {
        countDown(talent.coolDownLeft, seconds);
        // Ending the links changes links_ but not linkTalents_, so this loop over linkTalents_
        // isn't disturbed.
        if (countDown(talent.linkTimeLeft, seconds)) showOrHideLinkTalent(holderId, false);
    }
}

void TalentDianWei::tryRemoveTalent(std::uint32_t roleId) {
    // Links are made only to holders with a link talent, so without an entry there is nothing to
    // end. The holder's reduction and last stand stay.
    if (linkTalents_.erase(roleId) != 0) showOrHideLinkTalent(roleId, false);
}

void TalentDianWei::tryTriggerTalent1(std::uint32_t holderId, std::uint8_t camp) {
    const auto* talent = findIn(linkTalents_, holderId);
    if (!talent || talent->coolDownLeft) return;

    // The allies are picked before the first link starts the cool-down. The holder is linked to
    // himself as well, so he shows the effect too, and both times start even when no ally was
    // picked.
    for (const NBRole* ally : pickAllies(*talent, holderId, camp))
        setTriggerTalent1(holderId, ally->getInfo().idRole);
    setTriggerTalent1(holderId, holderId);
    showOrHideLinkTalent(holderId, true);
}

// The camp's player comes first, then the preferred templates, and the avoided ones last.
std::vector<NBRole*> TalentDianWei::pickAllies(const _TalentInfoDW1_& talent, std::uint32_t holderId,
                                               std::uint8_t camp) {
    if (talent.linkCount < 1) return {};
    const auto count = static_cast<std::size_t>(talent.linkCount);
    std::vector<NBRole*> alive = battle().getCampAliveFights(camp);
    // When everyone fits there is nothing to choose. The holder may be in this list, which does no
    // harm, as the caller links him to himself anyway.
    if (alive.size() <= count) return alive;

    std::vector<NBRole*> taken, preferred, plain, avoided;
    for (NBRole* role : alive) {
        const __stPlayFighterInfo__& info = role->getInfo();
        if (info.idRole == holderId) continue;
        if (role == alive.front())
            taken.push_back(role);
        else if (isListed(talent.preferredTemplates, info.idTemplate))
            preferred.push_back(role);
        else if (isListed(talent.avoidedTemplates, info.idTemplate))
            avoided.push_back(role);
        else
            plain.push_back(role);
    }
    // The order of the groups is the priority: a later group only gets the places that the earlier
    // ones left free.
    for (const auto* group : {&preferred, &plain, &avoided}) fillUp(taken, count, *group);
    return taken;
}

void TalentDianWei::setTriggerTalent1(std::uint32_t holderId, std::uint32_t fighterId) {
    auto* talent = findIn(linkTalents_, holderId);
    if (!talent) return;
    // Both times start anew with each link, so linking several allies in a row leaves the same
    // times as linking one.
    talent->coolDownLeft = talent->coolDown;
    talent->linkTimeLeft = talent->linkTime;
    links_[fighterId] = holderId;
}

void TalentDianWei::showOrHideLinkTalent(std::uint32_t holderId, bool show) {
    std::vector<__stChgEudStatus__> shown;
    // The loop runs over a copy because links are erased from links_ on the way. When showing, a
    // link whose fighter can't be found is erased as well.
    for (const auto& [fighterId, linkedTo] : std::map(links_)) {
        if (linkedTo != holderId) continue;
        NBRole* role = fighterById(fighterId);
        if (role && show) {
            role->addBuffEffect(LINK_EFFECT_ID);
            shown.push_back(statusChange(firstIdOf(kDianWeiLinkTalents), fighterId));
            continue;
        }
        if (role) role->delBuffEffect(LINK_EFFECT_ID);
        links_.erase(fighterId);
    }
    // When hiding, the list is empty and nothing is sent, so the other clients must end the links
    // by themselves.
    if (battle().isHandPvP()) reportLinks(shown, holderId);
}

bool TalentDianWei::getDamageAfterShareDamage(NBRole* attacker, NBRole* target, std::uint32_t skillId,
                                              Damage& damage) {
    if (!attacker || !target || damage <= 1) return false;

    const std::uint32_t* link = findIn(links_, target->getInfo().idRole);
    // A holder's link leads to himself, so hits on him take this branch like those on unlinked
    // fighters. A linked ally doesn't get here, so no last stand of its own is tried.
    if (!link || *link == target->getInfo().idRole) {
        const Damage lifeAfter = std::max<Damage>(target->getCurLife() - damage, 0);
        std::uint32_t buffId = 0;
        if (!tryTriggerTalent3(target, lifeAfter, buffId)) return false;
        makeLastStand(*target, lifeAfter, buffId);
        damage = 0;
        return true;
    }

    const auto* talent = findIn(linkTalents_, *link);
    NBRole* holder = fighterById(*link);
    // Without a living holder, or with a share of 1 or more, the target keeps the full damage.
    if (!talent || !holder || !holder->IsAlive() || talent->shareRate >= 1) return false;

    // The old damage is kept to work out the holder's part. With 1000 damage, a share of 0.25 and
    // a reduction of 0.5, the target takes 750 and the holder 125 of the remaining 250.
    const Damage incoming = std::exchange(damage, scaleDamage(damage, 1 - talent->shareRate));
    const float reduction = getSelfMinusDamageRate(*link, target->getInfo().idTemplate);
    // The rate is -1 for a holder without the reduction talent, and then he takes no share, though
    // the target's damage stays lowered.
    if (reduction > 0 && reduction < 1)
        takeShare(*attacker, *holder, skillId, scaleDamage(incoming - damage, 1 - reduction));
    // True is kept for a last stand of the target, so a split hit gives false and the caller goes
    // on with the lowered damage.
    return false;
}

void TalentDianWei::takeShare(NBRole& attacker, NBRole& holder, std::uint32_t skillId, Damage share) {
    const Damage life = holder.getCurLife();
    // Holding this to his life keeps the life after the hit from going below 0, which
    // tryTriggerTalent3() would refuse. The last stand is rolled before the report, as the
    // reported number depends on it: at 500 life a share of 600 is reported as 499 if he stands,
    // and as 500 if not.
    const Damage taken = std::clamp<Damage>(share, 0, life);
    holder.doDamage(share, attacker.getDirection(), ShowTalentDamage);
    std::uint32_t buffId = 0;
    const bool stands = tryTriggerTalent3(&holder, life - taken, buffId);

    // Other clients would let him fall dead at 0 life, before the heal of the last stand reaches them.
    const Damage reported = stands ? std::min(taken, life - 1) : taken;
    NewBatteHelper::sendAttackMessage(&attacker, &holder, reported, skillId, share, share, HitTalentDamage);
    if (stands)
        makeLastStand(holder, life - taken, buffId);
    else
        takeLife(holder, taken, attacker.getID(), attacker.getIDOwner());
}

float TalentDianWei::getSelfMinusDamageRate(std::uint32_t holderId, std::uint32_t templateId) const {
    const auto* talent = findIn(reductions_, holderId);
    if (!talent) return -1;
    return isListed(talent->listedTemplates, templateId) ? talent->listedRate : talent->rate;
}

void TalentDianWei::makeLastStand(NBRole& role, Damage lifeAfter, std::uint32_t buffId) {
    // The life is read before it is set to full, because the status report below carries the old
    // value.
    const std::uint32_t life = role.getCurLife();
    const std::uint32_t id = role.getInfo().idRole;
    const std::uint32_t maxLife = role.getInfo().nMaxLife;
    tryTriggerTalent3Buff(&role, buffId);
    // The reported heal counts from the life after the hit: with a max life of 2000 and 50 left,
    // it is 1950.
    NewBatteHelper::sendAddHpMessage(id, id, &role, saturate<int>(maxLife - lifeAfter));
    role.setCurLife(maxLife);
    battle().sendChgEudStatusMessage({statusChange(firstIdOf(kDianWeiLastStandTalents), life)}, id, id);
    playFullHpEffect(role);
}

bool TalentDianWei::tryTriggerTalent3(NBRole* role, std::int64_t lifeAfter, std::uint32_t& buffId) {
    buffId = 0;
    auto* talent = role ? findIn(lastStands_, role->getInfo().idRole) : nullptr;
    // Only a life from 0 up to and including the life line uses up a try.
    if (!talent || lifeAfter < 0 || lifeAfter > talent->lifeLine || talent->tries >= talent->chances.size())
        return false;

    // The try is spent before the roll, so a failed roll counts too and the next one uses the next
    // chance. The buff id is filled in even then, so it means something only when the result is
    // true. A try beyond the end of the buff list has id 0, for no buff.
    const std::size_t attempt = talent->tries++;
    if (attempt < talent->buffs.size()) buffId = talent->buffs[attempt];
    return talent->chances[attempt] > 0 && rollThousandths(talent->chances[attempt]);
}

void TalentDianWei::tryTriggerTalent3Buff(NBRole* role, std::uint32_t buffId) {
    if (buffId != 0)
        BuffTriggerManager::getSingleton()->tryTriggerBuffs(
            role, NewTableParser::getSingleton()->getBuffTrigger(buffId));
}

void TalentDianWei::countLastStand(std::uint32_t holderId) {
    // This can raise the count beyond the number of chances, which is why the trigger compares
    // with >=.
    if (auto* talent = findIn(lastStands_, holderId)) ++talent->tries;
}

void TalentDianWei::playFullHpEffect(const NBRole& role) {
    constexpr unsigned kEffect = 509507;
    constexpr float kOffsetY = 150;
    const engine::Point position = role.getPosition();
    // The offset follows the vertical UI scale, so a scale of 2 moves the effect by 300.
    playEffect(kEffect, {position.x, position.y + kOffsetY * uiScale().y}, FULL_HP_EFFECT_TIME);
}
