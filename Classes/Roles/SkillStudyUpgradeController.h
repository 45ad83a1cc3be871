#pragma once

#include "Protocol/RoleRecords.h"
#include "ScriptSupport/LayoutController.h"

// The skill window: the hero's skills on the pages of a table, each with a button to upgrade it.
class SkillStudyUpgradeController : public LayoutController {
public:
    static SkillStudyUpgradeController* newSkillStudyUpgradeController() {
        return engine::make<SkillStudyUpgradeController>();
    }
    using LayoutController::init;
    bool init();
    void onPushEnded() override;
    void onPopBegan() override;

    void loadSkill(const std::vector<_stSkill_>& skills);
    // What the hero has to spend on skills.
    void setExperience(unsigned experience);

private:
    using VLNode = VLEngine::VLNode;

    void fillCell(VLNode* cell, std::size_t index);
    // The skill of the card that holds the button, or null.
    const _stSkill_* skillOf(const VLNode* button) const;
    void showSkillTips(VLNode* button);
    void StudyUpgrade(VLNode* button);

    std::vector<_stSkill_> shownSkills_;
};
