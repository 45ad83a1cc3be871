#pragma once

#include "Protocol/Fields.h"

#include <cstdint>
#include <vector>

// The first field of _MSG_MAPDATA. Clients ignore all its other values.
enum class MapDataCommand : std::uint8_t { UiPackage = 45 };

constexpr MessageId messageOf(MapDataCommand) {
    return _MSG_MAPDATA;
}

// MapDataCommand::UiPackage. The files of a window, which opens once they are stored.
struct UiPackage {
    std::int32_t window = 0;
    std::int16_t unused = 0;
    std::vector<std::uint8_t> archive{};  // a zip file

    static void fields(auto& r, const auto& field) {
        field(r.window, r.unused, counted<std::uint32_t>(r.archive));
    }
};
