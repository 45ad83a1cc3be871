#include "Scenes/MapFunctions.h"

#include "Core/Upcalls.h"
#include "Scenes/GameCommonMsgRecive.h"
#include "Scenes/MapLayer.h"

MapLayer* getMapLayer() {
    return GameCommonMsgRecive::getSingleton()->getMapLayer();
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
