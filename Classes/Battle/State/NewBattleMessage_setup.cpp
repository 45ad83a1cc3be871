/*
 * Chooses one set-up by the kind of map, builds the battle node one-sided or two-sided, and then
 * fills in the hero and whoever has already arrived. An idRole of 0 marks a record that isn't
 * there yet, and the HUD is tested before it is filled. Some set-ups end by pressing auto-fight
 * for the player.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/HudFill.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "Protocol/BattleMaps.h"
#include "UI/Build.h"

// A map that has loaded gets its controls here. The fighters usually arrive later and then add themselves to
// the HUD; those that came during the load are shown now.

namespace {

using Record = __stPlayFighterInfo__;

constexpr MapSet kBossMaps = kinds(MAPTYPE_BOSS_MAP | MAPTYPE_SINGLE_TREE_MAP | MAPTYPE_TRIBE_BOSS_MAP |
                                   MAPTYPE_CALLBOSS_MAP | MAPTYPE_MINI_BOSS_MAP);
constexpr MapSet kDuelMaps = kArenaMaps | kAiDuelMaps | kHandDuelMaps;

// Being unscoped and based on bool, a layout converts without a cast when it is passed to
// creatBattleNode.
enum Layout : bool { kOneSided = false, kTwoSided = true };

void buildForHero(NBManager& manager, Layout layout) {
    // The node is created before the hero's details go in; pet PvP maps use their own hero call
    // instead.
    manager.creatBattleNode(layout);
    manager.setHeroInfo();
}

void addMatchLabel(NBManager& manager) {
    BattleHeroFace* hud = manager.hud();
    if (!hud) return;
    // Half the width with a middle anchor centres the text whatever its length: a HUD 960 wide
    // puts it at 480.
    addLabel(hud, languageText("str6205"), 15,
             {.position = {getNodeContentSize(hud).width / 2, 50}, .anchor = kLowerMiddle});
}

// Returns false when there is no HUD, or when the boss has not arrived yet.
bool showEarlyBoss(NewBattleMessage& battle, const Record& boss) {
    BattleHeroFace* hud = battleHud();
    if (!hud || boss.idRole == 0) return false;
    battle.createPeters();
    showFirstBoss(*hud, boss);
    return true;
}

void setUpDuel(NewBattleMessage& battle, NBManager& manager) {
    buildForHero(manager, kTwoSided);
    // Without an opponent the HUD stays half filled for now, but the arena label below is still
    // added.
    if (const Record opponent = battle.getPlayInfo(); manager.hud() && opponent.idRole != 0) {
        showAsOpponent(*manager.hud(), opponent);
        battle.createPeters();
    }
    if (isOn(kArenaMaps)) addMatchLabel(manager);
}

void setUpBossFight(NewBattleMessage& battle, NBManager& manager) {
    buildForHero(manager, kOneSided);
    const Record boss = battle.getBossInfo();
    // showEarlyBoss has to stand first, because it also does the showing, which other boss maps
    // need too. The lines below then run just on call-boss maps with a boss present.
    if (!showEarlyBoss(battle, boss) || !isOn(kCallBossMaps)) return;
    battle.setCallBossMaxLife(boss.nMaxLife);
    manager.hud()->setCallBossHeroDamage(battle.getCallBossDamage());
}

void setUpCampWar(NewBattleMessage& battle, NBManager& manager) {
    buildForHero(manager, kTwoSided);
    manager.createPvpInfoNode();
    manager.createBattleInfo();

    const Record base = battle.getBaseBuliding();
    if (!manager.hud() || base.idRole == 0) return;
    // The base fills the opponent's place just while no player holds it, and its id is then noted
    // as the current one.
    if (manager.getCurPlayerID() == 0) {
        showAsOpponent(*manager.hud(), base);
        manager.setCurPlayerID(base.idRole);
    }
    battle.createPlayers();
}

void setUpCopy(NewBattleMessage& battle, NBManager& manager) {
    buildForHero(manager, kOneSided);
    NBManager::createPlay();
    if (const Record boss = battle.getFirstBossInfo(); manager.hud() && boss.idRole != 0)
        showFirstBoss(*manager.hud(), boss);
    if (battle.getAllAutoFight() && manager.hud()) pressAutoFight(*manager.hud());
}

void setUpChainMap(NewBattleMessage& battle, NBManager& manager) {
    buildForHero(manager, kOneSided);
    // The result isn't needed, since auto-fight goes on whether or not the boss has arrived.
    showEarlyBoss(battle, battle.getCopyBossInfo());
    // This flag survives the change of map because sendAutoAiInfo doesn't clear it on chain maps.
    if (CArenaUserAi::getSingleton()->getIsStartAutoAi() && battle.IsShowAutoFightBtn() && manager.hud())
        pressAutoFight(*manager.hud());
}

}  // namespace

// A map can be of several kinds; the first one here decides.
void NewBattleMessage::setUpController(NBManager& manager) {
    if (isOn(kinds(MAPTYPE_FATTY_MAP))) {
        buildForHero(manager, kOneSided);
        callScript("POP_TOP_CTRL");
    } else if (isOn(kBossMaps) && !isOn(kinds(MAPTYPE_REHEARSE_MAP))) {
        // A boss map that is also a rehearsal doesn't come here but goes on to the tests below.
        setUpBossFight(*this, manager);
    } else if (isOn(kDuelMaps)) {
        setUpDuel(*this, manager);
    } else if (isOn(kCampWarMaps)) {
        setUpCampWar(*this, manager);
    } else if (isOn(k3v3Maps)) {
        // The same call is repeated from processMessageFighterInfo as fighters arrive.
        setUp3v3();
    } else if (isOn(kCopyMaps)) {
        setUpCopy(*this, manager);
    } else if (isOn(kinds(MAPTYPE_NEWBIE_COPY))) {
        buildForHero(manager, kOneSided);
    } else if (isOn(kChainMaps)) {
        setUpChainMap(*this, manager);
    } else if (isOn(kPetPvpMaps)) {
        manager.creatBattleNode(kTwoSided);
        manager.setEudemonPvpScuffleHeroInfo();
        if (isOn(kPetScuffleMaps))
            initEudemonPvpScufflePlayInfo();
        else
            initEudemonPvpSinglePlayInfo();
        addMatchLabel(manager);
    } else if (isOn(kCityGuardMaps)) {
        buildForHero(manager, kOneSided);
        // Shows the troops allowed from the start and hides the others, before the boss is put on
        // the HUD.
        initReliefTroops();
        showEarlyBoss(*this, getCopyBossInfo());
    }
}
