#pragma once

#include "engine/Dictionary.h"
#include "engine/Singleton.h"
#include "vlengine/VLAnimation.h"

#include <map>
#include <memory>
#include <string>
#include <utility>

namespace VLEngine {

// Reads frame files and hands out animations: a new one at each call, with shared frames.
class VLAnimationFactory : public engine::Object,
                           public engine::Singleton<VLAnimationFactory, engine::SingletonGroup::Library> {
public:
    // The file's first line is a folder, relative to the resource folder. A frame file is the property list
    // "plist/<file id>.plist" there: animation ids, each with what VLAnimationFrames reads. Pictures lie in
    // its "img/".
    void setConfigFile(const char* fullPath);
    // Also forgets the frame files, all images and the paths of assets, which an update may have replaced.
    // Living animations keep their frames.
    void reloadConfig();

    // Usually a picture is decoded when it is first drawn, since most of a crowd is never shown. Fights,
    // which must not stutter, have it decoded as soon as an animation needs it.
    void setDecodesAhead(bool ahead) { decodesAhead_ = ahead; }

    // Null when the file or the animation in it is missing.
    VLAnimation* generateAnimationFormPlist(int fileId, unsigned animationId, EnumFrameAnchor anchor);
    // Standing on its foot.
    VLAnimation* generateAnimationById(int fileId, unsigned animationId) {
        return generateAnimationFormPlist(fileId, animationId, EnumFrameAnchorFoot);
    }
    // By place in the file, counted from 0 in the order of the ids.
    VLAnimation* generateAnimationByIndex(int fileId, unsigned index);

    // Frees the frames that nobody shows, and all unused images.
    void forceRemoveUnusedAnimation();
    // Frees the frames that nobody shows, unless they leave this share of the cache's size free;
    // kAllUnused always frees them. A fight does so after each kill, so the images that were needed last
    // stay, as far as the cache's size allows.
    static constexpr int kAllUnused = 100;
    void updateToClearMemory(int percent);

private:
    using Key = std::pair<int, unsigned>;
    // A world has thousands of frame files, and each takes tens of kilobytes once it is parsed.
    static constexpr std::size_t kManyFiles = 100;

    engine::Dictionary* frameFile(int fileId);
    void forgetUnusedFiles();
    std::shared_ptr<const VLAnimationFrames> framesFor(int fileId, unsigned animationId);
    engine::Texture* image(const std::string& name);
    void removeUnused(std::size_t imageBytesToKeep);
    std::size_t unusedBytes() const;

    std::string configFile_;
    std::string folder_;
    bool decodesAhead_ = false;
    std::map<int, engine::Ref<engine::Dictionary>> files_;
    std::size_t maxFiles_ = kManyFiles;
    std::map<Key, std::shared_ptr<const VLAnimationFrames>> frames_;
};

}  // namespace VLEngine
