/*
 * Collects the ids of fighters with a mask and switches all the masks on together later.
 */
#include "Battle/Fighters/DynMaskRoleManager.h"

#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "Data/NewTableParser.h"

#include <algorithm>
#include <utility>

void DynMaskRoleManager::tryAddMaskRole(const NBRole* role) {
    if (role && NewTableParser::getSingleton()->getSceneDynMask(role->getInfo().idType))
        ids_.push_back(role->getID());
}

bool DynMaskRoleManager::isDynMaskRole(std::uint32_t id) const {
    return std::ranges::find(ids_, id) != ids_.end();
}

void DynMaskRoleManager::createMasks() {
    // The list is emptied first, so a role listed during the loop waits for the next call.
    for (const std::uint32_t id : std::exchange(ids_, {}))
        if (NBRole* role = fighterById(id)) role->addDynMask();
}

void DynMaskRoleManager::killAllMaskRole() {
    // Goes by boss type and not by the list, so it also reaches fighters whose masks are already
    // on.
    for (const engine::Ref<NBRole>& role : battleRoles())
        if (role->getInfo().ucBossType == kSceneMaskFighter) role->removeSelfWithAni();
}
