#include "Scenes/GameCommonMsgRecive.h"

#include "Core/Upcalls.h"

bool isOn(const MapSet& maps) {
    return GameCommonMsgRecive::getSingleton()->isOn(maps);
}

int mapBeautyDamageRate() {
    return GameCommonMsgRecive::getSingleton()->getBeautyDamageRate();
}

int mapBeautyDamageScale() {
    return GameCommonMsgRecive::getSingleton()->getBeautyDamageScale();
}
