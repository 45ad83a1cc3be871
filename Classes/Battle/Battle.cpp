/*
 * Gives the rest of the game and its scripts free functions for reaching and steering the current
 * battle. Lookups start at the map layer on each call and keep no pointer, so they follow a change
 * of map and give null or a neutral value when there is no map. The functions that start or clear
 * a battle pass the call on to the singletons that hold its buffs, talents and messages.
 */
#include "Battle/Battle.h"

#include "Battle/Control/NBManager.h"
#include "Battle/Damage/Buffs/BeautySkillManager.h"
#include "Battle/Damage/Buffs/BuffManager.h"
#include "Battle/Damage/Buffs/BuffMessageManager.h"
#include "Battle/Damage/Buffs/BuffTriggerManager.h"
#include "Battle/Damage/Reinforcements.h"
#include "Battle/Damage/Talents/TalentManager.h"
#include "Battle/Fighters/DynMaskRoleManager.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "Scenes/SceneEffectManager.h"
#include "engine/Director.h"

NBManager* battleManager() {
    MapLayer* map = getMapLayer();
    return map ? map->getNewBattleManager() : nullptr;
}

BattleHeroFace* battleHud() {
    NBManager* manager = battleManager();
    return manager ? manager->hud() : nullptr;
}

NBRole* heroFighter() {
    return fighterById(heroId());
}

// Asks the map directly, so fighters can be found even when the map has no battle manager.
NBRole* fighterById(unsigned id) {
    const MapLayer* map = getMapLayer();
    return map ? map->getFighterById(id) : nullptr;
}

bool isFightRunning() {
    const NBManager* manager = battleManager();
    // A go status of true means that the fighters are held, hence the negation.
    return manager && !manager->IsGoStatus();
}

unsigned heroId() {
    return Hero::getSingleton()->getID();
}

unsigned currentMapId() {
    return GameCommonMsgRecive::getSingleton()->getMapID();
}

std::uint16_t scaledForWire(float mapPoints) {
    // The scale is applied before the conversion to the 16-bit value: at a factor of 2, a
    // coordinate of 100 is passed on as 200.
    return toWirePixels(mapPoints * engine::director()->contentScaleFactor());
}

std::vector<engine::Ref<NBRole>> battleRoles() {
    const MapLayer* map = getMapLayer();
    if (!map) return {};
    const engine::Array& listed = *map->getArrayOfNBRole();
    std::vector<engine::Ref<NBRole>> roles;
    roles.reserve(listed.count());
    // Each entry holds a reference, so a fighter who is removed from the map while a caller loops
    // stays alive until the list goes. The cast relies on the map's array holding nothing but
    // NBRole objects.
    for (engine::Object* role : listed) roles.emplace_back(static_cast<NBRole*>(role));
    return roles;
}

void startBuffAndTalentTimers() {
    BeautySkillManager::getSingleton()->startRunSkillCheck();
    BuffManager::getSingleton()->startBuffCheck();
    BuffTriggerManager::getSingleton()->startTriggerCheck();
    BuffMessageManager::getSingleton()->startSendMessageCheck();
    TalentManager::getSingleton()->startTalentCheck();
}

// These singletons outlive a single map, so a new one that keeps battle data needs its clearing
// here, or its data carries over into the next battle.
void clearBattle() {
    NewBattleMessage::getSingleton()->clearFighterInfos();
    TalentManager::getSingleton()->clearDatas();
    Reinforcements::getSingleton()->ClearDatas();
    BuffManager::getSingleton()->clearDatas();
    BeautySkillManager::getSingleton()->clearDatas();
    BuffTriggerManager::getSingleton()->clearDatas();
    SceneEffectManager::getSingleton()->clearDatas();
    BuffMessageManager::getSingleton()->clearDatas();
    DynMaskRoleManager::getSingleton()->clearDatas();
}

void beginBattle(int skipCountDown) {
    if (NBManager* manager = battleManager()) {
        // With 0 the count-down is created and the go status is left alone here; with 1 the
        // fighters are released at once.
        if (skipCountDown < 1)
            manager->creatCountDownNode();
        else
            manager->setGoStatus(false);
    }
    // Runs in both cases and even without a manager, so buffs and talents already tick during a
    // count-down.
    startBuffAndTalentTimers();
}

void beginBossBattle(bool started) {
    NewBattleMessage::getSingleton()->setStarBattle(started);
}

void RolerunSkill() {
    // By profession, which counts from 1.
    constexpr unsigned kShowSkills[] = {101'011'001, 104'012'001, 102'013'001, 103'014'001, 105'006'001};
    // Profession 1 gives index 0 and the first skill. A profession of 0 gives -1 and one of 6
    // gives 5, and both fall outside the range checked below, so nothing is cast. The table must
    // keep the order of the professions.
    const int index = Hero::getSingleton()->getProfessionID() - 1;
    NBRole* hero = heroFighter();
    if (hero && index >= 0 && index < std::ssize(kShowSkills)) hero->runSkill(kShowSkills[index], false);
}

float RolePosition() {
    const NBRole* hero = heroFighter();
    return hero ? hero->getPosition().x : 0;
}
