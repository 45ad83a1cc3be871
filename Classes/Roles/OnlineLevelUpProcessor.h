#pragma once

#include "Protocol/RoleRecords.h"
#include "engine/Singleton.h"

// Online training: the hero gains experience while standing still. The server starts it, and closing its
// window ends it.
class OnlineLevelUpProcessor : public engine::Object, public engine::Singleton<OnlineLevelUpProcessor> {
public:
    OnlineLevelUpProcessor();

    bool getIsOpenExercise() const { return m_bIsOpenExercise; }
    void sendOnlineLevUpInfo(OnlineTraining command);
    // Closes the window.
    void stopTraining();

private:
    using Stream = VLEngine::VLDataTransStream;

    void processOnlineLevUp(Stream& message);
    void onMsgAutoExercist(Stream& message);

    unsigned m_uLastTimeExp = 0;  // the total that was shown last
    bool m_bIsOpenExercise = false;
};
