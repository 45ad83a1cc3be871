#pragma once

#include "MapObjects/Hero.h"

// The names by which scripts know the hero's records.
using SRV_USER_INFO = __SRV_USER_INFO__;
using MsgParterData = _Parter_Data;
using PartnerList = std::list<_Parter_Data>;

// A record that only scripts name; nothing hands them one.
struct stEffectType {
    int nEffectType = 0;
    int nParam = 0;
};

// Scripts pass the message as a plain object.
inline void processOnAutoFindRoad(Hero* hero, engine::Object* object) {
    if (auto* message = dynamic_cast<VLEngine::VLDataTransStream*>(object))
        hero->processOnAutoFindRoad(*message);
}
