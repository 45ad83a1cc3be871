#include "Roles/Api.h"

#include "engine/NotBuilt.h"

using VLEngine::VLDataTransStream;
using VLEngine::VLNode;

void openRoleWindow(int page) {
    NOT_BUILT("the role window");
}
void requestSkillWindow() {
    NOT_BUILT("the skill window");
}
void showLifeData(VLDataTransStream& message) {
    NOT_BUILT("the role window");
}
void showLifeDataEx(VLDataTransStream& message) {
    NOT_BUILT("the role window");
}
void showNewLifeData(VLDataTransStream& message) {
    NOT_BUILT("the role window");
}
void showAttributeTraining(VLDataTransStream& message, int command) {
    NOT_BUILT("the role window");
}
void refreshRoleWindows() {
    NOT_BUILT("the role window");
}
void showSkillExperience(unsigned experience) {
    NOT_BUILT("the skill window");
}
void removeRecruit(unsigned partnerType) {
    NOT_BUILT("the recruiting window");
}
std::optional<int> roleOfPanel(VLNode* panel) {
    return NOT_BUILT("the role panel");
}
int turnToWearer(VLNode* panel, int position) {
    return NOT_BUILT("the role panel");
}
bool isHeroShownInRoleWindow() {
    return NOT_BUILT("the role window");
}
