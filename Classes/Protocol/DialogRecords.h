#pragma once

#include "Protocol/Fields.h"

struct NpcDialogOption {
    enum Kind : std::uint8_t { kShown = 2, kHidden = 3 };

    std::uint8_t kind = kShown;
    std::uint8_t answer = 0;  // 0 closes the dialogue without a message
    VLEngine::VLString text{};
    std::uint32_t value = 0;  // not 0: the beginner guide may point at the option
    std::uint16_t unused = 0;

    static void fields(auto& r, const auto& field) { field(r.kind, r.answer, r.text, r.value, r.unused); }
};

// The body of _MSG_TASKDIALOG from the server.
struct NpcDialogMessage {
    enum Action : std::uint8_t { kClose = 6, kOpen = 100 };
    static constexpr std::size_t kMaxOptions = 8;

    std::uint8_t action = kOpen;
    std::uint32_t npcId = 0;
    std::int32_t lookFace = 0;
    VLEngine::VLString title{};
    VLEngine::VLString text{};
    std::array<std::uint16_t, 2> unused{};
    std::vector<NpcDialogOption> options{};

    static void fields(auto& r, const auto& field) {
        field(r.action, r.npcId, r.lookFace, r.title, r.text, r.unused,
              counted<std::uint8_t>(r.options, kMaxOptions));
    }
};

// The body of _MSG_TASKDIALOG to the server.
struct NpcDialogAnswer {
    std::array<std::uint8_t, 10> unused{};
    std::uint8_t answer = 0;
    std::uint8_t action = 101;
    VLEngine::VLString text{};

    static void fields(auto& r, const auto& field) { field(r.unused, r.answer, r.action, r.text); }
};
