#pragma once

#include "VLNode.h"

namespace VLEngine {
class VLButton;
}
struct HeroWealth;
struct LifeText;
struct LifeValues;

// Lists one role's attributes under its portrait, in place of the role pages. The panel is a child of the
// window itself, where scripts look for it.
class LifeDataPanel : public engine::Object {
public:
    // Returns false when the layout is missing.
    bool init(VLEngine::VLNode* window, const engine::Callback<VLEngine::VLButton*>& returnClicked);

    // False once a script has removed the panel.
    bool isInWindow() const { return root_.get() != nullptr; }
    void setIsVisible(bool visible);
    bool getIsVisible() const { return root_ && root_->getIsVisible(); }

    void show(const LifeText& life);
    void show(const LifeValues& life);
    // Adds rows below the hero's values.
    void show(const HeroWealth& wealth);

private:
    void showHeroHeader();
    void showPartnerHeader(int role, int face);
    // Without its image, a face is left empty, since the last one was another role's.
    void showFace(const char* file);
    // Returns the emptied area for the attributes, or null.
    VLEngine::VLNode* clearAttributes();
    void onClickedAttrBtn();

    engine::Weak<VLEngine::VLNode> root_;
};
