#pragma once

#include "engine/Singleton.h"

// What the game server says about the current map.
class GameCommonMsgRecive : public engine::Object, public engine::Singleton<GameCommonMsgRecive> {
public:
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
