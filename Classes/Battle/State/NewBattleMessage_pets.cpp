/*
 * Sorts pets into waves, runs their fights and shows who has won. In bouts, setEudemonPvpPlayInfo
 * picks the next pair and eudemon_pvp_Player_Battle_Now places it. After a kill,
 * eudemon_pvp_Player_Battle_Result judges and, if the match goes on, starts the next bout after a
 * pause. All of them rely on battle_.petBouts, so the pets must have been added before the first
 * bout begins.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/HudFill.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

// Two players let their pets fight, all at once (a scuffle) or in bouts. The players themselves don't appear.

namespace {

using Record = __stPlayFighterInfo__;

constexpr MapSet kBestOfFiveMaps =
    templates(10'000'104) | templates(10'000'107) | templates(10'000'204) | templates(10'000'207);

// The large portraits show the players, although their bars belong to the pets.
void showOwners(const Roster& roster) {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    for (const Record& record : roster) {
        // The hero is a player, too. Tested second, he would put his face on the opponent's side.
        if (record.idRole == heroId())
            hud->setHeroLookFace(record.nLookface);
        else if (record.isPlayer())
            hud->setPlayLookFace(record.nLookface);
    }
}

// Shows nothing while the match goes on.
void showPetMatchEnd(NBManager& manager, PetBouts::Outcome outcome) {
    if (outcome == PetBouts::Outcome::Won) manager.showBattleWin(false);
    if (outcome == PetBouts::Outcome::Lost) manager.showBattleLost();
}

}  // namespace

void NewBattleMessage::addPetToWave(const Record& pet) {
    const bool isHeros = pet.idOwner == heroId();
    // The wave in the record counts only on bout maps. A pet with wave 2 joins wave 2 there, but
    // wave 0 in a scuffle, where all fight together.
    if (isOn(kPetSinglesMaps))
        battle_.petBouts.addSinglePet(pet.idRole, isHeros);
    else if (isOn(kPetPvpMaps))
        battle_.petBouts.addPet(pet.idRole, isHeros, isOn(kPetBoutMaps) ? pet.ucEudPvpWave : 0);
}

void NewBattleMessage::initEudemonPvpScufflePlayInfo() {
    for (const Record& record : battle_.roster)
        if (NBRole* role = fighterById(record.idRole);
            role && !record.isPlayer() && record.ucCamp == GetHeroCamp())
            role->SettileArrowsVisable();
    beginPetBout();
    showPetSides();
    showOwners(battle_.roster);
}

void NewBattleMessage::initEudemonPvpSinglePlayInfo() {
    // Three wins settle a best of five; the other matches need two.
    battle_.petBouts.beginMatch(isOn(kBestOfFiveMaps) ? 3 : 2);
    showOwners(battle_.roster);
}

void NewBattleMessage::eudemon_pvp_Player_Battle_Start() {
    if (!isOn(kPetPvpMaps)) return;
    // This must come before the bout is set up, which passes over a pet without a role on the map.
    createPeters();
    // In a scuffle the client in camp 1 takes the lead at once. In bouts each client begins
    // without it and waits for a report.
    if (isOn(kPetBoutMaps))
        setEudemonPvpPlayInfo();
    else if (GetSelfCamp() == kCamp1)
        NBRole::setIsTeamLeader(true);
}

void NewBattleMessage::setEudemonPvpPlayInfo() {
    NBManager* manager = battleManager();
    if (!manager) return;
    // The own side is checked first, so if neither has a wave left, the match counts as lost.
    if (!battle_.petBouts.heroHasWave()) return manager->showBattleLost();
    if (!battle_.petBouts.enemyHasWave()) return manager->showBattleWin(false);
    beginPetBout();
    // While the player was away, the other client may have fought this bout to its end.
    const PetBouts::Outcome outcome = battle_.petBouts.judge();
    // Each call begins one bout. If two are over already, the third call opens the one to be
    // fought.
    if (outcome == PetBouts::Outcome::NextBout) return setEudemonPvpPlayInfo();
    if (outcome == PetBouts::Outcome::Open) eudemon_pvp_Player_Battle_Now();
    showPetMatchEnd(*manager, outcome);
}

void NewBattleMessage::beginPetBout() {
    const auto [own, enemy] = battle_.petBouts.beginBout();
    const int bout = battle_.petBouts.boutIndex();
    // The pair is ordered by camp, not by side. If pet 7 of camp 1 meets pet 9, both clients store
    // 7 before 9, although each calls a different one its own.
    battle_.pair = GetSelfCamp() == kCamp1 ? FightingPair{own, enemy, bout} : FightingPair{enemy, own, bout};
}

void NewBattleMessage::showPetSides() {
    BattleHeroFace* hud = battleHud();
    const Record own = getSworn_friends_pvpHeroInfo();
    const Record other = getSworn_friends_pvpPlayInfo();
    // An id of 0 marks an empty record. The bars then keep what they show.
    if (!hud || own.idRole == 0 || other.idRole == 0) return;

    hud->setHeroDefaultSum(saturate<int>(own.nMaxLife), kDuelMana);
    hud->setHeroHp(saturate<int>(own.nCurrLife));
    hud->setHeroMp(kDuelMana);
    hud->SetHeroMpLableVisable(true);
    hud->setPlayDefaultSum(saturate<int>(other.nMaxLife), kDuelMana);
    hud->setPlayerHp(saturate<int>(other.nCurrLife));
    hud->SetPlayMpLableVisable(false);
}

void NewBattleMessage::eudemon_pvp_Player_Battle_Now() {
    constexpr float kSafeSeconds = 4;
    NBRole::setIsTeamLeader(false);
    showPetSides();
    announceBoutSoon();

    // Talents last for one bout: the old ones are dropped, and only pets that fight now and have a
    // role add theirs.
    clearTalentSkillInfo();
    for (const Record& record : battle_.roster) {
        NBRole* role = fighterById(record.idRole);
        if (!role) continue;
        const bool fights = battle_.petBouts.isFighting(record.idRole);
        placeForBout(*role, record, fights, kSafeSeconds);
        if (fights) initTalentSkillInfo(record);
    }
}

void NewBattleMessage::eudemon_pvp_Player_Battle_Result() {
    constexpr float kPauseSeconds = 3;
    NBManager* manager = battleManager();
    if (!manager) return;
    // The fallen pet has left its wave before this is called after a kill, so the judgement
    // already counts it as gone.
    const PetBouts::Outcome outcome = battle_.petBouts.judge();
    if (outcome == PetBouts::Outcome::NextBout)
        runBoutDelay(kPauseSeconds, &NewBattleMessage::setEudemonPvpPlayInfo);
    else
        showPetMatchEnd(*manager, outcome);
}

void NewBattleMessage::create_eudemon_pvpPlayers() {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    for (const Record& record : battle_.roster)
        if (record.isPet()) addCampPanel(*hud, record);
}
