#include "VLAnimationHelp.h"

#include "DesignUnits.h"
#include "vlengine/VLPath.h"

namespace VLEngine {

const char* VLAnimationHelp::getRealUIResourcePath(const char* path) {
    if (!path) return nullptr;
    const VLString folder = currentDeviceType() == 0 ? "common/UIResource_HD/" : "common/UIResource/";
    const VLString* found = VLPath::getResourceFile(nullptr, (folder + path).c_str());
    if (!found) found = VLPath::getResourceFile(nullptr, path);
    return found ? found->c_str() : nullptr;
}

}  // namespace VLEngine
