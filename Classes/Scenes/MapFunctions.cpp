/*
 * Answers questions about the current map for callers that hold no MapLayer. The lookups go
 * through getMapLayer(), which asks GameCommonMsgRecive anew, so no pointer to the map is kept
 * here. Without a map they give null or false. BattleFailure() builds on them to choose its advice
 * after a defeat.
 */
#include "Scenes/MapFunctions.h"

#include "Battle/Control/NBManager.h"
#include "Core/FormatText.h"
#include "Core/Upcalls.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "MapObjects/Hero.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapLayer.h"
#include "UI/Messages.h"

#include <cstdlib>

namespace {

// Each advice is about a feature; Hero::onBattleFailure() opens its window. The advice after the last one is
// for players who have reached none of them.
constexpr int kAdvisedFeatures[] = {28, 4, 17, 32, 47, 28, 11, 66};
// Advice n has the text str62 followed by 17 + n: the first is str6218, and the one for players
// without any of the features is str6226. A new entry above moves that last number, so the texts
// have to move with it.
constexpr int kFirstAdviceText = 18;

// Picks one of the pieces of advice whose feature is unlocked. They are numbered from 1.
int pickAdvice() {
    std::vector<int> possible;
    int advice = 1;
    for (const int feature : kAdvisedFeatures) {
        if (isUnLock(feature)) possible.push_back(advice);
        ++advice;
    }
    // Feature 28 stands in the list twice, as advice 1 and 6, which doubles its chance once it is
    // unlocked. If nothing is unlocked, the counter is already at 9, one past the list.
    return possible.empty() ? advice : possible[static_cast<std::size_t>(std::rand()) % possible.size()];
}

}  // namespace

MapLayer* getMapLayer() {
    return GameCommonMsgRecive::getSingleton()->getMapLayer();
}

MainInterface* mainInterface() {
    const MapLayer* map = getMapLayer();
    return map ? map->getMainInterface() : nullptr;
}

engine::Point pointOfCell(int column, int row) {
    const engine::Size cell = getCellSize();
    return {static_cast<float>(column) * cell.width, static_cast<float>(row) * cell.height};
}

bool isUnLock(int feature) {
    const MapLayer* map = getMapLayer();
    return map && map->isUnlock(static_cast<unsigned>(feature));
}

bool isParterFighter(unsigned role) {
    const MapLayer* map = getMapLayer();
    return map && map->isInForMation(role);
}

VLEngine::VLNode* battleNode() {
    const MapLayer* map = getMapLayer();
    return map ? map->getNewBattleManager() : nullptr;
}

void BattleFailure() {
    const GameCommonMsgRecive& receiver = *GameCommonMsgRecive::getSingleton();
    Hero* hero = Hero::getSingleton();
    // On these maps a defeat brings no advice, and the hero's state goes back to 0.
    if (receiver.getIsPvpMap() || receiver.getIsPvpTribeWarMap() || receiver.getIsKfYanWuMap() ||
        receiver.getIsPeakPvpMap() || isOn(templates(MAPNEWTYPEID_NO_DEFEAT_HINT)))
        return hero->setBattleFailure(0);
    if (!getMapLayer() || hero->getBattleFailure() != 1) return;

    const int advice = pickAdvice();
    hero->setBattleFailure(advice);
    const VLEngine::VLString key = formatText("str62%d", kFirstAdviceText + advice - 1);
    showConfirmationWindow(languageText(key.c_str()), WIN_YES_NO, {hero, &Hero::onBattleFailure});
}
