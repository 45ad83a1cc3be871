#pragma once

#include "VLDragNode.h"

#include <vector>

namespace VLEngine {
class VLAnimationNode;
}
class DragButton;
class Item;
struct _Parter_Data;

// Shows the hero or a partner with a ring of slots for worn items: equipment, tarot cards or runes. The
// layout has a placeholder for each slot, with tags from 1. A tap on a worn item offers to take it off; drops
// go to the delegate.
class RoleView : public VLEngine::VLDragNode {
public:
    using DragDelegate = engine::Weak<VLEngine::VLDragNodeDelegate>;

    RoleView();
    ~RoleView() override;
    using VLDragNode::init;
    // Returns false when the layout is missing.
    bool init(int role, const DragDelegate& delegate);

    int getRoleID() const { return role_; }
    VLNode* getRootNode() const { return root_.get(); }
    // Null before the figure is first shown.
    VLEngine::VLAnimationNode* getLookNode() const { return look_.get(); }

    // The view of a partner who has left keeps what it showed.
    void refresh();
    // The item in the slot under a world point, or null. The position becomes the slot's, or kNoPlace.
    Item* getPointItem(engine::Point point, int& position) const;
    // Makes a small plate with a text; null without the text or the plate's image.
    static VLNode* createAttInfoNode(const char* text);

protected:
    struct Design {
        int layout;
        int firstPosition;
        int slotCount;
    };
    virtual Design design() const = 0;
    // Adds what the view has besides its layout and slots, before the role is first shown.
    virtual void decorate() {}
    virtual void show(const _Parter_Data& role) = 0;
    // Where the slot takes drops, in its own points.
    virtual engine::Rect dropArea(const DragButton& slot) const;
    virtual void onClickedSlot(DragButton* slot);
    // Called with the tip's choice, for the item that was tapped last.
    void onClickedTipBtn(VLNode* choice);

    // The figure as it stands in town; null when the look has no animation.
    static VLEngine::VLAnimationNode* newStandingFigure(unsigned look);

    std::vector<engine::Ref<DragButton>> slots_;
    engine::Weak<VLEngine::VLAnimationNode> look_;

private:
    void addSlots(const DragDelegate& delegate);
    void onClickedEquipItem(VLNode* button);

    engine::Weak<VLNode> root_;
    int role_ = 0;
    unsigned tipItem_ = 0;
};

// The caption of the tips' button that takes an item off.
constexpr const char* kTakeOffKey = "str0146";
// Does what the tip of a worn item offers: its first button takes the item off, its second asks for a
// level-up.
void actOnWornItem(unsigned item, int button);
