/*
 * Keeps the military aids of a battle and brings them onto the map. AddReinforcementsFight()
 * stores each record and queues its id by camp; ReinforcementsIntoFight() measures the room beside
 * the pets, and createAidFighter() builds a fighter from the owner's record, noting the grade that
 * GetDamageRatio() later reads. The other methods look ids up in aids_, so a record stays when its
 * fighter enters or leaves, until ClearDatas().
 */
#include "Battle/Damage/Reinforcements.h"

#include "Battle/Damage/Common.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"

namespace {

using Record = __stPlayFighterInfo__;

// Pets, and the aids that enter beside them in one go.
constexpr int kPlacesInCamp = 6;

}  // namespace

void Reinforcements::AddReinforcementsFight(const Record& aid) {
    // A repeated id isn't reported as new again, but goes back into its camp's queue if it had
    // left it.
    if (aids_.try_emplace(aid.idRole, aid).second) newArrivals_.push_back(aid.idRole);
    campQueues_[aid.ucCamp].insert(aid.idRole);
}

std::vector<std::uint32_t> Reinforcements::takeNewArrivals() {
    return std::exchange(newArrivals_, {});
}

// UseMilitaryAid isn't part of this and keeps its value.
void Reinforcements::ClearDatas() {
    aids_.clear();
    newArrivals_.clear();
    campQueues_.clear();
    grades_.clear();
    shapeshifts_.clear();
}

// A fallen pet counts until it has left the map.
int Reinforcements::GetFightCampEudemonNum(std::uint8_t camp) {
    return static_cast<int>(std::ranges::count_if(battleRoles(), [&](const NBRole* role) {
        return role->getInfo().isPet() && role->getInfo().ucCamp == camp;
    }));
}

void Reinforcements::ReinforcementsIntoFight() {
    for (const std::uint8_t camp : {kCamp1, kCamp2})
        if (Queue* queue = findIn(campQueues_, camp))
            CreateFight(*queue, kPlacesInCamp - GetFightCampEudemonNum(camp), camp == kCamp1);
}

// In a 3v3, all aids of the player who fights now. Elsewhere as many as there is room for, but at least one.
std::vector<std::uint32_t> Reinforcements::pickFrom(const Queue& queue, int room, bool campOne) const {
    std::vector<std::uint32_t> ids(queue.begin(), queue.end());
    const FightingPair& pair = battle().state().pair;
    // While the pair still holds a 0, the general rule below applies. Past this test, an unknown
    // aid, whose owner comes back as 0, can't match the player.
    if (isOn(k3v3Maps) && !pair.contains(0)) {
        const std::uint32_t player = campOne ? pair.m_idSameCampFighting : pair.m_idEnemyCampFighting;
        std::erase_if(ids, [&](std::uint32_t id) { return GetMAidOwnerId(id) != player; });
    } else {
        // The queue is a sorted set, so the lowest ids enter first.
        ids.resize(std::min<std::size_t>(ids.size(), std::max(room, 1)));
    }
    return ids;
}

void Reinforcements::CreateFight(Queue& queue, int room, bool campOne) {
    // Four pets leave room for 2 aids. Six leave 0, and pickFrom() still lets one in; only more
    // than six keep the camp's aids out.
    if (room < 0) return;
    const std::vector<std::uint32_t> picked = pickFrom(queue, room, campOne);
    // Ids leave the queue before the fighters are made, so an aid without a matching form isn't
    // tried again in the next round.
    for (const std::uint32_t id : picked) queue.erase(id);
    for (const std::uint32_t id : picked)
        if (Record* aid = findIn(aids_, id)) createAidFighter(*aid);
}

// The fighter is its owner in the aid's form, under the aid's id. An aid's record has its type as its look.
void Reinforcements::createAidFighter(Record& aid) {
    // A copy, so that the owner's own record stays untouched by the change of form.
    Record fighter = battle().getFighterInfoById(aid.idOwner);
    const auto& forms = fighter.vecMAidFightInfo;
    const auto form = std::ranges::find(forms, static_cast<std::uint32_t>(aid.nLookface),
                                        &__stMilitaryAidFightInfo__::idMAid);
    // Without the form there is no fighter and no grade.
    if (form == forms.end()) return;
    grades_.try_emplace({fighter.ucCamp, aid.idRole}, form->ucMAidFlag);

    // Taken as an index because both records have to change into the same form.
    const auto index = static_cast<int>(form - forms.begin());
    aid.doMilitaryAid(index);
    fighter.doMilitaryAid(index);
    fighter.idRole = aid.idRole;
    fighter.dwMonsterAI = aid.dwMonsterAI;
    fighter.baseForm.nOrgLookface = aid.baseForm.nOrgLookface;
    // From here on the record's look is no longer its type. The type remains in
    // baseForm.nOrgLookface, which lookups by type compare instead.
    aid.nLookface = fighter.nLookface;

    constexpr float kForGood = 10'000'000;  // seconds
    battle().createFighterEx(fighter, true);
    battle().preloadMAiNBAnimation(fighter);
    // The time amounts to some 115 days.
    if (NBRole* role = fighterById(fighter.idRole)) role->setProperty(PropertyInvincible, kForGood);
}

void Reinforcements::EnableReinforcements(std::uint32_t first, std::uint32_t second) {
    const MapLayer* map = getMapLayer();
    if (!map) return;
    // Aids that are still queued have no fighter on the map and are skipped.
    for (const auto& [id, aid] : aids_) {
        NBRole* role = fighterById(id);
        if (!role) continue;
        const bool fights = aid.idOwner == first || aid.idOwner == second;
        role->setIsVisibled(fights);
        if (!fights) continue;

        const engine::Size cell = map->getCellSize();
        // Positions are counted in cells: column 12 with cells 64 wide stands at 768.
        role->standAt({role->getInfo().usPosX * cell.width, role->getInfo().usPosY * cell.height});
        role->setDirection(aid.idOwner == second ? kFacingLeft : kFacingRight);
    }
}

// Removes only the fighters. The records stay, so owner lookups still work.
void Reinforcements::RemoveMAidFighterById(std::uint32_t ownerId) {
    for (const auto& [id, aid] : aids_)
        if (NBRole* role = aid.idOwner == ownerId ? fighterById(id) : nullptr) role->removeSelf();
}

void Reinforcements::onFighterFell(std::uint32_t id) {
    if (kPlayerIds.contains(id)) RemoveMAidFighterById(id);
    if (kPetIds.contains(id) && battle().isPvpMilitaryAid()) ReinforcementsIntoFight();
}

// Owners are found through aids_, so the records must still be there when this runs.
void Reinforcements::forgetChangesOf(std::uint32_t ownerId) {
    std::erase_if(shapeshifts_, [&](const auto& change) { return GetMAidOwnerId(change.first) == ownerId; });
}

std::uint32_t Reinforcements::GetMAidOwnerId(std::uint32_t aidId) const {
    const Record* aid = GetMAidFighterInfoById(aidId);
    return aid ? aid->idOwner : 0;
}

const Record* Reinforcements::GetMAidFighterInfoById(std::uint32_t aidId) const {
    return findIn(aids_, aidId);
}

const Record* Reinforcements::GetMAidFighterInfoById(std::uint32_t ownerId, std::uint32_t aidType) const {
    for (const auto& [id, aid] : aids_)
        if (aid.idOwner == ownerId && static_cast<std::uint32_t>(aid.baseForm.nOrgLookface) == aidType)
            return &aid;
    return nullptr;
}

std::vector<std::uint32_t> Reinforcements::GetMAids(std::uint8_t camp) {
    const std::vector<unsigned> fighters = battle().getSameCampFightIdsWithSort(camp);
    // For an empty camp a blank record stands in. It has no forms, so the looks stay as they are.
    const Record leader = fighters.empty() ? Record() : battle().getFighterInfoById(fighters.front());

    std::vector<std::uint32_t> ids;
    for (auto& [id, aid] : aids_) {
        if (aid.ucCamp != camp) continue;
        for (const __stMilitaryAidFightInfo__& form : leader.vecMAidFightInfo)
            if (form.idMAid == static_cast<std::uint32_t>(aid.nLookface)) aid.nLookface = form.nMAidValue1;
        ids.push_back(id);
    }
    // Sorted only after the looks have been replaced. Equal looks stay in the order of their ids,
    // because aids_ is walked by id and the sort is stable.
    std::ranges::stable_sort(ids, {}, [&](std::uint32_t id) { return aids_.at(id).nLookface; });
    return ids;
}

void Reinforcements::UpdataHp(std::uint32_t aidId, std::uint32_t life) {
    if (Record* aid = findIn(aids_, aidId); aid && life < aid->nMaxLife) aid->nCurrLife = life;
}

float Reinforcements::GetDamageRatio(std::uint8_t camp, std::uint32_t id, std::uint32_t ownerId) const {
    constexpr std::uint8_t kLowGrade = 1;
    constexpr std::uint8_t kHighGrade = 2;
    constexpr float kLowRatio = 0.1F;
    constexpr float kHighRatio = 0.2F;
    // The owner is tried first, which finds the aid behind a tool; an aid itself is found by its
    // own id. With grade 2, a damage of 1000 becomes 200. An unknown fighter or another grade gets
    // the low ratio.
    for (const std::uint32_t aidId : {ownerId, id}) {
        const std::uint8_t* grade = findIn(grades_, std::pair(camp, aidId));
        if (grade && *grade == kLowGrade) return kLowRatio;
        if (grade && *grade == kHighGrade) return kHighRatio;
    }
    return kLowRatio;
}

int Reinforcements::GetMilitaryAidSkill(int aidType) {
    // The script call takes no argument, so the type has to be set beforehand.
    LuaReCall::getSingleton()->setnID(aidType);
    return callScript("MilitaryAid_getAidMagicId");
}

void Reinforcements::MilitaryAidShapeshiftSingle(std::uint32_t playerId, std::uint32_t aidId,
                                                 std::uint8_t use) {
    const engine::Ref<NBRole> player = fighterById(playerId);
    if (!player || playerId == heroId()) return;

    int aidType = 0;
    if (use == 1) {
        const Record* aid = GetMAidFighterInfoById(aidId);
        // Each change is shown once, until forgetChangesOf() clears it. Leaving a form skips this
        // test and runs the skill for type 0.
        if (!aid || FindMAChange(aidId)) return;
        aidType = aid->baseForm.nOrgLookface;
        SetMAChange(aidId, true);
    }
    player->runSkill(GetMilitaryAidSkill(aidType), false);
}
