#pragma once

#include "VLOpacityProtocol.h"
#include "VLRuntimeClass.h"
#include "engine/Layer.h"
#include "vlengine/VLString.h"

#include <cstddef>
#include <optional>
#include <span>
#include <vector>

namespace VLEngine {

// The base of every widget and of most panels. Children are widgets too; pictures, texts and particles are
// fields that a widget draws itself.
//
// Touches: the widget drawn last is asked first. It takes a touch by removing it from the set; what it leaves
// goes on to the widgets below.
class VLNode : public engine::Layer, public VLOpacityProtocol {
public:
    // Before the map, which takes what the widgets leave.
    static constexpr int kTouchPriority = -128;

    static VLRuntimeClass classVLNode;
    static VLNode* node() { return engine::make<VLNode>(); }

    VLNode();
    ~VLNode() override;

    // Works once; false when called again, so that subclasses skip their own set-up. The node gets the
    // window's size.
    bool init() override;

    virtual VLRuntimeClass* getRuntimeClass() const { return &classVLNode; }
    bool isKindOfClass(const VLRuntimeClass* record) const;

    using engine::Layer::setPosition;
    void setPosition(float x, float y) { setPosition(engine::Point{x, y}); }

    // The first two end in the third, so a subclass overrides that one.
    virtual void addChild(VLNode* child);
    virtual void addChild(VLNode* child, int zOrder);
    virtual void addChild(VLNode* child, int zOrder, int tag);
    // Whatever is no widget can't be a child: these do nothing.
    void addChild(engine::Node* child) final {}
    void addChild(engine::Node* child, int zOrder) final {}
    void addChild(engine::Node* child, int zOrder, int tag) final {}

    // Null for -1, which many children share.
    VLNode* getChildByTag(int tag) override;
    // The widget's own removeFromParentAndCleanup(true).
    void removeSelfFromParentAndCleanup() { removeFromParentAndCleanup(true); }

    // A colour for the node and everything below it. Pictures are tinted; texts keep their own colour.
    virtual void setColor(engine::Color color);
    virtual const engine::Color& getColor() const { return color_; }
    // Fills the content rectangle; nothing is drawn with alpha 0.
    virtual void setBackgroundColor(engine::Color color) { backgroundColor_ = color; }
    virtual const engine::Color& getBackgroundColor() const { return backgroundColor_; }

    virtual void setIsGamepad(bool gamepad) { gamepad_ = gamepad; }
    virtual bool getIsGamepad() const { return gamepad_; }
    // Scripts know both spellings.
    bool getIsTouchenabled() const { return getIsTouchEnabled(); }  // NOLINT(bugprone-virtual-near-miss)

    // Bytes that a layout file attached to the widget. Setting copies them; setting none changes nothing.
    void setScriptContent(std::span<const std::byte> content);
    std::span<const std::byte> getScriptContent() const { return scriptContent_; }

    // Lets an effect rise from the bottom centre of the widget.
    void createParticleMeteor(const char* textureFile, const char* particleFile);

    // The tags from below the running scene's UI root down to the node, joined by "-".
    static VLString getUIlist(const VLNode* node);

    // A widget that nobody has added by the next frame is cleaned up, so that its own timers don't run on.
    // This spares a widget that is to stay without parent.
    void undoCleanupIfNotBeAdded();

    // False when the node or a parent is hidden. A widget takes no touches then.
    bool isShown() const;
    // The visible part of the scrolling container around the widget, in world points.
    const std::optional<engine::Rect>& touchClip() const { return touchClip_; }

    void registerWithTouchDispatcher() override;
    void visit() override;
    void draw() override;

protected:
    // A scrolling container sets its own; widgets below get it one level a frame.
    void setTouchClip(const std::optional<engine::Rect>& worldRect);
    // Whether the container hides this place, where the widget must ignore touches.
    bool isClipped(engine::Point inWorld) const { return touchClip_ && !touchClip_->contains(inWorld); }
    // visit() for such a container: children aren't touched outside its content rectangle, and not drawn
    // outside an area from its lower left corner.
    void visitClipped(engine::Size drawnArea);
    // Hides the widgets of the list that lie outside the area, and shows those inside.
    static void showOnlyThoseIn(const engine::Rect& area, const engine::Array* widgets);

    // Returns the size of the content rectangle.
    engine::Size sizeInPixels() const;
    // Cuts what is drawn to the node's rectangle of this size and the pixel around it, where outlines are.
    // Ends with VLDraw::popScissor().
    void pushScissor(engine::Size size) const;

    // A colour that comes from the parent.
    virtual void takeColorFromParent(engine::Color color) { setColor(color); }

private:
    void doCleanupIfNotBeAdded();
    template <class Function>
    void forEachChild(const Function& function);

    engine::Color backgroundColor_{0, 0, 0, 0};
    engine::Color color_ = engine::kWhite;
    std::vector<std::byte> scriptContent_;
    std::optional<engine::Rect> touchClip_;
    engine::Ref<engine::Node> particleHolder_;
    bool touchClipChanged_ = false;
    bool initialised_ = false;
    bool gamepad_ = false;
};

}  // namespace VLEngine
