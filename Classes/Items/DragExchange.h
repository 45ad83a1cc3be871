#pragma once

#include "VLDragNode.h"

#include <functional>
#include <vector>

namespace VLEngine {
class VLPageScrollBox;
}
class BagNode;
class Item;
class RoleView;

// The part of a screen with a bag and a page for each role that turns a dropped item into a request: to move
// it within the bag, to put it on, or to take it off.
class DragExchange : public VLEngine::VLDragNodeDelegate {
public:
    void onNodeEndDrag(VLEngine::VLDragNode* node, const engine::Point& point) override;

    // The role on the page that is shown; 0 without one.
    int shownRole() const;
    void refreshRoleViews() const;

protected:
    ~DragExchange() = default;

    // A page is a role view, or holds one with this tag once it has been made.
    static constexpr int kViewInPageTag = 1;

    virtual bool accepts(const Item& item) const = 0;
    // The item was dropped on the slot with this position.
    virtual void exChangeEquipItem(const Item& item, int position);
    // A worn item was dropped on this place of the bag.
    virtual void EquipToPack(const Item& item, int place) { exChangeEquipItem(item, place); }
    // Puts an item from the bag on the role who is shown, or moves a worn one to the target.
    void sendEquip(const Item& item, int position, int target) const;

    // Replaces the pages by a view for each role of the party. The position is in design units.
    void createRolePages(VLEngine::VLNode* parent, engine::Point position,
                         const std::function<RoleView*(int role)>& newView);
    RoleView* viewOnPage(int page) const;

    engine::Weak<BagNode> bag_;
    engine::Weak<VLEngine::VLPageScrollBox> rolePages_;

private:
    std::vector<engine::Ref<RoleView>> roleViews() const;
};
