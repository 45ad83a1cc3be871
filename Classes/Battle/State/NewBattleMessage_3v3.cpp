/*
 * Runs the bouts of a 3v3 match on this client, from the first HUD setup to the final result.
 * battle_.pair says who fights now: Sworn_friends_pvp_Player_Battle_Now() replaces it, moves the
 * fighters to their places and starts a short delay, after which the bout is announced. The
 * panels, bars and win or loss are all worked out from that pair and the hero's camp. A fighter's
 * exit is handled by Sworn_friends_pvp_Player_Battle_Out_One(), and a final result that comes
 * before the controller exists waits in preparations_ until setUp3v3().
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/BattleNotices.h"
#include "Battle/State/HudFill.h"
#include "Battle/State/NewBattleMessage.h"
#include "Core/SceneFunctions.h"
#include "Core/Upcalls.h"
#include "Protocol/BattleMaps.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "engine/Actions.h"

// Three against three is a series of bouts between one fighter of each camp, which the scripts drive.

namespace {

using Record = __stPlayFighterInfo__;

// Shared by all bout delays, so that stopBoutDelays() can find them on the map layer without
// keeping pointers.
constexpr int kBoutDelayTag = 10087;

// The fighter of the pair who is in the hero's camp, or who is not.
unsigned fighterOfPair(const BattleState& battle, bool inHerosCamp) {
    // The match is by camp, not by the hero's own id, so a hero who only watches still gets his
    // teammate. With the hero in camp 1 and a pair of 11 (camp 1) and 12 (camp 2), true gives 11
    // and false gives 12.
    const Record* hero = battle.roster.find(heroId());
    const unsigned char camp = hero ? hero->ucCamp : kNoCamp;
    for (const Record& record : battle.roster)
        if (battle.pair.contains(record.idRole) && (record.ucCamp == camp) == inHerosCamp)
            return record.idRole;
    return 0;
}

// Either node may be absent. kVersusTag names both the child node and the action that runs on it.
void hideBoutStart(NBManager& manager) {
    if (engine::Node* versus = manager.getChildByTag(NBManager::kVersusTag)) {
        versus->setIsVisible(false);
        versus->stopActionByTag(NBManager::kVersusTag);
    }
    if (engine::Node* countDown = manager.getChildByTag(NBManager::kStartWindowTag))
        countDown->setIsVisible(false);
}

}  // namespace

unsigned NewBattleMessage::GetSameCampPlayerID() const {
    return fighterOfPair(battle_, true);
}

unsigned NewBattleMessage::GetEnemyCampPlayerID() const {
    return fighterOfPair(battle_, false);
}

bool NewBattleMessage::IsOnBattleFighting() const {
    return battle_.pair.contains(heroId());
}

// Runs once both the controller and all six players are there, and again for each further record.
void NewBattleMessage::setUp3v3() {
    constexpr int kPlayers = 6;
    NBManager* manager = battleManager();
    if (!manager || getFighterPlayerCount() != kPlayers) return;

    manager->creatBattleNode(true);
    manager->setSworn_friends_pvpHeroInfo();
    manager->ShowWatchModle();
    // The empty pair stands for nobody shown yet, so both bars are filled.
    if (show3v3Sides({}) && IsOnBattleFighting()) manager->showHeroMp(kDuelMana);
    createSworn_friends_pvpPlayers();
    InitSworn_friends_pvpPlayInfo();
    // Taking the result out of preparations_ keeps a later run of this setup from showing it
    // again.
    if (const engine::Ref<Message> result = std::exchange(preparations_.m_p3v3FinalResult, nullptr))
        manager->show3V3PBattleEnd(result);
    battle_.m_bLockSkill = true;
}

// Camp 1 is on the left for everybody. A fighter who is shown already keeps his bar, since the roster only
// knows the life that he arrived with. Returns false without a HUD or a pair.
bool NewBattleMessage::show3v3Sides(const FightingPair& shown) {
    BattleHeroFace* hud = battleHud();
    const Record own = getSworn_friends_pvpHeroInfo();
    const Record other = getSworn_friends_pvpPlayInfo();
    if (!hud || own.idRole == 0 || other.idRole == 0) return false;

    const bool ownIsLeft = own.ucCamp == kCamp1;
    const Record& left = ownIsLeft ? own : other;
    const Record& right = ownIsLeft ? other : own;
    // Despite its name, m_idSameCampFighting is compared with camp 1's fighter, whichever camp the
    // hero is in. When 11 against 12 is followed by 11 against 13, only the right bar is refilled,
    // and 11 keeps the life he has left.
    if (left.idRole != shown.m_idSameCampFighting) showAsHero(*hud, left);
    if (right.idRole != shown.m_idEnemyCampFighting) showAsOpponent(*hud, right);
    // Mana is labelled only on the hero's own side; while he watches, both labels are hidden.
    hud->SetHeroMpLableVisable(IsOnBattleFighting() && ownIsLeft);
    hud->SetPlayMpLableVisable(IsOnBattleFighting() && !ownIsLeft);
    return true;
}

void NewBattleMessage::createSworn_friends_pvpPlayers() {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    for (const Record& record : battle_.roster) addCampPanel(*hud, record);
}

// The panels are filled from the roster, which doesn't know who has fallen since, so this has to
// follow createSworn_friends_pvpPlayers(). Fighters who aren't on the map are skipped.
void NewBattleMessage::InitSworn_friends_pvpPlayInfo() {
    BattleHeroFace* hud = battleHud();
    if (!hud) return;
    for (const Record& record : battle_.roster)
        if (const NBRole* role = fighterById(record.idRole); role && !role->IsAlive())
            hud->setPetPlayerHp(static_cast<int>(record.idRole), 0);
}

void NewBattleMessage::Sworn_friends_pvp_Player_Battle_Now(int first, int second, int bout) {
    constexpr float kSafeSeconds = 6;
    if (!isOn(k3v3Maps)) return;

    NBRole::setIsTeamLeader(false);
    BuffManager::getSingleton()->endMirroredBuffs();
    // The new pair must be stored before the HUD calls and the placing below, since they look up
    // the fighters through battle_.pair. The old one is kept to tell whose bar is already shown.
    const FightingPair previous =
        std::exchange(battle_.pair, {static_cast<unsigned>(first), static_cast<unsigned>(second), bout});
    if (NBManager* manager = battleManager()) {
        manager->setSworn_friends_pvpHeroInfo();
        show3v3Sides(previous);
        manager->setHeroFaceMp(kDuelMana);
        manager->ShowWatchModle();
    }
    // The announcement comes after 2 seconds, while the pair is invincible for 6, so about 4
    // seconds of protection remain when it appears.
    announceBoutSoon();

    for (const Record& record : battle_.roster)
        if (NBRole* role = fighterById(record.idRole))
            placeForBout(*role, record, battle_.pair.contains(record.idRole), kSafeSeconds);
    Reinforcements::getSingleton()->EnableReinforcements(first, second);
}

// Whoever doesn't fight waits hidden, where nothing can hit him.
void NewBattleMessage::placeForBout(NBRole& role, const Record& record, bool fights, float safeSeconds) {
    // The property takes a duration, so forever is a large number of seconds, about 115 days. The
    // next bout overwrites it for whoever fights then.
    constexpr float kForever = 10'000'000;
    role.setProperty(PropertyInvincible, fights ? safeSeconds : kForever);
    role.setIsVisibled(fights);
    // A pending walk is dropped first, so that it can't lead the fighter away from his start
    // position. This is done for the hidden fighters too.
    role.forgetNextWalk();
    role.standAt(startPositionOf(record));
    if (!fights) return;
    if (record.idRole == GetSameCampPlayerID()) role.SettileArrowsVisable();
    role.setDirection(record.ucCamp == kCamp2 ? kFacingLeft : kFacingRight);
}

void NewBattleMessage::announceBoutSoon() {
    constexpr float kSeconds = 2;
    runBoutDelay(kSeconds, &NewBattleMessage::SetSworn_friends_pvp_StartTime);
}

// The action belongs to the map layer and not to this object's scheduler. Without a map layer, the
// step is dropped and never runs.
void NewBattleMessage::runBoutDelay(float seconds, void (NewBattleMessage::*then)()) {
    MapLayer* map = getMapLayer();
    if (!map) return;
    engine::Action* action = engine::sequence({engine::delay(seconds), engine::callFunc({this, then})});
    action->setTag(kBoutDelayTag);
    map->runAction(action);
}

// The map layer outlives its map, so a delay that is left running would end in the next battle.
void NewBattleMessage::stopBoutDelays() {
    // The loop is there because more than one delay can carry the tag.
    MapLayer* map = getMapLayer();
    while (map && map->getActionByTag(kBoutDelayTag)) map->stopActionByTag(kBoutDelayTag);
}

void NewBattleMessage::SetSworn_friends_pvp_StartTime() {
    // Map and controller are checked when the delay ends, as either may have changed since it
    // began. Pet bouts use the same delay and pair, hence their maps.
    if (NBManager* manager = battleManager(); manager && isOn(k3v3Maps | kPetBoutMaps))
        manager->show3V3PK_Vs_Action(battle_.pair.m_n3v3NowIndex);
}

void NewBattleMessage::Sworn_friends_pvp_Player_Battle_Out_One(Message* message) {
    const auto out = message ? readRecord<FighterOut>(*message) : std::nullopt;
    if (!out) return;
    // Recorded even when the fighter isn't on the map or there is no controller yet.
    battle_.m_idOutFighter = out->idRole;
    if (NBRole* role = fighterById(out->idRole)) role->setCurLife(0);

    NBManager* manager = battleManager();
    if (!manager) return;
    if (BattleHeroFace* hud = manager->hud()) hud->setPetPlayerHp(static_cast<int>(out->idRole), 0);

    const bool wasFighting = battle_.pair.contains(out->idRole);
    if (wasFighting && (out->kind == FighterOut::Offline || out->kind == FighterOut::Beaten)) {
        manager->creatBossCountDownNode(0, BattleHeroFace::kTimeLimit);
        // The pair is still the one of this bout, so the argument is true when the hero's side has
        // won: if his camp's fighter is 11, the exit of 12 gives true and that of 11 false.
        manager->show3v3BattleResult(out->idRole != GetSameCampPlayerID());
    }
    if (out->kind != FighterOut::Offline) return;

    // Shown for a waiting fighter who goes offline as well, not just for one of the pair. It rises
    // for 3 seconds, and its callback then removes it.
    VLEngine::VLNode* notice = makeOfflineNotice(*out);
    manager->addChild(notice);
    notice->runAction(
        engine::sequence({engine::moveBy(3, {0, 80}),
                          engine::callFunc({this, &NewBattleMessage::Sworn_friends_pvp_OffLine_ActionEnd})}));
    // The exit of a waiting fighter leaves the current bout alone; that of a fighting one also
    // cancels an announcement that is still pending or on screen.
    if (!wasFighting) return;
    stopBoutDelays();
    hideBoutStart(*manager);
}

void NewBattleMessage::Sworn_friends_pvp_OffLine_ActionEnd(engine::Node* notice) {
    notice->removeFromParentAndCleanup(true);
}

// An early result is kept in preparations_ rather than battle_, so clearFighterInfos() doesn't
// discard it.
void NewBattleMessage::Sworn_friends_pvp_Player_Battle_Out_All(Message* message) {
    if (!message || !getMapLayer()) return;
    if (NBManager* manager = battleManager())
        manager->show3V3PBattleEnd(message);
    else
        preparations_.m_p3v3FinalResult = message;
}

void NewBattleMessage::Sworn_friends_pvp_RemoveWindow(engine::Node* timerNode) {
    constexpr float kSeconds = 12;
    if (!timerNode) return;
    // This delay runs on the caller's node and without the bout tag, so stopBoutDelays() doesn't
    // cancel it.
    timerNode->runAction(engine::sequence(
        {engine::delay(kSeconds),
         engine::callFunc({this, &NewBattleMessage::Sworn_friends_pvp_RemoveWindowActionEnd})}));
}

void NewBattleMessage::Sworn_friends_pvp_RemoveWindowActionEnd() {
    constexpr int kScriptWindows[] = {80124, 80126, 80125};
    for (const int tag : kScriptWindows) removeWindowCtrlByTag(tag);
}
