#pragma once

#include "Protocol/Fields.h"

#include <cstdint>
#include <vector>

// The messages of the update server.

// _MSG_UPDATE, out.
struct UpdateRequest {
    std::uint8_t kind = 3;
    VLEngine::VLString appName;
    std::int32_t resourceVersion = 0;
    std::int32_t clientVersion = 0;
    VLEngine::VLString lastReport;  // how far the previous start got
    VLEngine::VLString deviceId;

    static void fields(auto& r, const auto& field) {
        field(r.kind, r.appName, r.resourceVersion, r.clientVersion, r.lastReport, r.deviceId);
    }
};

// The first field of _MSG_UPDATE, in.
enum class UpdateReply : std::uint8_t { NewClient, Resources };

constexpr MessageId messageOf(UpdateReply) {
    return _MSG_UPDATE;
}

// UpdateReply::NewClient.
struct ClientOffer {
    VLEngine::VLString address;
    std::int32_t unused = 0;
    bool isForced = false;

    static void fields(auto& r, const auto& field) { field(r.address, r.unused, r.isForced); }
};

// UpdateReply::Resources.
struct __MSG_UpdateInfo {
    VLEngine::VLString baseAddress;
    std::int32_t resourceVersion = 0;
    bool isMandatory = false;
    VLEngine::VLString notes;
    std::vector<VLEngine::VLString> packages;
    VLEngine::VLString accountAddress;  // host and port, joined by "_"
    VLEngine::VLString installerPackage;
    std::int32_t totalKB = 0;

    static void fields(auto& r, const auto& field) {
        field(r.baseAddress, r.resourceVersion, r.isMandatory, r.notes, counted<std::uint8_t>(r.packages),
              r.accountAddress, r.installerPackage, r.totalKB);
    }
    bool operator==(const __MSG_UpdateInfo&) const = default;
};

// The first field of _MSG_VERSION_NOTES. A notice is one text; notes are a VersionNotes.
enum class NotesKind : std::uint8_t { Notice = 1, OtherNotice = 2, Notes = 4, OtherNotes = 5 };

constexpr MessageId messageOf(NotesKind) {
    return _MSG_VERSION_NOTES;
}

struct VersionNotes {
    std::uint8_t unused = 0;
    std::vector<VLEngine::VLString> lines;

    static void fields(auto& r, const auto& field) { field(r.unused, counted<std::uint8_t>(r.lines)); }
};
