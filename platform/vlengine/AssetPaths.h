#pragma once

#include <string_view>

namespace VLEngine {

class VLString;

// The same as VLPath::getResourceFile(), for images and sounds, which a battle asks for in every frame. A
// file that was found is not asked of the disk again. A missing one is, since it may still be downloaded.
const VLString* findAsset(std::string_view relativePath);
// For when the resources have changed.
void forgetAssetPaths();

}  // namespace VLEngine
