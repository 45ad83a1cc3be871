#pragma once

#include "engine/Array.h"
#include "engine/Geometry.h"
#include "engine/Scheduler.h"

namespace engine {

class Action;

// A place in the scene's tree. Positions are points in the parent's space, y up; rotation is clockwise in
// degrees.
//
// Subclasses may answer the virtual getters differently (a scroll box gives the size of its content), so the
// node's own transform, traversal and clean-up never ask them.
class Node : public Object {
public:
    static constexpr int kNoTag = -1;
    static constexpr int kTopZOrder = 2147483647;

    static Node* node() { return make<Node>(); }

    Node();
    ~Node() override;

    virtual bool init() { return true; }

    virtual void setPosition(Point position);
    virtual const Point& getPosition() const { return position_; }
    // Fractions of the content size.
    virtual void setAnchorPoint(Point anchor);
    virtual const Point& getAnchorPoint() const { return anchor_; }
    virtual void setContentSize(Size size);
    virtual const Size& getContentSize() const { return contentSize_; }
    virtual void setTag(int tag) { tag_ = tag; }
    virtual int getTag() const { return tag_; }
    virtual void setIsVisible(bool visible) { visible_ = visible; }
    virtual bool getIsVisible() const { return visible_; }

    // Whether the anchor shifts the node when it is drawn. Layers start without.
    void setIsRelativeAnchorPoint(bool relative);

    void setScale(float factor) { setScale(factor, factor); }
    void setScale(float factorX, float factorY);
    float getScaleX() const { return scaleX_; }
    float getScaleY() const { return scaleY_; }
    void setRotation(float degrees);
    float getRotation() const { return rotation_; }
    int getZOrder() const { return zOrder_; }

    Node* getParent() const { return parent_; }
    // In drawing order: by z, equal ones in the order of adding. Null before the first child.
    virtual Array* getChildren() { return children_; }
    // The first one with the tag, or null.
    virtual Node* getChildByTag(int tag);

    // Nothing can be added below itself.
    virtual void addChild(Node* child);
    virtual void addChild(Node* child, int zOrder);
    virtual void addChild(Node* child, int zOrder, int tag);
    // Becomes the last among equals.
    void reorderChild(Node* child, int zOrder);

    // Clean-up stops the actions and timers of the node and of all below it. Removing what is not there does
    // nothing.
    virtual void removeChild(Node* child, bool cleanup);
    virtual void removeChildByTag(int tag, bool cleanup);
    virtual void removeFromParentAndCleanup(bool cleanup);
    virtual void removeAllChildrenWithCleanup(bool cleanup);
    virtual void cleanup();

    // The stage. Entering twice, or leaving without entering, is harmless.
    virtual void onEnter();
    virtual void onExit();
    bool isRunning() const { return onStage_; }

    // Draws the node and its children with the renderer's transform as the parent's space, so a node that has
    // no parent can be drawn from inside another one's draw().
    virtual void visit();
    // In the node's own space.
    virtual void draw() {}

    // Converts from the node's space into its parent's.
    const Transform& nodeToParent() const;
    Transform nodeToWorld() const;
    Point toWorld(Point inNode) const { return nodeToWorld().apply(inNode); }
    Point toNode(Point inWorld) const { return nodeToWorld().inverse().apply(inWorld); }
    // The content rectangle in the parent's space.
    Rect boundingBox() const;

    // Waits for the stage when the node is not on it.
    void runAction(Action* action);
    void stopAllActions();
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    Action* getActionByTag(int tag) const;

    // Timers need no stage to begin; leaving it pauses them until the node enters again.
    void schedule(const TickCallback& callback, float interval = 0);
    void unschedule(const TickCallback& callback);
    void unscheduleAll();
    // update(seconds) every frame.
    void scheduleUpdate();
    void unscheduleUpdate();

protected:
    const Ref<Array>& storedChildren() const { return children_; }
    const Size& storedContentSize() const { return contentSize_; }

private:
    void insertChild(Node* child, int zOrder);
    void detachChild(Node* child, bool cleanup);
    void leaveStage();
    void pauseTimersAndActions();
    void resumeTimersAndActions();
    void changeTransform() { transformIsCurrent_ = false; }

    Point position_;
    Point anchor_;
    Size contentSize_;
    float scaleX_ = 1;
    float scaleY_ = 1;
    float rotation_ = 0;
    int zOrder_ = 0;
    int tag_ = kNoTag;
    Node* parent_ = nullptr;
    Ref<Array> children_;
    bool visible_ = true;
    bool anchorShifts_ = true;
    bool onStage_ = false;
    bool isLeaving_ = false;
    mutable bool transformIsCurrent_ = false;
    mutable Transform transform_;
};

}  // namespace engine
