#pragma once

#include "engine/ScriptHandler.h"
#include "vlengine/VLAnimationFrames.h"
#include "vlengine/VLSceneElement.h"

#include <array>
#include <memory>

namespace VLEngine {

class VLAnimation;

// What of a frame stands at the animation's position: the middle of its box, or its foot.
// tolua_begin
enum EnumFrameAnchor { EnumFrameAnchorCenter = 0, EnumFrameAnchorFoot = 1 };
// tolua_end

// Textures that stand in for parts of the frames, by place: the empty texture hides a part, null keeps the
// picture of the frame file.
using VLPlaceTextures = std::array<engine::Ref<engine::Texture>, 30>;

// An animation that plays by itself after startup(), again and again unless it is to be removed on
// completion.
class VLAnimation : public VLSceneElement {
public:
    using CompleteCallback = engine::Callback<VLAnimation*>;

    bool initWithFrames(std::shared_ptr<const VLAnimationFrames> frames, int groupId, int idInGroup,
                        EnumFrameAnchor anchor);
    // Shares the frames; starts at the first one and calls nobody back.
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override;

    using VLSceneElement::setPosition;
    void setPosition(engine::Point position) override;
    void startup() override;

    virtual int getGroupId() const { return groupId_; }
    virtual int getIdInGroup() const { return idInGroup_; }
    EnumFrameAnchor getFrameAnchor() const { return anchor_; }
    virtual float getFPS() const { return framesPerSecond_; }
    virtual void setFPS(float framesPerSecond) { framesPerSecond_ = framesPerSecond; }
    virtual bool getTransMirror() const { return mirrored_; }
    virtual void setTransMirror(bool mirrored);
    virtual bool getOnlyPlayFirstFrame() const { return onlyFirstFrame_; }
    virtual void setOnlyPlayFirstFrame(bool only) { onlyFirstFrame_ = only; }
    // Plays one pass, then leaves its map, shows nothing any more and calls back once.
    virtual bool getAutoremoveOnComplete() const { return removeOnComplete_; }
    virtual void setAutoremoveOnComplete(bool remove) { removeOnComplete_ = remove; }
    virtual const engine::Color& getColor() const { return color_; }
    virtual void setColor(engine::Color color) { color_ = color; }
    virtual engine::Point getScale() const { return scale_; }
    virtual void setScale(engine::Point scale);

    // The whole frame box on the map; the frame rectangle is what the frames cover of it.
    const engine::Rect& getSourceFrameRect() const { return sourceFrameRect_; }
    engine::Rect getSourceFrameRectInPixels() const;
    // What a panel that shows the animation makes room for.
    const engine::Rect& getPanelRect() const {
        return anchor_ == EnumFrameAnchorCenter ? sourceFrameRect_ : getFrameRect();
    }

    unsigned char getFrameCount() const;
    unsigned char getCurrentFrameIndex() const { return currentFrame_; }
    // Past the end, the last frame stays on show.
    void setCurrentFrameIndex(unsigned char index) { currentFrame_ = index; }
    // Shows the frame for twice its time.
    void setCurrentFramePauseOneTime() { holdsFrame_ = true; }
    // True from the end of the first pass on, also while it repeats.
    bool getIsCompleted() const { return completed_; }
    // Back to the first frame, as if it had never played.
    void resetAnimation();

    void setSelectorOnComplete(const CompleteCallback& callback) { onComplete_ = callback; }
    void luaSetSelectorOnComplete(int handler) { scriptOnComplete_.set(handler); }

    void update(float seconds) override;
    void draw() override;
    // Draws the current frame into a target of this size in pixels, whose top left is the map's.
    void drawEx(engine::Size targetPixels, const VLPlaceTextures* placeTextures = nullptr) const;

private:
    void showNextFrame();
    void completePass();
    void placeRects();
    // From the frame's anchor to a rectangle of its box, mirrored and scaled; pixels.
    engine::Rect fromAnchor(const engine::Rect& inBox) const;

    std::shared_ptr<const VLAnimationFrames> frames_;
    int groupId_ = 0;
    int idInGroup_ = 0;
    EnumFrameAnchor anchor_ = EnumFrameAnchorCenter;
    float framesPerSecond_ = 10;
    float frameAge_ = 0;
    unsigned char currentFrame_ = 0;
    bool mirrored_ = false;
    bool onlyFirstFrame_ = false;
    bool removeOnComplete_ = false;
    bool holdsFrame_ = false;
    bool completed_ = false;
    bool removed_ = false;
    engine::Color color_ = engine::kWhite;
    engine::Point scale_{1, 1};
    engine::Rect sourceFrameRect_;
    CompleteCallback onComplete_;
    engine::ScriptHandler scriptOnComplete_;
};

}  // namespace VLEngine
