#pragma once

#include "VLNode.h"
#include "engine/ScriptHandler.h"
#include "vlengine/VLPoint9Atlas.h"

namespace VLEngine {

class VLDragNode;

// tolua_begin
enum {
    EnumFrameTypeRound,
    EnumFrameTypeLine,
    EnumFrameTypeListNormal,
    EnumFrameTypeListSelect,
    EnumFrameTypeListGold,
    EnumFrameTypeListInput,
    EnumFrameTypeListRegional,
    EnumFrameTypeTip3,
    EnumFrameTyperedwindowstip,
    EnumFrameTypeNone,
    EnumFrameTypePromptbox,
    EnumFrameTypeTip2,
    EnumFrameTypeTip4
};
// tolua_end

class VLDragNodeDelegate {
public:
    virtual void onNodeBeginDrag(VLDragNode* node) {}
    // The node is back home; the point is where it was dropped.
    virtual void onNodeEndDrag(VLDragNode* node, const engine::Point& place) {}

protected:
    ~VLDragNodeDelegate() = default;
};

// A panel with a frame around it. A long press picks it up; it is then carried above everything else until
// the finger lets go, and goes back to its place. What the drop means is up to the listener.
class VLDragNode : public VLNode {
public:
    static VLRuntimeClass classVLDragNode;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLDragNode; }
    static VLDragNode* node() { return engine::make<VLDragNode>(); }

    virtual void setDelegate(const engine::Weak<VLDragNodeDelegate>& delegate) { delegate_ = delegate; }
    virtual VLDragNodeDelegate* getDelegate() const { return delegate_.get(); }
    // Called with the node's tag, and at the end with the place of the drop too.
    void luaSetSelectorOnDragBegin(int handler) { scriptBegan_.set(handler); }
    void luaSetSelectorOnDragEnd(int handler) { scriptEnded_.set(handler); }

    void setDragEnabled(bool enabled) { setIsTouchEnabled(enabled); }
    bool getDragEnabled() const { return getIsTouchEnabled(); }
    // Presses outside it, in world points, don't count.
    void SetvalidWordRect(engine::Point origin, engine::Size size) { validRect_ = {origin, size}; }

    // Full paths. No frame when one can't be loaded.
    void setFrameWithFile(const char* picture, const char* description);
    // A frame of the toolkit. EnumFrameTypeNone and unknown types change nothing.
    void setFrameType(unsigned char type);
    void setFrameVisibled(bool visible) { frameVisible_ = visible; }
    bool getFrameVisibled() const { return frameVisible_; }

    void setContentSize(engine::Size size) override;
    void setIsTouchEnabled(bool enabled) override;
    void onExit() override;
    void draw() override;
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;
    void touchesCancelled(engine::TouchSet& touches) override { touchesEnded(touches); }

private:
    enum class State { Idle, Pressed, Dragging };

    // Where a carried node belongs.
    struct Home {
        engine::Ref<VLNode> parent;
        engine::Point position;
        int tag = kNoTag;
        int zOrder = 0;
    };

    void placeFrame();
    bool isMovedByList() const;
    // The press has lasted long enough: picks the node up.
    void anchorTouchStatus();
    void letGo();
    void drop();
    void endPress();
    void returnHome();

    engine::Weak<VLDragNodeDelegate> delegate_;
    engine::ScriptHandler scriptBegan_;
    engine::ScriptHandler scriptEnded_;
    engine::Ref<VLPoint9Atlas> frame_;
    std::optional<engine::Rect> validRect_;
    State state_ = State::Idle;
    engine::Weak<engine::Touch> finger_;
    engine::Point fingerPlace_;  // world
    engine::Point pressOrigin_;  // where the node was when the press began, in the world
    Home home_;
    bool frameVisible_ = false;
};

}  // namespace VLEngine
