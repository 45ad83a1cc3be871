/*
 * Turns a file id and an animation id into a new animation object. frameFile() parses the property
 * list, framesFor() reads one animation out of it, and image() supplies its pictures; the frames
 * then stay in frames_ and are shared with the animations. That sharing also steers the cleanup: a
 * use count of 1 means that the map alone still holds the frames. setConfigFile() has to come
 * first, since the paths of frame files and pictures start with folder_.
 */
#include "vlengine/VLAnimationFactory.h"

#include "engine/Director.h"
#include "engine/FileUtility.h"
#include "engine/Missing.h"
#include "engine/TextureCache.h"
#include "vlengine/AssetPaths.h"
#include "vlengine/MemoryCache.h"
#include "vlengine/VLInputStream.h"
#include "vlengine/VLPath.h"

#include <algorithm>
#include <set>

namespace VLEngine {

namespace {

void decodePictures(const VLAnimationFrames& frames) {
    for (const VLAnimationFrames::Frame& frame : frames.frames)
        for (const VLAnimationFrames::Part& part : frame) part.picture->decodeAhead();
}

}  // namespace

void VLAnimationFactory::setConfigFile(const char* fullPath) {
    configFile_ = fullPath ? fullPath : "";
    reloadConfig();
}

void VLAnimationFactory::reloadConfig() {
    VLString folder;
    VLInputStream(configFile_.c_str()).readLine(folder);
    folder_ = folder.str();
    files_.clear();
    forgetAssetPaths();
    frames_.clear();
    engine::director()->textures().removeAll();
}

VLAnimation* VLAnimationFactory::generateAnimationFormPlist(int fileId, unsigned animationId,
                                                            EnumFrameAnchor anchor) {
    const auto frames = framesFor(fileId, animationId);
    // Null frames skip the decoding but are still handed to initWithFrames.
    if (frames && decodesAhead_) decodePictures(*frames);
    return engine::make<VLAnimation>(&VLAnimation::initWithFrames, frames, fileId,
                                     static_cast<int>(animationId), anchor);
}

VLAnimation* VLAnimationFactory::generateAnimationByIndex(int fileId, unsigned index) {
    const engine::Dictionary* file = frameFile(fileId);
    if (!file) return nullptr;
    // The set sorts the ids as numbers, where the file's text keys could put "10" before "9". With
    // ids 2, 10 and 5, index 1 gives 5. Keys that give the same number count once.
    std::set<int> ids;
    for (const auto& [id, animation] : *file) ids.insert(VLString(id).toInt());
    if (index >= ids.size()) return nullptr;
    return generateAnimationById(fileId, static_cast<unsigned>(*std::next(ids.begin(), index)));
}

void VLAnimationFactory::forceRemoveUnusedAnimation() {
    removeUnused(0);
}

void VLAnimationFactory::updateToClearMemory(int percent) {
    // The share of the cache that unused images may fill: percent 30 leaves 70, so a cache of 1000
    // bytes is cleaned once more than 700 are unused. At 100 nothing is left to compare, and the
    // images needn't be counted.
    const int rest = std::clamp(100 - percent, 0, 100);
    if (rest == 0 || unusedBytes() > MemoryCache::cacheSize() / 100 * static_cast<std::size_t>(rest))
        removeUnused(MemoryCache::cacheSize());
}

void VLAnimationFactory::removeUnused(std::size_t imageBytesToKeep) {
    // Frames go first because their parts hold references to the textures, which would otherwise
    // still count as used in the next step.
    std::erase_if(frames_, [](const auto& entry) { return entry.second.use_count() == 1; });
    engine::director()->textures().removeUnused(imageBytesToKeep);
}

engine::Dictionary* VLAnimationFactory::frameFile(int fileId) {
    if (const auto known = files_.find(fileId); known != files_.end()) return known->second;
    const std::string name = folder_ + "/plist/" + std::to_string(fileId) + ".plist";
    const VLString* path = VLPath::getResourceFile(nullptr, name.c_str());
    engine::Dictionary* file = path ? engine::readPropertyList(path->c_str()) : nullptr;
    // A missing file may still be downloaded, so only what was found is remembered.
    if (!file) return nullptr;
    // Must happen before the new file is added: it has no loaded animation yet, so it would be
    // dropped at once and the returned pointer would dangle.
    if (files_.size() >= maxFiles_) forgetUnusedFiles();
    files_.emplace(fileId, file);
    return file;
}

// Loaded animations don't need their file. It stays for the others in it, which are often wanted next.
void VLAnimationFactory::forgetUnusedFiles() {
    std::erase_if(files_, [this](const auto& file) {
        // Keys are ordered by file id first, so this finds the file's first loaded animation or
        // one of a later file. For file 7 with only {5, 3} and {9, 1} loaded it finds {9, 1}, and
        // file 7 goes.
        const auto loaded = frames_.lower_bound({file.first, 0});
        return loaded == frames_.end() || loaded->first.first != file.first;
    });
    // Most may be in use. Files that come and go must not be parsed each time then.
    maxFiles_ = std::max(kManyFiles, 2 * files_.size());
}

std::shared_ptr<const VLAnimationFrames> VLAnimationFactory::framesFor(int fileId, unsigned animationId) {
    const Key key{fileId, animationId};
    if (const auto known = frames_.find(key); known != frames_.end()) return known->second;
    const engine::Dictionary* file = frameFile(fileId);
    const engine::Dictionary* animation = file ? file->child(std::to_string(animationId)) : nullptr;
    if (!animation) {
        engine::logMissing("animation", std::to_string(fileId) + "/" + std::to_string(animationId));
        return nullptr;
    }
    // Makes room before new images come in. It leaves files_ alone, so the animation pointer stays
    // valid.
    updateToClearMemory(0);
    auto frames =
        VLAnimationFrames::read(*animation, [this](const std::string& name) { return image(name); });
    // A failed read is not kept, so the next call tries again.
    if (frames) frames_.emplace(key, frames);
    return frames;
}

engine::Texture* VLAnimationFactory::image(const std::string& name) {
    const VLString* path = findAsset(folder_ + "/img/" + name);
    return path ? engine::director()->textures().addUndecodedImage(path->c_str()) : nullptr;
}

// Counts each image once, and only when no animation that is shown needs it.
std::size_t VLAnimationFactory::unusedBytes() const {
    // One user that is shown is enough: a picture in two sets of frames with use counts 1 and 2
    // ends as true and is not counted.
    std::map<const engine::Texture*, bool> isShown;
    for (const auto& [key, frames] : frames_)
        for (const VLAnimationFrames::Frame& frame : frames->frames)
            for (const VLAnimationFrames::Part& part : frame) isShown[part.picture] |= frames.use_count() > 1;

    std::size_t bytes = 0;
    for (const auto& [image, shown] : isShown)
        if (!shown) bytes += engine::TextureCache::bytesOf(*image);
    return bytes;
}

}  // namespace VLEngine
