#pragma once

#include "UI/FrameWindow.h"

class CountDownNode;
struct OnlineTrainingProgress;

// The small window of online training, with the time left and the experience gained. While it is open, the
// hero has an aura.
class OnlineLevelUpController : public FrameWindow {
public:
    static constexpr int kTag = 1014;

    static OnlineLevelUpController* newOnlineLevelUpController() {
        return engine::make<OnlineLevelUpController>();
    }
    bool init() override;
    // Tells the server to stop the training.
    void onExit() override;

    // What was gained since the previous total rises over the hero.
    void fillOnlineLevUpInfo(const OnlineTrainingProgress& progress, unsigned previousTotal);

private:
    engine::Weak<CountDownNode> m_pCountDown;
};
