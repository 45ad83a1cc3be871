#pragma once

#include "vlengine/VLString.h"

namespace VLEngine {

// Plays a file from "common/Audio/" once. Nothing happens when there is none.
void playWidgetSound(const VLString& fileName);

}  // namespace VLEngine
