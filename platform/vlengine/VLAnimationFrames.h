#pragma once

#include "engine/Dictionary.h"
#include "engine/Geometry.h"
#include "engine/Texture.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace VLEngine {

// The frames of one animation, shared by all that show it. Lengths are pixels of the pictures.
struct VLAnimationFrames {
    // One picture of a frame.
    struct Part {
        static constexpr int kNoPlace = -1;
        engine::Ref<engine::Texture> picture;
        engine::Rect source;   // of the picture, from its top left
        engine::Point offset;  // of the part's top left from the frame box's top left
        int place = kNoPlace;  // 0 to 29: the texture that can stand in for the picture
    };
    using Frame = std::vector<Part>;
    // Gives the image that a frame file names, or null.
    using FindImage = std::function<engine::Texture*(const std::string& name)>;

    float framesPerSecond = 10;
    engine::Size box;    // every frame with its margins
    engine::Point foot;  // from the box's top left
    engine::Rect cover;  // what the frames together cover of the box
    std::vector<Frame> frames;

    // Reads one animation of a frame file: "FPS", "box" ("width height"), "foot" ("x y") and "frames", the
    // texts "0", "1" and so on. A frame lists its parts from back to front, separated by ";":
    // "picture x y width height left top place"; the place may be left out. Null without frames or when a
    // picture is missing.
    static std::shared_ptr<const VLAnimationFrames> read(const engine::Dictionary& animation,
                                                         const FindImage& findImage);
};

}  // namespace VLEngine
