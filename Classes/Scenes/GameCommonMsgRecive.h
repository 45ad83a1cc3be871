#pragma once

#include "Protocol/MapSet.h"
#include "engine/NotBuilt.h"
#include "engine/Singleton.h"

class MapLayer;

// What the game server says about the current map.
class GameCommonMsgRecive : public engine::Object, public engine::Singleton<GameCommonMsgRecive> {
public:
    // Whether the current map has a bit of this kind; when exact, whether it is the map with this number.
    bool isKindOfMap(unsigned kind, bool exact = false) const {
        return NOT_BUILT("the kind of the current map");
    }
    bool isOn(const MapSet& maps) const { return NOT_BUILT("the kind of the current map"); }
    // Null before the first map.
    MapLayer* getMapLayer() const { return NOT_BUILT("the map layer"); }

    // What the map makes of companions' damage, in thousandths.
    void setBeautyDamage(int rate, int scale) {
        beautyDamageRate_ = rate;
        beautyDamageScale_ = scale;
    }
    int getBeautyDamageRate() const { return beautyDamageRate_; }
    int getBeautyDamageScale() const { return beautyDamageScale_; }

private:
    int beautyDamageRate_ = 0;
    int beautyDamageScale_ = 0;
};
