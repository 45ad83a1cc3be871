#pragma once

#include "VLNode.h"

namespace VLEngine {

class VLSlider;

// A window onto content that is larger than itself. The content follows the finger, glides on when let go,
// and springs back when it was pulled beyond its edge.
//
// What is added lies in a container, whose origin is the box's lower left corner while nothing is scrolled.
// Content starts at the top of the box and goes down. The content size is that of the content, not the box's.
class VLScrollBox : public VLNode {
public:
    static VLRuntimeClass classVLScrollBox;
    VLRuntimeClass* getRuntimeClass() const override { return &classVLScrollBox; }

    static VLScrollBox* boxWithWidthHeight(unsigned width, unsigned height) {
        return engine::make<VLScrollBox>(&VLScrollBox::initWithWidthHeight, width, height);
    }
    VLScrollBox();
    ~VLScrollBox() override;
    // Again, it makes an empty box of a new size.
    virtual bool initWithWidthHeight(unsigned width, unsigned height);
    unsigned getWidth() const { return width_; }
    unsigned getHeight() const { return height_; }

    // How far the content is scrolled, or will be when it comes to rest: x to the right, y down. Setting
    // keeps it within the content and moves there.
    const engine::Point& getOffset() const { return offset_; }
    virtual void setOffset(engine::Point offset);
    // The offset may lie beyond the content's edges.
    void setOffset(engine::Point offset, bool animated);

    virtual void setScrollHorizontal(bool scrolls) { scrollsHorizontally_ = scrolls; }
    bool getScrollHorizontal() const { return scrollsHorizontally_; }
    virtual void setScrollVertical(bool scrolls) { scrollsVertically_ = scrolls; }
    bool getScrollVertical() const { return scrollsVertically_; }

    // The indicator stands to the right of the box. There is none for the other direction.
    void setVisibleVerticalSlider(bool visible);
    bool getVisibleVerticalSlider() const { return sliderVisible_; }
    void setVisibleHorizontalSlider(bool visible) {}
    bool getVisibleHorizontalSlider() const { return false; }

    // Whether children outside the box are hidden, and those inside shown.
    void setIncreaseRender(bool hidesOthers) { hidesOutside_ = hidesOthers; }
    bool getIncreaseRender() const { return hidesOutside_; }

    void setContentSize(engine::Size size) override;
    const engine::Size& getContentSize() const override { return extent_; }

    // The container's children.
    using VLNode::addChild;
    void addChild(VLNode* child, int zOrder, int tag) override;
    engine::Array* getChildren() override;
    VLNode* getChildByTag(int tag) override;
    void removeChild(engine::Node* child, bool cleanup) override;
    // The content takes the box's size again.
    void removeAllChildrenWithCleanup(bool cleanup) override;

    void onExit() override;
    void visit() override;
    void touchesBegan(engine::TouchSet& touches) override;
    void touchesMoved(engine::TouchSet& touches) override;
    void touchesEnded(engine::TouchSet& touches) override;
    void touchesCancelled(engine::TouchSet& touches) override { touchesEnded(touches); }

protected:
    // The finger that drags the content when it is one of these, else null.
    engine::Touch* draggingFinger(const engine::TouchSet& touches) const;
    // Lets go of the finger, wherever the content is.
    void endDrag() { finger_ = nullptr; }
    // The nearest offset within the content.
    engine::Point relocateOffset(engine::Point offset) const;
    // Where the content is drawn, on its way too.
    engine::Point shownOffset() const;
    // Where the content belongs when a finger has clicked in it, which may have moved it a little.
    virtual engine::Point offsetAfterClick() const { return offset_; }

private:
    void placeThumb(bool animated);
    void deaccelerateScrolling();

    engine::Ref<VLNode> container_;
    engine::Ref<VLSlider> track_;
    engine::Ref<VLSlider> thumb_;
    engine::Size extent_;
    engine::Point offset_;
    engine::Weak<engine::Touch> finger_;
    engine::Point lastPlace_;  // of the finger, in the box
    engine::Point velocity_;   // the last step of the finger, taken again each frame while gliding
    int frameOfLastMove_ = 0;
    unsigned width_ = 0;
    unsigned height_ = 0;
    bool scrollsHorizontally_ = true;
    bool scrollsVertically_ = true;
    bool sliderVisible_ = false;
    bool hidesOutside_ = true;
};

}  // namespace VLEngine
