#pragma once

#include "Protocol/FighterRecords.h"

#include <vector>

// The records of a battle's fighters, one for each id, in the order of arrival. A fighter on the map has its
// own copy, so a record here keeps the life that it arrived with.
class Roster {
public:
    using Record = __stPlayFighterInfo__;

    auto begin() const { return m_vecFighterInfo.begin(); }
    auto end() const { return m_vecFighterInfo.end(); }
    int size() const { return static_cast<int>(m_vecFighterInfo.size()); }
    int playerCount() const;

    // Null when absent.
    const Record* find(unsigned id) const;
    Record* find(unsigned id);
    // Replaces the record with the same id in its place, or appends it.
    void put(const Record& record);

    // Gives a pet the public skills of its owner; the second does so for all of the owner's pets.
    void PushBackPublicMagicSelf(unsigned target, unsigned source);
    void PushBackPublicMagicFrom(unsigned owner);

    // The players and pets of a camp; sorted, the pets follow the players, the largest look first.
    std::vector<unsigned> getSameCampFightIds(unsigned char camp) const;
    std::vector<unsigned> getSameCampFightIdsWithSort(unsigned char camp) const;

    // Lets the camps take turns in a random order, so that neither always strikes first. Keeps only the first
    // player of each camp.
    void shuffle();

private:
    std::vector<Record> m_vecFighterInfo;
};
