#include "Update/UpdateProcessor.h"

#include "Core/Sound.h"
#include "vlengine/VLFile.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLPath.h"

using namespace VLEngine;

namespace {

VLString writablePath(const char* name) {
    return VLPath::getWritableDirectory() + name;
}

}  // namespace

bool UpdateProcessor::isFirstTimeInstall() {
    return !VLFile::isFileExists(writablePath("installed1966").c_str());
}

void UpdateProcessor::readSoundIsOpenSet() {
    const VLString path = writablePath("SoundIsOpenSet");
    if (!VLFile::isFileExists(path.c_str())) {
        setBackGroundMusicEnable(true);
        setEffectMusicEnable(true);
        return;
    }
    VLInputStream settings(path.c_str());
    if (settings.getSize() == 0) return;
    const bool silent = settings.readByte() == 1;
    const bool music = settings.readByte() == 1;
    const bool effects = settings.readByte() == 1;
    if (silent || !music) setBackGroundMusicEnable(false);
    if (silent || !effects) setEffectMusicEnable(false);
}
