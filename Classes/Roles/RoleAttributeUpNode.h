#pragma once

#include "Protocol/RoleRecords.h"
#include "VLNode.h"

// Trains four attributes of a role: the server rolls new values, which the player keeps or discards. The role
// window passes the replies on to the node when it is a child of the role panel.
class RoleAttributeUpNode : public VLEngine::VLNode {
public:
    using Stream = VLEngine::VLDataTransStream;
    static constexpr int kTag = 1009;

    static RoleAttributeUpNode* newRoleAttributeUpNode() { return engine::make<RoleAttributeUpNode>(); }
    bool init() override;

    void showAttrInfo(int role);
    // The current values and the modes, the rolled values, and the saved ones.
    void fillDataLift(Stream& message);
    void fillDataRight(Stream& message);
    void refreshDataLift(Stream& message);

private:
    void showBonuses(const TrainedValues& bonuses);
    void showMode(const TrainingMode& mode);
    void setRolledTexts(const char* text);
    void setFinished(bool finished);
    void offerChoice(bool offers);
    void onClickRadioGroup(VLNode* button);
    void onClickTrainBtn();
    void onClickSaveBtn();
    void onClickCancleBtn();

    engine::Weak<VLNode> root_;
    std::optional<TrainingOffer> offer_;
    std::uint32_t role_ = 0;
    std::uint32_t rolledRole_ = 0;
    bool keepsRolledTexts_ = false;
};
