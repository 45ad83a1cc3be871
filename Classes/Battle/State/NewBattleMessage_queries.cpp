/*
 * Answers questions about the fighters and the kind of battle without changing either. Questions
 * about fighters go through the roles on the map with a test on their records; countAlive and
 * firstRole do that for most of them. Questions about the battle compare the current map with the
 * sets below, some of them together with m_bIsSingle. Records are returned as copies, and an empty
 * one means that nobody was found.
 */
#include "Battle/Battle.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

namespace {

using Record = __stPlayFighterInfo__;

// Copy maps are missing here, because they count as single only while m_bIsSingle is set.
// isSingleBattle adds that case.
constexpr MapSet kSingleBattleMaps =
    kUnsharedMaps | kChainMaps | kCityGuardMaps | kinds(MAPTYPE_SCRIPTED_DUEL);
constexpr MapSet kMapsWithoutSpecialMagic = kUnsharedMaps | kChainMaps;
constexpr MapSet kHandPvpAidMaps = kHandPvpMaps | kinds(MAPTYPE_DUEL);
// This contains the set above, so wherever isHandPvpMilitaryAid holds, isPvpMilitaryAid does, too.
constexpr MapSet kPvpAidMaps = kHandPvpAidMaps | kArenaMaps | kinds(MAPTYPE_SCRIPTED_DUEL);
constexpr MapSet kShadowMaps =
    kAiDuelMaps | kLiveDuelMaps | kCampWarMaps | kinds(MAPTYPE_SYN_CAMPAIGN_WAR | MAPTYPE_PVP_WAR_MAP);
constexpr MapSet kResultMaps =
    kAiDuelMaps | kArenaMaps | kHandDuelMaps | kCityGuardMaps |
    kinds(MAPTYPE_BOSS_MAP | MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_CALLBOSS_MAP | MAPTYPE_FATTY_MAP);

unsigned countAlive(const auto& matches) {
    // A victim stays among the roles for a moment after its fall. It isn't counted, because its
    // life has been set to 0 by then.
    return static_cast<unsigned>(std::ranges::count_if(
        battleRoles(), [&](const NBRole* role) { return role->IsAlive() && matches(role->getInfo()); }));
}

NBRole* firstRole(const auto& matches) {
    // Unlike countAlive, this also finds the dead while they are still on the map.
    for (NBRole* role : battleRoles())
        if (matches(role->getInfo())) return role;
    return nullptr;
}

Record recordOf(const NBRole* role) {
    return role ? role->getInfo() : Record{};
}

}  // namespace

NBRole* NewBattleMessage::getFighterById(unsigned id) const {
    return fighterById(id);
}

NBRole* NewBattleMessage::getBossRole() const {
    return firstRole([](const Record& r) { return kEventBossTypes.contains(r.ucBossType); });
}

std::vector<NBRole*> NewBattleMessage::getCampAliveFights(unsigned char camp) const {
    std::vector<NBRole*> fighters;
    NBRole* lastPlayer = nullptr;
    for (NBRole* role : battleRoles()) {
        const Record& record = role->getInfo();
        if (record.idRole == 0 || !role->IsAlive() || record.ucCamp != camp) continue;
        if (record.isPlayer())
            lastPlayer = role;
        else
            fighters.push_back(role);
    }
    // The player goes to the front: pet, player, monster becomes player, pet, monster. If a camp
    // has several living players, only the last one found is in the list.
    if (lastPlayer) fighters.insert(fighters.begin(), lastPlayer);
    return fighters;
}

unsigned NewBattleMessage::getAliveBossCount() const {
    return countAlive([](const Record& r) { return r.isBoss(); });
}

unsigned NewBattleMessage::getAliveMonsterCount() const {
    // Monsters that don't count for victory are left out, or a living one would hold up the win.
    // Of five alive with one such, the answer is 4.
    return countAlive([](const Record& r) { return r.isMonster() && r.countsForVictory(); });
}

unsigned NewBattleMessage::getAlivePlayerCount() const {
    return countAlive([](const Record& r) { return r.isPlayer(); });
}

unsigned NewBattleMessage::getAlivePlayerCount(unsigned char camp) const {
    return countAlive([camp](const Record& r) { return r.isPlayer() && r.ucCamp == camp; });
}

unsigned NewBattleMessage::GetAliveCampCount(unsigned char camp) const {
    return countAlive([camp](const Record& r) { return r.ucCamp == camp && r.countsForVictory(); });
}

Record NewBattleMessage::getPlayInfo() const {
    return recordOf(firstRole([](const Record& r) { return r.isPlayer() && r.idRole != heroId(); }));
}

Record NewBattleMessage::getBossInfo() const {
    return recordOf(getBossRole());
}

Record NewBattleMessage::getCopyBossInfo() const {
    return recordOf(firstRole([](const Record& r) { return r.ucBossType == kCopyBoss; }));
}

Record NewBattleMessage::getFirstBossInfo() const {
    // An id of 0 means that no first boss has been noted. One that has left the map gives an empty
    // record as well.
    const unsigned id = battle_.boss.m_idFirstBoss;
    return recordOf(id != 0 ? fighterById(id) : nullptr);
}

Record NewBattleMessage::getBaseBuliding() const {
    return recordOf(
        firstRole([this](const Record& r) { return isBaseType(r.ucBossType) && r.ucCamp != GetHeroCamp(); }));
}

bool NewBattleMessage::getLockSkill() const {
    const NBRole* hero = heroFighter();
    // One lock is enough. Those of the battle and of the buffs hold even while the hero has no
    // role.
    return battle_.m_bLockSkill || (hero && (hero->getIsLockSkillAndMove() || hero->getIsFrozen())) ||
           BuffManager::getSingleton()->isSkillLocked(heroId());
}

bool NewBattleMessage::isSingleBattle() const {
    // A copy map counts only for somebody alone, the maps of kSingleBattleMaps in any case.
    return (m_bIsSingle && isOn(kCopyMaps | kinds(MAPTYPE_NEWBIE_COPY))) || isOn(kSingleBattleMaps);
}

bool NewBattleMessage::isMultipleBattle() const {
    return isHandPvP();
}

bool NewBattleMessage::isHandPvP() const {
    return isOn(kHandPvpMaps);
}

bool NewBattleMessage::isPvpMilitaryAid() const {
    return isOn(kPvpAidMaps);
}

bool NewBattleMessage::isHandPvpMilitaryAid() const {
    return isOn(kHandPvpAidMaps);
}

bool NewBattleMessage::arePvpTalentsOn() const {
    // Pet singles are left out, since there a talent such as life steal is looked up for each pet.
    return isPvpMilitaryAid() || (isOn(kPetPvpMaps) && !isOn(kPetSinglesMaps));
}

bool NewBattleMessage::IsShowShadow_Map() const {
    return isOn(kShadowMaps);
}

bool NewBattleMessage::IsShowBattleResult_Map() const {
    return isOn(kResultMaps);
}

bool NewBattleMessage::IsSpecialMagicMapUse() const {
    // On a copy map, special magic works in company but not alone.
    return !(m_bIsSingle && isOn(kCopyMaps)) && !isOn(kMapsWithoutSpecialMagic);
}

bool NewBattleMessage::IsShowAutoFightBtn() const {
    // The script decides, and any answer but 1 hides the button.
    return callScript("GlobalFunction_IsShowAutoFightBtn") == 1;
}
