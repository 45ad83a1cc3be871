/*
 * Once a frame, the step set in the director empties two sources in turn: the queue filled by
 * receive(), then what VLDataTransThread has received. dispatch() looks up the message's id and
 * calls its handler, or the fallback when there is no live one. Tasks from afterReceived() run
 * only when both sources are empty.
 */
#include "vlengine/VLMessageCenter.h"

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "vlengine/VLDataTransThread.h"

#include <chrono>

namespace VLEngine {

namespace {

constexpr std::chrono::milliseconds kMaxTimeInFrame{5};

// The game's clock stands still during a test's frame, so a busy machine delays no message there.
std::chrono::microseconds now() {
    const engine::TimeOfDay time = engine::timeOfDay();
    return std::chrono::seconds(time.seconds) + std::chrono::microseconds(time.microseconds);
}

}  // namespace

void VLMessageCenter::onSingletonCreated() {
    engine::director()->setMessageStep([] { getSingleton()->dispatchWaiting(); });
}

void VLMessageCenter::unregistCommandForTarget(const engine::Object* target) {
    // A target that calls from its destructor counts as dead already.
    std::erase_if(handlers_, [&](const auto& entry) { return !entry.second || entry.second.isFor(target); });
}

void VLMessageCenter::receive(const VLDataTransStream& message) {
    auto* copy = engine::make<VLDataTransStream>();
    *copy = message;
    waiting_.emplace_back(copy);
}

void VLMessageCenter::dispatchWaiting() {
    const engine::Ref<VLMessageCenter> alive = this;
    const auto end = now() + kMaxTimeInFrame;
    // The time is checked after a message, so a frame handles at least one however slow its
    // handler is.
    do {
        const engine::Ref<VLDataTransStream> message = next();
        if (!message) {
            // The list is emptied before the tasks run. A task that calls afterReceived() thus
            // adds to a fresh list, not to the one being walked.
            for (const auto& task : std::exchange(followUps_, {})) task();
            return;
        }
        dispatch(message);
    } while (now() < end);
}

engine::Ref<VLDataTransStream> VLMessageCenter::next() {
    VLDataTransThread::collectReceived();
    if (waiting_.empty()) return VLDataTransThread::nextReceived();
    const engine::Ref<VLDataTransStream> message = waiting_.front();
    waiting_.pop_front();
    return message;
}

void VLMessageCenter::dispatch(VLDataTransStream* message) {
    if (!message) return;
    const engine::Ref<VLDataTransStream> alive = message;
    const auto found = handlers_.find(message->getId());
    // A handler whose target was destroyed is none.
    if (found != handlers_.end() && found->second) {
        // A copy, since the handler may unregister or replace its own id, which would destroy the
        // map's entry during the call.
        const MessageHandler handler = found->second;
        handler(*message);
    } else if (fallback_) {
        fallback_(*message);
    }
    if (message->hasFailed()) engine::log("message %d was cut short", message->getId());
}

}  // namespace VLEngine
