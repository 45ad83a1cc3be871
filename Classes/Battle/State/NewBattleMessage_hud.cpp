/*
 * Keeps portraits, small panels and life bars in step with the fighters, choosing by the kind of
 * map which display a fighter gets. showNewFighter() sets up the display when createFighter() has
 * made a role, and setPlayerBloodbar() later sends each change of life to the same places, so a
 * map set changed in one has to suit the other. The controller's getCurPlayerID() remembers who
 * holds the right portrait on camp war maps. Without a HUD or controller the methods do nothing.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/HudFill.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/Saturate.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"

namespace {

using Record = __stPlayFighterInfo__;

// The other player has the large portrait on the right.
constexpr MapSet kOpponentMaps = kArenaMaps | kHandDuelMaps | kinds(MAPTYPE_DUEL);
constexpr MapSet kSafeArrivalMaps = kinds(MAPTYPE_BOSS_MAP | MAPTYPE_THROUGH_MAP);
constexpr MapSet kVisibleArrivalMaps =
    kSafeArrivalMaps | kinds(MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_CALLBOSS_MAP);
// Here the hero's death doesn't lose the battle by itself, and his hits taken are not scored.
constexpr MapSet kUnscoredMaps =
    kHandPvpMaps | kCampWarMaps | kCityGuardMaps |
    kinds(MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_BOSS_MAP | MAPTYPE_CALLBOSS_MAP | MAPTYPE_DUEL);

// An id that names itself as owner counts as having none, just like 0.
bool hasOwner(const Record& record) {
    return record.idOwner != 0 && record.idOwner != record.idRole;
}

void addFollowerPanel(BattleHeroFace& hud, const Record& record) {
    if (hasOwner(record)) addSmallPanel(hud, record, record.idOwner == heroId());
}

void showPanelLife(unsigned id, unsigned life) {
    // Life is unsigned while the HUD takes an int. A life of 3000000000 is shown as 2147483647 and
    // doesn't turn negative.
    if (BattleHeroFace* hud = battleHud()) hud->setPetPlayerHp(static_cast<int>(id), saturate<int>(life));
}

void showNewPlayer(BattleHeroFace& hud, NBRole& role, const Record& player) {
    if (isOn(kVisibleArrivalMaps)) role.setIsVisibled(true);
    if (isOn(kSafeArrivalMaps)) role.propertyNoRivalForWorldBoss();

    const int id = static_cast<int>(player.idRole);
    const bool isOther = player.idRole != heroId();
    // The first matching set decides, so a map that is in several gets one display. The hero
    // himself gets neither a portrait on the right nor a panel for other players here.
    if (isOn(kOpponentMaps)) {
        if (isOther) showAsOpponent(hud, player);
    } else if (isOn(kCopyMaps)) {
        if (isOther)
            hud.CreateOtherPlay(player.szName.c_str(), saturate<int>(player.nMaxLife), id, player.nLookface,
                                player.ucLevel);
    } else if (isOn(kCampWarMaps)) {
        hud.ResetOtherPetPlayer(id);
    }
}

}  // namespace

void NewBattleMessage::showNewFighter(NBRole& role, const Record& record) {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    NBManager& manager = *battleManager();

    // Boss is asked first, so a record that is a boss never gets a player's display, whatever else
    // it is.
    if (record.isBoss()) {
        showNewBoss(*hud, record);
    } else if (record.isPlayer()) {
        showNewPlayer(*hud, role, record);
    } else {
        if (record.isPet() && isOn(kOpponentMaps)) addSmallPanel(*hud, record, record.idOwner == heroId());
        // The first fighter of the other camp who is neither boss nor player takes the right
        // portrait. An id of 0 means that it is still free; once it is set, later ones don't
        // replace it.
        if (isOn(kCampWarMaps) && manager.getCurPlayerID() == 0 && record.ucCamp != GetHeroCamp()) {
            showAsOpponent(*hud, record);
            manager.setCurPlayerID(record.idRole);
        }
    }

    // Comes on top of what was shown above, on any map, for whatever the hero owns. The second
    // test leaves out the hero, should his record name himself as owner.
    if (record.idOwner == heroId() && record.idRole != heroId())
        hud->CreatePetPlayer(record.szName.c_str(), saturate<int>(record.nMaxLife),
                             static_cast<int>(record.idRole), record.nLookface, record.ucLevel, 0);
}

void NewBattleMessage::showNewBoss(BattleHeroFace& hud, const Record& boss) {
    // createFighter() notes the first boss only after this call, so 0 means that this boss is
    // about to become the first.
    const unsigned first = battle_.boss.m_idFirstBoss;
    if (first == 0 || first == boss.idRole)
        showFirstBoss(hud, boss);
    else
        showSecondBoss(hud, boss);

    // Where damage is shared, the bar, the greatest life and the damage so far are also filled in,
    // the last from what the server may have sent earlier.
    if (!isOn(kDamageShareMaps)) return;
    fillFirstBossBar(hud, boss);
    setCallBossMaxLife(boss.nMaxLife);
    hud.setCallBossHeroDamage(getCallBossDamage());
}

void NewBattleMessage::createPeters() {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    for (const Record& record : battle_.roster) {
        addFollowerPanel(*hud, record);
        hud->createFengAoyi(record.idRole);
    }
    Reinforcements& aids = *Reinforcements::getSingleton();
    // An aid may have no record, so the pointer is tested and such an id is passed over.
    for (const unsigned id : aids.takeNewArrivals())
        if (const Record* aid = aids.GetMAidFighterInfoById(id)) addFollowerPanel(*hud, *aid);
}

void NewBattleMessage::createPlayers() {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    for (const Record& record : battle_.roster)
        if (record.isPlayer() && record.idRole != heroId())
            addSmallPanel(*hud, record, record.ucCamp == GetHeroCamp());
}

// Sends a new life to each display that shows this fighter. Bosses, the hero and other players
// each have their own way and return early; pets and other followers go on below.
void NewBattleMessage::setPlayerBloodbar(const Record& record, unsigned newLife, unsigned oldLife) {
    NBManager* manager = battleManager();
    if (!manager) return;

    if (record.isBoss())
        return manager->BossHpAniStart(newLife, oldLife, battle_.boss.lifeBarOf(record.idRole));
    if (record.idRole == heroId()) return showHeroLife(*manager, record, newLife);
    if (record.isPlayer()) return showPlayerLife(*manager, record.idRole, newLife);
    // The opponent's bar is that of a building there.
    if (isOn(kCampWarMaps) && record.idRole == manager->getCurPlayerID())
        manager->setPlayerHp(saturate<int>(newLife));
    if (!hasOwner(record)) return;

    // The two pets that are fighting stand for their owners, so the hero's pet moves the left
    // portrait and the other one the right. Both also move their small panels below.
    if (isOn(kPetPvpMaps) && battle_.pair.contains(record.idRole)) {
        if (record.idOwner == heroId())
            manager->setHeroFaceHp(saturate<int>(newLife));
        else
            manager->setPlayerHp(saturate<int>(newLife));
    }
    showPanelLife(record.idRole, newLife);
}

void NewBattleMessage::showHeroLife(NBManager& manager, const Record& hero, unsigned life) {
    manager.setHeroFaceHp(saturate<int>(life));
    if (isOn(k3v3Maps)) showPanelLife(hero.idRole, life);
    // Leaves before both the check for defeat and the count of hits, so a map added to this set
    // loses both.
    if (isOn(kUnscoredMaps)) return;
    // The hero's death alone isn't enough: with one fighter of his camp still alive, the battle
    // goes on.
    if (life == 0 && GetAliveCampCount(hero.ucCamp) == 0) manager.showBattleLost();
    battle_.score.countHitTaken();
}

void NewBattleMessage::showPlayerLife(NBManager& manager, unsigned id, unsigned life) {
    const int shown = saturate<int>(life);
    if (isOn(kOpponentMaps)) manager.setPlayerHp(shown);

    // Each side has one player in a large portrait, and all players have a small panel as well, so
    // a life can be written twice.
    if (isOn(k3v3Maps)) {
        if (id == GetEnemyCampPlayerID()) manager.setPlayerHp(shown);
        if (id == GetSameCampPlayerID()) manager.setHeroFaceHp(shown);
        showPanelLife(id, life);
    } else if (isOn(kCopyMaps)) {
        if (BattleHeroFace* hud = manager.hud()) hud->setOtherPlay(static_cast<int>(id), shown);
    } else if (isOn(kCampWarMaps)) {
        // Unlike in the branch for 3v3 maps, the player in the right portrait has no small panel
        // to update.
        if (id == manager.getCurPlayerID())
            manager.setPlayerHp(shown);
        else
            showPanelLife(id, life);
    }
}
