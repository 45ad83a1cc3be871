/*
 * Subscribes the battle's single message object to the server commands it handles, and clears a
 * battle's state when it ends. clearFighterInfos() drops battle_ and talents_, while settings such
 * as the small-memory flag and the number size stay. m_bEnterBackground links
 * setIsEnterBackground(), which may pause the director, with beginPlayAnimation(), which resumes
 * it.
 */
#include "Battle/State/NewBattleMessage.h"

#include "Battle/Battle.h"
#include "Battle/Control/NBManager.h"
#include "Battle/Fighters/CArenaUserAi.h"
#include "Battle/Fighters/CMonsterAi.h"
#include "Battle/Fighters/NBRole.h"
#include "Core/ScriptCalls.h"
#include "Core/Upcalls.h"
#include "MapObjects/Hero.h"
#include "Protocol/MapSet.h"
#include "Protocol/SkillIds.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "vlengine/VLMessageCenter.h"

#include <fstream>

using namespace VLEngine;

NewBattleMessage::NewBattleMessage() {
    VLMessageCenter& center = *VLMessageCenter::getSingleton();
    center.registCommand(_MSG_PLAY_FIGHTER, {this, &NewBattleMessage::processMessageFighterInfo});
    center.registCommand(_MSG_INTERACT, {this, &NewBattleMessage::processMessageInteract});
    center.registCommand(_MSG_FIGHT_WALK, {this, &NewBattleMessage::processMessageFightWalk});
    center.registCommand(_MSG_CALENDARACTION, {this, &NewBattleMessage::processMessageCalendar});
    center.registCommand(_MSG_MONSTER_AI, {this, &NewBattleMessage::processMessageMonsterAi});
    center.registCommand(_MSG_ARENA_AI, {this, &NewBattleMessage::processMessageArenaAi});
    center.registCommand(_MSG_MONSTER_INFO, {this, &NewBattleMessage::processMessageMonsterTypeInfo});
    center.registCommand(_MSG_AUTO_FIGHT_AI, {this, &NewBattleMessage::processMessageHeroAi});
    center.registCommand(_MSG_EUD_GENERAL, {this, &NewBattleMessage::processMessageEudGenral});
    center.registCommand(_MSG_CALL_BOSS, {this, &NewBattleMessage::processMessageUserCallBoss});
    center.registCommand(_MSG_FILE_CHECK, {this, &NewBattleMessage::processMessageCheckMsg});
}

void NewBattleMessage::clearFighterInfos() {
    battle_ = {};
    talents_ = {};
    clearAnimations();
    // The pause window goes away with the controller, so nothing else would resume the game.
    beginPlayAnimation();

    NBRole::setIsTeamLeader(false);
    if (Hero::hasSingleton()) Hero::getSingleton()->setCanMove(true);
    CMonsterAi::getSingleton()->clearDatas();
    CArenaUserAi::getSingleton()->clearDatas();
    if (NBManager* manager = battleManager()) {
        manager->forgetSelf();
        manager->lockScreen();
    }
    // Bout delays and cool-downs run as actions, so unscheduleAll(this) alone would not reach
    // them.
    stopBoutDelays();
    stopCoolDowns();
    engine::director()->scheduler().unscheduleAll(this);
    callScript("CheckMonsterAddAi_clearData");
}

void NewBattleMessage::setIsEnterBackground(bool background) {
    // When the script returns 1, neither the flag nor the pause changes.
    if (callScript("Globalfunction_Change") == 1) return;
    m_bEnterBackground = background;

    NBManager* manager = battleManager();
    if (!background || isOn(kTownMaps) || !manager) return;
    manager->createEnterBackgroundWnd();
    engine::director()->pause();
}

void NewBattleMessage::beginPlayAnimation() {
    // The flag is cleared as it is read, so a second call does nothing, and clearFighterInfos()
    // can call this whether or not the game was paused.
    if (std::exchange(m_bEnterBackground, false)) engine::director()->resume();
}

void NewBattleMessage::checkIsSmallMemory(int megabytes) {
    std::ifstream file("/proc/meminfo");
    // A negative limit or an unreadable file leaves the flag as it was.
    if (megabytes < 0 || !file) return;

    // The second line reads "MemFree:  409600 kB".
    std::string line;
    std::getline(file, line);
    // If the first read already reached the end of the file, a failing second one leaves the first
    // line in place, and its number would be taken for the free memory.
    if (!std::getline(file, line)) line.clear();
    // Without a colon, find() gives npos and adding 1 wraps to 0, so substr() takes the whole line
    // instead of throwing. 409600 kB gives 400: a limit of 401 sets the flag, one of 400 clears
    // it.
    m_bSmallMemory = numberIn(line.substr(line.find(':') + 1)) / 1024 < megabytes;
}

bool NewBattleMessage::isBaseSkillAttack(unsigned skillId) {
    return !isBasicAttack(skillId);
}

std::int64_t NewBattleMessage::getMaxValue(const char* key) const {
    const auto& values = battle_.damage.m_mapMaxValue;
    const auto found = values.find(key ? key : "");
    return found == values.end() ? 0 : found->second;
}

int damageNumberSize() {
    return NewBattleMessage::getSingleton()->getNumScale();
}
