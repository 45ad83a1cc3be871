#pragma once

#include "engine/Singleton.h"
#include "vlengine/VLAnimation.h"

#include <map>
#include <memory>
#include <string>
#include <utility>

namespace VLEngine {

// Reads animation files and hands out animations; each call gives a new one, frames are shared.
class VLAnimationFactory : public engine::Object,
                           public engine::Singleton<VLAnimationFactory, engine::SingletonGroup::Library> {
public:
    // The configuration names the folder of the animation files.
    void setConfigFile(const char* fullPath);
    void reloadConfig();

    // Null when the file or the animation in it is missing.
    VLAnimation* generateAnimationFormPlist(int fileId, unsigned animationId, VLFrameAnchor anchor);
    // From the configuration's general file, by id or by place in the file.
    VLAnimation* generateAnimationById(int fileId, unsigned animationId);
    VLAnimation* generateAnimationByIndex(int fileId, unsigned index);

    // Frees frames that nobody shows: all of them, or only what lies over the memory cache's size.
    void forceRemoveUnusedAnimation();
    void updateToClearMemory(int percentOfCache);

private:
    using Key = std::pair<int, unsigned>;

    std::shared_ptr<const VLAnimationFrames> framesFor(int fileId, unsigned animationId);

    std::string configFile_;
    std::string folder_;
    std::map<Key, std::shared_ptr<const VLAnimationFrames>> frames_;
};

}  // namespace VLEngine
