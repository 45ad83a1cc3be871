#pragma once

#include "Protocol/Fields.h"

// What a match of three against three has changed. Scripts hand it over from a message of their own.
struct MatchResult {
    static constexpr std::uint8_t kWon = 1;

    std::uint8_t result = 0;
    std::int32_t oldRank = 0;  // 0: none yet
    std::int32_t rank = 0;
    std::int32_t score = 0;
    std::int32_t scoreChange = 0;
    std::int32_t unused = 0;
    std::int32_t gain = 0;

    static void fields(auto& r, const auto& field) {
        field(r.result, r.oldRank, r.rank, r.score, r.scoreChange, r.unused, r.gain);
    }
};

// The reply to CallBossCommand::Ranking, best first.
struct CallBossRanking {
    static constexpr std::size_t kMaxEntries = 11;

    struct Entry {
        VLEngine::VLString name{};
        std::uint32_t damage = 0;

        static void fields(auto& r, const auto& field) { field(r.name, r.damage); }
    };

    std::vector<Entry> entries{};

    static void fields(auto& r, const auto& field) { field(counted<std::uint8_t>(r.entries, kMaxEntries)); }
};

// The reply to CopyCommand::PassReward, behind its own 16-bit sub-command.
struct st_AwardList {
    static constexpr std::uint16_t kCommand = 1;

    struct Award {
        VLEngine::VLString strName{};
        std::uint32_t idIcon = 0;

        static void fields(auto& r, const auto& field) { field(r.strName, r.idIcon); }
    };

    std::int32_t nValue = 0;  // not shown
    std::vector<Award> stAward{};

    static void fields(auto& r, const auto& field) { field(r.nValue, counted<std::uint8_t>(r.stAward)); }
};
