#pragma once

#include "engine/Async.h"
#include "engine/Ref.h"

#include <atomic>
#include <memory>
#include <utility>

namespace VLEngine {

// Background work for an object that may end, or turn to something else, before it is done. The object, the
// worker and the reports on their way share it.
template <class Owner>
class Job {
public:
    explicit Job(Owner* owner) : owner_(owner) {}

    // The engine's thread calls this; no report arrives afterwards.
    void stop() {
        stopped_ = true;
        owner_ = nullptr;
    }
    // The worker asks this to know when to give up.
    bool isStopped() const { return stopped_; }

    // Calls the function with the owner, if it still waits for this job.
    template <class Function>
    void report(Function function) const {
        if (const engine::Ref<Owner> owner = owner_) function(*owner);
    }

private:
    std::atomic<bool> stopped_ = false;
    Owner* owner_;
};

// The same from the worker's side. The function holds plain data only.
template <class Owner, class Function>
void reportLater(const std::shared_ptr<Job<Owner>>& job, Function function) {
    engine::postToEngine([job, function = std::move(function)] { job->report(function); });
}

}  // namespace VLEngine
