#include "engine/Singleton.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

struct Entry {
    SingletonGroup group;
    void (*purge)();
};

std::vector<Entry>& entries() {
    static std::vector<Entry> all;
    return all;
}

}  // namespace

void rememberSingleton(SingletonGroup group, void (*purge)()) {
    std::erase_if(entries(), [&](const Entry& entry) { return entry.purge == purge; });
    entries().push_back({group, purge});
}

void purgeAllSingletons() {
    // A destructor may bring another singleton back to life, so look again until none is left.
    while (!entries().empty()) {
        const auto next = std::min_element(entries().rbegin(), entries().rend(),
                                           [](const Entry& a, const Entry& b) { return a.group < b.group; });
        const auto purge = next->purge;
        entries().erase(std::next(next).base());
        purge();
    }
}

}  // namespace engine
