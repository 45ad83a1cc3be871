#pragma once

#include "VLDragNode.h"

namespace VLEngine {
class VLButton;
}

// A role's page in the wings view: the slot for the wings, and the look that they have taken.
class WingsPage : public VLEngine::VLNode {
public:
    static constexpr engine::Size kSize{210, 265};  // design units

    // The page stays empty until build() is called.
    using VLNode::init;
    bool init(int role);
    // Drops of the wings go to the delegate. A second call changes nothing.
    void build(const engine::Weak<VLEngine::VLDragNodeDelegate>& delegate);
    void refresh();
    int getRoleID() const { return role_; }

private:
    void styleSections(VLNode* root);
    void showFantasy(VLNode* root);
    // Adds a button in the middle of the fantasy's place that leads to the wings shop.
    VLEngine::VLButton* addShopButton(VLNode* holder, int tag);
    void onClickedEquipItem(VLNode* button);
    void onClickedTipBtn(VLNode* choice);
    void onClickedWingShop();

    int role_ = 0;
    unsigned tipItem_ = 0;
};
