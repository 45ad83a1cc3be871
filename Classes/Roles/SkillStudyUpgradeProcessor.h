#pragma once

#include "Protocol/RoleRecords.h"
#include "engine/Singleton.h"

// The messages about skills, titles, talents and medicines. It keeps the hero's skills for the skill window;
// most other replies go to the scripts.
class SkillStudyUpgradeProcessor : public engine::Object,
                                   public engine::Singleton<SkillStudyUpgradeProcessor> {
public:
    SkillStudyUpgradeProcessor();

    // Asks for the hero's skills; the end of the list opens the skill window.
    void sendSkillRequest();
    // Asks for a page of a role's medicines.
    void sendDefaultQuery(unsigned role, unsigned page);

    const std::vector<_stSkill_>& skills() const { return skills_; }
    void clearData() { skills_.clear(); }

private:
    using Stream = VLEngine::VLDataTransStream;

    void processSkill(Stream& message);
    void processSkillInfo(Stream& message);
    void processStudySkillInfo(Stream message);

    std::vector<_stSkill_> skills_;
};
