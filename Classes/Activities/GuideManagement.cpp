/*
 * Stores the parameters of a guide command and then calls the script function, which fetches them
 * through the getters.
 */
#include "Activities/GuideManagement.h"

#include "Core/ScriptCalls.h"

void GuideManagement::showGuideStep(int type, int step, int dialogueStep) {
    type_ = type;
    step_ = step;
    dialogueStep_ = dialogueStep;
    callScript("showGuideStep");
}

void GuideManagement::restartGuideStep(int type) {
    type_ = type;
    callScript("restartBeginnerGuide");
}

void GuideManagement::removeGuideWnd() {
    callScript("endGuideWnd");
}

void GuideManagement::setRestartFlag(int type, bool flag) {
    type_ = type;
    restartFlag_ = flag;
    callScript("setRestartGuideFlag");
}

bool GuideManagement::ask(const char* function, int type) {
    type_ = type;
    // The answer is fetched on the next line, so the script must set the flag before this call
    // returns.
    callScript(function);
    return getRestartFlagForLua();
}
