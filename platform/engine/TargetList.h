#pragma once

#include "engine/Ref.h"

#include <algorithm>
#include <memory>
#include <unordered_map>
#include <vector>

namespace engine {

// What runs for objects (their timers, their actions), in the order of adding. It keeps no object alive but
// the one it is just being walked for. Everything may be added and removed during a walk.
template <class Item>
class TargetList {
public:
    struct Entry {
        Weak<Object> target;
        const Object* address;
        Item item;
        bool paused;
        bool removed = false;
    };

    Entry& add(Object* target, Item item, bool paused) {
        entries_.push_back(std::make_unique<Entry>(Entry{target, target, std::move(item), paused}));
        byAddress_[target].push_back(entries_.back().get());
        return *entries_.back();
    }

    // It stays in memory until the end of the next walk, so an item may remove itself.
    void remove(Entry& entry) { entry.removed = hasRemoved_ = true; }

    // Calls visit(entry) for what the target has at this moment.
    template <class Visit>
    void forTarget(const Object* target, Visit visit) const {
        const auto found = byAddress_.find(target);
        if (found == byAddress_.end()) return;
        const std::vector<Entry*>& entries = found->second;
        for (std::size_t i = 0, count = entries.size(); i < count; ++i) {
            Entry& entry = *entries[i];
            // An ended object may have had the same address.
            if (!entry.removed && entry.target.get() == target) visit(entry);
        }
    }

    // The first of the target's entries that fits, or null.
    template <class Fits>
    Entry* find(const Object* target, Fits fits) const {
        Entry* result = nullptr;
        forTarget(target, [&](Entry& entry) {
            if (!result && fits(entry.item)) result = &entry;
        });
        return result;
    }

    std::size_t count() const {
        return std::ranges::count_if(
            entries_, [](const auto& entry) { return !entry->removed && entry->target.get(); });
    }

    void setPaused(const Object* target, bool paused) {
        forTarget(target, [&](Entry& entry) { entry.paused = paused; });
    }

    // Calls visit(entry) for all that are not paused. What is added meanwhile waits for the next walk.
    template <class Visit>
    void walk(Visit visit) {
        for (std::size_t i = 0, count = entries_.size(); i < count; ++i) {
            Entry& entry = *entries_[i];
            if (entry.removed) continue;
            const Ref<Object> alive = entry.target.get();
            if (!alive)
                remove(entry);
            else if (!entry.paused)
                visit(entry);
        }
        if (std::exchange(hasRemoved_, false)) sweep();
    }

private:
    void sweep() {
        // What ends here may change the list once more.
        std::vector<std::unique_ptr<Entry>> ended;
        const auto firstEnded = std::stable_partition(entries_.begin(), entries_.end(),
                                                      [](const auto& entry) { return !entry->removed; });
        std::move(firstEnded, entries_.end(), std::back_inserter(ended));
        entries_.erase(firstEnded, entries_.end());
        for (const auto& entry : ended) {
            const auto found = byAddress_.find(entry->address);
            std::erase(found->second, entry.get());
            if (found->second.empty()) byAddress_.erase(found);
        }
    }

    std::vector<std::unique_ptr<Entry>> entries_;
    std::unordered_map<const Object*, std::vector<Entry*>> byAddress_;
    bool hasRemoved_ = false;
};

}  // namespace engine
