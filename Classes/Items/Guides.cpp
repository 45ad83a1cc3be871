#include "Items/Guides.h"

#include "Activities/Api.h"

void showGuide(Guide guide, int step) {
    showGuideStep(guide, step, step - 1);
}

void showGuide(Guide guide, int step, bool restartsOnLeaving) {
    setGuideRestartFlag(guide, restartsOnLeaving);
    showGuide(guide, step);
}

void endGuide(Guide guide) {
    showGuideStep(guide, -1, 0);
}

void leaveGuide(Guide guide) {
    getGuideRestartFlag(guide) ? restartGuideStep(guide) : endGuide(guide);
}
