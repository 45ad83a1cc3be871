// What is installed on this device.
#include "Core/DeviceFiles.h"
#include "Core/Sound.h"
#include "UI/Build.h"
#include "Update/UpdateProcessor.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLOutputStream.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace {

constexpr const char* kInstalledMarker = "installed1966";

}  // namespace

// Returns 0 when version.ini can't be read, yet resourceVersion_ keeps its last known value: with
// 12 stored before, the caller gets 0 while getCurResourceVer() still gives 12.
int UpdateProcessor::getLocalVer() {
    playerLevel_ = readPlayerLevel();
    // Where the level file can't be written, the level of the last package still counts.
    resourceLevel_ = std::max(resourceLevel_, readResourceLevel());
    const auto version = readVersion(uiImagePath("version.ini"), "resVer");
    resourceVersion_ = version.value_or(resourceVersion_);
    return version.value_or(0);
}

int UpdateProcessor::getClientLuaVer() {
    const VLString* path = VLPath::getResourceFile(nullptr, "common/lua/version_lua.ini");
    return path ? readVersion(path->c_str(), "luaVer").value_or(0) : 0;
}

// Called once unpacking has ended, so one that was broken off leaves no marker and
// isFirstTimeInstall() stays true. Only the file's existence counts, not its content.
void UpdateProcessor::setFirstTimeInstallCompleted() {
    VLOutputStream file;
    file.writeString("1");
    file.saveToFile(writablePath(kInstalledMarker).c_str());
}

bool UpdateProcessor::isFirstTimeInstall() {
    return !VLFile::isFileExists(writablePath(kInstalledMarker).c_str());
}

void UpdateProcessor::readSoundIsOpenSet() {
    const VLString path = writablePath(kPlayerSettingsFile);
    if (!VLFile::isFileExists(path.c_str())) {
        setBackGroundMusicEnable(true);
        setEffectMusicEnable(true);
        return;
    }
    VLInputStream settings(path.c_str());
    if (settings.getSize() == 0) return;
    // The flags must be read in the order in which they are stored, and only the value 1 counts as
    // set. Bytes 0, 1, 0 leave music alone and turn effects off; a leading 1 turns both off.
    const bool silent = settings.readByte() == 1;
    const bool music = settings.readByte() == 1;
    const bool effects = settings.readByte() == 1;
    if (silent || !music) setBackGroundMusicEnable(false);
    if (silent || !effects) setEffectMusicEnable(false);
}
