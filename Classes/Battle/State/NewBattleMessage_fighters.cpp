/*
 * Puts the fighters of the roster on the map, block by block, and moves the view from one block to
 * the next. A block is opened by the server through processMessageMapBlock() or locally through
 * setMapBlock(); both set m_curBlockInfo, place its edges and then fill it. For blocks after the
 * first, lockCurBlock() holds the fighters and starts checkMapCenter(), which scrolls with each
 * tick. On arrival the block is marked open, the monsters left behind are removed, and
 * aiDelayTime() lets the fighters go.
 */
#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Fighters/DynMaskRoleManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/Hud/BattleHeroFace.h"
#include "Battle/State/NewBattleMessage.h"
#include "Battle/Timers.h"
#include "Core/LuaReCall.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "Data/TableParser.h"
#include "MapObjects/Hero.h"
#include "Protocol/BattleMaps.h"
#include "Protocol/MapRecords.h"
#include "Protocol/SkillIds.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "Scenes/SceneEffectManager.h"
#include "engine/Director.h"
#include "vlengine/VLAnimationFactory.h"

#include <fmt/format.h>

using namespace VLEngine;

namespace {

using Record = __stPlayFighterInfo__;

constexpr MapSet kMapsWithFewPlayers =
    kinds(MAPTYPE_BOSS_MAP | MAPTYPE_TRIBE_BOSS_MAP | MAPTYPE_CALLBOSS_MAP);
constexpr MapSet kShuffledMaps = kArenaMaps | kPetPvpMaps;
constexpr MapSet kMapsThatCheckTheLink = kinds(MAPTYPE_COPYMAP);

// Refuses further players on busy maps; the hero, pets and monsters always get in. The limit is
// compared with fighters of all kinds: with 20 on the map one more player enters as the 21st, and
// the next is refused.
bool isCrowdedOut(const Record& record) {
    constexpr std::size_t kMaxCrowd = 20;
    return isOn(kMapsWithFewPlayers) && record.isPlayer() && record.idRole != heroId() &&
           battleRoles().size() > kMaxCrowd;
}

// Who comes back takes the place of his own dead body, or of the fighter who was to leave with the next tick.
void removeFormerSelf(const Record& record) {
    // The reference keeps the role alive while it is being removed.
    const engine::Ref<NBRole> before = fighterById(record.idRole);
    // A record without life doesn't replace anybody. A fighter who is alive and not about to leave
    // stays too, and createFighter() then refuses the new one unless it is forced.
    if (before && record.nCurrLife > 0 && (!before->IsAlive() || before->isLeaving()))
        before->removeSelfScheduler();
}

NBRole* addRole(MapLayer& map, const Record& record) {
    auto* role = engine::make<NBRole>();
    role->initWithFighterInfo(record);
    role->setFlag(RoleTypeFighter);
    role->setTag(static_cast<int>(record.idRole));
    map.addElement(role);

    const engine::Point position = NewBattleMessage::startPositionOf(record);
    role->standAt(position);
    role->setLastPos(position);
    if (record.isAid()) role->setIsNoCollision(true);
    return role;
}

// One line for the attribute log: name, id, then 20 numbers without labels. They can be told apart
// by their position alone, so a new value belongs at the end.
VLString attributeToString(const Record& r) {
    const int values[] = {r.nAtk,
                          r.nDef,
                          r.nSkillAtk,
                          r.nSkillDef,
                          r.nDamage,
                          r.nDefDamage,
                          r.nBaojiRate,
                          r.nDefBaojiRate,
                          r.nBaojiDmg,
                          r.nSabotage,
                          r.nCritResistance,
                          r.nAttackStrength,
                          r.nSkillStrength,
                          r.nWithStand,
                          r.nAccurate,
                          r.nBlock,
                          r.nEliteWeaponsHurt,
                          r.nEliteWeaponsDef,
                          r.nEliteWeaponsCd,
                          r.nEliteWeaponsAmend};
    return fmt::format("{},{},属性:{}", r.szName.str(), r.idOrOwner(), fmt::join(values, ","));
}

// On a chain of maps, a survival talent that was used up on an earlier map stays so.
void restoreUsedSurvival(TalentTables& talents) {
    // The test for an empty table has to come before begin() is dereferenced below.
    if (!isOn(kChainMaps) || callScript("Through_getUseTiger") != 1 || talents.m_mapTigerTalent.empty())
        return;
    auto& [id, survival] = *talents.m_mapTigerTalent.begin();
    // survival is a reference into the table, so this marks the talent itself as used, even if its
    // pet isn't on the map. The effect below only shows it.
    survival.used = true;
    if (NBRole* pet = fighterById(id))
        pet->runTimerEffect(kStatusSurvival, firstIdOf(kSurvivalTalents), kSurvivalEffectSeconds, 0);
}

__stMapBlockInfo__::Widths widthsOf(const MapLayer& map) {
    return {map.getCellSize().width, map.getMapSize().width, engine::director()->windowSize().width};
}

// Keeps the hero and the pets on the screen, whose edges are given in map pixels.
void dragAlong(float left, float right, float cell) {
    // With a left edge of 100 and cells of 40, a pet at 120 is put at 140 and, still being left of
    // 180, walks on to 180. One at 200 stays where it is and drops its planned walk.
    for (NBRole* role : battleRoles()) {
        if (!role->isHero() && !role->getInfo().isPet()) continue;
        const engine::Point position = role->getPosition();
        if (position.x < left + cell)
            role->setPosition({left + cell, position.y});
        else if (position.x > right)
            role->setPosition({right, position.y});
        // The walk also tells the other clients where the hero has got to.
        if (role->getPosition().x < left + 2 * cell)
            role->walkWhenFree({left + 2 * cell, role->getPosition().y});
        else
            role->forgetNextWalk();
    }
}

// Moves the view one step towards the block. Returns false when it has arrived or can go no further.
bool scrollInto(MapLayer& map, const __stMapBlockInfo__& block) {
    constexpr float kStepsPerTick = 1.5F;
    constexpr float kMinProgress = 0.1F;

    const engine::Point center = map.getMapCenter();
    const float halfScreen = engine::director()->windowSize().width / 2;
    const float left = center.x - halfScreen;
    const float right = center.x + halfScreen;
    // Even inside the block the view goes on until its centre reaches the hero or its right edge
    // reaches the end of the block.
    const bool followsHero = center.x < RolePosition() && right < block.usRight;
    // With a screen of 960 and a block from 1000 to 2500, a centre at 1400 gives a left edge of
    // 920, so the view moves on. At 1500 the edge is inside; with the hero at 1600 it still
    // follows until the centre is there.
    if (left >= block.usLeft && !followsHero) return false;

    // The step grows with the hero's move interval: an interval of 4 gives 6 pixels per tick.
    const float step = kStepsPerTick * static_cast<float>(Hero::getSingleton()->getMoveInterval());
    map.setMapCenter(engine::Point{center.x + step, center.y});
    // The map may not take the whole step, for instance at its end. Without this test the view
    // would never count as arrived and the timer would run on.
    if (std::abs(map.getMapCenter().x - center.x) < kMinProgress) return false;
    dragAlong(left, right, map.getCellSize().width);
    return true;
}

}  // namespace

// Records give positions in cells, the map wants pixels: column 5 on cells 40 wide becomes x =
// 200. The default cell size stands in while there is no map.
engine::Point NewBattleMessage::startPositionOf(const Record& record) {
    const MapLayer* map = getMapLayer();
    const engine::Size cell = map ? map->getCellSize() : MapLayer::defaultCellSize();
    return {record.usPosX * cell.width, record.usPosY * cell.height};
}

// Creates the role for a record, shows it in the HUD and, for the hero, sets up the controls.
// Without force, a fighter who is already on the map is not created a second time.
void NewBattleMessage::createFighter(const Record& record, bool force) {
    MapLayer* map = getMapLayer();
    if (!map) return;
    removeFormerSelf(record);
    if ((!force && fighterById(record.idRole)) || isCrowdedOut(record)) return;

    const bool isHero = record.idRole == heroId();
    if (isOn(kPetPvpMaps)) {
        // Only pets get a body on these maps. The hero's record ends here and never reaches
        // welcomeHero(), so his camp has to be noted now.
        if (isHero) battle_.m_ucHeroCamp = record.ucCamp;
        if (!record.isPet()) return;
    }

    Reinforcements::getSingleton()->forgetChangesOf(record.idRole);
    // Held by a reference so that the role outlives the steps below, whatever they do to the map.
    const engine::Ref<NBRole> role = addRole(*map, record);
    showNewFighter(*role, record);
    if (isHero) welcomeHero(record);
    // The first boss of a block keeps this place until fillBlock() clears it. If bosses 7 and 9
    // enter in that order, 7 is remembered and showNewBoss() treats 9 as the second.
    if (record.isBoss() && battle_.boss.m_idFirstBoss == 0) battle_.boss.m_idFirstBoss = record.idRole;
    if (record.ucBossType == kSceneMaskFighter) DynMaskRoleManager::getSingleton()->tryAddMaskRole(role);
    // A later record with the same key replaces the earlier line.
    battle_.m_mapAttributeLog[record.idOrOwner()] = attributeToString(record);
}

// The hero has come to the map, or come back. dismissHero() has taken back what his last fighter left behind.
void NewBattleMessage::welcomeHero(const Record& record) {
    if (NBManager* manager = battleManager()) {
        manager->forgetSelf();
        // An aid form has no attack button, so this comes before the controls are filled.
        manager->clearMilitaryAidData();
        if (BattleHeroFace* hud = manager->hud()) {
            // All messages of the time when the player was away arrive together, so the clock has only begun.
            if (engine::director()->isPaused() && battle_.m_nReviveTime > 0) hud->claerReviveCountDown();
            // createFighter() has already made sure that there is a map, so the pointer can be
            // used without a test.
            MapLayer& map = *getMapLayer();
            map.setMapCenter(engine::Point{startPositionOf(record).x, map.getMapSize().height / 2});
            manager->setHeroInfo();
        }
        if (isOn(kCallBossMaps)) manager->createDaZhaoGuide();
        if (record.ucControlAi == 1) NBRole::setIsTeamLeader(true);
    }
    // Kept in cells as the record gives it, not in pixels. checkMapCenter() later writes x in the
    // same manner.
    m_ptHeroDeathPos = {static_cast<float>(record.usPosX), static_cast<float>(record.usPosY)};
    battle_.m_ucHeroCamp = record.ucCamp;
}

// Counterpart of welcomeHero(), for the moment when the hero's fighter goes. Only a hero who is
// dead is reported as killed; one who leaves alive is just forgotten.
void NewBattleMessage::dismissHero(const NBRole& hero) {
    NBManager* manager = battleManager();
    if (!manager) return;
    if (!hero.IsAlive()) manager->setBeKill(hero.getID());
    manager->onTimerFengYin();
    manager->forgetSelf();
}

// Brings in everyone who belongs to the current block and isn't there yet, so it can run again
// without doubling anybody.
void NewBattleMessage::createFighters() {
    // Must come before the loop, which works on a copy of the roster and would miss a later change
    // of order.
    if (isOn(kShuffledMaps)) battle_.roster.shuffle();

    const unsigned block = battle_.m_curBlockInfo.usCutIndex;
    // The roster is copied, since creating a fighter runs scripts.
    for (const Record& record : Roster(battle_.roster)) {
        // In block 2, a record of block 2 enters and is preloaded. A monster of block 3 is only
        // preloaded, and only with PreloadAllMonster; a record of block 1 is passed over.
        const bool entersNow = record.ucCutIndex == block && !fighterById(record.idRole);
        const bool entersLater = record.isMonster() && record.ucCutIndex > block;
        if (entersNow) createFighter(record, true);
        if (entersNow || (entersLater && PreloadAllMonster)) preloadFighter(record.idRole);
    }

    if (isPvpMilitaryAid()) Reinforcements::getSingleton()->ReinforcementsIntoFight();
    restoreUsedSurvival(talents_);
    // 0 means that the limit hasn't been read yet, so the table is normally asked just once.
    if (m_nDmgUpperLimit == 0)
        m_nDmgUpperLimit = VLString(TableParser::getSingleton()->getLuacfgByKey("damageLimit")).toInt64();
    if (BattleHeroFace* hud = battleHud())
        for (const Record& record : battle_.roster) hud->createFengAoyi(record.idRole);
}

// Opens the block that the server names: usDir is its number, dwData that of the last block, and
// the positions give its step and width in cells.
void NewBattleMessage::processMessageMapBlock(const __SRV_ACTION_INFO__& action) {
    // Who fights alone opens the later blocks himself.
    if (m_bIsSingle && action.usDir != 0) return;

    __stMapBlockInfo__& block = battle_.m_curBlockInfo;
    if (const MapLayer* map = getMapLayer()) {
        block = {.nState = __stMapBlockInfo__::Open,
                 .usCutIndex = action.usDir,
                 .usLastCutIndex = static_cast<std::uint16_t>(action.dwData),
                 .usCellStep = action.usPosX,
                 .usCellWidth = action.usPosY};
        // The edges are worked out from the values set just above and the widths of the map, so
        // this has to follow the assignment.
        block.placeEdges(widthsOf(*map));
        // Block 0 is where the battle starts. The view is already there, so nothing is scrolled
        // and the fighters aren't held.
        if (block.usCutIndex != 0) {
            m_pMonsterAnis.clear();
            lockCurBlock();
        }
        fillBlock();
        // The view follows the hero only in an open block, so it would jump to his row at his first step.
        if (NBRole* hero = block.usCutIndex == 0 ? heroFighter() : nullptr)
            hero->setPosition(hero->getPosition());
        DynMaskRoleManager::getSingleton()->createMasks();
    }
    if (isOn(kHundredBattlesMaps)) callScript("HundredBattlesMsg_EnterFight");
    if (block.usCutIndex != 0 && isOn(kMapsThatCheckTheLink))
        callScript("GameCopyController_stopCheckNetError");
}

// Opens the next block without the server, and does nothing in the last one. The edges must be
// placed again after the number has gone up, since scrolling and cleaning up both go by them.
void NewBattleMessage::setMapBlock() {
    constexpr int kPlotBeforeLastBlock = 3;
    const MapLayer* map = getMapLayer();
    __stMapBlockInfo__& block = battle_.m_curBlockInfo;
    if (!map || block.isLast()) return;

    ++block.usCutIndex;
    block.placeEdges(widthsOf(*map));
    if (block.isLast()) {
        LuaReCall::getSingleton()->setnID(kPlotBeforeLastBlock);
        // A result of 0 means that the script shows no dialogue, so the boss battle is begun here
        // and doesn't wait for one.
        if (callScript("PlotDailog_showPlotDailog") == 0) beginBossBattle(true);
    }

    // With PreloadAllMonster the later blocks were loaded ahead, and clearing here would throw
    // that work away.
    if (!PreloadAllMonster) m_pMonsterAnis.clear();
    lockCurBlock();
    // The masks of the old block have to go before fillBlock(), because createFighter() adds the
    // new block's mask fighters.
    DynMaskRoleManager::getSingleton()->killAllMaskRole();
    fillBlock();
    SceneEffectManager::getSingleton()->createMapCut(block.usCutIndex);
    DynMaskRoleManager::getSingleton()->createMasks();
    if (isOn(kMapsThatCheckTheLink)) callScript("GameCopyController_stopCheckNetError");
}

void NewBattleMessage::fillBlock() {
    constexpr float kWalkReportSeconds = 0.5F;
    // Cleared before the fighters are created, so that the first boss of this block takes the
    // place and not one from the block before.
    battle_.boss.m_idFirstBoss = 0;
    createFighters();
    restartTimer({this, &NewBattleMessage::walkScheduler}, kWalkReportSeconds);
    battle_.m_bLockSkill = false;
}

// Shows "GO" and holds the fighters while the view scrolls into the block.
void NewBattleMessage::lockCurBlock() {
    // The state stays like this until checkMapCenter() finds that the view has arrived.
    battle_.m_curBlockInfo.nState = __stMapBlockInfo__::Scrolling;
    if (NBManager* manager = battleManager()) manager->showGoAnimation();
    restartTimer({this, &NewBattleMessage::checkMapCenter}, kTickSeconds);
}

// Runs with each tick while the view scrolls. All that follows the scrolling, including the end of
// the timer, waits until scrollInto() returns false.
void NewBattleMessage::checkMapCenter(float) {
    constexpr float kAiDelaySeconds = 0.07F;
    constexpr float kScriptCellWidth = 40;  // what scripts expect, whatever the map's cells are

    if (!isOn(kTownMaps)) {
        if (MapLayer* map = getMapLayer()) {
            if (scrollInto(*map, battle_.m_curBlockInfo)) return;
            // The hero's pixels are turned back into cells of 40, so x = 800 is stored as 20.
            m_ptHeroDeathPos.x = RolePosition() / kScriptCellWidth;
            restartTimer({this, &NewBattleMessage::aiDelayTime}, kAiDelaySeconds);
        }
        battle_.m_curBlockInfo.nState = __stMapBlockInfo__::Open;
    }
    // Done on arrival and not when the block opens, so that the old monsters don't vanish while
    // they can still be seen.
    clearMonsterElement();
    VLAnimationFactory::getSingleton()->updateToClearMemory(VLAnimationFactory::kAllUnused);
    stopTimer({this, &NewBattleMessage::checkMapCenter});
}

void NewBattleMessage::clearMonsterElement() {
    const int block = battle_.m_curBlockInfo.usCutIndex;
    // Cleaning starts with block 2, which removes the monsters of block 1; block 3 removes those
    // of block 2. When block 1 opens, the monsters of block 0 are left alone.
    if (block < 2) return;
    for (const Record& record : battle_.roster)
        if (NBRole* role = fighterById(record.idRole);
            role && record.isMonster() && record.ucCutIndex == block - 1)
            role->removeSelf();
}

void NewBattleMessage::clearPlayerElement() {
    // The same lower bound as for monsters, but players and pets are picked by their id range,
    // whatever block they came with.
    if (battle_.m_curBlockInfo.usCutIndex < 2) return;
    for (const Record& record : battle_.roster)
        if (NBRole* role = fighterById(record.idRole); role && kPlayerOrPetIds.contains(record.idRole))
            role->removeSelf();
}

void NewBattleMessage::startDelayTime() {
    restartTimer({this, &NewBattleMessage::aiDelayTime}, kTickSeconds);
}

void NewBattleMessage::aiDelayTime(float) {
    // The timer repeats, so it is stopped first to make this a single call.
    stopTimer({this, &NewBattleMessage::aiDelayTime});
    // A raised m_bWaitStart uses up this one release and is lowered by it. The fighters then stay
    // held until setStarBattle(true) or a later call of this method.
    if (std::exchange(preparations_.m_bWaitStart, false)) return;
    if (NBManager* manager = battleManager()) manager->setGoStatus(false);
}

// false makes the next aiDelayTime() pass without effect; true withdraws that and lets the
// fighters go at once.
void NewBattleMessage::setStarBattle(bool started) {
    preparations_.m_bWaitStart = !started;
    if (NBManager* manager = battleManager(); manager && started) manager->setGoStatus(false);
}
