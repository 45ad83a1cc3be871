/*
 * Matches the rows of the effect table with the decorations already placed, by animation id and
 * then by position, so that a change of cut reuses what it can. The manager holds the decorations
 * only weakly, which is why pointers are tested before use. A repeating timer lets each decoration
 * try its sound until the data are cleared.
 */
#include "Scenes/SceneEffectManager.h"

#include "Data/NewTableParser.h"
#include "Scenes/DecorateRole.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "engine/Director.h"

void SceneEffectManager::createMapCut(unsigned cut) {
    const unsigned mapTemplate = GameCommonMsgRecive::getSingleton()->getMapTempleID();
    const auto* effects = NewTableParser::getSingleton()->getSceneDynEffect(mapTemplate, cut);
    MapLayer* map = getMapLayer();
    if (!effects || effects->empty() || !map) return clearRoleAndStopSound();

    std::map<unsigned, std::vector<const _stuSceneDynEffect_*>> groups;
    for (const _stuSceneDynEffect_& effect : *effects) groups[effect.animationId].push_back(&effect);

    for (const auto& [animationId, rows] : groups) {
        auto& roles = roles_[animationId];
        // Surplus decorations leave the map before resize drops the pointers to them. With 3 rows
        // and 5 roles, those at 3 and 4 go.
        for (std::size_t i = rows.size(); i < roles.size(); ++i) map->removeElement(roles[i].get());
        roles.resize(rows.size());
        for (std::size_t i = 0; i < rows.size(); ++i) {
            if (!roles[i]) {
                roles[i] = engine::make<DecorateRole>();
                map->addElement(roles[i].get());
            }
            roles[i]->reset(rows[i]);
        }
    }
    startPlaySoundCheck();
}

void SceneEffectManager::startPlaySoundCheck() {
    engine::Scheduler& scheduler = engine::director()->scheduler();
    // Every new cut comes through here, so the old timer is removed first. The interval is 500 /
    // 1000 = 0.5 seconds.
    scheduler.unscheduleAll(this);
    scheduler.schedule({this, &SceneEffectManager::onPlaySoundCheckTimer}, AUDIO_TICK_TIME / 1000.0F);
}

void SceneEffectManager::onPlaySoundCheckTimer(float seconds) {
    for (const auto& [animationId, roles] : roles_)
        for (const auto& role : roles)
            if (role) role->tryPlaySound();
}

void SceneEffectManager::clearRoleAndStopSound() {
    for (const auto& [animationId, roles] : roles_)
        for (const auto& role : roles)
            if (role) role->stopSound();
    clearDatas();
}

void SceneEffectManager::clearDatas() {
    engine::director()->scheduler().unscheduleAll(this);
    roles_.clear();
}
