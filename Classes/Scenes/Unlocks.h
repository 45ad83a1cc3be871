#pragma once

#include "Protocol/MapRecords.h"
#include "engine/Object.h"

#include <list>

// The features and main-screen buttons that the server has unlocked, in the order of their arrival. An entry
// stays at its address until it is removed, since scripts keep references.
class Unlocks : public engine::Object {
public:
    ~Unlocks() override { clear(); }

    // The three messages; each tells the scripts afterwards.
    void add(VLEngine::VLDataTransStream& message);
    void changeState(VLEngine::VLDataTransStream& message);
    void remove(VLEngine::VLDataTransStream& message);
    void clear();

    const std::list<Unlock_Msg>& all() const { return entries_; }
    // Null when there is no such entry.
    Unlock_Msg* at(int position);
    Unlock_Msg* find(unsigned feature);
    unsigned lastRemoved() const { return lastRemoved_; }

private:
    void onUnlockTime();
    // Takes what has passed since the last call off the times left. Returns false when there were none.
    bool countDown();

    std::list<Unlock_Msg> entries_;
    std::int64_t countedUntil_ = 0;  // milliseconds since 1970
    unsigned lastRemoved_ = 0;
};
