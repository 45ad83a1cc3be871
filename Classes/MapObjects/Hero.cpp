#include "MapObjects/Hero.h"

#include "Core/Upcalls.h"

const __SRV_USER_INFO__* heroInfo() {
    return Hero::getSingleton()->getHeroInfo();
}
