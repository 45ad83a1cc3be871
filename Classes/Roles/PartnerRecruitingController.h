#pragma once

#include "Protocol/RoleRecords.h"
#include "ScriptSupport/LayoutController.h"

// Lists the partners whom the hero can recruit, three to a page.
class PartnerRecruitingController : public LayoutController {
public:
    static constexpr int kTag = 1008;

    static PartnerRecruitingController* newPartnerRecruitingController() {
        return engine::make<PartnerRecruitingController>();
    }
    using LayoutController::init;
    bool init();
    void onPushEnded() override;
    void onPopBegan() override;

    // Appends the message's entries, since a list comes in pieces.
    void saveData(VLEngine::VLDataTransStream& message);
    // Removes the first entry with this id.
    void updateData(unsigned id);
    // Shows the entries as they are now.
    void refreshPartnerList();

private:
    using VLNode = VLEngine::VLNode;

    void showSummary();
    void fillPartnerInfo(const __PartnerInfo__& recruit, std::uint16_t pageNumber, VLNode* cell);
    void onClickInviteJoinTeamBtn(VLNode* button);
    void onClickReturnTeamBtn(VLNode* button);

    std::vector<__PartnerInfo__> recruits_;
};
