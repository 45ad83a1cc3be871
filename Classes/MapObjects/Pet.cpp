/*
 * Gives a pet its look from the stored record, which must come first.
 */
#include "MapObjects/Pet.h"

bool Pet::init() {
    if (!info_ || !initWithLookfaceObject(static_cast<int>(info_->dwLookFace))) return false;
    look()->setRoleType(RoleTypePet);
    return true;
}
