#pragma once

#include "engine/Object.h"
#include "engine/Singleton.h"

#include <cstdint>
#include <vector>

class NBRole;

// Some fighters, such as gates, block the map's cells around them. They wait here until their block opens.
class DynMaskRoleManager : public engine::Object, public engine::Singleton<DynMaskRoleManager> {
public:
    // Lists the role when its fighter type has a mask.
    void tryAddMaskRole(const NBRole* role);
    bool isDynMaskRole(std::uint32_t id) const;
    // Switches on the masks of the listed roles and empties the list.
    void createMasks();
    void killAllMaskRole();
    void clearDatas() { ids_.clear(); }

private:
    std::vector<std::uint32_t> ids_;
};
