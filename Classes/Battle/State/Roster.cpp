/*
 * Holds the fighters' records in a vector, which the methods search from front to back by id,
 * owner or camp. The order matters: shuffle rebuilds the list as the striking order, while put
 * keeps a known fighter's place. Pointers from find stay good only until put appends a record or
 * shuffle refills the list.
 */
#include "Battle/State/Roster.h"

#include "Protocol/SkillIds.h"

#include <cstdlib>
#include <iterator>
#include <utility>

namespace {

using Records = std::vector<Roster::Record>;

struct Camp {
    Records players;
    Records others;
};

void shuffleRecords(Records& records) {
    // Entry i trades places with one of the entries 0 to i, itself included. Lists of no or one
    // entry stay as they are.
    for (std::size_t i = 1; i < records.size(); ++i)
        std::swap(records[i], records[static_cast<std::size_t>(std::rand()) % (i + 1)]);
}

void addPublicSkills(Roster::Record& pet, const Roster::Record& owner) {
    // The list is copied, since a record may name itself as its owner.
    for (const unsigned skill : std::vector(owner.vecMagics))
        if (kPublicSkills.contains(skill)) pet.vecMagics.push_back(skill);
}

}  // namespace

int Roster::playerCount() const {
    return static_cast<int>(std::ranges::count_if(m_vecFighterInfo, &Record::isPlayer));
}

const Roster::Record* Roster::find(unsigned id) const {
    const auto found = std::ranges::find(m_vecFighterInfo, id, &Record::idRole);
    return found == m_vecFighterInfo.end() ? nullptr : &*found;
}

Roster::Record* Roster::find(unsigned id) {
    return const_cast<Record*>(std::as_const(*this).find(id));
}

void Roster::put(const Record& record) {
    if (Record* listed = find(record.idRole))
        *listed = record;
    else
        m_vecFighterInfo.push_back(record);
}

void Roster::PushBackPublicMagicSelf(unsigned target, unsigned source) {
    Record* pet = find(target);
    const Record* owner = find(source);
    // Only the pet's own skill list grows here, so both pointers into the roster remain valid.
    if (pet && owner) addPublicSkills(*pet, *owner);
}

void Roster::PushBackPublicMagicFrom(unsigned owner) {
    const Record* source = find(owner);
    if (!source) return;
    // A record that names itself as its owner is passed over, or its public skills would double.
    for (Record& record : m_vecFighterInfo)
        if (record.idOwner == owner && record.idRole != owner) addPublicSkills(record, *source);
}

std::vector<unsigned> Roster::getSameCampFightIds(unsigned char camp) const {
    std::vector<unsigned> ids;
    for (const Record& record : m_vecFighterInfo)
        if (record.ucCamp == camp && kPlayerOrPetIds.contains(record.idRole)) ids.push_back(record.idRole);
    return ids;
}

std::vector<unsigned> Roster::getSameCampFightIdsWithSort(unsigned char camp) const {
    std::vector<unsigned> ids = getSameCampFightIds(camp);
    // The partition returns the part behind the players, which is the pets, so the sort below
    // leaves the players alone.
    const auto pets = std::ranges::stable_partition(ids, [](unsigned id) { return kPlayerIds.contains(id); });
    // Each id was just taken from the list, so find can't return null. Pets with equal looks keep
    // their order of arrival.
    std::ranges::stable_sort(pets, std::greater{}, [this](unsigned id) { return find(id)->nLookface; });
    return ids;
}

void Roster::shuffle() {
    Camp first;
    Camp second;
    // The list is emptied while its records are sorted out, so that take can refill it from the
    // start.
    for (Record& record : std::exchange(m_vecFighterInfo, {})) {
        Camp& camp = record.ucCamp == kCamp2 ? second : first;
        (record.isPlayer() ? camp.players : camp.others).push_back(std::move(record));
    }
    shuffleRecords(second.others);
    shuffleRecords(first.others);

    // One coin decides both orders: the camp whose player leads is the other one among the rest.
    if (std::rand() % 2 == 0) std::swap(first, second);
    const auto take = [this](const Records& records, std::size_t index) {
        if (index < records.size()) m_vecFighterInfo.push_back(records[index]);
    };
    take(first.players, 0);
    take(second.players, 0);
    // A camp that runs out is skipped. If first has player P and others A1, A2, and second has
    // player Q and B1, the order is P, Q, B1, A1, A2.
    for (std::size_t i = 0; i < std::max(first.others.size(), second.others.size()); ++i) {
        take(second.others, i);
        take(first.others, i);
    }
}
