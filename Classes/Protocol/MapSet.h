#pragma once

#include "Protocol/MapKinds.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <span>

// A list of maps, by bits of their kind and by template ids. Name it after what it decides, and ask isOn():
//
//     constexpr MapSet kArenaMaps = kinds(MAPTYPE_ARENA | MAPTYPE_YANWUFIELD_MAP) |
//     templates(MAPNEWTYPEID_LOOT);
class MapSet {
public:
    constexpr bool contains(std::uint32_t kind, std::uint32_t templateId) const {
        return (kind & kinds_) != 0 ||
               std::any_of(templates_.begin(), templates_.begin() + templateCount_,
                           [&](const IdRange& range) { return range.contains(templateId); });
    }

    friend consteval MapSet operator|(MapSet a, const MapSet& b) {
        a.kinds_ |= b.kinds_;
        for (std::size_t i = 0; i < b.templateCount_; ++i) a.templates_[a.templateCount_++] = b.templates_[i];
        return a;
    }
    friend consteval MapSet kinds(std::uint32_t bits);
    friend consteval MapSet templates(std::span<const IdRange> ranges);

private:
    // Sets are put together by the compiler, which refuses one with more ranges.
    static constexpr std::size_t kMaxTemplateRanges = 16;

    std::uint32_t kinds_ = 0;
    std::array<IdRange, kMaxTemplateRanges> templates_{};
    std::size_t templateCount_ = 0;
};

consteval MapSet kinds(std::uint32_t bits) {
    MapSet set;
    set.kinds_ = bits;
    return set;
}

consteval MapSet templates(std::span<const IdRange> ranges) {
    MapSet set;
    for (const IdRange& range : ranges) set.templates_[set.templateCount_++] = range;
    return set;
}
consteval MapSet templates(IdRange range) {
    return templates(std::span(&range, 1));
}
consteval MapSet templates(std::uint32_t id) {
    return templates(IdRange{id, id});
}

constexpr MapSet kTownMaps = kinds(MAPTYPE_BATTLE_DISABLE);
