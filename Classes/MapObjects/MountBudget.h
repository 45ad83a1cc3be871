#pragma once

#include <set>

// Limits how many different mounts and wings one map loads, since their images are large.
class MountBudget {
public:
    // A limit of 0 admits everything.
    explicit MountBudget(int limit) : m_nHorseWingsLimit(limit) {}

    // Counts the ids that are new. The budget is full for a player who brings a new one when that takes the
    // last place or finds none.
    void count(int horse, unsigned wings);
    bool isFull() const { return m_bHorseWingsFull; }
    void clear() { *this = MountBudget(m_nHorseWingsLimit); }

private:
    bool hasRoom() const {
        return static_cast<int>(m_horseIds.size() + m_wingsIds.size()) < m_nHorseWingsLimit;
    }

    std::set<int> m_horseIds;
    std::set<unsigned> m_wingsIds;
    int m_nHorseWingsLimit;
    bool m_bHorseWingsFull = false;
};
