#pragma once

#include "Protocol/BuffRecords.h"
#include "engine/Singleton.h"

#include <map>
#include <tuple>

namespace VLEngine {
class VLDataTransStream;
}
struct _stuBuffEffect_;
struct _stuBuffTrigger_;

// Keeps the buffs of two duelling clients in step: each reports the starts and ends of the buffs that it has
// applied, and mirrors those of the other.
class BuffMessageManager : public engine::Object, public engine::Singleton<BuffMessageManager> {
public:
    // Starts the reports, on the maps that have them.
    void startSendMessageCheck();
    // Drops what is pending and stops the timer.
    void clearDatas();

    // Files the start or the end of a buff for the next report.
    void addBuffActive(std::uint32_t roleId, const _stuBuffTrigger_& trigger, const _stuBuffEffect_& effect,
                       bool active);
    void removeSendBuff(std::uint32_t roleId);
    void sendInteractSynBuffTime();
    void processMessageInteractSynBuffTime(VLEngine::VLDataTransStream& message);

    // The hero has become the party leader, or no longer is.
    void changeAI(bool leader);
    // Shows or removes only the animation of a reported buff.
    void showMessageBuff(const stBuffTime& report);

private:
    // The fighter, the kind of buff and the trigger.
    using Key = std::tuple<std::uint32_t, std::uint32_t, std::uint32_t>;

    void onSendTimeMessageCheckTimer() { sendInteractSynBuffTime(); }

    std::map<Key, stBuffTime> PendingBuffTimes;
    // Where the next report begins, after one that couldn't hold all that was pending.
    Key nextToSend_{};
};
