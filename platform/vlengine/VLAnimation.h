#pragma once

#include "engine/ScriptHandler.h"
#include "engine/Texture.h"
#include "vlengine/VLSceneElement.h"

#include <memory>
#include <string>
#include <vector>

namespace VLEngine {

class VLAnimation;

// Where a frame stands relative to the animation's position.
enum class VLFrameAnchor { Center = 0, Foot = 1 };

// The frames of one animation, shared by all that show it.
struct VLAnimationFrames {
    // One picture of a frame; a place's texture can stand in for it.
    struct Part {
        static constexpr int kNoPlace = -1;
        std::string picture;   // full path
        engine::Rect source;   // pixels of the picture, from its top left
        engine::Point offset;  // of the part's top left from the frame box's top left, map pixels
        int place = kNoPlace;  // 0 to 29
    };
    struct Frame {
        std::vector<Part> parts;
        engine::Rect rect;  // what the frame covers, relative to the frame box's top left
    };

    float framesPerSecond = 10;
    engine::Size box;    // the size of every frame with its margins
    engine::Point foot;  // from the box's top left
    std::vector<Frame> frames;
};

// An animation that plays by itself after startup(). Repeats unless it is to be removed on completion;
// positions and rectangles are in map pixels and move with it.
class VLAnimation : public VLSceneElement {
public:
    static constexpr int kPlaceCount = 30;
    using CompleteCallback = engine::Callback<VLAnimation*>;

    bool initWithFrames(std::shared_ptr<const VLAnimationFrames> frames, int groupId, int idInGroup,
                        VLFrameAnchor anchor);
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;

    using VLSceneElement::setPosition;
    void setPosition(engine::Point position) override;
    void startup() override;
    void cleanup() override;

    virtual int getGroupId() const { return groupId_; }
    virtual int getIdInGroup() const { return idInGroup_; }
    VLFrameAnchor getFrameAnchor() const { return anchor_; }
    virtual float getFPS() const { return framesPerSecond_; }
    virtual void setFPS(float framesPerSecond) { framesPerSecond_ = framesPerSecond; }
    virtual bool getTransMirror() const { return mirrored_; }
    virtual void setTransMirror(bool mirrored);
    virtual bool getOnlyPlayFirstFrame() const { return onlyFirstFrame_; }
    virtual void setOnlyPlayFirstFrame(bool only) { onlyFirstFrame_ = only; }
    // Plays one pass, then calls back once and stays on its last frame.
    virtual bool getAutoremoveOnComplete() const { return removeOnComplete_; }
    virtual void setAutoremoveOnComplete(bool remove) { removeOnComplete_ = remove; }
    virtual const engine::Color& getColor() const { return color_; }
    virtual void setColor(engine::Color color) { color_ = color; }
    virtual engine::Point getScale() const { return scale_; }
    virtual void setScale(engine::Point scale);

    // The whole frame box; the frame rectangle is what the current frame covers of it.
    const engine::Rect& getSourceFrameRect() const { return sourceFrameRect_; }
    const engine::Rect& getSourceFrameRectInPixels() const { return sourceFrameRectInPixels_; }

    unsigned char getFrameCount() const;
    unsigned char getCurrentFrameIndex() const { return currentFrame_; }
    void setCurrentFrameIndex(unsigned char index);
    // Holds the frame for one more frame's time.
    void setCurrentFramePauseOneTime() { holdOneFrame_ = true; }
    // True from the end of the first pass on, also while it repeats.
    bool getIsCompleted() const { return completed_; }
    // Back to the first frame.
    void resetAnimation();

    void setSelectorOnComplete(const CompleteCallback& callback) { onComplete_ = callback; }
    void luaSetSelectorOnComplete(int handler) { scriptOnComplete_.set(handler); }

    void update(float seconds) override;
    void draw() override;
    // Draws the current frame into a target of this size in pixels. With textures, a place's texture replaces
    // that part's picture, the empty one hides it, and null keeps the file's own.
    void drawEx(engine::Size targetPixels, engine::Texture* const* placeTextures);

private:
    void completePass();
    void placeRects();

    std::shared_ptr<const VLAnimationFrames> frames_;
    int groupId_ = 0;
    int idInGroup_ = 0;
    VLFrameAnchor anchor_ = VLFrameAnchor::Center;
    float framesPerSecond_ = 10;
    float elapsed_ = 0;
    unsigned char currentFrame_ = 0;
    bool mirrored_ = false;
    bool onlyFirstFrame_ = false;
    bool removeOnComplete_ = false;
    bool holdOneFrame_ = false;
    bool completed_ = false;
    engine::Color color_ = engine::kWhite;
    engine::Point scale_{1, 1};
    engine::Rect sourceFrameRect_;
    engine::Rect sourceFrameRectInPixels_;
    CompleteCallback onComplete_;
    engine::ScriptHandler scriptOnComplete_;
};

}  // namespace VLEngine
