/*
 * Finds a sound by its bare name in the shared audio folder and plays it as an effect.
 */
#include "WidgetSound.h"

#include "engine/Audio.h"
#include "vlengine/VLPath.h"

namespace VLEngine {

void playWidgetSound(const VLString& fileName) {
    if (fileName.isEmpty()) return;
    const VLString* path = VLPath::getResourceFile(nullptr, ("common/Audio/" + fileName).c_str());
    if (path) engine::Audio::audio().playEffect(path->c_str());
}

}  // namespace VLEngine
