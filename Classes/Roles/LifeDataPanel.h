#pragma once

#include "VLNode.h"

namespace VLEngine {
class VLButton;
}
struct HeroWealth;
struct LifeText;
struct LifeValues;

// Lists one role's attributes under its portrait, in place of the role pages.
class LifeDataPanel : public VLEngine::VLNode {
public:
    // Returns false when the layout is missing.
    using VLNode::init;
    bool init(const engine::Callback<VLEngine::VLButton*>& returnClicked);

    void show(const LifeText& life);
    void show(const LifeValues& life);
    // Adds rows below the hero's values.
    void show(const HeroWealth& wealth);

private:
    void showHeroHeader();
    void showPartnerHeader(int role, int face);
    // Returns the emptied area for the attributes, or null.
    VLNode* clearAttributes();
    void onClickedAttrBtn();

    engine::Weak<VLNode> root_;
};
