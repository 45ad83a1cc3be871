#include "MapObjects/Pet.h"

bool Pet::initWithInfo(const __SRV_EUDEMON_INFO__& info) {
    updateWithServerInfo(info);
    setFlag(RoleTypePet);
    return init();
}

bool Pet::init() {
    if (!info_ || !initWithLookfaceObject(static_cast<int>(info_->dwLookFace))) return false;
    look()->setRoleType(RoleTypePet);
    return true;
}
