/*
 * Keeps the unlocked features up to date from three kinds of server message and counts their
 * remaining seconds down. The messages that add or change entries first settle the time already
 * passed, then write the new values, and call the scripts last. A timer repeats the count each
 * second until no entry has time left.
 */
#include "Scenes/Unlocks.h"

#include "Core/Clocks.h"
#include "Core/ScriptCalls.h"
#include "Core/ScriptValues.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"

using namespace VLEngine;

namespace {

constexpr std::uint16_t kResetLookFeature = 52;

}  // namespace

Unlock_Msg* Unlocks::at(int position) {
    return position >= 0 && position < std::ssize(entries_) ? &*std::next(entries_.begin(), position)
                                                            : nullptr;
}

Unlock_Msg* Unlocks::find(unsigned feature) {
    const auto found = std::ranges::find(entries_, feature, &Unlock_Msg::usType);
    return found == entries_.end() ? nullptr : &*found;
}

void Unlocks::add(VLDataTransStream& message) {
    std::vector<Unlock_Msg> received;
    if (!readFields(message, counted<std::uint8_t>(received))) return;
    // Settles the known entries first, or time that passed before this message would also be taken
    // off the times it brings.
    countDown();
    for (Unlock_Msg& entry : received) {
        if (Unlock_Msg* known = find(entry.usType)) {
            // A known entry keeps its flag and item type; the rest is overwritten in place, so its
            // address stays valid for scripts.
            entry.byFlag = known->byFlag;
            entry.idItemType = known->idItemType;
            *known = entry;
            continue;
        }
        if (entry.usType == kResetLookFeature) callScript("setIsResetLookFalse");
        entries_.push_back(entry);
    }
    callScript("updateUnlockBtns");
}

void Unlocks::changeState(VLDataTransStream& message) {
    const auto state = readRecord<UnlockState>(message);
    if (!state) return;
    countDown();
    if (Unlock_Msg* entry = find(state->usType)) {
        entry->byFlag = state->byFlag;
        entry->dwTimeCountDown = state->dwTimeCountDown;
        entry->idItemType = state->idItemType;
        entry->nTotal = state->nTotal;
        entry->nNum = state->nNum;
    }
    // The countDown above ran while no timer was scheduled or has just settled the time, so the
    // new time is counted from now.
    if (state->dwTimeCountDown != 0)
        engine::director()->scheduler().schedule({this, &Unlocks::onUnlockTime}, 1);
    callScript("showUnlockMainBtn");
    callScript("GetPriceRefreshForC");
}

void Unlocks::remove(VLDataTransStream& message) {
    std::uint16_t feature = 0;
    if (!readFields(message, feature)) return;
    // Has to come before the removal, after which the pointer would dangle.
    forgetScriptValue(find(feature));
    entries_.remove_if([&](const Unlock_Msg& entry) { return entry.usType == feature; });
    // Set before the call, so that the script can already ask which feature went.
    lastRemoved_ = feature;
    callScript("delUnlockBtn");
}

void Unlocks::clear() {
    for (const Unlock_Msg& entry : entries_) forgetScriptValue(&entry);
    entries_.clear();
}

void Unlocks::onUnlockTime() {
    if (!countDown()) engine::director()->scheduler().unscheduleAll(this);
}

// Follows the wall clock, so that the times stay right when the game is put away.
bool Unlocks::countDown() {
    constexpr std::int64_t kSecond = 1000;
    const std::int64_t now = getCurTimeInMS();
    const bool isRunning = engine::director()->scheduler().isScheduled({this, &Unlocks::onUnlockTime});
    // Rounding can put countedUntil_ up to half a second ahead of the clock, so only a lag of more
    // than a second counts as a clock set back.
    const bool wasSetBack = now < countedUntil_ - kSecond;
    if (!isRunning || wasSetBack) countedUntil_ = now;

    // Rounds to the nearest second and carries the rest over: 1499 ms give 1, and 1500 ms give 2
    // with countedUntil_ 500 ms ahead.
    const std::int64_t passed = (now - countedUntil_ + kSecond / 2) / kSecond;
    countedUntil_ += passed * kSecond;
    bool isCounting = false;
    for (Unlock_Msg& entry : entries_) {
        if (entry.dwTimeCountDown == 0) continue;
        // The minimum keeps the unsigned time from wrapping: 3 seconds left and 10 passed give 0.
        entry.dwTimeCountDown -=
            static_cast<std::uint32_t>(std::min<std::int64_t>(passed, entry.dwTimeCountDown));
        // Also set for an entry that has just reached 0, so the timer stops one call later.
        isCounting = true;
    }
    return isCounting;
}
