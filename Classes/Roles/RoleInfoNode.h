/*
 * Fills in the hooks of RoleView for this page: design and decorate set it up, show refreshes it
 * from a role's record, and dropArea and onClickedSlot serve its slots.
 */
#pragma once

#include "Items/RoleView.h"

namespace VLEngine {
class VLLabel;
class VLProgressBar;
}  // namespace VLEngine

// A role's page in the role window: figure and wings, six pieces of equipment, experience and attributes.
class RoleInfoNode : public RoleView {
public:
    static RoleInfoNode* newRoleInfoNode(int role, const DragDelegate& delegate) {
        return engine::make<RoleInfoNode>(role, delegate);
    }

private:
    Design design() const override;
    void decorate() override;
    void show(const _Parter_Data& role) override;
    engine::Rect dropArea(const DragButton& slot) const override;
    void onClickedSlot(DragButton* slot) override;

    void addStand();
    void showLookFace(const _Parter_Data& role);
    void showHeroWings();
    void showPartnerWings(const _Parter_Data& partner);
    void showEquip();
    void showAttInfo(const _Parter_Data& role);
    void addExperienceBar();
    void showExperience(const _Parter_Data& role);
    void onClickedEquipLevelUp(VLNode* button);
    void onFootEffectExplain();

    // Empty when the bar could not be built.
    engine::Weak<VLEngine::VLProgressBar> experienceBar_;
    engine::Weak<VLEngine::VLLabel> experienceLabel_;
    // The look that showLookFace last looked up. It starts at 0, so a role whose look is 0 causes
    // no lookup.
    unsigned shownLook_ = 0;
};
