#pragma once

#include "Protocol/Fields.h"

// The replies that fill the assistant window. All but the campaigns are sub-commands of _MSG_USERINFO.

enum class TribeCommand : std::uint16_t {
    Campaigns = 30,     // out: nothing; in: CampaignList
    JoinCampaign = 35,  // out: the campaign's 16-bit id
};

constexpr MessageId messageOf(TribeCommand) {
    return _MSG_TRIBE;
}

struct st_Daily_Task_Info {
    static constexpr int kFinished = 2;

    std::uint16_t id = 0;
    VLEngine::VLString name{};
    VLEngine::VLString description{};  // marked up
    std::uint16_t unused = 0;
    std::uint8_t state = 0;
    VLEngine::VLString caption{};

    static void fields(auto& r, const auto& field) {
        field(r.id, r.name, r.description, r.unused, r.state, r.caption);
    }
};

// The mode stands between the count and the tasks.
struct DailyTaskHeader {
    enum Mode : std::uint8_t { kAdd = 1, kUpdate = 2 };

    std::uint16_t count = 0;
    std::uint8_t mode = kAdd;

    static void fields(auto& r, const auto& field) { field(r.count, r.mode); }
};

// The layout's captions say what the figures mean.
struct DailyFigures {
    std::uint16_t first = 0;
    std::array<std::uint32_t, 3> amounts{};
    std::uint16_t total = 0;
    std::uint16_t done = 0;
    std::uint32_t last = 0;

    static void fields(auto& r, const auto& field) { field(r.first, r.amounts, r.total, r.done, r.last); }
};

struct DailyAward {
    static constexpr int kTaken = 2;

    std::uint8_t state = 0;
    VLEngine::VLString text{};

    static void fields(auto& r, const auto& field) { field(r.state, r.text); }
};

struct st_Sociaty_Campaign_Single {
    std::uint16_t id = 0;
    VLEngine::VLString name{};
    std::int32_t icon = 0;
    VLEngine::VLString description{};  // marked up
    std::uint8_t isOpen = 0;
    std::uint8_t canJoin = 0;
    VLEngine::VLString caption{};

    static void fields(auto& r, const auto& field) {
        field(r.id, r.name, r.icon, r.description, r.isOpen, r.canJoin, r.caption);
    }
};

struct CampaignList {
    std::vector<st_Sociaty_Campaign_Single> campaigns;

    static void fields(auto& r, const auto& field) { field(counted<std::uint8_t>(r.campaigns)); }
};

struct st_World_Activity_Single {
    enum Kind : std::uint8_t { kJoinable = 1, kNotOpen, kSubstituteOff, kSubstituteOn };

    std::uint16_t id = 0;
    VLEngine::VLString name{};
    VLEngine::VLString description{};
    std::uint8_t kind = 0;
    VLEngine::VLString caption{};
    std::uint32_t icon = 0;

    static void fields(auto& r, const auto& field) {
        field(r.id, r.name, r.description, r.kind, r.caption, r.icon);
    }
};

struct WorldActivityList {
    std::vector<st_World_Activity_Single> activities;

    static void fields(auto& r, const auto& field) { field(counted<std::uint8_t>(r.activities)); }
};

// In both directions: the client asks, and the server confirms a change of the check box.
struct WorldActivityChoice {
    enum Action : std::uint8_t { kSubstituteOff, kSubstituteOn, kJoin };

    std::uint16_t id = 0;
    std::uint8_t action = 0;

    static void fields(auto& r, const auto& field) { field(r.id, r.action); }
};
