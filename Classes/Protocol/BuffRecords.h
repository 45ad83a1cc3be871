#pragma once

#include <cstdint>

// The state of one buff, as the two clients of a duel report it to each other.
struct stBuffTime {
    std::uint32_t roleId = 0;
    std::uint32_t effectKey = 0;
    std::uint32_t triggerId = 0;
    std::uint32_t buffType = 0;
    std::uint32_t leftTime = 0;  // milliseconds; 0 when the buff has ended

    static void fields(auto& r, const auto& field) {
        field(r.roleId, r.effectKey, r.triggerId, r.buffType, r.leftTime);
    }
};
