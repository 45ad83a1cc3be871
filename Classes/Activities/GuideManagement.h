#pragma once

#include "engine/Object.h"
#include "engine/Singleton.h"

#include <utility>

// Passes commands and questions to the scripts of the beginner guide: it stores the parameters and calls a
// script function, which reads them back. Each value can be read once; it is 0 or false afterwards.
class GuideManagement : public engine::Object, public engine::Singleton<GuideManagement> {
public:
    void showGuideStep(int type, int step, int dialogueStep);
    void restartGuideStep(int type);
    static void removeGuideWnd();
    void setRestartFlag(int type, bool flag);
    // The script answers through the restart flag; a flag that nobody has read answers in its place.
    bool getRestartFlag(int type) { return ask("getRestartGuideFlag", type); }
    bool isGuideCanStart(int type) { return ask("isGuideCanStart", type); }

    void setGuideTypeForLua(int type) { type_ = type; }
    int getGuideTypeForLua() { return std::exchange(type_, 0); }
    void setGuideStepForLua(int step) { step_ = step; }
    int getGuideStepForLua() { return std::exchange(step_, 0); }
    void setDailogStepForLua(int step) { dialogueStep_ = step; }
    int getDailogStepForLua() { return std::exchange(dialogueStep_, 0); }
    void setRestartFlagForLua(bool flag) { restartFlag_ = flag; }
    bool getRestartFlagForLua() { return std::exchange(restartFlag_, false); }

private:
    bool ask(const char* function, int type);

    int type_ = 0;
    int step_ = 0;
    int dialogueStep_ = 0;
    bool restartFlag_ = false;
};
