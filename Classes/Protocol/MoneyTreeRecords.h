#pragma once

#include "Protocol/Fields.h"

// The sub-commands of _MSG_MONEYTREE. "0" stands for a byte that is always 0. Replies 17 to 25 go to scripts.
enum class MoneyTreeCommand : std::uint16_t {
    OpenField = 3,     // out: 0
    UpgradeField = 4,  // out: 0
    ResetField = 5,    // out: 0, the field
    Seed = 6,          // out: 0, the field, the kind of seed, 1 for full quality; in: __SeedInfo__
    BatchSeed = 7,     // in: __BatchSeedInfo__
    Sow = 8,           // out: 0, the partner, the field, the kind of seed
    Harvest = 9,       // out: the field as a byte; in: FieldList, after any change of fields
    BuySeed = 10,      // out: 0
    Open = 11,         // out: nothing; in: FieldList
    AskSeed = 13,      // out: the field and the kind of seed as bytes
    AskBatch = 14,     // out: the kind of seed as a byte
    SowAll = 15,       // out: 0, the partner, the kind of seed
    Close = 16,        // out: nothing
};

constexpr MessageId messageOf(MoneyTreeCommand) {
    return _MSG_MONEYTREE;
}

enum class FieldState : std::uint8_t { Empty, Ripe, Cooling, Hidden, Closed };

struct __FieldInfo__ {
    std::uint8_t index = 0;  // 1 to 8
    std::uint8_t level = 0;
    FieldState state = FieldState::Empty;
    std::uint8_t goldFlag = 0;  // 1: the fruit falls as a coin and is harvested without a tap
    std::uint8_t quality = 0;   // 1 to 5
    VLEngine::VLString text{};
    std::uint32_t seconds = 0;

    static void fields(auto& r, const auto& field) {
        field(r.index, r.level, r.state, r.goldFlag, r.quality);
        if (r.state == FieldState::Ripe || r.state == FieldState::Closed) field(r.text);
        if (r.state == FieldState::Cooling) field(r.seconds);
    }
};

struct FieldList {
    std::uint16_t seedCount = 0;
    std::uint32_t seconds = 0;  // of the window's count-down
    std::vector<__FieldInfo__> plots{};

    static void fields(auto& r, const auto& field) {
        field(r.seedCount, r.seconds, counted<std::uint8_t>(r.plots));
    }
};

struct __SeedInfo__ {
    std::uint8_t kind = 0;  // 1 or 2
    std::uint8_t quality = 0;
    std::uint32_t value = 0;

    static void fields(auto& r, const auto& field) { field(r.kind, r.quality, r.value); }
};

struct __BatchSeedInfo__ {
    std::uint8_t kind = 0;
    std::uint8_t quality = 0;
    std::uint8_t count = 0;
    std::uint32_t value = 0;
    std::uint32_t secondValue = 0;

    static void fields(auto& r, const auto& field) {
        field(r.kind, r.quality, r.count, r.value, r.secondValue);
    }
};
