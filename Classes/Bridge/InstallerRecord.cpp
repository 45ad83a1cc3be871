/*
 * Keeps two integers in a file, the client version and then the number of tries, and lets them
 * decide when the installer is deleted. The record is written before the shell is asked to
 * install, so a try counts even if the app ends during it.
 */
#include "Bridge/InstallerRecord.h"

#include "Bridge/ShellCall.h"
#include "Core/AppInfo.h"
#include "Core/DeviceFiles.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"

#include <optional>

using namespace VLEngine;

namespace {

constexpr int kMaxAttempts = 2;

struct Record {
    int clientVersion = kClientVersion;
    int attempts = 0;
};

VLString recordPath() {
    return writablePath("ver");
}

std::optional<Record> readRecord() {
    if (!VLFile::isFileExists(recordPath().c_str())) return std::nullopt;
    VLInputStream file(recordPath().c_str());
    const int version = file.readInt();
    return Record{version, file.readInt()};
}

}  // namespace

void delApk() {
    const auto record = readRecord();
    if (!record) return;
    // With a limit of 2, a count of 2 still keeps the installer and a count of 3 deletes it.
    if (record->clientVersion != kClientVersion || record->attempts > kMaxAttempts)
        callShell({kInstallerClass, "delApk", "jni:delApk", nullptr});
}

void upDateApk() {
    const auto record = readRecord();
    // A missing record or one of another client version starts the count again at 1.
    const bool isOurs = record && record->clientVersion == kClientVersion;
    VLOutputStream file;
    file.writeInt(kClientVersion);
    file.writeInt(isOurs ? record->attempts + 1 : 1);
    file.saveToFile(recordPath().c_str());
    callShell({kInstallerClass, "upDateApk", "jni:upDateApk", nullptr});
}
