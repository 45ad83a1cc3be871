#pragma once

#include "Protocol/RoleRecords.h"
#include "VLMultiPage.h"

// The medicines that a role can take, with a tab for each category. The skill processor passes the lists on
// to the node when it is a child of the role panel.
class RoleMedicationNode : public VLEngine::VLNode, public VLEngine::VLMultiPageDelegate {
public:
    static constexpr int kTag = 4021;

    static RoleMedicationNode* newRoleMedicationNode() { return engine::make<RoleMedicationNode>(); }
    bool init() override;

    void loadToItem(VLEngine::VLDataTransStream& message);

private:
    void onPageSelected(VLEngine::VLMultiPage* tabs, int index) override;
    void fillRow(VLNode* row, const _stMedicineInfo_& medicine);
    // The medicine of the row that holds the button, or null.
    const _stMedicineInfo_* medicineOf(const VLNode* button) const;
    void showMedicineTip(VLNode* button);
    void onClickUse(VLNode* button);

    engine::Weak<VLNode> root_;
    MedicineList list_;
};
