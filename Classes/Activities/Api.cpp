/*
 * Plain functions through which other code reaches the guide scripts and the assistant window
 * without knowing their classes. The guide calls go on to the GuideManagement singleton, and
 * replies go to the method of the open controller that fits the sub-command.
 */
#include "Activities/Api.h"

#include "Activities/AssistantController.h"
#include "Activities/GuideManagement.h"
#include "Protocol/UserInfoCommands.h"
#include "Protocol/WindowTags.h"
#include "vlengine/VLDataTransStream.h"

void showGuideStep(int type, int step, int dialogueStep) {
    GuideManagement::getSingleton()->showGuideStep(type, step, dialogueStep);
}

void restartGuideStep(int type) {
    GuideManagement::getSingleton()->restartGuideStep(type);
}

void removeGuideWnd() {
    GuideManagement::removeGuideWnd();
}

void setGuideRestartFlag(int type, bool flag) {
    GuideManagement::getSingleton()->setRestartFlag(type, flag);
}

// Asking uses up the answer: the flag held by GuideManagement is false again afterwards.
bool getGuideRestartFlag(int type) {
    return GuideManagement::getSingleton()->getRestartFlag(type);
}

bool isGuideCanStart(int type) {
    return GuideManagement::getSingleton()->isGuideCanStart(type);
}

void offerToAssistant(int command, VLEngine::VLDataTransStream& message) {
    auto* assistant = openController<AssistantController>(kAssistantWindow);
    // Without an open assistant the reply is dropped here.
    if (!assistant) return;
    VLEngine::VLDataTransStream copy = message;
    switch (command) {
        case USERINFO_OPEN_EVERYDAY:
            return assistant->setDailyTaskInfo(copy);
        case USERINFO_SEND_USERINFO:
            return assistant->setPlayerInfo(copy);
        case USERINFO_INTERIM_AWARD:
            return assistant->setAwardInfo(copy);
        case USERINFO_OPEN_WORLD_EVENT:
            return assistant->setWorldActivityInfo(copy);
        // This reply sets the check box of a listed row and adds no rows, unlike the one above.
        case USERINFO_JION_WORLD_EVENT:
            return assistant->changeWorldActivityButton(copy);
        default:
            return;
    }
}
